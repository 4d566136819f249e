/*
 * Puts the toast over the middle of the toolbar, wherever that bar stands, and falls back on the
 * default place when there is no toolbar.
 */
#include "standard/toasts/ToolbarCornerToast.h"

#include <algorithm>

#include "engine/interface/UIRect.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(ToolbarCornerToast);

float ToolbarCornerToast::GetDesiredXPos() const
{
    const auto ui = VYKStandardUIManager::vykInstance();
    const Ref<VYKToolbarController> toolbar = ui ? ui->GetToolbar() : nullptr;
    if (!toolbar)
        return defaultToastXPos;

    // From where the toolbar belongs: just now it may be away.
    const UIRect& body = GetClickableArea();
    const float halfWidth = body.size().x * body.object().localScale().x / 2;
    const float middleOfToolbar = toolbar->GetSidePanelSize() - toolbar->GetWidth() / 2;
    // A toast wider than the bar is pushed inwards until defaultToastYPos is left beside it as a
    // margin.
    const float fromEdge = std::max(middleOfToolbar, halfWidth + defaultToastYPos);
    // A rect 1000 wide with fromEdge 150 gives 350, so -350 at the left.
    const float fromMiddle = rect().size().x / 2 - fromEdge;
    const bool isAtLeft = toolbar->currentlyDisplayedElement()->toolbarContainerRect().anchorMin().x == 0;
    return isAtLeft ? -fromMiddle : fromMiddle;
}
