#pragma once

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// How many full-screen ads the player has seen, and when the last one.
class KVNAdCounts : public KVNISaveable
{
public:
    /// Of whatever kind.
    void CountAd();
    void CountInterstitial();
    /// An interstitial or video that is no house ad.
    void CountPaidAd();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    unsigned inSession = 0, today = 0;
    int lifetime = 0, interstitialsLifetime = 0, paidLifetime = 0;
    unsigned gamesSinceLastAd = 0;
    KVNDateTime lastDay;
    /// UTC
    KVNDateTime lastTime;

private:
    void CheckIfDateRolledOver();

    bool isPaidMigrationComplete = false;
};
