#pragma once

#include "engine/scene/SceneObject.h"

// What is asked of a scene object beyond its own operations.

inline void SetLocalPositionX(SceneObject& object, float x)
{
    object.SetLocalPosition({x, object.localPosition().y, object.localPosition().z});
}
inline void SetLocalPositionY(SceneObject& object, float y)
{
    object.SetLocalPosition({object.localPosition().x, y, object.localPosition().z});
}

template <class T>
T& AddOrGetComponentIfExists(SceneObject& object)
{
    T* present = object.GetComponent<T>();
    return present ? *present : object.AddComponent<T>();
}
/// They go at the end of the frame.
void DestroyAllChildren(SceneObject& object);
void SetLayer(SceneObject& object, int layer, bool recursively);
