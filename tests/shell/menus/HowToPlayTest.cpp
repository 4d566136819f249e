/*
 * Plays with the how-to-play popup by buttons, swipes, turns of the phone and direct calls, and
 * checks which page it shows and when it lets itself be closed. Show opens it with a callback that
 * collects the page reported at closing, so one list covers all the popups of a test. Page indices
 * start at 0, but the reported pages start at 1. Much depends on simulated time: swipes are judged
 * by their speed, and hints appear only after a wait.
 */
#include "MenuPlayer.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/interface/Graphic.h"
#include "standard/help/VYKFTUEHelpController.h"

using testing::ElementsAre;

namespace
{
struct HowToPlay : MenuTest
{
    Ref<VYKFTUEHelpController> popup;
    std::vector<int> pagesReached;

    void Show(bool keepOpenUntilEnd = false)
    {
        popup = screens().ShowTutorialPopup(0, keepOpenUntilEnd, [this](int page) { pagesReached.push_back(page); });
        Settle();
    }
    /// So many frames long, at so many dots of a 160 dpi screen in each sixtieth of a second.
    void Swipe(Vector2 speed, int frames, float frameSeconds = FRAME_SECONDS)
    {
        // Starts 300 units before the middle of the stage, against the direction of the swipe; an
        // axis without speed stays centred.
        Vector2 finger = PlaceOf("howToPlay/stage") - glm::sign(speed) * 300.0f;
        Press(finger);
        for (int frame = 0; frame < frames; ++frame)
        {
            // The step shrinks with the frame, so the speed is the same at any frame rate: 16 dots
            // in a sixtieth of a second are 4 in a frame of 1/240.
            finger += speed * GetScreenDPI() / 160.0f * frameSeconds / FRAME_SECONDS;
            engine.input().MoveFinger(/*first*/ 1, finger);
            engine.clock().Sleep(frameSeconds);
            engine.RunFrame();
        }
        MoveTo(finger), Lift(), Settle();
    }
    /// Whether it lights up within a second.
    bool Flashes(std::string_view name)
    {
        // Ten looks, 0.15 seconds apart, so a false answer uses up 1.5 seconds, which the waits
        // around a call must allow for. Without a material there is no flash.
        for (int step = 0; step < 10; ++step, Wait(0.15f))
            if (const auto& material = Find(name)->Need<Graphic>().material();
                material && material->FindColor("_ColorAdd")->r > 0.1f)
                return true;
        return false;
    }
};
}  // namespace

TEST_F(HowToPlay, TellsOnceHowFarThePlayerCameHoweverItIsClosed)
{
    // The order matters: each round turns one page more than the last, and "done" is pressed after
    // three turns, on the fourth page. Going back twice in a row must still report only once.
    const std::function<void()> ways[] = {[&] { Choose("howToPlay/close"); }, [&] { PressBack(), GoBack(); },
        [&] { TapBeside(); }, [&] { Choose("howToPlay/done"); }};
    int turns = 0;
    for (const auto& close : ways)
    {
        Show();
        EXPECT_FALSE(Sees("howToPlay/previous"));
        for (int page = 0; page < turns; ++page)
            Choose("howToPlay/next");
        close();
        EXPECT_FALSE(popup);
        ++turns;
    }
    EXPECT_THAT(pagesReached, ElementsAre(1, 2, 3, 4));
}

TEST_F(HowToPlay, MovesOnEveryPageAndCostsNothingAfterwards)
{
    Show();
    for (int page = 0; page < popup->GetPageCount(); ++page)
    {
        popup->ShowPage(page);
        // Lets the new page place its hand before the start is measured.
        NextFrame();
        const Vector2 start = PlaceOf("howToPlay/hand");
        Wait(1.5f);
        EXPECT_GT(glm::distance(PlaceOf("howToPlay/hand"), start), 20) << page;
        EXPECT_EQ(engine.targetFrameRate, 60);
        Wait(4);
    }
    GoBack();
    // Once closed, the popup must stop holding the frame rate at 60.
    Wait(2);
    EXPECT_LT(engine.targetFrameRate, 60);
}

TEST_F(HowToPlay, KeepsOnePageWhenTappedHastilyAndTurned)
{
    Show();
    const Vector2 next = PlaceOf("howToPlay/next");
    // Three taps in all, yet only two pages further: one comes too soon to count. The drawings of
    // the pages passed on the way must be gone as well.
    Tap(next), Tap(next);
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.05f);
    Tap("howToPlay/next");
    TurnUpright();
    EXPECT_EQ(popup->GetCurrentPageIndex(), 2);
    EXPECT_TRUE(Sees("howToPlay/tap"));
    EXPECT_FALSE(Sees("howToPlay/fill") || Sees("howToPlay/drag"));
}

TEST_F(HowToPlay, TurnsOnePageForEachQuickSidewaysSwipe)
{
    struct Case
    {
        const char* story;
        Vector2 speed;
        int frames;
        float frameSeconds;
        int page;
    };
    // Each row goes on from the page the former one left. The swipe on the quick screen covers 32
    // * 4 = 128 dots, as far and as fast as the one back with 8 * 16; the long one covers 286 and
    // still turns a single page.
    const Case cases[] = {
        {"slowly", {-6, 0}, 20, 1 / 60.0f, 0},
        {"upwards", {-12, 16}, 8, 1 / 60.0f, 0},
        {"for longer than the page fades", {-11, 0}, 26, 1 / 60.0f, 1},
        {"on a quick screen", {-16, 0}, 32, 1 / 240.0f, 2},
        {"back", {16, 0}, 8, 1 / 60.0f, 1},
    };
    Show();
    for (const auto& [story, speed, frames, frameSeconds, page] : cases)
    {
        Swipe(speed, frames, frameSeconds);
        EXPECT_EQ(popup->GetCurrentPageIndex(), page) << story;
    }
}

TEST_F(HowToPlay, BeginsAnewWithOtherPages)
{
    Show();
    popup->ShowPage(3);
    // Both pages are taken from the old list before it is replaced. Index 3 does not exist among
    // two pages, so the popup has to start over at 0.
    for (const auto& layout : popup->GetInstancedLayouts())
        layout->SetPages({layout->GetPages()[2], layout->GetPages()[1]});
    EXPECT_EQ(popup->GetCurrentPageIndex(), 0);
    Choose("howToPlay/next");
    EXPECT_EQ(popup->GetCurrentPageIndex(), 1);
    Choose("howToPlay/previous");
    EXPECT_EQ(popup->GetCurrentPageIndex(), 0);
}

TEST_F(HowToPlay, CanInsistOnBeingReadAndShowsTheWay)
{
    Show(/*keepOpenUntilEnd*/ true);
    GoBack(), TapBeside();
    ASSERT_TRUE(popup);
    // The hint holds off at first: these 1.5 seconds pass without a flash, and it comes after one
    // more.
    EXPECT_FALSE(Flashes("howToPlay/next"));
    Wait(1);
    EXPECT_TRUE(Flashes("howToPlay/next"));

    popup->ShowPage(3);
    // Having seen the last page is enough: back on index 2, the popup points to its close button
    // and going back works again. It reports 3, the page on show, and not the 4 reached before.
    Choose("howToPlay/previous");
    Wait(4);
    EXPECT_TRUE(Flashes("howToPlay/close"));
    EXPECT_FALSE(Flashes("howToPlay/next"));
    GoBack();
    EXPECT_THAT(pagesReached, ElementsAre(3));
}
