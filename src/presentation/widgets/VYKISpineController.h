#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/RigPlayer.h"

/// An animation that was started or waits for its turn, for those who want to hear of it.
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

    /// Called when its turn comes; never for one that began at once.
    void SetOnStartedCallback(OnAnimationEvent onStarted) { playing->onStarted = Telling(std::move(onStarted)); }
    /// Called once, after the first pass; never when another animation took its place before.
    void SetOnCompletedCallback(OnAnimationEvent onCompleted)
    {
        playing->onCompleted = Telling(std::move(onCompleted));
    }

private:
    std::function<void()> Telling(OnAnimationEvent event) const
    {
        if (!event)
            return nullptr;
        return [event = std::move(event), track = playing->track, name = playing->name] { event(track, name); };
    }

    std::shared_ptr<RigPlayer::Playing> playing;
};

/// A hold on a figure that moves by itself, wherever it lives. Without a figure nothing happens.
class VYKISpineController
{
public:
    using Entry = std::shared_ptr<VYKSpineTrackEntry>;

    virtual ~VYKISpineController() = default;

    virtual bool IsAnyTrackPlayingAnimation(const std::string& animationName) const = 0;
    virtual bool IsTrackPlayingAnimation(const std::string& animationName, int track) const = 0;
    virtual bool HasAnimationWithName(const std::string& animationName) const = 0;
    /// In its first pose at once. Null for an animation that the figure doesn't know.
    virtual Entry PlayAnimationImmediately(const std::string& animationName, int track = 0, bool loop = false) = 0;
    /// After all that its track still has to play, and that many seconds.
    virtual Entry EnqueueAnimation(
        const std::string& animationName, int track = 0, bool loop = false, float delay = 0) = 0;
    virtual std::vector<std::string> GetAllAnimationNames() const = 0;
    virtual void StopAnimationsOnTrack(int track) = 0;
    virtual void StopAllAnimations() = 0;
    virtual void SetSkeletonScale(float scaleX, float scaleY) = 0;
    virtual void SetAlpha(float alpha) = 0;
};
