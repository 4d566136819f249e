/*
 * Reads the project's own sources and fails for each line that includes something from higher up.
 * Height is measured in three ways: by the order of the modules in CMakeLists.txt, by the order of
 * folders inside some modules, and by the prefix of the file name. Judge brings them together and
 * returns the offence as text, empty when there is none. The first test applies it to every line
 * of the two trees, the second feeds it made-up offences, so that a rule that no longer catches
 * anything is noticed.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "engine/files/Assets.h"
#include "engine/files/Files.h"

namespace
{
namespace fs = std::filesystem;

const fs::path PROJECT = Assets::Folder().parent_path();

/// From the lowest up, as CMakeLists.txt names them.
std::vector<std::string> Modules()
{
    // The names are what stands between "set(MODULES " and the next closing bracket, divided by
    // blanks or line breaks. Their order is the order of the layers, so moving a name there
    // changes what is allowed.
    const std::string text = *Files::Read(PROJECT / "CMakeLists.txt"), start = "set(MODULES ";
    const std::size_t first = text.find(start) + start.size();
    std::istringstream names(text.substr(first, text.find(')', first) - first));
    return {std::istream_iterator<std::string>(names), {}};
}

/// The folders of a module, from the lowest up. One that lies within another may stand elsewhere. A module that is not
/// here has no order inside yet.
const std::map<fs::path, std::vector<fs::path>> FOLDERS = {
    {"daily", {"archives", "art", "rules", "trophies", "calendar", "victory"}},
    {"events", {"goals", "objectives", "data", "map", "weekly", "screens", "goals/screens"}},
    {"leagues", {"rules", "screens"}},
};

/// Counted from 0; -1 for a file that lies in none of them.
std::ptrdiff_t PlaceAmong(const std::vector<fs::path>& folders, const fs::path& file)
{
    // Climbs from the file's folder until it meets a listed one, so the deepest entry counts:
    // events/goals/screens/GoalList.h gets 6 for "goals/screens", not 0 for "goals". A file
    // directly in its module comes to an empty path and gets -1.
    fs::path folder = file.parent_path().lexically_relative(*file.begin());
    while (!folder.empty() && std::ranges::find(folders, folder) == folders.end())
        folder = folder.parent_path();
    return folder.empty() ? -1 : std::ranges::find(folders, folder) - folders.begin();
}

/// Both begin with their module.
std::string JudgeFolders(const fs::path& file, const fs::path& included)
{
    const auto folders = FOLDERS.find(*file.begin());
    // Includes from other modules are left to the order of the modules, and library headers end
    // here too.
    if (folders == FOLDERS.end() || *included.begin() != *file.begin())
        return "";
    const std::ptrdiff_t own = PlaceAmong(folders->second, file), other = PlaceAmong(folders->second, included);
    if (own < 0 || other < 0)
        return "has no place among the folders of its module";
    // The same folder is fine. For example events/map has place 3 and events/screens 5, so the map
    // may not include a screen, but a screen may include the map.
    return other > own ? "includes a higher folder of its module" : "";
}

/// What lies beside the modules, since only programs know it.
bool IsForPrograms(const fs::path& folder)
{
    return folder == "program" || folder == "server";
}

/// Any game, puzzle games, this game. A file without a prefix belongs to no layer.
std::optional<int> LayerOf(const fs::path& file)
{
    int layer = 0;
    // The prefixes stand from the lowest layer up and give 1, 2 and 3.
    for (const char* prefix : {"KVN", "VYK", "Nimbrel"})
        if (++layer; file.filename().string().starts_with(prefix))
            return layer;
    return {};
}

/// Empty when the line includes nothing.
fs::path IncludedBy(std::string line)
{
    // Without blanks "#  include <a/B.h>" and "#include <a/B.h>" look the same.
    std::erase_if(line, [](char letter) { return letter == ' ' || letter == '\t'; });
    const std::string start = "#include";
    // A bare "#include" has 8 letters, and substr would throw for a start at 9.
    if (!line.starts_with(start) || line.size() == start.size())
        return {};
    const std::size_t first = start.size() + 1;
    return line.substr(first, line.find_first_of("\">", first) - first);
}

/// What is wrong with that line in that file of the project; nothing, usually.
std::string Judge(const fs::path& file, const std::string& line)
{
    static const std::vector<std::string> modules = Modules();
    // The path must be relative to the project and have at least two parts, such as "src/core".
    const std::string tree = *file.begin(), folder = *std::next(file.begin());
    const auto own = std::ranges::find(modules, folder);
    // Files outside the modules are not judged any further, so programs may include whatever they
    // like. In src, only programs and files directly in the tree may lie there.
    if (own == modules.end())
        return tree == "src" && !IsForPrograms(folder) && folder != file.filename() ? "lies in no module" : "";

    if (const fs::path included = IncludedBy(line); !included.empty())
    {
        // Such a path would not begin with its module, and the comparisons below rely on that.
        if (std::ranges::find(included, "..") != included.end())
            return "goes round the modules";
        // Only the modules behind the file's own one are searched, so its own and lower ones pass,
        // as do library headers.
        if (std::find(own + 1, modules.end(), *included.begin()) != modules.end())
            return "includes a higher module";
        if (tree == "src" && IsForPrograms(*included.begin()))
            return "includes what only programs know";
        // An empty optional is less than any layer, so a header without a prefix passes. For the
        // same reason the file's own layer must be known first, or every prefixed header would
        // seem higher.
        if (tree == "src" && LayerOf(file) && LayerOf(included) > LayerOf(file))
            return "includes a higher layer";
        // Tests are bound by the order of modules but not by that of folders.
        if (const std::string offence = JudgeFolders(file.lexically_relative(tree), included);
            tree == "src" && !offence.empty())
            return offence;
    }
    const bool isFramework = tree == "src" && LayerOf(file) && LayerOf(file) < LayerOf("Nimbrel");
    // A line without the name yields npos, which is less than nothing, and a name that comes only
    // after "//" is allowed.
    return isFramework && line.find("Nimbrel") < line.find("//") ? "names a class of the game" : "";
}
}  // namespace

TEST(Architecture, EveryFileIncludesOnlyDownwards)
{
    for (const char* tree : {"src", "tests"})
        for (const auto& entry : fs::recursive_directory_iterator(PROJECT / tree))
        {
            const fs::path path = entry.path().lexically_relative(PROJECT);
            std::ifstream file(entry.path());
            // Folders are among the entries as well and are passed over here, like the Markdown
            // files.
            for (std::string line; entry.is_regular_file() && path.extension() != ".md" && std::getline(file, line);)
                EXPECT_EQ(Judge(path, line), "") << path << ": " << line;
        }
}

TEST(Architecture, NoWayUpwardsSlipsThrough)
{
    // Judged by the real list in CMakeLists.txt, where core has to stand below shell and game.
    // Some go down by one measure and up by another: core/VYKClock.h is in a lower module than
    // game/KVNClock.h but in a higher layer.
    const std::pair<const char*, const char*> offences[] = {
        {"src/core/app/Clock.cpp", R"(#include "shell/app/Root.h")"},
        {"src/core/app/Clock.cpp", R"(#include "../shell/app/Root.h")"},
        {"src/core/app/Clock.cpp", "#  include <shell/app/Root.h>"},
        {"src/core/app/Clock.cpp", R"(#include "server/Server.h")"},
        {"src/core/app/Clock.cpp", R"(#include "program/CommandLine.h")"},
        {"tests/core/ClockTest.cpp", R"(#include "game/Logic.h")"},
        {"src/unlisted/Clock.cpp", "int ticks;"},
        {"src/events/map/Road.cpp", R"(#include "events/screens/Prompt.h")"},
        {"src/events/goals/Goal.cpp", R"(#include "events/goals/screens/GoalList.h")"},
        {"src/events/unlisted/Goal.cpp", R"(#include "events/goals/Goal.h")"},
        {"src/game/KVNClock.h", R"(#include "core/VYKClock.h")"},
        {"src/game/VYKClock.h", R"(#include "NimbrelClock.h")"},
        {"src/game/VYKClock.h", "struct NimbrelClock : VYKClock"},
    };
    for (const auto& [file, line] : offences)
        EXPECT_NE(Judge(file, line), "") << file << ": " << line;
}
