#pragma once

#include "engine/scene/ComponentClass.h"

/// Somebody else's screen in front of the game, such as a full-screen advertisement.
///
/// While one runs, the game is silent and `Input` shows it neither fingers nor keys. The interface's controls are kept
/// from them by whatever the cover draws over the whole screen.
class ScreenCover : public Component
{
public:
    /// The one that was enabled last, or null.
    static ScreenCover* current();

    /// When set, the game is paused as if it had been left, and only what lies below this object gets frames.
    Ref<SceneObject> foreground;

    virtual void DoBackKey() = 0;

    void DoEnable() override;
    void DoDisable() override;
};
