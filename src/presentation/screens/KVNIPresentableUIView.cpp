/*
 * Gets from a view to its scene object by a cast across to Component.
 */
#include "presentation/screens/KVNIPresentableUIView.h"

#include "engine/scene/Component.h"

SceneObject* ObjectOf(const KVNIUIView& view)
{
    auto* component = dynamic_cast<const Component*>(&view);
    return component ? &component->object() : nullptr;
}
