/*
 * Plays a step as a chain of stages: each starts tweeners, and the one that ends last leads to the
 * next stage. `Begin` opens the chain, `RunStage` is the gate that later stages pass through, and
 * `Finish` or `CancelSequence` closes it. `isPlaying` decides whether a stage may still run.
 */
#include "daily/victory/VYKDailyChallengeVictoryAnimationSequence.h"

#include "daily/victory/VYKDailyChallengeVictoryAnimation.h"
#include "presentation/tweens/KVNValueTweeners.h"

void VYKDailyChallengeVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    Begin(std::move(onComplete), [this] { ShowBanner(CLIP_FULL_ANIM); });
}

void VYKDailyChallengeVictoryAnimationSequence::Begin(std::function<void()> onComplete, const Stage& firstStage)
{
    onSequenceComplete = std::move(onComplete);
    // Must be set before the first stage, which `RunStage` would otherwise skip.
    isPlaying = true;
    RunStage(firstStage);
}

void VYKDailyChallengeVictoryAnimationSequence::RunStage(const Stage& stage)
{
    // A stage may be the end of us: the queue lets go of a step that has called back.
    const Ref self(this);
    if (isPlaying && !Guarded("The daily challenge's victory", stage) && self)
        Finish();
}

std::function<void()> VYKDailyChallengeVictoryAnimationSequence::Later(Stage stage)
{
    // Whether the step is still playing is asked when the callback fires, not when it is made, so
    // a late one does nothing after a cancel.
    return WhileAlive(this, [this, stage = std::move(stage)] { RunStage(stage); });
}

void VYKDailyChallengeVictoryAnimationSequence::Play(const std::vector<TweenerPtr>& tweeners, Stage nextStage)
{
    // Finished tweeners are dropped here, so the list doesn't grow from stage to stage.
    std::erase_if(sequenceTweeners, [](const TweenerPtr& tweener) { return tweener->tweenCompleted(); });
    const auto end = [](const TweenerPtr& tweener) { return tweener->delay + tweener->duration; };
    // The delay counts too: a delay of 0.5 with a duration of 0.3 ends at 0.8 and beats 0.6
    // without delay. With a next stage, `tweeners` must not be empty. The listener is added before
    // the start, so even an instant end is heard.
    if (nextStage)
        std::ranges::max(tweeners, {}, end)->onTweenCompleted.AddListener(Later(std::move(nextStage)));
    for (const TweenerPtr& tweener : tweeners)
        sequenceTweeners.emplace_back(tweener)->Start();
}

void VYKDailyChallengeVictoryAnimationSequence::ShowBanner(std::string_view clipName)
{
    SceneObject& icon = *victoryUI->iconRoot;
    icon.SetActive(true);
    icon.SetLocalScale(Vector3(1));
    icon.SetLocalPosition(Vector3(0));
    // The step before may have left the icon in the last pose of one of its clips.
    if (victoryUI->iconAnimation())
        victoryUI->iconAnimation()->Sample(nullptr, 0);

    Play({CreateBannerTweener(clipName)}, [this] { OnAnimationComplete(); });
    victoryUI->object().SetAsLastSibling();
    victoryUI->object().SetActive(true);
}

auto VYKDailyChallengeVictoryAnimationSequence::CreateBannerTweener(std::string_view clipName, float delay) const
    -> TweenerPtr
{
    return KVNVessaAnimationTweener::GetPooledTween(
        victoryUI->victoryAnimation(), victoryUI->GetClip(clipName), {.delay = delay});
}

void VYKDailyChallengeVictoryAnimationSequence::Finish()
{
    // Taken out first because `CancelSequence` clears it; this also keeps a second `Finish` from
    // calling back again. The call comes last, since it may destroy this step.
    const auto callback = std::exchange(onSequenceComplete, nullptr);
    Guarded("Hiding the daily challenge's victory",
        [this] { CancelSequence(/*performCallback*/ false, /*immediate*/ true); });
    if (callback)
        callback();
}

void VYKDailyChallengeVictoryAnimationSequence::CancelSequence(bool /*performCallback*/, bool /*immediate*/)
{
    isPlaying = false;
    onSequenceComplete = nullptr;
    // Removed without completing, so that no tweener leads on to another stage.
    for (const TweenerPtr& tweener : std::exchange(sequenceTweeners, {}))
        tweener->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    if (!victoryUI)
        return;
    victoryUI->object().SetActive(false);
    victoryUI->UnloadResources();
}

float VYKDailyChallengeVictoryAnimationSequence::GetDuration() const
{
    // This measures the banner's default clip, whichever clip the step really plays.
    const AnimationClipPtr& clip = victoryUI->victoryAnimation()->defaultClip;
    return clip ? clip->length : 0;
}
