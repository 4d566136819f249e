#pragma once

#include <filesystem>

/// A data folder for robots: nobody's progress changes, and two programs that run side by side don't meet. It is gone
/// when this goes.
class ScratchDataFolder
{
public:
    explicit ScratchDataFolder(const std::filesystem::path& parent = std::filesystem::temp_directory_path());
    ScratchDataFolder(const ScratchDataFolder&) = delete;
    ~ScratchDataFolder();

    /// As if the game had just been installed.
    void Empty() const;

private:
    std::filesystem::path folder;
};
