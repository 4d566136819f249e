#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

class Camera;
class MeshRenderer;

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

/// The topmost object of its scene; itself when nothing is above it.
SceneObject& GetRootTransform(SceneObject& object);
/// All that are active, in tree order.
std::vector<SceneObject*> GetAllSceneObjects(const World& world);
/// The same, and behind each of them all that lies below it, active or not: many are listed several times.
std::vector<SceneObject*> GetAllSceneObjectsWithDescendants(const World& world);
/// The object lies at the world's origin, wherever its parent is.
template <class T>
T& CreateObjectWithComponent(World& world, std::string name, SceneObject* parent = nullptr)
{
    SceneObject& object = world.root().AddChild(std::move(name));
    if (parent)
        object.SetParent(*parent, KeepPlacement::World);
    return object.AddComponent<T>();
}

/// The pixels under which a camera sees it, the main one unless told otherwise, by its upper left corner with y down.
Rect ToScreenSpace(const Bounds& bounds, const Camera* camera = nullptr);
Rect ToScreenSpace(const MeshRenderer& renderer, const Camera* camera = nullptr);
