#include "content/audio/NimbrelMusicProviderSO.h"

#include "engine/basics/Guard.h"

NimbrelMusicProviderSO::Song NimbrelMusicProviderSO::GetNextSong()
{
    Kind& kind = isNextTrackBridge ? bridges : phrases;
    isNextTrackBridge = !isNextTrackBridge;
    const bool hasChoice = kind.last && kind.tracks.list.size() > 1;
    kind.last = hasChoice ? kind.tracks.GetRandomItem({*kind.last}) : kind.tracks.GetRandomItem();

    Song song;
    if (kind.last)
        Guarded("Loading music", [&] { song = {AudioClip::Load(kind.last->path), kind.last->volume}; });
    return song;
}
