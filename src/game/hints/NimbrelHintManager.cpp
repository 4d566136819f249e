/*
 * Works out which places of the solution are still open, ranks them, and shows one at a time as a
 * ghost cat on the board. The first press goes through PerformHints, later presses step through
 * the stored list, and both come to PerformSingleHint, which stores list and index together.
 * HandleMove is called with the move already made in the model: a move that follows the hint
 * clears it, another only marks the list as stale, and it is rebuilt at the next press.
 */
#include "game/hints/NimbrelHintManager.h"

#include "board/NimbrelGameView.h"
#include "puzzle/NimbrelMove.h"

namespace
{
// Compares type and place but not the cat's index, so a place counts as taken by whichever cat of
// that type lies there.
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

// Size decides up to 6 cells, and lying badly outweighs size. A cat of 4 cells in an invalid
// position gets 1004, while one of 9 cells that lies well gets 6.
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
    // Type 3 at (2, 1) gives 3 ^ 512 ^ 65536 ^ 6 = 66053. No random numbers come in, so a rebuilt
    // list doesn't shuffle hints of equal urgency.
    const int type = static_cast<int>(hint.catType), x = hint.destinationX, y = hint.destinationY;
    return type ^ (x << 8) ^ (y << 16) ^ (type * x * y);
}
}  // namespace

NimbrelHintManager::Moves NimbrelHintManager::GetUsefulMovesList() const
{
    const NimbrelGameModel& game = modelProvider.GetGameModel();
    if (!game.board())
        return {};
    Moves hints;
    for (const Board::BoardSolutionCatPosition& place : game.board()->cats)
        if (const NimbrelHint hint{place.type, place.xCoord, place.yCoord}; !place.isRedHerring && !IsTaken(game, hint))
            hints.push_back(hint);
    // The urgency is negated because the sort is ascending. The hash only decides between equal
    // urgencies.
    std::ranges::stable_sort(
        hints, {}, [&](const NimbrelHint& hint) { return std::pair(-UrgencyOf(game, hint.catType), HashOf(hint)); });
    return hints;
}

NimbrelHintManager::Moves NimbrelHintManager::PerformHintsOrSkipToNextHint()
{
    cancelHintCountdown = 0;
    if (!ShowingHints())
        return PerformHints();
    if (needToRegenerateHintsList)
        RegenerateHintsList();
    // A copy, since PerformSingleHint assigns its argument to displayingHintsList.
    const Moves hints = displayingHintsList;
    const int next = displayingHintIndex + 1;
    // With five hints the index goes 0, 1, 0, 1. After a rebuild that left -1, next is 0.
    DoSingleHint(hints, next < std::min(static_cast<int>(hints.size()), MAX_HINTS_TO_SHOW) ? next : 0);
    return hints;
}

/// Keeps the place of the hint that is shown. If its place is taken by now, the best one is next.
void NimbrelHintManager::RegenerateHintsList()
{
    // Must be read before the list is replaced, because the index refers to the old list.
    const std::optional<NimbrelHint> shown = GetCurrentlyDisplayingHint();
    displayingHintsList = GetUsefulMovesList();
    const auto found = std::find(displayingHintsList.begin(), displayingHintsList.end(), shown);
    displayingHintIndex =
        found == displayingHintsList.end() ? -1 : static_cast<int>(found - displayingHintsList.begin());
}

void NimbrelHintManager::PerformSingleHint(const Moves& moves, int moveIndex)
{
    displayingHintsList = moves;
    displayingHintIndex = moveIndex;
    needToRegenerateHintsList = false;
    NimbrelGameView::instance()->ShowHintGhostCat(moves.at(moveIndex));
}

std::optional<NimbrelHint> NimbrelHintManager::GetCurrentlyDisplayingHint() const
{
    if (!ShowingHints() || displayingHintsList.empty())
        return std::nullopt;
    return displayingHintsList[displayingHintIndex];
}

bool NimbrelHintManager::HandleMove(const NimbrelMove& move)
{
    // A board clear is ruled out first, so its catIndex isn't used. With no hint shown, the empty
    // optional differs from the move's place, and the move counts as not following.
    const NimbrelGameModel::CatPosition& place = move.destinationPosition;
    if (move.isBoardClear || place.isInBar ||
        GetCurrentlyDisplayingHint() !=
            NimbrelHint{modelProvider.GetGameModel().board()->cats[move.catIndex].type, place.xCoord, place.yCoord})
    {
        SetNeedToRegenerateHints();
        return false;
    }
    ClearHints();
    return true;
}

void NimbrelHintManager::ClearHints()
{
    VYKHintManager::ClearHints();
    displayingHintsList.clear();
    displayingHintIndex = 0;
    NimbrelGameView::instance()->HideHintGhostCats();
}
