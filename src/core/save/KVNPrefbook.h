#pragma once

#include <memory>

#include "core/save/KVNDictionaryStorage.h"

class KVNSaveChain;

/// The game's one store that outlives the program. Everybody writes and reads keys; the whole is saved and loaded at
/// once.
///
/// It remembers which entries are whose, so that an object that fails costs neither itself nor others anything.
class KVNPrefbook : public KVNDictionaryStorage
{
public:
    explicit KVNPrefbook(std::shared_ptr<KVNSaveChain> saveChain) : saveChain(std::move(saveChain)) {}

    /// Throws when the save can't be opened.
    void LoadPrefs();
    /// When the object throws, it goes on with what it has, and a copy of the save is put aside for good.
    void LoadObject(KVNISaveable& object);

    /// Empties the store: only what is written from now on is saved.
    void BeginSave();
    /// When the object throws, those entries are saved that it wrote or read before.
    void SaveObject(KVNISaveable& object);
    /// For objects that this save can't ask: beside what others write, all stays that was loaded or saved before.
    void KeepFormerEntries() { keepsFormerEntries = true; }
    /// Returns at once; the file worker does the writing.
    void SavePrefs();

    /// Also forgets what was in them, so that no later save brings it back.
    void DeleteAllFilesOnDisk();

private:
    void OnEntryRead(const Entries::value_type& entry) const override;

    std::shared_ptr<KVNSaveChain> saveChain;
    // Asking for a key claims it.
    mutable std::map<const KVNISaveable*, Entries> entriesByOwner;
    mutable Entries unclaimedEntries;
    bool keepsFormerEntries = false;
    const KVNISaveable* loadingObject = nullptr;
    bool hasKeptCopy = false;
};
