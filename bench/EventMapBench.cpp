/*
 * Measures what a frame of the event map costs the main thread, once at rest and once while a
 * finger flings it up and down. Climber brings the game to the open map when it is constructed.
 * EventMap then runs one frame per iteration and reports its time without the driver's share,
 * along with the allocations per iteration. For the flung map, FlingOn feeds in the finger's next
 * step before each frame.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/drawing/Renderer.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "program/RobotPlayer.h"
#include "program/ScratchDataFolder.h"
#include "seasons/SeasonsAssets.h"

namespace
{
/// The map of the toy's event, on a phone. The player is half way up.
struct Climber
{
    // Members are built in this order and destroyed in reverse, so the folder and the assets are
    // there before the player starts and outlast it.
    ScratchDataFolder folder;
    SeasonsAssets assets;
    RobotPlayer player;
    int numFrames = 0;

    Climber()
    {
        player.Open("scenes/seasons.xml");
        player.Wait(1);
        player.engine.clock().ShiftCalendar(std::chrono::days(4));
        player.Wait(2);
        KVNUIManager::instance()->DismissAllViewsImmediately();
        for (int deal = 0; deal < 4; ++deal)
            VYKWeeklyEventsManager::instance()->OnDealComplete();
        VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventSagaMap(/*unlockNextLevel*/ false);
        player.Wait(8);  // until the toast of new goals has gone
        player.engine.isPictureWanted = true;
        player.Wait(1);
    }

    /// Up and down again, a fling every second and a half.
    void FlingOn()
    {
        constexpr int PERIOD = 90, DRAG = 7;
        constexpr float MIDDLE = 1100, SPEED = 110;
        const int phase = numFrames % PERIOD;
        // Six flings go one way and the next six go back, so the direction changes every 540
        // frames. In the first six, phase 3 gives a way of -330 and puts the finger at 770. The
        // finger lifts in phase 7, at 330, and phases 8 to 89 send no input.
        const float way = (numFrames / (6 * PERIOD) % 2 == 0 ? -SPEED : SPEED) * static_cast<float>(phase);
        if (phase == 0)
            player.engine.input().PressFinger(0, {540, MIDDLE});
        else if (phase < DRAG)
            player.engine.input().MoveFinger(0, {540, MIDDLE + way});
        else if (phase == DRAG)
            player.engine.input().LiftFinger(0, {540, MIDDLE + way});
        ++numFrames;
    }
};

template <bool IS_FLUNG>
void EventMap(benchmark::State& state)
{
    Climber climber;
    const Renderer& renderer = *climber.player.engine.renderer();
    // Read after the climber is built, so the allocations of loading the scene don't count.
    const long allocationsBefore = CountAllocations();
    for (auto _ : state)
    {
        // The input comes before the clock is read. Its time is left out, but its allocations are
        // in the counter.
        if (IS_FLUNG)
            climber.FlingOn();
        const double start = Renderer::ThreadSeconds();
        climber.player.NextFrame();
        state.SetIterationTime(Renderer::ThreadSeconds() - start - renderer.driverSeconds());
    }
    state.counters["allocations"] = benchmark::Counter(
        static_cast<double>(CountAllocations() - allocationsBefore), benchmark::Counter::kAvgIterations);
}
BENCHMARK(EventMap<true>)->Name("EventMapFlung")->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(EventMap<false>)->Name("EventMapAtRest")->UseManualTime()->Unit(benchmark::kMicrosecond);
}  // namespace
