/*
 * Turns anchors, pivot and offsets into a size and a local position, and keeps the rectangles
 * below in step. The setters change the raw fields and call Update, which places the object and,
 * if its size changed, tells the layout group above, then the child rectangles, then the object's
 * own components. Wishes for room go the other way: MeasureAlong gathers them from the components
 * and keeps them in layoutWishes until something makes them stale. Screen points are converted by
 * way of the topmost rectangle.
 */
#include "engine/interface/UIRect.h"

#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(UIRect);

void UIRect::DeclareFields(FieldList& fields)
{
    fields.Add("anchorMin", &UIRect::_anchorMin);
    fields.Add("anchorMax", &UIRect::_anchorMax);
    fields.Add("pivot", &UIRect::_pivot);
    fields.Add("anchoredPosition", &UIRect::_anchoredPosition);
    fields.Add("sizeDelta", &UIRect::_sizeDelta);
}

void UIRect::DoParentChanged()
{
    Update();
}

void UIRect::SetAnchors(Vector2 min, Vector2 max)
{
    _anchorMin = min;
    _anchorMax = max;
    Update();
}

void UIRect::SetPivot(Vector2 pivot)
{
    _pivot = pivot;
    // The pivot has no part in the size, so Update returns before it reaches the children; hence
    // the separate call.
    Update();
    UpdateChildren();  // they are placed from the pivot
}

void UIRect::SetPivotKeepingPlace(Vector2 pivot)
{
    // The pivot's way in own units, scaled and turned into the parent's space. It is added to the
    // position from before SetPivot, because that call moves the object. Unturned and unscaled,
    // going from 0 to 0.5 on a width of 100 moves the position by 50.
    const Vector3 way = object().localRotation() * (object().localScale() * Vector3((pivot - _pivot) * size(), 0));
    const Vector3 place = object().localPosition() + way;
    SetPivot(pivot);
    object().SetLocalPosition(place);
}

void UIRect::SetAnchoredPosition(Vector2 position)
{
    _anchoredPosition = position;
    Update();
}

void UIRect::SetSizeDelta(Vector2 sizeDelta)
{
    _sizeDelta = sizeDelta;
    Update();
}

void UIRect::SetOffsets(Vector2 min, Vector2 max)
{
    _sizeDelta = max - min;
    // The pivot lies at its share of the way between the two offsets: from 10 to 50 with pivot
    // 0.5, the size delta is 40 and the position 30.
    _anchoredPosition = min + _sizeDelta * _pivot;
    Update();
}

void UIRect::SetSizeAlong(int axis, float size)
{
    Vector2 sizeDelta = this->sizeDelta();
    // Only the difference is added, so the anchors' share stays. In a parent of 200 with anchors 0
    // and 1, a delta of -50 gives 150; asking for 120 makes it -80. The getter above has already
    // brought _size up to date.
    sizeDelta[axis] += size - _size[axis];
    SetSizeDelta(sizeDelta);
}

void UIRect::HoldAlong(int axis, float offset, float size)
{
    _anchorMin[axis] = _anchorMax[axis] = axis == 0 ? 0 : 1;
    // Heights grow upwards but offsets count down from the upper edge, hence the minus. Offset 10,
    // size 40 and pivot 0.5 give -30, which puts the upper edge at -10.
    _anchoredPosition[axis] = axis == 0 ? offset + size * _pivot.x : -offset - size * (1 - _pivot.y);
    _sizeDelta[axis] = size;
    Update();
}

LayoutSize UIRect::MeasureAlong(int axis) const
{
    auto& wish = layoutWishes[static_cast<std::size_t>(axis)];
    if (!wish)
        wish = AskComponents(axis);
    // A wish equal to the default counts as none, so the rectangle asks for the size it has.
    if (*wish == LayoutSize{})
        return {_size[axis], _size[axis], 0};
    return {std::max(wish->min, 0.0f), std::max({wish->min, wish->preferred, 0.0f}), std::max(wish->flexible, 0.0f)};
}

LayoutSize UIRect::AskComponents(int axis) const
{
    LayoutSize ordered, wished;
    for (std::size_t index = 0; index < object().components().size(); ++index)
    {
        Component& component = *object().components()[index];
        auto* asked = component.isRunning() ? dynamic_cast<HasLayoutSize*>(&component) : nullptr;
        if (!asked)
            continue;
        const LayoutSize answer = asked->MeasureAlong(axis);
        // Answers from a LayoutElement are gathered apart, since they overrule the others. Within
        // both sums the largest value counts.
        LayoutSize& sum = dynamic_cast<LayoutElement*>(asked) ? ordered : wished;
        sum = {std::max(sum.min, answer.min), std::max(sum.preferred, answer.preferred),
            std::max(sum.flexible, answer.flexible)};
    }
    // Decided for each value by itself: an order of 0 beats a wish of 80, while an order of -1
    // lets the 80 through.
    const auto choose = [](float order, float wish) { return order >= 0 ? order : wish; };
    return {choose(ordered.min, wished.min), choose(ordered.preferred, wished.preferred),
        choose(ordered.flexible, wished.flexible)};
}

void UIRect::MarkLayoutChanged()
{
    // Emptied before the group hears of it, so that measuring anew cannot find the old answers.
    layoutWishes = {};
    LayoutGroup::OnChildWishChanged(object().parent());
}

std::array<Vector3, 4> UIRect::worldCorners() const
{
    const Rect own = rect();
    return {object().TransformPoint({own.xMin(), own.yMin(), 0}), object().TransformPoint({own.xMin(), own.yMax(), 0}),
        object().TransformPoint({own.xMax(), own.yMax(), 0}), object().TransformPoint({own.xMax(), own.yMin(), 0})};
}

/// The topmost rectangle is the canvas, which fills the screen.
const UIRect& UIRect::CanvasAbove() const
{
    const SceneObject* canvas = &object();
    while (canvas->parent() && canvas->parent()->uiRect())
        canvas = canvas->parent();
    return *canvas->uiRect();
}

Vector2 UIRect::FromScreen(Vector2 pixel) const
{
    const UIRect& canvas = CanvasAbove();
    const Screen& screen = Engine::instance().screen();
    const Rect sheet = canvas.rect();
    // The pixel's share of the screen becomes the same share of the canvas: pixel 480 of 1920 on a
    // canvas from -400 to 400 lands at -200.
    const Vector2 onCanvas = sheet.position() + sheet.size() * pixel / Vector2(screen.width(), screen.height());
    return Vector2(object().InverseTransformPoint(canvas.object().TransformPoint({onCanvas, 0})));
}

Vector2 UIRect::ToScreen(Vector2 point) const
{
    const UIRect& canvas = CanvasAbove();
    const Screen& screen = Engine::instance().screen();
    const Rect sheet = canvas.rect();
    const Vector2 onCanvas(canvas.object().InverseTransformPoint(object().TransformPoint({point, 0})));
    return (onCanvas - sheet.position()) / sheet.size() * Vector2(screen.width(), screen.height());
}

Bounds UIRect::BoundsIn(const SceneObject& space) const
{
    Bounds bounds;
    // All four corners count, since in a turned rectangle any of them may be the outermost.
    for (const UIRect* each : object().GetComponentsInChildren<UIRect>())
        for (const Vector3& corner : each->worldCorners())
            bounds.Enclose(space.InverseTransformPoint(corner));
    return bounds;
}

Vector2 UIRect::AnchorReference() const
{
    const UIRect* parent = object().parent() ? object().parent()->uiRect() : nullptr;
    if (!parent)
        return Vector2(0);
    // The point between the anchors at the pivot's share, seen from the parent's pivot. With
    // anchors 0 and 1, pivot 0.25 and a centred parent of 200, it is -50. The raw _size is read
    // because size() would call for layout in the middle of an update.
    return parent->_size * (glm::mix(_anchorMin, _anchorMax, _pivot) - parent->_pivot);
}

void UIRect::Update()
{
    const UIRect* parent = object().parent() ? object().parent()->uiRect() : nullptr;
    const Vector2 parentSize = parent ? parent->_size : Vector2(0);
    const Vector2 size = parentSize * (_anchorMax - _anchorMin) + _sizeDelta;
    object().Place(Vector3(AnchorReference() + _anchoredPosition, object()._localPosition.z));

    // The place is already set by now; children and components only need to hear of a new size.
    if (size == _size)
        return;
    // Stored before the children are updated, because they work out their own sizes from this
    // field.
    const Vector2 oldSize = std::exchange(_size, size);
    if (size.x != oldSize.x)
        layoutWishes[1].reset();  // lines may break elsewhere
    for (const int axis : {0, 1})
        if (size[axis] != oldSize[axis])
            LayoutGroup::OnChildSizeChanged(object().parent(), axis);
    UpdateChildren();
    // The children come first, so components find them updated. The count is read anew each round,
    // in case a component adds another.
    for (std::size_t index = 0; index < object().components().size(); ++index)
        if (Component& component = *object().components()[index]; component.isRunning())
            Guarded("DoRectChanged", [&] { component.DoRectChanged(); });
}

void UIRect::UpdateChildren()
{
    for (std::size_t index = 0; index < object().children().size(); ++index)
        if (UIRect* childRect = object().children()[index]->uiRect())
            childRect->Update();
}

void UIRect::AdoptLocalPosition()
{
    // The reverse of the placing in Update: takes the anchored position from where the object
    // stands now.
    _anchoredPosition = Vector2(object()._localPosition) - AnchorReference();
}
