#pragma once

#include <memory>

#include "content/audio/KVNMusicProviderBaseSO.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "engine/sound/AudioSource.h"

/// Plays its provider's songs one after the other, joined to the sample, and fades them in and out.
///
/// A fade always sets out from the loudness of that moment, so whatever is asked for in whatever order, nothing jumps.
class KVNMusicManager : public KVNSingletonManagerBehaviour<KVNMusicManager>
{
public:
    enum class MusicState
    {
        Stopped,
        FadingIn,
        Playing,
        FadingOut,
        Paused,
        Previewing
    };

    static void DeclareFields(FieldList& fields);

    /// Must be there by the first update.
    std::shared_ptr<KVNMusicProviderBaseSO> musicProvider;
    /// Goes on after the provider's last song.
    bool loop = true;
    /// For how many seconds two songs overlap.
    float crossFadeTime = 0;

    void PlayMusic(bool fadeIn, bool fromBeginning);
    void PauseMusic(bool fadeOut);
    /// The song will begin anew.
    void StopMusic(bool fadeOut);
    /// Lets silent music be heard for a moment.
    void PreviewMusic(int seconds);

    /// Of all songs.
    float musicVolume() const { return _musicVolume; }
    void SetMusicVolume(float volume);

    MusicState currentState() const { return _currentState; }
    bool isPlaying() const;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    /// One of the two players, with the volume that the provider gave its song.
    struct Deck
    {
        Ref<AudioSource> source;
        float songVolume = 1;
    };

    void Load(Deck& deck);
    void Resume();
    void FadeTo(float target, float seconds);
    void FallSilent(MusicState silentState, bool fadeOut);
    void AdvanceFade(float seconds);
    void AdvancePreview(float seconds);
    void ComeToRest();
    void LetGoOfFinishedSong();
    void ScheduleNextSongWhenDue();
    void StopAfterLastSong();
    void ApplyVolumes();

    float _musicVolume = 1;
    float fadeTime = 0.5f, previewFadeTime = 0.25f;

    MusicState _currentState = MusicState::Stopped;
    /// `Paused` or `Stopped`: where a fade to silence, or a preview, ends.
    MusicState restingState = MusicState::Stopped;
    Deck current, next;
    bool isNextScheduled = false;

    // The fade: from 0, silent, to 1.
    float level = 0, targetLevel = 0, fadeSecondsLeft = 0;
    float previewSecondsLeft = 0;
};
