/*
 * Makes the save chain and the store on first use and then hands out that same store, emptied for
 * a new save or freshly loaded on request.
 */
#include "core/save/KVNStorageManager.h"

#include "core/save/KVNSaveChain.h"
#include "engine/files/Settings.h"

REGISTER_COMPONENT(KVNStorageManager);

KVNPrefbook& KVNStorageManager::Prefbook(const std::filesystem::path& directory)
{
    // Tested apart from the store, so a forgotten store is made anew on the same chain.
    if (!saveChain)
        saveChain = std::make_shared<KVNSaveChain>(directory, Settings::Text("saveKey"));
    if (!thePrefbook)
        thePrefbook.emplace(saveChain);
    return *thePrefbook;
}

bool KVNStorageManager::hasSaveFailed() const
{
    // Without a chain nothing was written, so nothing has failed.
    return saveChain && saveChain->hasFailed();
}

KVNPrefbook& KVNStorageManager::GetAndResetStorageWriter(const std::filesystem::path& directory)
{
    KVNPrefbook& store = Prefbook(directory);
    store.BeginSave();
    return store;
}

KVNPrefbook& KVNStorageManager::GetAndReloadStorageReader(const std::filesystem::path& directory)
{
    KVNPrefbook& store = Prefbook(directory);
    store.LoadPrefs();
    return store;
}
