#include "boards/BoardMaker.h"

#include <algorithm>
#include <bit>
#include <string>

#include "puzzle/CatDefinitionCollection.h"

namespace
{
constexpr int MOST_CATS_ON_A_BOARD = 13;
/// A decoy must cost at least that many cats tried in vain; one that nobody would try only takes up room.
constexpr int LEAST_EFFORT_FOR_DECOY = 3;

CoverWishes WishesOf(const BoardClass& boardClass, const Floor& floor, int decoys)
{
    CoverWishes wishes{
        .fewestCats = boardClass.fewestCats, .mostCats = std::min(boardClass.mostCats, MOST_CATS_ON_A_BOARD - decoys)};
    wishes.mostOfOneFamily = wishes.mostCats < 7 ? 2 : 3;
    // The smallest cats fit everywhere; unchecked they would fill every gap, and a large board needs large cats.
    constexpr std::array<int, 6> WEIGHTS = {0, 0, 3, 10, 10, 10}, WEIGHTS_ON_LARGE_BOARDS = {0, 0, 1, 4, 10, 14};
    const bool isLarge = 10 * floor.cellCount() > 37 * wishes.mostCats;
    for (int cat = 0; cat < static_cast<int>(wishes.weights.size()); ++cat)
        wishes.weights[cat] = (isLarge ? WEIGHTS_ON_LARGE_BOARDS : WEIGHTS)[floor.CatSize(cat)];
    return wishes;
}

// Distances of drafts that are no boards yet: first there must be one solution, then a way for people to find it.
constexpr int UNFAIR = 500, SEVERAL_SOLUTIONS = 1000, FARTHEST = SEVERAL_SOLUTIONS + 50;

/// How far a draft is from what the class wants and from the wanted effort: 0 when it is right. Beyond the bound it may
/// be any larger number.
int Distance(
    const Floor& floor, const BoardClass& boardClass, int wantedEffort, const Draft& draft, int bound = FARTHEST)
{
    const CatCounts cats = draft.CatsInTheBar();
    const int solutionsToCount = std::max(2, bound - SEVERAL_SOLUTIONS + 1);
    if (const int solutions = CountSolutions(floor, cats, solutionsToCount); solutions > 1)
        return SEVERAL_SOLUTIONS + solutions;

    const Thinking thinking = Thinking::Through(floor, cats);
    if (!thinking.isFair())
        return UNFAIR + thinking.cellsLeft;
    int distance = std::max({0, wantedEffort - thinking.effort, thinking.effort - boardClass.mostEffort}) +
                   std::max(0, thinking.effortForFirstCat - boardClass.mostEffortForFirstCat);
    if (draft.decoy)
    {
        const int effortWithout = Thinking::Through(floor, CountCats(draft.cover)).effort;
        distance += std::max(0, effortWithout + LEAST_EFFORT_FOR_DECOY - thinking.effort);
    }
    return distance;
}

Floor::Cells NeighboursOf(const Floor& floor, Floor::Cells cells)
{
    // Two cells are neighbours when some smallest cat covers both.
    Floor::Cells neighbours = 0;
    for (const Floor::Place& place : floor.allPlaces())
        if (std::popcount(place.cells) == 2 && place.cells & cells)
            neighbours |= place.cells;
    return neighbours & ~cells;
}

int AnyCat(Random& random)
{
    return random.Below(std::tuple_size_v<CatCounts>);
}

/// The draft with a few neighbouring cats, or its decoy, swapped for others.
std::optional<Draft> Vary(const Floor& floor, const CoverWishes& wishes, const Draft& draft, Random& random)
{
    if (draft.decoy && random.Below(4) == 0)
        return Draft{.cover = draft.cover, .decoy = AnyCat(random)};

    Floor::Cells cleared = random.Pick(draft.cover).cells;
    for (int more = random.Between(1, 2); more > 0; --more)
        cleared |= NeighboursOf(floor, cleared) & random.Next();
    Cover kept;
    for (const Floor::Place& place : draft.cover)
        if (!(place.cells & cleared))
            kept.push_back(place);

    std::optional<Cover> cover = CoverAtRandom(floor, wishes, random, kept);
    if (!cover)
        return std::nullopt;
    return Draft{.cover = std::move(*cover), .decoy = draft.decoy};
}
}  // namespace

CatCounts Draft::CatsInTheBar() const
{
    CatCounts cats = CountCats(cover);
    if (decoy)
        ++cats[*decoy];
    return cats;
}

std::vector<Draft> DraftBoards(const Floor& floor, const BoardClass& boardClass, int attempts, Random random)
{
    constexpr int VARIATIONS = 1000;
    // The largest boards need every cat that the bar can hold.
    const bool withDecoy = random.Below(100) < boardClass.boardsWithDecoys && floor.cellCount() < 47;
    const CoverWishes wishes = WishesOf(boardClass, floor, withDecoy);

    std::vector<Draft> drafts;
    for (int attempt = 0; attempt < attempts; ++attempt)
    {
        // Half of the range is open above, since few drafts hit a number exactly.
        const int wantedEffort =
            random.Between(boardClass.leastEffort, (boardClass.leastEffort + boardClass.mostEffort) / 2);
        std::optional<Cover> cover = CoverAtRandom(floor, wishes, random);
        if (!cover)
            continue;
        Draft draft{.cover = std::move(*cover)};
        if (withDecoy)
            draft.decoy = AnyCat(random);

        int distance = Distance(floor, boardClass, wantedEffort, draft);
        for (int variation = 0; variation < VARIATIONS && distance > 0; ++variation)
        {
            std::optional<Draft> varied = Vary(floor, wishes, draft, random);
            // The same cats in another order are the same puzzle.
            if (!varied || varied->CatsInTheBar() == draft.CatsInTheBar())
                continue;
            if (const int newDistance = Distance(floor, boardClass, wantedEffort, *varied, distance);
                newDistance <= distance)
            {
                draft = std::move(*varied);
                distance = newDistance;
            }
        }
        if (distance == 0)
            drafts.push_back(std::move(draft));
    }
    return drafts;
}

int BoardEditor::Familiarity(const Draft& draft) const
{
    int sum = 0;
    for (const Floor::Place& place : draft.cover)
        sum += catsUsed[place.cat];
    return sum / static_cast<int>(draft.cover.size());
}

Board BoardEditor::Finish(const BoardClass& boardClass, const std::string& name, const Silhouette& silhouette,
    const std::vector<Draft>& drafts)
{
    const Draft& draft = *std::min_element(drafts.begin(), drafts.end(),
        [&](const Draft& left, const Draft& right) { return Familiarity(left) < Familiarity(right); });

    std::vector<Board::BoardSolutionCatPosition> cats;
    for (const Floor::Place& place : draft.cover)
    {
        cats.push_back({place.x, place.y, CatDefinition::allCatTypeList[place.cat], false});
        ++catsUsed[place.cat];
    }
    if (draft.decoy)
        cats.push_back({.type = CatDefinition::allCatTypeList[*draft.decoy], .isRedHerring = true});
    // The bar shows them in this order, which must not give the solution away.
    for (std::size_t index = cats.size(); index > 1; --index)
        std::swap(cats[index - 1], cats[random.Below(static_cast<int>(index))]);

    Board board;
    board.difficulty = boardClass.difficulty;
    board.boardID = std::string(boardClass.name) + "-" + name;
    board.shape = KVN2DIntArray(silhouette.width(), silhouette.height());
    board.shape.FillArrayWithValue(Board::EMPTY_CELL_SENTINEL);
    for (std::size_t index = 0; index < cats.size(); ++index)
    {
        if (cats[index].isRedHerring)
            continue;
        const KVN2DBoolArray& shape = definitions.GetDefinitionForType(cats[index].type).shape();
        for (int y = 0; y < shape.height(); ++y)
            for (int x = 0; x < shape.width(); ++x)
                if (shape.At(x, y))
                    board.shape.Set(cats[index].xCoord + x, cats[index].yCoord + y, static_cast<int>(index));
    }
    board.cats = std::move(cats);
    return board;
}
