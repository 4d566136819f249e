/*
 * Plays cats by finger on the first-crown board: lifting, carrying, dropping and tapping them, and
 * losing them to interruptions. The places touched are screen points got from the board player or
 * the game camera, and the outcome is read from the game's positions as well as from the view.
 * Cells are written as column and row, with rows counted downwards, and fractions mean a cat held
 * between cells. The number of moves tells whether a gesture counted.
 */
#include "Crown.h"
#include "content/NimbrelUserSettings.h"
#include "presentation/screens/KVNUIManager.h"

using TheFinger = Crown;

TEST_F(TheFinger, LiftsACatInTheFrameOfTheTouchAndWithoutAJump)
{
    const SceneObject& cat = board.view().CatAt(LEFT).object();
    const float cell = board.view().GetCatBoardScale().x;
    const Vector2 start = board.PlaceOfCat(LEFT);
    // Gives the finger's place in the cat's own coordinates. As long as this stays the same, the
    // cat does not slip under the finger.
    const auto fingerOnCat = [&](Vector2 finger) {
        return Vector2(cat.InverseTransformPoint(board.view().gameCamera().ScreenToWorld({finger, 0})));
    };

    Press(start);
    // Just after the touch the size lies between that of the bar and that of the board. Within 0.2
    // seconds it grows a little beyond the board's.
    EXPECT_GT(cat.localScale().x, board.view().GetCatBarCellScale().x);
    EXPECT_LT(cat.localScale().x, cell);
    Wait(0.2f);
    EXPECT_FLOAT_EQ(cat.localScale().x, 1.06f * cell);
    const Vector2 grip = fingerOnCat(start);
    EXPECT_NEAR(grip.y, -3, 0.1f) << "it stands on the finger";

    MoveTo(start + Vector2(-300, 200));
    EXPECT_LT(glm::distance(fingerOnCat(start + Vector2(-300, 200)), grip), 0.001f);
    // Brings the angle into the range from -180 to 180, so that 350 degrees reads as -10 and can
    // be held against the limit of 15.
    const float tilt = std::remainder(cat.localEulerAngles().z, 360.0f);
    EXPECT_TRUE(tilt < -1 && tilt >= -15) << tilt;
    Wait(0.5f);
    EXPECT_NEAR(std::remainder(cat.localEulerAngles().z, 360.0f), 0, 0.01f);
}

TEST_F(TheFinger, DropsACatWhereItIsMeant)
{
    struct Case
    {
        const char* story;
        Vector2 heldAt;
        std::optional<Vector2Int> landsOn;
        // False also for three places where the cat does land: over the edge, half in a hole and
        // across another cat.
        bool showsShadow;
    };
    // SMALL covers two cells, one above the other. In row -1 its lower half is still on the board,
    // so -1.74 is drawn in to that row, while from -1.76 the cat goes back to the bar.
    const Case cases[] = {
        {"between cells", {0.4f, 0.6f}, Vector2Int(0, 1), true},
        {"just within reach", {4, -1.74f}, Vector2Int(4, -1), false},
        {"just out of reach", {4, -1.76f}, std::nullopt, false},
        {"half in a hole", {1, 0}, Vector2Int(1, 0), false},
        {"across another cat", {2, 1}, Vector2Int(2, 1), false},
        {"with a paw over the bar", {0, 4}, std::nullopt, false},
    };
    // Fills cells (1, 2) to (3, 2), so that SMALL at (2, 1) lies across it with its lower half.
    PutRight(BAR);
    for (const auto& [story, heldAt, landsOn, showsShadow] : cases)
    {
        SCOPED_TRACE(story);
        // Nothing is dealt anew between the cases, so SMALL starts from where the last one left
        // it, on the board or in the bar.
        board.Carry(SMALL, heldAt, /*seconds*/ 0);
        EXPECT_EQ(Sees("shadows/landing"), showsShadow);
        Lift();
        EXPECT_EQ(CellOf(SMALL), landsOn);
        EXPECT_FALSE(Sees("shadows/landing"));
        ExpectEverythingAgrees();
    }
}

TEST_F(TheFinger, MakesAMoveOnlyWhenACatChangesPlaces)
{
    Tap(board.PlaceOfCat(SMALL));
    board.WaitForCats();
    EXPECT_EQ(numMoves(), 0) << "a tap in the bar";

    Put(SMALL, {2, 1});
    PutRight(BAR);
    Put(SMALL, {2, 1});
    EXPECT_EQ(numMoves(), 2) << "dropped where it lay";
    EXPECT_GT(Cat(SMALL).zCoord, Cat(BAR).zCoord);

    // Cell (2, 2) belongs to the lower half of SMALL and the middle of BAR. The offset leads right
    // and down into it, as world y grows upwards.
    const Vector2 sharedCell = board.view().gameCamera().WorldToScreen(
        board.view().GetWorldPositionForBoardCell(2, 2, 0) + Vector3(20, -20, 0));
    Tap(sharedCell);
    EXPECT_EQ(numMoves(), 3);
    EXPECT_TRUE(Cat(SMALL).isInBar) << "the one in front";
    EXPECT_FALSE(Cat(BAR).isInBar);
    ExpectEverythingAgrees();
}

TEST_F(TheFinger, LeavesALockedCatAloneOnlyWhenThePlayerWantsThat)
{
    PutRight(SMALL);
    // True has to come first: that tap leaves the cat on the board, where the second one needs it.
    for (const bool confirmsPlacement : {true, false})
    {
        NimbrelUserSettings::instance().isConfirmPlacementEnabled = confirmsPlacement;
        Tap(board.PlaceOfCat(SMALL));
        EXPECT_EQ(Cat(SMALL).isInBar, !confirmsPlacement);
    }
}

TEST_F(TheFinger, DigsOutACatThatIsBuriedUnderALockedOne)
{
    // LEFT will cover both cells of SMALL, but only two of BAR's three, whose end at (2, 1) sticks
    // out.
    Put(SMALL, {0, 0});
    Put(BAR, {0, 1});
    PutRight(LEFT);
    // A cat dropped over one that it would hide goes beneath it, so LEFT is given a fresh depth to
    // bury the others.
    board.logic().RefreshCat(LEFT, /*getNewZCoord*/ true, /*animateMove*/ true);
    board.WaitForCats();
    NimbrelUserSettings::instance().isConfirmPlacementEnabled = true;

    // LEFT lies at cell (0, 0), so its own coordinates serve as the board's, and the added halves
    // aim at the middle of a cell.
    const auto tapCell = [this](Vector2 cell)
    {
        Tap(board.view().gameCamera().WorldToScreen(
            board.view().CatAt(LEFT).object().TransformPoint({cell.x + 0.5f, -cell.y - 0.5f, 0})));
    };
    tapCell({1, 1});
    EXPECT_FALSE(Cat(BAR).isInBar) << "it can be taken by the end that sticks out";
    tapCell({0, 0});
    EXPECT_TRUE(Cat(SMALL).isInBar);
}

TEST_F(TheFinger, LosesItsCatWithoutAMoveWhenSomethingComesBetween)
{
    // The turn and the change of hands stay in force for the rounds after them. The popup comes
    // last because no round closes it.
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"a call", [this] { CancelFingers(); }},
        {"a turn", [this] { Turn(ScreenOrientation::LandscapeLeft); }},
        {"the other hand", [] { NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left); }},
        {"a popup", [] { KVNUIManager::instance()->ShowInternetConnectionRequired(); }},
    };
    PutRight(SMALL);
    for (const auto& [story, interrupt] : interruptions)
    {
        SCOPED_TRACE(story);
        ASSERT_TRUE(board.Carry(SMALL, {0, 0}));
        interrupt();
        // The finger goes on as if it still held the cat. These late events must not add to the
        // one move made by PutRight.
        MoveTo({300, 600});
        Lift();
        EXPECT_EQ(numMoves(), 1);
        ExpectEverythingAgrees();
    }
}

TEST_F(TheFinger, DoesNotCarryItsCatToTheNextBoard)
{
    board.Carry(RIGHT, {3, 0});
    board.Deal("first-two");
    Lift();
    EXPECT_EQ(numMoves(), 0);
    ExpectEverythingAgrees();
}

TEST_F(TheFinger, CatchesACatOnItsWayHome)
{
    PutRight(SMALL);
    PutRight(BAR);
    Tap("toolbar/clear");
    // Caught while clearing sends both cats home. BAR arrives within the wait and its silhouette
    // goes, while that of SMALL stays, as its cat is still away.
    ASSERT_TRUE(board.Grab(SMALL));
    Wait(0.6f);
    EXPECT_TRUE(board.view().catBar().activeCatCells()[SMALL]->isSilhouetteVisible());
    EXPECT_FALSE(board.view().catBar().activeCatCells()[BAR]->isSilhouetteVisible());
    EXPECT_EQ(MoodOf(SMALL), CatAnimationState::Moving);
}

TEST_F(TheFinger, EndsAQuarrelByLiftingOneOfTheCats)
{
    PutRight(BAR);
    // The lower half of SMALL comes to lie on the middle of BAR, which starts the quarrel.
    Put(SMALL, {2, 1});
    EXPECT_EQ(MoodOf(BAR), CatAnimationState::Angry);
    Wait(0.1f);
    EXPECT_TRUE(Hears("catComplainingLoop"));

    board.Grab(SMALL);
    EXPECT_EQ(MoodOf(BAR), CatAnimationState::Happy);
    Wait(0.1f);
    EXPECT_TRUE(Hears("conflictResolved"));
    Wait(2);
    EXPECT_FALSE(Hears("catComplainingLoop"));
    EXPECT_EQ(MoodOf(BAR), CatAnimationState::Neutral);
}

TEST_F(TheFinger, LosesNoMovementThatSharesAFrameWithItsLift)
{
    board.Carry(BAR, {0.1f, 2});
    const Vector2 place = board.FingerFor({1, 2});
    // Handed to the input without a frame in between, so both arrive together. If the movement
    // were lost, BAR would land near the place it was carried to before, in column 0.
    engine.input().MoveFinger(1, place);
    engine.input().LiftFinger(1, place);
    Wait(0.1f);
    EXPECT_EQ(CellOf(BAR), Vector2Int(1, 2));
}

TEST_F(TheFinger, TakesACatAsTheOtherThumbLetsGo)
{
    board.Carry(BAR, {1, 2});
    NextFrame();
    // The second finger takes hold before the first one lets go, so for a moment both are down.
    engine.input().PressFinger(2, board.PlaceOfCat(LEFT));
    Lift();
    EXPECT_EQ(CellOf(BAR), Vector2Int(1, 2));
    EXPECT_TRUE(board.view().heldCat() && board.view().heldCat()->catIndex() == LEFT);
}

TEST_F(TheFinger, HearsACatLockThoughThePhoneTurnsWhileItFlies)
{
    NimbrelUserSettings::instance().isConfirmPlacementEnabled = true;
    board.Drop(BAR, board.SolutionCellOf(BAR));
    // The turn must come during the flight, or the test would prove nothing about the sound of the
    // landing.
    ASSERT_TRUE(board.view().IsAnyCatInTheAir());
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.05f);
    EXPECT_TRUE(Hears("lockedPutdown"));
}
