/*
 * Appends service calls to a file or pipe as lines of JSON. `Take` stamps a call with the time and
 * queues it under the mutex; the writer thread swaps the queue out after each pause, then formats
 * and writes without holding the lock. The first failed write sets `isBroken`, after which `Take`
 * refuses calls.
 */
#include "device/services/RecordFile.h"

#include <cerrno>
#include <ctime>

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "engine/Engine.h"
#include "engine/basics/Console.h"

namespace
{
/// The writer looks by itself: waking it would cost the game half as much again as the event.
constexpr std::chrono::milliseconds PAUSE_BETWEEN_WRITES{50};
/// A pipe that takes nothing for so long has no reader.
constexpr int PATIENCE_MILLISECONDS = 1000;

std::string UtcText(std::chrono::system_clock::time_point time)
{
    const auto second = std::chrono::floor<std::chrono::seconds>(time);
    const std::time_t sinceEpoch = std::chrono::system_clock::to_time_t(second);
    std::tm parts{};
    gmtime_r(&sinceEpoch, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%FT%T.", &parts);
    // Adding 1000 and dropping the first digit keeps the leading zeros: 50 ms becomes "1050", then
    // "050". The rounding down above keeps the rest between 0 and 999.
    return text + std::to_string(1000 + (time - second) / std::chrono::milliseconds(1)).substr(1) + "Z";
}

std::string ToLine(std::chrono::system_clock::time_point time, const ServiceCall& call)
{
    nlohmann::ordered_json line = {{"time", UtcText(time)}, {"service", call.service}, {"call", call.call}};
    if (!call.name.empty())
        line["name"] = call.name;
    for (const auto& entry : call.values.entries)
        std::visit([&](const auto& value) { line["values"][entry.first] = value; }, entry.second);
    // Bytes that aren't valid UTF-8 are replaced. By default `dump` would throw, and an exception
    // that leaves the writer thread ends the program.
    return line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

[[nodiscard]] bool WriteAll(int file, std::string_view text)
{
    while (!text.empty())
    {
        // The file is opened non-blocking, so the waiting for room happens here; 0 means that the
        // time ran out.
        pollfd room{.fd = file, .events = POLLOUT, .revents = 0};
        if (poll(&room, 1, PATIENCE_MILLISECONDS) == 0)
            return false;
        // May take only a part of the text; the next round goes on with the rest.
        const ssize_t written = write(file, text.data(), text.size());
        if (written >= 0)
            text.remove_prefix(static_cast<std::size_t>(written));
        else if (errno != EAGAIN && errno != EINTR)
            return false;
    }
    return true;
}
}  // namespace

// Open for reading too: so a pipe neither waits for its first reader nor ends the program when the last one leaves.
RecordFile::RecordFile(const std::filesystem::path& path)
    : path(path), file(open(path.c_str(), O_RDWR | O_CREAT | O_APPEND | O_NONBLOCK | O_CLOEXEC, 0666))
{
    if (file < 0)
        throw std::runtime_error("Nothing can be recorded in " + path.string());
    // Started last, when everything that the thread uses is ready.
    writer = std::jthread(
        [this](std::stop_token end)
        {
            for (; !end.stop_requested(); std::this_thread::sleep_for(PAUSE_BETWEEN_WRITES))
                WriteWhatWaits();
        });
}

RecordFile::~RecordFile()
{
    writer.request_stop();
    // Once the thread has ended, the last write can't mix with one of its own, and calls taken
    // since its last round still get out.
    writer.join();
    WriteWhatWaits();
    close(file);
}

bool RecordFile::Take(ServiceCall call)
{
    if (isBroken)
        return false;
    std::lock_guard lock(mutex);
    // `service` and `call` are views that are read later on another thread, so they must point at
    // lasting text such as literals.
    waiting.push_back({Engine::instance().clock().CalendarNow(), std::move(call)});
    return true;
}

void RecordFile::WriteWhatWaits()
{
    std::vector<Entry> entries;
    {
        std::lock_guard lock(mutex);
        // Only the swap needs the lock, so `Take` never waits for the disk.
        entries.swap(waiting);
    }
    if (isBroken)
        return;
    std::string lines;
    for (const auto& [time, call] : entries)
        lines += ToLine(time, call) + '\n';
    isBroken = !WriteAll(file, lines);
    if (isBroken)
        Console::Error("The record ends here: " + path.string() + " takes no more");
}
