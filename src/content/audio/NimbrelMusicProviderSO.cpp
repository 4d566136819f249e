/*
 * Alternates between phrases and bridges, starting with a phrase, and loads each drawn track as it
 * is asked for. Clips are remembered only weakly, so that unloading reaches those still held
 * elsewhere without keeping any alive.
 */
#include "content/audio/NimbrelMusicProviderSO.h"

#include "core/flow/KVNLogger.h"
#include "engine/basics/Guard.h"

REGISTER_DATA(NimbrelMusicProviderSO);

NimbrelMusicProviderSO::NimbrelMusicProviderSO()
    : NimbrelMusicProviderSO(VYKAudioHooks::instance().phrases, VYKAudioHooks::instance().bridges)
{
}

NimbrelMusicProviderSO::NimbrelMusicProviderSO(std::vector<MusicTrack> phrases, std::vector<MusicTrack> bridges)
    : phrases{{std::move(phrases)}}, bridges{{std::move(bridges)}}
{
    // `this->` is needed: the parameters have the same names and have been moved from.
    if (this->phrases.tracks.list.empty() || this->bridges.tracks.list.empty())
        KVNLogger::LogError(
            "NimbrelMusicProviderSO: one or more of clips/volumes/weights for bridges and/or phrases is missing!");
}

NimbrelMusicProviderSO::Song NimbrelMusicProviderSO::GetNextSong()
{
    Kind& kind = isNextTrackBridge ? bridges : phrases;
    isNextTrackBridge = !isNextTrackBridge;
    // A lone track may repeat, since leaving it out would leave nothing to draw.
    const bool hasChoice = kind.last && kind.tracks.list.size() > 1;
    kind.last = hasChoice ? kind.tracks.GetRandomItem({*kind.last}) : kind.tracks.GetRandomItem();

    Song song;
    // If loading throws, the song keeps its null clip, which means there is nothing to play.
    if (kind.last)
        Guarded("Loading music", [&] { song = {AudioClip::Load(kind.last->path), kind.last->volume}; });
    // Keeps the list from growing with every song. Null clips count as expired and go too.
    std::erase_if(clips, [](const auto& clip) { return clip.expired(); });
    clips.push_back(song.clip);
    return song;
}

void NimbrelMusicProviderSO::UnloadAllMusicClips()
{
    for (const auto& clip : clips)
        if (const AudioClipPtr held = clip.lock())
            held->UnloadData();
}
