#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "engine/files/Assets.h"

namespace
{
const std::filesystem::path PROJECT = Assets::Folder().parent_path();

/// From the ground up, as CMakeLists.txt names them.
std::vector<std::string> Modules()
{
    std::ifstream file(PROJECT / "CMakeLists.txt");
    const std::string start = "set(STOREYS ";
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(start))
        {
            std::istringstream names(line.substr(start.size(), line.size() - start.size() - 1));
            return {std::istream_iterator<std::string>(names), {}};
        }
    return {};
}
}  // namespace

TEST(House, IncludesOnlyDownwards)
{
    const std::vector<std::string> modules = Modules();
    ASSERT_GT(modules.size(), 5u);
    for (auto module = modules.begin(); module != modules.end(); ++module)
        for (const char* tree : {"src", "tests"})
        {
            if (!std::filesystem::exists(PROJECT / tree / *module))
                continue;
            for (const auto& entry : std::filesystem::recursive_directory_iterator(PROJECT / tree / *module))
            {
                std::ifstream file(entry.path());
                for (std::string line; std::getline(file, line);)
                    for (auto above = module + 1; above != modules.end(); ++above)
                        EXPECT_FALSE(line.starts_with("#include \"" + *above + "/"))
                            << entry.path() << " reaches up: " << line;
            }
        }
}
