#pragma once

#include "engine/basics/Values.h"

class NimbrelGameView;

/// The cat in the player's hand. It grows to the board's size, rises above the finger so that it can be seen, and
/// sways. Points are in the world.
class NimbrelHeldCat
{
public:
    /// The finger may have moved on since it came down.
    NimbrelHeldCat(const NimbrelGameView& view, int catIndex, Vector2 touchStart, Vector2 finger);

    int catIndex() const { return _catIndex; }
    /// Its upper left corner as the player means it, whatever lifting and swaying do to the picture.
    Vector2 corner() const;

    void MoveFinger(Vector2 point) { finger = point; }
    /// Puts the cat where it hangs now.
    void Update(float seconds);

private:
    void Sway(float seconds);

    const NimbrelGameView& view;
    int _catIndex;
    Vector2 finger, previousFinger;
    /// The finger and the cat's middle, in cells from the cat's upper left corner.
    Vector2 firstGrip, grip, middle;
    float firstScale;
    float secondsHeld = 0;
    bool sways;
    /// Degrees, and degrees a second.
    float swayAngle, swayVelocity = 0;
};
