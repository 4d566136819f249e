/*
 * Shows the victory banner while a tween runs for the length of its clip, then hides it and calls
 * back. Starting stores the callback, fills in the banner and starts the tween, whose end leads to
 * OnAnimationComplete. Cancelling is the other way out: it hides the banner too, but drops the
 * callback.
 */
#include "standard/victory/VYKVictoryAnimationSequence.h"

#include "presentation/tweens/KVNValueTweeners.h"
#include "standard/victory/VYKVictoryAnimation.h"

void VYKVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    onSequenceComplete = std::move(onComplete);
    ShowVictoryUI();
    StartAnimation();
}

void VYKVictoryAnimationSequence::StartAnimation()
{
    // Both modes share this ending, and the plain tween gets the clip's length, so a banner that
    // stands still lasts as long as a moving one.
    const auto finish = WhileAlive(this, [this] { OnAnimationComplete(); });
    if (banner.useReducedAnimMode)
        sequenceTweener = std::make_shared<KVNGenericTweener>(GetDuration(), finish);
    else
        sequenceTweener = KVNVessaAnimationTweener::GetPooledTween(
            banner.victoryUI->victoryAnimation(), banner.victoryUI->victoryAnimationClip(), {.onComplete = finish});
    sequenceTweener->Start();
}

void VYKVictoryAnimationSequence::OnAnimationComplete()
{
    banner.victoryUI->object().SetActive(false);
    // The member is emptied before the call, so a callback that starts this sequence again doesn't
    // lose the new one it stores.
    if (const auto onComplete = std::exchange(onSequenceComplete, nullptr))
        onComplete();
}

void VYKVictoryAnimationSequence::ShowVictoryUI()
{
    using enum VYKVictoryAnimation::VictoryColor;
    VYKVictoryAnimation& ui = *banner.victoryUI;
    ui.object().SetActive(true);
    const VYKVictoryAnimation::VictoryColor color = banner.gotNewRecord ? Blue : Golden;
    ui.SetHeaderText(banner.headerText, color, banner.standardFontSize.largest, banner.standardFontSize.smallest);
    ui.SetSubheaderText(banner.subheaderText, color, banner.smallFontSize.largest, banner.smallFontSize.smallest);
    if (banner.useReducedAnimMode)
        ui.ShowForReducedAnimations();
    else
        ui.ShowForFullAnimations();
}

void VYKVictoryAnimationSequence::CancelSequence(bool /*performCallback*/, bool /*immediate*/)
{
    // The tween must not report its end here, or OnAnimationComplete would call back after a
    // cancel.
    if (const auto running = std::exchange(sequenceTweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
    onSequenceComplete = nullptr;
    banner.victoryUI->object().SetActive(false);
}

float VYKVictoryAnimationSequence::GetDuration() const
{
    return banner.victoryUI->victoryAnimationClip()->length;
}
