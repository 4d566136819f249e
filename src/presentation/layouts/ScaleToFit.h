#pragma once

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

/// Scales a content as a whole, so that it fits this object's rectangle on every shape of screen.
class ScaleToFit : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    float scale() const;

    void DoRectChanged() override;
    void DoFrame(float deltaTime) override;

private:
    Ref<UIRect> content;
    /// Left free on every side.
    float margin = 0;
    float largestScale = 1;
    /// A unit is longer there, and menus keep the size that they have for a finger.
    float largestScaleOnTablets = 1;

    Vector2 fittedSize{0};
};
