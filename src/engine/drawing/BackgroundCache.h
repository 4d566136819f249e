#pragma once

#include <cstddef>
#include <limits>
#include <span>
#include <vector>

#include "engine/basics/Values.h"

struct DrawList;

/// Decides which part of the draw list is background: all triangles below the first one that changes from picture to
/// picture. The graphics device paints the background once, into a picture of its own, and copies it from there.
///
/// It is painted square by square, each when it is first needed, so it never costs a long frame. What begins to change
/// leaves it at once; what has come to rest joins it after some calm pictures.
class BackgroundCache
{
public:
    void Reset(Vector2Int screenSize);
    /// A new picture: below that index, `now` is the same as `last`.
    void Follow(const DrawList& last, const DrawList& now, std::size_t firstChange);

    /// How many indices of the draw list belong to it; 0 while there is none.
    std::size_t numIndices() const { return _numIndices; }
    /// What still has to be painted of it within these areas, as a few rectangles of whole squares. From now on that
    /// counts as painted.
    std::span<const Rect> TakeMissing(std::span<const Rect> areas);

private:
    static constexpr int SQUARE = 32;
    /// So many pictures are watched before something joins it.
    static constexpr int CALM_PICTURES = 6;

    struct Squares
    {
        Vector2Int first, last;
    };
    Squares SquaresUnder(const Rect& area) const;
    void Unpaint(const DrawList& drawList, std::size_t begin, std::size_t end);
    void AddMissingRow(int row, int firstColumn, int lastColumn);

    Vector2Int screenSize{0}, numSquares{0};
    std::vector<bool> isPainted;  // by rows
    std::size_t _numIndices = 0;
    std::size_t lowestChange = std::numeric_limits<std::size_t>::max();
    int numWatched = 0;
    std::vector<Rect> missing;
};
