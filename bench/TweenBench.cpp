/*
 * Times one frame of easing for ten thousand scales in two ways: through the tween manager and as
 * a bare loop over a vector. The second is the yardstick, so the difference is what tweeners,
 * manager and scene objects add. Both set up their objects before the timed loop.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenManager.h"

namespace
{
constexpr int COUNT = 10'000;
constexpr float FRAME = 1 / 60.0f;

/// A frame of ten thousand objects that grow and shrink.
void RunningTweeners(benchmark::State& state)
{
    World world;
    auto& manager = world.root().AddComponent<KVNTweenManager>();
    for (int index = 0; index < COUNT; ++index)
        KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(2), world.root().AddChild("object"),
            {.easing = TweenEasing::QuadInOut, .style = PlayStyle::PingPong})
            ->Start();
    for (auto _ : state)
        manager.DoUpdate({FRAME, FRAME});
}
BENCHMARK(RunningTweeners)->Unit(benchmark::kMicrosecond);

/// The same sums without anything around them.
void PlainLoop(benchmark::State& state)
{
    struct Growth
    {
        float factor = 0, step = 1;
        Vector3 from{1}, to{2}, scale{1};
    };
    std::vector<Growth> objects(COUNT);
    for (auto _ : state)
    {
        for (Growth& object : objects)
        {
            object.factor += object.step * FRAME;
            // Turns round after the step that leaves 0 to 1, so the factor can lie up to 1/60
            // outside.
            if (object.factor > 1 || object.factor < 0)
                object.step = -object.step;
            object.scale = glm::mix(object.from, object.to, EaseValue(TweenEasing::QuadInOut, object.factor));
        }
        // Together these two make the compiler write out every scale, though nobody reads it.
        benchmark::DoNotOptimize(objects.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PlainLoop)->Unit(benchmark::kMicrosecond);
}  // namespace
