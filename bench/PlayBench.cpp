/*
 * Measures two things that a player feels on a hard board: dragging a cat and dealing the next
 * game. Both drive a whole game through BoardPlayer and report times they take themselves. The
 * drag is timed as an average over its moves, while the deal is judged by its longest frame, which
 * LongestFrameSeconds finds.
 */
#include <algorithm>

#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "LongestFrame.h"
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
    // Takes the first cat still in the bar after six were placed. The distance from the start of
    // the positions is the cat's number.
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
        // The finger goes round a circle with a radius of 250. At 0.1 radians a step, a round
        // takes about 63 steps, so the 300 iterations make nearly five rounds.
        player.MoveTo(middle + 250.0f * Vector2(std::cos(angle), std::sin(angle)));
        state.SetIterationTime(Renderer::ThreadSeconds() - start - player.engine.renderer()->driverSeconds());
    }
    state.counters["allocations"] = {
        static_cast<double>(CountAllocations() - allocationsBefore), benchmark::Counter::kAvgIterations};
}
BENCHMARK(DragOverLargestBoard)->UseManualTime()->Iterations(300)->Unit(benchmark::kMicrosecond);

/// From one hard board to the next.
void LongestFrameOfADeal(benchmark::State& state)
{
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("hard-paw-large");
    const auto hardBoards = BoardCollection::Load("boards/hard.txt");
    player.engine.isPictureWanted = true;
    player.Wait(0.5f);

    for (auto _ : state)
    {
        // The board is chosen before the measurement, so only loading and dealing it count.
        const BoardCollection::BoardPtr next = hardBoards->GetRandomBoard();
        const auto deal = [&]
        { board.logic().LoadGame(next, GameType::Random, /*isGameReplayed*/ false, /*isHardMode*/ true); };
        // The deal runs before the condition is first asked, so isDealing speaks of the new game.
        // Frames go on until it is false, and the next iteration deals from the board that this
        // one leaves.
        state.SetIterationTime(LongestFrameSeconds(player, deal, [&] { return board.logic().isDealing(); }));
    }
}
BENCHMARK(LongestFrameOfADeal)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
}  // namespace
