#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// Introduces the daily challenges to a player who has won a few games, once a week until one of them is won.
class VYKDailyChallengesIntroPrompter : public KVNISaveable, public Referable
{
public:
    enum class IntroAnalytic
    {
        Prompted,
        Play,
        Dismissed
    };

    static constexpr int NORMAL_GAMES_WON_REQ = 3, DAYS_BETWEEN_PROMPTS = 7;

    bool AttemptToShowDailyChallengeIntroPrompt(int numGamesWon);
    void ShowDailyChallengeIntroPrompt();
    /// A week from now.
    void SetNextShowDateTime();
    void PlayDailyChallenge();

    KVNEvent<IntroAnalytic> triggerAnalytic;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void OnPlayPressed();

    /// UTC
    KVNDateTime nextShowDateTime;
};
