#pragma once

#include "content/audio/KVNMusicProviderBaseSO.h"
#include "content/audio/VYKAudioHooks.h"
#include "core/collections/KVNWeightedList.h"

/// A phrase, a bridge, a phrase and so on for ever, drawn by weight and never the last one of its kind again.
class NimbrelMusicProviderSO : public KVNMusicProviderBaseSO
{
public:
    using MusicTrack = VYKAudioHooks::Track;

    /// The game's own music.
    NimbrelMusicProviderSO();
    NimbrelMusicProviderSO(std::vector<MusicTrack> phrases, std::vector<MusicTrack> bridges);

    Song GetNextSong() override;
    bool NoSongsLeftBeforeLooping() const override { return false; }
    void UnloadAllMusicClips() override;

private:
    struct Kind
    {
        KVNWeightedList<MusicTrack> tracks;
        std::optional<MusicTrack> last;
    };

    Kind phrases, bridges;
    bool isNextTrackBridge = false;
    /// Those that somebody still holds may still be loaded.
    std::vector<std::weak_ptr<AudioClip>> clips;
};
