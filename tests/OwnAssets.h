#pragma once

#include <fstream>

#include "engine/files/Assets.h"
#include "engine/files/Files.h"

/// A folder for the assets that a test writes.
struct WrittenAssets
{
    const std::filesystem::path folder = DataFolder::Path() / "assets";

    WrittenAssets()
    {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
    }
    WrittenAssets(const WrittenAssets&) = delete;

    void Write(const std::string& path, const std::string& content) const
    {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << content;
    }
};

/// An assets folder that holds only what the test writes. The game's own is back when this goes.
struct OwnAssets : WrittenAssets
{
    const std::filesystem::path original = Assets::Folder();

    OwnAssets() { Assets::SetFolder(folder); }
    ~OwnAssets() { Assets::SetFolder(original); }
};

/// The game's assets, but for the files that the test writes or changes.
struct ChangedAssets : WrittenAssets
{
    ChangedAssets() { Assets::SetOverlay(folder); }
    ~ChangedAssets() { Assets::SetOverlay({}); }

    /// At the first place where the file has it.
    void Change(const std::string& path, std::string_view former, std::string_view other) const
    {
        std::string content = Assets::Read(path);
        Write(path, content.replace(content.find(former), former.size(), other));
    }
};
