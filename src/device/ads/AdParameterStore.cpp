/*
 * Reads ad parameters from JSON into typed values and hands them out once a simulated delay is
 * over. Download fills the map at once, but Find answers null until the scheduled call has set the
 * flag, so the getters keep to their defaults until then.
 */
#include "device/ads/AdParameterStore.h"

#include <algorithm>
#include <utility>

#include <nlohmann/json.hpp>

#include "device/Phone.h"
#include "device/ads/LibraryScheduler.h"
#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
constexpr const char* USUAL_FILE = "server/ad-params.json";

std::optional<AdParameter> ParameterFrom(const nlohmann::json& value)
{
    if (value.is_boolean())
        return value.get<bool>();
    if (value.is_string())
        return value.get<std::string>();
    // Unsigned values are checked as such, since a very large one would not survive being read as
    // signed. 3000000000 fits no int and 1.5 is no whole number, so both end as misfits.
    if (value.is_number_unsigned() ? std::in_range<int>(value.get<std::uint64_t>())
                                   : value.is_number_integer() && std::in_range<int>(value.get<std::int64_t>()))
        return value.get<int>();
    // An empty array passes as well and becomes an empty list.
    if (value.is_array() && std::all_of(value.begin(), value.end(), [](const auto& item) { return item.is_string(); }))
        return value.get<std::vector<std::string>>();
    if (const auto setting = value.find("setting"); setting != value.end() && setting->is_string())
        return Settings::Text(setting->get<std::string>());
    return std::nullopt;
}

AdParameterValues ReadFile(const std::filesystem::path& path)
{
    try
    {
        // A file that can't be read counts as an empty text, which the parser refuses, so it is
        // logged below like a malformed one.
        return AdParameterStore::Parse(Files::Read(path).value_or(""));
    }
    catch (const std::exception& problem)
    {
        Console::Error("There are no ad parameters in " + path.string() + ": " + problem.what());
        return {};
    }
}
}  // namespace

AdParameterValues AdParameterStore::Parse(std::string_view json)
{
    const auto file = nlohmann::json::parse(json, nullptr, /*allow_exceptions*/ true, /*ignore_comments*/ true);
    AdParameterValues values;
    for (const auto& [name, value] : file.at("Params").get_ref<const nlohmann::json::object_t&>())
        if (std::optional<AdParameter> parameter = ParameterFrom(value))
            values[name] = std::move(*parameter);
        else
            ReportMisfit(name, "true, false, a whole number, a text or a list of texts");
    return values;
}

void AdParameterStore::Download(LibraryScheduler& scheduler, std::function<void()> onArrived)
{
    const AdScenario& scenario = Phone::instance().ads;
    // Without a delay nothing is read, and onArrived is never called.
    if (!scenario.secondsUntilParameters)
        return;
    values = scenario.parameters;
    // merge leaves keys alone that are already there, so the scenario's own values win: a
    // "surveyMinDays" of 0 set there stays 0 whatever the file says.
    values.merge(ReadFile(scenario.parameterFile.empty() ? Assets::Path(USUAL_FILE) : scenario.parameterFile));
    scheduler.Notify(
        [this, onArrived = std::move(onArrived)]
        {
            // Set before the callback, so that getters called from it find the values. The map was
            // filled earlier, and the atomic flag makes it visible to the thread that reads it.
            // The store must still exist when this runs.
            haveArrived = true;
            onArrived();
        },
        *scenario.secondsUntilParameters);
}

std::string AdParameterStore::GetArray(std::string_view key, std::string defaultValue) const
{
    const auto* texts = Find<std::vector<std::string>>(key);
    if (!texts)
        return defaultValue;
    // Invalid UTF-8 is replaced, where dump would otherwise throw.
    return nlohmann::json{{"arraydata", *texts}}.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

const AdParameter* AdParameterStore::Find(std::string_view key) const
{
    const auto found = values.find(key);
    return haveArrived && found != values.end() ? &found->second : nullptr;
}

void AdParameterStore::ReportMisfit(std::string_view key, const std::string& expected)
{
    ReportError("The ad parameter " + std::string(key) + ": Expected " + expected);
}
