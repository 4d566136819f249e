#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "boards/Cover.h"
#include "boards/Thinking.h"
#include "puzzle/Board.h"

struct Span
{
    int least, most;

    /// 0 for a value within.
    int DistanceTo(int value) const { return std::max({0, least - value, value - most}); }
};

/// What the boards of one difficulty have in common.
struct BoardClass
{
    Board::Difficulty difficulty;
    /// Of the file, and in front of the boards' ids.
    const char* name;
    Span cells, cats;
    /// For those who think ahead, and for those who don't.
    Span effort, detours;
    /// How much thinking the first cat may take: everybody needs a foothold.
    int mostEffortForFirstCat;
    /// How much any cat may take: nobody wants to stand before a wall.
    int mostEffortAtWorst;
    int fewestInsights;
    /// Of a hundred boards.
    int boardsWithTraps, boardsWithDecoys;
};

/// Clearly apart in the thinking that they take, while their sizes overlap.
// clang-format off
inline constexpr BoardClass BOARD_CLASSES[] = {
    //                                       cells     cats     effort     detours  first worst insights traps decoys
    {Board::Difficulty::Easy,       "easy", {13, 28}, {5,  7}, { 0,   3}, { 0,   3},  2,     3,    0,      60,    0},
    {Board::Difficulty::MediumEasy, "medium-easy",
                                            {18, 34}, {5,  9}, { 7,  13}, { 5,  11},  6,     8,    1,     100,    0},
    {Board::Difficulty::MediumHard, "medium-hard",
                                            {24, 41}, {7, 12}, {21,  38}, {15,  30}, 12,    20,    2,     100,   25},
    {Board::Difficulty::Hard,       "hard", {30, 54}, {8, 13}, {55, 120}, {36, 100}, 25,    45,    3,     100,   40},
};
// clang-format on

/// A silhouette filled with cats, on the way to becoming a board.
struct Draft
{
    Cover cover;
    /// The type of a cat that comes along although the solution does without it.
    std::optional<int> decoy;
    bool hasTrap = false;

    CatCounts CatsInTheBar() const;
};

/// Looks for cats that fill the silhouette in one way only and take the right amount of thinking: begins at random,
/// then swaps neighbouring cats for others as long as that brings it nearer. Not every attempt ends in a draft.
std::vector<Draft> DraftBoards(const Bitboard& bitboard, const BoardClass& boardClass, int attempts, Random random);

/// An outline that shows something.
struct Figure
{
    std::string name;
    Silhouette silhouette;
};

/// Picks from each board's drafts: never a twin of an earlier board, rather one with traps, and so that no type of cat
/// dominates.
class BoardEditor
{
public:
    BoardEditor(const CatDefinitionCollection& definitions, std::uint64_t seed) : definitions(definitions), random(seed)
    {
    }

    /// Later boards keep clear of this one and of its id.
    void Remember(const Board& board);
    bool HasSeen(const Figure& figure) const { return traysUsed.contains(figure.silhouette); }
    /// Empty when there are only twins to choose from.
    std::optional<Board> Finish(const BoardClass& boardClass, const Figure& figure, std::vector<Draft> drafts);

private:
    bool IsTwin(const Silhouette& silhouette, const Draft& draft) const;
    /// How much the draft's cats have been seen on earlier boards.
    int Familiarity(const Draft& draft) const;
    /// "easy-heart", then "easy-heart-2": the first that no board has.
    std::string NextID(const BoardClass& boardClass, const Figure& figure);
    Board LayOut(const Silhouette& silhouette, const Draft& draft);

    const CatDefinitionCollection& definitions;
    Random random;
    std::array<int, std::tuple_size_v<CatCounts>> catsUsed{};
    std::multimap<Silhouette, CatCounts> traysUsed;
    std::set<std::string> idsUsed;
};
