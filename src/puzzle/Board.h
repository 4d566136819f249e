#pragma once

#include <string>
#include <vector>

#include "core/collections/KVN2DArray.h"
#include "puzzle/CatDefinition.h"

class CatDefinitionCollection;

/// A puzzle: the cells to cover, the cats that come with it, and its one solution.
///
/// A cat's index in `cats` names it for the whole game.
class Board
{
public:
    enum class Difficulty
    {
        Easy = 0,
        MediumEasy = 1,
        MediumHard = 2,
        Hard = 3
    };

    struct BoardSolutionCatPosition
    {
        /// The board cell on which the top-left cell of the cat's shape lies.
        int xCoord = 0, yCoord = 0;
        CatDefinition::CatType type{};
        /// A decoy: the solution does without it, and its cell means nothing.
        bool isRedHerring = false;
    };

    static constexpr int EMPTY_CELL_SENTINEL = -1;

    /// True where there is a cell to cover.
    KVN2DBoolArray GetBoolShape() const;
    /// Whether the solution covers every cell exactly once; kept in `isValid`. Boards come from servers too, so nothing
    /// about them is taken for granted.
    bool ValidateBoard(const CatDefinitionCollection& definitions);

    Difficulty difficulty = Difficulty::Easy;
    /// Saved games name their board by it: unique over all collections.
    std::string boardID;
    /// For each cell the index of the cat that covers it in the solution, or `EMPTY_CELL_SENTINEL` where there is none.
    KVN2DIntArray shape;
    std::vector<BoardSolutionCatPosition> cats;

    bool wasValidated = false;
    bool isValid = false;

private:
    bool IsSolved(const CatDefinitionCollection& definitions) const;
};

constexpr auto NamesOf(Board::Difficulty)
{
    using enum Board::Difficulty;
    return std::to_array<EnumName<Board::Difficulty>>(
        {{Easy, "Easy"}, {MediumEasy, "MediumEasy"}, {MediumHard, "MediumHard"}, {Hard, "Hard"}});
}
