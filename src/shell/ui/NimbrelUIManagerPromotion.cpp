// NimbrelUIManager's chapter on the two trays of the maker's other games.

#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"
#include "promotion/trays/VYKCrossPromoTrayController.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/toolbar/VYKToolbarController.h"

// Creates and drives the cross-promotion tray by the toolbar and the one for the results screen.
// Each is created once and kept; the methods that use them do without when there is none. The
// toolbar tray reports when it is ready, may then badge the games button, and loses that badge
// when it is toggled.
void NimbrelUIManager::CreateCrossPromoTray()
{
    if (crossPromoTray || !toolbar || !lazyLoadingDefinitions().crossPromoTrayPath)
        return;
    crossPromoTray = InstantiateMultiLayoutUI<VYKCrossPromoTrayController>(lazyLoadingDefinitions().crossPromoTrayPath);
    // The tray takes the toolbar's place in the sibling order, which is why the toolbar has to
    // exist first.
    crossPromoTray->object().SetSiblingIndex(toolbar->object().siblingIndex());
    persistentViews.push_back(crossPromoTray);
    crossPromoTray->RegisterCallbackForWhenTrayIsReady(WhileAlive(this, &NimbrelUIManager::HandleCrossPromoTrayReady));
}

void NimbrelUIManager::HandleCrossPromoTrayReady()
{
    if (VYKCrossPromoManager::instance()->ShouldBadgeCrossPromoTray())
        SetToolbarButtonBadged(NimbrelToolbarButton::MoreGames, true);
}

bool NimbrelUIManager::ShowCrossPromoTrayIfAble()
{
    if (!crossPromoTray || !crossPromoTray->IsTrayReady())
        return false;
    // Only opening needs games to show. An open tray can still be toggled shut after its games
    // have run out.
    if (crossPromoTray->IsTrayClosed() && !crossPromoTray->HasGamesToShow())
        return false;
    crossPromoTray->ToggleTrayVisible();
    SetToolbarButtonBadged(NimbrelToolbarButton::MoreGames, false);
    VYKCrossPromoManager::instance()->ClearCrossPromoTrayBadge();
    return true;
}

void NimbrelUIManager::SetHUDVisible(bool visible)
{
    VYKStandardUIManager::SetHUDVisible(visible);
    // The tray is closed whether the HUD is being shown or hidden.
    if (crossPromoTray)
        crossPromoTray->ForceCloseTray();
}

bool NimbrelUIManager::IsScreenPointBlockedByUI(Vector2 point) const
{
    return (crossPromoTray && crossPromoTray->IsTrayBlockingInput(point)) ||
           VYKStandardUIManager::IsScreenPointBlockedByUI(point);
}

bool NimbrelUIManager::OnAndroidBackButtonPressed()
{
    // The base class has the first say. The tray takes the press only if no view is displayed, and
    // a false result means that nobody used it.
    if (VYKStandardUIManager::OnAndroidBackButtonPressed())
        return true;
    const bool isTrayOnTop = !IsViewDisplayed() && crossPromoTray && crossPromoTray->IsTrayVisible();
    if (isTrayOnTop)
        crossPromoTray->ForceCloseTray();
    return isTrayOnTop;
}

void NimbrelUIManager::CreateResultsScreenCrossPromoTray()
{
    if (resultsScreenCrossPromoTray)
        return;
    const auto setUp = [](SceneObject& made)
    { made.Need<VYKCrossPromoResultScreenTray>().SetupCrossPromoResultsTray(); };
    resultsScreenCrossPromoTray = InstantiateScreen(*lazyLoadingDefinitions().Screen("resultsTray").Load(), setUp)
                                      .Need<VYKCrossPromoResultScreenTray>();
}

void NimbrelUIManager::SetTrayOpenAnimTypeSelector(const ResultsTrayOpenAnimTypeSelector& selector)
{
    // Without a tray the selector is dropped and not kept for later, so the tray has to be created
    // first.
    if (resultsScreenCrossPromoTray)
        resultsScreenCrossPromoTray->SetTrayOpenAnimTypeSelector(selector);
}
