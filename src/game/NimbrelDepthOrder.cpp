/*
 * Decides which cat lies over which where they overlap. GetNextCatCoordinate gives the depth for a
 * cat about to be put on top; once it lies there, SlideUnderOthers may move it below others, and
 * IsBuried tells what would be hidden. Whenever cats are renumbered or sorted here, the positions
 * of all are noted afterwards, since other cats than the moved one may have a new depth.
 */
#include "game/NimbrelDepthOrder.h"

#include "puzzle/NimbrelGameModel.h"

int NimbrelDepthOrder::GetNextCatCoordinate(NimbrelGameModel& game, int catIndex)
{
    if (const int depth = game.GetNewCatZCoordinate(catIndex); depth <= MAX_Z_COORDINATE)
        return depth;
    // A depth of 12 is still used as it is; 13 leads here.
    const int depth = game.RefreshZCoordinatesAndGetNewZ();
    game.NoteAllCatPositions();
    return depth;
}

void NimbrelDepthOrder::SlideUnderOthers(NimbrelGameModel& game, int catIndex, bool isKnownToBeRight)
{
    const std::vector<NimbrelGameModel::CatPosition>& positions = game.catPositions();
    // On the same cells: two of one type can't cover each other otherwise.
    const auto isTwinBelow = [&](int other)
    {
        return game.board()->cats[other].type == game.board()->cats[catIndex].type &&
               game.DoesCatFullyCoverCat(catIndex, other, /*returnFalseIfSameType*/ false);
    };
    // A cat known to lie right yields to any other that it collides with, the rest only to a
    // buried one that isn't a twin.
    const auto mustStayInSight = [&](int other)
    {
        return other != catIndex && game.AreCatsColliding(catIndex, other) &&
               (isKnownToBeRight || (!isTwinBelow(other) && IsBuried(game, other, positions[other].zCoord)));
    };
    std::optional<int> lowest;
    for (int other = 0; other < std::ssize(positions); ++other)
        if (mustStayInSight(other) && (!lowest || positions[other].zCoord < positions[*lowest].zCoord))
            lowest = other;
    if (!lowest || (!isKnownToBeRight && IsBuried(game, catIndex, positions[*lowest].zCoord)))
        return;
    // Just below the lowest of them it is below all of them, so one sort is enough.
    game.SortCatJustBelowCat(catIndex, *lowest);
    game.NoteAllCatPositions();
}

bool NimbrelDepthOrder::IsBuried(const NimbrelGameModel& game, int catIndex, int fromDepth)
{
    const std::vector<NimbrelGameModel::CatPosition>& positions = game.catPositions();
    const auto liesOn = [&](int cat, int x, int y)
    {
        return !positions[cat].isInBar && game.GetCatShapeForCatIndex(cat).SafeGetOrDefault(
                                              x - positions[cat].xCoord, y - positions[cat].yCoord, false);
    };
    const auto isCovered = [&](int x, int y)
    {
        for (int other = 0; other < std::ssize(positions); ++other)
            if (other != catIndex && positions[other].zCoord >= fromDepth && liesOn(other, x, y))
                return true;
        return false;
    };

    const KVN2DBoolArray& board = game.boardShape();
    for (int y = 0; y < board.height(); ++y)
        for (int x = 0; x < board.width(); ++x)
            if (board.At(x, y) && liesOn(catIndex, x, y) && !isCovered(x, y))
                return false;
    // No uncovered cell was found on the board. A cat in the bar has none there either, yet
    // doesn't count as buried.
    return !positions[catIndex].isInBar;
}
