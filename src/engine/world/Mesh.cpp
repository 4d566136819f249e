/*
 * Copies and measures meshes, and draws them once for each of their materials. Bounds are worked
 * out anew from the vertices at each call, because these may be refilled at any time.
 */
#include "engine/world/Mesh.h"

#include "engine/drawing/Painter.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(MeshRenderer);

std::shared_ptr<Mesh> Mesh::Copy() const
{
    auto copy = std::make_shared<Mesh>();
    copy->name = name;
    copy->vertices = vertices;
    copy->triangles = triangles;
    copy->uv = uv;
    copy->colors = colors;
    return copy;
}

Bounds Mesh::bounds() const
{
    Bounds bounds;
    for (const Vector3& vertex : vertices)
        bounds.Enclose(vertex);
    return bounds;
}

Bounds MeshRenderer::worldBounds() const
{
    Bounds bounds;
    // Encloses the transformed vertices rather than a transformed box, which would grow too large
    // when the object is turned.
    if (mesh)
        for (const Vector3& vertex : mesh->vertices)
            bounds.Enclose(object().TransformPoint(vertex));
    return bounds;
}

void MeshRenderer::DoDraw(Painter& painter)
{
    if (!mesh)
        return;
    // The first vertex's alpha stands for the whole mesh when choosing how to draw it.
    const float opacity = mesh->colors.empty() ? 1 : mesh->colors.front().a;
    for (const auto& material : materials)
    {
        if (!material)
            continue;
        const float alpha = opacity * material->color.a;
        // No frame should wait for the picture of something that can't be seen yet.
        if (material->look == Look::Cat && alpha <= 0)
            continue;
        // Half-clear cats are painted as one.
        if (material->look == Look::Cat && alpha < 1)
            painter.AddMeshAsOne(*mesh, *material);
        else
            painter.AddMesh(*mesh, *material);
    }
}
