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
    /// Whether it catches the finger for its object, as a graphic does on the screen. What lies on the screen, and
    /// boxes that are nearer, come first.
    bool receivesPointer = false;
    /// The box under that pixel that catches fingers, or null.
    static BoxCollider* FindTouched(Vector2 pixel);

    /// Finds the running boxes on those layers that a ray meets, wherever they are just now and in no special order.
    /// The answer tells how many of the caller's places it filled.
    static std::size_t CastRay(const Ray& ray, std::uint32_t layers, std::span<BoxCollider*> hits);
    bool IsHitBy(const Ray& ray) const;
    /// Upright, in the world, around all of it.
    Bounds worldBounds() const;

    void DoEnable() override;
    void DoDisable() override;
};
