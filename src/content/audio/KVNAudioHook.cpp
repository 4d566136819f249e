/*
 * Passes requests to play or preload on to the audio manager, which applies the limits and calls
 * OpenClip and LoadClip back on the hook. A hook keeps its clip in two stages: opened, so that its
 * length can be asked, and loaded, so that it can sound. A set draws its variations from a deck
 * that is made at first use.
 */
#include "content/audio/KVNAudioHook.h"

#include "content/audio/KVNAudioManager.h"
#include "engine/basics/Guard.h"

REGISTER_DATA(KVNAudioHook);

namespace
{
KVNAudioRequestPtr PlayNothing(const KVNPlaySettings& settings)
{
    // Whoever waits for the end goes on even when there is no manager to play the sound.
    if (settings.onPlayed)
        settings.onPlayed();
    return nullptr;
}
}  // namespace

void KVNAudioHook::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("clip", &KVNAudioHook::path);
    fields.Add("volume", &KVNAudioHook::volume);
    fields.Add("pitchShift", &KVNAudioHook::pitchShift);
    fields.Add("maxInstances", &KVNAudioHook::maxInstances);
    fields.Add("keepInMemory", &KVNAudioHook::keepInMemory);
}

KVNAudioRequestPtr KVNAudioHook::Play(KVNPlaySettings settings)
{
    const Ref<KVNAudioManager> manager = KVNAudioManager::instance();
    return manager ? manager->PlayAudioHook(shared_from_this(), std::move(settings)) : PlayNothing(settings);
}

void KVNAudioHook::Preload(bool loadEvenWhenOff)
{
    if (const Ref<KVNAudioManager> manager = KVNAudioManager::instance())
        manager->PreloadAudioHook(shared_from_this(), loadEvenWhenOff);
}

float KVNAudioHook::clipLength()
{
    return OpenClip() ? clip->length() : 0;
}

const AudioClipPtr& KVNAudioHook::OpenClip()
{
    // Once a failure has set isBroken, later calls return null without trying the file again.
    if (!clip && !isBroken)
        isBroken = !Guarded("Loading a sound", [&] { clip = AudioClip::Load(path); });
    return clip;
}

const AudioClipPtr& KVNAudioHook::LoadClip()
{
    if (OpenClip() && !clip->isLoaded())
        isBroken = !Guarded("Loading a sound", [&] { clip->LoadData(); });
    // Data that cannot be loaded also drops the opened clip, so from then on OpenClip gives null
    // and the manager refuses the hook.
    if (isBroken)
        clip = nullptr;
    return clip;
}

void KVNAudioHook::UnloadClip()
{
    // The clip object stays, so LoadClip can load the data again without opening the file anew.
    if (clip)
        clip->UnloadData();
}

KVNAudioRequestPtr KVNAudioHookSet::Play(KVNPlaySettings settings)
{
    const Ref<KVNAudioManager> manager = KVNAudioManager::instance();
    return manager ? manager->PlayAudioHookSet(*this, std::move(settings)) : PlayNothing(settings);
}

KVNAudioRequestPtr KVNAudioHookSet::PlayNextRandom(KVNPlaySettings settings, bool reshuffles)
{
    const Ref<KVNAudioManager> manager = KVNAudioManager::instance();
    return manager ? manager->PlayNextRandomAudioHook(*this, std::move(settings), reshuffles) : PlayNothing(settings);
}

void KVNAudioHookSet::PreloadAll(bool loadEvenWhenOff) const
{
    for (const KVNAudioHookPtr& hook : audioHooks)
        hook->Preload(loadEvenWhenOff);
}

KVNAudioHookPtr KVNAudioHookSet::SelectNextElement()
{
    using enum KVNDeckOrder;
    // A later change of playMode counts only after ResetPlaySequence, since the deck is kept until
    // then.
    if (!deck && playMode == KVNAudioHookSetPlayMode::Sequence)
        deck.emplace(audioHooks, AsGiven);
    else if (!deck)
        deck.emplace(audioHooks, playMode == KVNAudioHookSetPlayMode::Random ? ShuffledOnce : ShuffledEveryRound);
    return deck->GetNext();
}
