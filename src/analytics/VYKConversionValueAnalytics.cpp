/*
 * Logs an event when a new player reaches certain counts, such as the tenth game dealt. Each kind
 * of event has a name pattern, the counts that matter and the counts already logged, which are
 * saved and loaded with the player's data. LogEvent filters by these, and a count becomes a logged
 * one only when the callback of its event runs.
 */
#include "analytics/VYKConversionValueAnalytics.h"

#include "analytics/VYKStandardAnalyticsManager.h"
#include "analytics/events/KVNEventBases.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNTimeSpan.h"
#include "core/values/KVNIntList.h"

namespace
{
constexpr std::chrono::days LOG_EVENT_INSTALLED_DAYS_LIMIT{14};

// Gives 1 to last plus the later ones, so UpTo(5) is 1, 2, 3, 4, 5.
std::shared_ptr<std::set<int>> UpTo(int last, std::set<int> later = {})
{
    for (int count = 1; count <= last; ++count)
        later.insert(count);
    return std::make_shared<std::set<int>>(std::move(later));
}

bool IsNewPlayer()
{
    const KVNTimeSpan installed(KVNAppManager::instance()->sessionInfo().freshInstallDateTime, KVNDateTime::Now());
    // Exactly 14 days after the install still counts as new.
    return installed.spanBetweenTimes <= LOG_EVENT_INSTALLED_DAYS_LIMIT;
}
}  // namespace

VYKConversionValueAnalytics::VYKConversionValueAnalytics()
    : events{{
          {"InterstitialImpression", "imp_{0}", UpTo(20)},
          {"PaidInterstitialAndRVImpression", "paid_imp_{0}"},
          {"BonusCompleted", "bonus_completed_{0}", UpTo(5)},
          {"GoalCompleted", "goal_completed_{0}", UpTo(10)},
          {"DailyChallengeCompleted", "dailychallenge_completed_{0}", UpTo(8)},
          {"gamesDealt", "games_dealt_{0}", UpTo(10, {12, 14, 16, 18, 20, 25, 30, 35, 40, 45, 50, 75, 100})},
      }}
{
    using enum VYKConversionEventType;
    // Both kinds point to the same set, so values added to one of them later count for the other
    // too.
    EventOf(PaidInterstitialAndRVImpression).values = EventOf(InterstitialImpression).values;
}

void VYKConversionValueAnalytics::AddValuesToEvent(VYKConversionEventType type, const std::set<int>& values)
{
    EventOf(type).values->insert(values.begin(), values.end());
}

void VYKConversionValueAnalytics::LogEvent(VYKConversionEventType type, int count)
{
    ConversionEvent& event = EventOf(type);
    if (!event.values->contains(count) || event.loggedValues.contains(count) || !IsNewPlayer())
        return;
    // The count is marked for this run before logging, so a repeat is held back even while the
    // callback is outstanding. For gamesDealt, 12 logs games_dealt_12, while 11 isn't in the set
    // and has already been turned away above.
    if (event.valuesOfThisRun.insert(count).second)
        LogAnalytics<KVNOnceOnlyEvent>(FormatText(event.eventNameFormatString, count),
            WhileAlive(this, [&event, count] { event.loggedValues.insert(count); }));
}

void VYKConversionValueAnalytics::SaveMyData(KVNIStorageWriter& writer)
{
    // Only confirmed counts are saved. One whose callback never came can thus be logged again in a
    // later run.
    for (const ConversionEvent& event : events)
        writer.SetString(
            event.StorageKey(), SerializeIntArrayToString({event.loggedValues.begin(), event.loggedValues.end()}));
}

void VYKConversionValueAnalytics::LoadMyData(KVNIStorageReader& reader)
{
    for (ConversionEvent& event : events)
    {
        const std::vector<int> logged = DeserializeStringToIntArray(reader.GetString(event.StorageKey(), ""));
        event.loggedValues = {logged.begin(), logged.end()};
    }
}

void LogConversion(VYKConversionEventType type, int count)
{
    if (const Ref<VYKStandardAnalyticsManager> manager = VYKStandardAnalyticsManager::vykInstance())
        manager->conversionAnalytics().LogEvent(type, count);
}
