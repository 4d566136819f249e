#pragma once

#include "core/flow/KVNISequence.h"

/// The popup tells the level and its reward, and waits for the player however long it takes.
class NimbrelLevelUpAnimationSequence : public KVNISequence
{
public:
    explicit NimbrelLevelUpAnimationSequence(unsigned newLevel) : newLevel(newLevel) {}

    void StartSequence(std::function<void()> onComplete) override;
    float GetDuration() const override;

private:
    unsigned newLevel;
};
