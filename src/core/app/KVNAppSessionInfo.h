#pragma once

#include <functional>
#include <string>

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// What is known of this installation: since when, which versions, how many days it was played.
struct KVNAppSessionInfo : KVNISaveable
{
    /// Only in the run that found no save.
    bool isFreshInstall = false;
    KVNDateTime freshInstallDateTime;
    KVNDateTime currVersionInstallDateTime;
    /// When this run began, and when the one before did.
    KVNDateTime gameBootDateTime;
    KVNDateTime gameLastRanDateTime;

    /// The version that saved last, and the first one that is known.
    std::string lastAppVersionRan;
    std::string oldestAppVersionRan;
    /// Whether the player has seen an update.
    bool isExistingUser = false;

    /// Calendar days on which this version was started.
    int realDaysPlayedSinceLastUpdate = 0;
    KVNDateTime lastRealDayPlayed;

    // Called while loading, if they are set.
    std::function<void()> onFreshInstall, onNewVersion;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void BeginFreshInstall();
    void BeginNewVersion();
    void CountToday();
};
