/*
 * Arranges the children of an object in a line or a grid. Changes don't lay out at once: they put
 * the group into the waiting sets and set `Layout::isDue`, and UpdateAll() later works the sets
 * off, width before height. Groups are measured from the deepest up, then placed from the highest
 * down. The subclasses supply MeasureChildren() and PlaceChildren(), which share the cached list
 * from children() and the helpers for padding and alignment.
 */
#include "engine/interface/LayoutGroup.h"

#include <algorithm>
#include <set>

#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/basics/Text.h"
#include "engine/data/Fields.h"
#include "engine/interface/LayoutElement.h"

REGISTER_COMPONENT(HorizontalLayoutGroup);
REGISTER_COMPONENT(VerticalLayoutGroup);
REGISTER_COMPONENT(GridLayoutGroup);

namespace
{
/// Running groups with something new, by their depth in the tree.
using Groups = std::set<std::pair<int, LayoutGroup*>>;

struct Waiting
{
    /// For each axis.
    std::array<Groups, 2> toMeasure, toPlace;
    // Reading a rectangle during an update may ask for an update again; this makes the inner call
    // return at once.
    bool isUpdating = false;

    bool IsEmpty() const
    {
        return toMeasure[0].empty() && toMeasure[1].empty() && toPlace[0].empty() && toPlace[1].empty();
    }
};

// Never deleted, so groups that are disabled late at exit still find it.
Waiting& waiting()
{
    static auto& instance = *new Waiting;
    return instance;
}

int DepthOf(const SceneObject& object)
{
    int depth = 0;
    for (const SceneObject* above = object.parent(); above; above = above->parent())
        ++depth;
    return depth;
}

// The sets sort by depth first, so the first entry is nearest the root and the last is the
// deepest. It is taken out before it is worked on and can therefore be put in again meanwhile.
LayoutGroup* TakeFirst(Groups& groups)
{
    return groups.empty() ? nullptr : groups.extract(groups.begin()).value().second;
}

LayoutGroup* TakeLast(Groups& groups)
{
    return groups.empty() ? nullptr : groups.extract(std::prev(groups.end())).value().second;
}

/// The running one on the object, or null.
LayoutGroup* GroupOf(const SceneObject* object)
{
    auto* group = object ? object->GetComponent<LayoutGroup>() : nullptr;
    return group && group->isRunning() ? group : nullptr;
}
}  // namespace

void Layout::Update()
{
    LayoutGroup::UpdateAll();
}

void LayoutGroup::UpdateAll()
{
    Waiting& all = waiting();
    if (all.isUpdating)
        return;
    all.isUpdating = true;

    // What a hook changes while we are at it is laid out too. Two that never agree must not stop the game.
    int stepsLeft = 50'000;
    // Work on one axis may add entries for either, so both are gone through until nothing waits or
    // the steps run out.
    while (!all.IsEmpty() && stepsLeft > 0)
        for (const std::size_t axis : {0, 1})
        {
            // Those above need to know what those below would like, and then tell them what they get.
            for (LayoutGroup* deepest; stepsLeft > 0 && (deepest = TakeLast(all.toMeasure[axis])); --stepsLeft)
                deepest->Measure(static_cast<int>(axis));
            // Begins when no group waits to be measured along this axis. What placing adds to the
            // measuring sets is seen in the next round.
            for (LayoutGroup* highest; stepsLeft > 0 && (highest = TakeFirst(all.toPlace[axis])); --stepsLeft)
                highest->Place(static_cast<int>(axis));
        }
    if (!all.IsEmpty())
        Console::Warning("The layout finds no end");
    // Also resets `isUpdating`, and drops what is left when the steps ran out, or the next reader
    // would start the same endless work.
    all = {};
    Layout::isDue = false;
}

void LayoutGroup::Measure(int axis)
{
    Guarded("MeasureChildren",
        [&]
        {
            const LayoutSize fresh = MeasureChildren(axis);
            // Stores the new size and compares it with the old one. Only a difference is passed
            // on, so a group whose wish stays the same doesn't set off those above it.
            if (std::exchange(contentSizes[static_cast<std::size_t>(axis)], fresh) != fresh)
                rect().MarkLayoutChanged();
        });
}

void LayoutGroup::Place(int axis)
{
    // While this is set, size changes along the axis come from the placing itself and don't mark
    // the group again; see DoRectChanged() and OnChildSizeChanged().
    placingAxis = axis;
    Guarded("PlaceChildren",
        [&]
        {
            // A running group on the parent decides this size, so fitting to the content is left
            // to groups without one. It comes before PlaceChildren(), which divides the new size.
            if ((axis == 0 ? fitsWidth : fitsHeight) && !GroupOf(object().parent()))
                rect().SetSizeAlong(axis, MeasureAlong(axis).preferred);
            PlaceChildren(axis);
        });
    placingAxis = -1;
}

void LayoutGroup::DeclareFields(FieldList& fields)
{
    fields.Add("padding", &LayoutGroup::_padding);
    fields.Add("childAlignment", &LayoutGroup::_childAlignment);
    fields.Add("fitsWidth", &LayoutGroup::fitsWidth);
    fields.Add("fitsHeight", &LayoutGroup::fitsHeight);
}

void LayoutGroup::MarkDirty()
{
    MarkDirtyAlong(0);
    MarkDirtyAlong(1);
}

void LayoutGroup::MarkDirtyAlong(int axis)
{
    if (!isRunning())
        return;
    // The depth is that of this moment. The sets swallow a second mark with the same depth.
    const std::pair entry(DepthOf(object()), this);
    waiting().toMeasure[axis].insert(entry);
    waiting().toPlace[axis].insert(entry);
    Layout::isDue = true;
}

void LayoutGroup::DoEnable()
{
    // Changes among the children reach running groups only, so the list may have become stale
    // while this one was off.
    areChildrenKnown = false;
    MarkDirty();
}

void LayoutGroup::DoDisable()
{
    for (const int axis : {0, 1})
        for (Groups* groups : {&waiting().toMeasure[axis], &waiting().toPlace[axis]})
            std::erase_if(*groups, [&](const auto& entry) { return entry.second == this; });
}

void LayoutGroup::DoRectChanged()
{
    const Vector2 size = rect().size();
    // A size set by the group's own placing, as when it fits its content, is no news along that
    // axis.
    for (const int axis : {0, 1})
        if (size[axis] != knownSize[axis] && placingAxis != axis)
            MarkDirtyAlong(axis);
    if (size.x != knownSize.x)
        MarkDirtyAlong(1);  // lines may break elsewhere
    knownSize = size;
}

void LayoutGroup::OnChildrenChanged(const SceneObject* parent)
{
    if (LayoutGroup* group = GroupOf(parent))
    {
        group->areChildrenKnown = false;
        group->MarkDirty();
    }
}

// The list of children still holds; only their sizes must be measured again.
void LayoutGroup::OnChildWishChanged(const SceneObject* parent)
{
    if (LayoutGroup* group = GroupOf(parent))
        group->MarkDirty();
}

void LayoutGroup::OnChildSizeChanged(const SceneObject* parent, int axis)
{
    LayoutGroup* group = GroupOf(parent);
    if (!group)
        return;
    // PlaceChild() changes sizes along the axis being placed. Marking those would make each
    // placing ask for the next.
    if (group->placingAxis != axis)
        group->MarkDirtyAlong(axis);
    if (axis == 0)
        group->MarkDirtyAlong(1);  // a text may need more lines now
}

// Rebuilt on the first call after `areChildrenKnown` was cleared. The result is a reference to the
// cache, so it changes with the next rebuild. Children without an interface rectangle, inactive
// ones and those with an enabled element that ignores layout are left out.
const std::vector<UIRect*>& LayoutGroup::children()
{
    if (areChildrenKnown)
        return _children;
    _children.clear();
    for (const auto& child : object().children())
    {
        const auto* element = child->GetComponent<LayoutElement>();
        if (child->uiRect() && child->isActiveSelf() && !(element && element->isEnabled() && element->ignoresLayout()))
            _children.push_back(child->uiRect());
    }
    areChildrenKnown = true;
    return _children;
}

float LayoutGroup::PaddingAlong(int axis) const
{
    return static_cast<float>(axis == 0 ? _padding.left + _padding.right : _padding.top + _padding.bottom);
}

float LayoutGroup::InnerSize(int axis) const
{
    return rect().size()[axis] - PaddingAlong(axis);
}

float LayoutGroup::StartOffset(int axis, float neededSize) const
{
    const int place = static_cast<int>(_childAlignment);
    // The alignment counts three to a row, so its column and row give shares of 0, 0.5 or 1 of the
    // free room. Value 5 is column 2, row 1: with 100 inside, 40 needed and 10 padding in front,
    // the offset is 70 across and 40 down.
    const float share = static_cast<float>(axis == 0 ? place % 3 : place / 3) / 2;
    return static_cast<float>(axis == 0 ? _padding.left : _padding.top) + share * (InnerSize(axis) - neededSize);
}

void LayoutGroup::PlaceChild(UIRect& child, int axis, float offset, float size)
{
    child.HoldAlong(axis, offset, size);
}

void LineLayoutGroup::DeclareFields(FieldList& fields)
{
    LayoutGroup::DeclareFields(fields);
    fields.Add("spacing", &LineLayoutGroup::_spacing);
    fields.Add("fillsAcross", &LineLayoutGroup::fillsAcross);
}

// Sizes add up along the main axis, with spacing between neighbours, and the largest counts across
// it. Two children that prefer 50 and 30, with spacing 10 and padding 5 on both sides, give 100
// along and 60 across.
LayoutSize LineLayoutGroup::MeasureChildren(int axis)
{
    LayoutSize sum{0, 0, 0};
    for (std::size_t index = 0; index < children().size(); ++index)
    {
        const LayoutSize size = children()[index]->MeasureAlong(axis);
        if (axis == mainAxis)
        {
            const float gap = index == 0 ? 0 : _spacing;
            sum = {sum.min + size.min + gap, sum.preferred + size.preferred + gap, sum.flexible + size.flexible};
        }
        else
            sum = {std::max(sum.min, size.min), std::max(sum.preferred, size.preferred),
                std::max(sum.flexible, size.flexible)};
    }
    return {sum.min + PaddingAlong(axis), sum.preferred + PaddingAlong(axis), sum.flexible};
}

void LineLayoutGroup::PlaceChildren(int axis)
{
    if (axis == mainAxis)
        return PlaceInLine(axis);
    const float room = InnerSize(axis);
    for (UIRect* child : children())
    {
        const LayoutSize wish = child->MeasureAlong(axis);
        // Room limits the preferred size but not the minimum: a child with minimum 20 and
        // preferred 80 gets 50 in a room of 50, and still 20 in a room of 10.
        const float size = fillsAcross || wish.flexible > 0 ? room : std::max(wish.min, std::min(wish.preferred, room));
        PlaceChild(*child, axis, StartOffset(axis, size), size);
    }
}

void LineLayoutGroup::PlaceInLine(int axis)
{
    // The measured size includes the padding, which InnerSize() leaves out, so it is taken off
    // before the two are compared.
    LayoutSize need = MeasureAlong(axis);
    need.min -= PaddingAlong(axis);
    need.preferred -= PaddingAlong(axis);
    const float room = InnerSize(axis);
    const float surplus = room - need.preferred;
    // With room 200 and 140 preferred, 60 are left over. If the flexible shares add up to 3, one
    // share is 20, and a child with 2 gets 40 on top.
    const float eachFlexible = surplus > 0 && need.flexible > 0 ? surplus / need.flexible : 0;
    // Too little room is taken from what the children would like, never from what they need.
    const float extra = need.preferred - need.min;
    // How far children get from minimum to preferred: with 60 needed, 140 preferred and a room of
    // 100 it is 0.5, so a child between 20 and 60 gets 40. Below the minimum it stays 0, and the
    // line sticks out.
    const float granted = extra > 0 ? std::clamp((room - need.min) / extra, 0.0f, 1.0f) : 1;

    // Flexible children use up the room, which leaves nothing to align; otherwise the line is
    // aligned by the length it really takes.
    float offset = StartOffset(axis, eachFlexible > 0 ? room : glm::mix(need.min, need.preferred, granted));
    for (UIRect* child : children())
    {
        const LayoutSize wish = child->MeasureAlong(axis);
        const float size = glm::mix(wish.min, wish.preferred, granted) + wish.flexible * eachFlexible;
        PlaceChild(*child, axis, offset, size);
        offset += size + _spacing;
    }
}

void GridLayoutGroup::DeclareFields(FieldList& fields)
{
    LayoutGroup::DeclareFields(fields);
    fields.Add("cellSize", &GridLayoutGroup::_cellSize);
    fields.Add("spacing", &GridLayoutGroup::_spacing);
    fields.Add("columnCount", &GridLayoutGroup::_columnCount);
    fields.Add("reversesOrder", &GridLayoutGroup::reversesOrder);
}

// Never less than 1, so NumRows() can divide by it. A free column count follows from the width,
// which must therefore be settled before the height is measured.
int GridLayoutGroup::NumColumns()
{
    const int numChildren = static_cast<int>(children().size());
    if (_columnCount > 0)
        return std::min(_columnCount, std::max(numChildren, 1));
    // The last column needs no gap, so one spacing is added to the room: 320 inside with cells of
    // 100 and spacing 10 gives 330 / 110 = 3 columns.
    const float step = std::max(_cellSize.x + _spacing.x, 1.0f);
    const float fitting =
        std::clamp((InnerSize(0) + _spacing.x) / step, 1.0f, std::max(1.0f, static_cast<float>(numChildren)));
    // The small addition keeps a rounding error, such as 2.9999, from costing a column.
    return static_cast<int>(fitting + 0.001f);
}

int GridLayoutGroup::NumRows()
{
    const int numColumns = NumColumns();
    // Rounds up: 7 children in 3 columns take 3 rows, and no children take none.
    return (static_cast<int>(children().size()) + numColumns - 1) / numColumns;
}

float GridLayoutGroup::SizeOf(int axis, int numCells) const
{
    // Three cells of 100 with spacing 10 take 320. Without the test, no cells would take minus one
    // spacing.
    return numCells == 0 ? 0 : static_cast<float>(numCells) * (_cellSize[axis] + _spacing[axis]) - _spacing[axis];
}

LayoutSize GridLayoutGroup::MeasureChildren(int axis)
{
    int numCells = axis == 0 ? NumColumns() : NumRows();
    int numNeeded = numCells;
    if (axis == 0 && _columnCount <= 0)
    {
        // The column count can't be asked for here, as it depends on the width this answer helps
        // to decide. Instead one column is the minimum and a single row of all children is
        // preferred; without children both are 0.
        numNeeded = std::min(1, static_cast<int>(children().size()));
        numCells = static_cast<int>(children().size());
    }
    return {SizeOf(axis, numNeeded) + PaddingAlong(axis), SizeOf(axis, numCells) + PaddingAlong(axis), 0};
}

void GridLayoutGroup::PlaceChildren(int axis)
{
    const int numColumns = NumColumns();
    // The grid is aligned as one block, so an unfinished last row starts at the same edge as the
    // others.
    const float start = StartOffset(axis, SizeOf(axis, axis == 0 ? numColumns : NumRows()));
    // In reverse the first child takes the last cell: of 5 children in 3 columns it has index 4,
    // which is column 1, row 1.
    int index = reversesOrder ? static_cast<int>(children().size()) - 1 : 0;
    for (UIRect* child : children())
    {
        const int cell = axis == 0 ? index % numColumns : index / numColumns;
        PlaceChild(
            *child, axis, start + static_cast<float>(cell) * (_cellSize[axis] + _spacing[axis]), _cellSize[axis]);
        index += reversesOrder ? -1 : 1;
    }
}

// One number stands for all four sides, so "8" means the same as "8 8 8 8". Two or three numbers
// throw a FieldError, and `padding` keeps its old value.
void FromText(std::string_view text, Padding& padding)
{
    std::vector<int> sides;
    for (const std::string_view side : SplitText(text, " "))
        sides.push_back(ParseText<int>(side));
    if (sides.size() == 1)
        sides.resize(4, sides[0]);
    if (sides.size() != 4)
        throw FieldError("Expected one number or four");
    padding = {sides[0], sides[1], sides[2], sides[3]};
}

// Gives four numbers even when they are equal, which FromText() reads back.
std::string ToText(const Padding& padding)
{
    return std::to_string(padding.left) + " " + std::to_string(padding.right) + " " + std::to_string(padding.top) +
           " " + std::to_string(padding.bottom);
}
