/*
 * Exercises hints on two levels. A bare hint manager over integers, driven by a timer that is
 * advanced by hand, writes its callbacks into a string whose order is compared. On the real board
 * a hint is asked for by tapping the toolbar and recognised by the solution cell that it shows.
 * The steps within a test build on one another, since a request continues from the hint that is
 * showing.
 */
#include "Crown.h"
#include "presentation/timers/KVNTimerManager.h"

namespace
{
struct Hints : Crown
{
    /// The cat whose place is shown.
    std::optional<int> Hinted() const
    {
        // Only these four are tried, so a hint for another cat would also come out as nullopt.
        for (const int catIndex : {SMALL, LEFT, BAR, RIGHT})
            if (const Vector2Int cell = board.SolutionCellOf(catIndex);
                board.logic().hintManager().GetCurrentlyDisplayingHint() ==
                NimbrelHint{board.view().CatAt(catIndex).catType(), cell.x, cell.y})
                return catIndex;
        return std::nullopt;
    }
    std::optional<int> Ask()
    {
        Tap("toolbar/hint");
        Wait(0.3f);
        return Hinted();
    }
    int numRequests() const { return board.logic().hintManager().numTimesHintsRequested(); }
};

/// Hints that are only numbers, and come by themselves after a second.
struct IdleHints : VYKHintManager<int>
{
    void DoFirstUpdate() override {}
    bool CanShowHints() const override { return true; }
    Moves GetUsefulMovesList() const override { return {7, 8}; }
    void PerformSingleHint(const Moves& moves, int moveIndex) override
    {
        story += std::to_string(moves[moveIndex]) + " ";
    }
    bool AreAutoHintsEnabled() const override { return true; }
    // Keeps the automatic hint away while a requested one is showing.
    bool CanShowAutoHints() const override { return !ShowingHints(); }
    float GetAutoHintDelay() const override { return 1; }
    void PerformAutoHint(const Moves&) override
    {
        autoHintsShowing = true;
        story += "auto ";
    }

    std::string story;
};
}  // namespace

TEST(AutomaticHints, ComeToAPlayerWhoIsIdle)
{
    Engine engine{std::make_unique<ManualClock>()};
    auto& timers = engine.world().root().AddComponent<KVNTimerManager>();
    IdleHints hints;
    hints.onHintRequested.AddListener([&] { hints.story += "asked "; });
    hints.onAutoHintTriggered.AddListener([&] { hints.story += "told "; });

    // The delay is 1 second and the request comes after 0.5, so the 2 seconds that follow would
    // trigger the automatic hint if the request didn't hold it back.
    hints.ScheduleAutoHints();
    timers.DoUpdate({0.5f, 0.5f});
    EXPECT_EQ(hints.PerformHints(), (std::vector{7, 8}));
    EXPECT_TRUE(hints.PerformHints().empty()) << "they are on";
    timers.DoUpdate({2, 2});
    EXPECT_EQ(hints.story, "asked 7 ") << "who asks isn't idle";

    // The cancel takes two updates: after the first the hints still show, after the second they
    // are gone.
    hints.ScheduleCancelHints();
    hints.DoUpdate({});
    EXPECT_TRUE(hints.ShowingHints());
    hints.DoUpdate({});
    EXPECT_FALSE(hints.ShowingHints());
    timers.DoUpdate({1, 1});
    EXPECT_EQ(hints.story, "asked 7 auto told ");
    EXPECT_EQ(hints.PerformHints(), (std::vector{7, 8})) << "what comes by itself gives way";
    // The second request starts again with 7, not with 8.
    EXPECT_EQ(hints.story, "asked 7 auto told asked 7 ");
    EXPECT_EQ(hints.numUsefulMoves(), 2);
    // Only the two requests that returned moves count, not the one that came back empty nor the
    // automatic hint.
    EXPECT_EQ(hints.numTimesHintsRequested(), 2);
}

TEST_F(Hints, ShowTheTwoLargestCatsInTurnAndCountOnce)
{
    for (const int expected : {LEFT, RIGHT, LEFT})
        EXPECT_EQ(Ask(), expected);
    // Three taps are one request, because the hint never went away between them.
    EXPECT_EQ(numRequests(), 1);

    // With RIGHT solved, the next tap goes on to BAR. Solving BAR, the cat that is shown, ends the
    // hint, so the tap after that counts as a second request.
    PutRight(RIGHT);
    EXPECT_EQ(Hinted(), LEFT) << "another move leaves it there";
    EXPECT_EQ(Ask(), BAR);
    PutRight(BAR);
    Wait(0.3f);
    EXPECT_EQ(Hinted(), std::nullopt);
    EXPECT_FALSE(Sees("hint_seam"));

    EXPECT_EQ(Ask(), LEFT);
    EXPECT_EQ(numRequests(), 2);
}

TEST_F(Hints, BeginWithACatThatLiesBadly)
{
    // SMALL isn't among the two cats that are hinted on an untouched board; its bad place alone
    // brings it to the front.
    Put(SMALL, {1, 0});
    EXPECT_EQ(Ask(), SMALL);
}

TEST_F(Hints, AngerACatThatIsInTheirWay)
{
    Put(SMALL, {0, 0});
    ASSERT_EQ(Ask(), LEFT);
    EXPECT_EQ(MoodOf(SMALL), CatAnimationState::Angry);
    Ask();
    EXPECT_NE(MoodOf(SMALL), CatAnimationState::Angry);
    EXPECT_FALSE(Hears("conflictResolved"));

    Ask();
    Tap(board.PlaceOfCat(SMALL));
    EXPECT_TRUE(Cat(SMALL).isInBar) << "the finger reaches through the ghost";
}

TEST_F(Player, IsShownWhichCatIsTooManyWhenEveryPlaceIsTaken)
{
    BoardPlayer board(*this);
    board.OpenGameOn("hard-first-mug");
    constexpr int DECOY = 1;
    board.Drop(DECOY, {1, 1});
    // Leaves out index 1, the decoy, so every other cat lies on its solution cell and only the
    // decoy keeps the game from being won.
    for (const int catIndex : {0, 2, 3, 4, 5})
    {
        board.WaitForCats();
        board.Drop(catIndex, board.SolutionCellOf(catIndex));
    }
    board.WaitForCats();
    const auto depthOf = [&](int catIndex) { return board.game().catPositions()[catIndex].zCoord; };
    // Makes sure that the 6 below is the work of the hint.
    ASSERT_LT(depthOf(DECOY), 5);

    Tap("toolbar/hint");
    board.WaitForCats();
    EXPECT_EQ(depthOf(DECOY), 6);
    EXPECT_NO_THROW(Referee::CheckPicture(board));
    EXPECT_NO_THROW(Referee::CheckSave(board));

    Tap(board.PlaceOfCat(DECOY));
    EXPECT_FALSE(board.logic().isGameInProgress()) << "it is won";
}

TEST_F(Hints, FollowTheBoardWhenTheDeviceIsTurned)
{
    Ask();
    // The second tap isn't followed by a wait, so the first ghost is still fading when the screen
    // turns.
    Tap("toolbar/hint");
    Turn(ScreenOrientation::LandscapeLeft);
    NextFrame();
    EXPECT_EQ(Find("ghosts")->children().size(), 1) << "the one that was fading doesn't come back";
    EXPECT_EQ(Vector2(Find("hint_seam")->position()), Vector2(board.view().GetWorldPositionForBoardCell(3, 0, 0)));
}
