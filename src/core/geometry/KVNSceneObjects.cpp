#include "core/geometry/KVNSceneObjects.h"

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
