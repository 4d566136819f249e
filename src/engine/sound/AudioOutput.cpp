#include "engine/sound/AudioOutput.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <string>
#include <utility>

#include "engine/basics/Console.h"

namespace
{
constexpr double SECONDS_BETWEEN_TRIES = 3;
/// Without a request for samples. Later the device counts as none, or all that it misses would be heard at once.
constexpr double LONGEST_REST = 0.5;
constexpr std::chrono::seconds LONGEST_END(2);
}  // namespace

AudioOutput::AudioOutput(Mixer& mixer) : mixer(mixer)
{
    worker.Do([this] { OpenOrClose(); });
}

AudioOutput::~AudioOutput()
{
    mixer.output = Mixer::Output::Paused;
    SetPaused(true);
    worker.Do(SDL_AudioQuit);
    // All is saved by now. A device that hangs can't be stopped, and nobody could start the game again beside it.
    if (!worker.FinishWithin(LONGEST_END))
        std::_Exit(EXIT_SUCCESS);
}

void AudioOutput::SetPaused(bool newPaused)
{
    if (isPaused.exchange(newPaused) != newPaused)
        worker.Do([this] { OpenOrClose(); });
}

void AudioOutput::HandleEvent(const SDL_AudioDeviceEvent& event)
{
    if (event.type != SDL_AUDIODEVICEREMOVED || event.iscapture || event.which != device)
        return;
    worker.Do(
        [this]
        {
            SDL_CloseAudioDevice(device.exchange(0));
            OpenOrClose();  // there may be another one
        });
}

void AudioOutput::Update(double seconds)
{
    const bool isOpen = device;
    secondsUnasked = wasAsked.exchange(false) || !isOpen ? 0 : secondsUnasked + seconds;
    if (isOpen && secondsUnasked < LONGEST_REST)
        return;
    mixer.Pull(nullptr, std::llround(std::min(seconds, 1.0) * AudioClip::RATE));
    if (isOpen)
        return;
    secondsSinceTry += seconds;
    if (secondsSinceTry < SECONDS_BETWEEN_TRIES)
        return;
    secondsSinceTry = 0;
    worker.Do([this] { OpenOrClose(); });
}

/// The player may have left and come back several times by now; only the last counts.
void AudioOutput::OpenOrClose()
{
    if (isPaused && device)
        Close();
    else if (!isPaused && !device)
        Open();
}

void AudioOutput::Open()
{
    // Once one has played, always the same driver: another one might take the sound card away from a server that is
    // about to restart.
    const bool hasDriver = SDL_GetCurrentAudioDriver() || SDL_AudioInit(driver) == 0;
    const bool knowsDevices = hasDriver && SDL_GetNumAudioDevices(/*iscapture*/ 0) > 0;
    // After such a restart it may know of no device and still open one.
    if (hasDriver && !knowsDevices && !driver)
        return;

    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;  // a tap waits 12 ms at most
    wanted.callback = Fill;
    wanted.userdata = this;
    const SDL_AudioDeviceID opened = hasDriver ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
    if (!opened)
    {
        if (!std::exchange(isLossTold, true))
            Console::Info("There is no sound: " + std::string(SDL_GetError()));
        // A driver may never find a restarted server again, unless it begins anew, too. But some can't begin with a
        // server that has no device.
        if (knowsDevices)
            SDL_AudioQuit();
        return;
    }
    driver = SDL_GetCurrentAudioDriver();
    isLossTold = false;
    device = opened;  // at once: the server may end while we wait
    // A sound server may swallow the first samples of a stream. So it begins with silence, not with the mixer's fade.
    SDL_Delay(20);
    SDL_PauseAudioDevice(opened, 0);
}

void AudioOutput::Close()
{
    // It takes two or three buffers. A device that has stopped asking for samples isn't waited for.
    for (int wait = 0; wait < 10 && isPaused && !mixer.HasFaded(); ++wait)
        SDL_Delay(10);
    if (isPaused)
        SDL_CloseAudioDevice(device.exchange(0));
}

void AudioOutput::Fill(void* output, std::uint8_t* bytes, int size)
{
    auto& self = *static_cast<AudioOutput*>(output);
    self.wasAsked = true;
    self.mixer.Pull(reinterpret_cast<float*>(bytes), size / static_cast<int>(2 * sizeof(float)));
}
