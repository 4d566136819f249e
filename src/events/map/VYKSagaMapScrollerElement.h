#pragma once

#include <vector>

#include "events/map/VYKISagaMap.h"
#include "events/map/VYKSagaMapLevelNode.h"
#include "events/map/VYKSagaMapPathSegment.h"
#include "events/map/VYKVerticalScrollerElement.h"

/// A piece of the event map: a few levels, the roads that leave them, and scenery.
class VYKSagaMapScrollerElement : public VYKVerticalScrollerElement
{
public:
    static void DeclareFields(FieldList& fields);

    int numOfNodesInElement() const { return static_cast<int>(levelNodes.size()); }
    // Null for a level that lies elsewhere.
    VYKSagaMapLevelNode* GetNode(int levelIndex) const;
    /// The road that leaves that level.
    VYKSagaMapPathSegment* GetPathSegment(int levelIndex) const;
    VYKSagaMapLevelNode* GetHighestNode() const { return levelNodes.empty() ? nullptr : levelNodes.back().get(); }

    /// No level above the last one is seen, nor the road that would lead there.
    void ShowLevelsUpTo(int lastLevel);
    /// Gives each level the button that it needs, as the player stands now.
    void UpdateNodeButtons(
        const std::vector<int>& badgeNodes, const std::vector<int>& decorationNodes, bool sagaMapShown);
    void RefreshAllNodeButtonState();
    void RefreshPathColors();

    /// Where the decoration of that level rests: at the nearest place that the element has for one.
    const SceneObject& GetDecorationTransformForNode(const VYKSagaMapLevelNode& node) const;
    /// How much lower the strip stands so that the decoration is seen too, on a phone held sideways.
    float GetDecorationNodeElementOffset(int nodeIndex) const;

    void DoFirstUpdate() override;
    void CancelPossibleButtonClicks() override;
    void HookIntoPointerEvents(PointerCallback onPointerDown, PointerCallback onPointerUp, PointerCallback onDrag,
        NodeCallback onNodeClicked) override;
    void Refresh() override { OnCurrentIndexUpdated(currentStartNodeIndex(), isInfinite); }

protected:
    void OnCurrentIndexUpdated(int nodeIndex, bool infinite) override;

private:
    VYKISagaMap& map() const { return VYKISagaMap::Above(object()); }

    /// From the bottom up. Road i leaves node i.
    std::vector<Ref<VYKSagaMapLevelNode>> levelNodes;
    std::vector<Ref<VYKSagaMapPathSegment>> pathSegments;
    std::vector<Ref<SceneObject>> decorationLocations;
    float topDecorationHeightOffset = 0, bottomDecorationHeightOffset = 0;
    bool isInfinite = false;
};
