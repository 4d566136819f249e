/*
 * Plays one of two clips when the toggle shows its value, and keeps the tween so that the next
 * change can replace it.
 */
#include "presentation/controls/AnimatedToggle.h"

#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(AnimatedToggle);

void AnimatedToggle::DeclareFields(FieldList& fields)
{
    Toggle::DeclareFields(fields);
    fields.Need("player", &AnimatedToggle::player);
    fields.Need("onClip", &AnimatedToggle::onClip);
    fields.Need("offClip", &AnimatedToggle::offClip);
}

void AnimatedToggle::ShowValue(bool instant)
{
    Toggle::ShowValue(instant);
    // The earlier clip is dropped where it stands, so that two don't pull at the same player.
    if (motion)
        motion->Remove(/*tweenValueToEnd*/ false);
    motion = KVNVessaAnimationTweener::GetPooledTween(player, isOn() ? onClip : offClip);
    // Position 1 is the clip's end.
    if (instant)
        motion->SampleTween(1, /*isFinished*/ true);
    else
        motion->Start();
}
