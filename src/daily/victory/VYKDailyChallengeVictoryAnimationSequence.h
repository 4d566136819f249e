#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/flow/KVNISequence.h"
#include "core/time/KVNDateTime.h"
#include "engine/scene/Ref.h"

class KVNTweenerBase;
class VYKDailyChallengeVictoryAnimation;

/// A step after a daily win that plays on the daily banner. The player can't skip it, so it must never get stuck: when
/// one of its stages fails, it ends at once and the queue goes on.
class VYKDailyChallengeVictoryAnimationSequence : public KVNISequence, public Referable
{
public:
    static constexpr std::string_view CLIP_FULL_ANIM = "Anim_Victory", CLIP_HALF_A_ANIM = "Anim_Victory_A",
                                      CLIP_HALF_B_ANIM = "Anim_Victory_B",
                                      CLIP_FULL_GOLD_TROPHY_ANIM = "Anim_Victory_GoldTrophy";

    void StartSequence(std::function<void()> onComplete) override;
    /// Never calls back.
    void CancelSequence(bool performCallback, bool immediate) override;
    float GetDuration() const override;

protected:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;
    using Stage = std::function<void()>;

    VYKDailyChallengeVictoryAnimationSequence(
        Ref<VYKDailyChallengeVictoryAnimation> victoryUI, KVNDateTime completedDate)
        : victoryUI(victoryUI), completedDate(completedDate)
    {
    }

    /// When the banner's clip is over.
    virtual void OnAnimationComplete() { Finish(); }

    /// Keeps the queue's callback and runs the first stage.
    void Begin(std::function<void()> onComplete, const Stage& firstStage);
    /// Nothing happens when the step is over; one that throws ends it.
    void RunStage(const Stage& stage);
    /// The same as a callback.
    std::function<void()> Later(Stage stage);
    /// Starts them together. The one that takes longest leads to the next stage, if there is one.
    void Play(const std::vector<TweenerPtr>& tweeners, Stage nextStage = {});
    /// Shows the banner with its icon in the middle, and plays that clip up to `OnAnimationComplete`.
    void ShowBanner(std::string_view clipName);
    /// Not started.
    TweenerPtr CreateBannerTweener(std::string_view clipName, float delay = 0) const;
    /// Hides everything and calls back, once.
    void Finish();

    Ref<VYKDailyChallengeVictoryAnimation> victoryUI;
    KVNDateTime completedDate;
    /// All that may still be running.
    std::vector<TweenerPtr> sequenceTweeners;

private:
    std::function<void()> onSequenceComplete;
    bool isPlaying = false;
};
