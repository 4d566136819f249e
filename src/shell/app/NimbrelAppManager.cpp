/*
 * Starts the game's managers in a fixed order, passes updates and resumes on to them, saves and
 * loads their state, and decides which prompt greets the player. DoFirstGameUpdate creates or
 * begins what later calls rely on, so resumes and launch links ask FirstUpdatePerformed() before
 * they touch it. A tapped notification can also come early; it then leaves a flag that the startup
 * prompts read. Saving and loading walk through one shared list, and much of what the player does
 * outside a move triggers a save.
 */
#include "shell/app/NimbrelAppManager.h"

#include "analytics/KVNAppInstallChecker.h"
#include "analytics/VYKStandardAnalyticsManager.h"
#include "analytics/events/NimbrelAdEvents.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "analytics/events/NimbrelDailyChallengeEvents.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNAudioManager.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNPerformanceMonitor.h"
#include "core/app/KVNThreadManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNVersion.h"
#include "daily/calendar/VYKDailyChallengeController.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKTrophyRoomController.h"
#include "device/KVNLaunchActivity.h"
#include "engine/data/Json.h"
#include "engine/files/Settings.h"
#include "game/NimbrelGameLogic.h"
#include "network/KVNServerTimeManager.h"
#include "progression/levels/VYKProgressionManager.h"
#include "promotion/VYKCrossPromoManager.h"
#include "services/consent/KVNUserDataRightsManager.h"
#include "services/experiments/KVNABTestManager.h"
#include "services/prompts/KVNAppRater.h"
#include "services/prompts/KVNSurveyPrompter.h"
#include "shell/app/NimbrelAdManager.h"
#include "shell/loading/VYKTextHintsLoader.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelAppManager);

namespace
{
constexpr const char* SHOWED_NEW_FEATURE_PROMPT_KEY = "ShowedNewFeature_RotatedCats";
// Compared with the oldest version the player has run, to tell those who knew the game before this
// version from those who began with it.
constexpr const char* NEW_FEATURE_PROMPT_APP_VERSION_STRING = "1.2.0";
constexpr const char* AD_PARAMS_HINT_KEY = "Hints";

/// What the notification carries that the player has tapped.
struct NotificationData
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("isDailyChallengeReminder", &NotificationData::isDailyChallengeReminder);
        fields.Add("comeBackNotificationDay", &NotificationData::comeBackNotificationDay);
    }

    // Optional, because a missing entry and an explicit false lead to different results in
    // HandleLaunchFromNotification.
    std::optional<bool> isDailyChallengeReminder;
    std::optional<std::int64_t> comeBackNotificationDay;
};

// Accepts null, so that the start sequence can name managers the scene may not have.
void Begin(KVNIUpdatable* manager)
{
    if (manager)
        manager->DoFirstUpdate();
}

void BeginDailyChallenges()
{
    if (const auto daily = VYKDailyChallengeManager::instance())
    {
        // The server time is handed over before the first update, which may then count on it.
        daily->Init(KVNServerTimeManager::instance());
        daily->DoFirstUpdate();
    }
}

/// It may come over a board or over the play menu, or be there already, but interrupts nothing else.
bool IsFreeForTheCalendar()
{
    const NimbrelGameLogic& logic = *NimbrelGameLogic::instance();
    const KVNIPresentableUIView* top = KVNUIManager::instance()->GetTopmostUI();
    const bool isFree = !top || dynamic_cast<const VYKPlayMenuController*>(top) ||
                        dynamic_cast<const VYKDailyChallengeController*>(top);
    // Even with no screen on top, a deal or an end sequence under way keeps the calendar away.
    return isFree && !logic.isDealing() && !logic.IsEndGameSequencePlaying();
}

void StartCrossPromotion()
{
    if (const auto promos = VYKCrossPromoManager::instance())
        KVNTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync(
            WhileAlive(promos.get(), &VYKCrossPromoManager::Initialize));
}

/// To whoever has gone from the calendar to the link that gives crowns back, it must not look as if it had failed.
void ShowRestoredCrowns()
{
    const KVNUIManager& ui = *KVNUIManager::instance();
    if (auto* calendar = ui.GetShowingUI<VYKDailyChallengeController>())
    {
        calendar->RefreshCalendar();
        // Selects the same day again after the refresh, so that the player stays where they were.
        calendar->SelectDay(calendar->selectedDay());
    }
    if (auto* trophyRoom = ui.GetShowingUI<VYKTrophyRoomController>())
        trophyRoom->ResetTrophyRoom();
}

/// Not on a player's first day.
bool AttemptToShowBurstPromotion(const KVNAppSessionInfo& session)
{
    const auto promos = VYKCrossPromoManager::instance();
    const auto serverTime = KVNServerTimeManager::instance();
    // The call that displays the promotion stands last, so it runs only when every condition
    // before it holds. The age of the install is measured by KVNDateTime::Now(), the promotion's
    // date by the server: 23 hours after the install is too early, exactly 24 is enough.
    return promos && serverTime && KVNDateTime::Now() - session.freshInstallDateTime >= std::chrono::days(1) &&
           promos->IsCpxBurstEnabled() && promos->DisplayBurstPromotionForDate(serverTime->currentTime());
}

void OnDevicePerformanceLow()
{
    // Low performance outside a running game is not reported.
    if (const auto logic = NimbrelGameLogic::instance(); logic && logic->isGameInProgress())
        LogAnalytics<NimbrelAnalyticsEvents::BadAd>();
}
}  // namespace

NimbrelAppManager::NimbrelAppManager()
{
    updateAppPrompt.onPromptShown.AddListener([] { LogAnalytics<NimbrelAnalyticsEvents::UpdateAppPromptShown>(); });
    updateAppPrompt.onPromptAccepted.AddListener(
        [] { LogAnalytics<NimbrelAnalyticsEvents::UpdateAppPromptAccepted>(); });
}

// Defined here, where the monitor's header is included, so that the owned object is deleted
// through a complete type.
NimbrelAppManager::~NimbrelAppManager() = default;

// Null if the running app manager is missing or of another type.
Ref<NimbrelAppManager> NimbrelAppManager::gameInstance()
{
    return dynamic_cast<NimbrelAppManager*>(instance().get());
}

std::string NimbrelAppManager::GetAppTitle() const
{
    return Get(LocKey::CAT_APP_NAME);
}

std::string NimbrelAppManager::GetAppStoreID() const
{
    return Settings::Text("packageName");
}

bool NimbrelAppManager::IsRightHandedMode() const
{
    return NimbrelUserSettings::instance().handednessPreference == KVNHandedness::Right;
}

void NimbrelAppManager::LaunchSource(const std::string& launchSource)
{
    LogAnalytics<NimbrelAnalyticsEvents::LaunchSource>(launchSource);
}

// The managers

void NimbrelAppManager::DoStart()
{
    // First: a launch link that fails must not cost them their saved state.
    SetUpAppRater();
    SetUpSurveyPrompter();
    // Saveables() includes the rater and the survey prompter, so both have to be set up before
    // anything is loaded or saved.
    VYKStandardAppManager::DoStart();
}

// The order matters. Data rights are initialized before analytics, ads and notifications, and the
// start is reported last, when analytics has begun.
void NimbrelAppManager::DoFirstGameUpdate()
{
    Begin(KVNABTestManager::instance().get());
    InitializeUserDataRightsManager();
    Begin(KVNAnalyticsManager::instance().get());
    Begin(KVNThreadManager::instance().get());
    Begin(VYKProgressionManager::instance().get());
    Begin(NimbrelCatManager::instance().get());
    Begin(NimbrelGameLogic::instance().get());
    Begin(KVNAudioManager::instance().get());
    BeginDailyChallenges();
    StartAds();
    if (KVNUserDataRightsFlagHandler::instance().AreServicesAllowed())
        StartNotifications();
    KeepScreenAsThePlayerWishes();
    StartCrossPromotion();
    SaveAfterEveryChoice();
    StartPerformanceMonitor();
    // OnAdParamsReady uses the performance monitor without a check, so it may be registered only
    // after StartPerformanceMonitor has created it.
    if (const auto ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &NimbrelAppManager::OnAdParamsReady);
    ReportTheStart();
}

/// What the player has chosen must not wait for the next move to be saved.
void NimbrelAppManager::SaveAfterEveryChoice()
{
    // One callback serves all three signals.
    const auto save = WhileAlive(this, [this] { SaveApplicationState(); });
    // Closing any view saves, whether or not something was changed in it.
    KVNUIManager::instance()->OnViewDismissed.AddListener(save);
    if (const auto cats = NimbrelCatManager::instance())
        cats->onChoicesChanged.AddListener(save);
    if (const auto progression = VYKProgressionManager::instance())
        progression->onLogTitleSet.AddListener(save);
}

void NimbrelAppManager::StartAds()
{
    const auto ads = KVNAdManager::instance();
    if (!ads)
        return;
    // The ad manager gets its first update before it is told to load ads. The delegate is handed
    // over as a unique_ptr, so this class keeps no hold on it.
    ads->DoFirstUpdate();
    ads->InitializeAds(/*doLoadAds*/ true, std::make_unique<NimbrelAdManagerAppDelegate>());
}

void NimbrelAppManager::StartPerformanceMonitor()
{
    // The condition is passed as a function, so it reflects the ads and views of the moment it is
    // called rather than those at startup.
    performanceMonitor = std::make_unique<KVNPerformanceMonitor>(frameRateLimiter(),
        [] { return KVNAdManager::IsAnyAdShowing() || KVNUIManager::instance()->IsViewDisplayed(); });
    performanceMonitor->OnDevicePerformanceLow.AddListener(OnDevicePerformanceLow);
}

void NimbrelAppManager::ReportTheStart()
{
    const auto analytics = KVNAnalyticsManager::instance();
    // Returns before the install flags are gathered, so nothing is looked up when analytics is
    // missing or off.
    if (!analytics || analytics->isOff())
        return;
    LogAnalytics<NimbrelAnalyticsEvents::Start>(NimbrelStatistics::instance().numGamesPlayedEver());
    LogAnalytics<NimbrelAnalyticsEvents::InstalledGameCheck>(KVNAppInstallChecker::GetAppInstallFlags());
}

// Shorter than the list in DoFirstGameUpdate: progression, daily challenges and ads are begun
// there but get no regular update from here.
void NimbrelAppManager::DoGameUpdate(KVNTimeVals timeVals)
{
    UpdateObject(KVNABTestManager::instance().get(), timeVals);
    UpdateObject(KVNAnalyticsManager::instance().get(), timeVals);
    UpdateObject(KVNThreadManager::instance().get(), timeVals);
    UpdateObject(NimbrelCatManager::instance().get(), timeVals);
    UpdateObject(NimbrelGameLogic::instance().get(), timeVals);
    UpdateObject(KVNAudioManager::instance().get(), timeVals);
}

void NimbrelAppManager::OnGameResume()
{
    if (const auto analytics = VYKStandardAnalyticsManager::vykInstance())
        analytics->OnAppResume();
    if (VYKDailyChallengeManager::IsInitialized())
        VYKDailyChallengeManager::instance()->OnAppResume();
    // Handled even before the first update. In that case the calendar is left to the startup
    // prompts.
    HandleLaunchFromNotification();
    // What follows needs the first update behind it; the performance monitor, for one, does not
    // exist earlier.
    if (!FirstUpdatePerformed())
        return;

    KeepScreenAsThePlayerWishes();
    performanceMonitor->OnAppResume();
    if (const auto ads = KVNAdManager::instance())
        ads->OnAppResume();
    if (const auto logic = NimbrelGameLogic::instance())
        logic->OnAppResume();
}

void NimbrelAppManager::LaunchUrl(const std::string& url)
{
    VYKStandardAppManager::LaunchUrl(url);
    VYKDailyChallengeManager::AttemptRestoreFromUrl(url);
    VYKProgressionManager::AttemptRestoreFromUrl(url);
    // In a running game the restored progress is saved at once and the open screens are refreshed.
    // Before the first update there is nothing to refresh, so a link only queues a save for the
    // moment that update has finished, and an empty one queues nothing.
    if (FirstUpdatePerformed())
    {
        SaveApplicationState();
        NimbrelUIManager::gameInstance()->RefreshProgressionUI();
        ShowRestoredCrowns();
    }
    else if (!url.empty())  // it takes effect once the save is read
        onFirstUpdateFinished.AddListener(WhileAlive(this, [this] { SaveApplicationState(); }));
}

// Applied at the first update and again on every resume after it.
void NimbrelAppManager::KeepScreenAsThePlayerWishes()
{
    KVNAppScreenManager::instance()->LockScreenOrientation(NimbrelUserSettings::instance().screenOrientation);
}

void NimbrelAppManager::OnAdParamsReady()
{
    // Called by the ad manager itself, so its instance is there to be used.
    const KVNAdManager& ads = *KVNAdManager::instance();
    VYKTextHintsLoader::KeepHints(ads.GetAdParamString(AD_PARAMS_HINT_KEY, ""));
    performanceMonitor->OnAdParamsReady(ads);
}

// Saving

std::vector<KVNISaveable*> NimbrelAppManager::Saveables()
{
    // The list is built anew on each call, from the instances of that moment. It owns nothing, and
    // entries may be null where the scene lacks a manager. Saving and loading share it, so an
    // object added here takes part in both, in the same order.
    return {KVNABTestManager::instance().get(), KVNAnalyticsManager::instance().get(),
        KVNUserDataRightsManager::instance().get(), NimbrelCatManager::instance().get(),
        NimbrelGameLogic::instance().get(), &NimbrelUserSettings::instance(), &NimbrelStatistics::instance(),
        VYKProgressionManager::instance().get(), KVNAdManager::instance().get(), surveyPrompter(), appRater(),
        VYKDailyChallengeManager::instance().get(), VYKCrossPromoManager::instance().get(),
        &dailyChallengesNewFeaturePrompt, &updateAppPrompt};
}

void NimbrelAppManager::SaveGameData(KVNIStorageWriter& writer)
{
    // The manager's own flag is not part of the list and is written directly.
    writer.SetBool(SHOWED_NEW_FEATURE_PROMPT_KEY, showedNewFeaturePrompt);
    for (KVNISaveable* object : Saveables())
        SaveObject(writer, object);
}

void NimbrelAppManager::LoadGameData(KVNIStorageReader& reader)
{
    // Saves without this entry count as not having shown the prompt.
    showedNewFeaturePrompt = reader.GetBool(SHOWED_NEW_FEATURE_PROMPT_KEY, false);
    for (KVNISaveable* object : Saveables())
        LoadObject(reader, object);
}

void NimbrelAppManager::HandleSaveLoadFailure(const std::string& type, const std::string& description)
{
    LogAnalytics<NimbrelAnalyticsEvents::LoadFailure>(type, description);
}

// How the player is greeted

void NimbrelAppManager::HandleLaunchFromNotification()
{
    NotificationData data;
    // Without readable notification data this was an ordinary launch or resume, and nothing
    // happens.
    if (!ReadJsonText(data, KVNLaunchActivity::TakeNotificationData()))
        return;
    // Three cases are told apart. True leads to the daily challenge. A missing entry together with
    // a comeback day of 3 logs a comeback with 3. An explicit false logs nothing, even if a day is
    // given.
    if (data.isDailyChallengeReminder == true)
        OnEnteredFromDailyChallengeNotification();
    else if (!data.isDailyChallengeReminder && data.comeBackNotificationDay)
        LogAnalytics<NimbrelAnalyticsEvents::ComebackNotification>(*data.comeBackNotificationDay);
}

void NimbrelAppManager::OnEnteredFromDailyChallengeNotification()
{
    LogAnalytics<NimbrelAnalyticsEvents::DailyChallengeEnteredFromDailyNotification>();
    // If the startup prompts have yet to run, this flag makes AttemptToShowDailyChallengeReminders
    // open the calendar in their turn.
    enteredFromDailyChallengeNotification = true;
    // Now or never: at some later moment the calendar would come out of the blue.
    if (haveStartupPromptsRun && IsFreeForTheCalendar())
        NimbrelUIManager::gameInstance()->ShowDailyChallengeCalendar();
}

bool NimbrelAppManager::ShowStartupPrompts()
{
    // Set before any return, so that a notification arriving later is dealt with at once even if
    // another prompt came first.
    haveStartupPromptsRun = true;
    if (VYKStandardAppManager::ShowStartupPrompts())
        return true;
    // Stands before the check below, so that it also reaches players who are still being
    // introduced and see none of the later prompts.
    dailyChallengesNewFeaturePrompt.PreventNewUsersFromNewFeaturePrompt();
    if (IsPlayerStillBeingIntroduced())
        return false;
    // The first prompt that appears ends the chain, so at most one is shown. The order is the
    // priority: the update prompt gets its chance only when the other three have declined.
    return dailyChallengesNewFeaturePrompt.AttemptToShow() || AttemptToShowBurstPromotion(sessionInfo()) ||
           AttemptToShowDailyChallengeReminders() || updateAppPrompt.AttemptToShow();
}

bool NimbrelAppManager::IsPlayerStillBeingIntroduced() const
{
    const NimbrelGameLogic& logic = *NimbrelGameLogic::instance();
    // Someone just told about new features is treated like a newcomer for the rest of this run,
    // which spares them a second prompt on top.
    return sessionInfo().isFreshInstall || logic.ShouldShowFTUEEasyScreen() ||
           logic.ShouldShowFTUECatSelectionScreen() || hasToldNewFeaturesInThisRun;
}

bool NimbrelAppManager::AttemptToShowDailyChallengeReminders()
{
    const Ref<VYKDailyChallengeManager> daily = VYKDailyChallengeManager::instance();
    if (!daily)
        return false;
    // Having come through the notification outranks the other reminders, and the calendar opens
    // without further conditions.
    if (enteredFromDailyChallengeNotification)
    {
        NimbrelUIManager::gameInstance()->ShowDailyChallengeCalendar();
        return true;
    }
    if (daily->AttemptDisplayDailyChallengeMonthExpirationPopup())
        return true;
    // The in-game reminder is attempted only when no game is in progress.
    return !NimbrelGameLogic::instance()->isGameInProgress() && daily->inGameReminder.AttemptToShow();
}

bool NimbrelAppManager::ShouldShowNewFeaturesPrompt() const
{
    // Meant for players from before, and shown to them once.
    if (!sessionInfo().isExistingUser || showedNewFeaturePrompt)
        return false;
    // The oldest version decides, not the installed one. Someone who began with 1.1.0 is below
    // 1.2.0 and gets the prompt; someone who began with 1.2.0 does not.
    const std::string& oldest = sessionInfo().oldestAppVersionRan;
    if (const std::optional<bool> isOld = IsVersionBelow(oldest, NEW_FEATURE_PROMPT_APP_VERSION_STRING))
        return *isOld;
    KVNLogger::LogErrorFormat("Failed to construct version object from oldestAppVersionRan:'{0}'", oldest);
    // When the oldest version can't be read, the app's own version stands in for it. From 1.2.0 on
    // that gives false, and so does a version that can't be read either.
    return IsVersionBelow(GetAppVersion(), NEW_FEATURE_PROMPT_APP_VERSION_STRING).value_or(false);
}

bool NimbrelAppManager::AttemptToShowNewFeaturesPrompt(std::function<void()> onCloseCallback)
{
    // On false the callback is neither kept nor called, so the caller has to carry on by itself.
    if (!ShouldShowNewFeaturesPrompt())
        return false;
    // The first flag is saved and rules out the prompt in later runs. The second lasts for this
    // run and holds back other prompts through IsPlayerStillBeingIntroduced.
    showedNewFeaturePrompt = hasToldNewFeaturesInThisRun = true;
    NimbrelUIManager::gameInstance()->ShowNewFeaturePopup(std::move(onCloseCallback));
    return true;
}
