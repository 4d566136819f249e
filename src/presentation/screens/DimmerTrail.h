#pragma once

#include "engine/drawing/Painter.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

/// Stays where a dimmer was when that moves past a view, and darkens by as much as the dimmer still lacks at its new
/// place. So the view gets dark or bright little by little, and whatever lies behind both stays as it is.
class DimmerTrail : public Graphic
{
public:
    Ref<Graphic> dimmer;

    /// Its own colour is what both make together.
    float missingDarkness() const
    {
        const float darkness = color().a, present = dimmer ? dimmer->color().a : 1;
        return object().isActive() && present < darkness ? 1 - (1 - darkness) / (1 - present) : 0;
    }

    void DoFrame(float) override
    {
        if (missingDarkness() == 0)
            object().SetActive(false);
    }
    void DoDraw(Painter& painter) override
    {
        painter.AddRectangle(rect().rect(), painter.PaintFor(color().WithAlpha(missingDarkness())));
    }
};
