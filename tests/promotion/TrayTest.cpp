/*
 * Plays the promotion trays as a finger would and checks what is on screen, which addresses were
 * opened and which tracker requests reached the server. The tray of the toolbar button is opened
 * and closed by taps on that button. The results tray appears after a won board, or is driven
 * directly by attaching, opening and detaching it. The waiting times are part of the checks, since
 * the trays move by themselves for a while and some tests look at them or cut them short in
 * mid-movement.
 */
#include "Matchers.h"
#include "PromotionPlayer.h"
#include "engine/interface/UIRect.h"
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"
#include "standard/ui/VYKStandardUIManager.h"

using namespace std::chrono_literals;

namespace
{
struct Trays : PromotionPlayer
{
    // Converts two opposite corners to screen coordinates, so that things from different parents
    // can be compared. The named thing must exist and have a UIRect.
    Rect PixelsOf(std::string_view name) const
    {
        const UIRect& thing = *robot->Find(name)->uiRect();
        const Rect place = thing.rect();
        const Vector2 min = thing.ToScreen(place.position()), max = thing.ToScreen(place.position() + place.size());
        return Rect::FromEdges(min.x, min.y, max.x, max.y);
    }
    // A negative distance drags to the left and brings later games into view. The second of
    // waiting lets the row come to rest before anything is counted.
    void ScrollBy(float pixels)
    {
        const Vector2 middle = robot->PlaceOf("promoWindow");
        robot->Drag(middle, middle + Vector2(pixels, 0));
        robot->Wait(1);
    }
    static VYKCrossPromoResultScreenTray& resultsTray()
    {
        return *VYKStandardUIManager::vykInstance()->resultsScreenCrossPromoTray;
    }
};

using DeviceCase = std::tuple<std::string, bool /*upright*/, bool /*sideways*/>;
struct ResultsTray : Trays, testing::WithParamInterface<DeviceCase>
{
};
}  // namespace

TEST_F(Trays, CountEachGameOnceAnOpeningWhenItComesIntoView)
{
    Launch();
    Choose("toolbar/games");
    EXPECT_THAT(Tracked("tray-seen"), IsEmpty()) << "it still scrolls by itself";
    robot->Wait(1);
    EXPECT_EQ(Tracked("tray-seen"), (Texts{"acorn", "otter", "kelp", "clover"}));
    // Six games, four of them in view, come to two pips.
    EXPECT_TRUE(robot->Sees("pip2") && !robot->Sees("pip3"));

    // Going left reveals ember and heron; going back shows the first four again, which must not be
    // counted twice in the same opening.
    ScrollBy(-300);
    ScrollBy(300);
    EXPECT_EQ(Tracked("tray-seen"), (Texts{"acorn", "otter", "kelp", "clover", "ember", "heron"}));

    // One tap closes the tray, the next opens it and starts a new count: the six from before and
    // the four now in view make ten. This time 0.6 seconds are enough, unlike at the first
    // opening.
    Choose("toolbar/games");
    Choose("toolbar/games");
    EXPECT_THAT(Tracked("tray-seen"), SizeIs(10));
    EXPECT_EQ(TestServer::Count("/t/tray-open"), 2);
}

TEST_F(Trays, KeepFingersOffTheBoardAndCloseOnATapBeside)
{
    Launch();
    OpenMoreGames();
    bool hasLeftTheGame = false;
    robot->engine.application().onGoToBackground.AddListener([&] { hasLeftTheGame = true; });
    // The tray uses up the back button: it closes, and the game must not go to the background as
    // well.
    robot->PressBack();
    robot->Wait(0.5f);
    EXPECT_FALSE(robot->Sees("promoCard") || hasLeftTheGame);

    OpenMoreGames();
    const Vector2 onTray = robot->PlaceOf("promoPips"), beside(360, 900);
    EXPECT_TRUE(VYKStandardUIManager::vykInstance()->IsScreenPointBlockedByUI(onTray));
    // A drag that starts on the tray and ends beside it is no tap beside it, so the tray has to
    // stay open. The touchable first game after the turn proves that it did.
    robot->Drag(onTray, beside);
    robot->Wait(0.5f);
    robot->Turn(ScreenOrientation::LandscapeLeft);
    robot->Wait(1.5f);
    EXPECT_TRUE(robot->CanTouch("spot1")) << "it begins with the first game";

    robot->Turn(ScreenOrientation::Portrait);
    robot->Wait(0.5f);
    robot->Tap(beside);
    robot->Wait(0.5f);
    EXPECT_FALSE(robot->Sees("promoCard"));
    // The very point that was blocked while the tray was open must let touches through again.
    EXPECT_FALSE(VYKStandardUIManager::vykInstance()->IsScreenPointBlockedByUI(onTray));
}

TEST_F(Trays, TurnRoundWithoutAJump)
{
    Launch();
    const Vector2 button = robot->PlaceOf("toolbar/games");
    robot->Tap(button);
    // So short a wait catches the card on its way in, and the second tap reverses it there.
    robot->Wait(0.05f);
    float height = robot->PlaceOf("promoCard").y;
    robot->Tap(button);
    // The exchange returns the height of the previous frame and stores the present one, so each
    // step between two frames may be 50 at most. If the card is still there after 30 frames, the
    // check below fails.
    for (int frame = 0; frame < 30 && robot->Sees("promoCard"); ++frame, robot->NextFrame())
        EXPECT_NEAR(std::exchange(height, robot->PlaceOf("promoCard").y), robot->PlaceOf("promoCard").y, 50);
    EXPECT_FALSE(robot->Sees("promoCard"));
    // An opening that was turned round halfway is not reported as one.
    EXPECT_EQ(TestServer::Count("/t/tray-open"), 0);
}

TEST_F(Trays, PutInstalledGamesLastAndFollowALaterConfiguration)
{
    phone.installedApps = {"com.zentrova.acorn", "com.zentrova.kelp"};
    Launch();
    OpenMoreGames();
    // The server lists acorn, otter, kelp, clover, ember and heron. Of the two installed games
    // acorn moves to the end, and kelp is not shown at all.
    const Texts five = {"Otter Slide", "Clover Patch", "Ember Night", "Heron Pond", "Acorn Tumble"};
    EXPECT_EQ(GamesOnShow(), five);
    // The tray is still open and the server's answer unchanged, so the return must neither reorder
    // nor repeat the games.
    ComeBackAfter(13h);
    EXPECT_EQ(GamesOnShow(), five);

    Choose("toolbar/games");
    // Index 3 is the fourth promotion, clover, which becomes the only one.
    config["tray"]["promotions"] = nlohmann::json::array({config["tray"]["promotions"][3]});
    Serve();
    ComeBackAfter(13h);
    OpenMoreGames();
    EXPECT_EQ(GamesOnShow(), Texts{"Clover Patch"});
    EXPECT_FALSE(robot->Sees("pip1"));
}

TEST_F(Trays, FetchADamagedPictureAnew)
{
    // The first run shows all six and then spoils one picture. The second run has to leave that
    // game out but fetch its picture again, so the third shows six once more. Nothing is damaged
    // in the run with five, or the third could not recover.
    for (const int numGames : {6, 5, 6})
    {
        Launch();
        OpenMoreGames();
        EXPECT_THAT(GamesOnShow(), SizeIs(numGames));
        if (numGames == 6)
            DamagePicture("https://promo.zentrova.example/img/acorn.png");
    }
}

TEST_F(Trays, ComeInTheNextRunAfterOneBehindALoginPage)
{
    // The picture requests are answered, but with a web page, so an answer alone must not make a
    // game ready.
    TestServer::Answer("/img", "<html>Log in to this hotel's network</html>");
    Launch();
    EXPECT_FALSE(promos().IsCrossPromoAdReady("spot1"));
    TestServer::Behave();
    Launch();
    EXPECT_TRUE(promos().IsCrossPromoAdReady("spot6"));
}

TEST_F(Trays, OpenTheStoreOnceForAHastyFinger)
{
    Launch();
    OpenMoreGames();
    Choose("spot2");
    // Comes 0.6 seconds after the first tap and must be ignored: neither a second address nor a
    // second click is recorded.
    Choose("spot3");
    EXPECT_THAT(opened, ElementsAre(EndsWith("details?id=com.zentrova.otter")));
    EXPECT_EQ(Tracked("tray-click"), Texts{"otter"});

    // Coming back to the game makes taps count again.
    ComeBackAfter(1s);
    // The longer wait lets the next tap count without another return to the game. The message box
    // below depends on that tap being taken.
    Choose("spot3", 3.1f);
    EXPECT_THAT(opened, SizeIs(2));

    robot->engine.application().simulatedNetwork = Network::None;
    Choose("spot1");
    EXPECT_THAT(opened, SizeIs(2));
    EXPECT_TRUE(robot->Sees("messageBox"));
}

TEST_F(Trays, BadgeTheButtonFromTheThirdDayUntilItIsPressed)
{
    Launch();
    // Three days are 72 hours, so 71 and 73 lie just before and just after the moment the badge
    // appears.
    Launch(71h);
    EXPECT_FALSE(robot->Sees("games/badge"));
    Launch(73h);
    ASSERT_TRUE(robot->Sees("games/badge"));
    // Puts away the open views, so that the tap reaches the toolbar.
    VYKStandardUIManager::vykInstance()->DismissAllViewsImmediately();
    robot->Wait(0.6f);
    OpenMoreGames();
    EXPECT_FALSE(robot->Sees("games/badge"));
    // The press is remembered in the save: a restart one hour later must not bring the badge back.
    Launch(74h);
    EXPECT_FALSE(robot->Sees("games/badge"));
}

TEST_P(ResultsTray, LiesBelowTheButtonsWhereThereIsRoom)
{
    const auto& [device, upright, sideways] = GetParam();
    Launch({}, device);
    robot->Turn(ScreenOrientation::LandscapeLeft);
    WinAndWaitForResults();
    // The board is won sideways, and then the phone is turned three times with the results open.
    // The tray thus has to come and go with each turn: on the long phone it is there, gone and
    // there again.
    for (const auto& [held, isThere] : {std::pair(ScreenOrientation::Portrait, upright),
             {ScreenOrientation::LandscapeLeft, sideways}, {ScreenOrientation::Portrait, upright}})
    {
        robot->Turn(held);
        robot->Wait(1.5f);
        ASSERT_EQ(robot->Sees("promoCard"), isThere);
        if (isThere)
        {
            // Here y grows upwards, so the top of the heading has to lie under the bottom edge of
            // the button.
            EXPECT_LT(PixelsOf("promoHeading").yMax(), PixelsOf("results/next").yMin());
            EXPECT_TRUE(robot->CanTouch("resultsTray/spot1"));
        }
    }
    Choose("results/next", 0.1f);
    EXPECT_FALSE(robot->Sees("promoCard"));
}
INSTANTIATE_TEST_SUITE_P(Devices, ResultsTray,
    testing::Values(DeviceCase("long-phone", true, false), DeviceCase("small-tablet", true, true),
        DeviceCase("720x1200", false, false)));

TEST_F(Trays, BeginWithTheFirstGameAfterAHastyNext)
{
    Launch();
    auto animation = ResultsTrayOpenAnimType::None;
    // The selector captures the variable by reference, so each round gets the animation set just
    // before it.
    resultsTray().SetTrayOpenAnimTypeSelector([&](const auto&) { return animation; });
    std::vector<float> places;
    for (const auto next :
        {ResultsTrayOpenAnimType::None, ResultsTrayOpenAnimType::Scroll, ResultsTrayOpenAnimType::None})
    {
        animation = next;
        resultsTray().AttachCrossPromoTray();
        resultsTray().OpenCrossPromoTray();
        robot->Wait(0.2f);
        places.push_back(robot->PlaceOf("spot1").x);
        // In the second round this cuts the scrolling short after 0.2 seconds. The third round
        // must still start from the same place as the first, with no leftover offset.
        resultsTray().DetachCrossPromoTray();
        robot->Wait(0.1f);
    }
    EXPECT_LT(places[1], places[0]) << "it scrolls";
    EXPECT_EQ(places[2], places[0]);
}

TEST_F(Trays, BounceOutOfReachAndComeToRestWhenCutShort)
{
    Launch();
    resultsTray().SetTrayOpenAnimTypeSelector([](const auto&) { return ResultsTrayOpenAnimType::Bounce; });
    const auto open = [&]
    {
        resultsTray().AttachCrossPromoTray();
        resultsTray().OpenCrossPromoTray();
    };
    open();
    // After 0.1 seconds the icon is still at its resting place; 0.2 seconds later it is more than
    // 5 above it.
    robot->Wait(0.1f);
    const Vector2 resting = robot->PlaceOf("spot1/promoIcon");
    robot->Wait(0.2f);
    EXPECT_GT(robot->PlaceOf("spot1/promoIcon").y, resting.y + 5);
    EXPECT_FALSE(robot->CanTouch("spot1"));
    EXPECT_EQ(Tracked("results-seen"), (Texts{"otter", "ember", "acorn", "heron"}));

    // Detached in mid-bounce. The next opening has to end exactly at the resting place, not at the
    // height where the icon was caught.
    resultsTray().DetachCrossPromoTray();
    robot->Wait(0.1f);
    open();
    robot->Wait(1.5f);
    EXPECT_EQ(robot->PlaceOf("spot1/promoIcon"), resting);
    EXPECT_TRUE(robot->CanTouch("spot1"));
    ScrollBy(-300);
    ScrollBy(300);
    // The first opening counted the four games in view, the second all six after scrolling.
    EXPECT_THAT(Tracked("results-seen"), SizeIs(4 + 6));
}
