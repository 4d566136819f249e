#pragma once

#include <filesystem>
#include <optional>
#include <vector>

/// Where a save may lie: two files in a folder, which are written in turn, or an entry of the preferences.
namespace KVNSaveFiles
{
std::filesystem::path GetFilePathA(const std::filesystem::path& directory);
std::filesystem::path GetFilePathB(const std::filesystem::path& directory);
/// The other one of the two.
std::filesystem::path GetAlternateFilePath(const std::filesystem::path& file);

/// As the preferences have it.
std::optional<std::filesystem::path> GetLastFileSavedPath();
/// Every place in which a save has ever been written on a phone: the one written last, then those in the folder and in
/// others.
std::vector<std::filesystem::path> GetPossibleFilePaths(const std::filesystem::path& directory, bool checkFileAFirst);

bool DoPrefbookFilesExist(const std::filesystem::path& directory, bool searchAltLocations);
/// In the preferences.
bool DoesPrefbookSaveDataExist();
bool DoesPrefbookDataExist(const std::filesystem::path& directory);

/// Deletes the whole folder and all preferences. Throws when something stays.
void ClearAllPrefbookSaveData(const std::filesystem::path& directory);
}  // namespace KVNSaveFiles
