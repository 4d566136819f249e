/*
 * Plays a block's clip for a state through a tween held in stateTween, and stops the former one
 * before each new request.
 */
#include "board/skins/NimbrelBlockSkinInterface.h"

#include "board/cats/NimbrelCatManager.h"

REGISTER_COMPONENT(NimbrelBlockSkinInterface);

void NimbrelBlockSkinInterface::StopAllAnimations()
{
    // The member is emptied before the tween is removed, and the completion is not called: whoever
    // waits for the end of a stopped animation hears nothing.
    if (const auto running = std::exchange(stateTween, nullptr))
        running->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    if (auto* animator = GetComponent<AnimationPlayer>())
        animator->Sample(nullptr, 0);
}

float NimbrelBlockSkinInterface::PlayAnimationForState(CatAnimationState state, bool loop, AnimationCallback onComplete)
{
    StopAllAnimations();
    const std::string name(NameOf(state));
    auto* animator = GetComponent<AnimationPlayer>();
    const auto manager = NimbrelCatManager::instance();
    const AnimationClipPtr clip = manager ? manager->GetBlockAnimationClipForState(state) : nullptr;
    // Without a clip or a player the caller hears of the end at once, before this method returns,
    // and gets a length of 0.
    if (!clip || !animator)
    {
        if (onComplete)
            onComplete(name);
        return 0;
    }

    // The skin lets go of its tween before onComplete runs. That callback may start the next
    // animation, whose new tween would otherwise be dropped here.
    const auto complete = [skin = Ref(this), onComplete = std::move(onComplete), name]
    {
        if (skin)
            skin->OnTweenerCompleted();
        if (onComplete)
            onComplete(name);
    };
    stateTween = KVNVessaAnimationTweener::GetPooledTween(
        animator, clip, {.onComplete = complete, .style = loop ? PlayStyle::Loop : PlayStyle::Once});
    stateTween->blockFrameRateLimiter = false;  // it may shake for as long as the player thinks
    stateTween->Start();
    return clip->length;
}
