#pragma once

#include <string>

#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

// For what lies between the views on the canvas: darkness, and what keeps fingers off.

inline SceneObject& AddFillingRect(SceneObject& parent, std::string name)
{
    SceneObject& added = parent.AddChild(std::move(name));
    added.AddComponent<UIRect>().SetAnchors({0, 0}, {1, 1});
    added.uiRect()->SetSizeDelta(Vector2(0));
    return added;
}

inline void PutBelow(SceneObject& object, const SceneObject& sibling)
{
    const int place = sibling.siblingIndex();
    object.SetSiblingIndex(object.siblingIndex() < place ? place - 1 : place);
}
