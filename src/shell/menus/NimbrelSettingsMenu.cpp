/*
 * Builds the rows of the settings menu and holds what happens when one is used. A row for a choice
 * reads its value from the user settings through a small function. When it is changed, a setter
 * stores the new value first and then tells the managers concerned, and `AndSave` saves the app's
 * state after that. The other rows open a screen or a page, or fold a section.
 */
#include "shell/menus/NimbrelSettingsMenu.h"

#include "ads/KVNAdManager.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "content/LocKey.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNMusicManager.h"
#include "content/audio/NimbrelAudioManager.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/time/KVNDateTime.h"
#include "device/KVNUtils.h"
#include "game/NimbrelGameLogic.h"
#include "puzzle/NimbrelGameModel.h"
#include "shell/app/NimbrelCustomerServiceManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/lists/WebLink.h"

namespace
{
NimbrelUserSettings& userSettings()
{
    return NimbrelUserSettings::instance();
}

// Dereferenced without a check: the rows can be used only while the UI manager exists.
NimbrelUIManager& screens()
{
    return *NimbrelUIManager::gameInstance();
}

// What the rows do

void TellAudioManager()
{
    // The call carries no value, so the setters store theirs before they come here. Without an
    // audio manager the setting is stored all the same.
    if (const auto audio = NimbrelAudioManager::gameInstance())
        audio->HandleAudioSettingsChanged();
}

// Ads have a sound switch of their own, which has to follow this one.
void SetSounds(bool isOn)
{
    userSettings().areSoundsEnabled = isOn;
    if (const auto ads = KVNAdManager::instance())
        ads->SetAdAudioEnabled(isOn);
    TellAudioManager();
}

void SetMusic(bool isOn)
{
    userSettings().isMusicEnabled = isOn;
    // Four seconds are played as a sample, and only when music is switched on.
    if (const auto music = KVNMusicManager::instance(); music && isOn)
        music->PreviewMusic(/*seconds*/ 4);
    TellAudioManager();
}

void SetPlacementConfirmation(bool isOn)
{
    userSettings().isConfirmPlacementEnabled = isOn;
    // Records that the player has used the switch, apart from the value it now has.
    userSettings().confirmPlacementSettingChanged = true;
    if (const auto game = NimbrelGameLogic::instance())
        game->OnConfirmPlacementSettingChanged(isOn);
}

// The setting is stored even if there is no game logic to tell.
void SetHardMode(bool isOn)
{
    userSettings().isHardMode = isOn;
    userSettings().hardModeSettingChanged = true;
    const auto game = NimbrelGameLogic::instance();
    if (!game)
        return;
    game->OnHardModeSettingChanged();
    // A running game can be of another mode than the one just chosen, and then the player is
    // warned. If it was begun in normal mode, switching to hard brings the message, and switching
    // back to normal doesn't.
    if (game->isGameInProgress() && game->activeGameModel()->isGameHardMode() != isOn)
        screens().ShowView(screens()
                               .CreateMessageBox()
                               .SetTitle(LocKey::CAT_SETTINGS_HARD_MODE)
                               .SetMainText(LocKey::CAT_CHANGE_MODE_WARNING));
}

void SetOrientation(int index)
{
    // The index of the button is taken as the enum value, so the order of the names in
    // `OrientationRow` has to match `ScreenOrientationLock`.
    userSettings().screenOrientation = static_cast<KVNAppScreenManager::ScreenOrientationLock>(index);
    KVNAppScreenManager::instance()->LockScreenOrientation(userSettings().screenOrientation);
}

void SetRightHanded(bool isOn)
{
    userSettings().SetHandedness(isOn ? KVNHandedness::Right : KVNHandedness::Left);
}

void OpenStatistics()
{
    screens().ShowStatisticsMenu();
    LogAnalytics<NimbrelAnalyticsEvents::StatisticsFromSettings>();
}

void OpenHowToPlay()
{
    screens().ShowTutorialPopup(0, /*keepOpenUntilEnd*/ false, {});
    LogAnalytics<NimbrelAnalyticsEvents::HowToPlayShownFromSettings>();
}

void OpenSupport()
{
    // While that device setting is on, the prompt takes the place of support, and no click is
    // logged.
    if (KVNUtils::IsDontKeepActivitiesEnabled())
        return screens().ShowDisableDontKeepActivitiesPrompt();
    LogAnalytics<NimbrelAnalyticsEvents::SupportClick>();
    if (const auto support = NimbrelCustomerServiceManager::gameInstance())
        support->OpenSupport();
}

// The long press goes straight to an email and does without the check and the logging of
// `OpenSupport`.
void WriteToSupport()
{
    if (const auto support = KVNCustomerServiceManager::instance())
        support->ComposeCustomerServiceEmail();
}

// The rows

/// The choice is saved at once, not when the menu is left.
template <class Value>
std::function<void(Value)> AndSave(void (*set)(Value))
{
    // The setter has to run first, or the state would be saved with the old value. Only the
    // function pointer is kept, so setters can't carry data of their own.
    return [set](Value value)
    {
        set(value);
        KVNAppManager::instance()->SaveApplicationState();
    };
}

// The flag comes as a changeable reference, so it has to be one in the settings and not a
// temporary.
VYKListViewEntryModelPtr Header(const char* id, LocKey name, bool& isCollapsed)
{
    return std::make_shared<VYKListViewEntryModelHeader>(id, name, isCollapsed);
}

std::shared_ptr<VYKListViewEntryModelLink> Link(const char* id, Phrase name, void (*action)())
{
    return std::make_shared<VYKListViewEntryModelLink>(id, std::move(name), action);
}

// The row keeps a reference to `value` and reads it again when asked, so it follows changes made
// elsewhere. `value` must therefore outlive the row; a temporary or a local variable would leave
// it dangling.
VYKListViewEntryModelPtr Switch(
    const char* id, LocKey name, const bool& value, void (*set)(bool), Phrase description = {})
{
    auto row = std::make_shared<VYKListViewEntryModelToggle>(
        id, name, [&value] { return value; }, AndSave(set));
    row->description = std::move(description);
    return row;
}

// The names stand in the order of the enum values, since their index is what `SetOrientation`
// receives.
VYKListViewEntryModelPtr OrientationRow()
{
    return std::make_shared<VYKListViewEntryModelToggleGroup>(
        "OrientationToggleGroup", LocKey::VYK_ORIENTATION,
        std::vector<Phrase>{LocKey::VYK_PORTRAIT, LocKey::VYK_LANDSCAPE, LocKey::VYK_AUTO},
        [] { return static_cast<int>(userSettings().screenOrientation); }, AndSave(SetOrientation));
}

// Doesn't use `Switch`, because the setting is no bool that could be referred to: the row compares
// it with `Right`, and `SetRightHanded` translates back.
VYKListViewEntryModelPtr HandednessRow()
{
    return std::make_shared<VYKListViewEntryModelToggle>(
        "RightHanded", LocKey::VYK_RIGHT_HANDED,
        [] { return userSettings().handednessPreference == KVNHandedness::Right; }, AndSave(SetRightHanded));
}

VYKListViewEntryModelPtr SupportRow()
{
    auto row = Link("CustomerSupport", LocKey::VYK_SUPPORT, OpenSupport);
    row->onLongPressed = WriteToSupport;
    return row;
}

VYKListViewEntryModelPtr CopyrightRow()
{
    // The year is read when the rows are built and stays the same until they are built again.
    auto row = Link("Copyright", Localized(LocKey::VYK_COPYRIGHT, KVNDateTime::Now().year()),
        KVNAppManager::NavigateToZentrovaWebsite);
    row->description = KVNAppManager::GetVersionDescriptionLabel();
    return row;
}
}  // namespace

VYKListViewEntries NimbrelSettingsMenu::GetSettingsMenuEntries()
{
    using enum LocKey;
    // Has to be a reference. With a copy, the switches would refer to a local variable that is
    // gone when this returns.
    NimbrelUserSettings& chosen = userSettings();
    return {
        Link("CustomizeCats", CAT_CUSTOMIZE_CATS, [] { screens().ShowSkinCustomizationMenu(); }),
        Link("Statistics", VYK_STATISTICS, OpenStatistics),

        Header("Header_Preferences", CAT_SETTINGS_HEADER_PREFERENCES, chosen.isPreferencesHeaderCollapsed),
        Switch("Sounds", VYK_SOUNDS, chosen.areSoundsEnabled, SetSounds),
        Switch("Music", CAT_SETTINGS_MUSIC, chosen.isMusicEnabled, SetMusic),
        Switch("PlacementConfirmation", CAT_SETTINGS_CONFIRM_PLACEMENT, chosen.isConfirmPlacementEnabled,
            SetPlacementConfirmation, CAT_SETTINGS_CONFIRM_PLACEMENT_DESC),
        Switch("Difficulty", CAT_SETTINGS_HARD_MODE, chosen.isHardMode, SetHardMode, CAT_HARD_MODE_DESC),
        OrientationRow(),

        Header("Header_VisualStyle", CAT_SETTINGS_HEADER_VISUAL_STYLE, chosen.isVisualStylesHeaderCollapsed),
        HandednessRow(),

        Header("Header_Information", VYK_INFORMATION, chosen.isInformationHeaderCollapsed),
        Link("HowToPlay", VYK_HOW_TO_PLAY, OpenHowToPlay),
        SupportRow(),
        Link("MoreGames", VYK_MORE_GAMES, KVNAppManager::NavigateToZentrovaStorePage),
        WebLink("FacebookLike", VYK_LIKE_US_ON_FACEBOOK, "socialPageAddress"),
        Link("Legal", VYK_GDPR_SETTINGS_LEGAL_ENTRY, [] { screens().ShowLegalSettings(); }),
        CopyrightRow(),
    };
}
