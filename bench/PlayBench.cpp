#include <algorithm>

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/drawing/Renderer.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"

namespace
{
/// The main thread's share of a frame, without what the driver takes, while a cat circles over the largest board.
void DragOverLargestBoard(benchmark::State& state)
{
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("hard-paw-large");
    board.PlaceCats(6);
    const auto& positions = board.game().catPositions();
    board.Grab(static_cast<int>(
        std::ranges::find(positions, true, &NimbrelGameModel::CatPosition::isInBar) - positions.begin()));
    const Vector2 middle = board.FingerFor({3, 3});
    player.engine.isPictureWanted = true;
    player.Wait(10);  // until the game has told its analytics that it began

    float angle = 0;
    const auto allocationsBefore = CountAllocations();
    for (auto _ : state)
    {
        angle += 0.1f;
        const double start = Renderer::ThreadSeconds();
        player.MoveTo(middle + 250.0f * Vector2(std::cos(angle), std::sin(angle)));
        state.SetIterationTime(Renderer::ThreadSeconds() - start - player.engine.renderer()->driverSeconds());
    }
    state.counters["allocations"] = {
        static_cast<double>(CountAllocations() - allocationsBefore), benchmark::Counter::kAvgIterations};
}
BENCHMARK(DragOverLargestBoard)->UseManualTime()->Iterations(300)->Unit(benchmark::kMicrosecond);

/// From one hard board to the next, in real time, so that the workers have as long as they have for a player. The main
/// thread's work and its waiting for pictures count; the driver doesn't.
void LongestFrameOfADeal(benchmark::State& state)
{
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("hard-paw-large");
    const auto hardBoards = BoardCollection::Load("boards/hard.txt");
    const Renderer& renderer = *player.engine.renderer();
    player.engine.isPictureWanted = true;
    player.Wait(0.5f);

    SystemClock realTime;
    for (auto _ : state)
    {
        const BoardCollection::BoardPtr next = hardBoards->GetRandomBoard();
        double longest = 0, start = Renderer::ThreadSeconds();
        board.logic().LoadGame(next, GameType::Random, /*isGameReplayed*/ false, /*isHardMode*/ true);
        while (board.logic().isDealing())
        {
            const double frameEnd = realTime.Now() + RobotPlayer::FRAME_SECONDS;
            player.NextFrame();
            longest = std::max(
                longest, Renderer::ThreadSeconds() - start - renderer.driverSeconds() + renderer.waitedSeconds());
            realTime.Sleep(std::max(frameEnd - realTime.Now(), 0.0));
            start = Renderer::ThreadSeconds();
        }
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfADeal)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
}  // namespace
