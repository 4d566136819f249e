#pragma once

#include "engine/world/Mesh.h"
#include "presentation/widgets/KVNHotSwapImageBank.h"
#include "presentation/widgets/KVNHotSwapper.h"

/// Shows a texture of the bank on a material of a mesh.
class KVNHotSwapMeshRendererMaterialBase : public KVNHotSwapper<TexturePtr, KVNHotSwapTextureBank>
{
public:
    static void DeclareFields(FieldList& fields);

    /// The object's own when data names none.
    Ref<MeshRenderer> targetMeshRenderer() const;
    int materialIndex() const { return _materialIndex; }
    /// The nearest that there is. It gets the present texture.
    void SetMaterialIndex(int index);
    /// Null when the mesh has none.
    virtual std::shared_ptr<Material> targetMaterial() = 0;
    /// The highest index, not their count.
    int GetNumMaterials() const;

    using KVNHotSwapper::SwapTo;
    void SwapTo(int index) override;

protected:
    std::shared_ptr<Material>* FindMaterial() const;

private:
    Ref<MeshRenderer> _targetMeshRenderer;
    int _materialIndex = 0;
};

/// Changes this mesh alone.
class KVNHotSwapMeshRendererMaterial : public KVNHotSwapMeshRendererMaterialBase
{
public:
    std::shared_ptr<Material> targetMaterial() override;

private:
    std::shared_ptr<Material> ownMaterial;
};

/// Changes all that share the material.
class KVNHotSwapMeshRendererSharedMaterial : public KVNHotSwapMeshRendererMaterialBase
{
public:
    std::shared_ptr<Material> targetMaterial() override;
};
