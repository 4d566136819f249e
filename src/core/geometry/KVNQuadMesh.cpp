#include "core/geometry/KVNQuadMesh.h"

std::shared_ptr<Mesh> KVNQuadMesh::Create(float width, float height, Rect pictureArea)
{
    auto mesh = std::make_shared<Mesh>();
    Append(*mesh, {-width / 2, -height / 2, width, height}, pictureArea);
    return mesh;
}

void KVNQuadMesh::Append(Mesh& mesh, Rect area, Rect pictureArea)
{
    const auto first = static_cast<std::uint16_t>(mesh.vertices.size());
    for (const float x : {0.0f, 1.0f})
        for (const float y : {0.0f, 1.0f})
        {
            mesh.vertices.push_back({area.x + x * area.width, area.y + y * area.height, 0});
            mesh.uv.push_back({pictureArea.x + x * pictureArea.width, pictureArea.y + y * pictureArea.height});
        }
    for (const int corner : {0, 1, 2, 3, 2, 1})
        mesh.triangles.push_back(static_cast<std::uint16_t>(first + corner));
}
