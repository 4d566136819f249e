/*
 * Passes the calls of the controller interface on to a RigPlayer, which either the scene names or
 * Initialize finds when the component is created. Each method checks for that player first:
 * without one, questions get false, null or an empty list, and orders do nothing. What the player
 * returns for a started or queued animation is wrapped into a track entry, on which callers can
 * set callbacks.
 */
#include "presentation/widgets/VYKSpineController.h"

#include "engine/data/Fields.h"

namespace
{
// Null stays null, because a track entry reads from its animation without checking it.
VYKISpineController::Entry Wrap(std::shared_ptr<RigPlayer::Playing> playing)
{
    return playing ? std::make_shared<VYKSpineTrackEntry>(std::move(playing)) : nullptr;
}
}  // namespace

void VYKSpineController::DeclareFields(FieldList& fields)
{
    fields.Add("spineAnim", &VYKSpineController::_spineAnim);
}

void VYKSpineController::Initialize()
{
    // A player that is already set is kept, so another call does no harm to it.
    if (!_spineAnim)
        _spineAnim = RigPlayer::FindIn(object());
}

MeshRenderer* VYKSpineController::spineMeshRenderer() const
{
    return _spineAnim ? _spineAnim->GetComponent<MeshRenderer>() : nullptr;
}

bool VYKSpineController::IsAnyTrackPlayingAnimation(const std::string& animationName) const
{
    return _spineAnim && _spineAnim->GetPlaying(animationName);
}

bool VYKSpineController::IsTrackPlayingAnimation(const std::string& animationName, int track) const
{
    // A track may have nothing to play, so the result is checked before its name is read.
    const auto playing = _spineAnim ? _spineAnim->GetPlaying(track) : nullptr;
    return playing && playing->name == animationName;
}

bool VYKSpineController::HasAnimationWithName(const std::string& animationName) const
{
    // The player can be there without a rig, so both are checked before the search.
    return _spineAnim && _spineAnim->rig() && _spineAnim->rig()->FindAnimation(animationName);
}

VYKISpineController::Entry VYKSpineController::PlayAnimationImmediately(
    const std::string& animationName, int track, bool loop)
{
    // The player takes loop before track, the other way round than this method. Since bool and int
    // convert into each other, swapped arguments would still compile.
    return _spineAnim ? Wrap(_spineAnim->Play(animationName, loop, track)) : nullptr;
}

VYKISpineController::Entry VYKSpineController::EnqueueAnimation(
    const std::string& animationName, int track, bool loop, float delay)
{
    // Here too loop goes before track.
    return _spineAnim ? Wrap(_spineAnim->Enqueue(animationName, loop, track, delay)) : nullptr;
}

std::vector<std::string> VYKSpineController::GetAllAnimationNames() const
{
    std::vector<std::string> names;
    if (_spineAnim && _spineAnim->rig())
        for (const Rig::Animation& animation : _spineAnim->rig()->animations)
            names.push_back(animation.clip->name);
    return names;
}

void VYKSpineController::StopAnimationsOnTrack(int track)
{
    if (_spineAnim)
        _spineAnim->StopTrack(track);
}

void VYKSpineController::StopAllAnimations()
{
    if (_spineAnim)
        _spineAnim->Stop();
}

void VYKSpineController::SetSkeletonScale(float scaleX, float scaleY)
{
    if (_spineAnim)
        _spineAnim->SetScale({scaleX, scaleY});
}

void VYKSpineController::SetRGB(float red, float green, float blue)
{
    // Keeps the present alpha, as SetAlpha keeps the present red, green and blue; so the two can
    // be called in either order.
    if (_spineAnim)
        _spineAnim->SetColor({red, green, blue, _spineAnim->color().a});
}

void VYKSpineController::SetAlpha(float alpha)
{
    if (_spineAnim)
        _spineAnim->SetColor(_spineAnim->color().WithAlpha(alpha));
}

void VYKSpineController::SetTimeScale(float timeScale)
{
    if (_spineAnim)
        _spineAnim->timeScale = timeScale;
}
