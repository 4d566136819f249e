/*
 * Loads the board collections once and holds their boards to rules of shape, solvability,
 * difficulty and calendar. Collections gives the tests a shared map from name to boards,
 * ForEachBoard walks through it, and ThinkThrough turns a board into the outline and the cat
 * counts that the solver works on. The map is constant, so a test that needs to change a board or
 * search a collection works on a copy.
 */
#include <algorithm>
#include <map>
#include <set>

#include <gtest/gtest.h>

#include "Puzzles.h"
#include "boards/Bitboard.h"
#include "boards/DailyYear.h"
#include "boards/Thinking.h"
#include "engine/files/Assets.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/Drawing.h"

/// All boards that come with the game or from its server, and what a solver says about them.
struct ShippedBoards : testing::Test
{
    static const std::map<std::string, BoardCollection>& Collections()
    {
        // Filled at the first call and kept for the whole run, so pointers and references into it
        // stay valid from test to test.
        static const auto collections = []
        {
            std::map<std::string, BoardCollection> all;
            for (const char* name : {"first-starter", "hard-starter", "easy", "medium-easy", "medium-hard", "hard"})
                all[name] = *BoardCollection::Load("boards/" + std::string(name) + ".txt");
            // The yearly collections go by their file path, which is how tests look them up and
            // tell them from the others by the start of the name.
            for (const DailyYear& year : DAILY_YEARS)
                all[year.file] = *BoardCollection::Load(year.file);
            return all;
        }();
        return collections;
    }

    // The trace lasts for one round of the loop, so a failure inside the check is reported with
    // its collection and board. An ASSERT in the check would leave just that check, not the walk.
    template <class Check>
    static void ForEachBoard(Check check)
    {
        for (const auto& [name, collection] : Collections())
            for (const BoardCollection::BoardPtr& board : collection.boards)
            {
                SCOPED_TRACE(name + ": " + board->boardID);
                check(*board);
            }
    }

    // The solver gets the outline and how many cats of each type there are, not where the board's
    // own solution puts them.
    static Thinking ThinkThrough(const Board& board)
    {
        return Thinking::Through(Bitboard(Silhouette(board.GetBoolShape()), *AllCats()), CountCats(board));
    }
};

TEST_F(ShippedBoards, AreManyAndFitTheScreen)
{
    std::set<std::string> ids;
    for (const auto& [name, collection] : Collections())
    {
        // The yearly files are exempt because ids recur between them: each has to contain
        // 01-06-snowman, for example.
        if (name.starts_with("server/"))
            continue;
        EXPECT_GE(collection.boards.size(), name.ends_with("starter") ? 5u : 550u) << name;
        // The set spans all the remaining collections, so an id may not be used twice even in
        // different classes.
        for (const BoardCollection::BoardPtr& board : collection.boards)
            EXPECT_TRUE(ids.insert(board->boardID).second) << board->boardID << " is taken";
    }
    ForEachBoard(
        [](const Board& board)
        {
            // Decoys are in this list too and count towards the 13.
            EXPECT_LE(board.cats.size(), 13u);
            EXPECT_LE(std::max(board.shape.width(), board.shape.height()), 10);
        });
}

TEST_F(ShippedBoards, HaveOneSolutionThatPeopleCanFind)
{
    ForEachBoard(
        [](const Board& board)
        {
            const Bitboard bitboard(Silhouette(board.GetBoolShape()), *AllCats());
            // The limit of 2 is enough to tell a single solution from several.
            EXPECT_EQ(CountSolutions(bitboard, CountCats(board), 2), 1);
            EXPECT_TRUE(Thinking::Through(bitboard, CountCats(board)).isFair());
        });
}

TEST_F(ShippedBoards, ShowADrawnFigure)
{
    std::set<Silhouette> figures;
    for (const Drawing& figure : Drawing::ReadFile(Assets::Path("../tools/boards/figures.txt")))
    {
        SCOPED_TRACE(figure.heading[0]);
        const Silhouette silhouette = Silhouette(figure.Cells()).Trimmed();
        // Normal gives mirrored and turned forms of a figure the same value, so the insertion
        // fails if the drawings hold such a pair.
        EXPECT_TRUE(figures.insert(silhouette.Normal()).second) << "another figure, mirrored or turned";
    }
    ForEachBoard(
        [&](const Board& board)
        {
            const Silhouette silhouette(board.GetBoolShape());
            // Starter boards needn't come from the drawn figures, but the checks on their outline
            // below still apply.
            const bool isStarter = board.boardID.find("first-") != std::string::npos;
            EXPECT_TRUE(isStarter || figures.contains(silhouette.Normal()));
            // An outline that differs from its trimmed form would have empty rows or columns at
            // its edge.
            EXPECT_EQ(silhouette, silhouette.Trimmed());
            EXPECT_TRUE(silhouette.IsInOnePiece());
            EXPECT_FALSE(silhouette.HasPinches());
        });
}

TEST_F(ShippedBoards, BringAFigureBackOnlyWithOtherCats)
{
    std::map<Silhouette, std::vector<const Board*>> earlier;
    ForEachBoard(
        [&](const Board& board)
        {
            // The outline is the key as it stands, without Normal, so a mirrored or turned figure
            // counts as a different one here. A new outline starts with an empty list.
            std::vector<const Board*>& others = earlier[Silhouette(board.GetBoolShape())];
            for (const Board* other : others)
                EXPECT_FALSE(AreNearlyTheSame(CountCats(board), CountCats(*other))) << "a twin of " << other->boardID;
            // The board joins the list after the comparison, so it never meets itself and each
            // pair is compared once.
            others.push_back(&board);
        });
}

// Arms that all bend the same way round a middle look like a symbol of hatred, whatever they were meant to be.
TEST_F(ShippedBoards, AreNoPinwheels)
{
    ForEachBoard(
        [](const Board& board)
        {
            const Silhouette silhouette(board.GetBoolShape());
            // Turning alone isn't enough to fail: a square equals its turned form, but its
            // mirrored form as well, so it passes.
            EXPECT_FALSE(silhouette == silhouette.Turned() && silhouette != silhouette.Mirrored());
        });
}

TEST_F(ShippedBoards, GetHarderFromClassToClass)
{
    // Starts three below zero so that the first class may begin at 0. If its hardest board then
    // takes 7, the next class has to begin at 10 or more, which is why the names must go from easy
    // to hard.
    int hardestSoFar = -3;
    for (const char* name : {"easy", "medium-easy", "medium-hard", "hard"})
    {
        std::vector<int> efforts;
        for (const BoardCollection::BoardPtr& board : Collections().at(name).boards)
        {
            efforts.push_back(ThinkThrough(*board).effort);
        }
        // Both iterators are dereferenced below, so a class must have at least one board.
        const auto [easiest, hardest] = std::minmax_element(efforts.begin(), efforts.end());
        EXPECT_GE(*easiest, hardestSoFar + 3) << name << " overlaps with the class before it";
        hardestSoFar = *hardest;
    }
}

TEST_F(ShippedBoards, NeverFallBehindTheFirstOnes)
{
    // The last board of the first starter collection sets the minimum for all collections but the
    // starters. Decoys count on both sides.
    const std::size_t numCats = Collections().at("first-starter").boards.back()->cats.size();
    for (const auto& [name, collection] : Collections())
    {
        if (name.ends_with("starter"))
            continue;
        for (const BoardCollection::BoardPtr& board : collection.boards)
            EXPECT_GE(board->cats.size(), numCats) << name << ": " << board->boardID;
    }
}

TEST_F(ShippedBoards, AskForSeveralThoughtsAndBuildNoWallsWhenHard)
{
    for (const BoardCollection::BoardPtr& board : Collections().at("hard").boards)
    {
        SCOPED_TRACE(board->boardID);
        const Thinking thinking = ThinkThrough(*board);
        // The first two are lower bounds and the third is an upper one, so a hard board has to be
        // demanding without becoming endless.
        EXPECT_GE(thinking.insights, 3);
        EXPECT_GE(thinking.traps, 1);
        EXPECT_LE(thinking.effortAtWorst, 60);
    }
}

TEST_F(ShippedBoards, HaveDecoysOnlyWherePeopleFallForThem)
{
    ForEachBoard(
        [](const Board& board)
        {
            Board withoutDecoys = board;
            // Works on the copy. A board that loses no cat here had no decoys, and there is
            // nothing to compare.
            std::erase_if(withoutDecoys.cats, [](const auto& cat) { return cat.isRedHerring; });
            if (withoutDecoys.cats.size() == board.cats.size())
                return;
            // The decoys must add at least 2: a board that takes 5 without them has to take 7 or
            // more with them.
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
    // Going through the list of types and not the map catches a type that no board uses, as the
    // lookup then gives 0.
    for (CatDefinition::CatType type : CatDefinition::allCatTypeList)
    {
        // Each type must make up more than 1 and less than 7 percent of all cats. Of 1000 cats
        // that is 11 to 69; multiplying avoids rounding.
        EXPECT_GT(100 * cats[type], all) << NameOf(type) << " is hardly seen";
        EXPECT_LT(100 * cats[type], 7 * all) << NameOf(type) << " dominates";
    }
}

TEST_F(ShippedBoards, BeginWithTwoCatsAndEndWithATrap)
{
    const std::vector<BoardCollection::BoardPtr>& boards = Collections().at("first-starter").boards;
    EXPECT_EQ(boards.front()->cats.size(), 2u);
    for (const BoardCollection::BoardPtr& board : boards)
        EXPECT_LE(ThinkThrough(*board).effort, 2) << board->boardID;
    // The order in the file matters: the first board has the two cats, and the trap belongs to the
    // last.
    EXPECT_EQ(ThinkThrough(*boards.back()).traps, 1);
}

// That none comes back within two years follows from there being no twins.
TEST_F(ShippedBoards, FillEveryDayOfTheYearInTheirClasses)
{
    for (const DailyYear& year : DAILY_YEARS)
    {
        std::vector<std::string> days;
        for (const BoardCollection::BoardPtr& board : Collections().at(year.file).boards)
        {
            SCOPED_TRACE(std::string(year.file) + ": " + board->boardID);
            // An id starts with month and day, so 12-24-fir gives 12-24.
            days.push_back(board->boardID.substr(0, 5));
            EXPECT_TRUE(board->difficulty == year.lighter || board->difficulty == year.heavier);

            // Finds the class by its difficulty. The result is dereferenced at once, so every
            // difficulty in use needs an entry.
            const BoardClass& itsClass = *std::ranges::find(BOARD_CLASSES, board->difficulty, &BoardClass::difficulty);
            const Thinking thinking = ThinkThrough(*board);
            // A distance of 0 means that the effort lies within the range of the class.
            EXPECT_EQ(itsClass.effort.DistanceTo(thinking.effort), 0);
            EXPECT_LE(thinking.effortAtWorst, itsClass.mostEffortAtWorst);
            EXPECT_GE(thinking.insights, itsClass.fewestInsights);
        }
        // Comparing the whole lists catches a day that is left out, doubled or out of order.
        EXPECT_EQ(days, year.Days());
    }
}

TEST_F(ShippedBoards, KeepToTheirSeasons)
{
    std::set<std::string> seasonalFigures, seasonalIds;
    for (const auto& [day, figure] : ReadSeasons())
    {
        seasonalFigures.insert(figure);
        seasonalIds.insert(day + "-" + figure);
    }
    for (const DailyYear& year : DAILY_YEARS)
    {
        BoardCollection boards = Collections().at(year.file);
        for (const char* id : {"01-06-snowman", "02-14-heart", "10-31-pumpkin", "12-24-fir"})
            EXPECT_TRUE(boards.GetBoardFromID(id, /*logFailure*/ false)) << year.file << " lacks " << id;
        for (const BoardCollection::BoardPtr& board : boards.boards)
            EXPECT_EQ(seasonalFigures.contains(board->boardID.substr(6)), seasonalIds.contains(board->boardID))
                << board->boardID;
    }
}
