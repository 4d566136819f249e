#pragma once

#include "engine/ComponentClass.h"
#include "engine/Values.h"

/// A box that a finger can pick. It moves, turns and grows with its object, which may have several.
class BoxCollider : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    Vector3 center{0}, size{1};
};
