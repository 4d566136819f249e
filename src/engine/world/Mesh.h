#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/scene/ComponentClass.h"
#include "engine/world/Material.h"

/// Triangles that can be refilled at any time. Seen faces are wound clockwise.
class Mesh : public Referable
{
public:
    std::string name;
    std::vector<Vector3> vertices;
    std::vector<std::uint16_t> triangles;
    std::vector<Vector2> uv;
    /// One a vertex, or none for white.
    std::vector<Color> colors;

    std::shared_ptr<Mesh> Copy() const;
    Bounds bounds() const;
};

/// Shows a mesh in the world, far things first.
class MeshRenderer : public Component
{
public:
    std::shared_ptr<Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials;

    Bounds worldBounds() const;

    void DoDraw(Painter& painter) override;
};
