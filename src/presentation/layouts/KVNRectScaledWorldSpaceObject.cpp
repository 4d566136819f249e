/*
 * Divides the current size of the rectangle by a reference size and takes the result as the
 * object's local scale.
 */
#include "presentation/layouts/KVNRectScaledWorldSpaceObject.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNRectScaledWorldSpaceObject);

void KVNRectScaledWorldSpaceObject::DeclareFields(FieldList& fields)
{
    fields.Add("referenceSize", &KVNRectScaledWorldSpaceObject::referenceSize);
    fields.Add("forceUniformScale", &KVNRectScaledWorldSpaceObject::forceUniformScale);
}

void KVNRectScaledWorldSpaceObject::DoRectChanged()
{
    if (!object().uiRect() || referenceSize.x == 0 || referenceSize.y == 0)
        return;
    // With a reference of 100 by 100, a rectangle of 150 by 80 gives 1.5 and 0.8, or 0.8 for both
    // when uniform.
    Vector2 scale = rect().size() / referenceSize;
    if (forceUniformScale)
        scale = Vector2(std::min(scale.x, scale.y));
    object().SetLocalScale({scale, 1});
}
