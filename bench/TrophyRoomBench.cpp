#include <malloc.h>

#include <benchmark/benchmark.h>

#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "core/time/KVNMonth.h"
#include "engine/drawing/Renderer.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
/// What the process has allocated and not freed, the driver's textures included where it keeps them in main memory.
double MebibytesInUse()
{
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

/// A player on a board who won a trophy in every month of last year.
struct Collector : RobotPlayer
{
    BoardPlayer board{*this};

    Collector()
    {
        DailyHistory history;
        for (int month = 1; month <= 12; ++month)
            history.Crowns(2025, month, month == 2 ? 28 : 10 + month % 3 * 10);
        board.OpenGameOn("first-heart", history);
        engine.isPictureWanted = true;
        WaitForTidyingUp();
    }

    /// The texture cache gives back what has not been seen for twenty seconds.
    void WaitForTidyingUp() { Wait(26); }
};

/// Opens the room, looks at twelve months and closes it. A first visit may leave letters and screen files, which are
/// read once; the next ones must leave nothing.
void MemoryAfterTwelveMonths(benchmark::State& state)
{
    Collector player;
    const Renderer& renderer = *player.engine.renderer();
    const double atStart = MebibytesInUse();
    const auto texturesAtStart = static_cast<double>(renderer.numTextures());
    const int assetsAtStart = KVNAssetBundleAssetLoader::numAssets();

    double most = atStart;
    std::vector<double> afterVisits;
    for (auto _ : state)
    {
        NimbrelUIManager::gameInstance()->ShowTrophyRoom();
        player.Wait(0.6f);
        player.Tap("album/previous");
        for (const auto& [month, name] : NamesOf(KVNMonth{}))
        {
            player.Tap(name);
            player.Wait(0.6f);
            most = std::max(most, MebibytesInUse());
        }
        player.PressBack();
        player.WaitForTidyingUp();
        afterVisits.push_back(MebibytesInUse());
    }
    state.counters["MiB more in the room"] = most - atStart;
    state.counters["MiB left by the first visit"] = afterVisits.front() - atStart;
    state.counters["MiB left by the others"] = afterVisits.back() - afterVisits.front();
    state.counters["textures left"] = static_cast<double>(renderer.numTextures()) - texturesAtStart;
    state.counters["assets left"] = KVNAssetBundleAssetLoader::numAssets() - assetsAtStart;
}
BENCHMARK(MemoryAfterTwelveMonths)->Iterations(2)->Unit(benchmark::kSecond);
}  // namespace
