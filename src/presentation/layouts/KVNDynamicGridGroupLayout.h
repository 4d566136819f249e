#pragma once

#include <array>

#include "engine/interface/LayoutGroup.h"

/// Children in cells that fill the group, whose number of columns or rows is given.
class KVNDynamicGridGroupLayout : public LayoutGroup
{
public:
    /// Where the first child lies.
    enum class Corner
    {
        UpperLeft,
        UpperRight,
        LowerLeft,
        LowerRight
    };

    static void DeclareFields(FieldList& fields);

    Corner startCorner() const { return m_StartCorner; }
    void SetStartCorner(Corner corner) { Set(m_StartCorner, corner); }
    Vector2 spacing() const { return m_Spacing; }
    void SetSpacing(Vector2 spacing) { Set(m_Spacing, spacing); }

    bool areRowsConstrained() const { return m_rowConstraint > 0; }
    bool areColumnsConstrained() const { return m_columnConstraint > 0; }
    /// -1 when there may be any number.
    int maxNumElements() const
    {
        return areRowsConstrained() && areColumnsConstrained() ? m_rowConstraint * m_columnConstraint : -1;
    }
    int GetNumColumns() { return NumLines(m_columnConstraint, m_rowConstraint); }
    int GetNumRows() { return NumLines(m_rowConstraint, m_columnConstraint); }
    int CalculateCellWidth() { return CellSizeAlong(0); }
    int CalculateCellHeight() { return CellSizeAlong(1); }
    Vector2Int CalculateCellSize() { return {CalculateCellWidth(), CalculateCellHeight()}; }

protected:
    LayoutSize MeasureChildren(int axis) override;
    void PlaceChildren(int axis) override;

private:
    int NumLines(int constraint, int otherConstraint);
    int NumCellsAlong(int axis) { return axis == 0 ? GetNumColumns() : GetNumRows(); }
    int CellSizeAlong(int axis);
    /// Column and row: row by row when the columns are given, else column by column.
    Vector2Int CellOf(int index);

    Corner m_StartCorner = Corner::UpperLeft;
    Vector2 m_Spacing{0};
    /// 0 leaves them open; one of them has to be given.
    int m_rowConstraint = 0, m_columnConstraint = 3;
};

constexpr auto NamesOf(KVNDynamicGridGroupLayout::Corner)
{
    using enum KVNDynamicGridGroupLayout::Corner;
    return std::to_array<EnumName<KVNDynamicGridGroupLayout::Corner>>(
        {{UpperLeft, "UpperLeft"}, {UpperRight, "UpperRight"}, {LowerLeft, "LowerLeft"}, {LowerRight, "LowerRight"}});
}
