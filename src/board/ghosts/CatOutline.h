#pragma once

#include "core/collections/KVN2DArray.h"
#include "engine/pictures/Texture.h"
#include "engine/world/Mesh.h"

/// Pictures of the cells that a cat covers, with round corners. They are white, for a material to tint.
namespace CatOutline
{
TexturePtr DrawSilhouette(const KVN2DBoolArray& shape);
/// Stitches along the edge.
TexturePtr DrawSeam(const KVN2DBoolArray& shape);
/// Shows such a picture where a cat would lie in the renderer's place: right and below, one unit a cell.
void Show(MeshRenderer& renderer, const KVN2DBoolArray& shape, TexturePtr picture);
}  // namespace CatOutline
