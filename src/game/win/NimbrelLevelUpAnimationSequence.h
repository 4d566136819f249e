#pragma once

#include "core/flow/KVNISequence.h"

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
