/*
 * Runs the whole game with a simulated ad service and checks that ads never cost the player a
 * move, a board or a button. A scenario string such as "eager,late" tells the phone how its ads
 * behave, and Start has to set it before the game comes up. The tests then bring the game to the
 * point where an ad is due, disturb it with turns, pauses and taps, and compare what is seen,
 * heard and counted. The last test reads the recorded calls to the analytics services, whose order
 * depends on the order of its steps.
 */
#include "Matchers.h"
#include "ads/KVNAdManager.h"
#include "board/NimbrelGameView.h"
#include "content/NimbrelUserSettings.h"
#include "engine/controls/Selectable.h"
#include "engine/interface/UIRect.h"
#include "engine/system/ScreenCover.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"
#include "robots/Referee.h"
#include "robots/RudePlayer.h"
#include "robots/TestServer.h"
#include "shell/analytics/Analyst.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
/// The whole game on a phone with a network.
struct FreeGame : Analyst
{
    // May be called more than once in a test. The old board player goes before the robot it refers
    // to is replaced, and the new one comes only after the ads are chosen and outside links are
    // caught.
    void Start(std::string_view scenarios, const char* device = "small-phone")
    {
        phone.ads = {};
        phone.ads.Choose(scenarios);
        board.reset();
        robot.emplace(device);
        robot->engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
        board.emplace(*robot);
        board->OpenGameOn("first-heart");
    }
    /// As if so many boards had been dealt.
    void HavePlayed(int numBoards)
    {
        // Only the statistics move: the board on the screen stays as it is. After HavePlayed(3)
        // the next new board is the fourth.
        for (int dealt = 0; dealt < numBoards; ++dealt)
            NimbrelStatistics::instance().UpdateGameStartStatistics(board->game(), /*isReplay*/ false);
    }
    void AskForNewBoard() { board->logic().LoadNextRandomGame(); }

    // The rectangle in screen pixels, found by converting two opposite corners, so that objects
    // from different parts of the interface can be compared.
    static Rect PixelsOf(const SceneObject& object)
    {
        const UIRect& rect = *object.uiRect();
        const Vector2 low = rect.ToScreen(rect.rect().position());
        const Vector2 high = rect.ToScreen(rect.rect().position() + rect.size());
        return Rect::FromEdges(low.x, low.y, high.x, high.y);
    }
    void ExpectBannerCoversNoButton()
    {
        const Rect banner = PixelsOf(*robot->Find("bannerAd/strip"));
        // Half a pixel of tolerance for rounding at the upper edge of the safe area.
        EXPECT_LE(banner.yMax(), robot->engine.screen().safeArea().yMax() + 0.5f);
        // Takes in whatever controls are on the screen at the moment, so it is worth calling again
        // after another view has opened. The control named "house" is exempt, as it may lie where
        // the banner does.
        for (const Selectable* control :
            KVNUIManager::instance()->GetUiRoot().object().GetComponentsInChildren<Selectable>())
            EXPECT_TRUE(control->object().name == "house" || !Overlaps(banner, PixelsOf(control->object())))
                << control->object().name;
    }

    // Addresses the game wanted to open outside, in the order of the taps. They are only noted,
    // nothing is really opened.
    Names opened;
};

struct AnyInterstitial : FreeGame, testing::WithParamInterface<const char*>
{
};

struct AnyDevice : FreeGame, testing::WithParamInterface<const char*>
{
};

// Doesn't build on FreeGame, because RudePlayer sets up a game of its own.
struct AnyAdScenario : testing::TestWithParam<const char*>
{
};
}  // namespace

// Interstitials

TEST_P(AnyInterstitial, IsFollowedByExactlyOneDeal)
{
    Start(std::string("eager,") + GetParam());
    HavePlayed(3);
    AskForNewBoard();

    // The player closes what can be closed, and meanwhile turns the device, takes a call and taps about.
    int numDeals = 0;
    // The state in the frame before, needed to tell the start of a deal from its later frames.
    bool wasDealing = false;
    for (int frame = 0; frame < 15 * 60; ++frame)
    {
        if (frame == 30)
            robot->Turn(ScreenOrientation::LandscapeLeft);
        // Called in every frame, but true in frame 60 alone, so the pause lasts one frame and ends
        // in the next.
        robot->engine.SetPaused(frame == 60);
        if (robot->Sees("fullScreenAd/close"))
            robot->Tap("fullScreenAd/close");
        else if (frame % 100 == 99)
            robot->Tap(Vector2(1));
        robot->NextFrame();
        // A deal counts only once the view shows the same game that the logic is playing.
        const bool isDealing = board->logic().isDealing() && board->view().gameModel().get() == &board->game();
        // Adds 1 only when dealing begins. The frames false, true, true, false, true would give 2,
        // for the third continues the deal of the second.
        numDeals += !std::exchange(wasDealing, isDealing) && isDealing;
        // Before the first deal the board may be away. From then on it has to be visible in every
        // frame.
        ASSERT_TRUE(board->view().isBoardVisible() || numDeals == 0) << "the new board leaves again";
    }
    EXPECT_EQ(numDeals, 1);
    EXPECT_TRUE(board->CanPlay());
    EXPECT_TRUE(robot->CanTouch("toolbar/hint"));
    Referee::CheckPicture(*board);
    // One ad even in the scenarios where the service calls twice or gets stuck, and none where
    // there is no ad or no library.
    EXPECT_EQ(KVNAdManager::instance()->adsShownInSession(), phone.ads.hasAds && phone.ads.hasLibrary ? 1u : 0u);
}
// Each name is appended to "eager,", so "undismissed,running" is played as
// "eager,undismissed,running".
INSTANTIATE_TEST_SUITE_P(Ads, AnyInterstitial,
    testing::Values("usual", "none", "no-library", "late", "running", "twice", "undismissed", "undismissed,running",
        "stuck", "params-never"));

TEST_F(FreeGame, HasNoInterstitialBeforeTheFourthBoard)
{
    Start("eager");
    HavePlayed(2);
    // Two boards are counted already, so the first request brings the third without an ad and the
    // second request brings the fourth with one.
    for (const bool isDue : {false, true})
    {
        AskForNewBoard();
        robot->Wait(0.5f);
        EXPECT_EQ(robot->Sees("fullScreenAd"), isDue);
        board->WaitForCats();
    }
}

TEST_F(FreeGame, IsSilentAndOutOfReachUnderAnAd)
{
    for (const bool isPaused : {true, false})
    {
        SCOPED_TRACE(isPaused ? "paused" : "running");
        Start(isPaused ? "eager,late" : "eager,late,running");
        HavePlayed(3);
        bool hasLeftTheGame = false;
        robot->engine.application().onGoToBackground.AddListener([&] { hasLeftTheGame = true; });
        KVNAdManager::instance()->DisplayAd({}, {}, {});
        // Most of the late ad's delay passes here, so that it arrives during the short wait after
        // the cat has been grabbed.
        robot->Wait(7.5f);
        board->PlaceCats(1);
        const std::size_t numMoves = board->game().moveHistory().size();
        // One cat has been placed, so if the first is no longer in the bar, the second still is.
        // The finger holds it when the ad comes up.
        ASSERT_TRUE(board->Grab(board->game().catPositions()[0].isInBar ? 0 : 1));
        robot->Wait(0.6f);
        ASSERT_TRUE(robot->Sees("fullScreenAd"));
        const float seconds = board->logic().gameSeconds();

        // Lifting the finger, the back key and the taps on the clear button and on every cat all
        // happen under the ad. The number of moves at the end shows whether one got through.
        robot->Lift();
        robot->PressBack();
        robot->Tap(robot->PlaceOf("toolbar/clear"));
        for (int catIndex = 0; catIndex < board->view().numCats(); ++catIndex)
            robot->Tap(board->PlaceOfCat(catIndex));
        robot->Wait(2);
        EXPECT_EQ(robot->loudness(), 0);
        // The clock must stand still exactly when the scenario pauses the game, and must go on in
        // the running one.
        EXPECT_EQ(board->logic().gameSeconds() == seconds, isPaused);
        ASSERT_TRUE(robot->Sees("fullScreenAd")) << "the back key came too early";

        // Now the key has to close the ad, and only that: it must not send the game to the
        // background as well.
        robot->PressBack();
        robot->Wait(1);
        EXPECT_FALSE(robot->Sees("fullScreenAd") || hasLeftTheGame);
        EXPECT_TRUE(robot->Hears("music"));
        EXPECT_EQ(board->game().moveHistory().size(), numMoves);
        Referee::CheckPicture(*board);
    }
}

TEST_P(AnyAdScenario, LetsARudePlayerWin)
{
    // Chosen before the player is made, so that the game finds the scenario when it starts.
    Phone::instance().ads.Choose(GetParam());
    RudePlayer player(/*seed*/ 3, "small-phone");
    player.areSurroundingsCalm = true;
    player.WinBoards(5);
}
INSTANTIATE_TEST_SUITE_P(
    Ads, AnyAdScenario, testing::Values("eager,twice,params-late", "eager,late", "eager,running,stuck"));

// Banners

TEST_P(AnyDevice, KeepsTheBannerOffBoardAndButtons)
{
    Start("usual", GetParam());
    for (const KVNHandedness hand : {KVNHandedness::Right, KVNHandedness::Left})
        for (const ScreenOrientation held : {ScreenOrientation::LandscapeLeft, ScreenOrientation::Portrait,
                 ScreenOrientation::LandscapeRight, ScreenOrientation::PortraitUpsideDown})
        {
            SCOPED_TRACE(::NameOf(held));
            NimbrelUserSettings::instance().handednessPreference = hand;
            // The preference is written directly, so the event that makes the screen rearrange
            // itself has to be raised here too.
            NimbrelUserSettings::instance().onHandednessChanged.Trigger(hand);
            robot->Turn(held);
            robot->Wait(0.7f);
            const KVNAppScreenManager& screen = *KVNAppScreenManager::instance();
            // Phones show the banner only when upright, tablets in every position. Where there is
            // none, there is nothing more to measure.
            ASSERT_EQ(robot->Sees("bannerAd"), screen.isPortrait() || KVNAppScreenManager::instance()->isTablet());
            if (!robot->Sees("bannerAd"))
                continue;

            ExpectBannerCoversNoButton();
            const NimbrelGameView& view = board->view();
            const float lowestOfBanner = PixelsOf(*robot->Find("bannerAd/strip")).yMin();
            // Pixels count upwards, so smaller means further down. Both the board's top row and
            // the top of the cat bar must stay below the banner.
            EXPECT_LT(view.gameCamera().WorldToScreen(view.GetWorldPositionForBoardCell(0, 0, 0)).y, lowestOfBanner);
            EXPECT_LT(view.gameCamera().WorldToScreen({0, view.GetRectForCatBar().yMax(), 0}).y, lowestOfBanner);
        }
}
INSTANTIATE_TEST_SUITE_P(Ads, AnyDevice, testing::Values("small-phone", "long-phone", "tablet", "small-tablet"));

TEST_F(FreeGame, LetsNoCatMissWhenTheBannerArrives)
{
    Start("usual");
    // Carry leaves the cat in the hand. The banner arrives before it is let go, and the cat must
    // still end up locked in its cell although the layout has made room.
    ASSERT_TRUE(board->Carry(0, board->SolutionCellOf(0)));
    ASSERT_FALSE(robot->Sees("bannerAd"));
    robot->Wait(1);
    ASSERT_TRUE(robot->Sees("bannerAd"));
    robot->Lift();
    EXPECT_TRUE(board->game().catPositions()[0].isLockedInPlace);
}

TEST_F(FreeGame, ShowsTheBannerOnlyWhereThereIsRoomForIt)
{
    // Does the deed, gives the screen 1.3 seconds to settle and tells whether the banner is there.
    // The steps build on each other, as each begins in the view that the one before has left.
    const auto seesBannerAfter = [this](const std::function<void()>& deed)
    {
        deed();
        robot->Wait(1.3f);
        return robot->Sees("bannerAd");
    };
    EXPECT_TRUE(seesBannerAfter([&] { Start("params-late"); }));
    EXPECT_TRUE(seesBannerAfter([&] { robot->Tap("header/gear"); }));
    ExpectBannerCoversNoButton();
    EXPECT_FALSE(seesBannerAfter([&] { robot->Turn(ScreenOrientation::LandscapeLeft); }));
    EXPECT_TRUE(seesBannerAfter([&] { robot->Turn(ScreenOrientation::Portrait); })) << "nor do the parameters take it";
    EXPECT_FALSE(seesBannerAfter([&] { KVNUIManager::instance()->ShowInternetConnectionRequired(); }));
    EXPECT_TRUE(seesBannerAfter([&] { robot->PressBack(); })) << "the list again";
    EXPECT_TRUE(seesBannerAfter([&] { robot->PressBack(); })) << "the board again";
    EXPECT_FALSE(seesBannerAfter([&] { robot->Tap("toolbar/play"); }));
    // A tap in the corner, beside the play menu, since the back key wouldn't close it.
    EXPECT_TRUE(seesBannerAfter([&] { robot->Tap(Vector2(2)); }));
    EXPECT_FALSE(seesBannerAfter([&] { board->Solve(); }));
}

TEST_F(FreeGame, DrawsNothingForABannerAtRest)
{
    Start("usual");
    robot->Tap("header/gear");
    robot->Wait(2);
    ASSERT_TRUE(robot->Sees("bannerAd"));
    robot->Look();
    // Asks the engine to keep track of changes to the picture, which the loop below reads after
    // each frame.
    robot->engine.isPictureWanted = true;
    // Sharper pictures may still arrive from the workers, each of which changes one frame.
    int stillFrames = 0;
    for (int frame = 0; frame < 1200 && stillFrames < 60; ++frame)
    {
        robot->NextFrame();
        // Any change starts the count again, so 60 frames in a row must be still. The loop gives
        // up after 1200 frames.
        stillFrames = robot->engine.hasPictureChanged() ? 0 : stillFrames + 1;
    }
    EXPECT_EQ(stillFrames, 60);
}

// What the maker learns

TEST_F(FreeGame, ReportsAnEveningOfAds)
{
    Start("eager");
    WaitForServices();
    HavePlayed(3);
    // Drops what the start has reported, so the lists below begin with the tap on the banner.
    notebook->calls.clear();
    robot->Tap("bannerAd/strip");
    AskForNewBoard();
    board->WaitForCats();
    board->PlaceCats(1);
    robot->Wait(1);
    phone.ads.Choose("house");
    KVNAdManager::instance()->DisplayAd({}, {}, {});
    board->WaitUntil([] { return !KVNAdManager::IsAnyAdShowing(); }, "the house ad's end");
    // With no ads left to be had, dismissing the banner makes room for the game's own, which is
    // then tapped in the settings.
    phone.ads.Choose("none");
    KVNAdManager::instance()->DismissBannerAd();
    robot->Tap("header/gear");
    robot->Wait(1);
    robot->Tap("SETTINGS_MENU/house");
    robot->Tap("SETTINGS_MENU/Sounds");

    // The whole list in its exact order: a missing, extra or swapped event fails. "Game lost"
    // comes first, since asking for a new board gives up the old one.
    EXPECT_EQ(Events("TreasureData"),
        (Names{"Game lost", "Game dealt", "AdClick", "Banner", "AdShown", "Ad", "Game first move", "Banner",
            "AdAfterGameStart", "AdShown", "Ad", "SettingsEnter", "BrennetAdClick"}));
    // Three boards from HavePlayed and one really dealt make 4. Two ads were shown, but only the
    // first counts as paid, because the second was the house ad.
    EXPECT_EQ(Events("FirebaseAnalytics"), (Names{"games_dealt_4", "imp_1", "paid_imp_1", "imp_2"}));
    EXPECT_THAT(Events("AppsFlyer"), Contains("af_ad_click").Times(1));
    EXPECT_THAT(Values("TreasureData", "AdShown"),
        AllOf(HasSubstr("parameter_connectionType=wireless"), HasSubstr("zq_global_id=" + phone.ads.crossAppId)));
    EXPECT_THAT(Values("TreasureData", "AdAfterGameStart"), HasSubstr("last_3_networks=LocalNet,Internal"));
    EXPECT_THAT(Told("SetCustomKey"), Contains("LastAdNetwork"));
    EXPECT_EQ(Told("setSound"), Names{"false"});
    // Two addresses in the order of the taps, first from the banner and then from the house banner
    // in the settings.
    EXPECT_THAT(opened, ElementsAre(StartsWith("https://shop.example/"), HasSubstr("Zentrova")));
    EXPECT_EQ(TestServer::Count("/attr"), 1) << "the tap on the house banner";
}
