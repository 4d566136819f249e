/*
 * Plays songs from the provider one after another on two audio sources, where the next song is
 * scheduled on the audio clock and overlaps the current one by crossFadeTime. When the current
 * song ends, the two decks swap roles. Apart from that, one master level fades between 0 and 1 for
 * starting, pausing, stopping and previewing. A fade that reaches 0 ends in ComeToRest, which
 * enters whatever restingState was set beforehand, so callers choose that state before they start
 * the fade. While stopped or paused, the update does nothing.
 */
#include "content/audio/KVNMusicManager.h"

#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNMusicManager);

using enum KVNMusicManager::MusicState;

namespace
{
/// So many seconds before it is due, the next song is handed to the audio clock: longer than any frame takes.
constexpr double SCHEDULE_AHEAD = 1;
}  // namespace

void KVNMusicManager::DeclareFields(FieldList& fields)
{
    fields.Add("musicProvider", &KVNMusicManager::musicProvider);
    fields.Add("loop", &KVNMusicManager::loop);
    fields.Add("crossFadeTime", &KVNMusicManager::crossFadeTime);
    fields.Add("musicVolume", &KVNMusicManager::_musicVolume);
    fields.Add("fadeTime", &KVNMusicManager::fadeTime);
    fields.Add("previewFadeTime", &KVNMusicManager::previewFadeTime);
}

void KVNMusicManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    SceneObject& players = object().AddChild("music");
    current.source = &players.AddComponent<AudioSource>();
    next.source = &players.AddComponent<AudioSource>();
}

void KVNMusicManager::DoFirstUpdate()
{
    if (!musicProvider)
        return KVNLogger::LogError("KVNMusicManager: No music provider set. You must set a music provider!");
    Load(current);
}

void KVNMusicManager::Load(Deck& deck)
{
    const KVNMusicProviderBaseSO::Song song = musicProvider->GetNextSong();
    deck.source->SetClip(song.clip);
    deck.songVolume = song.volume;
}

void KVNMusicManager::SetMusicVolume(float volume)
{
    _musicVolume = volume;
    ApplyVolumes();
}

bool KVNMusicManager::isPlaying() const
{
    // A fade-out does not count as playing, so a preview may begin during one.
    return _currentState == FadingIn || _currentState == Playing || _currentState == Previewing;
}

void KVNMusicManager::PlayMusic(bool fadeIn, bool fromBeginning)
{
    if (!musicProvider || _currentState == Playing)
        return;
    if (fromBeginning)
    {
        // Both sources are brought to a full stop first, so that Resume starts the current song
        // from its beginning.
        restingState = Stopped;
        ComeToRest();
    }
    Resume();
    // Set before FadeTo, because a fade of 0 seconds is through within that call and moves
    // FadingIn on to Playing.
    _currentState = FadingIn;
    FadeTo(1, fadeIn ? fadeTime : 0);
}

void KVNMusicManager::PauseMusic(bool fadeOut)
{
    if (_currentState != Stopped && _currentState != Paused)
        FallSilent(Paused, fadeOut);
}

void KVNMusicManager::StopMusic(bool fadeOut)
{
    if (_currentState == Stopped)
        return;
    // Set even during a fade-out, so a pause that is still fading ends as a stop.
    restingState = Stopped;
    if (_currentState == Paused)
        ComeToRest();
    else
        FallSilent(Stopped, fadeOut);
}

void KVNMusicManager::PreviewMusic(int seconds)
{
    if (isPlaying())
        return KVNLogger::LogError("Cannot preview music unless music has been stopped or paused");
    if (!musicProvider)
        return;
    restingState = _currentState == Stopped ? Stopped : Paused;
    Resume();
    _currentState = Previewing;
    // The fade-in is added on top: with a previewFadeTime of 1 and 10 seconds asked for, the
    // fade-out begins after 11.
    previewSecondsLeft = previewFadeTime + static_cast<float>(seconds);
    FadeTo(1, previewFadeTime);
}

void KVNMusicManager::Resume()
{
    // In the other states, even while fading out, the sources are still running and only the level
    // has to turn round.
    if (_currentState != Stopped && _currentState != Paused)
        return;
    ApplyVolumes();
    current.source->Play();
    next.source->Unpause();
}

/// A fade to silence that is under way already keeps its pace, and a stop stays a stop.
void KVNMusicManager::FallSilent(MusicState silentState, bool fadeOut)
{
    // During a fade-out, only a call without fading gets past this: it cuts the rest of the fade
    // short and keeps the restingState already chosen.
    if (_currentState != FadingOut)
        restingState = silentState;
    else if (fadeOut)
        return;
    _currentState = FadingOut;
    FadeTo(0, fadeOut ? fadeTime : 0);
}

void KVNMusicManager::FadeTo(float target, float seconds)
{
    targetLevel = target;
    fadeSecondsLeft = seconds;
    // Completes a fade of 0 seconds at once instead of in the next frame.
    AdvanceFade(0);
}

void KVNMusicManager::DoUpdate(KVNTimeVals timeVals)
{
    if (_currentState == Stopped || _currentState == Paused)
        return;
    // Has to come before scheduling, which measures how much is left of the current song.
    LetGoOfFinishedSong();
    ScheduleNextSongWhenDue();
    AdvancePreview(timeVals.deltaRealTime);
    AdvanceFade(timeVals.deltaRealTime);
}

void KVNMusicManager::LetGoOfFinishedSong()
{
    if (!isNextScheduled || current.source->isPlaying())
        return;
    std::swap(current, next);
    // The missing clip tells ScheduleNextSongWhenDue to ask the provider for another song.
    next.source->SetClip(nullptr);
    isNextScheduled = false;
}

void KVNMusicManager::ScheduleNextSongWhenDue()
{
    const AudioSource& playing = *current.source;
    const std::int64_t samplesLeft = playing.isPlaying() ? playing.clip()->samples() - playing.samplePosition() : 0;
    // With a crossFadeTime of 3 and 5 seconds left this is 2, which is too early; with 3.5 left it
    // is 0.5, and the next song is set to start half a second from now. Once the current song is
    // over it is not above 0, and the next one starts at once.
    const double delay = static_cast<double>(samplesLeft) / AudioClip::RATE - crossFadeTime;
    if (isNextScheduled || delay >= SCHEDULE_AHEAD)
        return;
    // A song that was loaded but stopped before it began still has its clip, and is scheduled
    // again without taking another from the provider.
    if (!next.source->clip())
    {
        if (!loop && musicProvider->NoSongsLeftBeforeLooping())
            return StopAfterLastSong();
        Load(next);
    }
    // Sets the volume of the newly loaded song before its first sample sounds.
    ApplyVolumes();
    next.source->PlayAt(Engine::instance().mixer().time() + std::max(delay, 0.0));
    isNextScheduled = true;
}

void KVNMusicManager::StopAfterLastSong()
{
    // Nothing is scheduled at this point, so the update comes back here each frame until the last
    // song has played out.
    if (current.source->isPlaying())
        return;
    StopMusic(/*fadeOut*/ false);
    Load(current);
}

void KVNMusicManager::AdvancePreview(float seconds)
{
    // A target of 0 means that the closing fade has begun. Starting it again each frame would
    // reset its time, and it would never end.
    if (_currentState != Previewing || targetLevel == 0)
        return;
    previewSecondsLeft -= seconds;
    if (previewSecondsLeft <= 0)
        FadeTo(0, previewFadeTime);
}

void KVNMusicManager::AdvanceFade(float seconds)
{
    const bool isThrough = seconds >= fadeSecondsLeft;
    // Going by the time that is left keeps the fade even: from 0 to 1 in 2 seconds, steps of 0.5
    // give 0.25, then 0.25 + 0.75 / 3 = 0.5. The division is reached only while fadeSecondsLeft is
    // above 0.
    level = isThrough ? targetLevel : std::lerp(level, targetLevel, seconds / fadeSecondsLeft);
    fadeSecondsLeft = std::max(fadeSecondsLeft - seconds, 0.0f);
    ApplyVolumes();
    if (isThrough && targetLevel == 0)
        ComeToRest();
    else if (isThrough && _currentState == FadingIn)
        _currentState = Playing;
}

void KVNMusicManager::ComeToRest()
{
    // When paused, a current song that is merely held must not be taken for a finished one and
    // swapped away.
    if (_currentState != Paused)
        LetGoOfFinishedSong();
    _currentState = restingState;
    level = 0;
    if (_currentState == Paused)
        current.source->Pause();
    else
        current.source->Stop();

    // The audio clock runs on meanwhile, so a song that has not begun is scheduled anew afterwards.
    isNextScheduled = isNextScheduled && _currentState == Paused && next.source->samplePosition() > 0;
    // A next song that was already sounding in the crossfade is held with the current one;
    // otherwise it is stopped but keeps its clip.
    if (isNextScheduled)
        next.source->Pause();
    else
        next.source->Stop();

    if (_currentState == Stopped)
        musicProvider->UnloadAllMusicClips();
}

void KVNMusicManager::ApplyVolumes()
{
    // The shares follow the next song's own position: 1 second into a crossfade of 4 it has 0.25
    // and the current song 0.75. Without a crossfade both have their full volume.
    const float nextShare = crossFadeTime > 0 ? std::min(next.source->position() / crossFadeTime, 1.0f) : 1;
    const float currentShare = crossFadeTime > 0 ? 1 - nextShare : 1;
    current.source->SetVolume(_musicVolume * level * current.songVolume * currentShare);
    next.source->SetVolume(_musicVolume * level * next.songVolume * nextShare);
}
