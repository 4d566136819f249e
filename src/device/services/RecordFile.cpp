#include "device/services/RecordFile.h"

#include <ctime>

#include <nlohmann/json.hpp>

#include "engine/Engine.h"
#include "engine/basics/Console.h"

namespace
{
std::string UtcText(std::chrono::system_clock::time_point time)
{
    const auto second = std::chrono::floor<std::chrono::seconds>(time);
    const std::time_t sinceEpoch = std::chrono::system_clock::to_time_t(second);
    std::tm parts{};
    gmtime_r(&sinceEpoch, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%FT%T.", &parts);
    return text + std::to_string(1000 + (time - second) / std::chrono::milliseconds(1)).substr(1) + "Z";
}

std::string ToLine(std::chrono::system_clock::time_point time, const ServiceCall& call)
{
    nlohmann::ordered_json line = {{"time", UtcText(time)}, {"service", call.service}, {"call", call.call}};
    if (!call.name.empty())
        line["name"] = call.name;
    for (const auto& entry : call.values.entries)
        std::visit([&](const auto& value) { line["values"][entry.first] = value; }, entry.second);
    return line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
}  // namespace

RecordFile::RecordFile(const std::filesystem::path& path) : path(path), file(path, std::ios::app)
{
    if (!file)
        throw std::runtime_error("Nothing can be recorded in " + path.string());
}

bool RecordFile::Take(ServiceCall call)
{
    if (isBroken)
        return false;
    std::lock_guard lock(mutex);
    waiting.push_back({Engine::instance().clock().CalendarNow(), std::move(call)});
    // Waking the writer costs more than all the rest, and one event makes up to five calls.
    if (waiting.size() == 1)
        writer.Do([this] { WriteWhatWaits(); });
    return true;
}

void RecordFile::WriteWhatWaits()
{
    std::vector<Entry> entries;
    {
        std::lock_guard lock(mutex);
        entries.swap(waiting);
    }
    for (const auto& [time, call] : entries)
        file << ToLine(time, call) << '\n';
    if (!file.flush() && !isBroken.exchange(true))
        Console::Error("The record ends here: " + path.string() + " takes no more");
}
