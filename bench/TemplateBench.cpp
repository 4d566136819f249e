// What a screen costs: reading its files, and making it.

#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "gallery/GalleryAssets.h"

namespace
{
constexpr const char* SCREEN = "screens/widgets/phone_upright.xml";

void ReadScreen(benchmark::State& state)
{
    // The assets are set up outside the loop and stay for all iterations.
    const GalleryAssets assets;
    for (auto _ : state)
    {
        // Each pass reads with a new engine, and making that engine is part of the time.
        Engine engine(std::make_unique<ManualClock>());
        benchmark::DoNotOptimize(Template::Load(SCREEN));
    }
}
BENCHMARK(ReadScreen)->Unit(benchmark::kMicrosecond);

void MakeScreen(benchmark::State& state)
{
    const GalleryAssets assets;
    Engine engine(std::make_unique<ManualClock>());
    // Read once, so that the loop times only making the screen and removing it.
    const TemplatePtr screen = Template::Load(SCREEN);
    for (auto _ : state)
    {
        screen->Instantiate(engine.world().root()).Destroy();
        // No frame runs in this loop, so the destroyed screen is cleared away by hand. Otherwise
        // the screens would pile up in the world.
        engine.world().DestroyDoomed();
    }
}
BENCHMARK(MakeScreen)->Unit(benchmark::kMicrosecond);
}  // namespace
