/*
 * Checks what the engine keeps on disk: plain files, preferences and the claim on the data folder.
 * The tests work on real files and provoke real failures through a size limit, missing folders,
 * damaged bytes and file locks, then compare what is left in the folder. They count its entries or
 * expect it to be empty, so each of them relies on finding it without leftovers.
 */
#include <algorithm>
#include <fstream>

#include <fcntl.h>
#include <sys/file.h>

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include "ConsoleWatch.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/pictures/PictureExport.h"

namespace
{
// Turns the expected exception into a value to compare. If the write succeeds, the test is marked
// as failed but goes on, with Other as a filler.
FileProblem ProblemOfWriting(const std::filesystem::path& file, std::string_view content)
{
    try
    {
        Files::Write(file, content);
    }
    catch (const FileError& error)
    {
        return error.problem();
    }
    ADD_FAILURE() << "No problem with " << file;
    return FileProblem::Other;
}
}  // namespace

TEST(Files, ComeBackAsTheyWereWritten)
{
    const auto file = DataFolder::Path() / "letter";
    EXPECT_EQ(Files::Read(file), std::nullopt);

    // The length is given because a literal alone would end at the zero byte: 5 + 1 + 4 = 10. The
    // shorter text after it must leave no tail of this one.
    Files::Write(file, std::string("first\0half", 10));
    Files::Write(file, "second");
    EXPECT_EQ(Files::Read(file), "second");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder::Path()), {}), 1) << "something was left";
}

TEST(Files, KeepTheirOldContentWhenTheDiskIsFull)
{
    const auto file = DataFolder::Path() / "letter";
    Files::Write(file, "old");

    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // Going over the size limit raises SIGXFSZ, which ends the process by default. Ignored, it
    // lets the write fail with an error instead.
    signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit shrinks. The hard one stays, so that the usual value can be set again.
    const rlimit tiny{4096, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &tiny);
    const FileProblem problem = ProblemOfWriting(file, std::string(100'000, 'x'));
    EXPECT_THROW(Pixels(2048, 2048).SavePng(file), FileError);
    EXPECT_THROW(SaveJpg(Pixels(2048, 2048), file, 100), FileError);
    // The limit holds for every file the process writes, so it is lifted before the results are
    // compared.
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_EQ(problem, FileProblem::NoSpace);
    EXPECT_EQ(Files::Read(file), "old");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder::Path()), {}), 1) << "something was left";
}

TEST(Files, TellTheirProblemsApart)
{
    EXPECT_EQ(ProblemOfWriting(DataFolder::Path() / "nowhere" / "letter", ""), FileProblem::MissingFolder);
    // Nobody can create files in sysfs, not even root, so this holds whatever user runs the tests.
    EXPECT_EQ(ProblemOfWriting("/sys/letter", ""), FileProblem::AccessDenied);
}

TEST(Preferences, OutliveTheProgram)
{
    const auto file = DataFolder::Path() / "preferences.json";
    {
        // The block ends the first object's life, so the values below can come only from the file.
        Preferences preferences(file);
        preferences.SetInt("lives", 9);
        preferences.SetFloat("weight", 4);
        preferences.SetText("name", "Mia \xF0\x9F\x90\xB1 \"the cat\"");
        preferences.SetText("gone", "soon");
        preferences.DeleteKey("gone");
        preferences.Flush();
    }
    const Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("lives"), 9);
    EXPECT_EQ(preferences.GetFloat("weight"), 4);
    EXPECT_EQ(preferences.GetText("name"), "Mia \xF0\x9F\x90\xB1 \"the cat\"");
    EXPECT_FALSE(preferences.HasKey("gone"));
    EXPECT_EQ(preferences.GetInt("name", -1), -1) << "a value of another type counts as missing";
}

TEST(Preferences, LoseNothingButTheValueThatWasHarmed)
{
    const auto file = DataFolder::Path() / "preferences.json";
    // The values contain quotes, a line break and braces, which a rescue that goes by such signs
    // alone would take for the structure of the file.
    const std::map<std::string, std::string> values = {{"a", "Mia, \"the cat\""}, {"b", "Leo\n}"}, {"c", "{"}};
    {
        Preferences preferences(file);
        for (const auto& [key, value] : values)
            preferences.SetText(key, value);
        preferences.Flush();
    }
    const std::string whole = *Files::Read(file);
    ConsoleWatch::ExpectError("Damaged preferences are put aside");
    for (std::size_t place = 0; place < whole.size(); ++place)
    {
        SCOPED_TRACE(place);
        std::string damaged = whole;
        // Harms one byte per round, with a quote, a line break or 0xFF in turn; the last never
        // occurs in valid UTF-8.
        damaged[place] = "\"\n\xFF"[place % 3];
        // The temporary stream closes at the end of the statement, so the file is complete before
        // it is read.
        std::ofstream(file) << damaged;
        const Preferences preferences(file);
        const auto isKept = [&](const auto& entry) { return preferences.GetText(entry.first) == entry.second; };
        // Where the end of a line is harmed, two of them are one.
        EXPECT_GE(std::count_if(values.begin(), values.end(), isKept), whole[place] == '\n' ? 1 : 2);
    }

    std::ofstream(file) << "{";
    Preferences preferences(file);
    preferences.Flush();
    EXPECT_EQ(Files::Read(file.string() + ".damaged"), "{");
    EXPECT_EQ(Files::Read(file), "{}\n");
    // This has to remove the copy put aside as well, or the folder would not be empty.
    preferences.DeleteAll();
    EXPECT_TRUE(std::filesystem::is_empty(DataFolder::Path()));
}

TEST(DataFolder, BelongsToOneGameAtATime)
{
    EXPECT_TRUE(DataFolder::Claim());
    EXPECT_TRUE(DataFolder::Claim()) << "its own claim is in nobody's way";
    // The child process hands over the result as its exit code: false is 0, while a successful
    // claim would give 1. _exit skips the cleanup that belongs to the parent.
    EXPECT_EXIT(_exit(DataFolder::Claim()), testing::ExitedWithCode(false), "") << "another process";
}

TEST(DataFolder, IsNotWrittenOnceAnotherGameHasMadeItAnew)
{
    const std::filesystem::path folder = DataFolder::Path(), file = folder / "save";
    // The new folder has the old path but is another directory, so a lock on the old one does not
    // cover it. The caller must close the handle, which also drops its lock.
    const auto makeAnew = [&]
    {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
        return ::open(folder.c_str(), O_RDONLY | O_DIRECTORY);
    };
    ::close(makeAnew());
    ASSERT_TRUE(DataFolder::Claim());

    // Here the other side has not locked the new folder, so the write may claim it. The failing
    // flock proves that it did.
    int otherGame = makeAnew();
    Files::Write(file, "ours");
    EXPECT_NE(::flock(otherGame, LOCK_EX | LOCK_NB), 0) << "the write has claimed it again";
    ::close(otherGame);

    otherGame = makeAnew();
    ASSERT_EQ(::flock(otherGame, LOCK_EX | LOCK_NB), 0);
    // The loss is noticed by the next write, not by asking.
    EXPECT_FALSE(DataFolder::IsTaken());
    EXPECT_THROW(Files::Write(file, "ours"), FileError);
    EXPECT_TRUE(DataFolder::IsTaken());
    ::close(otherGame);
    ::close(makeAnew());
}
