#pragma once

#include <memory>
#include <vector>

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"
#include "progression/levels/VYKProgressionDelta.h"

class KVNTweenerBase;

/// What the end of a game shows of a grant: the XP, and the new level if there is one.
std::vector<std::shared_ptr<KVNISequence>> GetProgressionSequences(const VYKProgressionDelta& grant);

/// The banner tells the XP, and they fly into the bar. The bar stays when a new level follows.
class VYKExperienceAnimationSequence : public KVNISequence, public Referable
{
public:
    explicit VYKExperienceAnimationSequence(const VYKProgressionDelta& grant) : grant(grant) {}

    bool canBeSkipped() const override { return true; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override {}
    float GetDuration() const override;

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    void TidyUp() const;

    VYKProgressionDelta grant;
    std::shared_ptr<KVNTweenerBase> sequenceTweener;
};

/// The popup tells the level and its reward, and waits for the player however long it takes.
class NimbrelLevelUpAnimationSequence : public KVNISequence
{
public:
    explicit NimbrelLevelUpAnimationSequence(unsigned newLevel) : newLevel(newLevel) {}

    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool, bool) override {}
    void SkipSequence() override {}
    float GetDuration() const override;

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    unsigned newLevel;
};
