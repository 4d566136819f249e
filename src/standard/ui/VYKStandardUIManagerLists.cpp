// VYKStandardUIManager's chapter on list menus.

#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNScreenMetrics.h"
#include "standard/lists/VYKListViewController.h"
#include "standard/lists/WebLink.h"
#include "standard/ui/VYKStandardUIManager.h"

VYKListViewController& VYKStandardUIManager::CreateASettingsMenu(const Phrase& title, const VYKListViewEntries& rows,
    Callback onDone, const Phrase& buttonText, bool destroyOnDismiss)
{
    auto& menu = InstantiateMultiLayoutUI<VYKListViewController>(lazyLoadingDefinitions().listViewPath);
    menu.SetLabelStrings(title, buttonText.empty() ? LocKey::VYK_DONE : buttonText);
    menu.AddEntries(rows);
    menu.delOnDoneButtonPressed = std::move(onDone);
    menu.destroyOnDismiss = destroyOnDismiss;
    return menu;
}

void VYKStandardUIManager::ShowSettingsMenu(Callback onShown)
{
    if (!settingsMenu)
    {
        settingsMenu = CreateASettingsMenu(
            LocKey::VYK_SETTINGS, GetSettingsMenuEntries(), [manager = Ref(this)] { manager->DismissSettingsMenu(); });
        settingsMenu->object().name = "SETTINGS_MENU";
    }
    ShowView(*settingsMenu, /*tweener*/ nullptr, std::move(onShown));
}

void VYKStandardUIManager::DismissSettingsMenu()
{
    if (settingsMenu)
        DismissView(*settingsMenu);
}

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
        statisticsMenu->ConfigureResetButton(LocKey::VYK_RESET, [manager] { manager->ShowResetStatisticsPrompt(); });
        statisticsMenu->object().name = "STATISTICS_MENU";
    }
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

/// In English for everybody, as the documents are.
void VYKStandardUIManager::ShowLegalSettings()
{
    const VYKListViewEntries rows = {
        WebLink("PrivacyPolicy", GetEnglish(LocKey::VYK_PRIVACY_POLICY), "privacyPolicyAddress"),
        WebLink("TermsOfService", GetEnglish(LocKey::VYK_TERMS_OF_SERVICE), "termsOfServiceAddress"),
    };
    legalSettings = CreateASettingsMenu(
        GetEnglish(LocKey::VYK_GDPR_SETTINGS_LEGAL), rows, [manager = Ref(this)] { manager->DismissLegalSettings(); },
        /*buttonText*/ {}, /*destroyOnDismiss*/ true);
    legalSettings->object().name = "LEGAL_MENU";
    if (IsDeviceTablet() && settingsMenu)
        DismissView(*settingsMenu);
    ShowView(*legalSettings);
}

void VYKStandardUIManager::DismissLegalSettings()
{
    if (legalSettings)
        DismissView(*legalSettings);
    if (IsDeviceTablet())
        ShowSettingsMenu();
}
