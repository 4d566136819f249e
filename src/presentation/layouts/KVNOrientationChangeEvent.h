#pragma once

#include "engine/data/UIEvent.h"
#include "engine/system/Screen.h"
#include "engine/world/Camera.h"

/// Tells when the screen turns, also in a scene without a UI manager. For a rectangle that fills its canvas.
class KVNOrientationChangeEvent : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// `Portrait` or `LandscapeLeft`, from the first moment on. A square view counts as landscape.
    ScreenOrientation currentScreenOrientation() const;
    /// Of what the camera shows, in pixels; of the screen in a scene without cameras.
    int viewWidth() const;
    int viewHeight() const;

    UIEvent<> changedToLandscape, changedToPortrait;

    void DoRectChanged() override;

private:
    /// Null in a scene without cameras.
    const Camera* camera() const { return mainCamera ? mainCamera.get() : Camera::main(); }

    /// The first that is running when data names none.
    Ref<Camera> mainCamera;
    ScreenOrientation toldOrientation = ScreenOrientation::Auto;
};
