#pragma once

#include <atomic>
#include <cstdint>

#include <SDL.h>

#include "engine/files/Worker.h"
#include "engine/sound/Mixer.h"

/// Lets the player hear the mixer. Devices may come, go and hang; while none plays, time goes on in silence.
///
/// A sound server may take its time, so whatever is asked of it is done by a worker, and no frame waits.
class AudioOutput
{
public:
    explicit AudioOutput(Mixer& mixer);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;

    /// Gives the device back once the mixer, which is to be paused as well, has faded. Even an open device that plays
    /// nothing would keep a laptop awake.
    void SetPaused(bool isPaused);
    void HandleEvent(const SDL_AudioDeviceEvent& event);
    /// Once a frame, with its real seconds.
    void Update(double seconds);

private:
    void OpenOrClose();
    void Open();
    void Close();
    static void Fill(void* output, std::uint8_t* bytes, int size);

    Mixer& mixer;
    std::atomic<bool> isPaused = false;
    std::atomic<SDL_AudioDeviceID> device = 0;
    /// The device has asked for samples since the last frame.
    std::atomic<bool> wasAsked = false;
    double secondsUnasked = 0;
    double secondsSinceTry = 0;

    // The worker's own.
    const char* driver = nullptr;
    bool isLossTold = false;
    Worker worker;  // last: it ends first
};
