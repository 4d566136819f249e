#include "core/geometry/KVNQuadMesh.h"

std::shared_ptr<Mesh> KVNQuadMesh::Create(float width, float height, Rect pictureArea)
{
    auto mesh = std::make_shared<Mesh>();
    Fill(*mesh, width, height, pictureArea);
    return mesh;
}

void KVNQuadMesh::Fill(Mesh& mesh, float width, float height, Rect pictureArea)
{
    mesh.vertices.clear();
    mesh.uv.clear();
    mesh.triangles.clear();
    mesh.colors.clear();
    Append(mesh, {-width / 2, -height / 2, width, height}, pictureArea);
}

void KVNQuadMesh::SetSize(Mesh& mesh, float width, float height, float offsetX, float offsetY)
{
    Mesh quad;
    Append(quad, {offsetX - width / 2, offsetY - height / 2, width, height});
    mesh.vertices = std::move(quad.vertices);
}

void KVNQuadMesh::SetPictureArea(Mesh& mesh, Rect pictureArea)
{
    Mesh quad;
    Append(quad, {0, 0, 1, 1}, pictureArea);
    mesh.uv = std::move(quad.uv);
}

void KVNQuadMesh::SetVertexColor(Mesh& mesh, Color color)
{
    mesh.colors.assign(mesh.vertices.size(), color);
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
