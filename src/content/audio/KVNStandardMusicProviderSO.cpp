/*
 * Hands out the songs of a fixed list, in order or from a shuffled deck, and counts them to know
 * when a round is over.
 */
#include "content/audio/KVNStandardMusicProviderSO.h"

REGISTER_DATA(KVNStandardMusicProviderSO);

void KVNStandardMusicProviderSO::DeclareFields(FieldList& fields)
{
    KVNMusicProviderBaseSO::DeclareFields(fields);
    fields.Add("songOrder", &KVNStandardMusicProviderSO::songOrder);
    fields.Add("songs", &KVNStandardMusicProviderSO::songs);
}

KVNStandardMusicProviderSO::Song KVNStandardMusicProviderSO::GetNextSong()
{
    if (songs.empty())
        return {};
    // With 3 songs, the fourth call finds the count at 3 and sets it to 0, which keeps the index
    // inside the list.
    if (NoSongsLeftBeforeLooping())
        songsPlayedInCurrentLoop = 0;
    const std::size_t index = songsPlayedInCurrentLoop++;
    if (songOrder == SongShuffleOrder::Sequential)
        return {songs[index]};
    if (!deck)
        deck.emplace(songs);
    return {deck->GetNext()};
}

void KVNStandardMusicProviderSO::UnloadAllMusicClips()
{
    for (const AudioClipPtr& song : songs)
        song->UnloadData();
}
