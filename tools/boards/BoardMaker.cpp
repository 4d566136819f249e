#include "boards/BoardMaker.h"

#include <algorithm>

#include "puzzle/CatDefinitionCollection.h"

namespace
{
constexpr int MOST_CATS_ON_A_BOARD = 13;
/// A decoy must cost at least that many cats tried in vain; one that nobody would try only takes up room.
constexpr int LEAST_EFFORT_FOR_DECOY = 3;

CoverWishes WishesOf(const BoardClass& boardClass, const Bitboard& bitboard, int decoys)
{
    CoverWishes wishes{
        .fewestCats = boardClass.cats.least, .mostCats = std::min(boardClass.cats.most, MOST_CATS_ON_A_BOARD - decoys)};
    wishes.mostOfOneFamily = wishes.mostCats < 10 ? 2 : 3;
    // The smallest cats fit everywhere; unchecked they would fill every gap, and a large board needs large cats.
    constexpr std::array<int, 6> WEIGHTS = {0, 0, 1, 7, 10, 20}, WEIGHTS_ON_LARGE_BOARDS = {0, 0, 1, 4, 10, 20};
    const bool isLarge = 10 * bitboard.cellCount() > 37 * wishes.mostCats;
    for (int cat = 0; cat < static_cast<int>(wishes.weights.size()); ++cat)
        wishes.weights[cat] = (isLarge ? WEIGHTS_ON_LARGE_BOARDS : WEIGHTS)[bitboard.CatSize(cat)];
    return wishes;
}

// Distances of drafts that are no boards yet: first there must be one solution, then a way for people to find it.
constexpr int UNFAIR = 500, SEVERAL_SOLUTIONS = 1000, FARTHEST = SEVERAL_SOLUTIONS + 50;
/// A missing insight or trap counts like that many cats too few or too many.
constexpr int MISSING_MOMENT = 4;

/// What one board is to have, within the bounds of its class.
struct Aim
{
    Span effort;
    bool withTrap;
};

/// How far a draft is from what the class wants and from the aim: 0 when it is right. Beyond the bound it may
/// be any larger number.
int Distance(
    const Bitboard& bitboard, const BoardClass& boardClass, const Aim& aim, const Draft& draft, int bound = FARTHEST)
{
    const CatCounts cats = draft.CatsInTheBar();
    const int solutionsToCount = std::max(2, bound - SEVERAL_SOLUTIONS + 1);
    if (const int solutions = CountSolutions(bitboard, cats, solutionsToCount); solutions > 1)
        return SEVERAL_SOLUTIONS + solutions;

    const Thinking thinking = Thinking::Through(bitboard, cats);
    if (!thinking.isFair())
        return UNFAIR + thinking.cellsLeft;
    int distance = aim.effort.DistanceTo(thinking.effort) +
                   boardClass.detours.DistanceTo(CountDetours(bitboard, cats)) +
                   std::max(0, thinking.effortForFirstCat - boardClass.mostEffortForFirstCat) +
                   std::max(0, thinking.effortAtWorst - boardClass.mostEffortAtWorst) +
                   MISSING_MOMENT * std::max(0, boardClass.fewestInsights - thinking.insights) +
                   (aim.withTrap && thinking.traps == 0 ? MISSING_MOMENT : 0);
    if (draft.decoy)
    {
        const int effortWithout = Thinking::Through(bitboard, CountCats(draft.cover)).effort;
        distance += std::max(0, effortWithout + LEAST_EFFORT_FOR_DECOY - thinking.effort);
    }
    return distance;
}

int AnyCat(Random& random)
{
    return random.Below(std::tuple_size_v<CatCounts>);
}

/// The draft with a few neighbouring cats, or its decoy, swapped for others.
std::optional<Draft> Vary(const Bitboard& bitboard, const CoverWishes& wishes, const Draft& draft, Random& random)
{
    if (draft.decoy && random.Below(4) == 0)
        return Draft{.cover = draft.cover, .decoy = AnyCat(random)};

    Bitboard::Cells cleared = random.Pick(draft.cover).cells;
    for (int more = random.Between(1, 2); more > 0; --more)
        cleared |= bitboard.NeighboursOf(cleared) & random.Next();
    Cover kept;
    for (const Bitboard::Place& place : draft.cover)
        if (!(place.cells & cleared))
            kept.push_back(place);

    std::optional<Cover> cover = CoverAtRandom(bitboard, wishes, random, kept);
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

std::vector<Draft> DraftBoards(const Bitboard& bitboard, const BoardClass& boardClass, int attempts, Random random)
{
    constexpr int VARIATIONS = 1000;
    // The largest boards need every cat that the bar can hold.
    const bool withDecoy = random.Below(100) < boardClass.boardsWithDecoys && bitboard.cellCount() < 47;
    const bool withTrap = random.Below(100) < boardClass.boardsWithTraps;
    const CoverWishes wishes = WishesOf(boardClass, bitboard, withDecoy);

    std::vector<Draft> drafts;
    for (int attempt = 0; attempt < attempts; ++attempt)
    {
        // Half of the range is open above, since few drafts hit a number exactly.
        const int wantedEffort =
            random.Between(boardClass.effort.least, (boardClass.effort.least + boardClass.effort.most) / 2);
        const Aim aim{.effort = {wantedEffort, boardClass.effort.most}, .withTrap = withTrap};
        std::optional<Cover> cover = CoverAtRandom(bitboard, wishes, random);
        if (!cover)
            continue;
        Draft draft{.cover = std::move(*cover)};
        if (withDecoy)
            draft.decoy = AnyCat(random);

        int distance = Distance(bitboard, boardClass, aim, draft);
        for (int variation = 0; variation < VARIATIONS && distance > 0; ++variation)
        {
            std::optional<Draft> varied = Vary(bitboard, wishes, draft, random);
            // The same cats in another order are the same puzzle.
            if (!varied || varied->CatsInTheBar() == draft.CatsInTheBar())
                continue;
            if (const int newDistance = Distance(bitboard, boardClass, aim, *varied, distance); newDistance <= distance)
            {
                draft = std::move(*varied);
                distance = newDistance;
            }
        }
        if (distance > 0)
            continue;
        draft.hasTrap = Thinking::Through(bitboard, draft.CatsInTheBar()).traps > 0;
        drafts.push_back(std::move(draft));
    }
    return drafts;
}

void BoardEditor::Remember(const Board& board)
{
    idsUsed.insert(board.boardID);
    const CatCounts cats = CountCats(board);
    traysUsed.emplace(Silhouette(board.GetBoolShape()), cats);
    for (std::size_t cat = 0; cat < cats.size(); ++cat)
        catsUsed[cat] += cats[cat];
}

std::optional<Board> BoardEditor::Finish(const BoardClass& boardClass, const Figure& figure, std::vector<Draft> drafts)
{
    std::erase_if(drafts, [&](const Draft& draft) { return IsTwin(figure.silhouette, draft); });
    if (drafts.empty())
        return std::nullopt;

    const auto rank = [&](const Draft& draft) { return std::pair(!draft.hasTrap, Familiarity(draft)); };
    Board board = LayOut(figure.silhouette, *std::ranges::min_element(drafts, {}, rank));
    board.difficulty = boardClass.difficulty;
    board.boardID = NextID(boardClass, figure);
    Remember(board);
    return board;
}

bool BoardEditor::IsTwin(const Silhouette& silhouette, const Draft& draft) const
{
    const auto [first, end] = traysUsed.equal_range(silhouette);
    return std::any_of(
        first, end, [&](const auto& tray) { return AreNearlyTheSame(tray.second, draft.CatsInTheBar()); });
}

int BoardEditor::Familiarity(const Draft& draft) const
{
    int sum = 0;
    for (const Bitboard::Place& place : draft.cover)
        sum += catsUsed[place.cat];
    return sum / static_cast<int>(draft.cover.size());
}

std::string BoardEditor::NextID(const BoardClass& boardClass, const Figure& figure)
{
    const std::string name = std::string(boardClass.name) + "-" + figure.name;
    std::string id = name;
    for (int number = 2; idsUsed.contains(id); ++number)
        id = name + "-" + std::to_string(number);
    return id;
}

Board BoardEditor::LayOut(const Silhouette& silhouette, const Draft& draft)
{
    std::vector<Board::BoardSolutionCatPosition> cats;
    for (const Bitboard::Place& place : draft.cover)
        cats.push_back({place.x, place.y, CatDefinition::allCatTypeList[place.cat], false});
    if (draft.decoy)
        cats.push_back({.type = CatDefinition::allCatTypeList[*draft.decoy], .isRedHerring = true});
    // The bar shows them in this order, which must not give the solution away.
    random.Shuffle(cats);

    Board board;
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
