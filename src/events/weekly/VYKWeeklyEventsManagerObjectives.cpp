/*
 * Chooses the objective for each deal, lets the remote configuration replace it, and judges it
 * during play. AssignNextDealObjective() is the usual way in: it brings the objective type up to
 * date, then takes a new objective into the series or restarts the current one, and prepares the
 * one after. ReplayOrEaseDealObjective() handles a player who failed, with an easier deal or a
 * replay. The series holds the current and next objective and the replay count that these paths
 * share. The last part works out how many deals the next event gets.
 */
#include <cmath>
#include <set>

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "core/collections/KVNLists.h"
#include "engine/data/Json.h"
#include "events/objectives/VYKObjectiveHeader.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

// Which deal comes next and what it asks for, and how many the next event has.

namespace
{
// For the beginning "replaceObjectiveDealNumber", a type named "Holiday", deal 120 and goal 4 this
// gives "replaceObjectiveDealNumberHoliday_120_4". The beginning becomes part of the format text,
// so it must not contain braces.
std::string ReplacementKey(
    std::string_view beginning, const VYKDealObjective& dealObjective, const std::string& objectiveTypeName)
{
    return FormatText(
        std::string(beginning) + "{0}_{1}_{2}", objectiveTypeName, dealObjective.dealNumber, dealObjective.goalId);
}

std::size_t SizeOf(const std::vector<VYKDealObjective>* list)
{
    return list ? list->size() : 0;
}
}  // namespace

// Keeps one set for each objective type, at the index of that type. The sets only point to the
// lists, which must outlive them.
void VYKWeeklyEventsManager::LoadDealObjectives()
{
    dealObjectives.clear();
    for (int type = 0; type < weeklyEventsData->GetObjectiveTypeCount(); ++type)
    {
        const DealObjectiveSet set{weeklyEventsData->GetTutorialDealObjectives(type),
            weeklyEventsData->GetAllDealObjectives(type), weeklyEventsData->GetEasyDealObjectives(type)};
        dealObjectives.push_back(set);
        // The first set is the measure for the others. Easy lists are left out of the comparison
        // and may differ in length, and a mismatch is logged without dropping the set.
        const DealObjectiveSet& first = dealObjectives.front();
        if (SizeOf(set.tutorialDealObjectives) != SizeOf(first.tutorialDealObjectives) ||
            SizeOf(set.allDealObjectives) != SizeOf(first.allDealObjectives))
            KVNLogger::LogError("Weekly Events Data Error: Data sets contain different number of objectives");
    }
}

// An unknown type gives a set without lists, so callers test a list for null before they use it.
VYKWeeklyEventsManager::DealObjectiveSet VYKWeeklyEventsManager::GetActiveObjectives() const
{
    const bool isKnown = _activeObjectiveType >= 0 && _activeObjectiveType < std::ssize(dealObjectives);
    return isKnown ? dealObjectives[static_cast<std::size_t>(_activeObjectiveType)] : DealObjectiveSet();
}

bool VYKWeeklyEventsManager::IsTutorialActive(int dealIndex) const
{
    const auto* tutorial = GetActiveObjectives().tutorialDealObjectives;
    // A default date means that no end was set. The end is compared with the latest time ever
    // seen, not with the clock of the moment.
    const bool hasEnded = tutorialEndDate != KVNDateTime() && tutorialEndDate <= _latestDateTimeEver;
    // A tutorial by date goes on until its end whatever the index, so an index past its list still
    // counts as tutorial. Otherwise the tutorial ends with its list: with 3 objectives, indexes 0
    // to 2 belong to it.
    return tutorial && !hasEnded && (tutorialType == TutorialType::Date || dealIndex < std::ssize(*tutorial));
}

// Gives a fresh copy with any remote replacement applied, or null with a logged error when the
// index can't be used.
std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::GetDealObjective(int dealIndex) const
{
    const DealObjectiveSet objectives = GetActiveObjectives();
    bool replacementFound = false;
    if (IsTutorialActive(dealIndex))
    {
        if (dealIndex >= 0 && dealIndex < std::ssize(*objectives.tutorialDealObjectives))
            return ReplaceDealObjectiveIfNeeded(
                (*objectives.tutorialDealObjectives)[static_cast<std::size_t>(dealIndex)], replacementFound);
        KVNLogger::LogErrorFormat(
            "GetDealObjective() produced an invalid tutorial deal objective index: {0}", dealIndex);
        return nullptr;
    }

    // Every week has as many deals of its own as an event may have, and goes on where the week before ended.
    const int weeks =
        GetCurrentWeekIndex() + NUM_WEEKS_IN_YEAR * (sessionStartDate.year() - dateFeatureIntroduced().year());
    // In the year of introduction, with at most 10 deals a week and week index 3, deal index 4
    // gives 10 * 3 + 4 = 34. A list of 30 wraps that to entry 4. std::abs keeps the start from
    // going negative when the session's year lies before the introduction, as the index is made
    // unsigned below.
    const int index = std::abs(GetMaximumNumberDealObjectivesPerWeek() * weeks) + dealIndex;
    if (!objectives.allDealObjectives || dealIndex < 0)
    {
        KVNLogger::LogErrorFormat("GetDealObjective() produced an invalid deal objective index: {0}", index);
        return nullptr;
    }
    const auto& all = *objectives.allDealObjectives;
    return ReplaceDealObjectiveIfNeeded(all[static_cast<std::size_t>(index) % all.size()], replacementFound);
}

// Picks a random easy objective whose deal doesn't occur in the current event. If all of them
// occur, the last one tried is still returned and an error logged. Null means that the list is
// missing or empty.
std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::GetEasyDealObjective()
{
    // Can empty the series, so a caller must look at series.current() again afterwards.
    ForgetObjectivesOfAnotherType();
    const auto* easy = GetActiveObjectives().easyDealObjectives;
    if (!easy)
        return nullptr;
    // Pointers are shuffled here, which leaves the order of the shared list as it was.
    std::vector<const VYKDealObjective*> inRandomOrder;
    for (const VYKDealObjective& objective : *easy)
        inRandomOrder.push_back(&objective);
    SortShuffle(inRandomOrder);
    const std::set<int> dealsOfEvent = GetDealNumbersOfCurrentEvent();
    std::shared_ptr<VYKDealObjective> objective;
    bool replacementFound = false;
    // The replacement comes before the comparison because the remote configuration may change the
    // deal number, and the number actually played is what must be unique.
    for (const VYKDealObjective* candidate : inRandomOrder)
        if (objective = ReplaceDealObjectiveIfNeeded(*candidate, replacementFound);
            !dealsOfEvent.contains(objective->dealNumber))
            return objective;
    KVNLogger::LogError("No unique easy deals found! Make sure the objective lists contain unique deals.");
    return objective;
}

std::set<int> VYKWeeklyEventsManager::GetDealNumbersOfCurrentEvent() const
{
    std::set<int> dealNumbers;
    for (int index = 0; index < _dealsInCurrentEvent; ++index)
        if (const auto objective = GetDealObjective(index))
            dealNumbers.insert(objective->dealNumber);
    return dealNumbers;
}

// Objectives chosen for one type don't fit another, so a change of type drops both the current and
// the prepared one.
void VYKWeeklyEventsManager::ForgetObjectivesOfAnotherType()
{
    if (UpdateActiveObjectiveType())
        series.Forget();
}

void VYKWeeklyEventsManager::AssignNextDealObjective()
{
    ForgetObjectivesOfAnotherType();
    // Must follow the update of the type, since the answer depends on the tutorial list of the
    // active type.
    _isTutorialActive = IsTutorialActive(_dealsCompleted);

    // A new objective is taken only at the start or after the current one was achieved. Otherwise
    // the player gets the same one again from its beginning.
    if (!series.current() || HasCompletedCurrentEventDeal())
    {
        series.Play(ChooseNextObjective());
        series.numReplays = 0;
    }
    else
        RestartObjective();
    // The last deal has nothing to prepare: in an event of 5, 3 completed deals prepare index 4,
    // while 4 completed deals prepare none.
    if (!series.next() && _dealsCompleted < _dealsInCurrentEvent - 1)
        series.SetNext(GetDealObjective(_dealsCompleted + 1));
    InitializeUIForCurrentDealObjective();
}

std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::ChooseNextObjective()
{
    const std::shared_ptr<VYKDealObjective> objective = series.TakeNext();
    if (!objective)
        return GetDealObjective(_dealsCompleted);
    // The objective was prepared one deal earlier, and the remote configuration may have changed
    // since, so it is checked again. Without a replacement the prepared object itself is kept and
    // the copy is dropped.
    bool replacementFound = false;
    const auto replacement = ReplaceDealObjectiveIfNeeded(*objective, replacementFound);
    return replacementFound ? replacement : objective;
}

void VYKWeeklyEventsManager::RestartObjective()
{
    bool replacementFound = false;
    const auto replacement = ReplaceDealObjectiveIfNeeded(*series.current(), replacementFound);
    // A replacement enters the series as a new objective, while the unchanged one only has its
    // progress restarted.
    if (replacementFound)
        series.Play(replacement);
    else
        series.Restart();
}

// The remote configuration

std::string VYKWeeklyEventsManager::GetReplacementKeyForObjectiveJSON(
    const VYKDealObjective& dealObjective, const std::string& objectiveTypeName) const
{
    return ReplacementKey("replaceObjectiveDealJSON", dealObjective, objectiveTypeName);
}

std::string VYKWeeklyEventsManager::GetReplacementKeyForObjectiveDealNumber(
    const VYKDealObjective& dealObjective, const std::string& objectiveTypeName) const
{
    return ReplacementKey("replaceObjectiveDealNumber", dealObjective, objectiveTypeName);
}

// Never returns null: the result is either a replacement or a copy that the caller may change. A
// whole objective given as JSON comes first, and the key for the deal number is read only when
// there is none. replacementFound is set on each path and is true only if the result differs from
// what was passed in.
std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::ReplaceDealObjectiveIfNeeded(
    const VYKDealObjective& dealObjective, bool& replacementFound) const
{
    auto copy = std::make_shared<VYKDealObjective>(dealObjective);
    const std::string json = KVNAdManager::RemoteParameters().GetAdParamString(
        GetReplacementKeyForObjectiveJSON(dealObjective, GetObjectiveTypeName(_activeObjectiveType)), "");
    if (json.empty())
    {
        replacementFound = ReplaceDealNumberIfNeeded(*copy);
        return copy;
    }

    replacementFound = false;
    auto replacement = std::make_shared<VYKDealObjective>();
    replacement->dealNumber = replacement->goalId = -1;  // the text must name them
    // One whose goal nobody knows could never be achieved.
    if (!ReadJsonText(*replacement, json) || replacement->dealNumber < 0 ||
        !weeklyEventsData->GetObjectiveGoalFromGoalID(replacement->goalId))
    {
        KVNLogger::LogError("Attempted to parse invalid deal objective from adparams");
        return copy;
    }
    // Text that describes the same objective doesn't count as a replacement, so it can't make a
    // running deal start over.
    replacementFound = *replacement != dealObjective;
    return replacementFound ? replacement : copy;
}

bool VYKWeeklyEventsManager::ReplaceDealNumberIfNeeded(VYKDealObjective& dealObjective) const
{
    const int dealNumber = KVNAdManager::RemoteParameters().GetAdParamInt(
        GetReplacementKeyForObjectiveDealNumber(dealObjective, GetObjectiveTypeName(_activeObjectiveType)), -1);
    // -1 is the default for a parameter that isn't set. A number equal to the present one is no
    // change either, and the caller learns so from the result.
    if (dealNumber < 0 || dealNumber == dealObjective.dealNumber)
        return false;
    dealObjective.dealNumber = dealNumber;
    return true;
}

// A player who has failed

void VYKWeeklyEventsManager::ReplayOrEaseDealObjective()
{
    // Without a started event, or with a goal no longer in progress, there is nothing to ease or
    // retry, so the deal is replayed on its own.
    if (!_eventStarted || !series.IsCurrentGoal(GoalState::InProgress))
        return ReplayWeeklyEventDealWithoutObjective();

    // Asking for an easy objective can empty the series when the type has changed, which is why
    // the next branch tests series.current() again.
    if (const auto easy = WillNextDealEase() ? GetEasyDealObjective() : nullptr)
    {
        series.Play(easy);
        DealWeeklyEventGame();
        series.numReplays = 0;
    }
    else if (!series.current())  // it was of a kind that is no longer played
        return ReplayWeeklyEventDealWithoutObjective();
    else
    {
        // A replacement from the remote configuration is dealt anew, and only without one is the
        // same deal replayed. Both count as a replay.
        if (!AttemptReplaceDealObjectiveInProgress())
        {
            if (const auto header = VYKObjectiveHeader::instance())
                header->PrepareForObjectiveIntroAnimation();
            ReplayWeeklyEventDeal();
        }
        ++series.numReplays;
    }
    ShowObjectiveProgress();
    OnWeeklyEventGameDealt();
}

// Needs a current objective in the series, which the caller has checked. False means that nothing
// was changed or dealt.
bool VYKWeeklyEventsManager::AttemptReplaceDealObjectiveInProgress()
{
    bool replacementFound = false;
    const auto replacement = ReplaceDealObjectiveIfNeeded(*series.current(), replacementFound);
    if (!replacementFound)
        return false;
    series.Play(replacement);
    DealWeeklyEventGame();
    OnWeeklyEventGameDealt();
    return true;
}

// During play

bool VYKWeeklyEventsManager::ShouldEvaluateDealObjective() const
{
    return CurrentDealIsWeeklyEventsDeal() && IsGameInProgress();
}

void VYKWeeklyEventsManager::EvaluateDealObjective(const VYKGoalTrigger* trigger)
{
    // Triggers can arrive when no weekly deal is being played, and they must not change the goal's
    // progress then.
    if (!currentGoal() || !ShouldEvaluateDealObjective())
        return;
    currentGoal()->Evaluate(trigger);
    ShowObjectiveProgress();
    // A failed stat ends the game at once. A goal that is merely out of reach in this deal brings
    // only an offer, so the player can still undo or retry.
    if (currentGoal()->AreAnyStatsFailed())
        LoseGame();
    else if (!currentGoal()->CanBeAchievedThisDeal())
        OfferToTryAgain();
}

int VYKWeeklyEventsManager::GetCurrentDealNumber() const
{
    if (series.current())
        return series.current()->dealNumber;
    KVNLogger::LogError("Error: VYKWeeklyEventsManager returned an invalid deal number.");
    return -1;
}

int VYKWeeklyEventsManager::GetCurrDealObjectiveIndex() const
{
    // Between completing a deal and starting the next, the count is already one ahead of the deal
    // on the board. With 3 completed the index is 2 until the next deal begins, then 3.
    return HasCompletedCurrentEventDeal() ? _dealsCompleted - 1 : _dealsCompleted;
}

Phrase VYKWeeklyEventsManager::GetDealObjectiveText() const
{
    if (currentGoal())
        return currentGoal()->GetGoalDisplayDescription();
    KVNLogger::LogError("GetDealObjectiveText() called with null deal objective.");
    return {};
}

Phrase VYKWeeklyEventsManager::GetSoftFailPopupDealObjectiveDescription() const
{
    return IsOutOfMoves() ? LocKey::VYK_DEAL_OBJECTIVE_OUT_OF_MOVES_POPUP_BODY
                          : LocKey::VYK_DEAL_OBJECTIVE_SOFT_FAIL_POPUP_BODY;
}

Phrase VYKWeeklyEventsManager::GetDealObjectiveSoftFailPopupBodyText() const
{
    const Phrase description = GetSoftFailPopupDealObjectiveDescription();
    // Being out of moves is explained by its own text alone, without the objective or any advice.
    if (IsOutOfMoves())
        return description;
    const Phrase objective = GetDealObjectiveText();
    const Phrase advice =
        WillNextDealEase() ? LocKey::VYK_DEAL_OBJECTIVE_DIFFERENT_DEAL : LocKey::VYK_DEAL_OBJECTIVE_UNDO_OR_RETRY;
    // The parts are captured by value and joined each time the phrase is said, so it stays usable
    // after this call.
    return Phrase([=] { return objective.Say() + "\n" + description.Say() + " " + advice.Say(); });
}

// How many deals an event has

void VYKWeeklyEventsManager::RecordPaceOfCurrentEvent()
{
    // Records the deals done along with the time left until the refresh. UpdateCurrWeekData()
    // calls this only for a completed event, so unfinished weeks don't enter through it.
    pace.Record(_dealsCompleted, _nextEventRefreshTime - _latestDateTimeEver);
}

int VYKWeeklyEventsManager::GetNumDealsForNextEvent() const
{
    // A tutorial by date has exactly as many deals as its list, outside the limits applied below.
    if (tutorialType == TutorialType::Date && _isTutorialActive)
        return static_cast<int>(SizeOf(GetActiveObjectives().tutorialDealObjectives));
    // Rounds to the nearest whole number, with halves going to the even one in the default
    // rounding mode: 6.5 becomes 6 and 7.5 becomes 8. With an offset of 2, 6.5 leads to 8, which a
    // maximum of 7 cuts to 7. The minimum must not exceed the maximum.
    const int average = static_cast<int>(std::nearbyint(pace.GetAverage(GetDefaultNumberDealObjectivesPerWeek())));
    return std::clamp(average + GetExtraPaceOffset(), GetMinimumNumberDealObjectivesPerWeek(),
        GetMaximumNumberDealObjectivesPerWeek());
}
