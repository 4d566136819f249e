#pragma once

#include "engine/controls/Pointer.h"
#include "engine/data/EnumNames.h"
#include "engine/data/UIEvent.h"
#include "engine/interface/UIRect.h"

enum class ScrollMovement
{
    Unrestricted,
    Elastic,  // may be pulled over the edge and comes back
    Clamped
};

constexpr auto NamesOf(ScrollMovement)
{
    using enum ScrollMovement;
    return std::to_array<EnumName<ScrollMovement>>(
        {{Unrestricted, "Unrestricted"}, {Elastic, "Elastic"}, {Clamped, "Clamped"}});
}

/// Lets a finger or a mouse wheel push a large content about behind a smaller viewport. Give the viewport a `Clip`, and
/// the view a touchable graphic so that it can be grabbed between its items.
class ScrollView : public Component, public PointerDragHandler, public MouseWheelHandler
{
public:
    static void DeclareFields(FieldList& fields);

    /// The content lies below the viewport; without a viewport the view's own rectangle counts.
    Ref<UIRect> content, viewport;
    bool horizontal = true, vertical = true;
    ScrollMovement movementType = ScrollMovement::Elastic;
    /// It goes on for a while when the finger has let go.
    bool inertia = true;
    /// Units for each notch of a mouse wheel, and how quickly they are covered, a second.
    static constexpr float NOTCH = 320, GLIDING = 18;

    /// From 0 at the left and the bottom to 1 at the right and the top; beyond that while pulled over the edge. A
    /// content that fits counts as lying at the left and the top.
    Vector2 normalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    void SetHorizontalNormalizedPosition(float position) { SetNormalizedPosition({position, normalizedPosition().y}); }
    void SetVerticalNormalizedPosition(float position) { SetNormalizedPosition({normalizedPosition().x, position}); }
    /// Leaves alone a content that is pulled beyond the top.
    void ResetToTop();
    void ResetToBottom() { SetVerticalNormalizedPosition(0); }
    void ResetToLeft() { SetHorizontalNormalizedPosition(0); }
    /// Leaves alone a content that is pulled beyond the right.
    void ResetToRight();
    void ResetToBeginning() { SetNormalizedPosition({0, 1}); }
    void ResetToEnd() { SetNormalizedPosition({1, 0}); }

    /// Whether a part of the item lies within the view. Only items in the content are.
    bool IsItemVisible(const UIRect& item) const;
    /// Scrolls at once, as far as the content goes: the item comes to the upper left of the view, or to its middle. Its
    /// pivot, moved by the offset, counts as the middle of the item. Gives the content's new anchored position.
    Vector2 AutoPositionToItem(const UIRect& item, Vector2 offset = Vector2(0), bool center = false);
    /// The content's anchored position that `AutoPositionToItem` leads to, for those who want to get there gently.
    Vector2 ContentPositionFor(const UIRect& item, Vector2 offset = Vector2(0), bool center = false) const;

    /// Units a second.
    Vector2 velocity{0};
    void StopMovement() { velocity = wheelWay = Vector2(0); }
    /// The normalized position, whenever the content moved, whoever moved it.
    UIEvent<Vector2> onValueChanged;

    bool IsRolling() const override;
    void DoAwaitDrag(const PointerEvent& event) override;
    void DoBeginDrag(const PointerEvent& event) override;
    void DoDrag(const PointerEvent& event) override;
    void DoEndDrag(const PointerEvent& event) override;
    bool DoTurnWheel(Vector2 notches) override;
    void DoEnable() override;
    void DoDisable() override;
    void DoFrame(float deltaTime) override;

private:
    const UIRect& View() const { return viewport ? *viewport : rect(); }
    Rect ContentInView() const { return RectInView(*content); }
    Rect RectInView(const UIRect& inner) const;
    bool HasBelow(const UIRect& item) const;
    Vector2 FindOvershoot(Vector2 way = Vector2(0)) const;
    Vector2 OnlyScrollable(Vector2 way) const { return {horizontal ? way.x : 0, vertical ? way.y : 0}; }
    void MoveContent(Vector2 way);
    void FollowWheel(float deltaTime);
    void Coast(float deltaTime);
    void TellChange();

    bool isDragging = false;
    Vector2 grabbedPoint{0}, grabbedPosition{0};
    /// What is left of the way that a mouse wheel asked for.
    Vector2 wheelWay{0};
    Vector2 lastPosition{0};
    Rect toldContent;
    Vector2 toldViewSize{0};
};
