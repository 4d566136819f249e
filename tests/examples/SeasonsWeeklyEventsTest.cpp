/*
 * Plays the weekly events as a person would, by the controls on the screen, while the clock jumps
 * by hours, days or weeks and the toy is started again in between. The steps of EventPlayer build
 * on each other: StartWithAnEvent gets past the first wait, OpenMap leads to the map, and WinLevel
 * goes from there to a won board. They wait through its own WaitUntil, which throws when the time
 * is up, so a step that can't be done ends the test.
 */
#include <set>

#include <gmock/gmock.h>

#include "SeasonsPlayer.h"
#include "core/app/KVNAppManager.h"
#include "core/values/KVNHash.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"
#include "engine/text/Label.h"
#include "events/screens/VYKWeeklyEventsNewEventPromptController.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

namespace
{
/// Plays the toy's weekly events, and may turn or switch off the phone at any step.
struct EventPlayer : SeasonsPlayer
{
    static VYKWeeklyEventsManager& Events() { return *VYKWeeklyEventsManager::instance(); }

    /// The goals and levels that a win brings are closed without a look.
    void WaitUntil(const std::function<bool()>& isThere, const std::string& what)
    {
        // Looks for these screens at every poll, since one of them may lie over the awaited
        // control. A test can therefore not rely on finding them open after a wait.
        SeasonsPlayer::WaitUntil(
            [&]
            {
                for (const char* name : {"goals/doneButton", "goalsTutorial/close", "levelUp/primary"})
                    if (robot->CanTouch(name))
                        robot->Tap(name);
                return isThere();
            },
            what);
    }
    /// People wait until a screen has come to rest.
    void Choose(const std::string& name)
    {
        WaitUntil([&] { return robot->CanTouch(name); }, name);
        robot->Wait(0.5f);
        robot->Tap(name);
    }
    /// A new player waits two days for the first event.
    void StartWithAnEvent()
    {
        Start();
        // Three days, one more than the wait itself.
        for (int day = 0; day < 3; ++day)
            Choose("game/nextDay");
        robot->Wait(0.5f);
    }
    void OpenMap()
    {
        Choose("toolbar/looks");
        WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the map");
    }
    /// From the map to the board, which is won at once; then the map shows the next level.
    void WinLevel()
    {
        // Read before the game, to measure the win against it: from 1 it has to go to 2, and on
        // the last level to one more than the event has.
        const int level = Events().highestUnlockedLevel();
        // A prompt may have come up with a play button of its own, which leads to the board as
        // well.
        Choose(robot->CanTouch("eventPrompt/play") ? "eventPrompt/play" : "eventMap/play");
        // Gives a video the time to come up before looking for it.
        robot->Wait(0.6f);
        if (robot->Sees("fullScreenAd"))
            WatchVideo();
        WaitUntil([&] { return !robot->Sees("eventMap"); }, "the board");
        Choose("game/win");
        // The win counts at once, before the map has come back.
        EXPECT_EQ(Events().highestUnlockedLevel(), level + 1);
    }
    /// The event has something to offer.
    bool IsBadgeInPlayMenu()
    {
        // Opens the menu and closes it again, so it needs the toolbar within reach and leaves no
        // screen behind.
        Choose("toolbar/play");
        WaitUntil([&] { return robot->CanTouch("playMenu/cancel"); }, "the play menu");
        const bool isThere = robot->Sees("playMenu/badge");
        Choose("playMenu/cancel");
        return isThere;
    }
    void WatchVideo()
    {
        // The tap that follows doesn't check for the button, so this wait has to be long enough
        // for it to be there.
        robot->Wait(5.5f);
        robot->Tap("fullScreenAd/close");
        ++numVideos;
    }

    int numVideos = 0;
};
}  // namespace

TEST_F(EventPlayer, WaitsTwoDaysForTheFirstEvent)
{
    Start();
    Choose("toolbar/looks");
    WaitUntil([&] { return robot->CanTouch("eventPrompt/close"); }, "the prompt");
    // The prompt comes even before the event has begun, but offers no way to play.
    EXPECT_FALSE(robot->Sees("eventPrompt/play"));
    EXPECT_THAT(
        robot->Find("eventPrompt/text")->Need<Label>().text(), testing::HasSubstr("starts on March 16 at 10:00"));
    Choose("eventPrompt/close");
    Choose("game/nextDay");
    Choose("game/nextDay");
    Start();  // the event is announced now
    Choose("eventPrompt/play");
    WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the map");
}

TEST_F(EventPlayer, KeepsTheDaysThatItHasSkipped)
{
    Start();
    const KVNDateTime firstDay = KVNDateTime::Today();
    Choose("game/nextWeek");
    Choose("game/nextWeek");
    // The 14 days were skipped with the toy's own buttons, and a restart must neither lose them
    // nor add them twice. The 20 days of the later start then come on top, which makes 34.
    Start();
    EXPECT_EQ(KVNDateTime::Today() - firstDay, std::chrono::days(14));
    Start(/*later*/ std::chrono::days(20));
    EXPECT_EQ(KVNDateTime::Today() - firstDay, std::chrono::days(34));
}

TEST_F(EventPlayer, MayPressLongOnItsWayToAnEvent)
{
    StartWithAnEvent();
    // Holds the finger down for 1.2 seconds in all, with the disturbance halfway, and then waits a
    // second for what the lifting leads to.
    const auto hold = [&](const std::string& name, const std::function<void()>& disturb)
    {
        WaitUntil([&] { return robot->CanTouch(name); }, name);
        robot->Wait(0.5f);
        robot->Press(robot->PlaceOf(name));
        robot->Wait(0.6f);
        disturb();
        robot->Wait(0.6f);
        robot->Lift();
        robot->Wait(1);
    };
    hold("eventButton/event", [] {});
    // Going back takes the map away under the finger, so lifting it afterwards must not start the
    // deal.
    hold("eventMap/play", [&] { robot->PressBack(); });
    EXPECT_FALSE(Events().IsWeeklyEventsDealInProgress()) << "it has left the map";
    hold("eventButton/event", [] {});
    // The same long press without the disturbance has to start the deal, which shows that it was
    // going back that prevented it.
    hold("eventMap/play", [] {});
    EXPECT_TRUE(Events().IsWeeklyEventsDealInProgress());
}

TEST_F(EventPlayer, FollowsALinkToTheMapOnceNoOtherScreenIsOpen)
{
    StartWithAnEvent();
    Choose("toolbar/play");
    WaitUntil([&] { return robot->CanTouch("playMenu/cancel"); }, "the play menu");
    const auto followLink = [&]
    {
        robot->engine.application().onDeepLinkActivated.Trigger("seasons://launch?map");
        robot->Wait(1);
    };
    // While the play menu is open, the link opens nothing yet; the map comes as soon as the menu
    // has gone.
    followLink();
    EXPECT_FALSE(robot->Sees("eventMap"));
    Choose("playMenu/cancel");
    WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the map");
    // With the map already open the link has to be used up, or the map would return after going
    // back.
    followLink();
    robot->PressBack();
    robot->Wait(2);
    EXPECT_FALSE(robot->Sees("eventMap")) << "it doesn't come back by itself";
}

TEST_F(EventPlayer, PlaysAWholeEvent)
{
    StartWithAnEvent();
    Phone::instance().ads.Choose("usual");
    OpenMap();
    const int numLevels = Events().dealsInCurrentEvent();
    for (int level = 1; level <= numLevels; ++level)
    {
        SCOPED_TRACE(level);
        WinLevel();
        // Turns the phone after every second level: sideways after level 2, upright after level 4,
        // sideways again after level 6.
        if (level % 2 == 0)
            robot->Turn(level % 4 == 0 ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft);
        // WinLevel can go on from the map or from the prompt. The badges are awaited too, as they
        // follow the last level, and are closed after the loop.
        WaitUntil(
            [&] {
                return robot->CanTouch("eventMap/play") || robot->CanTouch("eventPrompt/play") ||
                       robot->CanTouch("badges/close");
            },
            "the next level");
    }
    EXPECT_TRUE(Events().eventCompleted());
    EXPECT_GT(numVideos, 0);

    Choose("badges/close");
    EXPECT_EQ(Events().GetCurrentBadgeStatus(), VYKWeeklyEventBadgeStatus::ThirdBadge);
    Choose("eventMap/play");  // leads home now
    WaitUntil([&] { return robot->CanTouch("game/nextWeek"); }, "the panel");
    EXPECT_FALSE(robot->Sees("eventButton/event"));
    EXPECT_FALSE(IsBadgeInPlayMenu());

    // ShiftCalendar takes a distance, so the current time is subtracted from the goal, which is
    // one hour before the next event.
    robot->engine.clock().ShiftCalendar(Events().nextEventRefreshTime() - KVNDateTime::Now() - std::chrono::hours(1));
    Start();
    robot->Wait(1);
    EXPECT_FALSE(robot->Sees("eventPrompt")) << "nobody is told to hurry who has done it all";
    Choose("game/nextWeek");
    WaitUntil([&] { return robot->CanTouch("eventButton/event"); }, "the next event");
    EXPECT_TRUE(IsBadgeInPlayMenu());
}

TEST_F(EventPlayer, IsToldOncePerEventThatItIsAlmostOver)
{
    StartWithAnEvent();
    for (int week = 0; week < 2; ++week)
    {
        Start();
        Choose("eventPrompt/close");  // it is announced
        // 156 hours after its start, the event has 12 of its 168 hours left.
        robot->engine.clock().ShiftCalendar(
            Events().currentEventStartDate() + std::chrono::hours(6 * 24 + 12) - KVNDateTime::Now());
        Start();
        WaitUntil([&] { return robot->CanTouch("eventPrompt/close"); }, "the warning");
        EXPECT_EQ(robot->Find("eventPrompt/title")->Need<Label>().text(), "Almost over");
        Choose("eventPrompt/close");
        Start();
        robot->Wait(3);
        EXPECT_FALSE(robot->Sees("eventPrompt"));
        // From 12 hours before the end, a day leads 12 hours into the next event, which has to be
        // announced and give its own warning in the second round.
        robot->engine.clock().ShiftCalendar(std::chrono::days(1));
    }
}

TEST_F(EventPlayer, GoesOnAfterARestartAtEachStep)
{
    StartWithAnEvent();
    OpenMap();
    Choose("eventMap/play");
    Start();  // the deal is still there
    Choose("game/win");
    Start();  // while the win is cheered
    // The toy was left right after the win, so level 2 is open only if the win was saved without
    // waiting for the cheers to end.
    EXPECT_EQ(Events().highestUnlockedLevel(), 2);
    OpenMap();
    Choose("eventMap/play");
    Choose("game/win");
    WaitUntil([&] { return robot->Sees("eventMap"); }, "the map");
    Start();  // while the map shows the way to the next level
    EXPECT_EQ(Events().highestUnlockedLevel(), 3);
    // The panel can be used, so nothing of the interrupted step stands in the way.
    Choose("game/nextDay");
}

TEST_F(EventPlayer, TriesAgainAfterALostDeal)
{
    StartWithAnEvent();
    OpenMap();
    Choose("eventMap/play");
    // Moves until the message box comes, at most 20 times. Should it not come, the next choice
    // waits in vain and ends the test.
    for (int move = 0; move < 20 && !robot->CanTouch("messageBox/button1"); ++move)
    {
        Choose("game/move");
        robot->Wait(1);
    }
    Choose("messageBox/button1");  // takes back the move too many
    const int deal = Events().GetCurrentDealNumber();
    // The first loss brings the same deal again, the second a different one.
    for (const bool isSame : {true, false})
    {
        Choose("game/lose");
        Choose("messageBox/button1");
        Choose("game/move");
        EXPECT_EQ(Events().GetCurrentDealNumber() == deal, isSame);
    }
    Choose("game/win");
    WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the next level");
}

TEST_F(EventPlayer, MayHurryTheObjectiveAlongOrTurnThePhoneMeanwhile)
{
    StartWithAnEvent();
    OpenMap();
    // Until the board can be played.
    const auto timeIntro = [&](const std::function<void()>& disturb)
    {
        Choose("eventMap/play");
        // The board can be seen but its button can't be touched: that is how the objective in
        // front of it is recognised.
        WaitUntil([&] { return robot->Sees("game") && !robot->CanTouch("game/win"); }, "the objective");
        disturb();
        float seconds = 0;
        // Each poll adds the tenth of a second that lies between two polls, so 30 polls count as 3
        // seconds.
        WaitUntil([&] { return seconds += 0.1f, robot->CanTouch("game/win"); }, "the board");
        return seconds;
    };
    const auto win = [&](const std::function<void()>& disturb)
    {
        Choose("game/win");
        EXPECT_FALSE(CanUse("toolbar/looks")) << "or the cheers would go to the next game";
        robot->Wait(1);
        disturb();
        WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the next level");
    };
    const float usual = timeIntro([] {});
    win([] {});
    // The tap goes to the place of the win button while that can't be touched yet. It must shorten
    // the objective without winning, since the deal is won only in the next line.
    EXPECT_LT(timeIntro([&] { robot->Tap(robot->PlaceOf("game/win")); }), usual / 2);
    // Leaves the phone sideways, so that turning it upright during the next objective is a real
    // turn.
    win([&] { robot->Turn(ScreenOrientation::LandscapeLeft); });
    EXPECT_LT(timeIntro([&] { robot->Turn(ScreenOrientation::Portrait); }), usual / 4);
}

TEST_F(EventPlayer, SeesTheWeekTurn)
{
    StartWithAnEvent();
    OpenMap();
    WinLevel();
    WaitUntil([&] { return robot->CanTouch("eventMap/play"); }, "the next level");
    const KVNDateTime start = Events().currentEventStartDate();
    // The week ends while the map is open, so the toy has to notice it without a restart.
    robot->engine.clock().ShiftCalendar(std::chrono::days(7));
    Choose("eventPrompt/close");  // that event has ended
    WaitUntil([&] { return robot->CanTouch("game/nextWeek"); }, "the panel");
    EXPECT_EQ(Events().currentEventStartDate(), start + std::chrono::days(7));
    // One level was won in the old event, and it must not count for the new one.
    EXPECT_EQ(Events().dealsCompleted(), 0);
}

TEST_F(EventPlayer, HearsWeeksLaterWhichEventHasEnded)
{
    StartWithAnEvent();
    robot->engine.clock().ShiftCalendar(KVNDateTime(2026, 12, 30) - KVNDateTime::Now());
    OpenMap();
    WinLevel();
    // Kept as text before the time moves on, because the current definition will then be that of
    // another event.
    const std::string event = Events().GetCurrentEventDefinition()->GetEventLocationName().Say();
    // This leads into the next year, yet the prompt has to show the year of the event that has
    // ended.
    robot->engine.clock().ShiftCalendar(std::chrono::weeks(3));
    Start();
    WaitUntil([&] { return robot->CanTouch("eventPrompt/play"); }, "the prompt");
    EXPECT_EQ(robot->Find("eventPrompt/title")->Need<Label>().text(), "Event over: " + event);
    EXPECT_EQ(robot->Find("eventPrompt/year")->Need<Label>().text(), "2026");
}

TEST_F(EventPlayer, LosesADealWithItsEvent)
{
    StartWithAnEvent();
    OpenMap();
    Choose("eventMap/play");
    WaitUntil([&] { return robot->CanTouch("game/move"); }, "the board");
    EXPECT_TRUE(robot->Sees("objective/container"));
    // The event ends in the middle of a deal, which has to end with it and take its objective off
    // the screen.
    robot->engine.clock().ShiftCalendar(std::chrono::days(7));
    WaitUntil([&] { return !Events().IsWeeklyEventsDealInProgress(); }, "the next event");
    EXPECT_FALSE(robot->Sees("objective/container"));
}

TEST_F(EventPlayer, FindsAnEventInEveryWeekOfTheYear)
{
    StartWithAnEvent();
    std::set<int> weeks;
    // 53 steps through 52 weeks: one index comes up twice, and the set reaches 52 only if no week
    // is left out.
    for (int week = 0; week < 53; ++week)
    {
        SCOPED_TRACE(week);
        Choose("game/nextWeek");
        weeks.insert(Events().GetCurrentWeekIndex());
        EXPECT_TRUE(Events().GetCurrentEventDefinition()->eventResources->GetBadgeTextureForStatus(
            VYKWeeklyEventBadgeStatus::ThirdBadge));
        WaitUntil([&] { return robot->CanTouch("eventButton/event"); }, "the event's button");
        // Deals count from 0, so the last one has the number of deals less one. Its goal is
        // fetched first and must then be there.
        const auto lastDeal = Events().GetDealObjective(Events().dealsInCurrentEvent() - 1);
        lastDeal->RetrieveBackingGoal(/*updateStatValue*/ true);
        EXPECT_TRUE(lastDeal->backingGoal());
    }
    EXPECT_EQ(weeks.size(), 52u);
}

TEST_F(EventPlayer, GetsBadgesBackByALink)
{
    StartWithAnEvent();
    // The link carries the number of badges and, beside it, the MD5 of that number followed by the
    // salt; both are made from the same 3 here.
    const std::string hash = CalcMD5("3" + Settings::Text("badgeRestoreSalt"));
    KVNAppManager::instance()->OnLaunchedWithUrl.Trigger("seasons://launch?brst=3&brsth=" + hash);
    EXPECT_EQ(Events().archives().GetNumBadgesEarned(), 3);
    Choose("toolbar/hint");
    WaitUntil([&] { return robot->CanTouch("badges/close"); }, "the badges");
    EXPECT_TRUE(robot->Sees("star")) << "the player hasn't seen them yet";
    Choose("badges/close");
    // The first look has shown the badges to the player, so the star must be gone the second time.
    Choose("toolbar/hint");
    robot->Wait(1);
    EXPECT_FALSE(robot->Sees("star"));
}

TEST_F(EventPlayer, MayBeInvitedByAGameOfItsOwn)
{
    StartWithAnEvent();
    auto& prompt = KVNUIManager::instance()->InstantiateMultiLayoutUI<VYKWeeklyEventsNewEventPromptController>(
        TemplatePath{"screens/events/new_event/screen.xml"});
    bool isAccepted = false;
    prompt.SetOnPlayButtonPressed([&] { isAccepted = true; });
    KVNUIManager::instance()->ShowView(prompt);
    Choose("newEventPrompt/play");
    EXPECT_TRUE(isAccepted);
    // Play has only called the function that was set: the prompt is still open and has to be
    // closed separately.
    Choose("newEventPrompt/close");
    WaitUntil([&] { return robot->CanTouch("game/nextDay"); }, "the panel");

    Choose("toolbar/play");
    WaitUntil([&] { return robot->CanTouch("playMenu/cancel"); }, "the play menu");
    // No wait follows, so the menu has to go and the map has to come within this call.
    VYKWeeklyEventsUIManager::instance()->OnWeeklyEventsNewEventPromptTryNowPressed();
    EXPECT_FALSE(robot->Sees("playMenu")) << "it makes way for the map at once";
    EXPECT_TRUE(robot->Sees("eventMap"));
}
