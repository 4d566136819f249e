#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "engine/interface/Layout.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/ComponentClass.h"

/// Free room along the edges, in units. In data files "20" for all sides, or left, right, top and bottom.
struct Padding
{
    int left = 0, right = 0, top = 0, bottom = 0;

    bool operator==(const Padding&) const = default;
};

void FromText(std::string_view text, Padding& padding);
std::string ToText(const Padding& padding);

enum class Alignment
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};

constexpr auto NamesOf(Alignment)
{
    using enum Alignment;
    return std::to_array<EnumName<Alignment>>(
        {{TopLeft, "TopLeft"}, {Top, "Top"}, {TopRight, "TopRight"}, {Left, "Left"}, {Center, "Center"},
            {Right, "Right"}, {BottomLeft, "BottomLeft"}, {Bottom, "Bottom"}, {BottomRight, "BottomRight"}});
}

/// Places the active rectangles right below it and tells how much room they need.
///
/// Layout goes through four passes: measure and place along the width, then along the height. A group that has nothing
/// new is left out of each.
class LayoutGroup : public Component, public HasLayoutSize
{
public:
    static void DeclareFields(FieldList& fields);

    const Padding& padding() const { return _padding; }
    void SetPadding(const Padding& padding) { Set(_padding, padding); }
    /// Where the children stand when they don't fill the group.
    Alignment childAlignment() const { return _childAlignment; }
    void SetChildAlignment(Alignment alignment) { Set(_childAlignment, alignment); }

    /// It is laid out anew before anybody looks.
    void MarkDirty();

    LayoutSize MeasureAlong(int axis) override { return contentSizes[static_cast<std::size_t>(axis)]; }

    void DoEnable() override;
    void DoDisable() override;
    void DoRectChanged() override;

    // What rectangles and scene objects tell the group that places them, if there is one.
    static void OnChildrenChanged(const SceneObject* parent);
    static void OnChildSizeChanged(const SceneObject* parent, int axis);
    static void OnChildWishChanged(const SceneObject* parent);

protected:
    /// How much room the children need, with the padding.
    virtual LayoutSize MeasureChildren(int axis) = 0;
    virtual void PlaceChildren(int axis) = 0;

    /// Those that are laid out, in order.
    const std::vector<UIRect*>& children();
    /// The group's own size without its padding.
    float InnerSize(int axis) const;
    float PaddingAlong(int axis) const;
    /// Where children that need so much room begin, counted from the left or the upper edge.
    float StartOffset(int axis, float neededSize) const;
    /// Counted from the left or the upper edge too.
    void PlaceChild(UIRect& child, int axis, float offset, float size);

    template <class T>
    void Set(T& field, const T& value)
    {
        if (field == value)
            return;
        field = value;
        MarkDirty();
    }

private:
    friend void Layout::Update();

    static void UpdateAll();
    void MarkDirtyAlong(int axis);
    void Measure(int axis);
    void Place(int axis);

    Padding _padding;
    Alignment _childAlignment = Alignment::TopLeft;
    /// Its own rectangle takes the size that the children need.
    bool fitsWidth = false, fitsHeight = false;

    std::array<LayoutSize, 2> contentSizes;
    std::vector<UIRect*> _children;
    bool areChildrenKnown = false;
    int placingAxis = -1;
    Vector2 knownSize{0};
};

/// Children side by side. They get the room they prefer; what is left goes to the flexible ones.
class LineLayoutGroup : public LayoutGroup
{
public:
    static void DeclareFields(FieldList& fields);

    float spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }

protected:
    explicit LineLayoutGroup(int axis) : mainAxis(axis) {}
    LayoutSize MeasureChildren(int axis) override;
    void PlaceChildren(int axis) override;

private:
    void PlaceInLine(int axis);

    int mainAxis;
    float _spacing = 0;
    /// Across the line every child is as large as the group.
    bool fillsAcross = false;
};

class HorizontalLayoutGroup : public LineLayoutGroup
{
public:
    HorizontalLayoutGroup() : LineLayoutGroup(0) {}
};

class VerticalLayoutGroup : public LineLayoutGroup
{
public:
    VerticalLayoutGroup() : LineLayoutGroup(1) {}
};

/// Children in cells of one size, row by row.
class GridLayoutGroup : public LayoutGroup
{
public:
    static void DeclareFields(FieldList& fields);

    Vector2 cellSize() const { return _cellSize; }
    void SetCellSize(Vector2 size) { Set(_cellSize, size); }
    Vector2 spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing) { Set(_spacing, spacing); }
    /// 0 for as many as fit.
    int columnCount() const { return _columnCount; }
    void SetColumnCount(int count) { Set(_columnCount, count); }

protected:
    LayoutSize MeasureChildren(int axis) override;
    void PlaceChildren(int axis) override;

private:
    int NumColumns();
    int NumRows();
    float SizeOf(int axis, int numCells) const;

    Vector2 _cellSize{100}, _spacing{0};
    int _columnCount = 0;
    /// The last child gets the first cell.
    bool reversesOrder = false;
};
