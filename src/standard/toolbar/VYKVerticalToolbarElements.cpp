/*
 * Moves the column to the left or right edge by rewriting its pivot, anchors and horizontal
 * position. The base class's version isn't called, as it would mirror the buttons.
 */
#include "standard/toolbar/VYKVerticalToolbarElements.h"

#include <cmath>

#include "engine/interface/UIRect.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKVerticalToolbarElements);

namespace
{
bool IsBelowBannerAd()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    const KVNLayout& layout = KVNUIManager::currentLayout();
    return ui && ui->ShouldCurrentLayoutEnableHeaderBannerAds() && layout.device == LayoutDevices::Tablet &&
           layout.orientation == LayoutOrientations::Landscape;
}
}  // namespace

void VYKVerticalToolbarElements::HandleHandednessChanged(KVNHandedness handedness)
{
    UIRect& column = toolbarContainerRect();
    const bool isAtLeft = handedness == KVNHandedness::Left;
    const float edge = isAtLeft ? 0 : 1;
    const Vector2 position = column.anchoredPosition();
    const float top = IsBelowBannerAd() ? VERTICAL_TOOLBAR_CONTAINER_OFFSET : column.anchorMax().y;
    column.SetPivot({edge, 0.5f});
    column.SetAnchors({edge, column.anchorMin().y}, {edge, top});
    // The sign comes from the side alone, so the gap always points inwards: -12 at the right edge
    // becomes 12 at the left, and a repeated call changes nothing.
    column.SetAnchoredPosition({isAtLeft ? std::abs(position.x) : -std::abs(position.x), position.y});
}
