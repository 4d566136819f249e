#pragma once

#include "daily/victory/VYKDailyChallengeVictoryAnimationSequence.h"

/// Shows the trophy that the won day has brought its month.
class VYKTrophyVictoryAnimationSequence : public VYKDailyChallengeVictoryAnimationSequence
{
public:
    VYKTrophyVictoryAnimationSequence(Ref<VYKDailyChallengeVictoryAnimation> victoryUI, KVNDateTime completedDate)
        : VYKDailyChallengeVictoryAnimationSequence(victoryUI, completedDate)
    {
    }

    void StartSequence(std::function<void()> onComplete) override;

private:
    void ShowTrophy();
};
