#pragma once

#include "engine/sound/AudioClip.h"

/// Chooses the songs that the music manager plays.
class KVNMusicProviderBaseSO
{
public:
    struct Song
    {
        /// Null when there is nothing to play.
        AudioClipPtr clip;
        float volume = 1;
    };

    virtual ~KVNMusicProviderBaseSO() = default;

    virtual Song GetNextSong() = 0;
};
