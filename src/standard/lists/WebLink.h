#pragma once

#include "engine/Engine.h"
#include "engine/files/Settings.h"
#include "standard/lists/VYKListViewEntryModels.h"

/// Leaves the game for the address that stands in the settings under that name.
inline void OpenAddressOfSetting(const char* setting)
{
    Engine::instance().application().OpenAddress(Settings::Text(setting));
}

/// A row that does so.
inline std::shared_ptr<VYKListViewEntryModelLink> WebLink(std::string id, Phrase name, const char* setting)
{
    return std::make_shared<VYKListViewEntryModelLink>(
        std::move(id), std::move(name), [setting] { OpenAddressOfSetting(setting); });
}
