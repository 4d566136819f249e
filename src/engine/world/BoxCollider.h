#pragma once

#include <span>

#include "engine/basics/Values.h"
#include "engine/scene/ComponentClass.h"

/// A box that a finger can pick. It moves, turns and grows with its object, which may have several.
class BoxCollider : public Component
{
public:
    static void DeclareFields(FieldList& fields);
    ~BoxCollider() override;

    Vector3 center{0}, size{1};

    /// Finds the running boxes on those layers that a ray meets, wherever they are just now and in no special order.
    /// The answer tells how many of the caller's places it filled.
    static std::size_t CastRay(const Ray& ray, std::uint32_t layers, std::span<BoxCollider*> hits);
    bool IsHitBy(const Ray& ray) const;

    void DoEnable() override;
    void DoDisable() override;
};
