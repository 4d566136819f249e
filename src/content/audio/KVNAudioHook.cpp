#include "content/audio/KVNAudioHook.h"

#include "content/audio/KVNAudioManager.h"
#include "engine/basics/Guard.h"

namespace
{
KVNAudioRequestPtr PlayNothing(const KVNPlaySettings& settings)
{
    if (settings.onPlayed)
        settings.onPlayed();
    return nullptr;
}
}  // namespace

KVNAudioRequestPtr KVNAudioHook::Play(KVNPlaySettings settings)
{
    const Ref<KVNAudioManager> manager = KVNAudioManager::instance();
    return manager ? manager->PlayAudioHook(shared_from_this(), std::move(settings)) : PlayNothing(settings);
}

float KVNAudioHook::clipLength()
{
    return OpenClip() ? clip->length() : 0;
}

const AudioClipPtr& KVNAudioHook::LoadClip()
{
    if (OpenClip() && !clip->isLoaded())
        isBroken = !Guarded("Loading a sound", [&] { clip->LoadData(); });
    if (isBroken)
        clip = nullptr;
    return clip;
}

bool KVNAudioHook::OpenClip()
{
    if (!clip && !isBroken)
        isBroken = !Guarded("Loading a sound", [&] { clip = AudioClip::Load(path); });
    return !isBroken;
}

void KVNAudioHook::UnloadClip()
{
    if (clip)
        clip->UnloadData();
}

KVNAudioRequestPtr KVNAudioHookSet::Play(KVNPlaySettings settings)
{
    const Ref<KVNAudioManager> manager = KVNAudioManager::instance();
    return manager ? manager->PlayAudioHookSet(*this, std::move(settings)) : PlayNothing(settings);
}

KVNAudioHookPtr KVNAudioHookSet::SelectNextElement()
{
    using enum KVNDeckOrder;
    if (!deck && playMode == KVNAudioHookSetPlayMode::Sequence)
        deck.emplace(audioHooks, AsGiven);
    else if (!deck)
        deck.emplace(audioHooks, playMode == KVNAudioHookSetPlayMode::Random ? ShuffledOnce : ShuffledEveryRound);
    return deck->GetNext();
}
