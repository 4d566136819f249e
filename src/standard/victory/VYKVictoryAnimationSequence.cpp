#include "standard/victory/VYKVictoryAnimationSequence.h"

#include "presentation/tweens/KVNValueTweeners.h"
#include "standard/victory/VYKVictoryAnimation.h"

void VYKVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    ShowVictoryUI();
    const auto leave = [victoryUI = banner.victoryUI, onComplete = std::move(onComplete)]
    {
        victoryUI->object().SetActive(false);
        if (onComplete)
            onComplete();
    };
    if (banner.useReducedAnimMode)
        sequenceTweener = std::make_shared<KVNGenericTweener>(GetDuration(), leave);
    else
        sequenceTweener = KVNVessaAnimationTweener::GetPooledTween(
            banner.victoryUI->victoryAnimation(), banner.victoryUI->victoryAnimationClip(), {.onComplete = leave});
    sequenceTweener->Start();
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
    if (const auto running = std::exchange(sequenceTweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
    banner.victoryUI->object().SetActive(false);
}

float VYKVictoryAnimationSequence::GetDuration() const
{
    return banner.victoryUI->victoryAnimationClip()->length;
}
