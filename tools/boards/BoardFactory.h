#pragma once

#include <deque>
#include <span>

#include "boards/BoardMaker.h"

/// All of `figures.txt`.
std::vector<Figure> ReadFigures();

/// Makes many boards side by side, none of them a twin of another. What comes out doesn't depend on the number of
/// threads.
class BoardFactory
{
public:
    BoardFactory(const CatDefinitionCollection& definitions, BoardEditor& editor, unsigned numThreads)
        : definitions(definitions), editor(editor), numThreads(numThreads)
    {
    }

    /// From those of the figures that have the class's size, sorted by id. Fewer when the figures give no more.
    std::vector<Board> MakeBoards(
        const BoardClass& boardClass, std::span<const Figure> figures, std::size_t count, Random random);
    /// Of that very figure, whatever its size.
    std::optional<Board> MakeBoard(const BoardClass& boardClass, const Figure& figure, Random random);

private:
    /// For each of the first figures.
    std::vector<std::vector<Draft>> DraftMany(
        const std::deque<Figure>& figures, std::size_t count, const BoardClass& boardClass, std::uint64_t seed) const;
    std::vector<Draft> DraftOne(const Figure& figure, const BoardClass& boardClass, Random random) const;

    const CatDefinitionCollection& definitions;
    BoardEditor& editor;
    unsigned numThreads;
};
