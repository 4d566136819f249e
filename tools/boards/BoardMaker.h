#pragma once

#include <optional>
#include <string>
#include <vector>

#include "boards/Cover.h"
#include "boards/Thinking.h"
#include "puzzle/Board.h"

/// What the boards of one difficulty have in common.
struct BoardClass
{
    Board::Difficulty difficulty;
    /// Of the file and at the front of the ids.
    const char* name;
    int fewestCells, mostCells;
    int fewestCats, mostCats;
    int leastEffort, mostEffort;
    /// How much thinking the first cat may take: everybody needs a foothold.
    int mostEffortForFirstCat;
    /// Of a hundred boards.
    int boardsWithDecoys;
};

/// Fills silhouettes with cats so that there is one solution, and it takes the right amount of thinking.
class BoardMaker
{
public:
    BoardMaker(const CatDefinitionCollection& definitions, const BoardClass& boardClass, std::uint64_t seed);

    /// Empty when the silhouette doesn't lend itself to it.
    std::optional<Board> Make(const std::string& name, const Silhouette& silhouette);

private:
    struct Draft
    {
        Cover cover;
        /// Types that the solution does without.
        std::vector<int> decoys;
        Thinking thinking;
    };

    std::optional<Draft> DraftBoard(const Floor& floor, bool withDecoy);
    bool AddDecoy(const Floor& floor, Draft& draft);
    bool IsRight(const Thinking& thinking) const;
    /// How much the draft's cats have been seen on earlier boards.
    int Familiarity(const Draft& draft) const;
    Board Finish(const std::string& name, const Silhouette& silhouette, const Draft& draft);

    const CatDefinitionCollection& definitions;
    const BoardClass& boardClass;
    Random random;
    /// On all boards so far.
    std::array<int, std::tuple_size_v<CatCounts>> catsUsed{};
};
