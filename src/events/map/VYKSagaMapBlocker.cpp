/*
 * Puts a barrier with a countdown on a level's node, and animates how it appears and breaks.
 * ConfigureBlocker() comes first: it keeps the callback and the full scale, and hides the barrier
 * until OnSegmentUpdated() gets a node. SetUnblockTime() then shows the countdown, UpdateTimer()
 * refreshes it and reports its end, and cancelling or breaking hides it.
 */
#include "events/map/VYKSagaMapBlocker.h"

#include "content/audio/Sounds.h"
#include "content/texts/KVNLocalization.h"
#include "engine/data/Fields.h"
#include "events/map/VYKSagaMapLevelNode.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSagaMapBlocker);

void VYKSagaMapBlocker::DeclareFields(FieldList& fields)
{
    fields.Need("timerText", &VYKSagaMapBlocker::timerText);
    fields.Need("timerObjectContainer", &VYKSagaMapBlocker::timerObjectContainer);
    fields.Add("blockerAnimation", &VYKSagaMapBlocker::blockerAnimation);
    fields.Add("blockerDisappearAnimationClip", &VYKSagaMapBlocker::blockerDisappearAnimationClip);
    fields.Add("blockAnimationEasing", &VYKSagaMapBlocker::blockAnimationEasing);
    fields.Add("blockAnimationDuration", &VYKSagaMapBlocker::blockAnimationDuration);
}

void VYKSagaMapBlocker::ConfigureBlocker(BlockerTimerEvent onBlockerTimerFinished)
{
    ResetBlocker();
    onBlockerTimerReachedZero = std::move(onBlockerTimerFinished);
    // PlayBlockAnimation() grows the barrier to this scale, so configuring it in the middle of
    // that tween would keep too small a size.
    blockerScale = object().localScale();
    object().SetActive(false);
}

void VYKSagaMapBlocker::ResetBlocker()
{
    // The start of the breaking clip shows the barrier whole, so sampling it at 0 undoes a break
    // that has been played.
    if (blockerAnimation && blockerDisappearAnimationClip)
        blockerAnimation->Sample(blockerDisappearAnimationClip, 0);
    CancelUnblockTimer();
}

void VYKSagaMapBlocker::SetUnblockTime(KVNDateTime nextUnblockTime)
{
    unblockTime = nextUnblockTime;
    // No computed value is below 0, so the next UpdateTimer() is sure to write the text.
    shownSeconds = -1;
    timerObjectContainer->SetActive(true);
}

void VYKSagaMapBlocker::CancelUnblockTimer()
{
    timerObjectContainer->SetActive(false);
}

void VYKSagaMapBlocker::UpdateTimer()
{
    if (!timerText->object().isActive())
        return;
    const KVNTicks left = unblockTime - KVNDateTime::Now();
    // Whole seconds, rounded down and never negative: 1.9 seconds show as 1. The last 0.4 show as
    // 0, though the callback waits until the time left is really used up.
    const int seconds = std::max(static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(left).count()), 0);
    // The text is made anew only when the second changes, not on every frame.
    if (std::exchange(shownSeconds, seconds) != seconds)
    {
        std::string text;
        KVNLocalization::AppendTimeStringHours(seconds, text);
        timerText->SetText(std::move(text));
    }
    if (left <= KVNTicks(0) && onBlockerTimerReachedZero)
        onBlockerTimerReachedZero();
}

void VYKSagaMapBlocker::OnSegmentUpdated(const VYKSagaMapLevelNode* node)
{
    object().SetActive(node != nullptr);
    if (!node)
        return;
    // The barrier becomes a sibling of the node and moves along with it. The parent is set before
    // the position, so that the position holds under the new parent.
    object().SetParent(*node->object().parent());
    object().SetPosition(node->object().position());
}

void VYKSagaMapBlocker::PlayUnblockAnimation(Callback onComplete)
{
    CancelUnblockTimer();
    PlaySound("sagaMapBlockerBreak");
    // The reference is tested only after onComplete has run, as that call may remove the barrier.
    const auto finish = [self = Ref(this), onComplete = std::move(onComplete)]
    {
        if (onComplete)
            onComplete();
        if (self)
            self->ResetBlocker();
    };
    // Without a player or a clip the end comes at once, so onComplete runs before this method
    // returns.
    if (blockerAnimation && blockerDisappearAnimationClip)
        KVNVessaAnimationTweener::GetPooledTween(
            blockerAnimation, blockerDisappearAnimationClip, {.onComplete = finish})
            ->Start();
    else
        finish();
}

void VYKSagaMapBlocker::PlayBlockAnimation(Callback onComplete)
{
    // Set at once, so that the barrier isn't seen at full size before the tween's first step.
    object().SetLocalScale(Vector3(0));
    KVNScaleTweener::GetPooledTween(Vector3(0), blockerScale, object(),
        {.duration = blockAnimationDuration, .easing = blockAnimationEasing, .onComplete = std::move(onComplete)})
        ->Start();
}
