/*
 * Follows a won board through the victory banner and the results screen, in both orientations and
 * for either hand. Some tests solve the board and wait for the screens to come, others call up the
 * results directly to choose the quip and the confetti themselves. Positions are compared in
 * screen pixels, since the interface and the board's camera each have coordinates of their own.
 * Times are counted in the game's seconds, so the waits before a check are part of what is tested.
 */
#include "OwnAssets.h"
#include "Player.h"
#include "board/NimbrelGameView.h"
#include "content/NimbrelUserSettings.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/UIRect.h"
#include "engine/motion/RigPlayer.h"
#include "engine/text/Label.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/widgets/Confetti.h"
#include "presentation/widgets/VYKSpineSkeletonGraphicController.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "robots/BoardPlayer.h"
#include "shell/results/NimbrelResultsScreenElements.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
/// A results screen with a paw that swipes, which the game's own has not.
struct SwipingPaw : ChangedAssets
{
    // Both changes put their text in front of the words they look for and repeat those words at
    // the end, so what was in the layout before stays in it.
    SwipingPaw()
    {
        constexpr auto FILE = "screens/results/upright.xml";
        Change(FILE, "rewardPaw=", R"(pawSpineAnimation="swipe" rewardPaw=)");
        Change(FILE, R"(<ui name="quipWays">)", R"(
            <ui name="swipe" width="400" height="680">
                <VYKSpineSkeletonGraphicController/>
                <object name="figure"><MeshRenderer/><RigPlayer rig="cats/paw/rig.json"/></object>
            </ui>
            <ui name="quipWays">)");
    }
};

struct Winner : Player
{
    BoardPlayer board{*this};

    Winner() { board.OpenGameOn("first-heart"); }

    // Solves the board and returns as soon as the named part is in view. It may still be moving
    // then, so tests that measure or tap wait a little longer.
    void WinAndWaitFor(std::string_view name)
    {
        board.Solve();
        board.WaitUntil([&] { return Sees(name); }, name);
    }
    // Skips the win itself, which lets a test show the results twice in a row or without a quip.
    void ShowResults(bool showQuip, bool showConfetti)
    {
        NimbrelUIManager::gameInstance()->ShowNimbrelResultsMenu(showQuip, /*isPurrfect*/ false, showConfetti);
    }

    /// In pixels.
    static Rect OnScreen(const UIRect& space, const Rect& place)
    {
        // Converts two opposite corners, so scale and position of the interface are both accounted
        // for.
        const Vector2 min = space.ToScreen(place.position()), max = space.ToScreen(place.position() + place.size());
        return Rect::FromEdges(min.x, min.y, max.x, max.y);
    }
    bool TouchesTheBoard(const Rect& pixels) const
    {
        const auto corner = [&](int x, int y) {
            return Vector2(board.view().gameCamera().WorldToScreen(board.view().GetWorldPositionForBoardCell(x, y, 0)));
        };
        const auto& shape = board.game().boardShape();
        // Rows count downwards while pixels count upwards. On a board of 5 rows, the edge at row 5
        // therefore gives the smallest y and the one at row 0 the largest.
        const Vector2 min = corner(0, shape.height()), max = corner(shape.width(), 0);
        const Rect common = Intersection(pixels, Rect::FromEdges(min.x, min.y, max.x, max.y));
        // Sharing only an edge doesn't count: the common part must have both width and height.
        return common.width > 0 && common.height > 0;
    }
};

// The order of the bases matters: the layout has to be changed before Winner opens the game that
// reads it.
struct SwipedWinner : SwipingPaw, Winner
{
};
}  // namespace

TEST_F(Winner, SeesHerCatsBesideTheBannerHoweverSheHoldsThePhone)
{
    WinAndWaitFor("victoryBanner/subheader");
    Wait(1);
    for (const ScreenOrientation held : {ScreenOrientation::Portrait, ScreenOrientation::LandscapeLeft})
        for (const KVNHandedness hand : {KVNHandedness::Left, KVNHandedness::Right})
        {
            Turn(held);
            // Set after the turn, while the banner is showing, so the screen has to rearrange
            // itself for all four combinations.
            NimbrelUserSettings::instance().SetHandedness(hand);
            Wait(0.1f);
            for (const char* part : {"victoryBanner/cloth", "victoryBanner/crown", "victoryBanner/subheader"})
            {
                // Stops here if the part is missing, because the next line uses it without asking.
                ASSERT_TRUE(Sees(part)) << part;
                const UIRect& rect = *Find(part)->uiRect();
                const Rect pixels = OnScreen(rect, rect.rect());
                EXPECT_FALSE(TouchesTheBoard(pixels)) << part;
                EXPECT_TRUE(pixels.xMin() > 0 && pixels.xMax() < float(engine.screen().width()) && pixels.yMin() > 0)
                    << part;
            }
            const auto& confetti = Find("victoryBanner/confetti")->Need<Confetti>();
            // More than 30 pieces have to be in view, otherwise the loop below could pass with
            // next to nothing to look at.
            EXPECT_GT(confetti.shownPlaces().size(), 30u);
            for (const Rect& piece : confetti.shownPlaces())
                EXPECT_FALSE(TouchesTheBoard(OnScreen(confetti.rect(), piece)));
        }
}

TEST_F(Winner, GoesOnFromTheResults)
{
    WinAndWaitFor("results");
    Wait(1);
    EXPECT_TRUE(Hears("levelWinLoop"));
    EXPECT_TRUE(Sees("results/quip/figure")) << "the first win brings a cat";
    EXPECT_FALSE(Find("results/fact")->Need<Label>().text().empty());
    // Asks the game for the number rather than writing it down here. With 3 wins needed, the text
    // must start with "3 more win", which fits the singular as well as the plural.
    const unsigned winsNeeded = NimbrelProgressionManager::gameInstance()->GetNextReward()->winsNeeded;
    EXPECT_TRUE(
        Find("results/teaser/text")->Need<Label>().text().starts_with(std::to_string(winsNeeded) + " more win"));

    // The back key must not close the results, as the next button is looked for right after it.
    PressBack();
    Turn(ScreenOrientation::LandscapeLeft);
    const Vector2 next = PlaceOf("results/next");
    Tap("results/next");
    // The second tap goes to the remembered place, whatever the first has brought there, and must
    // not keep the next board from becoming playable.
    Tap(next);
    board.WaitUntil([&] { return board.CanPlay(); }, "the next board");
    EXPECT_FALSE(Hears("levelWinLoop"));
}

TEST_F(Winner, IsCheeredByACatThatThenDozesOffAndCostsNothing)
{
    ShowResults(/*showQuip*/ true, /*showConfetti*/ false);
    Wait(1);
    const Mesh& cat = *Find("results/quip/figure")->Need<RigPlayer>().mesh();
    // A copy, since the mesh itself is held by reference and changes as the cat moves.
    const std::vector<Vector3> before = cat.vertices;
    Wait(0.3f);
    EXPECT_NE(cat.vertices, before);

    for (auto* layout : Find("results")->GetComponentsInChildren<NimbrelResultsScreenElements>())
    {
        layout->ShowLoadingIndicatorForQuipCat(true);
        Wait(0.4f);
        EXPECT_TRUE(Sees("results/quip/spinner") && !Sees("results/quip/figure"));
        // No wait follows, so the cat has to be back in the same moment that the spinner goes.
        layout->ShowLoadingIndicatorForQuipCat(false);
        EXPECT_TRUE(!Sees("results/quip/spinner") && Sees("results/quip/figure"));
    }

    // Long enough for the cat to fall asleep. After the look and one more second, Draw must report
    // that it had nothing to draw.
    Wait(16);
    Look();
    Wait(1);
    EXPECT_FALSE(engine.renderer()->Draw(world, {engine.screen().width(), engine.screen().height()}));
}

TEST_F(Winner, HearsWhicheverCatHasItsHeadUnderTheTipOfTheBubble)
{
    ShowResults(/*showQuip*/ true, /*showConfetti*/ false);
    Wait(3);  // until the bubble has come
    for (const ScreenOrientation held : {ScreenOrientation::Portrait, ScreenOrientation::LandscapeLeft})
    {
        Turn(held);
        // Looked up again after each turn, because another layout may be the active one by then.
        auto& results = *Find("results")->GetComponentsInChildren<NimbrelResultsScreenElements>().front();
        results.ShowDate("Deal 2/14/2027");
        for (const CatDefinition::CatType cat : CatDefinition::uniqueCatTypeList)
        {
            SCOPED_TRACE(NameOf(cat));
            results.ShowQuip(cat, "Purr.");
            Wait(0.2f);
            const SceneObject& figure = *Find("results/quip/figure");
            const auto& parts = figure.Need<RigPlayer>().rig()->parts;
            // Relies on every cat's rig having a part called "head", as the result of the search
            // is used unchecked.
            const Vector2 head = std::ranges::find(parts, "head", &Rig::Part::name)->pivot;
            // Brings the head from the rig into the space of the figure's parent. A head at (10,
            // 20) in a figure at (100, 50) with scale 2 would be at (120, 90).
            const Vector2 place = Vector2(figure.localPosition() + figure.localScale() * Vector3(head, 0));
            const Vector2 tip = Find("results/bubble/shape/tail")->uiRect()->ToScreen({0, 0});
            // Only the horizontal distance counts, with 2 pixels to spare. The bubble may hang at
            // any height above the head.
            EXPECT_NEAR(tip.x, figure.parent()->uiRect()->ToScreen(place).x, 2);

            const UIRect& date = *Find("results/date")->uiRect();
            const UIRect& bubble = *Find("results/bubble/shape")->uiRect();
            EXPECT_FALSE(Overlaps(OnScreen(date, date.rect()), OnScreen(bubble, bubble.rect()), /*gap*/ 30));
        }
    }
}

TEST_F(Winner, ReachesThePlayMenuFromTheResults)
{
    WinAndWaitFor("results");
    Wait(1);
    Tap("results/menu");
    Wait(1);
    EXPECT_FALSE(Sees("results"));
    EXPECT_TRUE(CanTouch("playMenu/cancel"));
}

TEST_F(Winner, GetsFiveFromThePawAndConfettiForAWhile)
{
    ShowResults(/*showQuip*/ true, /*showConfetti*/ true);
    Wait(3);
    // Shown again over the first one, so that leftovers of the earlier win, its quip and its
    // confetti timer, would be noticed.
    ShowResults(/*showQuip*/ false, /*showConfetti*/ true);
    Wait(2.2f);
    EXPECT_FALSE(Sees("results/quip"));
    EXPECT_TRUE(Sees("results/paw") && Sees("results/sparks") && Hears("pawHit"));
    // Now 6.2 seconds after the second showing and 9.2 after the first. Since the confetti has to
    // be gone at 7.2, a timer still running from the first would have ended it already.
    Wait(4);
    EXPECT_TRUE(Sees("results/confetti")) << "the time of the win before doesn't count";
    Wait(1);
    EXPECT_FALSE(Sees("results/confetti") || Sees("results/sparks"));
}

TEST_F(SwipedWinner, SeesThePawOnlyUntilSheTurnsThePhone)
{
    ShowResults(/*showQuip*/ false, /*showConfetti*/ false);
    Wait(0.1f);
    // Includes inactive objects, because the paws are hidden until the screen's clips bring them.
    const auto paws =
        Find("results")->GetComponentsInChildren<VYKSpineSkeletonGraphicController>(/*includeInactive*/ true);
    ASSERT_FALSE(paws.empty());
    for (const auto* paw : paws)
        EXPECT_TRUE(paw->IsTrackPlayingAnimation("CatPaw_Swipe", 0));
    EXPECT_FALSE(Sees("results/swipe")) << "the clips of the screen say when it comes";

    // Does by hand what the clips would do, so that there is a visible paw for the turn to remove.
    for (const auto* paw : paws)
        paw->object().SetActive(true);
    // There and back again, so the upright layout with the added paw is the one that gets checked.
    Turn(ScreenOrientation::LandscapeLeft);
    Turn(ScreenOrientation::Portrait);
    Wait(1);
    EXPECT_TRUE(Sees("results/next"));
    EXPECT_FALSE(Sees("results/swipe"));
}
