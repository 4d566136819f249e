#pragma once

#include <memory>

#include "engine/scene/ComponentClass.h"
#include "engine/sound/AudioClip.h"

class Mixer;
class Voice;

/// Plays one sound at a time. Destroying or disabling it ends the sound.
class AudioSource : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    const AudioClipPtr& clip() const { return _clip; }
    /// Ends what plays.
    void SetClip(AudioClipPtr clip);
    float volume() const { return _volume; }
    void SetVolume(float volume);
    /// 2 is an octave higher and twice as fast.
    float pitch() const { return _pitch; }
    void SetPitch(float pitch);
    bool isLooping() const { return _isLooping; }
    /// Off in the middle of a pass, that pass is the last.
    void SetLooping(bool looping);

    /// From the position; from the start when it plays already. Loads the clip when needed.
    void Play();
    /// The same at a time of the audio clock, exact to the sample, and so many times in a row.
    void PlayAt(double time, int passes = 1);
    void Stop();
    void Pause();
    void Unpause();
    /// From the moment it was told to play, even if its time is yet to come, and until it is through, stopped or
    /// paused.
    bool isPlaying() const;

    /// In the clip.
    std::int64_t samplePosition() const;
    void SetSamplePosition(std::int64_t position);
    float position() const { return static_cast<float>(samplePosition()) / AudioClip::RATE; }
    void SetPosition(float seconds) { SetSamplePosition(static_cast<std::int64_t>(seconds * AudioClip::RATE)); }

    void DoDisable() override { Stop(); }

private:
    void Start(std::int64_t startTime, int passes = 1);
    template <class Change>
    void ChangeVoice(Change change);

    AudioClipPtr _clip;
    float _volume = 1, _pitch = 1;
    bool _isLooping = false;
    std::int64_t nextPosition = 0;
    std::shared_ptr<Voice> voice;
};
