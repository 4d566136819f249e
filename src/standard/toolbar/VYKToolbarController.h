#pragma once

#include <functional>
#include <memory>

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "standard/toolbar/VYKToolbarElements.h"

/// The five buttons along the lower edge of the playfield, which slide out of sight when they are in the way.
///
/// Changes go to all its variants; the one on show answers questions.
class VYKToolbarController : public KVNMultiLayoutUI<VYKToolbarElements>,
                             public KVNIPersistentUI,
                             public KVNIHandednessChangedHandler
{
public:
    using Callback = std::function<void()>;
    using Slot = VYKToolbarButtonSlot;

    static void DeclareFields(FieldList& fields);

    void SetButton(Slot slot, const SpritePtr& sprite, const Phrase& text, const Callback& action);
    void SetButtonCallback(Slot slot, const Callback& action);
    /// Its size stays.
    void SetButtonSprite(Slot slot, const SpritePtr& sprite);
    void SetPressReleaseToolbarButtonCallbacks(Slot slot, const Callback& onPress, const Callback& onRelease);
    void ShowToolbarButton(Slot slot, bool show);
    void SetButtonInteractable(Slot slot, bool allow);
    void SetAllButtonsInteractable(bool allow);
    void SetButtonFlashing(Slot slot, bool flashing);
    /// Holds from its next flashing on.
    void SetButtonFlashData(Slot slot, const VYKToolbarElements::ButtonFlashData& data);
    void AttachButtonBadge(Slot slot, const Template& badgeTemplate);
    void RemoveButtonBadge(Slot slot);

    /// Also while it still slides in.
    bool IsToolbarShowing() const { return isShowing; }
    /// Slides out or in. The callback runs when the slide ends or is cut short.
    virtual void ToggleToolbar(Callback onCompletion);

    bool BlocksScreenPoint(Vector2 screenPoint) const;
    // Canvas units
    float GetWidth() const;
    float GetTopPosition() const;
    float GetTopPositionForLayout(const KVNLayout& layout) const;
    virtual float GetSidePanelSize() const;
    /// Its distance from the screen's edge.
    virtual void ApplyOffsetToCurrentLayout();
    virtual Vector2 GetOffsetForOrientation(LayoutOrientations orientation) const;

    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness handedness) override;

protected:
    /// Showing becomes hiding, and the other way round.
    void Slide(Vector2 from, Vector2 to, Callback onCompletion);
    void CutSlideShort();
    /// As the designer set it for this device.
    float GetEdgeOffset(LayoutOrientations orientation) const;

    LayoutOrientations currentOrientation = LayoutOrientations::Portrait;

private:
    void OnSlideEnded();
    void SetVisibility(bool visible);

    float landscapeOffset = 0, portraitOffset = 0, tabletLandscapeOffset = 0, tabletPortraitOffset = 0;
    /// Kept free above the system's own bar.
    float androidSafeAreaBufferOffset = 20;
    bool fadeInAndOut = false;

    bool isShowing = true;
    std::shared_ptr<KVNTweenerBase> toggleAnimation;
};
