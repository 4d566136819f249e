/*
 * Cuts the path in front of the saves, of the data folder and of the home folder out of a text,
 * wherever it occurs.
 */
#include "core/phone/KVNOutgoingText.h"

#include <algorithm>
#include <array>
#include <cstdlib>

#include "core/phone/KVNDevice.h"
#include "core/values/KVNReplaceAll.h"
#include "engine/files/Files.h"

std::string WithoutWayToFiles(std::string text)
{
    const char* home = std::getenv("HOME");
    std::array ways = {GetPersistentDataPath().parent_path(), DataFolder::Path().parent_path(),
        std::filesystem::path(home ? home : "")};
    // The data folder usually lies somewhere in the home folder.
    std::ranges::sort(ways, std::ranges::greater(), [](const auto& way) { return way.native().size(); });
    // The root folder and an unset HOME are skipped: cutting "/" would take every slash out of the
    // text. With "/home/x/data" before "/home/x", the text "/home/x/data/saves/a" becomes
    // "saves/a"; the other way round "data/saves/a" would remain.
    for (const std::filesystem::path& way : ways)
        if (way.is_absolute() && way.has_relative_path())
            ReplaceAll(text, (way / "").native(), "");
    return text;
}
