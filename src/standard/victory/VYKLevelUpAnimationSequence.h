#pragma once

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"

/// The popup tells the level and its reward, and waits for the player however long it takes. Who has never said in
/// which of its two forms a title shall be is asked then.
class VYKLevelUpAnimationSequence : public KVNISequence, public Referable
{
public:
    explicit VYKLevelUpAnimationSequence(unsigned newLevel) : newLevel(newLevel) {}

    void StartSequence(std::function<void()> onComplete) override;
    float GetDuration() const override;

private:
    void HandleLevelUpDonePressed();
    void OnAnimationComplete();

    unsigned newLevel;
    std::function<void()> onSequenceComplete;
};
