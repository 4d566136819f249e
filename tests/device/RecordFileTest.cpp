/*
 * Gives the same record to a pipe without a reader and to a device that is always full, and wants
 * one console error from each instead of a hang.
 */
#include "device/services/RecordFile.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"

TEST(RecordFile, EndsWithAnErrorOnAFullDiskAndOnAPipeThatNobodyReads)
{
    const Engine engine;
    const std::filesystem::path pipe = DataFolder::Path() / "pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    for (const std::filesystem::path& path : {pipe, std::filesystem::path("/dev/full")})
    {
        ConsoleWatch::ExpectError(path.string() + " takes no more");
        // Two million letters are more than a pipe holds, so its buffer cannot swallow the record.
        RecordFile(path).Take({"Flurry", "LogEvent", /*name*/ std::string(2'000'000, 'x'), {}});
    }
}
