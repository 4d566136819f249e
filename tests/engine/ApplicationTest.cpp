#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"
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
    engine.SetFocus(true);
    engine.SetFocus(false);
    engine.SetPaused(true);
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
            engine.CallNextFrame([&] { done.push_back(1); });
            engine.CallNextFrame(
                [&]
                {
                    done.push_back(2);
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
    for (const char* address :
        {"", "file:///etc/passwd", "javascript:alert(1)", "--help", "https://a b", "https://a\nb"})
        application.OpenAddress(address);
    EXPECT_EQ(opened.size(), 3u);
}
