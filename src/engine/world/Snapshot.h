#pragma once

#include "engine/pictures/Texture.h"
#include "engine/world/Mesh.h"

/// A mesh as it looks at one moment, to be shown as a picture: silhouettes and ghosts.
struct Snapshot
{
    /// The picture is clear where the mesh isn't. The matrix takes the mesh's points into a square from 0 to 1, which
    /// is what the picture shows.
    static TexturePtr Take(
        std::string name, Vector2Int pixels, const Mesh& mesh, const Material& material, const Matrix4& toSquare);

    std::shared_ptr<const Mesh> mesh;
    std::shared_ptr<const Material> material;
    Matrix4 toSquare{1};
};
