#pragma once

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

/// Scales what belongs to the world and lies below a rectangle of the interface, such as particles, with that
/// rectangle.
class KVNRectScaledWorldSpaceObject : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoRectChanged() override;

private:
    /// Of a rectangle in which nothing is scaled.
    Vector2 referenceSize{100};
    bool forceUniformScale = false;
};
