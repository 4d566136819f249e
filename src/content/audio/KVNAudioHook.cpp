#include "content/audio/KVNAudioHook.h"

#include "engine/basics/Guard.h"

const AudioClipPtr& KVNAudioHook::LoadClip()
{
    if (isBroken || IsClipLoaded())
        return clip;
    isBroken = !Guarded("Loading a sound",
        [&]
        {
            clip = AudioClip::Load(path);
            clip->LoadData();
        });
    if (isBroken)
        clip = nullptr;
    return clip;
}

void KVNAudioHook::UnloadClip()
{
    if (clip)
        clip->UnloadData();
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
