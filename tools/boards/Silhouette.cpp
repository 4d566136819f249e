/*
 * Keeps a form as one bit mask for each row, where bit x of row y is the cell (x, y). Turning,
 * mirroring and trimming build new silhouettes cell by cell and leave the original as it is.
 * Comparing whole silhouettes then picks the normal form and tells when the spreading in the test
 * for one piece has come to rest.
 */
#include "boards/Silhouette.h"

#include <algorithm>
#include <bit>
#include <numeric>
#include <stdexcept>

Silhouette::Silhouette(const KVN2DBoolArray& cells) : Silhouette(cells.width(), cells.height())
{
    // Has to come before the first cell is set, for Set shifts and indexes without a check.
    if (std::max(_width, _height) > LONGEST_SIDE)
        throw std::invalid_argument("A silhouette is too large for a board");
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
            Set(x, y, cells.At(x, y));
}

void Silhouette::Set(int x, int y, bool isCell)
{
    const auto cell = static_cast<std::uint16_t>(1u << x);
    rows[y] = isCell ? rows[y] | cell : rows[y] & ~cell;
}

int Silhouette::CellCount() const
{
    return std::accumulate(rows.begin(), rows.end(), 0, [](int sum, unsigned row) { return sum + std::popcount(row); });
}

// Clockwise: in a form 3 wide and 2 high, (0, 0) goes to (1, 0) and (2, 1) to (0, 2).
Silhouette Silhouette::Turned() const
{
    Silhouette turned(_height, _width);
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
            turned.Set(_height - 1 - y, x, Has(x, y));
    return turned;
}

Silhouette Silhouette::Mirrored() const
{
    Silhouette mirrored(_width, _height);
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
            mirrored.Set(_width - 1 - x, y, Has(x, y));
    return mirrored;
}

// The smallest of the eight views, so that twins share it. The fourth turn leads back to the start
// and adds the original's own mirror image.
Silhouette Silhouette::Normal() const
{
    Silhouette normal = *this, view = *this;
    for (int turn = 0; turn < 4; ++turn)
    {
        view = view.Turned();
        normal = std::min({normal, view, view.Mirrored()});
    }
    return normal;
}

Silhouette Silhouette::Trimmed() const
{
    // Without any cell these bounds stay crossed, and both sides come out as 0.
    int left = _width, top = _height, right = -1, bottom = -1;
    for (int y = 0; y < _height; ++y)
        for (int x = 0; x < _width; ++x)
            if (Has(x, y))
            {
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
    Silhouette trimmed(std::max(0, right - left + 1), std::max(0, bottom - top + 1));
    for (int y = 0; y < trimmed.height(); ++y)
        for (int x = 0; x < trimmed.width(); ++x)
            trimmed.Set(x, y, Has(left + x, top + y));
    return trimmed;
}

// An empty form is not in one piece, and cells that touch only at a corner don't hold together.
bool Silhouette::IsInOnePiece() const
{
    const auto firstRow = std::find_if(rows.begin(), rows.end(), [](unsigned row) { return row != 0; });
    if (firstRow == rows.end())
        return false;

    // Spreads from one cell until nothing changes.
    Silhouette reached(_width, _height);
    // Keeps the lowest bit alone: 0110 becomes 0010.
    reached.rows[firstRow - rows.begin()] = static_cast<std::uint16_t>(*firstRow & -*firstRow);
    // One pass can spread down through several rows but up by only one, hence the repetition. The
    // mask of the form's own row keeps the spreading inside it.
    for (Silhouette before; before != reached;)
    {
        before = reached;
        for (int y = 0; y < _height; ++y)
        {
            unsigned row = reached.rows[y];
            row |= row << 1 | row >> 1;
            row |= y > 0 ? reached.rows[y - 1] : 0;
            row |= y + 1 < _height ? reached.rows[y + 1] : 0;
            reached.rows[y] = static_cast<std::uint16_t>(row & rows[y]);
        }
    }
    return reached == *this;
}

// Looks for 2x2 blocks with cells on one diagonal and gaps on the other.
bool Silhouette::HasPinches() const
{
    for (int y = 1; y < _height; ++y)
        for (int x = 1; x < _width; ++x)
            if (Has(x, y) == Has(x - 1, y - 1) && Has(x - 1, y) == Has(x, y - 1) && Has(x, y) != Has(x - 1, y))
                return true;
    return false;
}
