#include "Crown.h"

namespace
{
struct Hints : Crown
{
    /// The cat whose place is shown.
    std::optional<int> Hinted() const
    {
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
}  // namespace

TEST_F(Hints, ShowTheTwoLargestCatsInTurnAndCountOnce)
{
    for (const int expected : {LEFT, RIGHT, LEFT})
        EXPECT_EQ(Ask(), expected);
    EXPECT_EQ(numRequests(), 1);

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

TEST_F(Hints, FollowTheBoardWhenTheDeviceIsTurned)
{
    Ask();
    Tap("toolbar/hint");
    Turn(ScreenOrientation::LandscapeLeft);
    NextFrame();
    EXPECT_EQ(Find("ghosts")->children().size(), 1) << "the one that was fading doesn't come back";
    EXPECT_EQ(Vector2(Find("hint_seam")->position()), Vector2(board.view().GetWorldPositionForBoardCell(3, 0, 0)));
}
