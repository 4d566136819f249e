#pragma once

#include <memory>
#include <vector>

#include "presentation/tweens/KVNTweenerBase.h"

/// A sound that a group of tweeners can stop. Whoever plays it hands it over; sounds live higher up.
class KVNITweenSequenceSound
{
public:
    virtual ~KVNITweenSequenceSound() = default;
    /// Seconds until it begins; 0 when it sounds or is over.
    virtual float remainingDelay() const = 0;
    /// Whoever waits for its end is told.
    virtual void StopAndComplete() = 0;
};

/// Starts a group of tweeners together, each with its own delay, and tells when the last one has finished. It is filled
/// anew for every run.
class KVNTweenSequencer
{
public:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;
    using SoundPtr = std::shared_ptr<KVNITweenSequenceSound>;

    KVNTweenSequencer() = default;
    virtual ~KVNTweenSequencer() = default;
    KVNTweenSequencer(const KVNTweenSequencer&) = delete;

    /// Nothing can be added while it is playing.
    virtual void AddTweener(TweenerPtr tweener);
    void AddTweeners(const std::vector<TweenerPtr>& added);
    /// Stops with the group, unless it must be heard to its end; one that hasn't begun by then never does. Null is
    /// ignored. Sounds can be added at any time.
    void AddAudioRequest(SoundPtr request, bool isInterruptible = true);
    void AddAudioRequests(const std::vector<SoundPtr>& requests, bool isInterruptible = true);
    void AddTweeners(const std::vector<SoundPtr>& requests, bool isInterruptible = true)
    {
        AddAudioRequests(requests, isInterruptible);
    }

    void StartSequence();
    /// Stops everything where it is.
    void CancelSequence(bool isUndoCancel = false, bool callTweenersOnComplete = false);
    /// Also tells those who clean up when it has never played.
    void ForceCleanupSequence(bool isCancelled, bool isUndo) { HandleCleanupSequence(isCancelled, isUndo); }
    bool isPlaying() const { return _isPlaying; }
    /// From the start to the end of the last one. Loops count as one round.
    float CalculateTotalDuration() const;

    Event<> onSequenceStarted;
    /// Before those who wait for its completion are told.
    Event<bool /*isCancelled*/, bool /*isUndo*/> onSequenceCleanup;
    Event<bool /*isCancelled*/, bool /*isUndo*/> onSequenceCompleted;

protected:
    virtual void HandleCleanupSequence(bool isCancelled, bool isUndo);
    virtual void HandleSequenceCompleted(bool isCancelled, bool isUndo);
    /// One that was ended before its first update keeps the group waiting until it is cancelled.
    virtual bool HasFinished(const KVNTweenerBase& tweener) const
    {
        return !tweener.tweenRunning() && tweener.tweenStarted();
    }
    void Track(TweenerPtr tweener);

    std::vector<TweenerPtr> tweeners;
    bool _isPlaying = false;

private:
    struct KVNTweenSequenceAudioRequest
    {
        SoundPtr request;
        bool isInterruptible;
    };

    void CheckCompletion();
    void StopTweeners(bool callOnComplete);
    void StopSounds();

    std::vector<Subscription> completions;
    std::vector<KVNTweenSequenceAudioRequest> sequenceAudioRequests;
};

/// A group that can be hurried along and added to while it plays.
class KVNTweenSequenceController : public KVNTweenSequencer
{
public:
    /// The group waits for one that joins while it plays, but doesn't start it.
    void AddTweener(TweenerPtr tweener) override { Track(std::move(tweener)); }
    /// From the last to the first.
    void EndTweeners(bool tweenValueToEnd, bool callOnComplete);
    void SetSpeedMultiplier(float speed);

protected:
    /// It counts as playing until it has cleaned up.
    void HandleSequenceCompleted(bool isCancelled, bool isUndo) override;

private:
    bool HasFinished(const KVNTweenerBase& tweener) const override { return !tweener.tweenRunning(); }
};

/// Plays a group as if it were a single tweener, so that it can be part of another group.
class KVNSequenceTweener : public KVNTweenerBase
{
public:
    /// The group is complete by now: its duration counts. Without a group it has ended already.
    explicit KVNSequenceTweener(std::shared_ptr<KVNTweenSequencer> sequence, float delay = 0);

    void CancelSequenceTweener(bool isUndoCancel = false, bool callTweenersOnComplete = false);

private:
    void PerformTween(float /*factor*/, bool /*isFinished*/) override {}
    bool IsTweenReadyToEnd() const override { return !tweenSequence || !tweenSequence->isPlaying(); }

    std::shared_ptr<KVNTweenSequencer> tweenSequence;
    bool hasBegun = false;
};
