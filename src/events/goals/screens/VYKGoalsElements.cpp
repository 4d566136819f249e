/*
 * Runs one layout of the goals screen: it loads goals into the rows, scrolls to them, plays what
 * happens when a goal or the bonus is reached, and passes clicks on with their slot. Init connects
 * the buttons and keeps the original colors, then Refresh sets the state without animation. Rows
 * are found by their goalIndex, cells by their position, and both take the same slot number.
 * Running scrolls, glows, color changes and the bonus delay are held in members, so that a new
 * start or a cancel can finish the previous run. Where there is nothing to animate, callbacks are
 * called at once, so that a caller isn't left waiting.
 */
#include "events/goals/screens/VYKGoalsElements.h"

#include <algorithm>

#include "events/goals/VYKGoalsManager.h"
#include "events/goals/screens/VYKGoalView.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKGoalsElements);

namespace
{
constexpr float SCROLL_DURATION = 0.25f;
constexpr float CHANGE_DURATION = 1.083f;

constexpr float DELAY_BETWEEN_CHECKMARKS = 0.16f, FIRST_CHECKMARK_DELAY = 0.083f;
constexpr float CHECKMARK_GLOW_LENGTH = 0.5f;
constexpr float BONUS_GLOW_LENGTH = 0.66f, BONUS_GLOW_DELAY = 0.916f;
constexpr float BONUS_FADE_DELAY = 0.66f;
constexpr Vector3 RADIAL_GLOW_START(1), RADIAL_GLOW_END(6, 6, 1), STAR_GLOW_START(0), STAR_GLOW_END(4, 4, 1);

// The member is emptied before the tween is removed, so a callback that starts a new one in the
// same member doesn't lose it. The tween jumps to its end value with or without the callback.
void FinishTweener(std::shared_ptr<KVNTweenerBase>& tweener, bool callOnComplete)
{
    if (const auto running = std::exchange(tweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, callOnComplete);
}

// Calling an empty std::function would throw, and many callers here pass none.
void Call(const std::function<void()>& callback)
{
    if (callback)
        callback();
}
}  // namespace

void VYKGoalsElements::Cell::DeclareFields(FieldList& fields)
{
    fields.Add("mark", &Cell::mark);
    fields.Add("radialGlow", &Cell::radialGlow);
    fields.Add("starGlow", &Cell::starGlow);
}

void VYKGoalsElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    // Code below uses references declared with Need, such as textCountdownTimer, without a null
    // check. It tests goalScrollRect, infoButton and the glows, which are declared with Add.
    // Whoever changes one kind into the other has to change those uses, too.
    fields.Need("goalViews", &VYKGoalsElements::goalViews);
    fields.Add("goalScrollRect", &VYKGoalsElements::goalScrollRect);
    fields.Need("cells", &VYKGoalsElements::cells);
    fields.Need("textCountdownTimer", &VYKGoalsElements::textCountdownTimer);
    fields.Need("buttonDone", &VYKGoalsElements::buttonDone);
    fields.Add("infoButton", &VYKGoalsElements::infoButton);
    fields.Add("bonus", &VYKGoalsElements::bonus);
    fields.Need("bonusIncompleteBackground", &VYKGoalsElements::bonusIncompleteBackground);
    fields.Need("bonusIncompleteAmountText", &VYKGoalsElements::bonusIncompleteAmountText);
    fields.Need("bonusCompleteAmountText", &VYKGoalsElements::bonusCompleteAmountText);
    fields.Need("bonusCoinIconTransform", &VYKGoalsElements::_bonusCoinIconTransform);
    fields.Add("bonusCompleteRadialGlow", &VYKGoalsElements::bonusCompleteRadialGlow);
    fields.Add("bonusCompleteStarGlow", &VYKGoalsElements::bonusCompleteStarGlow);
    fields.Need("goalProgressBarBackground", &VYKGoalsElements::goalProgressBarBackground);
    fields.Add("bonusCompleteTimerTextColor", &VYKGoalsElements::bonusCompleteTimerTextColor);
    fields.Add("bonusCompleteProgressBarColor", &VYKGoalsElements::bonusCompleteProgressBarColor);
}

void VYKGoalsElements::Init()
{
    buttonDone->SetClickAction([this] { onButtonDoneClicked.Trigger(); });
    if (infoButton)
        infoButton->SetClickAction([this] { onInfoButtonClicked.Trigger(); });
    if (const auto manager = VYKGoalsManager::instance())
        for (const Ref<Label>& text : {bonusIncompleteAmountText, bonusCompleteAmountText})
            text->SetText(std::to_string(manager->bonusExperience()));
    // Has to come before Refresh, which can already blend in the colors of the reached bonus. Read
    // later, those would be taken for the original ones.
    bonusIncompleteTimerTextColor = textCountdownTimer->color();
    goalProgressBarBackgroundColor = goalProgressBarBackground->color();
    ForEachGoalView(
        [this](VYKGoalView& row)
        {
            row.onPlayClicked.AddListener([this](VYKGoalView& clicked) { onPlayClicked.Trigger(clicked.goalIndex()); });
            row.onSkipClicked.AddListener([this](VYKGoalView& clicked) { onSkipClicked.Trigger(clicked.goalIndex()); });
        });
    Refresh();
}

void VYKGoalsElements::Refresh()
{
    if (!VYKGoalsManager::IsGoalsEnabled())
        return;
    const VYKGoalsManager& manager = *VYKGoalsManager::instance();
    int numLoaded = 0, numSeen = 0;
    ForEachGoalView(
        [&](VYKGoalView& row)
        {
            const int slot = row.goalIndex();
            const auto goal =
                manager.hasOldGoals() ? manager.GetOldGoalAtIndex(slot) : manager.GetActiveGoalAtIndex(slot);
            // Such a row keeps what it shows, and counts neither as loaded nor as seen.
            if (!goal)
                return;
            row.LoadModelImmediate(goal);
            // An award that is yet to be shown doesn't count, so its mark starts unchecked and the
            // award steps can check it.
            const bool isSeen = goal->currentGoalState() == GoalState::AwardedAndSeen;
            SetGoalChecked(slot, isSeen, /*animated*/ false);
            ++numLoaded;
            numSeen += isSeen;
        });
    // Without the first test, no loaded goal at all would give 0 == 0 and so a reached bonus.
    SetBonusAchieved(numLoaded > 0 && numSeen == numLoaded, /*animated*/ false);
}

// ---- The rows

VYKGoalView* VYKGoalsElements::GetGoalViewAtIndex(int index) const
{
    // Goes by the place in the list, whereas FindRow goes by the slot a row reports.
    return index >= 0 && index < std::ssize(goalViews) ? goalViews[index].get() : nullptr;
}

void VYKGoalsElements::ForEachGoalView(const std::function<void(VYKGoalView&)>& change)
{
    for (const Ref<VYKGoalView>& row : goalViews)
        change(*row);
}

VYKGoalView* VYKGoalsElements::FindRow(int slot) const
{
    const auto found =
        std::find_if(goalViews.begin(), goalViews.end(), [&](const auto& row) { return row->goalIndex() == slot; });
    return found == goalViews.end() ? nullptr : found->get();
}

VYKGoalsElements::Cell* VYKGoalsElements::FindCell(int slot)
{
    return slot >= 0 && slot < std::ssize(cells) ? &cells[slot] : nullptr;
}

void VYKGoalsElements::ScrollToGoalAtIndex(int slot, bool animated, Callback onComplete, bool alwaysDelay)
{
    // Whoever asked for the previous scroll still gets the callback before the new one begins.
    CancelScrollToGoalAtIndex(/*performCallback*/ true);
    VYKGoalView* const row = FindRow(slot);
    if (!row || !goalScrollRect || !goalScrollRect->content)
        return Call(onComplete);

    // The target is measured by really moving the list there and reading its position. The tween
    // then covers the way from the old place. Without a tween the list simply stays at the target.
    const Vector2 start = goalScrollRect->content->anchoredPosition();
    goalScrollRect->StopMovement();
    goalScrollRect->AutoPositionToItem(row->rect(), Vector2(0), /*center*/ true);
    const Vector2 end = goalScrollRect->content->anchoredPosition();
    const Vector2 way = end - start;
    // Compares the squared distance, so a way shorter than one unit counts as none: 0.6 gives
    // 0.36, while 3 gives 9. With alwaysDelay the tween runs even for no distance or without
    // animation, and the callback comes after SCROLL_DURATION.
    if (!alwaysDelay && (!animated || glm::dot(way, way) < 1))
        return Call(onComplete);
    scrollTweener = KVNAnchoredPositionTweener::GetPooledTween(start, end, goalScrollRect->content,
        {.duration = SCROLL_DURATION, .easing = TweenEasing::IOSEaseInOut, .onComplete = std::move(onComplete)});
    scrollTweener->Start();
}

void VYKGoalsElements::CancelScrollToGoalAtIndex(bool performCallback)
{
    FinishTweener(scrollTweener, performCallback);
}

bool VYKGoalsElements::IsScrolling() const
{
    // A finished tween stays in the member, so the pointer alone doesn't tell.
    return scrollTweener && !scrollTweener->tweenCompleted();
}

void VYKGoalsElements::AnimateFlipToGoal(int slot, std::shared_ptr<VYKGoal> goal, Callback onComplete)
{
    if (VYKGoalView* row = FindRow(slot))
        row->AnimateModelToNew(std::move(goal), std::move(onComplete));
    else
        Call(onComplete);
}

void VYKGoalsElements::CleanUpGoalImageData()
{
    ForEachGoalView([](VYKGoalView& row) { row.CleanUpImageData(); });
}

// ---- What is reached

void VYKGoalsElements::AnimateGoalCompletion(int slot, Callback onComplete)
{
    // The mark in the bar gets no callback; the row's animation alone reports the end.
    if (Cell* cell = FindCell(slot))
        cell->mark.AnimateCompletion({}, {});
    if (VYKGoalView* row = FindRow(slot))
        row->AnimateGoalCompletion(std::move(onComplete));
    else
        Call(onComplete);
}

void VYKGoalsElements::CancelAnimateGoalCompletion(int slot, bool performCallback)
{
    if (Cell* cell = FindCell(slot))
        cell->mark.FinishAnimation(/*performCallback*/ false);
    if (VYKGoalView* row = FindRow(slot))
        row->CancelAnimateGoalCompletion(performCallback);
}

void VYKGoalsElements::SetGoalChecked(int slot, bool achieved, bool animated)
{
    Cell* const cell = FindCell(slot);
    if (!cell)
        return;
    if (animated)
        cell->mark.FadeTo(achieved, CHANGE_DURATION, {});
    else
        cell->mark.SetChecked(achieved);
}

void VYKGoalsElements::SetBonusAchieved(bool achieved, bool animated, Callback onComplete)
{
    // A change still running would go on overwriting the colors set below. Its caller is told that
    // it has ended.
    FinishTweener(bonusColorTweener, /*callOnComplete*/ true);
    if (!animated)
    {
        // Sets everything even if the mark is in this state already, as the colors may not match
        // it yet.
        bonus.SetChecked(achieved);
        ShowBonusColors(achieved ? 1 : 0);
        return Call(onComplete);
    }
    if (bonus.IsChecked() == achieved)
        return Call(onComplete);

    bonus.FadeTo(achieved, CHANGE_DURATION, {});
    // The mark fades by itself, and this tween of equal length carries the callback. Backwards the
    // factor is turned round: 0.25 of the way shows 0.75 of the reached look.
    const auto show = [this, achieved](float factor, bool) { ShowBonusColors(achieved ? factor : 1 - factor); };
    bonusColorTweener = std::make_shared<KVNGenericTweener>(WhileAlive(this, show),
        TweenSettings{
            .duration = CHANGE_DURATION, .easing = TweenEasing::IOSEaseInOut, .onComplete = std::move(onComplete)});
    bonusColorTweener->Start();
}

void VYKGoalsElements::ShowBonusColors(float achieved)
{
    bonusIncompleteBackground->SetAlpha(1 - achieved);
    textCountdownTimer->SetColor(Mix(bonusIncompleteTimerTextColor, bonusCompleteTimerTextColor, achieved));
    goalProgressBarBackground->SetColor(Mix(goalProgressBarBackgroundColor, bonusCompleteProgressBarColor, achieved));
}

void VYKGoalsElements::AnimateBonusAchieved(Callback onComplete)
{
    // If an earlier run is still waiting for its change, the change starts now instead of being
    // lost.
    CancelAnimateBonusAchieved(/*performCallback*/ true);
    for (std::size_t index = 0; index < cells.size(); ++index)
    {
        // Each cell begins 0.16 seconds after the one before, and its checkmark follows its glow
        // by 0.083. The first three glow at 0, 0.16 and 0.32, and pop at 0.083, 0.243 and 0.403.
        const float delay = DELAY_BETWEEN_CHECKMARKS * static_cast<float>(index);
        AnimateGlowFX(cells[index].radialGlow, cells[index].starGlow, CHECKMARK_GLOW_LENGTH, delay);
        cells[index].mark.PopCheckmark(delay + FIRST_CHECKMARK_DELAY);
    }
    AnimateGlowFX(bonusCompleteRadialGlow, bonusCompleteStarGlow, BONUS_GLOW_LENGTH, BONUS_GLOW_DELAY);

    // The callback passes through the delay and the color change, so it comes after about 0.66 +
    // 1.083 = 1.743 seconds, or right after the delay if the bonus is checked already.
    const auto change = [this, onComplete = std::move(onComplete)]
    { SetBonusAchieved(/*achieved*/ true, /*animated*/ true, onComplete); };
    bonusFadeTimer = std::make_shared<KVNCountdownTimer>(BONUS_FADE_DELAY, WhileAlive(this, change));
    bonusFadeTimer->Start();
    // A layout that isn't active makes no sound.
    if (object().isActive())
        Goals().audioHooks.goalBonus.Play();
}

void VYKGoalsElements::CancelAnimateBonusAchieved(bool performCallback)
{
    // The glows get their callbacks whatever performCallback says, since it is their callback that
    // hides them again.
    for (std::shared_ptr<KVNTweenerBase>& tweener : std::exchange(bonusGlowTweeners, {}))
        FinishTweener(tweener, /*callOnComplete*/ true);
    for (Cell& cell : cells)
        cell.mark.FinishAnimation(/*performCallback*/ false);
    // Once the timer has stopped there is no change left to start or prevent. A color change
    // already under way isn't touched here; the next SetBonusAchieved finishes it.
    const auto timer = std::exchange(bonusFadeTimer, nullptr);
    if (!timer || timer->currentState() == KVNTimerBase::States::Stop)
        return;
    if (performCallback)
        timer->StopAndCallCompleteDelegate();
    else
        timer->Stop();
}

void VYKGoalsElements::AnimateGlowFX(
    const Ref<Image>& radialGlow, const Ref<Image>& starGlow, float length, float delay)
{
    // The shares are of the length, and fading starts after 0.32 of it. With a length of 0.5 the
    // radial glow grows for 0.33 seconds and fades from 0.16 to 0.32, while the star grows for 0.5
    // and fades from 0.16 to 0.49. Both have thus faded just before they stop growing.
    AnimateGlow(radialGlow, RADIAL_GLOW_START, RADIAL_GLOW_END, 0.66f, 0.32f, length, delay);
    AnimateGlow(starGlow, STAR_GLOW_START, STAR_GLOW_END, 1, 0.66f, length, delay);
}

/// It grows for one share of the length, and fades for another.
void VYKGoalsElements::AnimateGlow(
    const Ref<Image>& glow, Vector3 from, Vector3 to, float growth, float fading, float length, float delay)
{
    constexpr float FADE_DELAY = 0.32f;
    if (!glow)
        return;

    const auto growing = KVNScaleTweener::GetPooledTween(
        from, to, glow->object(), {.duration = growth * length, .delay = delay, .easing = TweenEasing::IOSEaseInOut});
    // Shown when the growth begins and not when the tween is started, so that nothing is seen
    // during the delay.
    growing->onTweenBegan.AddListener(
        [glow]
        {
            if (glow)
                glow->object().SetActive(true);
        });
    const auto hide = [glow]
    {
        if (glow)
            glow->object().SetActive(false);
    };
    const auto vanishing = KVNUIGraphicColorTweener::GetPooledTween(Color::white, Color(1, 1, 1, 0), glow,
        {.duration = fading * length,
            .delay = delay + FADE_DELAY * length,
            .easing = TweenEasing::IOSEaseInOut,
            .onComplete = hide});
    // The last fade left it transparent.
    glow->SetColor(Color::white);
    // A cancel finishes them in this order, so the hiding comes last.
    bonusGlowTweeners.insert(bonusGlowTweeners.end(), {growing, vanishing});
    growing->Start();
    vanishing->Start();
}

// ---- The buttons

void VYKGoalsElements::SetAllButtonsInteractable(bool interactable)
{
    SetDoneButtonInteractable(interactable);
    SetInfoButtonInteractable(interactable);
    SetViewButtonsInteractable(interactable);
    // Keeps the player from dragging the list while the buttons rest.
    if (goalScrollRect)
        goalScrollRect->vertical = interactable;
}

void VYKGoalsElements::SetInfoButtonInteractable(bool interactable)
{
    if (infoButton)
        infoButton->SetInteractable(interactable);
}

void VYKGoalsElements::SetViewButtonsInteractable(bool interactable)
{
    ForEachGoalView([&](VYKGoalView& row) { row.SetButtonsInteractable(interactable); });
}

void VYKGoalsElements::SetViewPlayButtonsInteractable(bool interactable)
{
    ForEachGoalView([&](VYKGoalView& row) { row.SetPlayButtonInteractable(interactable); });
}

void VYKGoalsElements::SetViewSkipButtonsInteractable(bool interactable)
{
    ForEachGoalView([&](VYKGoalView& row) { row.SetSkipButtonInteractable(interactable); });
}

// Reaches the rows of this layout alone and keeps no record of the choice, so each layout has to
// be told.
void VYKGoalsElements::SetPlayButtonsVisible(bool visible)
{
    ForEachGoalView([&](VYKGoalView& row) { row.SetPlayButtonVisible(visible); });
}

void VYKGoalsElements::SetSkipButtonsVisible(bool visible)
{
    ForEachGoalView([&](VYKGoalView& row) { row.SetSkipButtonVisible(visible); });
}
