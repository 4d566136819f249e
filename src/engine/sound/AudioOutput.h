#pragma once

#include <cstdint>

#include <SDL.h>

#include "engine/sound/Mixer.h"

/// Lets the player hear the mixer. Devices may come and go; while there is none, time goes on in silence.
class AudioOutput
{
public:
    explicit AudioOutput(Mixer& mixer);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;

    /// Silent from the next moment on, and the mixer's clock stands still.
    void SetPaused(bool isPaused);
    void HandleEvent(const SDL_AudioDeviceEvent& event);
    /// Once a frame, with its real seconds.
    void Update(double seconds);

private:
    void Open();
    void Close();
    static void Fill(void* mixer, std::uint8_t* bytes, int size);

    Mixer& mixer;
    SDL_AudioDeviceID device = 0;
};
