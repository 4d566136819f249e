#pragma once

#include "core/save/KVNISaveable.h"

/// Announces the daily challenges, once, to a player who has updated the game and not found them yet.
class NimbrelDailyChallengeNewFeaturePrompt : public KVNISaveable
{
public:
    /// To whoever has begun with this version nothing is new. True for such a player.
    bool PreventNewUsersFromNewFeaturePrompt();
    bool AttemptToShow();
    static void Show();
    static void OnPlayNowPressed();
    static void HidePlayMenu();

    bool hasShown = false;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
};
