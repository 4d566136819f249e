#include <algorithm>
#include <map>
#include <set>

#include <gtest/gtest.h>

#include "Puzzles.h"
#include "boards/Floor.h"
#include "boards/Thinking.h"
#include "puzzle/BoardCollection.h"

/// All boards that come with the game, and what a solver says about them.
struct ShippedBoards : testing::Test
{
    static const std::map<std::string, BoardCollection>& Collections()
    {
        static const auto collections = []
        {
            std::map<std::string, BoardCollection> all;
            for (const char* name : {"first-starter", "hard-starter", "easy", "medium-easy", "medium-hard", "hard"})
                all[name] = *BoardCollection::Load("boards/" + std::string(name) + ".txt");
            return all;
        }();
        return collections;
    }

    template <class Check>
    static void ForEachBoard(Check check)
    {
        for (const auto& [name, collection] : Collections())
            for (const BoardCollection::BoardPtr& board : collection.boards)
            {
                SCOPED_TRACE(board->boardID);
                check(*board);
            }
    }

    static Thinking ThinkThrough(const Board& board)
    {
        return Thinking::Through(Floor(Silhouette(board.GetBoolShape()), *AllCats()), CountCats(board));
    }
};

TEST_F(ShippedBoards, AreManyAndFitTheScreen)
{
    for (const auto& [name, collection] : Collections())
        EXPECT_GE(collection.boards.size(), name.ends_with("starter") ? 5u : 300u) << name;

    std::set<std::string> ids;
    ForEachBoard(
        [&](const Board& board)
        {
            EXPECT_TRUE(ids.insert(board.boardID).second) << "the id is taken";
            EXPECT_LE(board.cats.size(), 13u);
            EXPECT_LE(std::max(board.shape.width(), board.shape.height()), 10);
        });
}

TEST_F(ShippedBoards, HaveOneSolution)
{
    ForEachBoard(
        [](const Board& board)
        {
            const Floor floor(Silhouette(board.GetBoolShape()), *AllCats());
            EXPECT_EQ(CountSolutions(floor, CountCats(board), 2), 1);
        });
}

TEST_F(ShippedBoards, LookMeantAndNeverTheSame)
{
    std::set<Silhouette> known;
    ForEachBoard(
        [&](const Board& board)
        {
            const Silhouette silhouette(board.GetBoolShape());
            EXPECT_TRUE(known.insert(silhouette.Normal()).second)
                << "the silhouette of another board, mirrored or turned";
            EXPECT_EQ(silhouette, silhouette.Trimmed());
            EXPECT_TRUE(silhouette.IsInOnePiece());
            EXPECT_FALSE(silhouette.HasPinches());
        });
}

// Arms that all bend the same way round a middle look like a symbol of hatred, whatever they were meant to be.
TEST_F(ShippedBoards, AreNoPinwheels)
{
    ForEachBoard(
        [](const Board& board)
        {
            const Silhouette silhouette(board.GetBoolShape());
            EXPECT_FALSE(silhouette == silhouette.Turned() && silhouette != silhouette.Mirrored());
        });
}

TEST_F(ShippedBoards, GetHarderFromClassToClass)
{
    int hardestSoFar = -3;
    for (const char* name : {"easy", "medium-easy", "medium-hard", "hard"})
    {
        std::vector<int> efforts;
        for (const BoardCollection::BoardPtr& board : Collections().at(name).boards)
        {
            const Thinking thinking = ThinkThrough(*board);
            EXPECT_TRUE(thinking.isFair()) << board->boardID;
            efforts.push_back(thinking.effort);
        }
        const auto [easiest, hardest] = std::minmax_element(efforts.begin(), efforts.end());
        EXPECT_GE(*easiest, hardestSoFar + 3) << name << " overlaps with the class before it";
        hardestSoFar = *hardest;
    }
}

TEST_F(ShippedBoards, HaveDecoysOnlyWherePeopleFallForThem)
{
    ForEachBoard(
        [](const Board& board)
        {
            Board withoutDecoys = board;
            std::erase_if(withoutDecoys.cats, [](const auto& cat) { return cat.isRedHerring; });
            if (withoutDecoys.cats.size() == board.cats.size())
                return;
            EXPECT_GT(ThinkThrough(board).effort, ThinkThrough(withoutDecoys).effort + 1);
        });
}

TEST_F(ShippedBoards, GiveEveryCatItsTurn)
{
    std::map<CatDefinition::CatType, int> cats;
    int all = 0;
    ForEachBoard(
        [&](const Board& board)
        {
            for (const Board::BoardSolutionCatPosition& cat : board.cats)
            {
                ++cats[cat.type];
                ++all;
            }
        });
    for (CatDefinition::CatType type : CatDefinition::allCatTypeList)
    {
        EXPECT_GT(100 * cats[type], all) << NameOf(type) << " is hardly seen";
        EXPECT_LT(100 * cats[type], 7 * all) << NameOf(type) << " dominates";
    }
}

TEST_F(ShippedBoards, BeginWithTwoCats)
{
    const std::vector<BoardCollection::BoardPtr>& boards = Collections().at("first-starter").boards;
    EXPECT_EQ(boards.front()->cats.size(), 2u);
    for (const BoardCollection::BoardPtr& board : boards)
        EXPECT_LE(ThinkThrough(*board).effort, 1) << board->boardID;
}
