#pragma once

#include "engine/data/UIEvent.h"
#include "engine/system/Screen.h"

/// Tells when the screen turns, also in a scene without a UI manager. For a rectangle that fills its canvas.
class KVNOrientationChangeEvent : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// `Portrait` or `LandscapeLeft`, from the first moment on. A square view counts as landscape.
    ScreenOrientation currentScreenOrientation() const;
    /// In pixels.
    int viewWidth() const;
    int viewHeight() const;

    UIEvent<> changedToLandscape, changedToPortrait;

    void DoRectChanged() override;

private:
    ScreenOrientation toldOrientation = ScreenOrientation::Auto;
};
