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

void VYKWeeklyEventsManager::LoadDealObjectives()
{
    dealObjectives.clear();
    for (int type = 0; type < weeklyEventsData->GetObjectiveTypeCount(); ++type)
    {
        const DealObjectiveSet set{weeklyEventsData->GetTutorialDealObjectives(type),
            weeklyEventsData->GetAllDealObjectives(type), weeklyEventsData->GetEasyDealObjectives(type)};
        dealObjectives.push_back(set);
        const DealObjectiveSet& first = dealObjectives.front();
        if (SizeOf(set.tutorialDealObjectives) != SizeOf(first.tutorialDealObjectives) ||
            SizeOf(set.allDealObjectives) != SizeOf(first.allDealObjectives))
            KVNLogger::LogError("Weekly Events Data Error: Data sets contain different number of objectives");
    }
}

VYKWeeklyEventsManager::DealObjectiveSet VYKWeeklyEventsManager::GetActiveObjectives() const
{
    const bool isKnown = _activeObjectiveType >= 0 && _activeObjectiveType < std::ssize(dealObjectives);
    return isKnown ? dealObjectives[static_cast<std::size_t>(_activeObjectiveType)] : DealObjectiveSet();
}

VYKObjectiveGoal* VYKWeeklyEventsManager::currentGoal() const
{
    return _currentDealObjective ? _currentDealObjective->backingGoal().get() : nullptr;
}

bool VYKWeeklyEventsManager::IsTutorialActive(int dealIndex) const
{
    const auto* tutorial = GetActiveObjectives().tutorialDealObjectives;
    const bool hasEnded = tutorialEndDate != KVNDateTime() && tutorialEndDate <= _latestDateTimeEver;
    return tutorial && !hasEnded && (tutorialType == TutorialType::Date || dealIndex < std::ssize(*tutorial));
}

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
    const int index = std::abs(GetMaximumNumberDealObjectivesPerWeek() * weeks) + dealIndex;
    if (!objectives.allDealObjectives || dealIndex < 0)
    {
        KVNLogger::LogErrorFormat("GetDealObjective() produced an invalid deal objective index: {0}", index);
        return nullptr;
    }
    const auto& all = *objectives.allDealObjectives;
    return ReplaceDealObjectiveIfNeeded(all[static_cast<std::size_t>(index) % all.size()], replacementFound);
}

std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::GetEasyDealObjective()
{
    ForgetObjectivesOfAnotherType();
    const auto* easy = GetActiveObjectives().easyDealObjectives;
    if (!easy)
        return nullptr;
    std::vector<const VYKDealObjective*> inRandomOrder;
    for (const VYKDealObjective& objective : *easy)
        inRandomOrder.push_back(&objective);
    SortShuffle(inRandomOrder);
    const std::set<int> dealsOfEvent = GetDealNumbersOfCurrentEvent();
    std::shared_ptr<VYKDealObjective> objective;
    bool replacementFound = false;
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

void VYKWeeklyEventsManager::ForgetObjectivesOfAnotherType()
{
    if (UpdateActiveObjectiveType())
        _currentDealObjective = nextDealObjective = nullptr;
}

void VYKWeeklyEventsManager::AssignNextDealObjective()
{
    ForgetObjectivesOfAnotherType();
    _isTutorialActive = IsTutorialActive(_dealsCompleted);

    if (!_currentDealObjective || HasCompletedCurrentEventDeal())
    {
        _currentDealObjective = FirstPlayOfNextObjective();
        numReplaysOfCurrentObjective = 0;
    }
    else
        ReplaceRestartedObjective();
    if (VYKObjectiveGoal* goal = currentGoal())
        goal->SetCurrentGoalState(GoalState::InProgress);

    if (!nextDealObjective && _dealsCompleted < _dealsInCurrentEvent - 1)
    {
        nextDealObjective = GetDealObjective(_dealsCompleted + 1);
        if (nextDealObjective)
            nextDealObjective->RetrieveBackingGoal(/*updateStatValue*/ true);
    }
    InitializeUIForCurrentDealObjective();
}

std::shared_ptr<VYKDealObjective> VYKWeeklyEventsManager::FirstPlayOfNextObjective()
{
    std::shared_ptr<VYKDealObjective> objective = std::exchange(nextDealObjective, nullptr);
    bool replacementFound = false;
    if (!objective)
        objective = GetDealObjective(_dealsCompleted);
    else if (auto replacement = ReplaceDealObjectiveIfNeeded(*objective, replacementFound); replacementFound)
        objective = replacement;
    if (!objective)
        return nullptr;
    objective->RetrieveBackingGoal(/*updateStatValue*/ true);
    if (!objective->backingGoal())
        KVNLogger::LogErrorFormat(
            "Weekly Events Data Error: deal {0} asks for goal {1}, which is not in the goals library",
            objective->dealNumber, objective->goalId);
    return objective;
}

void VYKWeeklyEventsManager::ReplaceRestartedObjective()
{
    bool replacementFound = false;
    if (auto replacement = ReplaceDealObjectiveIfNeeded(*_currentDealObjective, replacementFound); replacementFound)
    {
        _currentDealObjective = replacement;
        _currentDealObjective->RetrieveBackingGoal(/*updateStatValue*/ true);
    }
    if (VYKObjectiveGoal* goal = currentGoal())
        goal->ResetGoalStats();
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
    replacementFound = *replacement != dealObjective;
    return replacementFound ? replacement : copy;
}

bool VYKWeeklyEventsManager::ReplaceDealNumberIfNeeded(VYKDealObjective& dealObjective) const
{
    const int dealNumber = KVNAdManager::RemoteParameters().GetAdParamInt(
        GetReplacementKeyForObjectiveDealNumber(dealObjective, GetObjectiveTypeName(_activeObjectiveType)), -1);
    if (dealNumber < 0 || dealNumber == dealObjective.dealNumber)
        return false;
    dealObjective.dealNumber = dealNumber;
    return true;
}

// A player who has failed

void VYKWeeklyEventsManager::ReplayOrEaseDealObjective()
{
    if (!_eventStarted || !currentGoal() || currentGoal()->currentGoalState() != GoalState::InProgress)
        return ReplayWeeklyEventDealWithoutObjective();

    if (const auto easy = WillNextDealEase() ? GetEasyDealObjective() : nullptr)
    {
        _currentDealObjective = easy;
        _currentDealObjective->RetrieveBackingGoal(/*updateStatValue*/ true);
        if (VYKObjectiveGoal* goal = currentGoal())
            goal->SetCurrentGoalState(GoalState::InProgress);
        DealWeeklyEventGame();
        numReplaysOfCurrentObjective = 0;
    }
    else if (!_currentDealObjective)  // it was of a kind that is no longer played
        return ReplayWeeklyEventDealWithoutObjective();
    else
    {
        if (!AttemptReplaceDealObjectiveInProgress())
        {
            if (const auto header = VYKObjectiveHeader::instance())
                header->PrepareForObjectiveIntroAnimation();
            ReplayWeeklyEventDeal();
        }
        ++numReplaysOfCurrentObjective;
    }
    ShowObjectiveProgress();
    OnWeeklyEventGameDealt();
}

bool VYKWeeklyEventsManager::AttemptReplaceDealObjectiveInProgress()
{
    bool replacementFound = false;
    auto replacement = ReplaceDealObjectiveIfNeeded(*_currentDealObjective, replacementFound);
    if (!replacementFound)
        return false;

    replacement->RetrieveBackingGoal(/*updateStatValue*/ true);
    if (replacement->backingGoal() && currentGoal())
        replacement->backingGoal()->SetCurrentGoalState(currentGoal()->currentGoalState());
    _currentDealObjective = replacement;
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
    if (!currentGoal() || !ShouldEvaluateDealObjective())
        return;
    currentGoal()->Evaluate(trigger);
    ShowObjectiveProgress();
    if (currentGoal()->AreAnyStatsFailed())
        LoseGame();
    else if (!currentGoal()->CanBeAchievedThisDeal())
        OfferToTryAgain();
}

bool VYKWeeklyEventsManager::HasCompletedDealObjective() const
{
    return currentGoal() && currentGoal()->currentGoalState() == GoalState::Achieved;
}

bool VYKWeeklyEventsManager::HasCompletedCurrentEventDeal() const
{
    return currentGoal() && currentGoal()->currentGoalState() == GoalState::Awarded;
}

int VYKWeeklyEventsManager::GetCurrentDealNumber() const
{
    if (_currentDealObjective)
        return _currentDealObjective->dealNumber;
    KVNLogger::LogError("Error: VYKWeeklyEventsManager returned an invalid deal number.");
    return -1;
}

int VYKWeeklyEventsManager::GetCurrDealObjectiveIndex() const
{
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
    if (IsOutOfMoves())
        return description;
    const Phrase objective = GetDealObjectiveText();
    const Phrase advice =
        WillNextDealEase() ? LocKey::VYK_DEAL_OBJECTIVE_DIFFERENT_DEAL : LocKey::VYK_DEAL_OBJECTIVE_UNDO_OR_RETRY;
    return Phrase([=] { return objective.Say() + "\n" + description.Say() + " " + advice.Say(); });
}

// How many deals an event has

void VYKWeeklyEventsManager::RecordPaceOfCurrentEvent()
{
    if (_dealsCompleted <= 0)
        return;
    const auto daysLeft = std::chrono::duration_cast<std::chrono::days>(_nextEventRefreshTime - _latestDateTimeEver);
    const float haste = daysLeft > std::chrono::days(3) ? 1.4f : daysLeft > std::chrono::days(1) ? 1.2f : 1;
    paceOfTwicePrevEvent = paceOfPrevEvent;
    paceOfPrevEvent = static_cast<float>(_dealsCompleted) * haste;
}

int VYKWeeklyEventsManager::GetNumDealsForNextEvent() const
{
    if (tutorialType == TutorialType::Date && _isTutorialActive)
        return static_cast<int>(SizeOf(GetActiveObjectives().tutorialDealObjectives));

    const float pace =
        paceOfPrevEvent < 0 ? static_cast<float>(GetDefaultNumberDealObjectivesPerWeek()) : paceOfPrevEvent;
    const float paceBefore = paceOfTwicePrevEvent < 0 ? pace : paceOfTwicePrevEvent;
    const int average = static_cast<int>(std::nearbyint((pace + paceBefore) * 0.5f));
    return std::clamp(average + GetExtraPaceOffset(), GetMinimumNumberDealObjectivesPerWeek(),
        GetMaximumNumberDealObjectivesPerWeek());
}
