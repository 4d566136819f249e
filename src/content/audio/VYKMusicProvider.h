#pragma once

#include "content/audio/KVNAudioHook.h"
#include "content/audio/KVNMusicProviderBaseSO.h"
#include "core/collections/KVNWeightedList.h"

struct VYKWeightedAudioHook
{
    static void DeclareFields(FieldList& fields);
    bool operator==(const VYKWeightedAudioHook&) const = default;

    KVNAudioHookPtr audioHook = std::make_shared<KVNAudioHook>();
    int weight = 1;
};

using VYKWeightedAudioHookList = KVNWeightedList<VYKWeightedAudioHook>;

/// Phrases and bridges take turns, drawn by weight and never the same one of its kind twice running. Either kind does
/// alone.
class VYKMusicProvider : public KVNMusicProviderBaseSO
{
public:
    static void DeclareFields(FieldList& fields);

    std::vector<VYKWeightedAudioHook> bridgeList, phraseList;

    Song GetNextSong() override;
    bool NoSongsLeftBeforeLooping() const override { return false; }
    void UnloadAllMusicClips() override;

private:
    using Hook = std::optional<VYKWeightedAudioHook>;

    static Hook Draw(const std::vector<VYKWeightedAudioHook>& list, Hook& last);

    bool isCurrentTrackBridge = true;
    Hook lastBridge, lastPhrase;
};
