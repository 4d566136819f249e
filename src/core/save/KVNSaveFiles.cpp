/*
 * Lists the paths at which a save may lie and tells whether anything is there, without opening a
 * file. The list starts with the file noted in the preferences, and each file is followed by its
 * partner of the same folder. The wider existence check runs over that same list and then asks the
 * preferences for a save of their own. Nothing is remembered between calls, so each answer is as
 * fresh as the disk and the preferences.
 */
#include "core/save/KVNSaveFiles.h"

#include <algorithm>

#include "core/save/KVNSaveKeys.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
constexpr const char* FILENAME_A = "KVNPrefbookA.txt";
constexpr const char* FILENAME_B = "KVNPrefbookB.txt";

/// As phones name the folder of the first user.
std::filesystem::path AltAndroidPath()
{
    return std::filesystem::path("/data/user/0") / Settings::Text("packageName") / "files";
}

/// Damaged preferences may name any file, which is then neither read nor deleted.
bool IsNamedAsSave(const std::filesystem::path& file)
{
    // A bare file name is refused as well, since it would be looked up in the working directory.
    return file.has_parent_path() && (file.filename() == FILENAME_A || file.filename() == FILENAME_B);
}

bool Exists(const std::filesystem::path& file)
{
    // With an error code the question doesn't throw. A path that can't be examined counts as
    // absent.
    std::error_code unreachable;
    return std::filesystem::exists(file, unreachable);
}
}  // namespace

std::filesystem::path KVNSaveFiles::GetFilePathA(const std::filesystem::path& directory)
{
    return directory / FILENAME_A;
}

std::filesystem::path KVNSaveFiles::GetFilePathB(const std::filesystem::path& directory)
{
    return directory / FILENAME_B;
}

std::filesystem::path KVNSaveFiles::GetAlternateFilePath(const std::filesystem::path& file)
{
    // Any name other than that of file A leads to A, so callers with a doubtful path check its
    // name first.
    return file.filename() == FILENAME_A ? GetFilePathB(file.parent_path()) : GetFilePathA(file.parent_path());
}

std::optional<std::filesystem::path> KVNSaveFiles::GetLastFileSavedPath()
{
    const Preferences& preferences = Engine::instance().preferences();
    if (!preferences.HasKey(LAST_SAVE_FILE_KEY))
        return std::nullopt;
    return preferences.GetText(LAST_SAVE_FILE_KEY);
}

std::vector<std::filesystem::path> KVNSaveFiles::GetPossibleFilePaths(
    const std::filesystem::path& directory, bool checkFileAFirst)
{
    std::vector<std::filesystem::path> paths;
    const auto add = [&](const std::filesystem::path& file)
    {
        // Folders may coincide, for instance when the directory is the data folder itself. The
        // search keeps each path at its first, most favoured place.
        for (const std::filesystem::path& path : {file, GetAlternateFilePath(file)})
            if (std::ranges::find(paths, path) == paths.end())
                paths.push_back(path);
    };
    if (const auto last = GetLastFileSavedPath(); last && IsNamedAsSave(*last))
        add(*last);
    // The flag turns only the order within a folder; the file from the preferences stays in front
    // either way.
    for (const std::filesystem::path& folder : {directory, DataFolder::Path(), AltAndroidPath()})
        add(checkFileAFirst ? GetFilePathA(folder) : GetFilePathB(folder));
    return paths;
}

bool KVNSaveFiles::DoPrefbookFilesExist(const std::filesystem::path& directory, bool searchAltLocations)
{
    if (searchAltLocations)
        return std::ranges::any_of(GetPossibleFilePaths(directory, /*checkFileAFirst*/ true), Exists);
    return Exists(GetFilePathA(directory)) || Exists(GetFilePathB(directory));
}

bool KVNSaveFiles::DoesPrefbookSaveDataExist()
{
    // An entry that is there but empty counts as no save.
    return !Engine::instance().preferences().GetText(SAVE_IN_PREFERENCES_KEY).empty();
}

bool KVNSaveFiles::DoesPrefbookDataExist(const std::filesystem::path& directory)
{
    return DoPrefbookFilesExist(directory, /*searchAltLocations*/ true) || DoesPrefbookSaveDataExist();
}

void KVNSaveFiles::ClearAllPrefbookSaveData(const std::filesystem::path& directory)
{
    // The worker has to be done first, or a waiting write could bring a file back after the folder
    // is gone.
    Engine::instance().fileWorker().Finish();
    // Throws on failure, and then the preferences below are still untouched.
    std::filesystem::remove_all(directory);
    Engine::instance().preferences().DeleteAll();
}
