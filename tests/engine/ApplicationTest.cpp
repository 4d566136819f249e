/*
 * Drives an engine by hand, frame by frame, and checks what reaches components, in which order and
 * on which thread. A diary component collects the events as words, so that a missing or repeated
 * one shows in a single string. The tests of Application replace its callbacks, and the last one
 * also the search path of the process, to see which addresses go out and what happens when no
 * browser takes them.
 */
#include <thread>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
/// Writes down what it is told.
class Diary : public Component
{
public:
    void DoStart() override { entries += "start "; }
    void DoFocus(bool hasFocus) override { entries += hasFocus ? "focus " : "blur "; }
    void DoPause(bool isPaused) override
    {
        entries += isPaused ? "pause " : "resume ";
        // Stands for a game that saves in the background: the flag is set on the worker's thread,
        // hence the atomic.
        if (isPaused)
            Engine::instance().fileWorker().Do([this] { isSaved = true; });
    }
    void DoQuit() override { entries += "quit "; }

    std::string entries;
    std::atomic<bool> isSaved = false;
};
}  // namespace

TEST(Engine, TellsTheGameWhatTheSystemDoesWithIt)
{
    Engine engine(std::make_unique<ManualClock>());
    Diary& diary = engine.world().root().AddComponent<Diary>();
    engine.SetFocus(false);
    engine.SetFocus(true);
    EXPECT_EQ(diary.entries, "") << "nothing comes before the start";

    engine.RunFrame();
    // The engine has the focus already, so this adds no word, nor does the second pause below.
    // Only changes are told.
    engine.SetFocus(true);
    engine.SetFocus(false);
    engine.SetPaused(true);
    // No frame has run since the pause, so SetPaused itself must have waited for the file worker.
    EXPECT_TRUE(diary.isSaved) << "the system may end a paused program at any moment";
    engine.SetPaused(true);
    engine.SetPaused(false);
    engine.SetFocus(true);
    engine.Quit();
    EXPECT_EQ(diary.entries, "start blur pause resume focus quit ");
}

TEST(Engine, CompletesOnTheMainThreadInTheNextFrame)
{
    Engine engine(std::make_unique<ManualClock>());
    std::vector<int> done;
    engine.fileWorker().Do(
        [&]
        {
            // Only queued here. The vector needs no lock because the calls that fill it run in
            // RunFrame, on the main thread.
            engine.CallNextFrame([&] { done.push_back(1); });
            engine.CallNextFrame(
                [&]
                {
                    done.push_back(2);
                    // Queued while the frame's calls are running, so it has to wait for the frame
                    // after, or a call that renews itself would never let a frame end.
                    engine.CallNextFrame([&] { done.push_back(3); });
                });
        });
    engine.fileWorker().Finish();
    EXPECT_TRUE(done.empty());
    engine.RunFrame();
    EXPECT_EQ(done, (std::vector{1, 2}));
    engine.RunFrame();
    EXPECT_EQ(done, (std::vector{1, 2, 3}));
}

TEST(Application, OpensOnlyHarmlessAddresses)
{
    Application application;
    std::vector<std::string> opened;
    application.openOutside = [&](const std::string& address) { opened.push_back(address); };
    application.OpenAddress("https://example.org/cats?q=1#top");
    application.OpenAddress("mailto:cats@example.org");
    Settings::Replace("marketAddress", "https://store.example.org/");
    application.OpenAddress("market://details?id=cats");
    EXPECT_EQ(opened, (std::vector<std::string>{"https://example.org/cats?q=1#top", "mailto:cats@example.org",
                          "https://store.example.org/details?id=cats"}));

    ConsoleWatch::ExpectError("Refused to open an address");
    // The right scheme alone is not enough: the last two begin with https but contain a blank or a
    // line break.
    for (const char* address : {"", "http://example.org/", "file:///etc/passwd", "javascript:alert(1)", "--help",
             "https://a b", "https://a\nb"})
        application.OpenAddress(address);
    EXPECT_EQ(opened.size(), 3u);
}

TEST(Application, PrintsAnAddressThatNoBrowserTakes)
{
    // Copied at once, since setenv may invalidate the pointer that getenv returns.
    const std::string searchPath = std::getenv("PATH");
    const std::filesystem::path opener = DataFolder::Path() / "xdg-open";
    // The folder becomes the whole search path, so no xdg-open is found until the test writes its
    // own.
    setenv("PATH", DataFolder::Path().c_str(), /*replace*/ true);

    Application application;
    std::string told;
    application.onNoBrowser = [&](const std::string& address) { told = address; };
    application.OpenAddress("https://example.org/no-opener");
    EXPECT_TRUE(ConsoleWatch::HasSeen("https://example.org/no-opener"));
    EXPECT_EQ(told, "") << "not in the middle of a click";
    application.TellOfUnopenedAddresses();
    EXPECT_EQ(told, "https://example.org/no-opener");

    // This opener writes its argument to a file beside itself and then fails. It runs without a
    // search path because the shell is named in full and printf is built into it.
    Files::Write(opener, "#!/bin/sh\nprintf %s \"$1\" >\"$0.argument\"\nexit 3\n");
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    // A shell would run or strip parts of this address. It has to arrive letter for letter, as the
    // file shows at the end.
    const std::string address = "https://example.org/$(id);'no-browser'";
    application.OpenAddress(address);
    // The opener is a process of its own, so its failure is awaited, for at least 3000 * 10 ms =
    // 30 s before giving up.
    for (int tries = 0; tries < 3000 && told != address; ++tries)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        application.TellOfUnopenedAddresses();
    }
    EXPECT_EQ(told, address);
    EXPECT_EQ(Files::Read(opener.string() + ".argument"), address);

    // The variable belongs to the whole process, and later tests need the old one.
    setenv("PATH", searchPath.c_str(), /*replace*/ true);
}
