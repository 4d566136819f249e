#include <thread>

#include <benchmark/benchmark.h>

#include "analytics/KVNAnalyticsManager.h"
#include "analytics/events/KVNEventBases.h"
#include "device/Phone.h"
#include "device/services/RecordFile.h"
#include "robots/BoardPlayer.h"

namespace
{
struct ForAllServices : KVNFlurryTdEventBase, KVNFaAfEventBase
{
    ForAllServices() : KVNFlurryTdEventBase("Game won"), KVNFaAfEventBase("Game won", "Game won") {}
};

/// In the running game, with all columns and the breadcrumb. To hold: 20 µs of the main thread.
void LogEventToAllServices(benchmark::State& state, bool isRecorded)
{
    const Phone usual = Phone::instance();
    const auto record = isRecorded ? std::make_shared<RecordFile>("/dev/null") : nullptr;
    Phone::instance().country = "US";
    Phone::instance().recordSink = record;
    RobotPlayer robot;
    BoardPlayer board(robot);
    board.OpenGameOn("first-two");
    board.WaitUntil([] { return KVNAnalyticsManager::instance()->isInitialized(); }, "analytics");

    for (auto _ : state)
    {
        const auto start = std::chrono::steady_clock::now();
        LogAnalytics<ForAllServices>();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        // Events come one by one. A flood would time the memory in which they pile up before the record's writer.
        std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
    Phone::instance() = usual;
}
BENCHMARK_CAPTURE(LogEventToAllServices, unrecorded, false)
    ->Iterations(2000)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LogEventToAllServices, recorded, true)
    ->Iterations(2000)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);
}  // namespace
