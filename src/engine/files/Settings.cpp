/*
 * Gathers names and texts from the JSON files of the settings folder on the first read and answers
 * from memory afterwards. Replace() doesn't load: it writes into the same map, and loading later
 * adds only names that are not there yet. The public functions take the one mutex, and
 * LoadedValues() relies on its being held.
 */
#include "engine/files/Settings.h"

#include <map>
#include <mutex>
#include <set>

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

namespace
{
struct SettingValues
{
    std::mutex mutex;
    std::map<std::string, std::string, std::less<>> values;
    bool isLoaded = false;
};

SettingValues& settings()
{
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static SettingValues& instance = *new SettingValues;
    return instance;
}

// Strings are kept as they are, other values as their JSON text: the number 3 reads as "3". A file
// that fails to parse is logged and adds nothing.
void LoadFile(const std::filesystem::path& file, std::map<std::string, std::string, std::less<>>& values)
{
    try
    {
        const auto content = nlohmann::json::parse(
            Files::Read(file).value_or(""), nullptr, /*allow_exceptions*/ true, /*ignore_comments*/ true);
        // What the command line has set already stays.
        for (const auto& [name, value] : content.items())
            values.emplace(name, value.is_string() ? value.get<std::string>() : value.dump());
    }
    catch (const std::exception& problem)
    {
        Console::Error(file.string() + ": " + problem.what());
    }
}

std::map<std::string, std::string, std::less<>>& LoadedValues()
{
    if (!std::exchange(settings().isLoaded, true))
    {
        // Sorted, as a directory comes in no fixed order: when two files give the same name, the
        // first path wins.
        std::set<std::filesystem::path> files;
        std::error_code missing;
        for (const auto& entry : std::filesystem::directory_iterator(Assets::Path("settings"), missing))
            if (entry.path().extension() == ".json")
                files.insert(entry.path());
        for (const auto& file : files)
            LoadFile(file, settings().values);
    }
    return settings().values;
}
}  // namespace

std::string Settings::Text(std::string_view name)
{
    std::lock_guard lock(settings().mutex);
    const auto& values = LoadedValues();
    const auto found = values.find(name);
    if (found != values.end())
        return found->second;
    Console::Error("There is no setting of this name: " + std::string(name));
    return {};
}

bool Settings::Has(std::string_view name)
{
    std::lock_guard lock(settings().mutex);
    return LoadedValues().contains(name);
}

void Settings::Replace(std::string_view name, std::string_view value)
{
    std::lock_guard lock(settings().mutex);
    settings().values.insert_or_assign(std::string(name), std::string(value));
}

void Settings::Reset()
{
    std::lock_guard lock(settings().mutex);
    // Replaced values go too; the next read loads the files again.
    settings().values.clear();
    settings().isLoaded = false;
}
