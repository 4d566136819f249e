#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/collections/KVNShuffle.h"
#include "engine/data/DataObject.h"
#include "engine/sound/AudioClip.h"

class KVNAudioRequest;
using KVNAudioRequestPtr = std::shared_ptr<KVNAudioRequest>;

struct KVNPlaySettings
{
    float delay = 0;
    /// Or `KVNAudioRequest::INFINITE_LOOP`.
    int timesToPlay = 1;
    /// When it is through; at once when it is refused.
    std::function<void()> onPlayed;
};

/// A sound file, and how it is played. Data may hold sounds of its own; the usual ones stand in `sounds.json`.
class KVNAudioHook : public DataObject, public std::enable_shared_from_this<KVNAudioHook>
{
public:
    KVNAudioHook() = default;
    /// Below the assets folder. It is not opened before it is needed.
    explicit KVNAudioHook(std::string path, bool keepInMemory = false)
        : keepInMemory(keepInMemory), path(std::move(path))
    {
    }
    static void DeclareFields(FieldList& fields);
    /// A volume of 0 in a file means that none was chosen.
    void DoLoad() override { volume = volume == 0 ? 1 : volume; }

    float volume = 1;
    /// Added to a pitch of 1.
    float pitchShift = 0;
    /// How often it may sound at once; 0 is no limit.
    int maxInstances = 0;
    bool keepInMemory = false;

    /// Through the audio manager. Null when it is refused, or when there is no manager.
    KVNAudioRequestPtr Play(KVNPlaySettings settings = {});
    /// So that it plays without delay. Not while sounds are off, unless that is asked for.
    void Preload(bool loadEvenWhenOff = false);
    /// In seconds; 0 when the file is no sound.
    float clipLength();

    /// Known, but perhaps not loaded. Null, which is logged once, when the file is no sound.
    const AudioClipPtr& OpenClip();

    /// Ready to play; null likewise.
    const AudioClipPtr& LoadClip();
    bool IsClipLoaded() const { return clip && clip->isLoaded(); }
    void UnloadClip();

private:
    std::string path;
    AudioClipPtr clip;
    bool isBroken = false;
};

using KVNAudioHookPtr = std::shared_ptr<KVNAudioHook>;

enum class KVNAudioHookSetPlayMode
{
    /// One shuffled order, again and again.
    Random,
    /// Shuffled anew for every round, and never the same twice running.
    RandomNoRepeat,
    Sequence
};

constexpr auto NamesOf(KVNAudioHookSetPlayMode)
{
    using enum KVNAudioHookSetPlayMode;
    return std::to_array<EnumName<KVNAudioHookSetPlayMode>>(
        {{Random, "Random"}, {RandomNoRepeat, "RandomNoRepeat"}, {Sequence, "Sequence"}});
}

/// The variations of one sound, which take turns.
class KVNAudioHookSet
{
public:
    std::vector<KVNAudioHookPtr> audioHooks;
    KVNAudioHookSetPlayMode playMode = KVNAudioHookSetPlayMode::RandomNoRepeat;
    /// Of all variations together; 0 is no limit.
    int maxInstances = 0;
    /// Seconds. What is asked for sooner waits.
    float minDelayBetweenInstances = 0;

    /// The next variation, like `KVNAudioHook::Play`.
    KVNAudioRequestPtr Play(KVNPlaySettings settings = {});
    /// Null when there is none.
    KVNAudioHookPtr SelectNextElement();
    void ResetPlaySequence() { deck.reset(); }

    /// As if these were sounds without a set: neither its mode nor its limits count. The order is drawn anew for every
    /// round, or else only once.
    KVNAudioRequestPtr PlayNextRandom(KVNPlaySettings settings = {}, bool reshuffles = true);
    void PreloadAll(bool loadEvenWhenOff = false) const;

private:
    friend class KVNAudioManager;

    std::optional<KVNShuffledDeck<KVNAudioHookPtr>> deck, bag;
};
