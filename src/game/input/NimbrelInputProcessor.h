#pragma once

#include <optional>

#include "engine/basics/Values.h"
#include "engine/scene/Ref.h"

class NimbrelGameLogic;

/// Turns the finger into moves: picks up a cat, drags it, shows where it would land, and drops it. A tap on a cat that
/// lies on the board sends it back to the bar.
///
/// Until the finger lets go, nothing has happened to the game.
class NimbrelInputProcessor : public Referable
{
public:
    /// How near a cat must come to a cell to snap to it, in cells.
    static constexpr float LOCK_IN_DISTANCE = 0.75f;

    explicit NimbrelInputProcessor(NimbrelGameLogic& logic) : logic(logic) {}
    void Init();

    /// The cat goes back to where it was, and the rest of this touch means nothing.
    void CancelHold();
    bool isDraggingCat() const { return hold && hold->isDrag; }

private:
    struct Hold
    {
        int catIndex;
        /// In the world.
        Vector2 start;
        bool isDrag = false;
        /// Where the top-left cell of the cat's shape would land.
        std::optional<Vector2Int> hoveredCell;
    };

    void OnTouchStarted(Vector2 point);
    void OnTouchBecameDrag();
    void OnTouchHappening(Vector2 point);
    void OnTouchEnded(Vector2 point);

    bool CanProcessTouches() const;
    void Drop(const Hold& ended);

    NimbrelGameLogic& logic;
    std::optional<Hold> hold;
};
