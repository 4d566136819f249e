/*
 * Fades a graphic between clear and an end colour. Dim and Clear both go through Show, which sets
 * the colour at once or starts a tween. Either way SetColor has the last word: it drops the
 * running tween and enables the graphic only if there is something to see. The `fade` field is
 * therefore set only while a tween is under way.
 */
#include "presentation/screens/KVNBackgroundDimmer.h"

#include <utility>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNColorTweeners.h"

REGISTER_COMPONENT(KVNBackgroundDimmer);

void KVNBackgroundDimmer::DeclareFields(FieldList& fields)
{
    fields.Add("target", &KVNBackgroundDimmer::target);
    fields.Add("endColor", &KVNBackgroundDimmer::endColor);
    fields.Add("tweenDuration", &KVNBackgroundDimmer::tweenDuration);
    fields.Add("tweenEasingTypeIn", &KVNBackgroundDimmer::tweenEasingTypeIn);
    fields.Add("tweenEasingTypeOut", &KVNBackgroundDimmer::tweenEasingTypeOut);
}

void KVNBackgroundDimmer::DoCreate()
{
    if (!target)
        target = GetComponent<Graphic>();
    SetColor(Color::clear);
    // Larger than the canvas, so that no edge shows while the screen turns.
    target->object().SetLocalScale({2, 2, 1});
}

void KVNBackgroundDimmer::DoDisable()
{
    // Jumps to where the fade was going, so the dimmer is not left half dark.
    if (fade)
        SetColor(fade->to);
}

void KVNBackgroundDimmer::DoPointerClick(const PointerEvent&)
{
    // It may put another in its place, or none.
    if (const auto clicked = onClicked)
        clicked(*this);
}

float KVNBackgroundDimmer::darkness() const
{
    // A disabled graphic draws nothing, whatever alpha its colour has.
    return target->isEnabled() ? target->color().a : 0;
}

void KVNBackgroundDimmer::Dim(bool instant, Callback onComplete)
{
    // If the colour is set at once, `onComplete` has already run when the listeners below hear of
    // the start.
    Show(GetEndColor(), instant, tweenEasingTypeIn, std::move(onComplete));
    onDimTweenStarted.Trigger(instant);
}

void KVNBackgroundDimmer::Clear(bool instant, Callback onComplete)
{
    Show(Color::clear, instant, tweenEasingTypeOut, std::move(onComplete));
    onClearTweenStarted.Trigger(instant);
}

void KVNBackgroundDimmer::SetOnTweenCompleteCallback(Callback callback)
{
    // Joins the fade that is under way. With none, the callback is dropped without being called.
    if (fade && callback)
        fade->onTweenCompleted.AddListener(std::move(callback));
}

void KVNBackgroundDimmer::SetOnDimTweenStartedCallback(std::function<void(bool)> callback)
{
    onDimTweenStarted.AddListener(std::move(callback));
}

void KVNBackgroundDimmer::SetOnClearTweenStartedCallback(std::function<void(bool)> callback)
{
    onClearTweenStarted.AddListener(std::move(callback));
}

void KVNBackgroundDimmer::Show(Color color, bool instant, TweenEasing easing, Callback onComplete)
{
    // While it clears, fingers reach what they see.
    target->receivesPointer = color.a > 0;
    // The colour may match while a fade is still in its delay: Clear right after Dim finds the
    // graphic still clear, so SetColor ends that fade and the callback comes at once.
    if (instant || target->color() == color)
    {
        SetColor(color);
        if (onComplete)
            onComplete();
        return;
    }

    // A fade that takes over from another one has waited already.
    const float delay = fade ? 0 : 0.1f;
    // Stops the old fade at the colour it has reached. This empties `fade`, so the delay had to be
    // chosen before.
    SetColor(target->color());
    // Must follow SetColor, which disables a graphic that is still clear and would leave the fade
    // unseen.
    target->SetEnabled(true);
    fade = KVNUIGraphicColorTweener::GetPooledTween(
        target->color(), color, target, {.duration = tweenDuration, .delay = delay, .easing = easing});
    fade->SetOnTweenCompleted(
        [dimmer = Ref(this), color, onComplete = std::move(onComplete)]
        {
            // Empties `fade` and disables a cleared graphic before `onComplete` runs, so a new
            // fade started there is not stopped by this one. The check covers a dimmer that is
            // gone by then.
            if (dimmer)
                dimmer->SetColor(color);
            if (onComplete)
                onComplete();
        });
    fade->Start();
}

void KVNBackgroundDimmer::SetColor(Color color)
{
    // Whoever waited for the interrupted fade is not told.
    if (fade)
        std::exchange(fade, nullptr)->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    target->SetColor(color);
    target->SetEnabled(color.a > 0);
}

void KVNBackgroundDimmer::SetupSafeAreaDim()
{
    SetCustomEndColor(Color::black);
    tweenDuration = 0.35f;
    tweenEasingTypeIn = TweenEasing::CubeIn;
    tweenEasingTypeOut = TweenEasing::CubeOut;
}

void KVNBackgroundDimmer::ResetToDefaultDarkening()
{
    // Sets the timing back; the end colour is not touched here.
    tweenDuration = DEFAULT_DURATION;
    tweenEasingTypeIn = tweenEasingTypeOut = TweenEasing::IOSEaseOut;
}
