#include "presentation/widgets/VYKSpineSkeletonAnimationController.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKSpineSkeletonAnimationController);

void VYKSpineSkeletonAnimationController::DeclareFields(FieldList& fields)
{
    fields.Add("spineAnim", &VYKSpineSkeletonAnimationController::_spineAnim);
}

void VYKSpineSkeletonAnimationController::Initialize()
{
    if (!_spineAnim)
        _spineAnim = RigPlayer::FindIn(object());
}

std::shared_ptr<VYKSpineTrackEntry> VYKSpineSkeletonAnimationController::PlayAnimationImmediately(
    const std::string& animationName, bool loop)
{
    auto playing = _spineAnim ? _spineAnim->Play(animationName, loop) : nullptr;
    return playing ? std::make_shared<VYKSpineTrackEntry>(std::move(playing)) : nullptr;
}

void VYKSpineSkeletonAnimationController::StopAllAnimations()
{
    if (_spineAnim)
        _spineAnim->Stop();
}

void VYKSpineSkeletonAnimationController::SetRGB(float red, float green, float blue)
{
    if (_spineAnim)
        _spineAnim->SetColor({red, green, blue, _spineAnim->color().a});
}

void VYKSpineSkeletonAnimationController::SetAlpha(float alpha)
{
    if (_spineAnim)
        _spineAnim->SetColor(_spineAnim->color().WithAlpha(alpha));
}
