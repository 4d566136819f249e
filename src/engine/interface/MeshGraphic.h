#pragma once

#include "engine/interface/Graphic.h"
#include "engine/pictures/Texture.h"
#include "engine/world/Mesh.h"

/// A graphic of any shape: its class builds a mesh, in the object's own space, whenever something changed.
class MeshGraphic : public Graphic
{
public:
    void SetVerticesDirty() { areVerticesDirty = true; }
    void SetMaterialDirty() { isMaterialDirty = true; }
    /// Null for plain white.
    virtual TexturePtr mainTexture() const { return nullptr; }

    void DoDraw(Painter& painter) override;

protected:
    /// Gets the mesh as it was.
    virtual void OnPopulateMesh(Mesh& mesh) = 0;

private:
    Mesh mesh;
    std::shared_ptr<Material> shownMaterial;
    bool areVerticesDirty = true, isMaterialDirty = true;
};
