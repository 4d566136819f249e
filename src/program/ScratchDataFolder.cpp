/*
 * Creates a uniquely named folder, makes it the data folder, and deletes it on destruction.
 */
#include "program/ScratchDataFolder.h"

#include <cstdlib>
#include <stdexcept>

#include "engine/files/Files.h"

ScratchDataFolder::ScratchDataFolder(const std::filesystem::path& parent)
{
    std::string pattern = parent / "cats-XXXXXX";
    if (!::mkdtemp(pattern.data()))
        throw std::runtime_error("There is no room for a saved game in " + parent.string());
    // By now mkdtemp has written the real name over the X's.
    folder = pattern;
    DataFolder::Set(folder);
}

ScratchDataFolder::~ScratchDataFolder()
{
    // Taking an error code keeps the destructor from throwing.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

void ScratchDataFolder::Empty() const
{
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        std::filesystem::remove_all(entry);
}
