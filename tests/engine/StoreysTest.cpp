/*
 * Guards the layering of the source tree. It reads the ordered list of storeys from CMakeLists.txt
 * and then searches the files of each storey, in src and tests, for includes from a storey later
 * in that list.
 */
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
std::vector<std::string> Storeys()
{
    std::ifstream file(PROJECT / "CMakeLists.txt");
    const std::string start = "set(STOREYS ";
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(start))
        {
            // Cuts off the start and the closing parenthesis: "set(STOREYS a b)" leaves "a b". The
            // whole list must therefore stand on one line that ends with the parenthesis.
            std::istringstream names(line.substr(start.size(), line.size() - start.size() - 1));
            return {std::istream_iterator<std::string>(names), {}};
        }
    return {};
}
}  // namespace

TEST(House, IncludesOnlyDownwards)
{
    const std::vector<std::string> storeys = Storeys();
    // Without this an unreadable or reworded list would come back empty, and the loops would pass
    // without checking anything.
    ASSERT_GT(storeys.size(), 5u);
    for (auto storey = storeys.begin(); storey != storeys.end(); ++storey)
        for (const char* tree : {"src", "tests"})
        {
            // A storey need not exist in both trees, and the iterator would throw on a missing
            // folder.
            if (!std::filesystem::exists(PROJECT / tree / *storey))
                continue;
            for (const auto& entry : std::filesystem::recursive_directory_iterator(PROJECT / tree / *storey))
            {
                std::ifstream file(entry.path());
                for (std::string line; std::getline(file, line);)
                    for (auto above = storey + 1; above != storeys.end(); ++above)
                        EXPECT_FALSE(line.starts_with("#include \"" + *above + "/"))
                            << entry.path() << " reaches up: " << line;
            }
        }
}
