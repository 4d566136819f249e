/*
 * Colours, dims, tints and turns a cat's model, whichever kind of skin it is. Initialize finds the
 * rig player and the first child object, and the setters work on those two, so they do nothing
 * until it has run.
 */
#include "board/skins/NimbrelSkinInterface.h"

#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "engine/scene/SceneObject.h"

void NimbrelSkinInterface::Initialize()
{
    _figure = RigPlayer::FindIn(object());
    if (object().children().empty())
        KVNLogger::LogException(std::runtime_error("Unable to find Offset child transform for Skin Interface!"));
    else
        offsetTransform = *object().children().front();
}

void NimbrelSkinInterface::SetRGB(float red, float green, float blue)
{
    if (_figure)
        _figure->SetColor({red, green, blue, _figure->color().a});
}

void NimbrelSkinInterface::SetAlpha(float alpha)
{
    if (_figure)
        _figure->SetColor(_figure->color().WithAlpha(alpha));
}

void NimbrelSkinInterface::SetTint(Color tint)
{
    MeshRenderer* renderer = meshRenderer();
    if (!renderer || renderer->materials.empty())
        return;
    // Cats of one kind share their material.
    const std::shared_ptr<Material>& shared = _figure->rig()->material;
    // The first tint other than white makes a copy, and later ones reuse it. White puts the shared
    // material back and lets go of the copy.
    std::shared_ptr<Material>& own = renderer->materials.front();
    if (tint == Color::white)
        own = shared;
    else if (own == shared)
        own = shared->Copy();
    // After white the two are the same again, and writing the colour would tint every cat of the
    // kind.
    if (own != shared)
        own->color = tint;
}

void NimbrelSkinInterface::SetSkinInterfaceModelOffsetAndRotation(Vector3 offset, float degrees)
{
    if (!offsetTransform)
        return;
    offsetTransform->SetLocalEulerAngles({0, 0, degrees});
    offsetTransform->SetLocalPosition(offset);
    if (_figure)
        _figure->SetTurn(degrees);
}

MeshRenderer* NimbrelSkinInterface::meshRenderer() const
{
    return _figure ? _figure->GetComponent<MeshRenderer>() : nullptr;
}
