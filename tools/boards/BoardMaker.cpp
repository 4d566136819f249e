#include "boards/BoardMaker.h"

#include <algorithm>

#include "puzzle/CatDefinitionCollection.h"

namespace
{
constexpr int MOST_CATS_ON_A_BOARD = 13;
constexpr int COVERS_TO_TRY = 400;
/// So many good drafts are enough to choose from.
constexpr int DRAFTS_TO_COMPARE = 10;
}  // namespace

BoardMaker::BoardMaker(const CatDefinitionCollection& definitions, const BoardClass& boardClass, std::uint64_t seed)
    : definitions(definitions), boardClass(boardClass), random(seed)
{
}

std::optional<Board> BoardMaker::Make(const std::string& name, const Silhouette& silhouette)
{
    const Floor floor(silhouette, definitions);
    const bool withDecoy = random.Below(100) < boardClass.boardsWithDecoys;
    std::optional<Draft> best;
    int goodDrafts = 0;
    for (int attempt = 0; attempt < COVERS_TO_TRY && goodDrafts < DRAFTS_TO_COMPARE; ++attempt)
    {
        std::optional<Draft> draft = DraftBoard(floor, withDecoy);
        if (!draft)
            continue;
        ++goodDrafts;
        if (!best || Familiarity(*draft) < Familiarity(*best))
            best = std::move(draft);
    }
    if (!best)
        return std::nullopt;
    return Finish(name, silhouette, *best);
}

std::optional<BoardMaker::Draft> BoardMaker::DraftBoard(const Floor& floor, bool withDecoy)
{
    CoverWishes wishes{.fewestCats = boardClass.fewestCats, .mostCats = boardClass.mostCats};
    // The smallest cat fits everywhere; unchecked it would fill every gap.
    for (int cat = 0; cat < static_cast<int>(wishes.weights.size()); ++cat)
        wishes.weights[cat] = floor.CatSize(cat) == 2 ? 3 : 10;

    std::optional<Cover> cover = CoverAtRandom(floor, wishes, random);
    if (!cover)
        return std::nullopt;
    const CatCounts cats = CountCats(*cover);
    if (CountSolutions(floor, cats, 2) != 1)
        return std::nullopt;

    Draft draft{.cover = std::move(*cover), .thinking = Thinking::Through(floor, cats)};
    if (withDecoy && !AddDecoy(floor, draft))
        return std::nullopt;
    if (!IsRight(draft.thinking))
        return std::nullopt;
    return draft;
}

bool BoardMaker::AddDecoy(const Floor& floor, Draft& draft)
{
    if (draft.cover.size() == MOST_CATS_ON_A_BOARD)
        return false;
    CatCounts cats = CountCats(draft.cover);
    const int decoy = random.Below(static_cast<int>(cats.size()));
    ++cats[decoy];
    if (CountSolutions(floor, cats, 2) != 1)
        return false;

    // A decoy that nobody would try only takes up room.
    const Thinking thinking = Thinking::Through(floor, cats);
    if (thinking.effort < draft.thinking.effort + 3)
        return false;
    draft.decoys.push_back(decoy);
    draft.thinking = thinking;
    return true;
}

bool BoardMaker::IsRight(const Thinking& thinking) const
{
    return thinking.isFair && thinking.effort >= boardClass.leastEffort && thinking.effort <= boardClass.mostEffort &&
           thinking.effortForFirstCat <= boardClass.mostEffortForFirstCat;
}

int BoardMaker::Familiarity(const Draft& draft) const
{
    int sum = 0;
    for (const Floor::Place& place : draft.cover)
        sum += catsUsed[place.cat];
    return sum / static_cast<int>(draft.cover.size());
}

Board BoardMaker::Finish(const std::string& name, const Silhouette& silhouette, const Draft& draft)
{
    std::vector<Board::BoardSolutionCatPosition> cats;
    for (const Floor::Place& place : draft.cover)
    {
        cats.push_back({place.x, place.y, CatDefinition::allCatTypeList[place.cat], false});
        ++catsUsed[place.cat];
    }
    for (int decoy : draft.decoys)
    {
        cats.push_back({.type = CatDefinition::allCatTypeList[decoy], .isRedHerring = true});
        ++catsUsed[decoy];
    }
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
