// NimbrelUIManager's chapter on the badges that lead to a reply from support.

#include "services/support/KVNCustomerServiceManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/lists/VYKListViewController.h"

namespace
{
constexpr std::string_view SUPPORT_ROW = "CustomerSupport", INFORMATION_HEADER = "Header_Information";
/// Scrolling on to this one lifts the support row out of the list's faded edge.
constexpr std::string_view ROW_BELOW_SUPPORT = "MoreGames";
constexpr float SECONDS_TO_SCROLL = 0.4f;

/// False when the row can't be shown, since its section is collapsed.
bool ScrollTo(const VYKListViewController& menu, std::string_view rowID)
{
    for (const Ref<VYKListViewEntryBase>& row : menu.GetAllListViewEntriesForID(rowID))
        if (row->isRunning())
        {
            menu.currentlyDisplayedElement()->FocusOnEntry(*row, SECONDS_TO_SCROLL, /*alignWithTop*/ false);
            return true;
        }
    return false;
}
}  // namespace

void NimbrelUIManager::AskForSupportReplies()
{
    if (const auto support = KVNCustomerServiceManager::instance())
        support->IsCustomerServiceResponseWaiting(WhileAlive(this, &NimbrelUIManager::UpdateCustomerServiceBadging));
}

void NimbrelUIManager::ShowSettingsMenu(Callback onShown)
{
    VYKStandardUIManager::ShowSettingsMenu(std::move(onShown));
    const auto leadToReply = [this](bool isWaiting)
    {
        UpdateCustomerServiceBadging(isWaiting);
        // On many phones the header is in view already while the badge below it is not.
        if (isWaiting && settingsMenu && !ScrollTo(*settingsMenu, ROW_BELOW_SUPPORT))
            ScrollTo(*settingsMenu, INFORMATION_HEADER);
    };
    if (const auto support = KVNCustomerServiceManager::instance())
        support->IsCustomerServiceResponseWaiting(WhileAlive(this, leadToReply));
}

void NimbrelUIManager::UpdateCustomerServiceBadging(bool show)
{
    UpdateSettingsMenuBadging(show);
    if (header)
        SetHeaderButtonBadged(VYKHeaderElementsBase::HeaderButton::Left, show);
}

void NimbrelUIManager::UpdateSettingsMenuBadging(bool show)
{
    if (!settingsMenu)
        return;
    for (const Ref<VYKListViewEntryBase>& row : settingsMenu->GetAllListViewEntriesForID(SUPPORT_ROW))
        if (show)
            row->AddBadgeToButton(*lazyLoadingDefinitions().badgePath.Load(), /*count*/ 1);
        else
            row->RemoveBadgeFromButton();
}
