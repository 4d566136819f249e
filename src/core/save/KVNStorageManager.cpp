#include "core/save/KVNStorageManager.h"

#include "core/save/KVNSaveChain.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

REGISTER_COMPONENT(KVNStorageManager);

void KVNStorageManager::DoCreate()
{
    KVNSingletonBehaviour::DoCreate();
    _prefbook.emplace(std::make_shared<KVNSaveChain>(DataFolder::Path(), Settings::Text("saveKey")));
}
