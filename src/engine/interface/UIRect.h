#pragma once

#include <array>
#include <optional>

#include "engine/basics/Values.h"
#include "engine/interface/Layout.h"
#include "engine/scene/ComponentClass.h"

/// Places an interface object relative to its parent's rectangle.
///
/// Its size is the parent's size times the span between the anchors, plus `sizeDelta`. Reading is always up to date,
/// also when a layout group places it.
class UIRect : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    Vector2 anchorMin() const { return UpToDate()._anchorMin; }
    Vector2 anchorMax() const { return UpToDate()._anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 pivot() const { return _pivot; }
    /// The drawn rectangle moves.
    void SetPivot(Vector2 pivot);
    void SetPivotKeepingPlace(Vector2 pivot);
    /// The pivot's distance from the anchors.
    Vector2 anchoredPosition() const { return UpToDate()._anchoredPosition; }
    void SetAnchoredPosition(Vector2 position);
    Vector2 sizeDelta() const { return UpToDate()._sizeDelta; }
    void SetSizeDelta(Vector2 sizeDelta);

    /// The lower left corner's distance from the lower left anchor, and the same for the upper right one.
    Vector2 offsetMin() const { return anchoredPosition() - _sizeDelta * _pivot; }
    Vector2 offsetMax() const { return anchoredPosition() + _sizeDelta * (Vector2(1) - _pivot); }
    void SetOffsets(Vector2 min, Vector2 max);

    /// In the object's own space, whose origin is the pivot.
    Rect rect() const { return {-size().x * _pivot.x, -_size.y * _pivot.y, _size.x, _size.y}; }
    Vector2 size() const { return UpToDate()._size; }
    /// The anchors stay where they are.
    void SetWidth(float width) { SetSizeAlong(0, width); }
    void SetHeight(float height) { SetSizeAlong(1, height); }
    void SetSizeAlong(int axis, float size);
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> worldCorners() const;

    /// The point of its own space that lies under a pixel of the screen.
    Vector2 FromScreen(Vector2 pixel) const;
    /// The other way round.
    Vector2 ToScreen(Vector2 point) const;
    bool ContainsScreenPoint(Vector2 pixel) const { return rect().Contains(FromScreen(pixel)); }
    /// A box around this and every active rectangle below, in another object's space.
    Bounds BoundsIn(const SceneObject& space) const;

    /// How much room the components on the object would like; its own size if none has a wish. Nothing is negative.
    LayoutSize MeasureAlong(int axis) const;
    /// One of them would like another size now.
    void MarkLayoutChanged();

    void DoParentChanged() override;

private:
    friend class LayoutGroup;
    friend class SceneObject;

    const UIRect& UpToDate() const
    {
        Layout::BringUpToDate();
        return *this;
    }
    /// Keeps it so far from the parent's left or upper edge.
    void HoldAlong(int axis, float offset, float size);

    void Update();
    void UpdateChildren();
    void AdoptLocalPosition();
    Vector2 AnchorReference() const;
    const UIRect& CanvasAbove() const;
    LayoutSize AskComponents(int axis) const;

    Vector2 _anchorMin{0.5f}, _anchorMax{0.5f}, _pivot{0.5f};
    Vector2 _anchoredPosition{0}, _sizeDelta{100};
    Vector2 _size{0};
    /// For each axis, once somebody asked.
    mutable std::array<std::optional<LayoutSize>, 2> layoutWishes;
};
