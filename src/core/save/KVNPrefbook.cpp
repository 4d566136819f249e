/*
 * Tracks which object read or wrote which entries, so that a save can be put together even when an
 * object fails. After a load the objects read their keys and thereby claim them through
 * OnEntryRead; a save runs from BeginSave through SaveObject to SavePrefs, which hands the text to
 * the chain.
 */
#include "core/save/KVNPrefbook.h"

#include <utility>

#include "core/save/KVNISaveable.h"
#include "core/save/KVNSaveChain.h"
#include "core/save/KVNSaveKeys.h"
#include "core/save/KVNSaveText.h"
#include "engine/basics/Guard.h"

void KVNPrefbook::LoadPrefs()
{
    unclaimedEntries = _entries = saveChain->Load();
    entriesByOwner.clear();
    if (const std::filesystem::path& file = saveChain->loadedFile(); !file.empty())
        _entries.insert_or_assign(LAST_SAVE_FILE_KEY, file.string());
}

void KVNPrefbook::LoadObject(KVNISaveable& object)
{
    loadingObject = &object;
    const bool isLoaded = Guarded("LoadFailed : An object was not loaded", [&] { object.LoadMyData(*this); });
    loadingObject = nullptr;
    // The first failure sets the flag, so later ones put no further copy aside.
    if (!isLoaded && !std::exchange(hasKeptCopy, true))
        saveChain->KeepCopy(Serialize(_entries));
}

void KVNPrefbook::OnEntryRead(const Entries::value_type& entry) const
{
    unclaimedEntries.erase(entry.first);
    if (loadingObject)
        entriesByOwner[loadingObject].insert(entry);
}

void KVNPrefbook::BeginSave()
{
    _entries.clear();
    keepsFormerEntries = false;
}

void KVNPrefbook::SaveObject(KVNISaveable& object)
{
    // Writing into a store of its own keeps a half-finished object out of the common entries.
    KVNDictionaryStorage fresh;
    Entries& owned = entriesByOwner[&object];
    if (Guarded("SaveFailed : An object was not saved", [&] { object.SaveMyData(fresh); }))
    {
        owned = fresh.TakeEntries();
        for (const auto& [key, value] : owned)
            _entries.insert_or_assign(key, value);
    }
    else
        // It may have read what is another's, who has written it anew.
        _entries.insert(owned.begin(), owned.end());
}

void KVNPrefbook::SavePrefs()
{
    // A key written now is no longer unclaimed, or its old value could come back in a later save
    // that doesn't write it.
    std::erase_if(unclaimedEntries, [this](const auto& entry) { return _entries.contains(entry.first); });
    if (keepsFormerEntries)
    {
        // insert leaves existing keys alone, so what was written in this save wins over former
        // values.
        for (const auto& [owner, entries] : entriesByOwner)
            _entries.insert(entries.begin(), entries.end());
        _entries.insert(unclaimedEntries.begin(), unclaimedEntries.end());
    }
    saveChain->Save(Serialize(_entries, saveChain->TakeBuffer()));
}

void KVNPrefbook::DeleteAllFilesOnDisk()
{
    _entries.clear();
    entriesByOwner.clear();
    unclaimedEntries.clear();
    saveChain->DeleteAllFilesOnDisk();
}
