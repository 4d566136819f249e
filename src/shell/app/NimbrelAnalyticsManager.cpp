#include "shell/app/NimbrelAnalyticsManager.h"

#include "analytics/events/NimbrelAnalyticsEvents.h"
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
#include "core/values/KVNRomanNumeral.h"
#include "engine/Engine.h"
#include "presentation/timers/KVNTimerManager.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelAnalyticsManager);

namespace
{
constexpr const char* FLURRY_SETTINGS_LAST_SENT_KEY = "FlurrySettingsLastDateSent";
constexpr float SECONDS_BEFORE_SETTINGS = 10;

void SetUnlessEmpty(Columns& columns, std::string_view name, const std::string& text)
{
    if (!text.empty())
        columns.Set(name, text);
}

void AddSettingColumns(Columns& columns)
{
    const NimbrelUserSettings& settings = NimbrelUserSettings::instance();
    columns.Set("setting_righthanded", settings.handednessPreference == KVNHandedness::Right ? "True" : "False");
    columns.Set("setting_sounds", settings.areSoundsEnabled);
    columns.Set("setting_music", settings.isMusicEnabled);
    columns.Set("setting_orientation", std::string(NameOf(settings.screenOrientation)));
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        columns.Set("setting_piecetype", cats->currentSkinType() == NimbrelCatManager::SkinType::Cat ? "Cat" : "Block");
    columns.Set("setting_hardmode", settings.isHardMode);
    columns.Set("setting_placementconfirm", settings.isConfirmPlacementEnabled);
}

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

std::string EnglishTitle(const VYKProgressionManager& progression)
{
    const VYKTitleData& title = progression.GetPlayerTitle();
    const unsigned timesEarned = progression.titles().GetLevelForTitle(title, progression.playerLevel());
    if (timesEarned < 2)
        return GetEnglish(title.name);
    return FormatText(
        GetEnglish(LocKey::VYK_PROGRESSION_TITLE_LEVEL_FORMAT), GetEnglish(title.name), ToRomanNumeral(timesEarned));
}

void AddExperienceColumns(Columns& columns, const NimbrelProgressionManager& progression)
{
    columns.Set("stat_totalxp", static_cast<std::int64_t>(progression.GetTotalPlayerExp()));
    columns.Set("stat_xptolevel", std::int64_t{progression.GetExpThresholdForLevel(progression.playerLevel() + 1)});
}

void AddLevelColumns(Columns& columns, const NimbrelProgressionManager& progression)
{
    columns.Set("parameter_progression_currentlevel", std::int64_t{progression.playerLevel()});
    columns.Set("parameter_progression_currenttitle", EnglishTitle(progression));
    columns.Set("parameter_progression_currentxp", std::int64_t{progression.exp()});
    columns.Set("parameter_progression_gamesxp", std::int64_t{progression.GetExpEarnedOnGameWon()});
    columns.Set("parameter_progression_titlesunlocked",
        static_cast<int>(progression.CountUnlockedTitles(/*countLeveledUpTitles*/ true)));
    columns.Set("parameter_progression_skinsunlocked", progression.CountUnlockedSkins());
}

const char* DataRights()
{
    const KVNUserDataRightsFlagHandler& rights = KVNUserDataRightsFlagHandler::instance();
    if (!rights.IsUnderCCPA())
        return "GDPRConsent";
    return rights.CCPA_HasUserOptedOut() ? "CCPAOptOut" : "CCPAOptIn";
}
}  // namespace

Ref<NimbrelAnalyticsManager> NimbrelAnalyticsManager::gameInstance()
{
    return dynamic_cast<NimbrelAnalyticsManager*>(instance().get());
}

// Events

void NimbrelAnalyticsManager::RegisterGameSystemAnalytics()
{
    if (const Ref<NimbrelCatManager> cats = NimbrelCatManager::instance())
        cats->onSkinAdopted.Subscribe(this, &NimbrelAnalyticsManager::LogSkinApplied);
    if (const Ref<VYKProgressionManager> progression = VYKProgressionManager::instance())
        progression->onLogTitleSet.Subscribe(this, &NimbrelAnalyticsManager::LogTitleSet);
    KVNTimerManager::instance()->StartCountdownTimer(
        SECONDS_BEFORE_SETTINGS, [manager = Ref(this)] { manager->SendFlurrySettingsIfNeeded(); });
}

void NimbrelAnalyticsManager::LogSkinApplied(std::string skinId)
{
    LogAnalytics<NimbrelAnalyticsEvents::SkinApplied>(skinId);
}

void NimbrelAnalyticsManager::LogTitleSet()
{
    LogAnalytics<NimbrelAnalyticsEvents::ProgressionTitleSet>(EnglishTitle(*VYKProgressionManager::instance()));
}

void NimbrelAnalyticsManager::SendFlurrySettingsIfNeeded()
{
    const KVNDateTime now = KVNDateTime::UtcNow();
    if (KVNAppManager::instance()->sessionInfo().isFreshInstall || now - lastTimeSettingsSent <= std::chrono::days(1))
        return;
    LogAnalytics<NimbrelAnalyticsEvents::FlurrySettings>();
    lastTimeSettingsSent = now;
}

// Columns

void NimbrelAnalyticsManager::PopulateAllTreasureDataParameters(Columns& columns)
{
    const NimbrelProgressionManager* progression =
        VYKProgressionManager::IsProgressionEnabled() ? NimbrelProgressionManager::gameInstance().get() : nullptr;
    AddSessionColumns(columns);
    AddDeviceColumns(columns);
    AddSettingColumns(columns);
    AddAudienceColumns(columns);
    AddStatisticsColumns(columns);
    if (progression)
        AddExperienceColumns(columns, *progression);
    AddDailyChallengeColumns(columns);
    if (progression)
        AddLevelColumns(columns, *progression);
    columns.Set("parameter_data_rights", DataRights());
}

void NimbrelAnalyticsManager::AddSessionColumns(Columns& columns) const
{
    const KVNTreasureDataAnalyticsProvider& sessions = *treasureData.provider;
    if (!sessions.previousTDSessionId().empty())
    {
        columns.Set("previous_session_id", sessions.previousTDSessionId());
        columns.Set("previous_session_date", SecondsSinceEpoch(sessions.previousTDSessionDate()));
    }
    if (sessions.firstTDSessionDate() != KVNDateTime())
        columns.Set("first_time_played", SecondsSinceEpoch(sessions.firstTDSessionDate()));
}

void NimbrelAnalyticsManager::AddDeviceColumns(Columns& columns) const
{
    const Screen& screen = Engine::instance().screen();
    columns.Set("device_orientation", KVNAppScreenManager::instance()->isPortrait() ? "portrait" : "landscape");
    columns.Set("device_width", screen.width());
    columns.Set("device_height", screen.height());
    SetUnlessEmpty(columns, "device_id", KVNUserDeviceInfo::instance().GetAndroidID());
    if (appsFlyer.provider)
        columns.Set("AppsFlyerId", appsFlyer.provider->GetAppsFlyerId());
}

void NimbrelAnalyticsManager::AddAudienceColumns(Columns& columns) const
{
    SetUnlessEmpty(columns, "demo_gender_2", adFacts.gender);
    SetUnlessEmpty(columns, "demo_age_range_2", adFacts.ageRange);
}

void NimbrelAnalyticsManager::AddDailyChallengeColumns(Columns& columns) const
{
    columns.Set("stat_totaldailychallengeswon", dailyChallengeFacts.challengesWon);
    columns.Set("stat_totaldailychallengetrophies", dailyChallengeFacts.trophies);
    columns.Set("stat_totaldailychallengejeweledcrowns", dailyChallengeFacts.jeweledCrowns);
    columns.Set("setting_dailynotifications", dailyChallengeFacts.areRemindersOn ? "On" : "Off");
    columns.Set("last_daily_challenge_date", SecondsSinceEpoch(dailyChallengeFacts.lastTimePlayed));
}

std::vector<KVNDynamicKeyValuePair<std::string, ColumnValue>> NimbrelAnalyticsManager::GetCustomerServiceMetaData()
{
    return {{"TD", [manager = Ref(this)] { return manager->treasureData.isEnabled; }},
        {"TD UDID", KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid},
        {"TD Session", [manager = Ref(this)] { return manager->treasureDataSessionId(); }}};
}

// Saving

void NimbrelAnalyticsManager::SaveMyData(KVNIStorageWriter& writer)
{
    VYKStandardAnalyticsManager::SaveMyData(writer);
    writer.SetDateTime(FLURRY_SETTINGS_LAST_SENT_KEY, lastTimeSettingsSent);
}

void NimbrelAnalyticsManager::LoadMyData(KVNIStorageReader& reader)
{
    VYKStandardAnalyticsManager::LoadMyData(reader);
    lastTimeSettingsSent = reader.GetDateTime(FLURRY_SETTINGS_LAST_SENT_KEY, {});
}
