/*
 * A music provider over a fixed list, whose count of songs handed out marks the end of each round,
 * shuffled or not.
 */
#pragma once

#include <vector>

#include "content/audio/KVNMusicProviderBaseSO.h"
#include "core/collections/KVNShuffle.h"

enum class SongShuffleOrder
{
    Sequential,
    Shuffled
};

constexpr auto NamesOf(SongShuffleOrder)
{
    using enum SongShuffleOrder;
    return std::to_array<EnumName<SongShuffleOrder>>({{Sequential, "Sequential"}, {Shuffled, "Shuffled"}});
}

/// A plain list of songs.
class KVNStandardMusicProviderSO : public KVNMusicProviderBaseSO
{
public:
    static void DeclareFields(FieldList& fields);

    SongShuffleOrder songOrder = SongShuffleOrder::Sequential;
    std::vector<AudioClipPtr> songs;

    Song GetNextSong() override;
    // Also true for an empty list, as 0 >= 0.
    bool NoSongsLeftBeforeLooping() const override { return songsPlayedInCurrentLoop >= songs.size(); }
    void UnloadAllMusicClips() override;

private:
    // Goes back to 0 only when the next song is asked for, so a full round can still be seen until
    // then.
    std::size_t songsPlayedInCurrentLoop = 0;
    std::optional<KVNShuffledDeck<AudioClipPtr>> deck;
};
