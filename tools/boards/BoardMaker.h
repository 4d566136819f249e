#pragma once

#include <optional>
#include <vector>

#include "boards/Cover.h"
#include "boards/Thinking.h"
#include "puzzle/Board.h"

/// What the boards of one difficulty have in common.
struct BoardClass
{
    Board::Difficulty difficulty;
    /// Of the file, and in front of the boards' ids.
    const char* name;
    int fewestCells, mostCells;
    int fewestCats, mostCats;
    int leastEffort, mostEffort;
    /// How much thinking the first cat may take: everybody needs a foothold.
    int mostEffortForFirstCat;
    /// Of a hundred boards.
    int boardsWithDecoys;
};

/// Clearly apart in the thinking that they take.
// clang-format off
inline constexpr BoardClass BOARD_CLASSES[] = {
    //                                            cells   cats    effort  first decoys
    {Board::Difficulty::Easy,       "easy",        10, 20,  3,  6,  0,  2,  1,   0},
    {Board::Difficulty::MediumEasy, "medium-easy", 21, 29,  5,  8,  5,  9,  4,   0},
    {Board::Difficulty::MediumHard, "medium-hard", 30, 39,  7, 11, 14, 22,  7,  25},
    {Board::Difficulty::Hard,       "hard",        40, 54, 10, 13, 32, 60, 12,  40},
};
// clang-format on

/// A silhouette filled with cats, on the way to becoming a board.
struct Draft
{
    Cover cover;
    /// The type of a cat that comes along although the solution does without it.
    std::optional<int> decoy;

    CatCounts CatsInTheBar() const;
};

/// Looks for cats that fill the silhouette in one way only and take the right amount of thinking: begins at random,
/// then swaps neighbouring cats for others as long as that brings it nearer. Not every attempt ends in a draft.
std::vector<Draft> DraftBoards(const Floor& floor, const BoardClass& boardClass, int attempts, Random random);

/// Picks from each board's drafts so that no type of cat dominates.
class BoardEditor
{
public:
    BoardEditor(const CatDefinitionCollection& definitions, std::uint64_t seed) : definitions(definitions), random(seed)
    {
    }

    Board Finish(const BoardClass& boardClass, const std::string& name, const Silhouette& silhouette,
        const std::vector<Draft>& drafts);

private:
    /// How much the draft's cats have been seen on earlier boards.
    int Familiarity(const Draft& draft) const;

    const CatDefinitionCollection& definitions;
    Random random;
    std::array<int, std::tuple_size_v<CatCounts>> catsUsed{};
};
