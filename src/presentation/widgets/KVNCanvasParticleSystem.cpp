/*
 * Multiplies a base alpha by a canvas group's alpha and writes the product to a named colour in
 * the mesh renderer's materials. The frame hook does so through HandleOnCanvasGroupChanged, which
 * first lets FindReferences look for whatever is still unknown. A new parent clears both
 * references, because either may differ there.
 */
#include "presentation/widgets/KVNCanvasParticleSystem.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNCanvasParticleSystem);

void KVNCanvasParticleSystem::DeclareFields(FieldList& fields)
{
    fields.Add("colorPropertyName", &KVNCanvasParticleSystem::colorPropertyName);
    fields.Add("canvasGroup", &KVNCanvasParticleSystem::canvasGroup);
    fields.Add("defaultAlpha", &KVNCanvasParticleSystem::defaultAlpha);
}

void KVNCanvasParticleSystem::FindReferences()
{
    if (!canvasGroup)
        canvasGroup = GetComponentInParents<CanvasGroup>();
    // Later calls must end here: the frame hook writes the faded alpha to the same colour, and
    // reading that back each frame would shrink it further and further.
    if (particleSystemRenderer)
        return;
    particleSystemRenderer = GetComponent<MeshRenderer>();
    // The last material with the colour decides. When none has it, the alpha from data stays.
    if (particleSystemRenderer)
        for (const auto& material : particleSystemRenderer->materials)
            if (const Color* color = material->FindColor(colorPropertyName))
                defaultAlpha = color->a;
}

void KVNCanvasParticleSystem::HandleOnCanvasGroupChanged()
{
    FindReferences();
    if (!canvasGroup || !particleSystemRenderer || IsBelow(*canvasGroup))
        return;
    // The product starts from the base, not from the present alpha, so repeated calls don't add
    // up: 0.8 with a group at 0.5 stays 0.4.
    for (const auto& material : particleSystemRenderer->materials)
        if (Color* color = material->FindColor(colorPropertyName))
            color->a = defaultAlpha * canvasGroup->alpha();
}

void KVNCanvasParticleSystem::HandleOnTransformParentChanged()
{
    canvasGroup = nullptr;
    particleSystemRenderer = nullptr;
    FindReferences();
}

// The walk begins at the object itself, so a group on the same object counts as one above.
bool KVNCanvasParticleSystem::IsBelow(const CanvasGroup& group) const
{
    for (const SceneObject* above = &object(); above; above = above->parent())
        if (above == &group.object())
            return true;
    return false;
}
