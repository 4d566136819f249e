/*
 * Counts completed deals, turns the count into a badge and archives the week's result.
 * OnDealComplete() drives this in a fixed order: the count goes up first, because the archive
 * entry and the screens are both based on it. A signed request can also fill in past weeks as
 * completed events.
 */
#include "core/phone/KVNLaunchLink.h"
#include "core/values/ForLog.h"
#include "core/values/KVNNumberText.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

// What the player earns in a week, and what is recorded of it.

using BadgeStatus = VYKWeeklyEventBadgeStatus;

void VYKWeeklyEventsManager::OnDealComplete()
{
    // The count can't pass the number of deals in the event. The inner max keeps the upper bound
    // from falling below 0, which std::clamp doesn't allow.
    _dealsCompleted = std::clamp(_dealsCompleted + 1, 0, std::max(0, _dealsInCurrentEvent));
    if (VYKObjectiveGoal* goal = currentGoal())
        goal->SetCurrentGoalState(GoalState::Awarded);
    UpdateCurrWeekData();
    TellScreensOfCompletedDeal();
}

void VYKWeeklyEventsManager::UpdateCurrWeekData()
{
    if (eventCompleted())
        RecordPaceOfCurrentEvent();
    const KVNDateTime start = currentEventStartDate();
    // The week ends one second before the next refresh, so it doesn't share a moment with the week
    // that follows.
    _archives.SetDataForWeek(start, _nextEventRefreshTime - std::chrono::seconds(1), GetWeekIndexForDate(start),
        GetBadgeStatusForLevel(_dealsCompleted), /*viewed*/ false, _dealsCompleted, eventCompleted(),
        VYKWeeklyEventType::HOLIDAY);
}

// Walks the thresholds from the highest down and takes the first one reached, so they must be in
// ascending order. With thresholds 3, 7 and 12, 8 deals miss the third but reach the second, which
// gives the status of value 2. Below 3 it is NONE.
BadgeStatus VYKWeeklyEventsManager::GetBadgeStatusForLevel(int dealsComplete) const
{
    for (auto badge = static_cast<int>(dealsToBadgeStatus.size()); badge > 0; --badge)
    {
        if (dealsComplete < dealsToBadgeStatus[static_cast<std::size_t>(badge - 1)])
            continue;
        if (badge <= static_cast<int>(BadgeStatus::FifthBadge))
            return static_cast<BadgeStatus>(badge);
        KVNLogger::LogErrorFormat("VYKWeeklyEventBadgeStatus does not support {0} badges", badge);
    }
    return BadgeStatus::NONE;
}

BadgeStatus VYKWeeklyEventsManager::GetCurrentBadgeStatus() const
{
    const VYKWeeklyEventsWeekArchive* week = _archives.GetArchiveForWeek(currentEventStartDate());
    return week ? week->badgeEarnedStatus : BadgeStatus::NONE;
}

void VYKWeeklyEventsManager::AttemptBadgeCollectionRestoreFromUrl(
    const std::string& restoreParam, const std::string& restoreHash)
{
    if (!IsSignedBySupport(restoreParam, restoreHash, "badgeRestoreSalt"))
        return KVNLogger::LogErrorFormat(
            "Weekly events badge collection restore hash code does not match. Param = {0}.", ForLog(restoreParam));
    // Text that isn't a number becomes -1 and is refused below together with zero and negative
    // counts.
    const int count = ParseInteger<int>(restoreParam).value_or(-1);
    if (count <= 0)
        return KVNLogger::LogErrorFormat(
            "Skipping Badge Restore: Number of badges to restore is out of range. Restore badges = {0}.", count);

    // The highest badge that both the threshold list and the enum can express.
    const auto badge = static_cast<BadgeStatus>(
        std::min(static_cast<int>(dealsToBadgeStatus.size()), static_cast<int>(BadgeStatus::FifthBadge)));
    KVNDateTime start = currentEventStartDate();
    for (int week = 1; week <= count; ++week)
    {
        start = start - std::chrono::days(NUM_DAYS_IN_WEEK);
        // Weeks are filled backwards from the one before the current, so this also bounds the loop
        // when the count is very large.
        if (start < dateFeatureIntroduced())
            return;
        const VYKWeeklyEventsWeekArchive* known = _archives.GetArchiveForWeek(start);
        // A week already archived with more deals than the maximum keeps its higher count.
        const int deals = std::max(GetMaximumNumberDealObjectivesPerWeek(), known ? known->dealsCompleted : 0);
        _archives.SetDataForWeek(start, start + std::chrono::days(NUM_DAYS_IN_WEEK) - std::chrono::seconds(1),
            GetWeekIndexForDate(start), badge, /*viewed*/ false, deals, /*eventCompleted*/ true,
            VYKWeeklyEventType::HOLIDAY);
    }
}
