/*
 * Turns hooks into requests, each with a pooled audio source, and holds them in activeRequests
 * until they end or are stopped. That list is also what the limits on simultaneous sounds and the
 * spacing within a set are worked out from. Natural ends, explicit stops and switching the sound
 * off all go through StopRequest, which gives the source back and starts the idle count of a hook
 * nobody else is playing. The update of each frame unloads idle hooks, completes finished requests
 * and preloads one waiting hook.
 */
#include "content/audio/KVNAudioManager.h"

#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNAudioManager);

namespace
{
KVNAudioRequestPtr Refuse(const KVNPlaySettings& settings)
{
    // A refused sound still reports its end, so a sequence that waits for it does not hang.
    if (settings.onPlayed)
        settings.onPlayed();
    return nullptr;
}

double AudioTime()
{
    return Engine::instance().mixer().time();
}
}  // namespace

float KVNAudioRequest::remainingDelay() const
{
    // Subtracted as doubles before the cast, since a float would lose fractions of a second on a
    // clock that has run for long.
    return isFinished() ? 0 : std::max(0.0f, static_cast<float>(startTime - AudioTime()));
}

void KVNAudioRequest::StopAndComplete()
{
    if (const auto manager = KVNAudioManager::instance())
        manager->StopRequest(shared_from_this(), /*callCompletion*/ true);
}

KVNAudioManager::KVNAudioManager() : audioSourcePool([this] { return Ref(&object().AddComponent<AudioSource>()); }) {}

KVNAudioRequestPtr KVNAudioManager::PlayAudioHook(const KVNAudioHookPtr& hook, KVNPlaySettings settings)
{
    // The limit is checked before LoadClip, so a sound that is refused for being played too often
    // does not load its data.
    if (!isAudioEnabled() || !CanPlayAudioHook(hook) || !hook->LoadClip())
        return Refuse(settings);

    const auto request = std::make_shared<KVNAudioRequest>();
    request->requestedHook = hook;
    request->usedAudioSource = audioSourcePool.Fetch();
    request->startTime = AudioTime() + std::max(settings.delay, 0.0f);
    request->onAudioHookPlayed = std::move(settings.onPlayed);
    activeRequests.push_back(request);
    // A hook in use must not be idle: without this its clip could be unloaded while it sounds.
    pendingTimeouts.erase(hook);

    // Delay and repeats are left to the mixer, which keeps them to the sample however slowly frames come.
    AudioSource& source = *request->usedAudioSource;
    source.SetClip(hook->LoadClip());
    source.SetVolume(hook->volume);
    source.SetPitch(1 + hook->pitchShift);
    source.SetLooping(settings.timesToPlay == KVNAudioRequest::INFINITE_LOOP);
    source.PlayAt(request->startTime, /*passes*/ settings.timesToPlay);
    return request;
}

KVNAudioRequestPtr KVNAudioManager::PlayAudioHookSet(KVNAudioHookSet& set, KVNPlaySettings settings)
{
    if (!isAudioEnabled() || !CanPlayFromAudioHookSet(set))
        return Refuse(settings);

    // The longer of the two waits counts, not their sum: a delay of 0.2 and a spacing wait of 0.3
    // give 0.3.
    settings.delay = std::max(settings.delay, GetCurrentMinimumDelayForAudioHookSet(set));
    return PlayAudioHook(set.SelectNextElement(), std::move(settings));
}

KVNAudioRequestPtr KVNAudioManager::PlayNextRandomAudioHook(
    KVNAudioHookSet& hooks, KVNPlaySettings settings, bool reshuffles)
{
    using enum KVNDeckOrder;
    // The bag is apart from the set's own deck, so neither moves the other on. It is made once, so
    // reshuffles counts only in the first call for a set.
    if (!hooks.bag)
        hooks.bag.emplace(hooks.audioHooks, reshuffles ? ShuffledEveryRound : ShuffledOnce);
    return PlayAudioHook(hooks.bag->GetNext(), std::move(settings));
}

bool KVNAudioManager::CanPlayAudioHook(const KVNAudioHookPtr& hook) const
{
    return hook && hook->OpenClip() && HasRoomFor({&hook, 1}, hook->maxInstances);
}

bool KVNAudioManager::CanPlayFromAudioHookSet(const KVNAudioHookSet& set) const
{
    return !set.audioHooks.empty() && HasRoomFor(set.audioHooks, set.maxInstances);
}

bool KVNAudioManager::HasRoomFor(std::span<const KVNAudioHookPtr> hooks, int maxInstances) const
{
    const auto isOfThese = [&](const auto& request) { return std::ranges::count(hooks, request->requestedHook) > 0; };
    // Requests that still wait for their start time count as well.
    return maxInstances <= 0 || std::ranges::count_if(activeRequests, isOfThese) < maxInstances;
}

float KVNAudioManager::GetCurrentMinimumDelayForAudioHookSet(const KVNAudioHookSet& set) const
{
    double delay = 0;
    for (const KVNAudioRequestPtr& request : activeRequests)
        if (set.minDelayBetweenInstances > 0 && std::ranges::count(set.audioHooks, request->requestedHook) > 0)
            delay = std::max(delay, request->startTime + set.minDelayBetweenInstances - AudioTime());
    return static_cast<float>(delay);
}

void KVNAudioManager::PreloadAudioHook(KVNAudioHookPtr hook, bool loadEvenWhenOff)
{
    if (hook && (isAudioEnabled() || loadEvenWhenOff))
        hooksToPreload.push_back(std::move(hook));
}

void KVNAudioManager::UnloadAudioHook(const KVNAudioHookPtr& hook)
{
    if (hook)
        hook->UnloadClip();
}

void KVNAudioManager::StopRequest(KVNAudioRequestPtr request, bool callCompletion)
{
    if (!request || request->isFinished())
        return;

    // Emptying the shared object makes isFinished true for everyone who holds it, and a second
    // stop returns above. What is still needed below lives on in the copy.
    const KVNAudioRequest ended = std::exchange(*request, {});
    std::erase(activeRequests, request);
    ended.usedAudioSource->Stop();
    audioSourcePool.Return(ended.usedAudioSource);
    // A limit of 1 asks here whether no other request plays this hook. It has to follow the erase,
    // or the ended request would count itself.
    if (!ended.requestedHook->keepInMemory && HasRoomFor({&ended.requestedHook, 1}, 1))
        pendingTimeouts[ended.requestedHook] = 0;
    // Last of all, since it may start and stop sounds.
    if (callCompletion && ended.onAudioHookPlayed)
        Guarded("End of a sound", ended.onAudioHookPlayed);
}

void KVNAudioManager::StopRequestsForAudioHook(const KVNAudioHookPtr& hook, bool callCompletion)
{
    // Goes through a copy, since StopRequest erases from the list and a completion may add to it.
    for (const KVNAudioRequestPtr& request : std::vector(activeRequests))
        if (request->requestedHook == hook)
            StopRequest(request, callCompletion);
}

void KVNAudioManager::StopAllAudio(bool callCompletion)
{
    for (const KVNAudioRequestPtr& request : std::vector(activeRequests))
        StopRequest(request, callCompletion);
}

void KVNAudioManager::DoUpdate(KVNTimeVals timeVals)
{
    if (!isAudioEnabled())
        StopAllAudio(/*callCompletion*/ true);
    // Comes before completion, so a hook whose sound ends in this frame begins its idle count at 0
    // without being charged for the frame.
    UnloadIdleHooks(timeVals.deltaRealTime);
    CompleteFinishedRequests();
    PreloadNextHook();
}

void KVNAudioManager::UnloadIdleHooks(float seconds)
{
    // Both passes use the same comparison, so the hooks that are forgotten are those just
    // unloaded. At 4.99 seconds, a frame of 0.02 brings a hook to 5.01 and it goes.
    for (auto& [hook, idleSeconds] : pendingTimeouts)
        if ((idleSeconds += seconds) > UNLOAD_TIMEOUT_SECONDS)
            hook->UnloadClip();
    std::erase_if(pendingTimeouts, [](const auto& idle) { return idle.second > UNLOAD_TIMEOUT_SECONDS; });
}

void KVNAudioManager::CompleteFinishedRequests()
{
    // Gathered first, because stopping changes activeRequests. If a completion stops another one
    // of these, StopRequest finds it finished and skips it.
    std::vector<KVNAudioRequestPtr> finished;
    for (const KVNAudioRequestPtr& request : activeRequests)
        if (!request->usedAudioSource->isPlaying())
            finished.push_back(request);
    for (const KVNAudioRequestPtr& request : finished)
        StopRequest(request, /*callCompletion*/ true);
}

/// One a frame: all at once would hold up the start.
void KVNAudioManager::PreloadNextHook()
{
    if (hooksToPreload.empty())
        return;
    // A broken file gives null here and still leaves the queue, so it does not block those behind
    // it.
    if (const AudioClipPtr& clip = hooksToPreload.front()->OpenClip())
        clip->LoadDataAhead();
    hooksToPreload.pop_front();
}
