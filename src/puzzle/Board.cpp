/*
 * Checks that a board's stored solution really solves it. ValidateBoard bounds the sizes first,
 * then IsSolved lays each cat that is no decoy on the cells and compares them with the indices in
 * `shape`. The result is kept in the board's flags, which don't follow later changes to the cells
 * or cats.
 */
#include "puzzle/Board.h"

#include <algorithm>

#include "puzzle/CatDefinitionCollection.h"

namespace
{
// Far beyond any board that fits a screen.
constexpr int MOST_CELLS_IN_A_ROW = 32;
constexpr std::size_t MOST_CATS = 40;

bool IsSizeFine(int size)
{
    return size > 0 && size <= MOST_CELLS_IN_A_ROW;
}
}  // namespace

KVN2DBoolArray Board::GetBoolShape() const
{
    KVN2DBoolArray cells(shape.width(), shape.height());
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
            cells.Set(x, y, shape.At(x, y) != EMPTY_CELL_SENTINEL);
    return cells;
}

bool Board::ValidateBoard(const CatDefinitionCollection& definitions)
{
    wasValidated = true;
    isValid = IsSizeFine(shape.width()) && IsSizeFine(shape.height()) && !cats.empty() && cats.size() <= MOST_CATS &&
              IsSolved(definitions);
    return isValid;
}

bool Board::IsSolved(const CatDefinitionCollection& definitions) const
{
    const std::vector<int>& cells = shape.GetData();
    if (std::any_of(cells.begin(), cells.end(), [](int cell) { return cell < EMPTY_CELL_SENTINEL; }))
        return false;

    int coveredCells = 0;
    for (int catIndex = 0; catIndex < static_cast<int>(cats.size()); ++catIndex)
    {
        const BoardSolutionCatPosition& cat = cats[catIndex];
        const CatDefinition* definition = definitions.FindDefinitionForType(cat.type);
        if (!definition)
            return false;
        // Skipped only after the lookup above, so a decoy of an unknown type still makes the board
        // invalid.
        if (cat.isRedHerring)
            continue;
        if (!shape.Contains(cat.xCoord, cat.yCoord))
            return false;

        const KVN2DBoolArray& catShape = definition->shape();
        for (int y = 0; y < catShape.height(); ++y)
            for (int x = 0; x < catShape.width(); ++x)
            {
                if (!catShape.At(x, y))
                    continue;
                // Outside the board the default is -1, which is no cat's index, so a cat that
                // sticks out fails just like one on another's cell.
                if (shape.SafeGetOrDefault(cat.xCoord + x, cat.yCoord + y, EMPTY_CELL_SENTINEL) != catIndex)
                    return false;
                ++coveredCells;
            }
    }
    // A cell holds one index, so two cats can't both count it, and equal totals mean that nothing
    // is left open. A 5 by 3 board with 2 empty cells needs 13 covered. A board without cells is
    // refused, though 0 would equal 0.
    const int boardCells = static_cast<int>(cells.size()) - shape.GetValueCount(EMPTY_CELL_SENTINEL);
    return boardCells > 0 && coveredCells == boardCells;
}
