#pragma once

#include <array>
#include <compare>
#include <cstdint>

#include "core/collections/KVN2DArray.h"

/// The cells of a board, without any cats.
class Silhouette
{
public:
    /// Larger boards would have cells too small for a finger.
    static constexpr int LONGEST_SIDE = 10;

    Silhouette() = default;
    Silhouette(int width, int height) : _width(width), _height(height) {}
    /// Throws when it is too large.
    explicit Silhouette(const KVN2DBoolArray& cells);

    int width() const { return _width; }
    int height() const { return _height; }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < _width && y < _height && (rows[y] >> x & 1); }
    void Set(int x, int y, bool isCell);
    int CellCount() const;

    /// By a quarter, clockwise.
    Silhouette Turned() const;
    Silhouette Mirrored() const;
    /// The same one for all silhouettes that are alike up to mirroring and turning.
    Silhouette Normal() const;
    /// Without empty rows and columns at the border.
    Silhouette Trimmed() const;

    bool IsInOnePiece() const;
    /// Where two cells touch with their corners only.
    bool HasPinches() const;

    auto operator<=>(const Silhouette&) const = default;

private:
    int _width = 0, _height = 0;
    std::array<std::uint16_t, LONGEST_SIDE> rows{};
};
