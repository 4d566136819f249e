#pragma once

#include <filesystem>
#include <optional>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/save/KVNPrefbook.h"

/// Owns the store that everything is saved in. The application manager decides when.
///
/// The store is made when it is first wanted. Its folder is the one named then; another one named later doesn't count.
class KVNStorageManager : public KVNSingletonManagerBehaviour<KVNStorageManager>
{
public:
    /// Empty, so that a key is gone that nobody writes again.
    KVNPrefbook& GetAndResetStorageWriter(const std::filesystem::path& directory);
    KVNPrefbook& GetStorageWriter(const std::filesystem::path& directory) { return Prefbook(directory); }
    /// Brings the store to disk, which takes a moment longer than the call.
    void WriteStorageValues(const std::filesystem::path& directory) { Prefbook(directory).SavePrefs(); }

    /// Fresh from disk. Throws when the save can't be opened.
    KVNPrefbook& GetAndReloadStorageReader(const std::filesystem::path& directory);
    KVNPrefbook& GetStorageReader(const std::filesystem::path& directory) { return Prefbook(directory); }

    /// Whether the last attempt to write came to nothing. Cheap enough to be asked every frame.
    bool hasSaveFailed() const;

    /// Forgets the store. What is on disk stays.
    void ClearAndDeleteCurrPrefbook() { thePrefbook.reset(); }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    KVNPrefbook& Prefbook(const std::filesystem::path& directory);

    /// Stays when the store goes: it knows which of the saves on disk is the newest.
    std::shared_ptr<KVNSaveChain> saveChain;
    std::optional<KVNPrefbook> thePrefbook;
};
