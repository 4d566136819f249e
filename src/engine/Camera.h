#pragma once

#include "engine/ComponentClass.h"
#include "engine/Values.h"

/// Looks along +z onto the world, without perspective.
class Camera : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The first running one that shows the world, or null.
    static Camera* main();

    /// Half of what it sees from bottom to top, in world units.
    float orthographicSize = 1;
    float nearPlane = 0, farPlane = 1000;
    /// The part of the screen it fills, from 0 to 1.
    Rect viewport{0, 0, 1, 1};

    int pixelWidth() const;
    int pixelHeight() const;

    // Screen points are pixels, viewport points go from 0 to 1, both from the bottom left; z is the distance.
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ScreenToWorld(Vector3 screen) const;
    Vector3 WorldToViewport(Vector3 world) const;
    Vector3 ViewportToWorld(Vector3 viewportPoint) const;
    Ray RayThrough(Vector2 screen) const;
};
