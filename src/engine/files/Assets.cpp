/*
 * Finds the assets folder and tells where a file lies. Two process-wide paths hold the state: the
 * main folder, searched for at first use unless it was set before, and an overlay that is empty
 * until it is set. Reading goes through the same lookup, so a file in the overlay hides its
 * namesake in the main folder.
 */
#include "engine/files/Assets.h"

#include <optional>
#include <stdexcept>

#include "engine/files/Files.h"

namespace
{
std::filesystem::path& assetsFolder()
{
    static auto& instance = *new std::filesystem::path;
    return instance;
}

std::filesystem::path& overlay()
{
    static auto& instance = *new std::filesystem::path;
    return instance;
}

// Goes up to the root, which is its own parent and ends the loop with an empty path. From
// /usr/bin, /usr/share/bed-full-of-cats/assets is tried in the second round.
std::filesystem::path FindAbove(std::filesystem::path place)
{
    for (;; place = place.parent_path())
    {
        // Installed, or in the source tree.
        for (const char* folder : {"share/bed-full-of-cats/assets", "assets"})
            if (std::filesystem::is_directory(place / folder))
                return std::filesystem::canonical(place / folder);
        if (place == place.parent_path())
            return {};
    }
}
}  // namespace

std::filesystem::path Assets::Folder()
{
    if (assetsFolder().empty())
        assetsFolder() = FindAbove(std::filesystem::canonical("/proc/self/exe").parent_path());
    if (assetsFolder().empty())
        throw std::runtime_error("The assets folder is missing");
    return assetsFolder();
}

void Assets::SetFolder(std::filesystem::path newFolder)
{
    assetsFolder() = std::move(newFolder);
}

void Assets::SetOverlay(std::filesystem::path folder)
{
    overlay() = std::move(folder);
}

std::vector<std::filesystem::path> Assets::Folders()
{
    if (overlay().empty())
        return {Folder()};
    return {overlay(), Folder()};
}

std::filesystem::path Assets::Path(std::string_view relative)
{
    // With the error code, an overlay that can't be searched counts as not having the file instead
    // of throwing.
    if (std::error_code missing; !overlay().empty() && std::filesystem::exists(overlay() / relative, missing))
        return overlay() / relative;
    return Folder() / relative;
}

std::string Assets::Read(std::string_view relative)
{
    std::optional<std::string> content = Files::Read(Path(relative));
    if (!content)
        throw std::runtime_error("There is no file " + std::string(relative));
    return std::move(*content);
}
