#include "game/hints/NimbrelHintManager.h"

#include "board/NimbrelGameView.h"
#include "puzzle/NimbrelMove.h"

namespace
{
bool IsTaken(const NimbrelGameModel& game, const NimbrelHint& place)
{
    for (std::size_t catIndex = 0; catIndex < game.catPositions().size(); ++catIndex)
    {
        const NimbrelGameModel::CatPosition& cat = game.catPositions()[catIndex];
        if (!cat.isInBar && NimbrelHint{game.board()->cats[catIndex].type, cat.xCoord, cat.yCoord} == place)
            return true;
    }
    return false;
}

int UrgencyOf(const NimbrelGameModel& game, CatDefinition::CatType type)
{
    constexpr int MOST_CELLS_THAT_COUNT = 6, LIES_BADLY = 1000;
    int numCells = 0;
    bool liesBadly = false;
    for (int catIndex = 0; catIndex < std::ssize(game.catPositions()); ++catIndex)
    {
        if (game.board()->cats[catIndex].type != type)
            continue;
        numCells = game.GetCatShapeForCatIndex(catIndex).GetValueCount(true);
        liesBadly |= game.GetCatStatus(catIndex) == NimbrelGameModel::CatStatus::InvalidPosition;
    }
    return std::min(numCells, MOST_CELLS_THAT_COUNT) + (liesBadly ? LIES_BADLY : 0);
}

/// Puts equally good hints in the same order every time.
int HashOf(const NimbrelHint& hint)
{
    const int type = static_cast<int>(hint.catType), x = hint.destinationX, y = hint.destinationY;
    return type ^ (x << 8) ^ (y << 16) ^ (type * x * y);
}
}  // namespace

std::vector<NimbrelHint> NimbrelHintManager::GetUsefulMovesList(const NimbrelGameModel& game)
{
    std::vector<NimbrelHint> hints;
    for (const Board::BoardSolutionCatPosition& place : game.board()->cats)
        if (const NimbrelHint hint{place.type, place.xCoord, place.yCoord}; !place.isRedHerring && !IsTaken(game, hint))
            hints.push_back(hint);
    std::ranges::stable_sort(
        hints, {}, [&](const NimbrelHint& hint) { return std::pair(-UrgencyOf(game, hint.catType), HashOf(hint)); });
    return hints;
}

void NimbrelHintManager::PerformHintsOrSkipToNextHint(const NimbrelGameModel& game)
{
    const std::vector<NimbrelHint> hints = GetUsefulMovesList(game);
    std::ptrdiff_t next = 0;
    if (!shownHint)
        ++_numTimesHintsRequested;
    else if (const auto shown = std::ranges::find(hints, *shownHint); shown != hints.end())
        next = shown - hints.begin() + 1;

    if (hints.empty())
        return ClearHints();
    shownHint = hints[next < std::min<std::ptrdiff_t>(std::ssize(hints), MAX_HINTS_TO_SHOW) ? next : 0];
    NimbrelGameView::instance()->ShowHintGhostCat(*shownHint);
}

bool NimbrelHintManager::HandleMove(const NimbrelGameModel& game, const NimbrelMove& move)
{
    const NimbrelGameModel::CatPosition& place = move.destinationPosition;
    if (move.isBoardClear || place.isInBar ||
        shownHint != NimbrelHint{game.board()->cats[move.catIndex].type, place.xCoord, place.yCoord})
        return false;
    ClearHints();
    return true;
}

void NimbrelHintManager::ClearHints()
{
    shownHint.reset();
    NimbrelGameView::instance()->HideHintGhostCats();
}
