#pragma once

#include <atomic>
#include <chrono>
#include <filesystem>
#include <mutex>
#include <thread>

#include "device/services/RecordSink.h"

/// Adds every call to a file that a developer reads, one JSON object a line:
///
///     {"time":"2026-03-14T09:00:07.050Z","service":"Flurry","call":"LogEvent","name":"Start","values":{"Games":"0"}}
///
/// It writes on a thread of its own, so a slow disk holds up neither a frame nor a save. A full disk, or a pipe that
/// nobody reads, ends the record with one error.
class RecordFile : public RecordSink
{
public:
    /// Throws when the file can't be opened.
    explicit RecordFile(const std::filesystem::path& path);
    ~RecordFile() override;

    bool Take(ServiceCall call) override;

private:
    struct Entry
    {
        std::chrono::system_clock::time_point time;
        ServiceCall call;
    };

    void WriteWhatWaits();

    std::filesystem::path path;
    int file;
    std::atomic<bool> isBroken = false;
    std::mutex mutex;
    std::vector<Entry> waiting;
    std::jthread writer;
};
