/*
 * Builds the store during creation, so prefbook() may be called only once DoCreate has run.
 */
#include "core/KVNStorageManager.h"

#include "core/KVNSaveChain.h"
#include "engine/Files.h"
#include "engine/Settings.h"

REGISTER_COMPONENT(KVNStorageManager);

void KVNStorageManager::DoCreate()
{
    KVNSingletonBehaviour::DoCreate();
    _prefbook.emplace(std::make_shared<KVNSaveChain>(DataFolder::Path(), Settings::Text("saveKey")));
}
