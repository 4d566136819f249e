/*
 * Draws phrases and bridges in turn by weight, from lists set in the data, and opens the clip of
 * the drawn hook. Each kind remembers its last track, so that the next draw can leave it out.
 */
#include "content/audio/VYKMusicProvider.h"

REGISTER_DATA(VYKMusicProvider);

void VYKWeightedAudioHook::DeclareFields(FieldList& fields)
{
    fields.Add("audioHook", &VYKWeightedAudioHook::audioHook);
    fields.Add("weight", &VYKWeightedAudioHook::weight);
}

void VYKMusicProvider::DeclareFields(FieldList& fields)
{
    KVNMusicProviderBaseSO::DeclareFields(fields);
    fields.Add("bridgeList", &VYKMusicProvider::bridgeList);
    fields.Add("phraseList", &VYKMusicProvider::phraseList);
}

VYKMusicProvider::Song VYKMusicProvider::GetNextSong()
{
    const bool hasBoth = !bridgeList.empty() && !phraseList.empty();
    // The flag starts as true and is flipped first, so a phrase opens the music. With one list
    // empty, the other is used each time.
    isCurrentTrackBridge = hasBoth ? !isCurrentTrackBridge : phraseList.empty();
    const Hook track = isCurrentTrackBridge ? Draw(bridgeList, lastBridge) : Draw(phraseList, lastPhrase);
    return track && track->audioHook ? Song{track->audioHook->OpenClip(), track->audioHook->volume} : Song{};
}

VYKMusicProvider::Hook VYKMusicProvider::Draw(const std::vector<VYKWeightedAudioHook>& list, Hook& last)
{
    const VYKWeightedAudioHookList weighted{list};
    const Hook drawn = last ? weighted.GetRandomItem({*last}) : weighted.GetRandomItem();
    // The only track of a list is not remembered, or the next draw would have nothing left.
    last = list.size() > 1 ? drawn : std::nullopt;
    return drawn;
}

void VYKMusicProvider::UnloadAllMusicClips()
{
    for (const auto* list : {&bridgeList, &phraseList})
        for (const VYKWeightedAudioHook& track : *list)
            if (track.audioHook)
                track.audioHook->UnloadClip();
}
