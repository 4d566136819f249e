/*
 * Slides the toolbar between its resting place at zero and a place off the screen, and puts it
 * there without a slide when the layout changes. In landscape the way out is horizontal and
 * depends on the player's hand; otherwise it is downwards.
 */
#include "shell/ui/NimbrelToolbarController.h"

#include <utility>

#include "content/NimbrelUserSettings.h"
#include "shell/ui/MirroredWhenSideways.h"

REGISTER_COMPONENT(NimbrelToolbarController);

namespace
{
KVNHandedness PlayersHand()
{
    return NimbrelUserSettings::instance().handednessPreference;
}

/// From the column's edge towards the middle of the screen.
Vector2 Inwards()
{
    // For a right-handed player the column is at the left edge, so inwards is towards positive x.
    return {PlayersHand() == KVNHandedness::Right ? 1 : -1, 0};
}
}  // namespace

void NimbrelToolbarController::ToggleToolbar(Callback onCompletion)
{
    if (IsToolbarShowing())
        Slide(GetOnScreenPosition(), GetOffScreenPosition(), std::move(onCompletion));
    else
        Slide(GetOffScreenPosition(), GetOnScreenPosition(), std::move(onCompletion));
}

Vector2 NimbrelToolbarController::GetOffScreenPosition() const
{
    // A right-handed player's panel of 120 leaves to (-120, 0).
    return IsSideways() ? -Inwards() * GetSidePanelSize() : Vector2(0, -GetTopPosition());
}

float NimbrelToolbarController::GetSidePanelSize() const
{
    if (!IsSideways())
        return VYKToolbarController::GetSidePanelSize();
    const UIRect& area = currentlyDisplayedElement()->rect();
    // The right edge's offset is negative when it lies inside, so -30 becomes a margin of 30.
    const float margin = PlayersHand() == KVNHandedness::Right ? area.offsetMin().x : -area.offsetMax().x;
    return margin + GetEdgeOffset(currentOrientation) + GetWidth();
}

Vector2 NimbrelToolbarController::GetOffsetForOrientation(LayoutOrientations orientation) const
{
    return IsSideways() ? Inwards() * GetEdgeOffset(currentOrientation)
                        : VYKToolbarController::GetOffsetForOrientation(orientation);
}

void NimbrelToolbarController::HandleLayoutChanged(const KVNLayout& layout)
{
    // A slide still running would go on towards positions of the old layout.
    CutSlideShort();
    VYKToolbarController::HandleLayoutChanged(layout);
    if (IsSideways())
    {
        UIRect& area = currentlyDisplayedElement()->rect();
        KVNUIManager::instance()->UpdateFullscreenRectTransformToSafeAreaSize(area);
        // Added to the position that the safe area's fit leaves, so the fit has to come first.
        area.SetAnchoredPosition(area.anchoredPosition() + GetOffsetForOrientation(currentOrientation));
    }
    // This has to follow the changes above, because the place off the screen is worked out from
    // the area's margins.
    rect().SetAnchoredPosition(IsToolbarShowing() ? GetOnScreenPosition() : GetOffScreenPosition());
    HandleHandednessChanged(PlayersHand());
}

void NimbrelToolbarController::HandleHandednessChanged(KVNHandedness handedness)
{
    // Each variant is told by its own type, not just the one on display.
    for (const Ref<VYKToolbarElements>& elements : GetInstancedLayouts())
        elements->HandleHandednessChanged(MirroredWhenSideways(handedness, elements->layoutType()));
}
