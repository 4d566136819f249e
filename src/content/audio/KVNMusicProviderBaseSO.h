#pragma once

#include "engine/data/DataObject.h"
#include "engine/sound/AudioClip.h"

/// Chooses the songs that the music manager plays.
class KVNMusicProviderBaseSO : public DataObject
{
public:
    struct Song
    {
        /// Null when there is nothing to play.
        AudioClipPtr clip;
        float volume = 1;
    };

    virtual Song GetNextSong() = 0;
    /// Whether the song that was chosen last is the last one of its list. The next one begins it anew.
    virtual bool NoSongsLeftBeforeLooping() const = 0;
    /// The music has ended, so that nobody needs what it sounds like for now.
    virtual void UnloadAllMusicClips() = 0;
};
