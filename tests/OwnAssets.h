#pragma once

#include <fstream>

#include "engine/files/Assets.h"
#include "engine/files/Files.h"

/// An assets folder that holds only what the test writes. The game's own is back when this goes.
struct OwnAssets
{
    const std::filesystem::path original = Assets::Folder(), folder = DataFolder::Path() / "assets";

    OwnAssets()
    {
        std::filesystem::create_directory(folder);
        Assets::SetFolder(folder);
    }
    OwnAssets(const OwnAssets&) = delete;
    ~OwnAssets() { Assets::SetFolder(original); }

    void Write(const std::string& path, const std::string& content) const
    {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << content;
    }
};
