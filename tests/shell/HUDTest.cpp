/*
 * Checks on running games where the buttons, bars and cards lie, when they show and what can be
 * touched, across devices, ways of holding the phone and hands. Places are compared in screen
 * pixels, so elements of the interface and points of the board's world can be set against each
 * other. The HUD fixture starts with a game in progress, while the tests of bars and cards make
 * their own robots because they need other devices. Many changes take time to play out, so the
 * waits between a step and its check are part of what is tested.
 */
#include "Player.h"
#include "board/NimbrelGameView.h"
#include "content/NimbrelUserSettings.h"
#include "engine/controls/Button.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/UIRect.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"
#include "shell/ui/NimbrelUIManager.h"

using enum ScreenOrientation;

namespace
{
// Places() reports in this order, so two of its results can be compared as whole lists.
constexpr const char* BUTTONS[] = {
    "header/gear", "toolbar/games", "toolbar/looks", "toolbar/play", "toolbar/hint", "toolbar/clear"};

/// In pixels.
Rect ScreenRectOf(const SceneObject& object)
{
    const UIRect& ui = object.Need<UIRect>();
    // Both corners are converted, rather than one corner and a size, so that any scaling between
    // the element and the screen is included.
    const Vector2 low = ui.ToScreen(ui.rect().position()), high = ui.ToScreen(ui.rect().position() + ui.size());
    return Rect::FromEdges(low.x, low.y, high.x, high.y);
}

/// A game is in progress, and one cat lies on the board.
struct HUD : Player
{
    BoardPlayer board{*this};

    HUD()
    {
        board.OpenGameOn("first-heart");
        board.PlaceCats(1);
    }

    NimbrelUIManager& ui() { return *NimbrelUIManager::gameInstance(); }

    /// Where the buttons are; those that are switched off are missing.
    std::vector<Vector2Int> Places()
    {
        std::vector<Vector2Int> places;
        // With the HUD hidden this gives an empty list. The quarter pixel keeps places on a whole
        // or half pixel away from the point where the integer would change, so a tiny difference
        // in arithmetic doesn't pass for a move.
        for (const char* button : BUTTONS)
            if (Sees(button))
                places.push_back(PlaceOf(button) + 0.25f);
        return places;
    }
};

// Looks from both sides: the interface must catch touches on its buttons, and must let them
// through wherever the player reaches for the board or the tray of cats.
void ExpectButtonsClearOfMarginsAndCats(RobotPlayer& robot, const BoardPlayer& board)
{
    const Rect safe = KVNAppScreenManager::instance()->GetSafeAreaRect();
    for (const char* button : BUTTONS)
    {
        SCOPED_TRACE(button);
        const Rect place = ScreenRectOf(*robot.Find(button));
        // Both corners are taken one pixel inwards, so a button that touches the margin exactly
        // doesn't fail through rounding.
        EXPECT_TRUE(safe.Contains(place.position() + 1.0f) && safe.Contains(place.position() + place.size() - 1.0f));
        EXPECT_TRUE(robot.CanTouch(button));
        EXPECT_TRUE(NimbrelUIManager::gameInstance()->IsScreenPointBlockedByUI(robot.PlaceOf(button)));
    }

    const auto expectFree = [&](Vector3 world)
    {
        EXPECT_FALSE(
            NimbrelUIManager::gameInstance()->IsScreenPointBlockedByUI(board.view().gameCamera().WorldToScreen(world)));
    };
    const KVN2DBoolArray& cells = board.game().boardShape();
    // The bounds are inclusive, so the points go one step past the last cell: a board 5 wide and 4
    // high gives 6 × 5 = 30 of them.
    for (int y = 0; y <= cells.height(); ++y)
        for (int x = 0; x <= cells.width(); ++x)
            expectFree(board.view().GetWorldPositionForBoardCell(x, y, 0));
    const Rect tray = board.view().GetRectForCatBar();
    // The four corners of the tray, moved inwards by one unit of the world.
    for (const float x : {tray.xMin() + 1, tray.xMax() - 1})
        for (const float y : {tray.yMin() + 1, tray.yMax() - 1})
            expectFree({x, y, 0});
}
}  // namespace

TEST(Bars, KeepClearOfMarginsAndCatsHoweverTheDeviceIsHeld)
{
    for (const char* device : {"phone", "small-phone", "tablet"})
    {
        RobotPlayer robot(device);
        BoardPlayer board(robot);
        board.OpenGameOn("hard-paw-large");
        // Gives toolbar/clear something to clear, as that button goes out of use once the board
        // has been cleared.
        board.PlaceCats(1);
        // Three ways of holding and two hands make six cases for a device. All run in one game, so
        // the bars must rearrange themselves while it is running.
        for (const ScreenOrientation held : {Portrait, LandscapeLeft, LandscapeRight})
            for (const KVNHandedness hand : {KVNHandedness::Left, KVNHandedness::Right})
            {
                SCOPED_TRACE(testing::Message() << device << ", held " << int(held) << ", hand " << int(hand));
                robot.Turn(held);
                NimbrelUserSettings::instance().SetHandedness(hand);
                robot.Wait(0.1f);
                ExpectButtonsClearOfMarginsAndCats(robot, board);
            }
    }
}

TEST(Bars, TheXpBarHidesAllOrNoneOfTheGearAndNothingOfTheBoard)
{
    for (const char* device : {"phone", "tablet", "700x700"})
    {
        RobotPlayer robot(device);
        BoardPlayer board(robot);
        board.OpenGameOn("hard-paw-large");
        robot.Tap("toolbar/play");
        for (const ScreenOrientation held : {Portrait, LandscapeLeft})
        {
            SCOPED_TRACE(testing::Message() << device << ", held " << int(held));
            robot.Turn(held);
            robot.Wait(1);
            const Rect bar = ScreenRectOf(*robot.Find("xpBar/plate")), gear = ScreenRectOf(*robot.Find("header/gear"));
            // The gear may be wholly free or wholly covered, but not cut in half. With the banner
            // in sight the bar must leave it alone; without it the bar must cover the gear, give
            // or take a pixel.
            if (robot.Sees("header/banner"))
                EXPECT_FALSE(Overlaps(bar, gear));
            else
                EXPECT_TRUE(bar.Contains(gear.position() + 1.0f) && bar.Contains(gear.position() + gear.size() - 1.0f));
            EXPECT_FALSE(Overlaps(bar, ScreenRectOf(*robot.Find("playMenu/heads/middle"))));

            // The frame reaches above the first cell by a quarter of the board's scale. Screen y
            // grows upwards, so yMin is the bar's lower edge and must not fall below that point.
            const Vector3 topOfFrame = board.view().GetWorldPositionForBoardCell(0, 0, 0) +
                                       Vector3(0, board.view().GetCatBoardScale().y / 4, 0);
            EXPECT_GE(bar.yMin(), board.view().gameCamera().WorldToScreen(topOfFrame).y);
        }
    }
}

TEST(Cards, FitAPhoneThatIsNearlySquare)
{
    RobotPlayer robot("900x1000");
    BoardPlayer(robot).OpenGameOn("first-heart");
    NimbrelUIManager& ui = *NimbrelUIManager::gameInstance();
    // Pairs the sheet to measure with the call that brings it up.
    const std::pair<const char*, std::function<void()>> cards[] = {
        {"howToPlay/sheet", [&] { ui.ShowTutorialPopup(0, /*keepOpenUntilEnd*/ false, {}); }},
        {"messageBox/sheet", [&] { ui.ShowDisableDontKeepActivitiesPrompt(); }},
        {"paper/sheet", [&] { ui.ShowSettingsMenu(); }},
    };
    for (const auto& [card, show] : cards)
    {
        show();
        // The turns come after show(), so a card has to fit itself anew while it is open. Portrait
        // comes last and hands the next card an upright phone.
        for (const ScreenOrientation held : {LandscapeLeft, Portrait})
        {
            robot.Turn(held);
            robot.Wait(1);
            const Rect place = ScreenRectOf(*robot.Find(card)), screen = robot.engine.screen().safeArea();
            EXPECT_TRUE(screen.Contains(place.position()) && screen.Contains(place.position() + place.size())) << card;
        }
        robot.PressBack();
        robot.Wait(1);
    }
}

TEST_F(HUD, TakesTheSidesThatSuitTheHand)
{
    struct Case
    {
        ScreenOrientation held;
        KVNHandedness hand;
        bool isGearAtLeft, isHintAtLeft;
    };
    // Gear and hint lie on opposite sides in each row, and turning the phone swaps them: for the
    // left hand the gear is at the right when upright and at the left when sideways.
    const Case cases[] = {
        {Portrait, KVNHandedness::Left, false, true},
        {LandscapeLeft, KVNHandedness::Left, true, false},
        {LandscapeLeft, KVNHandedness::Right, false, true},
        {Portrait, KVNHandedness::Right, true, false},
    };
    for (const auto& [held, hand, isGearAtLeft, isHintAtLeft] : cases)
    {
        Turn(held);
        NimbrelUserSettings::instance().SetHandedness(hand);
        const float middle = static_cast<float>(engine.screen().width()) / 2;
        // There is no wait after SetHandedness(), so the new side must hold at once.
        EXPECT_EQ(PlaceOf("header/gear").x < middle, isGearAtLeft);
        EXPECT_EQ(PlaceOf("toolbar/hint").x < middle, isHintAtLeft);
    }
}

TEST_F(HUD, HearsOfTheOtherHandAlsoWhileItIsHidden)
{
    ui().SetHUDVisible(false);
    Wait(0.4f);
    // Falls between hiding and showing, so the HUD must take up the change although none of it is
    // in sight. Upright and left-handed, the gear belongs at the right and the hint at the left.
    NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left);
    ui().SetHUDVisible(true);
    Wait(0.4f);
    EXPECT_GT(PlaceOf("header/gear").x, PlaceOf("toolbar/play").x);
    EXPECT_LT(PlaceOf("toolbar/hint").x, PlaceOf("toolbar/play").x);
}

TEST_F(HUD, EndsAsItWasLastAskedToBeWhateverInterruptsIt)
{
    // Both layouts are recorded undisturbed, to serve as the measure for the stories below.
    const std::vector<Vector2Int> upright = Places();
    Turn(LandscapeLeft);
    const std::vector<Vector2Int> sideways = Places();

    // h hides, s shows, t turns the phone, a dot is a tenth of a second.
    bool isSideways = true;
    // The phone stays as the last story left it, and isSideways keeps count. It is sideways at
    // first; "h.ts" turns it upright, and "h.t....s" turns it back.
    for (const std::string_view story : {"hs", "h.s", "h.ts", "h.t....s", "h....s.t", "h....t.s", "s.h.s.h", "sh.t",
             "h.h", "h....s.s", "hst", "h....sh", "ths"})
    {
        SCOPED_TRACE(story);
        for (const char step : story)
            if (step == '.')
                Wait(0.1f);
            else if (step == 't')
                Turn((isSideways = !isSideways) ? LandscapeLeft : Portrait);
            else
                ui().SetHUDVisible(step == 's');
        Wait(0.4f);
        // A further check of the visibility, once everything has come to rest, must not undo what
        // was last asked for.
        ui().CheckForUIVisibility();

        // Turns and pauses don't count as requests. In "sh.t" the last letter of the two is the h,
        // so no button may be seen; in "h....s.t" it is the s, and the buttons must lie as the
        // final turn demands.
        const bool isWanted = story[story.find_last_of("hs")] == 's';
        EXPECT_EQ(Places(), !isWanted ? std::vector<Vector2Int>() : isSideways ? sideways : upright);
        // Shows the HUD for the next story, whatever this one ended with. The alpha of exactly 1
        // proves that no interrupted fade left the toolbar half transparent.
        ui().SetHUDVisible(true);
        Wait(0.4f);
        EXPECT_EQ(Find("toolbar")->Need<CanvasGroup>().alpha(), 1);
    }
}

TEST_F(HUD, GivesAHintAndClearsTheBoard)
{
    Tap("toolbar/hint");
    EXPECT_EQ(board.logic().hintManager().numTimesHintsRequested(), 1);
    Tap("toolbar/clear");
    EXPECT_FALSE(board.game().CanPerformClearAll());
    EXPECT_FALSE(Find("toolbar/clear")->Need<Button>().IsUsable());
}

TEST_F(HUD, OpensScreensThatTheBackKeyClosesAlsoAfterATurn)
{
    const std::pair<const char*, const char*> doors[] = {
        {"header/gear", "SETTINGS_MENU"}, {"toolbar/looks", "collection"}};
    for (const auto& [button, screen] : doors)
    {
        SCOPED_TRACE(button);
        // Kept as a point because the second tap comes 0.1 seconds later, when the opening screen
        // may already cover the button.
        const Vector2 place = PlaceOf(button);
        Tap(place);
        EXPECT_TRUE(Hears("windowInSound"));
        Wait(0.1f);
        Tap(place);
        Turn(LandscapeLeft);
        Wait(0.6f);
        EXPECT_TRUE(Sees(screen));

        // A single press has to lead back to the board. Had the double tap opened two screens, one
        // would still be in the way.
        PressBack();
        Turn(Portrait);
        Wait(0.6f);
        EXPECT_TRUE(board.CanPlay()) << "a double tap opens only one";
    }
}

TEST_F(HUD, LetsTheBoardRestUnderAScreenThatCoversIt)
{
    Tap("header/gear");
    // The board must stay in sight while the screen is still opening, and may go only once it is
    // covered.
    EXPECT_TRUE(Sees("playfield"));
    Wait(0.6f);
    EXPECT_FALSE(Sees("playfield") || Sees("toolbar") || Sees("header/gear"));
    PressBack();
    // There is no wait after the back key: the board has to be there again while the screen
    // closes, or the player would see a gap.
    EXPECT_TRUE(Sees("playfield") && Sees("toolbar") && Sees("header/gear"));
}

TEST_F(HUD, WearsABadgeHoweverThePhoneIsHeld)
{
    ui().SetToolbarButtonBadged(NimbrelToolbarButton::Themes, true);
    ui().SetToolbarButtonBadged(static_cast<NimbrelToolbarButton>(-1), true);
    ui().SetHeaderButtonBadged(VYKHeaderElementsBase::HeaderButton::Left, true);
    // The badges are set upright and looked for sideways, so they must carry over to the other
    // layout.
    Turn(LandscapeLeft);
    EXPECT_TRUE(Sees("looks/badge") && Sees("play/badge") && Sees("gear/badge"));

    ui().SetToolbarButtonBadged(NimbrelToolbarButton::Themes, false);
    ui().SetHeaderButtonBadged(VYKHeaderElementsBase::HeaderButton::Left, false);
    Turn(Portrait);
    // The call with -1 isn't taken back, so play/badge is left out here.
    EXPECT_FALSE(Sees("looks/badge") || Sees("gear/badge"));
}

TEST_F(HUD, IsOutOfReachWhileTheGameWaitsForSomething)
{
    bool hasEnded = false;
    ui().ShowLoadingIndicator([&] { hasEnded = true; }, /*visualDelay*/ 0.5f, /*canCancel*/ true);
    // Touches are shut out from the call on, although the indicator itself shows only after its
    // delay of half a second. The 1.2 seconds below reach well past that.
    EXPECT_FALSE(CanTouch("toolbar/play") || ui().IsViewDisplayed());
    Wait(1.2f);
    EXPECT_TRUE(ui().IsViewDisplayed());

    PressBack();
    Wait(0.5f);
    EXPECT_TRUE(hasEnded && board.CanPlay() && CanTouch("toolbar/play"));

    // The empty callback must be accepted too, and the back key comes before the half second is
    // over.
    ui().ShowLoadingIndicator({}, /*visualDelay*/ 0.5f, /*canCancel*/ true);
    PressBack();
    EXPECT_TRUE(CanTouch("toolbar/play")) << "the key reaches it also before it is seen";
}
