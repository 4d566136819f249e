#pragma once

#include <memory>

#include "core/flow/KVNISequence.h"
#include "progression/levels/VYKProgressionDelta.h"
#include "progression/steps/VYKExperienceAnimation.h"
#include "standard/victory/VYKVictoryAnimationSequence.h"

/// The banner tells the XP, and they fly into the bar. The bar stays when a new level follows.
class VYKExperienceAnimationSequence : public KVNISequence, public Referable
{
public:
    using ClipType = VYKExperienceAnimation::ClipType;

    VYKExperienceAnimationSequence(const VYKProgressionDelta& grant, ClipType clipType,
        bool shouldHideProgressionUIAtEnd, VYKGameWonExpResult result);
    /// Also a step that never played takes its grant off the queue.
    ~VYKExperienceAnimationSequence() override { ConsumeGrant(); }

    bool canBeSkipped() const override { return true; }
    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    float GetDuration() const override;

private:
    void TidyUp();
    void ConsumeGrant();

    VYKProgressionDelta grant;
    ClipType clipType;
    bool shouldHideProgressionUIAtEnd;
    VYKGameWonExpResult result;
    VYKVictoryAnimationSequence::FontSizes standardFontSize = VYKVictoryAnimationSequence::Banner().standardFontSize;
    std::shared_ptr<KVNTweenerBase> sequenceTweener;
    bool isStopping = false;
};
