/*
 * Turns the calls made on a component into a Voice that the mixer plays. Start builds a voice from
 * the clip's data and adds it to the mixer; from then on both hold it, and the setters reach it
 * through ChangeVoice, under the mixer's lock. Stop only marks the voice and lets go of it, so the
 * mixer can fade it out while a new one already sounds.
 */
#include "engine/sound/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(AudioSource);

void AudioSource::DeclareFields(FieldList& fields)
{
    fields.Add("clip", &AudioSource::_clip);
    fields.Add("volume", &AudioSource::_volume);
    fields.Add("pitch", &AudioSource::_pitch);
    fields.Add("loop", &AudioSource::_isLooping);
}

template <class Change>
void AudioSource::ChangeVoice(Change change)
{
    if (!voice)
        return;
    const auto lock = Engine::instance().mixer().Lock();
    change(*voice);
}

void AudioSource::SetClip(AudioClipPtr clip)
{
    if (_clip == clip)
        return;
    Stop();
    _clip = std::move(clip);
}

void AudioSource::SetVolume(float volume)
{
    _volume = std::clamp(volume, 0.0f, 1.0f);
    ChangeVoice([&](Voice& playing) { playing.volume = _volume; });
}

void AudioSource::SetPitch(float pitch)
{
    // Standing still it would never end.
    _pitch = std::clamp(pitch, 0.01f, 4.0f);
    ChangeVoice([&](Voice& playing) { playing.pitch = _pitch; });
}

void AudioSource::SetLooping(bool looping)
{
    _isLooping = looping;
    ChangeVoice([&](Voice& playing) { playing.isLooping = _isLooping; });
}

void AudioSource::Play()
{
    // A paused voice goes on where it stood; anything else begins a new one.
    if (voice && voice->isPaused)
        Unpause();
    else
        Start(0);
}

void AudioSource::PlayAt(double time, int passes)
{
    // 1.5 seconds become sample 66150 of the mixer's clock.
    Start(std::llround(time * AudioClip::RATE), passes);
}

void AudioSource::Start(std::int64_t startTime, int passes)
{
    // Taken before Stop, which sets it back to 0. So a position chosen in advance counts for one
    // start.
    const std::int64_t start = std::exchange(nextPosition, 0);
    Stop();
    if (!_clip || !isRunning())
        return;
    _clip->LoadData();
    voice = std::make_shared<Voice>(_clip->data(), start, _volume);
    voice->pitch = _pitch;
    voice->isLooping = _isLooping;
    voice->passes = std::max(passes, 1);
    voice->startTime = startTime;
    Engine::instance().mixer().Add(voice);
}

void AudioSource::Stop()
{
    ChangeVoice([](Voice& playing) { playing.isStopped = true; });
    voice = nullptr;
    nextPosition = 0;
}

void AudioSource::Pause()
{
    ChangeVoice([](Voice& playing) { playing.isPaused = true; });
}

void AudioSource::Unpause()
{
    ChangeVoice([](Voice& playing) { playing.isPaused = false; });
}

bool AudioSource::isPlaying() const
{
    return voice && !voice->isShownOver() && !voice->isPaused;
}

std::int64_t AudioSource::samplePosition() const
{
    return voice && !voice->isShownOver() ? voice->shownPosition() : nextPosition;
}

void AudioSource::SetSamplePosition(std::int64_t position)
{
    nextPosition = std::clamp<std::int64_t>(position, 0, _clip ? _clip->samples() : 0);
    if (!voice || voice->isShownOver())
        return;
    // A voice can't jump, so a new one starts at nextPosition while the old one fades. The flag is
    // read first, as Start replaces the voice.
    const bool wasPaused = voice->isPaused;
    Start(voice->startTime);
    if (wasPaused)
        Pause();
}
