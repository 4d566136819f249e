#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "content/audio/KVNAudioHook.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/collections/KVNPool.h"
#include "engine/sound/AudioSource.h"
#include "presentation/tweens/KVNTweenSequencer.h"

/// One playing of a hook. Keep it to stop it, or leave that to a group of tweeners.
class KVNAudioRequest : public KVNITweenSequenceSound, public std::enable_shared_from_this<KVNAudioRequest>
{
public:
    static constexpr int INFINITE_LOOP = -1;

    bool isFinished() const { return !requestedHook; }
    /// Through which it sounds; empty before it begins and when it is finished.
    const Ref<AudioSource>& audioSource() const { return usedAudioSource; }
    float remainingDelay() const override;
    void StopAndComplete() override;

private:
    friend class KVNAudioManager;

    KVNAudioHookPtr requestedHook;
    Ref<AudioSource> usedAudioSource;
    /// On the audio clock.
    double startTime = 0;
    std::function<void()> onAudioHookPlayed;
};

/// Plays sound effects, and lets go of those that have not been heard for a while.
class KVNAudioManager : public KVNSingletonManagerBehaviour<KVNAudioManager>
{
public:
    KVNAudioManager();

    /// While it is false nothing starts, and what sounds is stopped.
    virtual bool isAudioEnabled() const { return true; }

    // Null when it is refused: sound is off, the file is broken, or too many sound already.
    KVNAudioRequestPtr PlayAudioHook(const KVNAudioHookPtr& hook, KVNPlaySettings settings = {});
    KVNAudioRequestPtr PlayAudioHookSet(KVNAudioHookSet& set, KVNPlaySettings settings = {});
    /// See `KVNAudioHookSet::PlayNextRandom`. Its turn is over even when it is refused.
    KVNAudioRequestPtr PlayNextRandomAudioHook(
        KVNAudioHookSet& hooks, KVNPlaySettings settings = {}, bool reshuffles = true);

    // Whether there is a sound, and not too many of them are heard already.
    bool CanPlayAudioHook(const KVNAudioHookPtr& hook) const;
    bool CanPlayFromAudioHookSet(const KVNAudioHookSet& set) const;
    /// How long its next sound has to wait, in seconds.
    float GetCurrentMinimumDelayForAudioHookSet(const KVNAudioHookSet& set) const;

    /// Makes it ready in one of the next frames.
    void PreloadAudioHook(KVNAudioHookPtr hook, bool loadEvenWhenOff = false);
    void UnloadAudioHook(const KVNAudioHookPtr& hook);

    /// Does nothing for null, or when it is finished.
    void StopRequest(KVNAudioRequestPtr request, bool callCompletion);
    void StopRequestsForAudioHook(const KVNAudioHookPtr& hook, bool callCompletion);
    void StopAllAudio(bool callCompletion);

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    static constexpr float UNLOAD_TIMEOUT_SECONDS = 5;

    bool HasRoomFor(std::span<const KVNAudioHookPtr> hooks, int maxInstances) const;
    void UnloadIdleHooks(float seconds);
    void CompleteFinishedRequests();
    void PreloadNextHook();

    KVNPool<Ref<AudioSource>> audioSourcePool;
    std::vector<KVNAudioRequestPtr> activeRequests;
    /// For how many seconds nobody has played them.
    std::map<KVNAudioHookPtr, float> pendingTimeouts;
    std::deque<KVNAudioHookPtr> hooksToPreload;
};
