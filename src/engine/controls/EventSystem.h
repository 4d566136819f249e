#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/controls/Pointer.h"
#include "engine/scene/ComponentClass.h"

class Graphic;
struct Touch;
struct WheelTurn;

/// Lets the interface feel the finger, and those things of the world whose box receives it. While none runs, no control
/// answers.
///
/// One finger counts, the first: a second one can't press anything meanwhile.
class EventSystem : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The one that was enabled last, or null.
    static EventSystem* current();

    /// Nobody feels a finger for as long as the answer lives. Several may ask for that at once.
    [[nodiscard]] static std::shared_ptr<void> Block();

    /// Pixels beyond which a press becomes a drag.
    int dragThreshold = 15;

    /// The hit test: the topmost graphic that catches fingers there, or null.
    Graphic* FindGraphic(Vector2 pixel) const;

    /// Answers what the fingers did since the last frame.
    void HandleTouches(const std::vector<Touch>& touches);
    /// Moves what lies under the mouse, unless a finger is down.
    void HandleWheel(const WheelTurn& turn);

    void DoEnable() override;
    void DoDisable() override;

private:
    /// What lies on top there, be it of the interface or of the world.
    const SceneObject* FindTouched(Vector2 pixel) const;
    void Press(const Touch& touch);
    void Move(Vector2 position);
    void BeginDrag();
    void Lift(bool isCancelled);
    template <class Handler>
    Handler* FindHandler() const;

    std::optional<int> fingerId;
    PointerEvent event;
    Ref<PointerPressHandler> pressed;
    Ref<PointerClickHandler> clicked;
    Ref<PointerDragHandler> dragged;
    bool isInside = false;
};
