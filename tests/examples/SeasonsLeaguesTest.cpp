/*
 * Plays league games and checks points, promotions, standings and the hub's buttons, also when the
 * phone is turned or restarted in between. Play returns as soon as the standings are in sight,
 * while the points are still to be counted; WaitForTheButtons then answers what pops up until the
 * hub can be used again. BeginAnew and GiveHuman set up a league directly, so that a single win
 * can decide a promotion.
 */
#include "ConsoleWatch.h"
#include "SeasonsPlayer.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/values/KVNHash.h"
#include "engine/files/Settings.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesFramletDefinitions.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

namespace
{
/// Plays in the toy's leagues, and may turn the phone or switch it off at any moment.
struct LeaguePlayer : SeasonsPlayer
{
    LeaguePlayer() { Start(); }

    /// With something wrong in the toy's data.
    void StartWith(const std::function<void(VYKLeaguesFramletDefinitions&)>& fault)
    {
        // Replaces the robot that the constructor has started.
        robot.emplace("phone");
        robot->Open("scenes/seasons.xml");
        // Comes after the scene is opened but before the first update is waited for, so that the
        // fault is there before the screens are asked for.
        fault(*Leagues().GetLeaguesFramletDefs());
        WaitUntil([&] { return KVNAppManager::instance()->FirstUpdatePerformed(); }, "the save");
    }

    /// Whatever else asks something on the way, be it for a goal or a level, gets an answer.
    void GoOnUntil(const std::function<bool()>& isThere, const std::string& what)
    {
        const auto answer = [&]
        {
            // One answer per look, then everything is checked anew, since a tap may bring up the
            // next question.
            for (const char* way : {"promotion/next", "leaguesHelp/ok", "messageBox/button1", "levelUp/primary",
                     "goalsTutorial/close", "goals/doneButton"})
                if (CanUse(way))
                    return robot->Tap(way);
        };
        WaitUntil([&] { return isThere() || (answer(), false); }, what, /*longestSeconds*/ 60);
    }
    void GoOnTo(const std::string& button)
    {
        GoOnUntil([&] { return CanUse(button); }, button);
        robot->Tap(button);
    }

    void OpenTheHub()
    {
        GoOnTo("toolbar/clear");
        WaitUntil([&] { return robot->Sees("leaguesHub"); }, "the hub");
        robot->Wait(1);
    }
    /// Until the points begin to fly.
    void Play(const char* result)
    {
        // Needs an open hub, as the next game is started from its footer. The result completes a
        // button's name: "win" taps "game/win".
        GoOnTo("nextGame/play");
        GoOnTo(std::string("game/") + result);
        GoOnTo("leagueResults/next");
        WaitUntil([&] { return robot->Sees("leaguesHub"); }, "the standings");
    }
    // The hub hides its buttons while the standings move, so having all three back means that the
    // sequence has ended.
    bool HasButtons() const
    {
        return CanUse("leaguesHub/close") && CanUse("leaguesHub/help") && CanUse("nextGame/play");
    }
    void WaitForTheButtons()
    {
        GoOnUntil([&] { return HasButtons(); }, "the buttons");
    }

    static VYKLeaguesManager& Leagues() { return *VYKLeaguesManager::instance(); }
    static VYKLeaguesParticipantData& Human() { return *Leagues().GetHumanPlayerParticipantData(); }
    static void BeginAnew()
    {
        KVNDictionaryStorage empty;
        // A new league would otherwise open the help by itself and disturb the runs that follow.
        empty.SetBool("LeaguesAutoShowLeaguesInfoPopup", false);
        Leagues().LoadMyData(empty);
    }
    static void GiveHuman(int points)
    {
        // The order matters: points first, then the ranking made from them, and the hub last, so
        // that it draws the new standings. No rank animation is started, which would mix with that
        // of the next game.
        Human().SetPoints(points);
        Leagues().UpdateRanking();
        Leagues().RefreshPointsAndRanks();
        VYKLeaguesUIManager::instance()->RefreshHubUI(
            /*shouldScrollToPlayer*/ true, /*needsToPlayRankAnimation*/ false);
    }
};
}  // namespace

TEST_F(LeaguePlayer, ClimbsFromTheFirstOpeningToTheNextLeague)
{
    OpenTheHub();
    // Opens by itself at the first visit. The end of this test checks that it doesn't come again.
    EXPECT_TRUE(robot->Sees("leaguesHelp"));
    WaitForTheButtons();
    robot->PressBack();
    robot->Wait(1);
    EXPECT_TRUE(HasButtons()) << "the back key leaves it open";

    Play("lose");
    robot->Wait(1);
    EXPECT_TRUE(robot->Sees("pointsBadge"));
    EXPECT_FALSE(robot->Sees("leaguesHub/close"));
    WaitForTheButtons();
    EXPECT_FALSE(robot->Sees("pointsBadge"));
    EXPECT_EQ(Human().currentPoints, 0);

    // Five wins at 10 points each make 50, which is enough for the next league.
    for (int game = 0; game < 5; ++game)
    {
        Play("win");
        robot->Wait(2);
        WaitForTheButtons();
    }
    EXPECT_EQ(Leagues().GetCurrentLeagueTierId(), 1);
    robot->Tap("leaguesHub/close");
    robot->Wait(1);
    EXPECT_FALSE(robot->Sees("leaguesHub"));
    OpenTheHub();
    EXPECT_TRUE(HasButtons()) << "nothing pops up any more";
}

TEST_F(LeaguePlayer, KeepsThePointsWhenThePromotionCutsTheirCountShort)
{
    OpenTheHub();
    WaitForTheButtons();
    // A win now brings 30, so 40 points become 70 and the promotion comes while they are still
    // being counted.
    Leagues().leaguesConfiguration->pointsForGamePlacement = {30, -10};
    GiveHuman(40);
    Play("win");
    WaitUntil([&] { return CanUse("promotion/next"); }, "the promotion");
    EXPECT_TRUE(KVNUIManager::instance()->IsShowingUI<KVNIPopup>()) << "other notices wait for it";
    robot->Tap("promotion/next");
    // Thirty looks over three seconds, as a count that still went on would show another number in
    // one of them.
    for (int moment = 0; moment < 30; ++moment)
    {
        robot->Wait(0.1f);
        ASSERT_EQ(robot->Find("player/points")->Need<Label>().text(), "70");
    }
}

TEST_F(LeaguePlayer, GetsTheButtonsBackWhateverHappens)
{
    OpenTheHub();
    enum Disturbance
    {
        Turn,
        BackKey,
        TapBeside,
        Restart
    };
    bool isSideways = false;
    // Two outcomes, four disturbances and six moments make 48 runs, all with one robot except
    // where it is restarted.
    for (const bool isPromotion : {false, true})
        for (const Disturbance disturbance : {Turn, BackKey, TapBeside, Restart})
            for (const float moment : {0.2f, 1.3f, 2.5f, 4.0f, 5.5f, 7.0f})
            {
                SCOPED_TRACE(testing::Message() << "promotion " << isPromotion << ", disturbance " << disturbance
                                                << ", after " << moment << " s");
                WaitForTheButtons();
                // The run before may have ended in a higher league, so every run begins in the
                // lowest one.
                BeginAnew();
                GiveHuman(isPromotion ? 40 : 10);
                Play("win");
                robot->Wait(moment);
                // The side changes with each run, so that every turn really is one. Six turns
                // bring the phone upright again before the other disturbances begin.
                if (disturbance == Turn)
                    robot->Turn(
                        (isSideways = !isSideways) ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
                else if (disturbance == BackKey)
                    robot->PressBack();
                else if (disturbance == TapBeside)
                    robot->Tap(Vector2(5, 5));
                else
                {
                    Start();
                    OpenTheHub();
                }
                WaitForTheButtons();
                // Looks twice, three seconds apart, in case a late step takes the buttons away
                // again.
                robot->Wait(3);
                WaitForTheButtons();
                // A win brings 10 points: 40 become 50 and lead to the next league, 10 become 20
                // and don't. The points stay after the promotion.
                ASSERT_EQ(Leagues().GetCurrentLeagueTierId(), isPromotion ? 1 : 0);
                ASSERT_EQ(Human().currentPoints, isPromotion ? 50 : 20);
            }
}

TEST_F(LeaguePlayer, FindsAnotherCatAtTheEndOfTheHighestLeagueOnSunday)
{
    OpenTheHub();
    WaitForTheButtons();
    // Far more than a league asks for. The two calls below carry out the promotion without a game.
    GiveHuman(1500);
    Leagues().UpdateLeaguesPromotionParticipantLogic();
    Leagues().RefreshIsPromoting();
    ASSERT_TRUE(Leagues().IsAtMaxLeagueTier());
    Play("win");
    robot->Wait(2);
    WaitForTheButtons();

    const VYKLeaguesParticipantPtr last = Leagues().GetActiveParticipant(20);
    // A cat whose turn comes next keeps its place even when it is last; otherwise another one
    // takes it. The comparison after the restart covers both cases.
    const bool playsNext = Leagues().GetActiveLeaguesPlayer(1) == last;
    // Kept as a number, since the participants are looked up anew after the restart.
    const int former = last->uniqueId;
    robot->engine.clock().ShiftCalendar(std::chrono::days(1));
    Start();
    // One day was added, so the test relies on a calendar that begins on a Saturday.
    EXPECT_EQ(KVNDateTime::Today().weekday(), std::chrono::Sunday);
    EXPECT_EQ(Leagues().GetActiveParticipant(20)->uniqueId == former, playsNext);
    OpenTheHub();
    WaitForTheButtons();
}

TEST_F(LeaguePlayer, ChoosesAnotherFace)
{
    OpenTheHub();
    WaitForTheButtons();
    const std::string former = Leagues().GetUsersCurrAvatar()->name;

    robot->Tap("player/edit");
    robot->Wait(1);
    const UIRect& carousel = robot->Find("avatarSelector/carousel")->Need<UIRect>();
    // 50 units inside the right edge, where a neighbour of the chosen face lies. ToScreen is
    // needed because the rect is in the carousel's own coordinates.
    robot->Tap(carousel.ToScreen({carousel.rect().xMax() - 50, 0}));
    robot->Wait(0.5f);
    robot->Tap("avatarSelector/done");
    robot->Wait(1);
    const std::string chosen = Leagues().GetUsersCurrAvatar()->name;
    EXPECT_NE(chosen, former);
    EXPECT_EQ(robot->Find("player/face/picture")->Need<Image>().sprite()->name, chosen);

    // The choice must have been saved by now, as nothing but the restart follows.
    Start();
    EXPECT_EQ(Leagues().GetUsersCurrAvatar()->name, chosen);
}

TEST_F(LeaguePlayer, KeepsANewName)
{
    OpenTheHub();
    WaitForTheButtons();
    VYKLeaguesUIManager::instance()->UpdateLeaguesAvatarUINickname("Minka");
    EXPECT_EQ(robot->Find("player/name")->Need<Label>().text(), "Minka");
    robot->Tap("leaguesHub/close");
    robot->Wait(1);
    OpenTheHub();
    EXPECT_EQ(robot->Find("player/name")->Need<Label>().text(), "Minka");
}

TEST_F(LeaguePlayer, IsRaisedByALinkWhileTheStandingsMove)
{
    OpenTheHub();
    WaitForTheButtons();
    Play("win");
    robot->Wait(2);
    // The link names league 2 in lrst, and lrsth holds the MD5 of that number followed by the salt
    // from the settings. It arrives two seconds into the movement of the standings.
    KVNAppManager::instance()->OnLaunchedWithUrl.Trigger(
        "toy://launch?lrst=2&lrsth=" + CalcMD5("2" + Settings::Text("leaguesRestoreSalt")));
    EXPECT_EQ(Leagues().GetCurrentLeagueTierId(), 2);
    // One frame is all the hub gets to show the new league and its buttons.
    robot->NextFrame();
    EXPECT_EQ(robot->Find("leaguesHub/tier/name")->Need<Label>().text(), "Cushion league");
    EXPECT_TRUE(HasButtons());
}

TEST_F(LeaguePlayer, GetsTheCloseButtonBackWithoutAFooterOrAPromotionPopup)
{
    ConsoleWatch::ExpectError("Unable to find matching next game footer framlet");
    StartWith(
        [](VYKLeaguesFramletDefinitions& screens)
        {
            // Without a footer there is no "nextGame/play", so neither Play nor HasButtons can
            // serve here. The game is dealt directly, and only the close button is waited for.
            screens.leaguesHubFooterFramlets.clear();
            screens.leaguesPromotedFramlet = {};
        });
    OpenTheHub();
    // With the win, 10 points become 20 and stay below a promotion, while 40 become 50 and bring
    // one for which no popup exists.
    for (const int points : {10, 40})
    {
        GiveHuman(points);
        GoOnTo("leaguesHub/close");
        robot->Wait(1);
        Leagues().DealNextLeaguesGame();
        GoOnTo("game/win");
        GoOnTo("leagueResults/next");
        robot->Wait(2);
        // Still out of reach after two seconds, which shows that the wait below sees the button
        // come back.
        EXPECT_FALSE(robot->CanTouch("leaguesHub/close"));
        GoOnUntil([&] { return CanUse("leaguesHub/close"); }, "the close button");
    }
    EXPECT_EQ(Leagues().GetCurrentLeagueTierId(), 1);
}

TEST_F(LeaguePlayer, PlaysOnWithoutTheScreensThatCannotBeBuilt)
{
    ConsoleWatch::ExpectError("has no VYKLeaguesHubController");
    ConsoleWatch::ExpectError("has no VYKLeaguesPointsTallyBadge");
    StartWith(
        [](VYKLeaguesFramletDefinitions& screens)
        {
            // A screen that exists but contains neither class, so both lookups fail on a file that
            // can be read.
            screens.leaguesHubControllerFramlet = screens.leaguesTallyBadgeFramlet =
                TemplatePath{"screens/leagues/how_to_play.xml"};
        });
    // The hub can't open after this tap. Reaching "game/nextDay" shows that the game hasn't
    // stopped waiting for it.
    GoOnTo("toolbar/clear");
    GoOnTo("game/nextDay");
}
