/*
 * Checks what happens after a daily challenge is won: a crown flies to its day in the month, then
 * on to the meter, before the results appear. Most tests start that step alone for a day whose
 * crown is already in the history, and follow it by its sounds; the last one wins a real board. A
 * counter of callbacks shows whether the step reported its end, and how often. Turns, pauses,
 * cancelling and a missing object are thrown in at different stages.
 */
#include "CalendarPlayer.h"
#include "ConsoleWatch.h"
#include "core/flow/KVNISequence.h"
#include "daily/art/VYKCrownImageBank.h"
#include "engine/controls/Slider.h"
#include "engine/interface/UIRect.h"
#include "presentation/widgets/KVNHotSwapImage.h"

namespace
{
struct DailyVictory : CalendarPlayer
{
    /// Only the step, for a day that has its crown already.
    void StartCrownStep(KVNDateTime day)
    {
        step = screens().CreateDailyChallengeCrownVictorySequence(day);
        // Cleared before the start, so a step that ended immediately would still be counted.
        numCallbacks = 0;
        step->StartSequence([this] { ++numCallbacks; });
    }
    void WaitForSound(const std::string& clip)
    {
        board.WaitUntil([&] { return Hears(clip); }, clip);
    }
    /// Whether the flying crown hides that picture exactly.
    testing::AssertionResult Covers(const std::string& name) const
    {
        const auto corners = Find("dailyVictory/icon")->uiRect()->worldCorners();
        const auto wanted = Find(name)->uiRect()->worldCorners();
        // Two opposite corners settle position and size together. Their distances are added and
        // must stay under a fiftieth of the picture's diagonal: 2 units for a diagonal of 100.
        const float miss = glm::distance(corners[0], wanted[0]) + glm::distance(corners[2], wanted[2]);
        if (miss < glm::distance(wanted[0], wanted[2]) / 50)
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "it misses " << name << " by " << miss;
    }
    CrownImages FlyingCrown() const
    {
        return CrownImages{Find("icon/crown")->Need<KVNHotSwapImage>().GetCurrentHotSwapImageIndex()};
    }
    void TurnDevice()
    {
        const bool isUpright = engine.screen().height() > engine.screen().width();
        Turn(isUpright ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
    }
    void Win(KVNDateTime day)
    {
        board.logic().LoadDailyChallenge(day);
        // Both conditions are needed: the board from before may still be playable while the daily
        // one loads.
        board.WaitUntil([&] { return board.game().gameDate() == day && board.CanPlay(); }, "the daily board");
        board.Solve();
    }

    std::shared_ptr<KVNISequence> step;
    int numCallbacks = 0;
};
}  // namespace

TEST_F(DailyVictory, FliesTheCrownToItsDayAndOnToTheMeterHoweverTheDeviceIsHeld)
{
    // Nine jeweled crowns and the plain one on the 12th make ten, just enough for the first
    // trophy.
    OpenGameWith(DailyHistory().Month(2026, 3, "JJJJJJJJJ..c"));
    StartCrownStep({2026, 3, 12});
    EXPECT_EQ(FlyingCrown(), CrownImages::Crown);
    WaitForSound("crownDrop");
    // The history already holds the won crown, but the banner starts one short and hides it on its
    // day until the flying one has landed.
    EXPECT_EQ(Reads("wonMonth/count"), "9/31");
    EXPECT_FALSE(Sees("wonMonth/day12/crown"));
    TurnDevice();
    Wait(0.1f);
    EXPECT_FALSE(Sees("wonMonth/day12/crown")) << "it is still in the air";

    WaitFor("wonMonth/day12/crown");
    EXPECT_TRUE(Covers("wonMonth/day12/crown"));
    // Turned while the crown rests on its day: it must follow the picture to its new place.
    TurnDevice();
    Wait(0.1f);
    EXPECT_TRUE(Covers("wonMonth/day12/crown"));

    WaitForSound("dcNumberIncrease");
    EXPECT_TRUE(Covers("wonMonth/crownIcon"));
    EXPECT_EQ(Reads("wonMonth/count"), "10/31");
    // The number runs ahead of the bar: at this sound the text says 10 while the bar still stands
    // at 9/31. It moves up by the time the trophy sounds.
    EXPECT_FLOAT_EQ(Find("wonMonth/lane")->Need<Slider>().value(), 9.0f / 31);
    WaitForSound("trophyEarnedOnMeter");
    EXPECT_FLOAT_EQ(Find("wonMonth/lane")->Need<Slider>().value(), 10.0f / 31);

    Wait(2);
    EXPECT_EQ(numCallbacks, 1);
    EXPECT_FALSE(Sees("dailyVictory"));

    // The banner serves the next win as well, for which no trophy cheers.
    DailyHistory().Month(2026, 3, ".............J").AddTo(challenges().archives());
    // This is the eleventh crown, one past the threshold.
    StartCrownStep({2026, 3, 14});
    EXPECT_EQ(FlyingCrown(), CrownImages::JeweledCrown);
    bool hasCheered = false;
    // The sound is looked for at every check and remembered, as it may be over before the callback
    // comes. The comma lets only the callback end the wait.
    board.WaitUntil([&] { return hasCheered |= Hears("trophyEarnedOnMeter"), numCallbacks > 0; }, "the end");
    EXPECT_FALSE(hasCheered);
}

TEST_F(DailyVictory, LeavesNothingBehindWhereverItIsCancelled)
{
    OpenGameWith(DailyHistory().Crowns(2026, 3, 10));
    // The moments are spread over the whole step, from its very start to 6.5 seconds in.
    for (const float seconds : {0.0f, 1.3f, 1.9f, 2.9f, 4.5f, 5.3f, 6.5f})
    {
        SCOPED_TRACE(seconds);
        StartCrownStep({2026, 3, 10});
        Wait(seconds);
        // Although the callback is asked for, an immediate cancel is expected not to make it.
        step->CancelSequence(/*performCallback*/ true, /*immediate*/ true);
        Wait(2);
        EXPECT_FALSE(Sees("dailyVictory"));
        EXPECT_EQ(numCallbacks, 0);
    }
}

TEST_F(DailyVictory, EndsAtOnceWhenSomethingIsMissing)
{
    ConsoleWatch::ExpectError("The daily challenge's victory");
    OpenGameWith(DailyHistory().Crowns(2026, 3, 3));
    StartCrownStep({2026, 3, 3});
    WaitForSound("crownDrop");
    // Takes the whole day away while the crown is flying to it. The step has to give up, yet still
    // report its end, once and not again later.
    Find("wonMonth/day3/patch")->parent()->Destroy();
    Wait(0.1f);
    EXPECT_EQ(numCallbacks, 1);
    EXPECT_FALSE(Sees("dailyVictory"));
    Wait(3);
    EXPECT_EQ(numCallbacks, 1);
}

TEST_F(DailyVictory, ArrivesAtTheResultsThroughTapsTurnsAndPauses)
{
    // The 28th completes February, so this win earns gold.
    OpenGameWith(DailyHistory().Crowns(2026, 2, 27));
    Win({2026, 2, 28});

    bool sawCalendar = false, sawGold = false;
    for (int round = 0; round < 100 && !Sees("results"); ++round)
    {
        // Both sights pass before the results come, so they are collected from round to round.
        sawCalendar |= Sees("wonMonth");
        sawGold |= Reads("dailyVictory/metal/front") == "Gold";
        if (Sees("levelUp"))
            PressBack();
        else
            Tap(Vector2(20, engine.screen().height() / 2));
        if (round % 2 == 0)
            TurnDevice();
        // Every fifth round the game sleeps ten minutes in the background, every second one the
        // device turns, so the disturbances fall at changing moments.
        if (round % 5 == 0)
        {
            engine.SetPaused(true);
            engine.clock().Sleep(600);
            engine.SetPaused(false);
        }
        Wait(0.3f);
    }
    EXPECT_TRUE(sawCalendar);
    EXPECT_TRUE(sawGold);
    EXPECT_TRUE(Sees("results"));
    EXPECT_FALSE(Sees("dailyVictory"));
}
