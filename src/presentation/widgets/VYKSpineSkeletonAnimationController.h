#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/motion/RigPlayer.h"

/// An animation that was started, for those who wait for its end.
class VYKSpineTrackEntry
{
public:
    using OnAnimationEvent = std::function<void(int trackIndex, const std::string& animationName)>;

    explicit VYKSpineTrackEntry(std::shared_ptr<RigPlayer::Playing> playing) : playing(std::move(playing)) {}

    const std::string& AnimationName() const { return playing->name; }
    /// Seconds.
    float AnimationDuration() const { return playing->duration; }
    bool IsLooping() const { return playing->isLooping; }
    bool IsComplete() const { return playing->isComplete; }

    /// Called once, after the first pass; never when another animation took its place before.
    void SetOnCompletedCallback(OnAnimationEvent onCompleted)
    {
        playing->onCompleted = [onCompleted = std::move(onCompleted), name = playing->name] { onCompleted(0, name); };
    }

private:
    std::shared_ptr<RigPlayer::Playing> playing;
};

/// The game's hold on a figure of the world that moves by itself.
class VYKSpineSkeletonAnimationController : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Finds the figure on this object or below it, unless the scene names one.
    void Initialize();

    /// In its first pose at once. Null without a figure, and for an animation that it doesn't know.
    std::shared_ptr<VYKSpineTrackEntry> PlayAnimationImmediately(const std::string& animationName, bool loop = false);
    void StopAllAnimations();

    void SetRGB(float red, float green, float blue);
    void SetAlpha(float alpha);

    const Ref<RigPlayer>& spineAnim() const { return _spineAnim; }
    void DoCreate() override { Initialize(); }

private:
    Ref<RigPlayer> _spineAnim;
};
