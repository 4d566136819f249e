#include "core/geometry/KVNSceneObjects.h"

#include "engine/Engine.h"
#include "engine/world/Camera.h"
#include "engine/world/Mesh.h"

namespace
{
void List(SceneObject& object, bool includeInactive, std::vector<SceneObject*>& objects)
{
    if (!includeInactive && !object.isActive())
        return;
    objects.push_back(&object);
    for (const auto& child : object.children())
        List(*child, includeInactive, objects);
}
}  // namespace

void DestroyAllChildren(SceneObject& object)
{
    for (const auto& child : object.children())
        child->Destroy();
}

void SetLayer(SceneObject& object, int layer, bool recursively)
{
    object.layer = layer;
    if (recursively)
        for (const auto& child : object.children())
            SetLayer(*child, layer, recursively);
}

SceneObject& GetRootTransform(SceneObject& object)
{
    SceneObject* top = &object;
    while (top->parent() && top->parent() != &object.world().root())
        top = top->parent();
    return *top;
}

std::vector<SceneObject*> GetAllSceneObjects(const World& world)
{
    std::vector<SceneObject*> objects;
    for (const auto& top : world.root().children())
        List(*top, /*includeInactive*/ false, objects);
    return objects;
}

std::vector<SceneObject*> GetAllSceneObjectsWithDescendants(const World& world)
{
    std::vector<SceneObject*> objects;
    for (SceneObject* object : GetAllSceneObjects(world))
        List(*object, /*includeInactive*/ true, objects);
    return objects;
}

Rect ToScreenSpace(const Bounds& bounds, const Camera* camera)
{
    const Camera& seeing = camera ? *camera : *Camera::main();
    const Vector3 upperLeft = seeing.WorldToScreen({bounds.min.x, bounds.max.y, 0});
    const Vector3 lowerRight = seeing.WorldToScreen({bounds.max.x, bounds.min.y, 0});
    const auto screenHeight = static_cast<float>(Engine::instance().screen().height());
    return {upperLeft.x, screenHeight - upperLeft.y, lowerRight.x - upperLeft.x, upperLeft.y - lowerRight.y};
}

Rect ToScreenSpace(const MeshRenderer& renderer, const Camera* camera)
{
    return ToScreenSpace(renderer.worldBounds(), camera);
}
