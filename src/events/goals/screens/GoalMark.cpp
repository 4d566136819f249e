/*
 * Switches a goal's mark between its two looks, at once or by tweens, and lets the checkmark pop.
 * The running tweens are kept in three members, one for the fade and two for the halves of the
 * pop. Before a new animation starts, Finish brings the old one of its kind to its end, so that
 * two tweens do not pull at the same object. Which look is on is not stored but read from the
 * scene, so the final states must be set when a fade ends.
 */
#include "events/goals/screens/GoalMark.h"

#include "engine/data/Fields.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"

namespace
{
constexpr float COMPLETE_FADE_DURATION = 0.33f;
constexpr float CHECKMARK_DELAY = 0.33f, CHECKMARK_GROWTH_DURATION = 0.16f, CHECKMARK_SHRINKING_DURATION = 0.16f;
constexpr Vector3 PLAIN_SCALE(1), POPPED_SCALE(1.5f);

void Finish(std::shared_ptr<KVNTweenerBase>& tweener, bool callOnComplete)
{
    // The member is emptied before the tween is removed, because a callback may start a new
    // animation and store its tween in the same place.
    if (const auto running = std::exchange(tweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, callOnComplete);
}

void SetActive(const Ref<SceneObject>& object, bool active)
{
    if (object)
        object->SetActive(active);
}

void SetActive(const Ref<CanvasGroup>& group, bool active)
{
    if (group)
        group->object().SetActive(active);
}
}  // namespace

void GoalMark::DeclareFields(FieldList& fields)
{
    fields.Add("incomplete", &GoalMark::incomplete);
    fields.Need("complete", &GoalMark::complete);
    fields.Add("checkmark", &GoalMark::checkmark);
}

bool GoalMark::IsChecked() const
{
    // The complete look is active during a fade in either direction, so the answer only holds once
    // the fade has ended.
    return complete && complete->object().isActiveSelf();
}

void GoalMark::SetChecked(bool achieved)
{
    Finish(fade, /*callOnComplete*/ true);
    SetActive(incomplete, !achieved);
    SetActive(complete, achieved);
    if (complete)
        complete->SetAlpha(achieved ? 1 : 0);
}

void GoalMark::FadeTo(bool achieved, float seconds, std::function<void()> onComplete)
{
    // Must come before IsChecked below, which would otherwise see a half-finished fade.
    Finish(fade, /*callOnComplete*/ true);
    if (!complete || IsChecked() == achieved)
    {
        if (onComplete)
            onComplete();
        return;
    }
    // Both looks stay on during the fade, as only the complete one changes its alpha. The callback
    // then hides the one that lost.
    SetActive(incomplete, true);
    SetActive(complete, true);
    // Holds copies of the references and not the mark itself, so it does not depend on the mark's
    // lifetime.
    const auto settle = [incomplete = incomplete, complete = complete, achieved, onComplete = std::move(onComplete)]
    {
        SetActive(incomplete, !achieved);
        SetActive(complete, achieved);
        if (onComplete)
            onComplete();
    };
    // Towards achieved the alpha runs from 0 to 1, and back from 1 to 0.
    const float start = achieved ? 0 : 1;
    fade = KVNCanvasGroupAlphaTweener::GetPooledTween(
        start, 1 - start, complete, {.duration = seconds, .easing = TweenEasing::IOSEaseInOut, .onComplete = settle});
    fade->Start();
}

void GoalMark::AnimateCompletion(std::function<void()> onPopped, std::function<void()> onComplete)
{
    Finish(fade, /*callOnComplete*/ true);
    SetActive(complete, true);
    fade = KVNCanvasGroupAlphaTweener::GetPooledTween(0, 1, complete,
        {.duration = COMPLETE_FADE_DURATION,
            .onComplete = [incomplete = incomplete] { SetActive(incomplete, false); }});
    fade->Start();
    // The delay equals the length of the fade, so the pop begins at 0.33 s, is largest at 0.49 s
    // and ends at 0.65 s.
    PopCheckmark(CHECKMARK_DELAY, std::move(onPopped), std::move(onComplete));
}

void GoalMark::PopCheckmark(float delay, std::function<void()> onPopped, std::function<void()> onComplete)
{
    Finish(growth, /*callOnComplete*/ false);
    Finish(shrinking, /*callOnComplete*/ true);
    growth = KVNScaleTweener::GetPooledTween(PLAIN_SCALE, POPPED_SCALE, checkmark,
        {.duration = CHECKMARK_GROWTH_DURATION, .delay = delay, .onComplete = std::move(onPopped)});
    // Both halves start together and the delay puts them in order: this one waits until the growth
    // is over.
    shrinking = KVNScaleTweener::GetPooledTween(POPPED_SCALE, PLAIN_SCALE, checkmark,
        {.duration = CHECKMARK_SHRINKING_DURATION,
            .delay = delay + CHECKMARK_GROWTH_DURATION,
            .onComplete = std::move(onComplete)});
    growth->Start();
    shrinking->Start();
}

void GoalMark::FinishAnimation(bool performCallback)
{
    // Its callback runs whatever the caller asked for, because that is what hides the look no
    // longer wanted.
    Finish(fade, /*callOnComplete*/ true);
    Finish(growth, /*callOnComplete*/ false);
    // Has to be the last of the two halves: growth ends at 1.5 and this at 1, so the checkmark is
    // left at its plain size.
    Finish(shrinking, performCallback);
}
