#include <benchmark/benchmark.h>

#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "robots/BoardPlayer.h"

namespace
{
/// From the finger leaving "Daily challenge" until the deal begins, in real time at 60 frames a second. The argument
/// tells whether the board was fetched ahead, as it usually is.
void TapToDailyDeal(benchmark::State& state)
{
    SystemClock realTime;
    for (auto _ : state)
    {
        RobotPlayer player;
        BoardPlayer board(player);
        board.OpenGameOn("first-crown");
        player.Wait(1);
        player.Tap("toolbar/play");
        player.Wait(1);
        if (state.range() == 0)
            NimbrelDailyChallengeManager::gameInstance()->ClearDailyChallengeGameCache();
        player.Press(player.PlaceOf("playMenu/VYK_DAILY_CHALLENGE"));

        const double start = realTime.Now();
        player.Lift();
        for (int frame = 1; !board.logic().isDealing(); ++frame)
        {
            if (frame > 60)
                return state.SkipWithError("No board was dealt");
            realTime.Sleep(std::max(start + frame * RobotPlayer::FRAME_SECONDS - realTime.Now(), 0.0));
            player.NextFrame();
        }
        state.SetIterationTime(realTime.Now() - start);
    }
}
BENCHMARK(TapToDailyDeal)
    ->ArgName("cached")
    ->Arg(0)
    ->Arg(1)
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);
}  // namespace
