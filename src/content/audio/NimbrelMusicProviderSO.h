#pragma once

#include "content/audio/KVNMusicProviderBaseSO.h"
#include "content/audio/VYKAudioHooks.h"
#include "core/collections/KVNWeightedList.h"

/// A phrase, a bridge, a phrase and so on for ever, drawn by weight and never the last one of its kind again.
class NimbrelMusicProviderSO : public KVNMusicProviderBaseSO
{
public:
    using MusicTrack = VYKAudioHooks::Track;

    NimbrelMusicProviderSO(std::vector<MusicTrack> phrases, std::vector<MusicTrack> bridges)
        : phrases{{std::move(phrases)}}, bridges{{std::move(bridges)}}
    {
    }

    Song GetNextSong() override;

private:
    struct Kind
    {
        KVNWeightedList<MusicTrack> tracks;
        std::optional<MusicTrack> last;
    };

    Kind phrases, bridges;
    bool isNextTrackBridge = false;
};
