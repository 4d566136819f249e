/*
 * Keeps typed values in a map and mirrors them in one JSON file. The constructor loads the file,
 * getters and setters touch the map alone, and Flush() brings changes to disk; nothing flushes
 * when the object goes. `mutex` guards the map and `hasChanged`, while `flushMutex` makes writes
 * follow one another.
 */
#include "engine/files/Preferences.h"

#include <sstream>

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/files/Files.h"

namespace
{
using Values = std::map<std::string, std::variant<int, float, std::string>>;

// The kind of JSON number picks the type: `3` becomes an int and `3.0` a float. That matters
// because a getter of another type answers with its default. Other kinds, such as true or null,
// are passed over.
void Take(const nlohmann::json& stored, Values& values)
{
    for (const auto& [key, value] : stored.items())
    {
        if (value.is_string())
            values[key] = value.get<std::string>();
        else if (value.is_number_float())
            values[key] = value.get<float>();
        else if (value.is_number())
            values[key] = value.get<int>();
    }
}

/// Each value stands in a line of its own, so a harmed byte costs no other.
void TakeWhatIsLeft(const std::string& damaged, Values& values)
{
    // Braces make an object of a single line: `"volume": 0.5,` loses its comma and is parsed as
    // `{"volume": 0.5}`. The file's own outer braces don't parse this way and are skipped like
    // harmed lines.
    std::istringstream lines(damaged);
    for (std::string line; std::getline(lines, line);)
    {
        if (line.ends_with(','))
            line.pop_back();
        const auto entry = nlohmann::json::parse("{" + line + "}", nullptr, /*allow_exceptions*/ false);
        if (entry.is_object())
            Take(entry, values);
    }
}

std::filesystem::path PlaceAside(const std::filesystem::path& file)
{
    return file.string() + ".damaged";
}
}  // namespace

Preferences::Preferences(std::filesystem::path file) : file(std::move(file))
{
    // A damaged file must not keep the game from starting.
    try
    {
        Load();
    }
    catch (const std::exception& problem)
    {
        const auto* unopened = dynamic_cast<const FileError*>(&problem);
        _isUnavailable = unopened && unopened->MayPass();
        Console::Error((_isUnavailable ? "Preferences that can't be opened are left alone: "
                                       : "Preferences that can't be read are forgotten: ") +
                       this->file.string() + ": " + problem.what());
    }
}

void Preferences::Load()
{
    const std::optional<std::string> content = Files::Read(file);
    if (!content)
        return;
    const auto stored = nlohmann::json::parse(*content, nullptr, /*allow_exceptions*/ false);
    if (stored.is_object())
        return Take(stored, values);

    TakeWhatIsLeft(*content, values);
    Console::Error("Damaged preferences are put aside, and what can be read is kept: " + file.string());
    // The copy comes before the mark: if this write throws, `hasChanged` stays false, and the
    // damaged file isn't replaced before a value changes.
    Files::Write(PlaceAside(file), *content);
    hasChanged = true;
}

bool Preferences::HasKey(const std::string& key) const
{
    std::lock_guard lock(mutex);
    return values.contains(key);
}

void Preferences::Set(const std::string& key, Value value)
{
    std::lock_guard lock(mutex);
    hasChanged = true;
    values[key] = std::move(value);
}

void Preferences::DeleteKey(const std::string& key)
{
    std::lock_guard lock(mutex);
    hasChanged |= values.erase(key) > 0;
}

void Preferences::DeleteAll()
{
    // Waits for a running Flush(), which could otherwise write the old values back after the file
    // is gone. Taking both locks at once can't deadlock with Flush(), which takes them in turn.
    std::scoped_lock lock(flushMutex, mutex);
    values.clear();
    hasChanged = false;
    Files::Remove(file);
    Files::Remove(PlaceAside(file));
    _isUnavailable = false;
}

void Preferences::Flush()
{
    // One after the other, but without keeping those waiting who read or change a value meanwhile.
    std::lock_guard flushing(flushMutex);
    const std::optional<std::string> content = TakeChanges();
    if (!content)
        return;
    try
    {
        if (_isUnavailable)
            throw FileError(
                FileProblem::AccessDenied, "Can't write over " + file.string() + ": It could not be opened");
        Files::Write(file, *content);
    }
    catch (...)
    {
        std::lock_guard lock(mutex);
        // TakeChanges() has cleared the mark already; setting it again lets the next Flush()
        // retry.
        hasChanged = true;
        throw;
    }
}

// Clears the mark and copies the values under one lock, so a Set() during the write marks the map
// anew and isn't lost. The indented dump gives each value the line of its own that
// TakeWhatIsLeft() relies on.
std::optional<std::string> Preferences::TakeChanges()
{
    std::lock_guard lock(mutex);
    if (!std::exchange(hasChanged, false))
        return std::nullopt;
    nlohmann::json stored = nlohmann::json::object();
    for (const auto& [key, value] : values)
        std::visit([&, &key = key](const auto& known) { stored[key] = known; }, value);
    // Texts may hold anything; what is no UTF-8 must not cost the other values.
    return stored.dump(4, ' ', false, nlohmann::json::error_handler_t::replace) + "\n";
}
