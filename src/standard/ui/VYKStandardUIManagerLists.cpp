// VYKStandardUIManager's chapter on list menus.

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/privacy/KVNLegalPages.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "standard/lists/VYKListViewController.h"
#include "standard/ui/VYKIUserDataRightsFlows.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
/// In English for everybody, as the documents are.
std::shared_ptr<VYKListViewEntryModelLink> LegalRow(std::string id, LocKey name, std::function<void()> action)
{
    return std::make_shared<VYKListViewEntryModelLink>(std::move(id), GetEnglish(name), std::move(action));
}
}  // namespace

// Each call makes a new controller. Whoever needs it again has to keep it in a field, as the menus
// below do.
VYKListViewController& VYKStandardUIManager::CreateListViewController()
{
    return InstantiateMultiLayoutUI<VYKListViewController>(lazyLoadingDefinitions().listViewPath);
}

// For menus that need no more than title, rows and a button. A menu that wants a name or a reset
// button is built with CreateASettingsMenu and shown by its owner afterwards.
VYKListViewController& VYKStandardUIManager::CreateAndShowListView(const Phrase& title, const VYKListViewEntries& rows,
    Callback onDone, const Phrase& buttonText, bool destroyOnDismiss)
{
    VYKListViewController& menu = CreateASettingsMenu(title, rows, std::move(onDone), buttonText, destroyOnDismiss);
    ShowView(menu);
    return menu;
}

// Builds the menu without showing it, which leaves the caller time to store it and finish it
// before ShowView.
VYKListViewController& VYKStandardUIManager::CreateASettingsMenu(const Phrase& title, const VYKListViewEntries& rows,
    Callback onDone, const Phrase& buttonText, bool destroyOnDismiss)
{
    VYKListViewController& menu = CreateListViewController();
    // An empty button text stands for the usual "done" label, which is why callers further down
    // pass {} when they only want to reach the last parameter.
    menu.SetLabelStrings(title, buttonText.empty() ? LocKey::VYK_DONE : buttonText);
    menu.AddEntries(rows);
    menu.delOnDoneButtonPressed = std::move(onDone);
    menu.destroyOnDismiss = destroyOnDismiss;
    return menu;
}

// Built once and shown again from then on, so the rows are gathered only at the first call. Later
// changes reach the menu through RefreshSettingsMenu.
void VYKStandardUIManager::ShowSettingsMenu(Callback onShown)
{
    if (!settingsMenu)
    {
        settingsMenu = CreateASettingsMenu(LocKey::VYK_SETTINGS, GetSettingsMenuEntries(),
            WhileAlive(this, &VYKStandardUIManager::DismissSettingsMenu));
        settingsMenu->object().name = "SETTINGS_MENU";
    }
    ShowView(*settingsMenu, /*tweener*/ nullptr, std::move(onShown));
}

void VYKStandardUIManager::DismissSettingsMenu()
{
    if (settingsMenu)
        DismissView(*settingsMenu);
}

// Without a menu there is nothing to do, because the first ShowSettingsMenu gathers the rows
// itself.
void VYKStandardUIManager::RefreshSettingsMenu()
{
    if (settingsMenu)
        settingsMenu->Refresh();
}

void VYKStandardUIManager::ShowStatisticsMenu()
{
    if (!statisticsMenu)
    {
        const Ref manager(this);
        statisticsMenu = CreateASettingsMenu(
            LocKey::VYK_STATISTICS, GetStatisticsMenuEntries(), [manager] { manager->DismissStatisticsMenu(); });
        // Leads to the prompt, which on a yes resets the numbers and comes back through
        // RefreshStatisticsMenu.
        statisticsMenu->ConfigureResetButton(LocKey::VYK_RESET, [manager] { manager->ShowResetStatisticsPrompt(); });
        statisticsMenu->object().name = "STATISTICS_MENU";
    }
    // On a tablet the settings menu makes way for this one, and DismissStatisticsMenu brings it
    // back. On other devices neither method touches it.
    if (IsDeviceTablet())
        DismissSettingsMenu();
    ShowView(*statisticsMenu);
}

void VYKStandardUIManager::DismissStatisticsMenu()
{
    if (statisticsMenu)
        DismissView(*statisticsMenu);
    if (IsDeviceTablet())
        ShowSettingsMenu();
}

void VYKStandardUIManager::RefreshStatisticsMenu()
{
    if (statisticsMenu)
        statisticsMenu->Refresh();
}

// Unlike the settings menu, this one is built anew at each call and destroyed when dismissed, so
// its rows follow the designation of the moment.
void VYKStandardUIManager::ShowLegalSettings()
{
    VYKListViewEntries rows = {
        LegalRow("PrivacyPolicy", LocKey::VYK_PRIVACY_POLICY, KVNLegalPages::ShowPrivacyPolicy),
        LegalRow("TermsOfService", LocKey::VYK_TERMS_OF_SERVICE, KVNLegalPages::ShowTermsOfService),
    };
    // ShowUserDataRightsSettings uses userDataRightsFlows without a check, so the row leading
    // there is offered only when the flows exist.
    if (userDataRightsFlows && KVNUserDataRightsFlagHandler::instance().HasDesignation())
        rows.push_back(LegalRow("UserData", LocKey::VYK_GDPR_SETTINGS_DATA,
            WhileAlive(this, &VYKStandardUIManager::ShowUserDataRightsSettings)));
    legalSettings = CreateASettingsMenu(GetEnglish(LocKey::VYK_GDPR_SETTINGS_LEGAL), rows,
        WhileAlive(this, &VYKStandardUIManager::DismissLegalSettings),
        /*buttonText*/ {}, /*destroyOnDismiss*/ true);
    legalSettings->object().name = "LEGAL_MENU";
    if (IsDeviceTablet() && settingsMenu)
        DismissView(*settingsMenu);
    ShowView(*legalSettings);
}

// Steps back one level. On a tablet the settings menu was dismissed when this one opened, so it
// has to be shown again.
void VYKStandardUIManager::DismissLegalSettings()
{
    if (legalSettings)
        DismissView(*legalSettings);
    if (IsDeviceTablet())
        ShowSettingsMenu();
}

// Requires userDataRightsFlows to be set, since each row is bound to it. The menu is made anew at
// each call, like the legal one.
void VYKStandardUIManager::ShowUserDataRightsSettings()
{
    using enum LocKey;
    using Flows = VYKIUserDataRightsFlows;
    VYKListViewEntries rows;
    // Binds a row to a method of the flows object. The guard is on that object and not on this
    // manager, because it is the one the row will call.
    const auto offer = [&](const char* id, LocKey name, void (Flows::*flow)())
    { rows.push_back(LegalRow(id, name, WhileAlive(&*userDataRightsFlows, flow))); };

    const KVNUserDataRightsFlagHandler& flags = KVNUserDataRightsFlagHandler::instance();
    offer("userDataPortability", VYK_GDPR_SETTINGS_PORTABILITY, &Flows::BeginPortabilityRequestFlow);
    offer("userDataDeleteMyData", VYK_GDPR_SETTINGS_RTBF, &Flows::BeginDeleteMyDataFlow);
    // At most one of these two rows is added, and GDPR wins if both should apply. Together with
    // the two rows above that makes three, or two where neither law holds.
    if (flags.IsUnderGDPR())
        offer("userDataRevocation", VYK_GDPR_SETTINGS_REVOKE_CONSENT_TITLE, &Flows::BeginRevocationRequestFlow);
    else if (flags.IsUnderCCPA())
        offer("californiaRights", VYK_CCPA_CALIFORNIA_RIGHTS_TITLE, &Flows::ShowCaliforniaRightsPopup);

    userDataRightsSettings = CreateASettingsMenu(GetEnglish(VYK_GDPR_SETTINGS_DATA), rows,
        WhileAlive(this, &VYKStandardUIManager::DismissUserDataRightsSettings), /*buttonText*/ {},
        /*destroyOnDismiss*/ true);
    userDataRightsSettings->object().name = "USER_DATA_MENU";
    if (IsDeviceTablet() && legalSettings)
        DismissView(*legalSettings);
    ShowView(*userDataRightsSettings);
}

// On a tablet this closes the last link of the chain from settings to legal to user data. The
// legal menu was made to be destroyed on dismissal, so ShowLegalSettings builds a new one instead
// of bringing back the old.
void VYKStandardUIManager::DismissUserDataRightsSettings()
{
    if (userDataRightsSettings)
        DismissView(*userDataRightsSettings);
    if (IsDeviceTablet())
        ShowLegalSettings();
}
