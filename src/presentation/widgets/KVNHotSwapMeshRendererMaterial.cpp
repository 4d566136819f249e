/*
 * Swaps the main texture of one material in a mesh renderer's list. The base class finds the
 * renderer, picks the slot and takes the texture from the bank; its subclasses decide in
 * targetMaterial whether a private copy or the shared material is changed.
 */
#include "presentation/widgets/KVNHotSwapMeshRendererMaterial.h"

#include <algorithm>

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNHotSwapMeshRendererMaterial);
REGISTER_COMPONENT(KVNHotSwapMeshRendererSharedMaterial);

void KVNHotSwapMeshRendererMaterialBase::DeclareFields(FieldList& fields)
{
    fields.Add("bank", &KVNHotSwapMeshRendererMaterialBase::_bank);
    fields.Add("targetMeshRenderer", &KVNHotSwapMeshRendererMaterialBase::_targetMeshRenderer);
    fields.Add("materialIndex", &KVNHotSwapMeshRendererMaterialBase::_materialIndex);
}

Ref<MeshRenderer> KVNHotSwapMeshRendererMaterialBase::targetMeshRenderer() const
{
    return _targetMeshRenderer ? _targetMeshRenderer : Ref<MeshRenderer>(GetComponent<MeshRenderer>());
}

int KVNHotSwapMeshRendererMaterialBase::GetNumMaterials() const
{
    const Ref<MeshRenderer> renderer = targetMeshRenderer();
    // Three materials give 2; no materials, or no renderer, give -1.
    return renderer ? static_cast<int>(renderer->materials.size()) - 1 : -1;
}

void KVNHotSwapMeshRendererMaterialBase::SetMaterialIndex(int index)
{
    // Without materials the upper bound would be -1, below the lower one, which std::clamp doesn't
    // allow. The inner max makes it 0.
    index = std::clamp(index, 0, std::max(GetNumMaterials(), 0));
    if (_materialIndex == index)
        return;
    _materialIndex = index;
    // The newly chosen material gets the present texture. The one chosen before keeps what it has.
    SwapTo(GetCurrentHotSwapImageIndex());
}

std::shared_ptr<Material>* KVNHotSwapMeshRendererMaterialBase::FindMaterial() const
{
    const int highest = GetNumMaterials();
    // Clamped again, since an index from data hasn't passed through SetMaterialIndex. The result
    // points into the renderer's own list, so that a caller can replace the entry; it holds only
    // until that list changes.
    return highest < 0
               ? nullptr
               : &targetMeshRenderer()->materials[static_cast<std::size_t>(std::clamp(_materialIndex, 0, highest))];
}

void KVNHotSwapMeshRendererMaterialBase::SwapTo(int index)
{
    // Checked before targetMaterial is called, because that may already put a copy into the
    // renderer.
    if (!targetMeshRenderer() || !_bank)
        return KVNLogger::LogError(object().name + " is not set up for hot swapping!");
    const std::shared_ptr<Material> material = targetMaterial();
    if (const TexturePtr* texture = Take(index, /*hasTarget*/ material != nullptr))
        material->mainTexture = *texture;
}

std::shared_ptr<Material> KVNHotSwapMeshRendererMaterial::targetMaterial()
{
    std::shared_ptr<Material>* material = FindMaterial();
    if (!material || !*material)
        return nullptr;
    // One copy serves all further swaps while it stays in the slot. If the slot holds something
    // else, after a change of index or of the renderer's list, that is copied in turn. Only the
    // latest copy is remembered.
    if (*material != ownMaterial)
        ownMaterial = *material = (*material)->Copy();
    return ownMaterial;
}

std::shared_ptr<Material> KVNHotSwapMeshRendererSharedMaterial::targetMaterial()
{
    const std::shared_ptr<Material>* material = FindMaterial();
    return material ? *material : nullptr;
}
