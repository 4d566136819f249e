/*
 * Plays moves on small drawn boards and checks what the model makes of them: whether the game is
 * won, which cats lie well or are locked, and which lies on top. Cats are named by index in the
 * order of their letters, and all of them start in the bar. Moves go through HandleMove, which
 * updates positions, locks and counters together. A higher zCoord lies further up.
 */
#include "puzzle/NimbrelGameModel.h"

#include <gtest/gtest.h>

#include "Puzzles.h"
#include "puzzle/NimbrelMove.h"

using CatStatus = NimbrelGameModel::CatStatus;

struct Game : testing::Test
{
    // Returns a new model and leaves the member alone, so the caller has to assign it.
    NimbrelGameModel Deal(std::string_view drawing)
    {
        return NimbrelGameModel(
            std::make_shared<Board>(DrawnBoard(drawing)), GameType::Random, AllCats(), /*isHardMode*/ false);
    }

    /// Puts the cat on top of the others.
    NimbrelGameModel::MovePtr Drop(int cat, int x, int y)
    {
        // The depth is asked for before the move is handled, so that it lies above the cats now on
        // the board.
        auto move = NimbrelMove::OfCat(cat, {x, y, model.GetNewCatZCoordinate(cat)}, /*countsAsMove*/ true);
        model.HandleMove(move, /*recordMove*/ true);
        // HandleMove notes in the move whether the cat was locked, so the caller can read it there
        // afterwards.
        return move;
    }
    void SendToBar(int cat)
    {
        model.HandleMove(NimbrelMove::OfCat(cat, {.isInBar = true}, /*countsAsMove*/ true), /*recordMove*/ true);
    }

    // Has no board until a test or a derived fixture deals one.
    NimbrelGameModel model{AllCats()};
};

/// Two upright cats wait in the bar beside a board of two by two cells.
struct TwoCats : Game
{
    TwoCats()
    {
        model = Deal("two-cats Easy\n"
                     "AB\n"
                     "AB\n");
    }
};

TEST_F(TwoCats, WinWhenTheSecondSettles)
{
    Drop(0, 0, 0);
    EXPECT_FALSE(model.IsGameWon());
    Drop(1, 1, 0);
    EXPECT_TRUE(model.IsGameWon());

    // A win is not final: taking a cat away undoes it.
    SendToBar(0);
    EXPECT_FALSE(model.IsGameWon());
    Drop(0, 1, 0);
    EXPECT_FALSE(model.IsGameWon()) << "one lies on the other";
}

TEST_F(TwoCats, KnowWhetherTheyLieWell)
{
    Drop(1, 1, 0);
    struct Case
    {
        const char* story;
        int x, y;
        bool isLegal;
        CatStatus expected;
    };
    // Legal and valid are different things. At (0,1) the cat covers rows 1 and 2 and still has one
    // cell on the board, so the move is legal but the position invalid. At (0,2) no cell is left
    // on it.
    const Case cases[] = {
        {"in the corner", 0, 0, true, CatStatus::ValidPosition},
        {"a paw over the edge", 0, 1, true, CatStatus::InvalidPosition},
        {"on the other cat", 1, 0, true, CatStatus::InvalidPosition},
        {"on the floor", 0, 2, false, CatStatus::InvalidPosition},
        {"on the floor, left", -1, 0, false, CatStatus::InvalidPosition},
    };
    for (const auto& [story, x, y, isLegal, expected] : cases)
    {
        SCOPED_TRACE(story);
        EXPECT_EQ(model.IsMoveLegal(*NimbrelMove::OfCat(0, {x, y}, true)), isLegal);
        Drop(0, x, y);
        EXPECT_EQ(model.GetCatStatus(0), expected);
        // An overlap makes both cats invalid, so the cat that never moved changes its status too.
        EXPECT_EQ(model.GetCatStatus(1), x == 1 ? CatStatus::InvalidPosition : CatStatus::ValidPosition);
    }
    SendToBar(0);
    EXPECT_EQ(model.GetCatStatus(0), CatStatus::InBar);
}

TEST_F(TwoCats, SettleOnEachOthersPlaceButNotTogether)
{
    // Both cats have the same shape, so each may lock in the place the drawing gives to the other.
    EXPECT_TRUE(Drop(0, 1, 0)->didMoveLockCat);
    // This is cat 1's own place in the drawing, but the other cat holds it.
    EXPECT_FALSE(Drop(1, 1, 0)->didMoveLockCat) << "the place is taken";
    EXPECT_TRUE(model.catPositions()[0].isLockedInPlace);
    EXPECT_FALSE(model.catPositions()[1].isLockedInPlace);
    EXPECT_TRUE(Drop(1, 0, 0)->didMoveLockCat);

    SendToBar(1);
    EXPECT_FALSE(model.catPositions()[1].isLockedInPlace);
}

TEST_F(TwoCats, ReturnTogetherWhenTheBoardIsCleared)
{
    EXPECT_FALSE(model.CanPerformClearAll());
    Drop(0, 0, 0);
    EXPECT_TRUE(model.CanPerformClearAll());

    model.HandleMove(NimbrelMove::ClearingTheBoard(/*countsAsMove*/ true), /*recordMove*/ true);
    EXPECT_FALSE(model.CanPerformClearAll());
    EXPECT_FALSE(model.catPositions()[0].isLockedInPlace);
    EXPECT_EQ(model.numClearsUsed(), 1);
    // The drop and the clearing count as one move each.
    EXPECT_EQ(model.GetMoveCount(), 2);
}

TEST_F(Game, IsWonWhenTheDecoyStaysInTheBar)
{
    model = Deal("decoy Easy B=smallVerticalBlock\n"
                 "AA.\n"
                 "CCC\n");
    Drop(0, 0, 0);
    Drop(2, 0, 1);
    EXPECT_TRUE(model.IsGameWon());
    // The decoy covers (0,0) and (0,1), which are already taken, so the finished board is spoiled.
    Drop(1, 0, 0);
    EXPECT_FALSE(model.IsGameWon());
    EXPECT_FALSE(model.catPositions()[1].isLockedInPlace) << "a decoy has no place";
}

/// Cats that lie across each other: the one dropped last on top.
struct Pile : Game
{
    Pile()
    {
        model = Deal("pile Easy\n"
                     "AAABC\n"
                     ".A.BC\n");
        // Dropped from the last cat to the first, so cat 2 lies at the bottom and cat 0 on top.
        // Cats 1 and 2 both cover (1,0) and (1,1), and so does the T with its middle and its leg.
        Drop(2, 1, 0);
        Drop(1, 1, 0);
        Drop(0, 0, 0);
    }

    std::vector<int> Depths()
    {
        std::vector<int> depths;
        for (const NimbrelGameModel::CatPosition& cat : model.catPositions())
            depths.push_back(cat.zCoord);
        return depths;
    }
};

TEST_F(Pile, TellsWhichCatHidesAnother)
{
    EXPECT_TRUE(model.DoesCatFullyCoverCat(0, 1, /*returnFalseIfSameType*/ true));
    EXPECT_FALSE(model.DoesCatFullyCoverCat(1, 0, /*returnFalseIfSameType*/ true));
    // Cats 1 and 2 have the same type and lie on the same cells, so the flag alone decides the
    // answer.
    EXPECT_TRUE(model.DoesCatFullyCoverCat(1, 2, /*returnFalseIfSameType*/ false));
    EXPECT_FALSE(model.DoesCatFullyCoverCat(1, 2, /*returnFalseIfSameType*/ true));
    EXPECT_TRUE(model.AreCatsColliding(0, 2));
    EXPECT_FALSE(model.WouldCatsCollide(1, 0, 1, 0)) << "beside the T's leg";
}

TEST_F(Pile, KeepsItsOrderWhenACatSlidesBelowAnother)
{
    EXPECT_EQ(Depths(), (std::vector{2, 1, 0}));
    // Cat 0 takes depth 1, just under cat 1, which moves up to 2; cat 2 stays at the bottom.
    model.SortCatJustBelowCat(0, 1);
    EXPECT_EQ(Depths(), (std::vector{1, 2, 0}));

    SendToBar(2);
    // One above the highest depth in use, 2. The gap left by the cat in the bar is not closed yet.
    EXPECT_EQ(model.GetNewCatZCoordinate(2), 3);
    // Now the gap is closed: depths 1 and 2 become 0 and 1, and the next free one is 2. The cat in
    // the bar keeps its 0.
    EXPECT_EQ(model.RefreshZCoordinatesAndGetNewZ(), 2);
    EXPECT_EQ(Depths(), (std::vector{0, 1, 0}));
}

TEST_F(Pile, LetsACatSlideBelowAllOthers)
{
    // Cat 2 makes room by rising from 0 to 1, while cat 0 stays on top at 2.
    model.SendCatToBack(1);
    EXPECT_EQ(Depths(), (std::vector{2, 0, 1}));
    SendToBar(2);
    model.SendCatToBack(2);
    EXPECT_EQ(model.catPositions()[2].zCoord, 0) << "one in the bar has no depth to change";
}

TEST_F(Pile, KnowsWhatIsWrongWithIt)
{
    // All three lie across each other, so none is valid. Once two are in the bar, the last one
    // lies alone within the board, and cats in the bar are not listed.
    EXPECT_EQ(model.GetIndexesOfInvalidCats(), (std::vector{0, 1, 2}));
    SendToBar(0);
    SendToBar(1);
    EXPECT_TRUE(model.GetIndexesOfInvalidCats().empty());
    // The T at (0,0) and the upright cat at (1,0) share the cells (1,0) and (1,1).
    EXPECT_EQ(
        NimbrelGameModel::GetOverlapCount(model.GetCatShapeForCatIndex(0), model.GetCatShapeForCatIndex(1), 0, 0, 1, 0),
        2);

    EXPECT_EQ(model.GetCatSolutionPosition(1), (NimbrelGameModel::CatPosition{3, 0, 1}));
    // One below the first index and one past the last: both get a plain false, not an exception.
    for (const int noCat : {-1, 3})
        EXPECT_FALSE(model.ShouldLockCatInPlace(noCat));
}

TEST(NimbrelGameModel, NeedsABoard)
{
    EXPECT_THROW(NimbrelGameModel(nullptr, GameType::Random, AllCats(), false), std::invalid_argument);
    // A model made from the cats alone is allowed without a board, but it never counts as won in
    // that state.
    EXPECT_FALSE(NimbrelGameModel(AllCats()).IsGameWon());
}

TEST(NimbrelGameModel, IsADailyChallengeOnlyWithItsDay)
{
    const auto board = std::make_shared<Board>(DrawnBoard("day Easy\nAA\n"));
    // The game type alone is not enough; the date has to be given as well.
    EXPECT_FALSE(NimbrelGameModel(board, GameType::Daily, AllCats(), false).IsGameDailyChallengeGame());
    EXPECT_TRUE(
        NimbrelGameModel(board, GameType::Daily, AllCats(), false, KVNDateTime(2026, 5, 1)).IsGameDailyChallengeGame());
}
