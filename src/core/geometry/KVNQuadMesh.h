#pragma once

#include <memory>

#include "engine/world/Mesh.h"

/// Flat rectangles of two triangles, from which the playfield is built.
class KVNQuadMesh
{
public:
    /// Centred on its object; shows the whole picture unless told which part.
    static std::shared_ptr<Mesh> Create(float width = 1, float height = 1, Rect pictureArea = {0, 0, 1, 1});
    /// Makes it such a rectangle, whatever it was before.
    static void Fill(Mesh& mesh, float width, float height, Rect pictureArea);
    /// The offset is where the middle comes to lie.
    static void SetSize(Mesh& mesh, float width, float height, float offsetX, float offsetY);
    static void SetPictureArea(Mesh& mesh, Rect pictureArea);
    static void SetVertexColor(Mesh& mesh, Color color);

    /// Adds a rectangle to a mesh of several. Corners: lower left, upper left, lower right, upper right.
    static void Append(Mesh& mesh, Rect area, Rect pictureArea = {0, 0, 1, 1});
};
