#include "core/save/KVNPrefbook.h"

#include <utility>

#include "core/save/KVNSaveChain.h"
#include "core/save/KVNSaveText.h"

void KVNPrefbook::BeginSave()
{
    previousEntries = std::exchange(_entries, {});
}

void KVNPrefbook::KeepPreviousEntries()
{
    _entries.merge(previousEntries);
}

void KVNPrefbook::SavePrefs()
{
    previousEntries.clear();
    saveChain->Save(Serialize(_entries));
}

bool KVNPrefbook::hasSaveFailed() const
{
    return saveChain->hasFailed();
}

void KVNPrefbook::LoadPrefs()
{
    _entries = saveChain->Load();
}

void KVNPrefbook::DeleteAllFilesOnDisk()
{
    saveChain->DeleteAllFilesOnDisk();
}
