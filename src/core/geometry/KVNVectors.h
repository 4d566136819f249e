#pragma once

#include <array>
#include <cstdlib>

#include "engine/basics/Values.h"

// Small things that are done with vectors.

namespace KVNVector2Util
{
/// Against the clock.
inline Vector2 Rotate(Vector2 vector, float degrees)
{
    const float angle = glm::radians(degrees), cosine = std::cos(angle), sine = std::sin(angle);
    return {vector.x * cosine - vector.y * sine, vector.x * sine + vector.y * cosine};
}
}  // namespace KVNVector2Util

/// Cells of a grid whose y grows downwards.
namespace Vector2IntExtensions
{
// clang-format off
constexpr Vector2Int GetTop(Vector2Int cell) { return {cell.x, cell.y - 1}; }
constexpr Vector2Int GetBottom(Vector2Int cell) { return {cell.x, cell.y + 1}; }
constexpr Vector2Int GetLeft(Vector2Int cell) { return {cell.x - 1, cell.y}; }
constexpr Vector2Int GetRight(Vector2Int cell) { return {cell.x + 1, cell.y}; }
constexpr Vector2Int GetTopLeft(Vector2Int cell) { return {cell.x - 1, cell.y - 1}; }
constexpr Vector2Int GetTopRight(Vector2Int cell) { return {cell.x + 1, cell.y - 1}; }
constexpr Vector2Int GetBotLeft(Vector2Int cell) { return {cell.x - 1, cell.y + 1}; }
constexpr Vector2Int GetBotRight(Vector2Int cell) { return {cell.x + 1, cell.y + 1}; }

constexpr Vector2Int SetX(Vector2Int cell, int x) { return {x, cell.y}; }
constexpr Vector2Int SetY(Vector2Int cell, int y) { return {cell.x, y}; }
constexpr Vector2Int FlipX(Vector2Int cell) { return {-cell.x, cell.y}; }
constexpr Vector2Int FlipY(Vector2Int cell) { return {cell.x, -cell.y}; }

/// How many steps a rook's way has.
inline int StepsBetween(Vector2Int cell, Vector2Int other)
{
    return std::abs(cell.x - other.x) + std::abs(cell.y - other.y);
}
inline bool IsOrthogonalNeighborOf(Vector2Int cell, Vector2Int other) { return StepsBetween(cell, other) == 1; }
/// Also true of a cell two steps away in a straight line.
inline bool IsDiagonalNeighborOf(Vector2Int cell, Vector2Int other) { return StepsBetween(cell, other) == 2; }
/// One of the twelve cells within two steps.
inline bool IsNeighborOf(Vector2Int cell, Vector2Int other)
{
    return IsOrthogonalNeighborOf(cell, other) || IsDiagonalNeighborOf(cell, other);
}

constexpr std::array<Vector2Int, 4> GetOrthogonalNeighborsOf(Vector2Int cell)
{
    return {GetTop(cell), GetBottom(cell), GetLeft(cell), GetRight(cell)};
}
/// The eight cells around it.
constexpr std::array<Vector2Int, 8> GetNeighborsOf(Vector2Int cell)
{
    return {GetTop(cell), GetBottom(cell), GetLeft(cell), GetRight(cell), GetTopLeft(cell), GetTopRight(cell),
        GetBotLeft(cell), GetBotRight(cell)};
}
// clang-format on
}  // namespace Vector2IntExtensions
