#pragma once

#include <optional>

#include "engine/basics/Values.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Layers.h"

/// Looks along +z onto the world, without perspective.
class Camera : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    ~Camera() override;

    /// Those that are running, in the order in which they are drawn.
    static const std::vector<Camera*>& all();
    /// The first of them, or null.
    static Camera* main() { return all().empty() ? nullptr : all().front(); }

    /// Half of what it sees from bottom to top, in world units.
    float orthographicSize = 1;
    float nearPlane = 0, farPlane = 1000;
    /// Replaces the straight view by another one without perspective, such as a sheared one. From the camera's own
    /// space, with z turned round, to -1 to 1.
    std::optional<Matrix4> projection;
    /// The part of the screen it fills, from 0 to 1.
    Rect viewport{0, 0, 1, 1};
    /// A mask of the layers that it sees.
    std::uint32_t layers = Layers::ALL;
    /// One with a higher order draws over those before it.
    int order = 0;

    int pixelWidth() const;
    int pixelHeight() const;
    /// Width by height.
    float aspect() const { return static_cast<float>(pixelWidth()) / static_cast<float>(pixelHeight()); }

    // Screen points are pixels, viewport points go from 0 to 1, both from the bottom left; z is the distance.
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ScreenToWorld(Vector3 screen) const;
    Vector3 WorldToViewport(Vector3 world) const;
    Vector3 ViewportToWorld(Vector3 viewportPoint) const;
    Ray RayThrough(Vector2 screen) const;
    /// From the world to pixels, for whoever has many points to find.
    glm::mat4x2 worldToScreen() const;
    float DistanceOf(Vector3 world) const;

    void DoEnable() override;
    void DoDisable() override;
};
