#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "engine/basics/Values.h"

/// After a tap has opened or closed a view, something else lies under the finger. For half a second this invisible
/// patch lies there, over everything, and takes a second tap at that place.
class DoubleTapGuard : public KVNSingletonBehaviour<DoubleTapGuard>
{
public:
    /// A view comes or goes. It is a tap's doing when a finger was lifted in this frame.
    static void NoteViewChange(SceneObject& canvas);
    /// For those who read the fingers themselves. The point is in pixels.
    static bool Covers(Vector2 screenPoint);

    void DoFrame(float deltaTime) override;

private:
    void LieDownAt(Vector2 screenPoint);

    float secondsLeft = 0;
};
