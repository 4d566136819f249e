#pragma once

#include <functional>
#include <string>

#include "engine/basics/Values.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"

/// A piece of an endless strip that carries a few numbered nodes. Its origin is what distances are measured from.
class VYKVerticalScrollerElement : public Component
{
public:
    using PointerCallback = std::function<void(Vector2 pixel)>;
    using NodeCallback = std::function<void(int levelNumber)>;

    static void DeclareFields(FieldList& fields);

    int amountOfItemsInElement() const { return _amountOfItemsInElement; }
    /// Up to the element above.
    float distanceToNextElement() const { return _distanceToNextElement; }
    float heightFromCenterToTop() const { return _heightFromCenterToTop; }
    float heightFromCenterToBot() const { return _heightFromCenterToBot; }
    float totalHeight() const { return _heightFromCenterToTop + _heightFromCenterToBot; }

    /// From the lowest, 0, upwards.
    int currentIndex() const { return _currentIndex; }
    int currentStartNodeIndex() const { return _currentStartNodeIndex; }
    void UpdateCurrentIndex(int index, bool isInfinite, int nodeIndex);
    void UpdateLocalPosition(Vector3 position);

    /// What it was made from: only those of one kind can stand in for each other.
    TemplatePtr original;
    const std::string& originalName() const { return _originalName; }

    virtual void DoFirstUpdate();
    virtual void CancelPossibleButtonClicks() = 0;
    virtual void HookIntoPointerEvents(PointerCallback onPointerDown, PointerCallback onPointerUp,
        PointerCallback onDrag, NodeCallback onNodeClicked) = 0;
    virtual void Refresh() = 0;

protected:
    virtual void OnCurrentIndexUpdated(int nodeIndex, bool isInfinite) = 0;

private:
    int _amountOfItemsInElement = 0;
    float _distanceToNextElement = 0, _heightFromCenterToTop = 0, _heightFromCenterToBot = 0;
    int _currentIndex = 0, _currentStartNodeIndex = 0;
    std::string _originalName;
};
