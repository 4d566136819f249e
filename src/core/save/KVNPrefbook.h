#pragma once

#include <memory>

#include "core/save/KVNDictionaryStorage.h"

class KVNSaveChain;

/// The game's one store that outlives the program. Everybody writes and reads keys; the whole is saved and loaded at
/// once.
class KVNPrefbook : public KVNDictionaryStorage
{
public:
    explicit KVNPrefbook(std::shared_ptr<KVNSaveChain> saveChain) : saveChain(std::move(saveChain)) {}

    /// Empties the store, so that only what is written from now on is saved.
    void BeginSave();
    /// For when somebody failed to write: what the last save held stays, unless it was written anew.
    void KeepPreviousEntries();
    /// Returns at once; the file worker does the writing.
    void SavePrefs();
    /// Whether the last attempt to write came to nothing.
    bool hasSaveFailed() const;
    void LoadPrefs();
    void DeleteAllFilesOnDisk();

private:
    std::shared_ptr<KVNSaveChain> saveChain;
    Entries previousEntries;
};
