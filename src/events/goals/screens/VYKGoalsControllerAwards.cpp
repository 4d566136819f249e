// VYKGoalsController's chapter on how awards are shown.

#include <algorithm>
#include <span>

#include "core/flow/KVNSequenceableAction.h"
#include "events/goals/VYKDailyGoalsNotificationPrompt.h"
#include "events/goals/VYKGoalsManager.h"
#include "events/goals/screens/VYKGoalView.h"
#include "events/goals/screens/VYKGoalsController.h"
#include "presentation/timers/KVNTimers.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "standard/victory/VYKLevelUpAnimationSequence.h"

namespace
{
/// Until the bonus has changed its look.
constexpr float BONUS_EXPERIENCE_DELAY = 1.25f;

VYKGoalsManager& Goals()
{
    return *VYKGoalsManager::instance();
}

VYKStandardUIManager& Ui()
{
    return *VYKStandardUIManager::vykInstance();
}

std::vector<std::shared_ptr<VYKGoal>> GetGoals(bool areOld)
{
    std::vector<std::shared_ptr<VYKGoal>> goals;
    for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
        goals.push_back(areOld ? Goals().GetOldGoalAtIndex(slot) : Goals().GetActiveGoalAtIndex(slot));
    return goals;
}

bool IsAwarded(const std::shared_ptr<VYKGoal>& goal)
{
    return goal && goal->currentGoalState() == GoalState::Awarded;
}

void SetRowsEnabled(VYKGoalsElements& elements, const std::vector<int>& slots, bool enabled, bool animate)
{
    elements.ForEachGoalView(
        [&](VYKGoalView& row)
        {
            if (std::count(slots.begin(), slots.end(), row.goalIndex()))
                row.SetViewEnabled(enabled, animate);
        });
}

/// By what was granted longest ago. In a game without levels there is nothing to fill.
void FillProgressionBar(const Ref<SceneObject>& origin, const std::function<void()>& onComplete)
{
    if (Goals().goalsProgressionDeltas.empty())
        return onComplete();
    Ui().CancelProgressionAnimations(/*runCallbacks*/ false);
    Ui().StartProgressionAnimation(origin, Goals().goalsProgressionDeltas.front().expAdded, onComplete);
}
}  // namespace

void VYKGoalsController::AddGoalAwardAnimationToSequences(bool isAwardingOldGoals)
{
    if (!Goals().IsAnyGoalAwarded())
        return;

    const std::vector<GoalPtr> source = GetGoals(isAwardingOldGoals);
    std::vector<int> awardedSlots, otherSlots;
    int numSeen = 0;
    for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
    {
        (IsAwarded(source[slot]) ? awardedSlots : otherSlots).push_back(slot);
        numSeen += source[slot] && source[slot]->currentGoalState() == GoalState::AwardedAndSeen;
    }
    const bool isBonusShown =
        !awardedSlots.empty() && std::ssize(awardedSlots) + numSeen >= VYKGoalsManager::numGoalSlots;
    SetRowsEnabled(*currentlyDisplayedElement(), otherSlots, /*enabled*/ false, /*animate*/ false);

    Enqueue(
        [this, otherSlots](Callback onComplete)
        {
            awardSequenceRunning = true;
            SetRowsEnabled(*currentlyDisplayedElement(), otherSlots, /*enabled*/ false, /*animate*/ false);
            Ui().ShowProgressionUI(/*isInteractable*/ false, std::move(onComplete));
        },
        nullptr, /*canBeSkipped*/ false);
    for (const int slot : awardedSlots)
    {
        EnqueueScroll(slot);
        EnqueueCheck(slot);
        EnqueueExperience(slot, source[slot], isAwardingOldGoals);
    }
    if (isBonusShown)
        EnqueueBonus();
    Enqueue(
        [](Callback onComplete) { Ui().HideProgressionUI(std::move(onComplete)); }, nullptr, /*canBeSkipped*/ false);
    EnqueueLevelUp(isAwardingOldGoals, awardedSlots.size() + isBonusShown);
    if (isBonusShown)
        Enqueue(
            [](const Callback& onComplete)
            {
                if (!Goals().notificationPrompt().AttemptToShow(onComplete))
                    onComplete();
            },
            nullptr, /*canBeSkipped*/ false);
    Enqueue(
        [this](const Callback& onComplete)
        {
            ForEachLayout([](VYKGoalsElements& elements)
                { elements.ForEachGoalView([](VYKGoalView& row) { row.SetViewEnabled(true, /*animate*/ true); }); });
            awardSequenceRunning = false;
            onComplete();
        },
        nullptr, /*canBeSkipped*/ false);
}

void VYKGoalsController::EnqueueScroll(int slot)
{
    Enqueue([this, slot](Callback onComplete)
        { currentlyDisplayedElement()->ScrollToGoalAtIndex(slot, /*animated*/ true, std::move(onComplete)); },
        [this, slot](bool wasSkipped)
        {
            if (!wasSkipped)
                return;
            ForEachLayout(
                [](VYKGoalsElements& elements) { elements.CancelScrollToGoalAtIndex(/*performCallback*/ false); });
            currentlyDisplayedElement()->ScrollToGoalAtIndex(slot, /*animated*/ false);
        });
}

void VYKGoalsController::EnqueueCheck(int slot)
{
    Enqueue(
        [this, slot](Callback onComplete)
        {
            currentlyDisplayedElement()->ScrollToGoalAtIndex(slot, /*animated*/ false);
            currentlyDisplayedElement()->AnimateGoalCompletion(slot, std::move(onComplete));
        },
        [this, slot](bool wasSkipped)
        {
            ForEachLayout(
                [&](VYKGoalsElements& elements)
                {
                    if (wasSkipped)
                        elements.CancelAnimateGoalCompletion(slot, /*performCallback*/ false);
                    elements.ForEachGoalView(
                        [&](VYKGoalView& row)
                        {
                            if (row.goalIndex() == slot)
                                row.SetViewChecked(true);
                        });
                    elements.SetGoalChecked(slot, /*achieved*/ true, /*animated*/ false);
                });
        });
}

void VYKGoalsController::EnqueueExperience(int slot, const GoalPtr& goal, bool isAwardingOldGoals)
{
    Enqueue(
        [this, slot](const Callback& onComplete)
        {
            VYKGoalsElements& elements = *currentlyDisplayedElement();
            elements.ScrollToGoalAtIndex(slot, /*animated*/ false);
            Ref<SceneObject> coin;
            elements.ForEachGoalView(
                [&](VYKGoalView& row)
                {
                    if (row.goalIndex() == slot)
                        coin = row.coinIconTransform();
                });
            FillProgressionBar(coin, onComplete);
        },
        [this, slot, goal, isAwardingOldGoals](bool wasSkipped)
        {
            if (wasSkipped)
                Ui().CancelProgressionAnimations(/*runCallbacks*/ false);
            Goals().ForgetOldestDeltas(1);
            goal->SetCurrentGoalState(GoalState::AwardedAndSeen);
            const std::vector<GoalPtr> source = GetGoals(isAwardingOldGoals);
            if (std::none_of(source.begin(), source.end(), IsAwarded))
                return;
            ForEachLayout(
                [&](VYKGoalsElements& elements)
                {
                    SetRowsEnabled(elements, {slot}, /*enabled*/ false,
                        /*animate*/ &elements == currentlyDisplayedElement().get());
                });
        });
}

void VYKGoalsController::EnqueueBonus()
{
    Enqueue(
        [this](const Callback& onComplete)
        {
            VYKGoalsElements& elements = *currentlyDisplayedElement();
            elements.ForEachGoalView([](VYKGoalView& row) { row.SetViewEnabled(false, /*animate*/ true); });
            elements.AnimateBonusAchieved();
            const auto fill = [coin = elements.bonusCoinIconTransform(), onComplete]
            { FillProgressionBar(coin, onComplete); };
            bonusDelay = std::make_shared<KVNCountdownTimer>(BONUS_EXPERIENCE_DELAY, WhileAlive(this, fill))->Start();
        },
        [this](bool wasSkipped)
        {
            if (wasSkipped)
            {
                ForEachLayout(
                    [](VYKGoalsElements& elements) { elements.CancelAnimateBonusAchieved(/*performCallback*/ false); });
                Ui().CancelProgressionAnimations(/*runCallbacks*/ false);
                if (bonusDelay)
                    bonusDelay->Stop();
            }
            ForEachLayout(
                [](VYKGoalsElements& elements) { elements.SetBonusAchieved(/*achieved*/ true, /*animated*/ false); });
            Goals().ForgetOldestDeltas(1);
        });
}

/// Yesterday's awards may wait before those of today, which have a level of their own to tell.
void VYKGoalsController::EnqueueLevelUp(bool isAwardingOldGoals, std::size_t numAwards)
{
    const std::span<const VYKProgressionDelta> waiting = Goals().goalsProgressionDeltas;
    const std::size_t count = std::min(numAwards, waiting.size());
    const auto deltas = isAwardingOldGoals ? waiting.first(count) : waiting.last(count);
    if (!deltas.empty() && deltas.front().startingLevel < deltas.back().endingLevel)
        sequencesQueue.Enqueue(std::make_shared<VYKLevelUpAnimationSequence>(deltas.back().endingLevel));
}
