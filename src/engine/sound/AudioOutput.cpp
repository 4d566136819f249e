#include "engine/sound/AudioOutput.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "engine/basics/Console.h"

AudioOutput::AudioOutput(Mixer& mixer) : mixer(mixer)
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        Console::Info("There is no sound: " + std::string(SDL_GetError()));
    else
        Open();
}

AudioOutput::~AudioOutput()
{
    Close();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioOutput::Open()
{
    if (SDL_GetNumAudioDevices(/*iscapture*/ 0) == 0)
        return;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;  // a tap waits 12 ms at most
    wanted.callback = Fill;
    wanted.userdata = &mixer;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        Console::Info("There is no sound: " + std::string(SDL_GetError()));
}

void AudioOutput::Close()
{
    if (device)
        SDL_CloseAudioDevice(std::exchange(device, 0));
}

void AudioOutput::Fill(void* mixer, std::uint8_t* bytes, int size)
{
    static_cast<Mixer*>(mixer)->Pull(reinterpret_cast<float*>(bytes), size / static_cast<int>(2 * sizeof(float)));
}

void AudioOutput::SetPaused(bool isPaused)
{
    if (device)
        SDL_PauseAudioDevice(device, isPaused);
}

void AudioOutput::HandleEvent(const SDL_AudioDeviceEvent& event)
{
    if (event.iscapture)
        return;
    if (event.type == SDL_AUDIODEVICEREMOVED && event.which == device)
    {
        Close();
        Open();  // there may be another one
    }
    else if (event.type == SDL_AUDIODEVICEADDED && !device)
        Open();
}

void AudioOutput::Update(double seconds)
{
    if (!device)
        mixer.Pull(nullptr, std::llround(std::min(seconds, 1.0) * AudioClip::RATE));
}
