/*
 * Tracks how much of the draw list's start has stayed the same, and in a grid of squares which
 * parts of its painted copy still hold. Follow expects every new picture: it shortens or lengthens
 * that start and lets Unpaint clear the flags under the triangles that left or joined. TakeMissing
 * turns cleared squares under the asked areas into rectangles and sets their flags at once, so the
 * caller has to paint what it gets. Reset begins again with nothing painted.
 */
#include "engine/drawing/BackgroundCache.h"

#include <algorithm>
#include <utility>

#include "engine/drawing/DrawList.h"

void BackgroundCache::Reset(Vector2Int newScreenSize)
{
    screenSize = newScreenSize;
    numSquares = (screenSize + SQUARE - 1) / SQUARE;
    isPainted.assign(static_cast<std::size_t>(numSquares.x * numSquares.y), false);
    _numIndices = 0;
    numWatched = 0;
}

void BackgroundCache::Follow(const DrawList& last, const DrawList& now, std::size_t firstChange)
{
    // The triangles that leave are looked up in last, because that is how they were painted; now
    // may hold others at these indices.
    if (firstChange < _numIndices)
        Unpaint(last, firstChange, std::exchange(_numIndices, firstChange));

    // The lowest change of six pictures counts: with changes at 300, 120 and then four times 300,
    // the background ends up with 120 indices.
    lowestChange = numWatched == 0 ? firstChange : std::min(lowestChange, firstChange);
    if (++numWatched < CALM_PICTURES)
        return;
    numWatched = 0;
    if (lowestChange > _numIndices)
        Unpaint(now, std::exchange(_numIndices, lowestChange), lowestChange);
}

/// Where these triangles lie, the background looks different now.
void BackgroundCache::Unpaint(const DrawList& drawList, std::size_t begin, std::size_t end)
{
    for (std::size_t triangle = begin; triangle < end; triangle += 3)
    {
        const auto [first, last] = SquaresUnder(drawList.BoundsOf(triangle));
        for (int row = first.y; row <= last.y; ++row)
            for (int column = first.x; column <= last.x; ++column)
                isPainted[static_cast<std::size_t>(row * numSquares.x + column)] = false;
    }
}

/// None, with a last one before the first, for what lies off the screen.
BackgroundCache::Squares BackgroundCache::SquaresUnder(const Rect& area) const
{
    const Vector2 size(screenSize);
    // In this order, what isn't a number becomes 0.
    const auto clamp = [&](Vector2 corner) { return glm::min(glm::max(Vector2(0), corner), size); };
    // An area from x = 10 to 70 lies on the squares 10 / 32 = 0 to (70 + 31) / 32 - 1 = 2.
    const Vector2 min = clamp(glm::floor(area.position()));
    const Vector2 max = clamp(glm::ceil(area.position() + area.size()));
    return {Vector2Int(min) / SQUARE, (Vector2Int(max) + SQUARE - 1) / SQUARE - 1};
}

std::span<const Rect> BackgroundCache::TakeMissing(std::span<const Rect> areas)
{
    missing.clear();
    for (const Rect& area : areas)
    {
        const auto [first, last] = SquaresUnder(area);
        for (int row = first.y; row <= last.y; ++row)
            AddMissingRow(row, first.x, last.x);
    }
    return missing;
}

void BackgroundCache::AddMissingRow(int row, int firstColumn, int lastColumn)
{
    const auto square = isPainted.begin() + row * numSquares.x;
    for (int column = firstColumn; column <= lastColumn; ++column)
    {
        // The inner loop stops on a painted square or past the last one, so the outer loop's own
        // step skips nothing that is missing.
        const int start = column;
        while (column <= lastColumn && !square[column])
            square[column++] = true;
        if (column == start)
            continue;

        const Rect run = Rect::FromEdges(static_cast<float>(start * SQUARE), static_cast<float>(row * SQUARE),
            static_cast<float>(std::min(column * SQUARE, screenSize.x)),
            static_cast<float>(std::min((row + 1) * SQUARE, screenSize.y)));
        // Equal runs above each other are one rectangle: each one costs the driver some calls.
        if (!missing.empty() && missing.back().yMax() == run.y && missing.back().x == run.x &&
            missing.back().width == run.width)
            missing.back().height += run.height;
        else
            missing.push_back(run);
    }
}
