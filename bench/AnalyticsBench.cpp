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
        LogAnalytics<ForAllServices>();
    Phone::instance() = usual;
}
// Few enough for the record's writer, which is slower, to keep up within a second.
BENCHMARK_CAPTURE(LogEventToAllServices, unrecorded, false)->Iterations(5000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LogEventToAllServices, recorded, true)->Iterations(5000)->Unit(benchmark::kMicrosecond);
}  // namespace
