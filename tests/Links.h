#pragma once

#include <stdexcept>

#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Label.h"

/// A pixel of that link in the object's label, be it scrolled out of view or not.
inline Vector2 PlaceOfLink(const SceneObject& text, const std::string& linkId)
{
    constexpr float STEP = 30;
    Label& label = text.Need<Label>();
    const Rect bounds = label.textBounds();
    for (float y = bounds.yMin(); y < bounds.yMax(); y += STEP)
        for (float x = bounds.xMin(); x < bounds.xMax(); x += STEP)
            if (label.LinkAt({x, y}) == linkId)
                return label.rect().ToScreen({x + STEP, y + STEP});
    throw std::runtime_error("There is no link " + linkId);
}
