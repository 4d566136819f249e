/*
 * Lays children out in equal cells that share the group's room. The constraints and the number of
 * children give the columns and rows, and from these follow the size of a cell and the cell of
 * each child. Measuring and placing work on one axis at a time, 0 for x and 1 for y, and both ask
 * `CellOf`, so they agree on where a child belongs.
 */
#include "presentation/layouts/KVNDynamicGridGroupLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNDynamicGridGroupLayout);

void KVNDynamicGridGroupLayout::DeclareFields(FieldList& fields)
{
    LayoutGroup::DeclareFields(fields);
    fields.Add("startCorner", &KVNDynamicGridGroupLayout::m_StartCorner);
    fields.Add("spacing", &KVNDynamicGridGroupLayout::m_Spacing);
    fields.Add("rowConstraint", &KVNDynamicGridGroupLayout::m_rowConstraint);
    fields.Add("columnConstraint", &KVNDynamicGridGroupLayout::m_columnConstraint);
}

// A given number is capped by the children there are: 2 children under 3 columns get 2 wide ones.
// An open number is the count divided by the other constraint, rounded up: 7 children in 3 columns
// make (7 + 2) / 3 = 3 rows. If both are open, the other counts as 1, which keeps the divisor from
// being zero.
int KVNDynamicGridGroupLayout::NumLines(int constraint, int otherConstraint)
{
    const int count = static_cast<int>(children().size());
    if (constraint > 0)
        return std::min(constraint, count);
    const int each = std::max(otherConstraint, 1);
    return (count + each - 1) / each;
}

int KVNDynamicGridGroupLayout::CellSizeAlong(int axis)
{
    const int count = NumCellsAlong(axis);
    if (count == 0)
        return 0;
    // Spacing lies only between cells. With room for 101, a spacing of 5 and 3 cells, 91 / 3 is
    // rounded up to 31, so the cells can reach slightly past the group. Too little room gives 0,
    // not a negative size.
    const float room = InnerSize(axis) - m_Spacing[axis] * static_cast<float>(count - 1);
    return std::max(static_cast<int>(std::ceil(room / static_cast<float>(count))), 0);
}

// Columns decide when both are given. With 3 columns, index 4 is {1, 1}; with only 2 rows given,
// index 2 is {1, 0}.
Vector2Int KVNDynamicGridGroupLayout::CellOf(int index)
{
    if (areColumnsConstrained())
        return {index % GetNumColumns(), index / GetNumColumns()};
    return {index / GetNumRows(), index % GetNumRows()};
}

/// As much as the line needs that needs most.
LayoutSize KVNDynamicGridGroupLayout::MeasureChildren(int axis)
{
    const float padding = PaddingAlong(axis), spacing = m_Spacing[axis];
    // A line runs along the measured axis, so the cells across it are counted. One spacing is
    // taken off first because each child adds one: padding 4, spacing 2 and three children of 10
    // give 2 + 3 * 12 = 38.
    std::vector<LayoutSize> lines(
        static_cast<std::size_t>(NumCellsAlong(1 - axis)), {padding - spacing, padding - spacing, 0});
    int index = 0;
    for (const UIRect* child : children())
    {
        const auto place = static_cast<std::size_t>(CellOf(index++)[1 - axis]);
        if (place >= lines.size())
            break;  // more children than both constraints leave room for
        const LayoutSize wish = child->MeasureAlong(axis);
        LayoutSize& line = lines[place];
        line.min += wish.min + spacing;
        line.preferred += wish.preferred + spacing;
        line.flexible += wish.flexible;
    }
    LayoutSize most{padding, padding, 0};
    for (const LayoutSize& line : lines)
        most = {std::max(most.min, line.min), std::max(most.preferred, line.preferred),
            std::max(most.flexible, line.flexible)};
    return most;
}

void KVNDynamicGridGroupLayout::PlaceChildren(int axis)
{
    const int corner = static_cast<int>(m_StartCorner);
    // Relies on the order of `Corner`: odd values lie at the right, those from 2 on at the bottom.
    // There the cells are mirrored, so cell 0 of 3 becomes 2.
    const bool countsBackwards = axis == 0 ? corner % 2 == 1 : corner / 2 == 1;
    const float size = static_cast<float>(CellSizeAlong(axis));
    const float start = StartOffset(axis, InnerSize(axis));
    int index = 0;
    for (UIRect* child : children())
    {
        int cell = CellOf(index++)[axis];
        if (countsBackwards)
            cell = NumCellsAlong(axis) - 1 - cell;
        PlaceChild(*child, axis, start + (m_Spacing[axis] + size) * static_cast<float>(cell), size);
    }
}
