// VYKGoalsController's chapter on how awards are shown.

#include <algorithm>
#include <optional>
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

// The position in the result is the slot. A slot without a goal can leave a null entry, so check
// before dereferencing.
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

/// What was granted for so many awards, in that order. Yesterday's may wait before those of today. None in a game
/// without levels.
std::vector<VYKProgressionDelta> GetGrants(bool areOld, std::size_t numAwards)
{
    const std::span<const VYKProgressionDelta> waiting = Goals().goalsProgressionDeltas;
    // With fewer grants than awards the count is cut, because first() and last() must not reach
    // beyond the span. Of five waiting grants, two awards take 0 and 1 for yesterday, 3 and 4 for
    // today. The result is a copy, so ForgetGrant can shorten the manager's list while the steps
    // still hold theirs.
    const std::size_t count = std::min(numAwards, waiting.size());
    const auto grants = areOld ? waiting.first(count) : waiting.last(count);
    return {grants.begin(), grants.end()};
}

/// At midnight the manager forgets what wasn't shown in time.
bool IsWaiting(const std::optional<VYKProgressionDelta>& grant)
{
    const auto& waiting = Goals().goalsProgressionDeltas;
    return grant && std::find(waiting.begin(), waiting.end(), *grant) != waiting.end();
}

// Reports completion at once when the grant is absent or no longer waiting, so that the queue goes
// on. Otherwise the animations still running are stopped without their callbacks before the new
// one starts.
void FillProgressionBar(const Ref<SceneObject>& origin, const std::optional<VYKProgressionDelta>& grant,
    const std::function<void()>& onComplete)
{
    if (!IsWaiting(grant))
        return onComplete();
    StandardUI().CancelProgressionAnimations(/*runCallbacks*/ false);
    StandardUI().StartProgressionAnimation(origin, grant->expAdded, onComplete);
}

void ForgetGrant(const std::optional<VYKProgressionDelta>& grant)
{
    if (!IsWaiting(grant))
        return;
    // The grant goes to the front and the others keep their order: a, b, c with c shown becomes c,
    // a, b before one is dropped. The search can't fail, as IsWaiting has just found an equal
    // entry.
    auto& waiting = Goals().goalsProgressionDeltas;
    const auto place = std::find(waiting.begin(), waiting.end(), *grant);
    std::rotate(waiting.begin(), place, place + 1);
    Goals().ForgetOldestDeltas(1);
}
}  // namespace

// Lines up the steps: the start, then scroll, check and experience for each awarded slot, then the
// bonus, the bar's leaving, a level-up, the prompt and the end. Slots and grants are fixed now,
// while the steps look up the displayed layout when they run.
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
    // Needs at least one new award, so a set that was seen in full doesn't bring the bonus again.
    // With three slots, one new award and two seen goals make 1 + 2 = 3, and the bonus is shown.
    const bool isBonusShown =
        !awardedSlots.empty() && std::ssize(awardedSlots) + numSeen >= VYKGoalsManager::numGoalSlots;
    // The flag adds one for the bonus, whose grant is expected behind those of the goals: after
    // two awards it takes index 2.
    const auto grants = GetGrants(isAwardingOldGoals, awardedSlots.size() + isBonusShown);
    const auto grantOf = [&](std::size_t award)
    { return award < grants.size() ? std::optional(grants[award]) : std::nullopt; };
    SetRowsEnabled(*currentlyDisplayedElement(), otherSlots, /*enabled*/ false, /*animate*/ false);
    EnqueueStartOfAwards(std::move(otherSlots));
    for (std::size_t award = 0; award < awardedSlots.size(); ++award)
    {
        const int slot = awardedSlots[award];
        EnqueueScroll(slot);
        EnqueueCheck(slot);
        EnqueueExperience(slot, source[slot], isAwardingOldGoals, grantOf(award));
    }
    if (isBonusShown)
        EnqueueBonus(grantOf(awardedSlots.size()));
    Enqueue([](Callback onComplete) { StandardUI().HideProgressionUI(std::move(onComplete)); }, nullptr,
        /*canBeSkipped*/ false);
    // Compares the two ends of the whole run, so several grants bring one level-up at most: 4 to 5
    // and 5 to 6 show level 6 once.
    if (!grants.empty() && grants.front().startingLevel < grants.back().endingLevel)
        sequencesQueue.Enqueue(std::make_shared<VYKLevelUpAnimationSequence>(grants.back().endingLevel));
    if (isBonusShown)
        EnqueueNotificationPrompt();
    EnqueueEndOfAwards();
}

void VYKGoalsController::EnqueueStartOfAwards(std::vector<int> otherSlots)
{
    Enqueue(
        [this, otherSlots = std::move(otherSlots)](Callback onComplete)
        {
            awardSequenceRunning = true;
            SetRowsEnabled(*currentlyDisplayedElement(), otherSlots, /*enabled*/ false, /*animate*/ false);
            StandardUI().ShowProgressionUI(/*isInteractable*/ false, std::move(onComplete));
        },
        nullptr, /*canBeSkipped*/ false);
}

void VYKGoalsController::EnqueueScroll(int slot)
{
    Enqueue([this, slot](Callback onComplete)
        { currentlyDisplayedElement()->ScrollToGoalAtIndex(slot, /*animated*/ true, std::move(onComplete)); },
        [this, slot](bool wasSkipped)
        {
            // A scroll that ended by itself is in place already. A skipped one is stopped in each
            // layout, without its callback as the step is over, and the displayed list then jumps
            // to the row.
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
            // Brings the row into view without delay in whichever layout is displayed now, even if
            // the scroll ran in another.
            currentlyDisplayedElement()->ScrollToGoalAtIndex(slot, /*animated*/ false);
            currentlyDisplayedElement()->AnimateGoalCompletion(slot, std::move(onComplete));
        },
        [this, slot](bool wasSkipped)
        {
            // The action animated one layout, so the final look is set in all of them, skipped or
            // not. The cancel comes first, so that the animation's end can't overrule what is set
            // here.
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

void VYKGoalsController::EnqueueExperience(
    int slot, const GoalPtr& goal, bool isAwardingOldGoals, const std::optional<VYKProgressionDelta>& grant)
{
    Enqueue(
        [this, slot, grant](const Callback& onComplete)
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
            FillProgressionBar(coin, grant, onComplete);
        },
        [this, slot, goal, isAwardingOldGoals, grant](bool wasSkipped)
        {
            if (wasSkipped)
                StandardUI().CancelProgressionAnimations(/*runCallbacks*/ false);
            // Done however the step ends, so that a skipped award counts as shown, too.
            ForgetGrant(grant);
            goal->SetCurrentGoalState(GoalState::AwardedAndSeen);
            const std::vector<GoalPtr> source = GetGoals(isAwardingOldGoals);
            // After the last award its row stays lit, and the bonus or the end step takes over.
            // With slots 0 and 2 awarded, row 0 is dimmed after its step, row 2 isn't.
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

void VYKGoalsController::EnqueueBonus(const std::optional<VYKProgressionDelta>& grant)
{
    Enqueue(
        [this, grant](const Callback& onComplete)
        {
            VYKGoalsElements& elements = *currentlyDisplayedElement();
            elements.ForEachGoalView([](VYKGoalView& row) { row.SetViewEnabled(false, /*animate*/ true); });
            elements.AnimateBonusAchieved();
            const auto fill = [coin = elements.bonusCoinIconTransform(), grant, onComplete]
            { FillProgressionBar(coin, grant, onComplete); };
            // The step's onComplete hangs on this timer: after 1.25 seconds the bar fills, and its
            // end ends the step. A grant that has gone by then ends it at once.
            bonusDelay = std::make_shared<KVNCountdownTimer>(BONUS_EXPERIENCE_DELAY, WhileAlive(this, fill))->Start();
        },
        [this, grant](bool wasSkipped)
        {
            if (wasSkipped)
            {
                ForEachLayout(
                    [](VYKGoalsElements& elements) { elements.CancelAnimateBonusAchieved(/*performCallback*/ false); });
                StandardUI().CancelProgressionAnimations(/*runCallbacks*/ false);
                // Otherwise the bar would begin to fill after the step had been skipped.
                if (bonusDelay)
                    bonusDelay->Stop();
            }
            ForEachLayout(
                [](VYKGoalsElements& elements) { elements.SetBonusAchieved(/*achieved*/ true, /*animated*/ false); });
            ForgetGrant(grant);
        });
}

void VYKGoalsController::EnqueueNotificationPrompt()
{
    Enqueue(
        [](const Callback& onComplete)
        {
            // When no prompt is shown the step ends itself, or the queue would wait here.
            if (!Goals().notificationPrompt().AttemptToShow(onComplete))
                onComplete();
        },
        nullptr, /*canBeSkipped*/ false);
}

void VYKGoalsController::EnqueueEndOfAwards()
{
    Enqueue(
        [this](const Callback& onComplete)
        {
            // Lifts the dimming in all layouts: from the rows without an award, the finished ones
            // and those the bonus dimmed. The step doesn't wait for the fade.
            ForEachLayout([](VYKGoalsElements& elements)
                { elements.ForEachGoalView([](VYKGoalView& row) { row.SetViewEnabled(true, /*animate*/ true); }); });
            awardSequenceRunning = false;
            onComplete();
        },
        nullptr, /*canBeSkipped*/ false);
}
