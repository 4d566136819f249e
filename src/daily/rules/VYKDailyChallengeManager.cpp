/*
 * Keeps the record of the daily boards and answers from it which days may be played, which comes
 * next and what a month has earned. The statuses of the days live in the archives, and crowns and
 * trophies are worked out from them at each call instead of being stored. Init has to supply the
 * time provider before a win can be recorded. A deal notes its moment, and the win that follows
 * compares that moment with the board's date. Loading refills the archives from the save, while
 * cloud data is merged into what is there.
 */
#include "daily/rules/VYKDailyChallengeManager.h"

#include <algorithm>

#include "content/texts/KVNLocalization.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNCalendar.h"
#include "daily/art/VYKDailyChallengeImagesConfig.h"
#include "daily/art/VYKDailyChallengeThemeConfig.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "engine/data/Fields.h"

namespace
{
constexpr std::string_view ARCHIVE_KEY = "VYK_DAILY_CHALLENGE_ARCHIVE_DATA";
constexpr std::string_view DAMAGED_ARCHIVE_KEY = "VYK_DAILY_CHALLENGE_ARCHIVE_DATA_BACKUP";
constexpr std::string_view VIEWED_MENU_KEY = "VYK_DAILY_CHALLENGE_VIEWED_MENU";
constexpr std::string_view VIEWED_FIRST_TROPHY_KEY = "VYK_DAILY_CHALLENGE_VIEWED_FIRST_TROPHY";
constexpr std::string_view JEWELED_POPUP_KEY = "VYK_DAILY_CHALLENGE_JEWELED_POPUP";
constexpr std::string_view LAST_PLAYED_KEY = "VYK_DAILY_CHALLENGE_LAST_PLAYED";
constexpr std::string_view NOTIFICATIONS_ENABLED_KEY = "VYK_DAILY_CHALLENGE_NOTIFICATIONS_ENABLED";
constexpr std::string_view NOTIFICATION_HOUR_KEY = "VYK_DAILY_CHALLENGE_NOTIFICATION_HOUR";
constexpr std::string_view NOTIFICATION_MIN_KEY = "VYK_DAILY_CHALLENGE_NOTIFICATION_MIN";
constexpr std::string_view SCHEDULED_DATE_KEY = "DailyChallengeNotificationScheduledDate";
constexpr std::string_view MONTH_EXPIRATION_PREFIX = "VYK_DAILY_CHALLENGE_EXPIRE_POPUP";
constexpr std::string_view IN_GAME_REMINDER_PREFIX = "VYK_DAILY_CHALLENGE_INGAME_POPUP";
constexpr std::string_view NOTIFICATION_PROMPT_PREFIX = "VYK_DAILY_CHALLENGE_NOTIFICATION_POPUP";
constexpr std::string_view INTRO_PROMPT_PREFIX = "VYK_DAILY_CHALLENGE_INTRO_POPUP";

constexpr std::chrono::days ONE_DAY{1};
}  // namespace

void VYKDailyChallengeManager::DeclareFields(FieldList& fields)
{
    fields.Add("audioHooks", &VYKDailyChallengeManager::audioHooks);
    fields.Add("themes", &VYKDailyChallengeManager::themes);
    fields.Add("trophies", &VYKDailyChallengeManager::trophies);
    fields.Add("uiImages", &VYKDailyChallengeManager::uiImages);
}

// The start

void VYKDailyChallengeManager::Init(Ref<KVNITimeProvider> timeProvider)
{
    _timeProvider = timeProvider;
    notificationPrompt.sendAnalytic.Subscribe(this, &VYKDailyChallengeManager::HandleNotificationPromptAnalytic);
    introPrompt.triggerAnalytic.Subscribe(this, &VYKDailyChallengeManager::HandleIntroPromptAnalytic);
    RegisterNotificationChannel();
    // Reads the enabled flag that LoadMyData restores. Before the load it would still be false and
    // the check would do nothing.
    CheckNotificationPermission();
}

void VYKDailyChallengeManager::DoFirstUpdate()
{
    // It stays parked: when the first update fails further on, the save is loaded anew and this runs again.
    if (parkedRestore)
        RestoreWhenTimeIsKnown(*parkedRestore);
    // Set last, so IsInitialized stays false while a parked restore is being started.
    hasBeenInitialized = true;
}

bool VYKDailyChallengeManager::IsInitialized()
{
    return instance() && instance()->hasBeenInitialized;
}

VYKDailyChallengeArchives& VYKDailyChallengeManager::archives() const
{
    // Made on first use, because a virtual call from the constructor wouldn't reach the
    // CreateArchives of a derived game. The pointer is mutable so that const queries can bring it
    // about.
    if (!_archives)
        _archives = CreateArchives();
    return *_archives;
}

std::unique_ptr<VYKDailyChallengeArchives> VYKDailyChallengeManager::CreateArchives() const
{
    return std::make_unique<VYKDailyChallengeArchives>();
}

KVNDateTime VYKDailyChallengeManager::Now() const
{
    // Both clocks lose their zone here, so the result compares with the last played time, which
    // LoadMyData strips in the same way.
    return WithoutZone(_timeProvider ? _timeProvider->currentTime() : KVNDateTime::Now());
}

// What the player has done

void VYKDailyChallengeManager::HandleDailyChallengeGameDealt(KVNDateTime date)
{
    MarkChallengeAsViewed(date);
    _lastTimeDailyChallengePlayed = Now();
    // Listeners come last and so find the day marked and the deal time already set.
    onDailyChallengeDealt.Trigger(date);
}

bool VYKDailyChallengeManager::MarkChallengeAsCompleted(KVNDateTime date)
{
    // Without a provider the deal time may have come from the device, through the fallback in
    // Now(), so no win is recorded.
    if (!_timeProvider)
    {
        KVNLogger::LogError("Can't mark the challenge as completed because there is no valid time provider!");
        return false;
    }
    // For the board of 5 March, a deal at 23:50 that day and a win at 00:10 on the 6th is on time,
    // since only the deal's date counts. A deal on the 6th makes it late. The time is that of the
    // last daily deal, whichever board it was for.
    const bool isOnTime = _lastTimeDailyChallengePlayed.Date() <= date;
    return archives().SetStatusForDay(date, isOnTime ? Status::CompletedOnTime : Status::CompletedLate);
}

void VYKDailyChallengeManager::OnUIShown()
{
    onCalendarUiShown.Trigger();
    // Moves the pending reminders on, so that they count from this visit.
    RefreshNotifications();
    // Set after the event, so its listeners still see the previous visit. It isn't saved, and a
    // restart begins without one.
    _uiLastShown = Now();
}

// The days that may be played

bool VYKDailyChallengeManager::IsDateAvailableForPlay(KVNDateTime date) const
{
    if (!_timeProvider)
    {
        KVNLogger::LogError("Can't check if a day is available because no time provider exists");
        return false;
    }
    // With the default limits and today 15 March, the window runs from 1 February to 15 March,
    // 00:00. A date of 15 March, 08:00 would fall outside.
    return GetFurthestPlayableDateInThePast() <= date && date <= GetFurthestPlayableDateInTheFuture();
}

bool VYKDailyChallengeManager::IsDateInPlayableFutureRange(KVNDateTime date) const
{
    // With no future days allowed, as by default, tomorrow is already past the upper bound and the
    // answer is false.
    return Today() + ONE_DAY <= date && date <= GetFurthestPlayableDateInTheFuture();
}

KVNDateTime VYKDailyChallengeManager::GetFurthestPlayableDateInThePast(KVNDateTime currentDate) const
{
    // Goes to the first of the month before stepping back, so a 31st never has to land in a
    // shorter month.
    return AddMonths(GetFirstDayOfMonth(currentDate), -_numMaxMonthsPlayableInPast);
}

KVNDateTime VYKDailyChallengeManager::GetFurthestPlayableDateInTheFuture(KVNDateTime currentDate) const
{
    return currentDate.Date() + std::chrono::days(numMaxDaysPlayableInFuture);
}

bool VYKDailyChallengeManager::CanViewMonth(KVNDateTime date) const
{
    // The first test refuses months that haven't begun, which leaves the difference to limit how
    // far back one may look.
    return GetFirstDayOfMonth(date) <= Today() && GetMonthDifference(date, Today()) < NUM_VIEWABLE_MONTHS;
}

// Which day comes next

KVNDateTime VYKDailyChallengeManager::GetNextBestAvailableDailyChallengeDate(KVNDateTime from) const
{
    const std::vector<KVNDateTime> days = GetOrderedUncompletedDailyChallengesInRange(from);
    return days.empty() ? from : days.front();
}

std::vector<KVNDateTime> VYKDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(KVNDateTime from) const
{
    const KVNDateTime today = Today();
    return GetOrderedUncompletedDailyChallengesInRange(today, from, GetFurthestPlayableDateInThePast(today),
        GetFurthestPlayableDateInTheFuture(today), /*maxCount*/ 1);
}

std::vector<KVNDateTime> VYKDailyChallengeManager::GetOrderedUncompletedDailyChallengesInRange(KVNDateTime currentDate,
    KVNDateTime from, KVNDateTime earliest, KVNDateTime latest, int maxCount,
    const std::set<KVNDateTime>& datesToSkip) const
{
    std::vector<KVNDateTime> days;
    // An upside-down window gives nothing, and a maxCount of zero stops both loops before their
    // first day.
    const auto wantsMore = [&] { return earliest <= latest && std::ssize(days) < maxCount; };
    const auto consider = [&](KVNDateTime day)
    {
        // Both loops begin at the start day, so without the duplicate test an unwon start would be
        // listed twice.
        if (!datesToSkip.contains(day) && !HasChallengeBeenCompleted(day) && std::ranges::count(days, day) == 0)
            days.push_back(day);
    };

    // A wish from before the window isn't moved to its edge but replaced by the current date.
    const KVNDateTime start = (from.Date() < earliest ? currentDate : from).Date();
    // With a window from 1 February to 15 March, a start on 13 March, the 14th won and three days
    // wanted, this loop takes the 13th and 15th, and the next one adds the 12th.
    for (KVNDateTime day = start; day <= latest && wantsMore(); day = day + ONE_DAY)
        consider(day);
    // A start beyond the window skips the loop above and begins here at the latest day.
    for (KVNDateTime day = std::min(start, latest.Date()); day >= earliest && wantsMore(); day = day - ONE_DAY)
        consider(day);
    return days;
}

KVNDateTime VYKDailyChallengeManager::GetBestAvailableDailyChallengeDateInMonth(KVNDateTime month) const
{
    const KVNDateTime firstDay = GetFirstDayOfMonth(month);
    // With today 15 March, March starts at the 15th, February at its last day and April at the
    // 1st.
    const KVNDateTime start = std::clamp(Today(), firstDay, GetLastDayOfMonth(month));
    for (KVNDateTime day = start; day >= firstDay; day = day - ONE_DAY)
        if (!HasChallengeBeenCompleted(day))
            return day;
    // Everything up to the start is won, so the caller gets a day that is already completed.
    return start;
}

// Crowns and trophies

int VYKDailyChallengeManager::GetMaxNumCrownsInMonth(KVNDateTime month) const
{
    return GetDaysInMonth(month);
}

int VYKDailyChallengeManager::GetNumCrownsEarnedInMonth(KVNDateTime month) const
{
    // A late win is the least that earns a crown. Statuses above it count as well.
    return archives().GetNumberOfChallengesWithStatusInMonth(month, Status::CompletedLate, /*orHigher*/ true);
}

int VYKDailyChallengeManager::GetTotalNumberOfChallengesWithStatus(Status status, bool orHigher) const
{
    return archives().GetTotalNumberOfChallengesWithStatus(status, orHigher);
}

VYKDailyChallengeTrophyType VYKDailyChallengeManager::GetTrophyTypeEarnedInMonth(KVNDateTime month) const
{
    const int crowns = GetNumCrownsEarnedInMonth(month);
    // The highest comes first, as the first match is returned. In a month of 28 days, 28 crowns
    // give gold, 27 silver, 10 bronze and 9 nothing.
    for (const TrophyType type : {TrophyType::Gold, TrophyType::Silver, TrophyType::Bronze})
        if (crowns >= GetNumCrownsNeededForTrophyType(type, month))
            return type;
    return TrophyType::None;
}

int VYKDailyChallengeManager::GetNumCrownsNeededForTrophyType(TrophyType type, KVNDateTime month) const
{
    switch (type)
    {
    case TrophyType::Bronze:
        return NUM_CROWNS_FOR_BRONZE_TROPHY;
    case TrophyType::Silver:
        return NUM_CROWNS_FOR_SILVER_TROPHY;
    case TrophyType::Gold:
        return GetMaxNumCrownsInMonth(month);
    case TrophyType::None:
        break;
    }
    return 0;
}

int VYKDailyChallengeManager::GetNumTrophiesOfTypeEarned(TrophyType type, bool orHigher) const
{
    const auto hasIt = [&](const VYKDailyChallengeMonthArchive& month)
    {
        // The comparison needs the enum's values to rise with the rank of the trophies. Only
        // months that have an archive are looked at.
        const TrophyType earned = GetTrophyTypeEarnedInMonth(month.archiveDate());
        return orHigher ? earned >= type : earned == type;
    };
    return static_cast<int>(std::ranges::count_if(archives().monthArchives(), hasIt));
}

std::string VYKDailyChallengeManager::FormatDailyChallengeDateRegionAware(KVNDateTime date)
{
    return KVNLocalization::FormatDateToMoreFriendlyDisplay(date);
}

// Saving

void VYKDailyChallengeManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(VIEWED_MENU_KEY, hasViewedDailyChallengeMenu);
    writer.SetBool(VIEWED_FIRST_TROPHY_KEY, hasViewedFirstTrophy);
    // The stored value means that the prompt is still owed, not that it has been seen.
    writer.SetBool(JEWELED_POPUP_KEY, needsToSeeNonJeweledPrompt);
    writer.SetDateTime(LAST_PLAYED_KEY, _lastTimeDailyChallengePlayed);
    writer.SaveMyDataWithPrefix(monthExpirationNotification, MONTH_EXPIRATION_PREFIX);
    writer.SaveMyDataWithPrefix(inGameReminder, IN_GAME_REMINDER_PREFIX);
    writer.SaveMyDataWithPrefix(notificationPrompt, NOTIFICATION_PROMPT_PREFIX);
    writer.SaveMyDataWithPrefix(introPrompt, INTRO_PROMPT_PREFIX);
    if (!damagedArchiveText.empty())
        writer.SetString(DAMAGED_ARCHIVE_KEY, damagedArchiveText);
    writer.SetString(ARCHIVE_KEY, archives().ToJson());
    writer.SetBool(NOTIFICATIONS_ENABLED_KEY, _notificationsEnabled);
    writer.SetInt(NOTIFICATION_HOUR_KEY, notificationHour);
    writer.SetInt(NOTIFICATION_MIN_KEY, notificationMinute);
    writer.SetDateTime(SCHEDULED_DATE_KEY, notificationsScheduledDate);
}

void VYKDailyChallengeManager::LoadMyData(KVNIStorageReader& reader)
{
    hasViewedDailyChallengeMenu = reader.GetBool(VIEWED_MENU_KEY, false);
    hasViewedFirstTrophy = reader.GetBool(VIEWED_FIRST_TROPHY_KEY, false);
    needsToSeeNonJeweledPrompt = reader.GetBool(JEWELED_POPUP_KEY, true);
    _lastTimeDailyChallengePlayed = WithoutZone(reader.GetDateTime(LAST_PLAYED_KEY, {}));
    reader.LoadMyDataWithPrefix(monthExpirationNotification, MONTH_EXPIRATION_PREFIX);
    reader.LoadMyDataWithPrefix(inGameReminder, IN_GAME_REMINDER_PREFIX);
    reader.LoadMyDataWithPrefix(notificationPrompt, NOTIFICATION_PROMPT_PREFIX);
    reader.LoadMyDataWithPrefix(introPrompt, INTRO_PROMPT_PREFIX);
    // Read before the archives, because LoadArchives keeps a newly damaged text only when there is
    // no earlier one.
    damagedArchiveText = reader.GetString(DAMAGED_ARCHIVE_KEY, "");
    LoadArchives(reader.GetString(ARCHIVE_KEY, ""));
    _notificationsEnabled = reader.GetBool(NOTIFICATIONS_ENABLED_KEY, false);
    // The hour and minute are added up unchecked in GetNotificationTimeForDate, so they are
    // brought into range here: a stored 24 becomes 23.
    notificationHour = std::clamp(reader.GetInt(NOTIFICATION_HOUR_KEY, DEFAULT_NOTIFICATION_HOUR), 0, 23);
    notificationMinute = std::clamp(reader.GetInt(NOTIFICATION_MIN_KEY, DEFAULT_NOTIFICATION_MIN), 0, 59);
    // IsNotificationScheduledForDate looks for differences of whole days, which a time of day
    // would spoil.
    notificationsScheduledDate = reader.GetDateTime(SCHEDULED_DATE_KEY, {}).Date();
}

void VYKDailyChallengeManager::LoadArchives(const std::string& text)
{
    // The object is emptied, not replaced, because screens may hold on to it. Without this, days
    // from an earlier load would mix with the new ones.
    archives().ClearAllData();
    if (archives().MergeJson(text))
        return;
    KVNLogger::LogError("The daily challenge archives could not be read whole. Their text is kept aside.");
    // Damage that comes later has less to lose.
    if (damagedArchiveText.empty())
        damagedArchiveText = text;
}

void VYKDailyChallengeManager::MergeNewDataFromCloud(KVNIStorageReader& newData, KVNIStorageReader& /*previousData*/)
{
    if (const std::string text = newData.GetString(ARCHIVE_KEY, ""); !text.empty())
    {
        // The cloud's text is read into archives of its own, so the player's are touched only by
        // the merge below.
        const std::unique_ptr<VYKDailyChallengeArchives> theirs = CreateArchives();
        if (!theirs->MergeJson(text))
            KVNLogger::LogError("The daily challenge archives from the cloud could not be read whole.");
        if (!theirs->HasAnyArchives())
            return;
        archives().Merge(*theirs);
    }
    // These flags move one way only: the prompt can stop being owed and the menu can become
    // viewed, but the cloud can't undo either.
    if (!newData.GetBool(JEWELED_POPUP_KEY, false))
        needsToSeeNonJeweledPrompt = false;
    if (newData.GetBool(VIEWED_MENU_KEY, false))
        hasViewedDailyChallengeMenu = true;
}

void VYKDailyChallengeManager::SaveSoon()
{
    const Ref<KVNAppManager> app = KVNAppManager::instance();
    if (!app)
        return;
    // Init runs before the first update and can lead here through the permission check. The save
    // then waits until that update is finished. The listener holds the app and not the manager.
    if (app->FirstUpdatePerformed())
        app->SaveApplicationState();
    else
        app->onFirstUpdateFinished.AddListener([app] { app->SaveApplicationState(); });
}
