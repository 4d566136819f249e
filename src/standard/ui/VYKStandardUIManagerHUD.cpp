// VYKStandardUIManager's chapter on the bars around the board and on the play menu.

#include <algorithm>

#include "presentation/screens/DoubleTapGuard.h"
#include "presentation/screens/KVNLoadingIndicator.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKIPlayfieldButton.h"
#include "standard/ui/VYKLoadingScreenState.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
// Among the canvas's children. Views go to the end when they are shown, so all of them lie over the bars.
constexpr int TOOLBAR_INDEX = 1, HEADER_INDEX = 2;
}  // namespace

// Has to run before the methods below that use the toolbar without a null check, such as
// SetHUDVisible and GetToolbarTop. The same holds for CreateHeader and the header.
void VYKStandardUIManager::CreateToolbar()
{
    toolbar = InstantiateMultiLayoutUI<VYKToolbarController>(lazyLoadingDefinitions().defaultToolbarPath);
    toolbar->object().SetSiblingIndex(TOOLBAR_INDEX);
}

// May be called again without harm to the list of persistent views, as SetBarPresent takes the old
// entry out before adding the new one.
void VYKStandardUIManager::SetUpToolbar()
{
    SetBarPresent(*toolbar, true);
}

void VYKStandardUIManager::CreateHeader()
{
    header = InstantiateMultiLayoutUI<VYKHeaderController>(lazyLoadingDefinitions().headerPath);
    header->object().SetSiblingIndex(HEADER_INDEX);
}

void VYKStandardUIManager::SetUpHeader()
{
    SetBarPresent(*header, true);
}

VYKPlayMenuController& VYKStandardUIManager::GetPlayMenu()
{
    if (!playMenu)
    {
        // Stored before SetUpPlayMenu runs, so that a call to GetPlayMenu during the setup gets
        // this menu and does not start another.
        playMenu = InstantiateMultiLayoutUI<VYKPlayMenuController>(lazyLoadingDefinitions().defaultPlayMenuPath);
        SetUpPlayMenu();
    }
    return *playMenu;
}

// Showing and hiding are not mirror images: to show, the bars are made present first and then
// slide in; to hide, they slide out first and are taken away by the callback at the end of the
// slide.
void VYKStandardUIManager::SetHUDVisible(bool visible)
{
    // Kept in a field because the callbacks below run later and must see the latest wish, not the
    // one they were made for.
    isHUDWanted = visible;
    if (visible)
    {
        SetBarPresent(*toolbar, true);
        SetBarPresent(*header, true);
    }

    // A slide that is cut short calls back too, just when the bars are wanted again.
    const auto putAway = [this](KVNIPersistentUI& bar)
    {
        return WhileAlive(this,
            [this, bar = Ref(bar)]
            {
                // Example: the HUD is hidden and, halfway through the slide, wanted again.
                // isHUDWanted is then true when the old callback arrives, and the bar stays.
                if (!isHUDWanted)
                    SetBarPresent(*bar, false);
            });
    };
    SetToolbarShowing(visible, visible ? Callback() : putAway(*toolbar));
    // Only hiding in landscape touches the statistics container; showing the HUD does not open it
    // again from here.
    if (!visible && currentLayout().orientation == LayoutOrientations::Landscape)
        header->SetStatsContainerVisiblity(/*show*/ false, /*animate*/ true);
    header->SetVisibility(visible, /*animated*/ true, visible ? Callback() : putAway(*header));
    if (playfieldButton)
        playfieldButton->SetButtonVisible(visible);
}

/// The stack switches on whatever is among its persistent views, so a hidden bar must leave them.
void VYKStandardUIManager::SetBarPresent(KVNIPersistentUI& bar, bool present)
{
    // Serves both cases: for a bar that leaves it is the removal, for one that comes it prevents a
    // double entry. Two calls with true leave one entry, at the end of the list.
    std::erase(persistentViews, &bar);
    if (present)
        persistentViews.push_back(bar);
    ObjectOf(bar)->SetActive(present);
}

// Turns a wanted state into a toggle. If the toolbar is already in that state, nothing moves and
// onComplete is not run.
void VYKStandardUIManager::SetToolbarShowing(bool show, Callback onComplete)
{
    if (toolbar->IsToolbarShowing() != show)
        ToggleToolbar(std::move(onComplete));
}

void VYKStandardUIManager::ToggleToolbar(Callback onComplete)
{
    toolbar->ToggleToolbar(std::move(onComplete));
    // Asked after the toggle, so the button hears the new state and not the one just left.
    if (playfieldButton)
        playfieldButton->OnToolbarToggled(toolbar->IsToolbarShowing());
}

// The play field button is optional. With a toolbar top of 120 and a button reaching 40 above it
// the result is 160, without the button 120.
float VYKStandardUIManager::GetToolbarTop() const
{
    return toolbar->GetTopPosition() + (playfieldButton ? playfieldButton->GetHeightAboveToolbar() : 0);
}

void VYKStandardUIManager::SetHUDButtonsInteractable(bool allow)
{
    SetHeaderButtonsInteractable(allow);
    SetToolbarButtonsInteractable(allow);
    if (playfieldButton)
        playfieldButton->SetButtonInteractable(allow);
}

void VYKStandardUIManager::SetHeaderButtonsInteractable(bool allow)
{
    header->SetAllButtonsInteractable(allow);
}

void VYKStandardUIManager::SetToolbarButtonsInteractable(bool allow)
{
    toolbar->SetAllButtonsInteractable(allow);
}

void VYKStandardUIManager::SetToolbarButtonInteractable(VYKToolbarButtonSlot slot, bool allow)
{
    toolbar->SetButtonInteractable(slot, allow);
}

// The loading screen and a busy loading indicator block every point, so they are tested before the
// checks that depend on the position. The indicator may not exist yet; toolbar and header must.
bool VYKStandardUIManager::IsScreenPointBlockedByUI(Vector2 screenPoint) const
{
    return VYKLoadingScreenState::instance().isVisible || (loadingIndicator && loadingIndicator->IsLoading()) ||
           DoubleTapGuard::Covers(screenPoint) || toolbar->BlocksScreenPoint(screenPoint) ||
           header->BlocksScreenPoint(screenPoint);
}
