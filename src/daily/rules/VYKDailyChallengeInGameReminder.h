#pragma once

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// Reminds a player of today's board who opens the game before the day's notification has come. Once a day at most.
class VYKDailyChallengeInGameReminder : public KVNISaveable
{
public:
    bool AttemptToShow();
    bool ShouldShow() const;
    void Show();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    KVNDateTime lastDisplayedDate;
};
