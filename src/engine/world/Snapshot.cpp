/*
 * Copies the mesh and material, so that later changes to the caller's own leave the snapshot as it
 * was.
 */
#include "engine/world/Snapshot.h"

TexturePtr Snapshot::Take(
    std::string name, Vector2Int pixels, const Mesh& mesh, const Material& material, const Matrix4& toSquare)
{
    const auto snapshot = std::make_shared<const Snapshot>(Snapshot{mesh.Copy(), material.Copy(), toSquare});
    return std::make_shared<Texture>(std::move(name), pixels, snapshot);
}
