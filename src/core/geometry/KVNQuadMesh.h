#pragma once

#include <memory>

#include "engine/world/Mesh.h"

/// Flat rectangles of two triangles, from which the playfield is built.
class KVNQuadMesh
{
public:
    /// Centred on its object; shows the whole picture unless told which part.
    static std::shared_ptr<Mesh> Create(float width = 1, float height = 1, Rect pictureArea = {0, 0, 1, 1});
    /// Adds a rectangle to a mesh of several. Corners: lower left, upper left, lower right, upper right.
    static void Append(Mesh& mesh, Rect area, Rect pictureArea = {0, 0, 1, 1});
};
