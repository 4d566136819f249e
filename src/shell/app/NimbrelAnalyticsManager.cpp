/*
 * Fills the columns that go with analytics records and turns the signals of the game's managers
 * into logged events. Registration hooks up ads, skins, titles, promotions and daily challenges,
 * then starts a countdown that ends in an attempt to send the player's settings. Columns are
 * gathered separately: PopulateAllTreasureDataParameters hands one Columns object through the
 * helpers, group by group, and passes over groups whose manager is missing. The time of the last
 * settings event is saved and loaded with the base class's data, so the daily limit holds from one
 * run to the next.
 */
#include "shell/app/NimbrelAnalyticsManager.h"

#include "ads/KVNAdManager.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "analytics/events/NimbrelDailyChallengeEvents.h"
#include "analytics/providers/KVNAppsFlyerProvider.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNCalendar.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/Engine.h"
#include "presentation/timers/KVNTimerManager.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "services/experiments/KVNABTestManager.h"
#include "services/support/KVNCustomerServiceManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelAnalyticsManager);

namespace
{
// Names the entry in the player's save. Under another name the stored time would no longer be
// found, and the daily limit would start afresh.
constexpr const char* FLURRY_SETTINGS_LAST_SENT_KEY = "FlurrySettingsLastDateSent";
constexpr float SECONDS_BEFORE_SETTINGS = 10;

// Leaves the column out altogether when there is no text, so that a record without the value
// differs from one that holds an empty one.
void SetUnlessEmpty(Columns& columns, std::string_view name, const std::string& text)
{
    if (!text.empty())
        columns.Set(name, text);
}

void AddSettingColumns(Columns& columns)
{
    const NimbrelUserSettings& settings = NimbrelUserSettings::instance();
    // Sent as text, unlike the plain flags below. Any preference other than Right is reported as
    // "False".
    columns.Set("setting_righthanded", settings.handednessPreference == KVNHandedness::Right ? "True" : "False");
    columns.Set("setting_sounds", settings.areSoundsEnabled);
    columns.Set("setting_music", settings.isMusicEnabled);
    columns.Set("setting_orientation", std::string(NameOf(settings.screenOrientation)));
    // Without a cat manager the column is absent. With one, every skin type other than Cat counts
    // as "Block".
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        columns.Set("setting_piecetype", cats->currentSkinType() == NimbrelCatManager::SkinType::Cat ? "Cat" : "Block");
    columns.Set("setting_hardmode", settings.isHardMode);
    columns.Set("setting_placementconfirm", settings.isConfirmPlacementEnabled);
}

// The first group relies on the statistics methods' default argument, the second passes HardMode
// explicitly. The groups are not mirror images: wins without hints and the longest win time are
// reported for hard mode only.
void AddStatisticsColumns(Columns& columns)
{
    const NimbrelStatistics& statistics = NimbrelStatistics::instance();
    columns.Set("stat_totaltime", statistics.totalTimePlayed());
    columns.Set("stat_totalwins", statistics.totalWins());
    columns.Set("stat_totalwinsandlosses", statistics.totalWinsAndLosses());
    columns.Set("stat_totalwintime", statistics.totalWinTime());
    columns.Set("stat_shortestwintime", statistics.shortestWinTime());
    columns.Set("stat_averagetime", statistics.avgWinTime());
    columns.Set("stat_winnoclearall", statistics.winsWithoutClearAll());

    constexpr auto HARD = NimbrelStatistics::Games::HardMode;
    columns.Set("stat_totaltime_hardmode", statistics.totalTimePlayed(HARD));
    columns.Set("stat_totalwins_hardmode", statistics.totalWins(HARD));
    columns.Set("stat_totalwinsandlosses_hardmode", statistics.totalWinsAndLosses(HARD));
    columns.Set("stat_totalwintime_hardmode", statistics.totalWinTime(HARD));
    columns.Set("stat_shortestwintime_hardmode", statistics.shortestWinTime(HARD));
    columns.Set("stat_winsnohints_hardmode", statistics.winsWithoutHints(HARD));
    columns.Set("stat_longestwintime_hardmode", statistics.longestWinTime(HARD));
    columns.Set("stat_averagetime_hardmode", statistics.avgWinTime(HARD));
    columns.Set("stat_winnoclearall_hardmode", statistics.winsWithoutClearAll(HARD));
}

void AddExperienceColumns(Columns& columns, const NimbrelProgressionManager& progression)
{
    columns.Set("stat_totalxp", static_cast<std::int64_t>(progression.GetTotalPlayerExp()));
    // Asks for the threshold of the level after the present one: a player at level 4 gets the
    // threshold of level 5. The experience already earned is not subtracted here.
    columns.Set("stat_xptolevel", std::int64_t{progression.GetExpThresholdForLevel(progression.playerLevel() + 1)});
}

void AddDailyChallengeColumns(Columns& columns, const VYKDailyChallengeManager& daily)
{
    columns.Set("stat_totaldailychallengeswon", daily.archives().GetTotalNumOfCompletedChallenges());
    // Starting at Bronze with orHigher set makes this one total over the trophy types from Bronze
    // upwards.
    columns.Set("stat_totaldailychallengetrophies",
        daily.GetNumTrophiesOfTypeEarned(VYKDailyChallengeTrophyType::Bronze, /*orHigher*/ true));
    // The crowns are counted as challenges completed on time, whereas the first column above
    // counts completed ones whether on time or not.
    columns.Set("stat_totaldailychallengejeweledcrowns", daily.archives().GetTotalNumOfCompletedOnTimeChallenges());
    columns.Set("setting_dailynotifications", daily.notificationsEnabled() ? "On" : "Off");
    columns.Set("last_daily_challenge_date", SecondsSinceEpoch(daily.lastTimeDailyChallengePlayed()));
}

void AddLevelColumns(Columns& columns, const NimbrelProgressionManager& progression)
{
    columns.Set("parameter_progression_currentlevel", std::int64_t{progression.playerLevel()});
    // The title is asked for in English, so that one title gives the same text whatever language
    // the player uses.
    columns.Set("parameter_progression_currenttitle", progression.GetPlayerTitleWithLevel(/*getEnglish*/ true).Say());
    columns.Set("parameter_progression_currentxp", std::int64_t{progression.exp()});
    columns.Set("parameter_progression_gamesxp", std::int64_t{progression.GetExpEarnedOnGameWon()});
    columns.Set("parameter_progression_titlesunlocked",
        static_cast<int>(progression.CountUnlockedTitles(/*countLeveledUpTitles*/ true)));
    columns.Set("parameter_progression_skinsunlocked", static_cast<std::int64_t>(progression.unlockedSkinIDs().size()));
}

// The opt-out flag is consulted only for players under CCPA. All others get "GDPRConsent",
// whatever that flag says.
const char* DataRights()
{
    const KVNUserDataRightsFlagHandler& rights = KVNUserDataRightsFlagHandler::instance();
    if (!rights.IsUnderCCPA())
        return "GDPRConsent";
    return rights.CCPA_HasUserOptedOut() ? "CCPAOptOut" : "CCPAOptIn";
}
}  // namespace

// Null when there is no analytics manager or when it is of another type, so callers must check the
// result.
Ref<NimbrelAnalyticsManager> NimbrelAnalyticsManager::gameInstance()
{
    return dynamic_cast<NimbrelAnalyticsManager*>(instance().get());
}

// Events

void NimbrelAnalyticsManager::RegisterGameSystemAnalytics()
{
    RegisterAdAnalytics();
    // Each optional manager is looked up and checked by itself. If one is missing, its events go
    // unreported while the remaining registrations still take place.
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        cats->onSkinAdopted.Subscribe(this, &NimbrelAnalyticsManager::LogSkinApplied);
    if (const Ref<VYKProgressionManager> progression = VYKProgressionManager::instance())
        progression->onLogTitleSet.Subscribe(this, &NimbrelAnalyticsManager::LogTitleSet);
    RegisterCrossPromoAnalytics();
    RegisterDailyChallengeAnalytics();
    // Support receives functions along with the labels, not finished values, so the details can be
    // read when they are needed.
    if (const auto support = KVNCustomerServiceManager::instance())
        support->RegisterMetaData(GetCustomerServiceMetaData());
    // The settings wait ten seconds after registration. The timer manager is used without a check
    // and must therefore exist by now.
    KVNTimerManager::instance()->StartCountdownTimer(
        SECONDS_BEFORE_SETTINGS, WhileAlive(this, &NimbrelAnalyticsManager::SendFlurrySettingsIfNeeded));
}

void NimbrelAnalyticsManager::RegisterDailyChallengeAnalytics()
{
    using namespace NimbrelAnalyticsEvents;
    const Ref<VYKDailyChallengeManager> daily = VYKDailyChallengeManager::instance();
    if (!daily)
        return;

    // Drops the handles of an earlier registration first, so that the list holds one set however
    // often this method runs.
    dailyChallengeSubscriptions.clear();
    // The signals differ in their parameter types, hence the generic lambda. It stores each
    // returned handle in the member, which keeps it beyond this method.
    const auto pass = [this](auto& signal, auto log) { dailyChallengeSubscriptions.push_back(signal.Subscribe(log)); };
    pass(daily->onFTUEDaily, [] { LogAnalytics<DailyChallengeFTUEDaily>(); });
    pass(daily->onCalendarUiShown, [] { LogAnalytics<DailyChallengeShowDailyDeals>(); });
    pass(daily->onEnabledLocalNotifications,
        [](std::string source) { LogAnalytics<DailyChallengeNotificationsEnabled>(source); });
    pass(daily->onNotificationPrompt1, [] { LogAnalytics<DailyChallengeNotificationPrompt1>(); });
    pass(daily->onNotificationPrompt2, [] { LogAnalytics<DailyChallengeNotificationPrompt2>(); });
    pass(daily->onNotificationPrompt3, [] { LogAnalytics<DailyChallengeNotificationPrompt3>(); });
    pass(daily->onNotificationPromptYes1, [] { LogAnalytics<DailyChallengeNotificationPrompt1Yes>(); });
    pass(daily->onNotificationPromptYes2, [] { LogAnalytics<DailyChallengeNotificationPrompt2Yes>(); });
    pass(daily->onNotificationPromptYes3, [] { LogAnalytics<DailyChallengeNotificationPrompt3Yes>(); });
    pass(daily->onIntroPromptShown, [] { LogAnalytics<DailyChallengeFirstPlayPrompt>(); });
    pass(daily->onIntroPromptPlay, [] { LogAnalytics<DailyChallengeFirstPlayPromptYes>(); });
    pass(daily->onIntroPromptDismiss, [] { LogAnalytics<DailyChallengeFirstPlayPromptNo>(); });
    // The date that comes with the signal is not used. The settings are fetched inside the
    // handler, so the event describes them as they are at the deal, not as they were at
    // registration.
    pass(daily->onDailyChallengeDealt,
        [](KVNDateTime) { LogAnalytics<DailyChallengeGameDealt>(NimbrelUserSettings::instance()); });
}

void NimbrelAnalyticsManager::LogSkinApplied(std::string skinId)
{
    LogAnalytics<NimbrelAnalyticsEvents::SkinApplied>(skinId);
}

// Runs in answer to the progression manager's own signal, which is why the instance is used
// without a check. The English title matches the one in the progression columns.
void NimbrelAnalyticsManager::LogTitleSet()
{
    LogAnalytics<NimbrelAnalyticsEvents::ProgressionTitleSet>(
        VYKProgressionManager::instance()->GetPlayerTitleWithLevel(/*getEnglish*/ true).Say());
}

void NimbrelAnalyticsManager::SendFlurrySettingsIfNeeded()
{
    const KVNDateTime now = KVNDateTime::UtcNow();
    // A fresh install sends nothing and leaves the stored time alone. Otherwise more than a full
    // day must have passed: after settings sent at 10:00, 10:00 the next day is still too early,
    // and 10:01 is late enough.
    if (KVNAppManager::instance()->sessionInfo().isFreshInstall || now - lastTimeSettingsSent <= std::chrono::days(1))
        return;
    LogAnalytics<NimbrelAnalyticsEvents::FlurrySettings>();
    // Moves the limit forward for this run at once. Later runs see it only after SaveMyData has
    // written it.
    lastTimeSettingsSent = now;
}

// Columns

void NimbrelAnalyticsManager::PopulateAllTreasureDataParameters(Columns& columns)
{
    // Null both when progression is switched off and when its manager is missing, so the two
    // checks below cover either case. The pointer owns nothing and is used only within this call.
    const NimbrelProgressionManager* progression =
        VYKProgressionManager::IsProgressionEnabled() ? NimbrelProgressionManager::gameInstance().get() : nullptr;
    AddSessionColumns(columns);
    AddDeviceColumns(columns);
    AddSettingColumns(columns);
    AddAudienceColumns(columns);
    AddStatisticsColumns(columns);
    if (progression)
        AddExperienceColumns(columns, *progression);
    if (const Ref<VYKDailyChallengeManager> daily = VYKDailyChallengeManager::instance())
        AddDailyChallengeColumns(columns, *daily);
    if (progression)
        AddLevelColumns(columns, *progression);
    columns.Set("parameter_data_rights", DataRights());
    // Experiments write their own columns into the same object, after the game's columns are in
    // place.
    if (const auto tests = KVNABTestManager::instance())
        tests->PopulateTreasureDataParameters(columns);
}

void NimbrelAnalyticsManager::AddSessionColumns(Columns& columns) const
{
    // The provider must exist before columns are asked for, because this reference is taken
    // without a check.
    const KVNTreasureDataAnalyticsProvider& sessions = *treasureData.provider;
    // The id decides for both columns: without a previous session, neither its id nor its date is
    // sent.
    if (!sessions.previousTDSessionId().empty())
    {
        columns.Set("previous_session_id", sessions.previousTDSessionId());
        columns.Set("previous_session_date", SecondsSinceEpoch(sessions.previousTDSessionDate()));
    }
    // A default-constructed date means that no first session is known, and is not sent as if it
    // were a real time.
    if (sessions.firstTDSessionDate() != KVNDateTime())
        columns.Set("first_time_played", SecondsSinceEpoch(sessions.firstTDSessionDate()));
}

void NimbrelAnalyticsManager::AddDeviceColumns(Columns& columns) const
{
    const Screen& screen = Engine::instance().screen();
    // There are just two answers here: whatever is not portrait is reported as landscape.
    columns.Set("device_orientation", KVNAppScreenManager::instance()->isPortrait() ? "portrait" : "landscape");
    columns.Set("device_width", screen.width());
    columns.Set("device_height", screen.height());
    SetUnlessEmpty(columns, "device_id", KVNUserDeviceInfo::instance().GetAndroidID());
    // The presence of the provider alone decides whether this column is set. The device id above
    // depends on its text instead.
    if (appsFlyer.provider)
        columns.Set("AppsFlyerId", appsFlyer.provider->GetAppsFlyerId());
}

void NimbrelAnalyticsManager::AddAudienceColumns(Columns& columns) const
{
    if (const auto ads = KVNAdManager::instance())
    {
        // These two can be missing for either of two reasons: there is no ad manager, or it has no
        // answer to give.
        SetUnlessEmpty(columns, "demo_gender_2", ads->GetDemographicGender());
        SetUnlessEmpty(columns, "demo_age_range_2", ads->GetDemographicAgeRange());
    }
}

std::vector<KVNDynamicKeyValuePair<std::string, ColumnValue>> NimbrelAnalyticsManager::GetCustomerServiceMetaData()
{
    // Pairs each label with a function, so that support sees the values of the moment it asks,
    // such as the current session id. The two lambdas test their Ref before using it and answer
    // false or an empty text if it is null. The UDID comes from a static function and needs no
    // manager.
    return {{"TD", [manager = Ref(this)] { return manager && manager->treasureData.isEnabled; }},
        {"TD UDID", KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid},
        {"TD Session", [manager = Ref(this)] { return manager ? manager->treasureDataSessionId() : ""; }}};
}

// Saving

void NimbrelAnalyticsManager::SaveMyData(KVNIStorageWriter& writer)
{
    // The base class writes its part first, and LoadMyData reads in the same order.
    VYKStandardAnalyticsManager::SaveMyData(writer);
    writer.SetDateTime(FLURRY_SETTINGS_LAST_SENT_KEY, lastTimeSettingsSent);
}

void NimbrelAnalyticsManager::LoadMyData(KVNIStorageReader& reader)
{
    VYKStandardAnalyticsManager::LoadMyData(reader);
    // The empty braces supply a default-constructed time as the fallback for saves that lack this
    // entry.
    lastTimeSettingsSent = reader.GetDateTime(FLURRY_SETTINGS_LAST_SENT_KEY, {});
}
