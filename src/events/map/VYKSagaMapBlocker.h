#pragma once

#include "core/time/KVNDateTime.h"
#include "engine/motion/AnimationPlayer.h"
#include "engine/text/Label.h"
#include "events/data/VYKSagaMapBlockerTheme.h"
#include "presentation/tweens/TweenEasing.h"

class VYKSagaMapLevelNode;

/// The barrier before a level. It tells how long it still stands, and breaks.
class VYKSagaMapBlocker : public Component
{
public:
    using BlockerTimerEvent = std::function<void()>;
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    void ConfigureBlocker(BlockerTimerEvent onBlockerTimerFinished);
    /// Whole again, and without a countdown.
    void ResetBlocker();
    /// A game's blocker knows what its themes tell.
    virtual void UpdateBlockerTheme(const VYKSagaMapBlockerTheme& /*theme*/) {}

    void SetUnblockTime(KVNDateTime nextUnblockTime);
    void CancelUnblockTimer();
    /// Every frame. Says that its time has come until it is told what follows.
    void UpdateTimer();

    /// Null while the level isn't on the strip.
    void SetBlockedNode(const VYKSagaMapLevelNode* node) { OnSegmentUpdated(node); }
    void OnSegmentUpdated(const VYKSagaMapLevelNode* node);

    void PlayUnblockAnimation(Callback onComplete);
    void PlayBlockAnimation(Callback onComplete);

private:
    Ref<Label> timerText;
    /// Seen only while it counts down.
    Ref<SceneObject> timerObjectContainer;
    Ref<AnimationPlayer> blockerAnimation;
    AnimationClipPtr blockerDisappearAnimationClip;
    TweenEasing blockAnimationEasing = TweenEasing::Linear;
    float blockAnimationDuration = 0.5f;
    BlockerTimerEvent onBlockerTimerReachedZero;
    KVNDateTime unblockTime;
    int shownSeconds = -1;
    Vector3 blockerScale{0};
};
