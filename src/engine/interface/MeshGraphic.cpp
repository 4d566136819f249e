/*
 * Draws a mesh that is built lazily: the setters only raise flags, and the next draw does the work
 * once. The material is a copy, so setting its texture leaves the original alone.
 */
#include "engine/interface/MeshGraphic.h"

#include "engine/drawing/Painter.h"

void MeshGraphic::DoDraw(Painter& painter)
{
    if (std::exchange(isMaterialDirty, false))
    {
        shownMaterial = material() ? material()->Copy() : std::make_shared<Material>();
        shownMaterial->mainTexture = mainTexture();
    }
    if (std::exchange(areVerticesDirty, false))
        OnPopulateMesh(mesh);
    painter.AddMesh(mesh, *shownMaterial);
}
