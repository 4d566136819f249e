/*
 * Finds forms by trial: paints two to four random rectangles, cuts up to two small ones out again,
 * trims the result and keeps it if it is new and passes the tests of size, calm and character.
 * Each cell is set together with its counterparts under the chosen symmetry, so the holes come out
 * as even as the rectangles. What is given out joins the known forms and is not repeated by later
 * calls.
 */
#include "boards/Forms.h"

#include <algorithm>

namespace
{
enum class Symmetry
{
    LeftRight,
    BothWays,
    /// As a snowflake on a square grid.
    AllAround,
    /// As a pinwheel.
    QuarterTurn
};

Symmetry AnySymmetry(Random& random)
{
    // Things around us mostly have a left and a right side that match.
    using enum Symmetry;
    // Repeats serve as weights: 7, 3, 2 and 1 of 13.
    static constexpr Symmetry CHOICES[] = {LeftRight, LeftRight, LeftRight, LeftRight, LeftRight, LeftRight, LeftRight,
        BothWays, BothWays, BothWays, AllAround, AllAround, QuarterTurn};
    return CHOICES[random.Below(std::size(CHOICES))];
}

// These two swap x and y, which could point outside a form with unequal sides.
bool NeedsSquare(Symmetry symmetry)
{
    return symmetry == Symmetry::AllAround || symmetry == Symmetry::QuarterTurn;
}

// On a form of 5x5, a quarter turn takes (1, 0) along to (4, 1), (3, 4) and (0, 3). Cells on an
// axis may be set more than once, with the same value each time.
void SetWithItsLikes(Silhouette& form, Symmetry symmetry, int x, int y, bool isCell)
{
    const int right = form.width() - 1, bottom = form.height() - 1;
    form.Set(x, y, isCell);
    switch (symmetry)
    {
    case Symmetry::LeftRight:
        form.Set(right - x, y, isCell);
        break;
    case Symmetry::AllAround:
        for (auto [acrossX, acrossY] : {std::pair(x, y), {right - x, y}, {x, bottom - y}, {right - x, bottom - y}})
        {
            form.Set(acrossX, acrossY, isCell);
            form.Set(acrossY, acrossX, isCell);
        }
        break;
    case Symmetry::BothWays:
        form.Set(right - x, y, isCell);
        form.Set(x, bottom - y, isCell);
        form.Set(right - x, bottom - y, isCell);
        break;
    case Symmetry::QuarterTurn:
        form.Set(right - y, x, isCell);
        form.Set(right - x, bottom - y, isCell);
        form.Set(y, bottom - x, isCell);
        break;
    }
}

void PaintRectangle(Silhouette& form, Symmetry symmetry, int longestSide, bool isCell, Random& random)
{
    const int width = random.Between(1, std::min(longestSide, form.width()));
    const int height = random.Between(1, std::min(longestSide, form.height()));
    const int left = random.Between(0, form.width() - width), top = random.Between(0, form.height() - height);
    for (int y = top; y < top + height; ++y)
        for (int x = left; x < left + width; ++x)
            SetWithItsLikes(form, symmetry, x, y, isCell);
}

/// Arms of one cell's width look frail, and the cats in them are no puzzle.
int ThinCells(const Silhouette& form)
{
    int thin = 0;
    for (int y = 0; y < form.height(); ++y)
        for (int x = 0; x < form.width(); ++x)
        {
            // A thick cell has a neighbour beside it and another above or below. In a plus of five
            // cells only the middle is thick, so four count as thin; the bend of a narrow arm
            // counts as thick.
            const bool isThick =
                (form.Has(x - 1, y) || form.Has(x + 1, y)) && (form.Has(x, y - 1) || form.Has(x, y + 1));
            thin += form.Has(x, y) && !isThick;
        }
    return thin;
}

/// Free cells with board on all four sides of them, however far away.
int EnclosedCells(const Silhouette& form)
{
    const auto meetsCell = [&](int x, int y, int stepX, int stepY)
    {
        for (; x >= 0 && y >= 0 && x < form.width() && y < form.height(); x += stepX, y += stepY)
            if (form.Has(x, y))
                return true;
        return false;
    };
    // A notch that is open to one side doesn't count, since from there one direction meets
    // nothing.
    int enclosed = 0;
    for (int y = 0; y < form.height(); ++y)
        for (int x = 0; x < form.width(); ++x)
            enclosed += !form.Has(x, y) && meetsCell(x, y, -1, 0) && meetsCell(x, y, 1, 0) && meetsCell(x, y, 0, -1) &&
                        meetsCell(x, y, 0, 1);
    return enclosed;
}

// With 24 cells and a left-right symmetry, a form may have 14 corners, 4 thin cells, 3 enclosed
// ones and a box of 48; the other symmetries allow 17 corners. The shorter side must be more than
// half the longer: 4 by 7 passes, 4 by 8 doesn't.
bool IsCalm(const Silhouette& form, Symmetry symmetry)
{
    const int cells = form.CellCount();
    // The more a form repeats itself, the more it may hold without looking restless.
    int mostCorners = 8 + cells / 4;
    if (symmetry != Symmetry::LeftRight)
        mostCorners += cells / 8;
    return form.IsInOnePiece() && !form.HasPinches() && form.CornerCount() <= mostCorners &&
           ThinCells(form) <= cells / 6 && EnclosedCells(form) <= cells / 8 &&
           2 * cells >= form.width() * form.height() &&
           2 * std::min(form.width(), form.height()) > std::max(form.width(), form.height());
}

/// A large slab with a nibbled corner is no picture of anything, and nobody knows where to begin on it.
bool HasCharacter(const Silhouette& form)
{
    const int cells = form.CellCount(), area = form.width() * form.height();
    // 30 cells need at least 10 corners. They pass in a box of 6 by 6 but not in one of 5 by 7,
    // where they fill more than 85 percent.
    return cells < 20 || (100 * cells <= 85 * area && form.CornerCount() >= cells / 3);
}
}  // namespace

std::optional<Silhouette> FormMaker::Next()
{
    for (int attempt = 0; attempt < 200'000; ++attempt)
    {
        const Symmetry symmetry = AnySymmetry(random);
        const int width = random.Between(3, Silhouette::LONGEST_SIDE);
        Silhouette form(width, NeedsSquare(symmetry) ? width : random.Between(3, Silhouette::LONGEST_SIDE));
        for (int rectangle = random.Between(2, 4); rectangle > 0; --rectangle)
            PaintRectangle(form, symmetry, Silhouette::LONGEST_SIDE, true, random);
        // Has to follow the rectangles, which would fill the holes again.
        for (int hole = random.Below(3); hole > 0; --hole)
            PaintRectangle(form, symmetry, 3, false, random);

        // The tests compare the cells with the form's width and height, so empty rows and columns
        // at the edges must go first.
        form = form.Trimmed();
        const int cells = form.CellCount();
        // The insertion must stay last: it marks the form as known, so a form that fails another
        // test must not get that far. It refuses mirrored and turned twins too.
        if (cells >= fewestCells && cells <= mostCells && IsCalm(form, symmetry) && HasCharacter(form) &&
            known.insert(form.Normal()).second)
            return form;
    }
    return std::nullopt;
}
