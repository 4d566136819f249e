#pragma once

#include <functional>

#include "core/geometry/KVNUIRects.h"
#include "engine/basics/Values.h"
#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/screens/KVNIPresentableUIView.h"

class Button;

/// One variant of the header. Its rectangle covers the safe area, so its offsets are the device's margins.
class VYKHeaderElementsBase : public Component, public KVNIMultiLayoutElement, public KVNIHandednessChangedHandler
{
public:
    enum class HeaderButton
    {
        Left,
        Right,
        MidLeft,
        MidRight
    };
    /// How a named value stands beside its name, or below it.
    enum class TextLayout
    {
        Invalid,
        Horizontal,
        Vertical
    };
    enum class HeaderContentMode
    {
        Stats,
        Objective
    };

    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    virtual void HandleLayoutChanged(const KVNLayout& layout);

    /// Null when this variant has no such button.
    virtual Button* GetButton(HeaderButton button) const = 0;
    virtual void SetButtonVisible(HeaderButton button, bool visible) = 0;
    virtual void SetVisibility(bool show, bool animated, std::function<void()> onComplete) = 0;
    virtual bool BlocksScreenPoint(Vector2 screenPoint) const = 0;
    virtual void SwapHeaderButtonLocations() = 0;
    virtual void SetFloatingButtonPosition(Vector3 worldPoint, PivotPreset pivot) = 0;

    // Named values
    virtual void AddField(int id, const Phrase& name, const Phrase& value) = 0;
    virtual void SetFieldValue(int id, const Phrase& value) = 0;
    virtual void SetFieldVisibility(int id, bool visible) = 0;
    /// Places those that are visible.
    virtual void CheckLabelLayout() = 0;
    virtual void SetStatsVisible(bool visible, bool animated) = 0;
    /// The named values, or what an event asks for.
    virtual void SetHeaderContentMode(HeaderContentMode mode) = 0;

    /// Shows the banner ad where this layout has one and the moment allows it. While it is hidden, its room is kept.
    virtual void UpdateBannerAdVisibility(bool visible) = 0;
    virtual void HideInternalBannerAd(bool resetHeight) = 0;

    // In canvas units
    virtual float GetHeight() const = 0;
    virtual float GetWidth() const = 0;
    float GetTopPanelSize() const;
    float GetLeftPanelSize() const;
    float GetRightPanelSize() const;

private:
    KVNLayout _layoutType;
};
