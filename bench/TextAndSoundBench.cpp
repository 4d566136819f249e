// What texts and sounds cost the start and the frame.

#include <benchmark/benchmark.h>

#include "content/audio/VYKAudioHooks.h"
#include "content/texts/LocalizationLanguageAsset.h"
#include "engine/Engine.h"
#include "engine/sound/AudioSource.h"

namespace
{
// Only the load is timed. DoNotOptimize counts as a use of the result, so the compiler can't drop
// the call.
void ReadALanguage(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(LocalizationLanguageAsset::Load("RU"));
}
BENCHMARK(ReadALanguage)->Unit(benchmark::kMicrosecond);

void ReadTheListOfSounds(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(VYKAudioHooks());
}
BENCHMARK(ReadTheListOfSounds)->Unit(benchmark::kMicrosecond);

/// What a finger waits for when the sound has left memory.
void LoadAVoice(benchmark::State& state)
{
    // The hook is a temporary made in each round, so nothing that it holds itself is carried over
    // to the next.
    for (auto _ : state)
        benchmark::DoNotOptimize(KVNAudioHook("sound/voices/04_pickup_1.ogg").LoadClip());
}
BENCHMARK(LoadAVoice)->Unit(benchmark::kMicrosecond);

void MixASecondOfMusic(benchmark::State& state)
{
    Engine engine(std::make_unique<ManualClock>());
    AudioSource& source = engine.world().root().AddComponent<AudioSource>();
    source.SetClip(AudioClip::Load("sound/music/phrase_01.ogg"));
    // Without the loop the phrase could end after some rounds, and the rest would time silence.
    source.SetLooping(true);
    source.Play();
    // Two floats make a pair, one for each ear. A round pulls 100 pieces of RATE / 100 pairs,
    // which is RATE pairs.
    constexpr int PIECES = 100, PAIRS = AudioClip::RATE / PIECES;
    std::array<float, 2 * PAIRS> heard;
    for (auto _ : state)
        for (int piece = 0; piece < PIECES; ++piece)
            engine.mixer().Pull(heard.data(), PAIRS);
}
BENCHMARK(MixASecondOfMusic)->Unit(benchmark::kMicrosecond);
}  // namespace
