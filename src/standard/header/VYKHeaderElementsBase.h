#pragma once

#include <functional>

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"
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
        Right
    };

    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    virtual void HandleLayoutChanged(const KVNLayout& layout);

    /// Null when this variant has no such button.
    virtual Button* GetButton(HeaderButton button) const = 0;
    virtual void SetButtonVisible(HeaderButton button, bool visible) = 0;
    virtual void SetVisibility(bool show, bool animated, std::function<void()> onComplete) = 0;
    virtual bool BlocksScreenPoint(Vector2 screenPoint) const = 0;

    /// Shows the banner ad where this layout has one and the moment allows it. While it is hidden, its room is kept.
    virtual void UpdateBannerAdVisibility(bool visible) = 0;
    virtual void HideInternalBannerAd(bool resetHeight) = 0;

    // In canvas units
    virtual float GetHeight() const = 0;
    float GetTopPanelSize() const;
    float GetLeftPanelSize() const;
    float GetRightPanelSize() const;

private:
    KVNLayout _layoutType;
};
