#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// Tells of a newer version in the store: once a day, until the player has fetched it or said "later" three times.
class VYKUpdateAppPrompt : public KVNISaveable, public Referable
{
public:
    /// Answers whether it was due.
    bool AttemptToShow();
    bool ShouldShow();
    void Show();
    /// Version codes: of this program, and of the one in the store, as the remote configuration has it.
    static int GetCurrentVersion();
    static int GetUpdateVersion();

    KVNEvent<> onPromptShown, onPromptAccepted;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void PutOff();
    void Accept();

    /// The version code that was offered last.
    int currentUpdatePromptVersion = 0;
    int timesPrompted = 0;
    KVNDateTime scheduledTime;
};
