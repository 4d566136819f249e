#include <benchmark/benchmark.h>

#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"
#include "program/RobotPlayer.h"
#include "robots/BoardPlayer.h"

namespace
{
/// The most cats that a board has, on a phone without a display.
struct ThirteenCats
{
    RobotPlayer player;
    NimbrelCatManager& manager = *player.Open("cats/cats.xml").GetComponent<NimbrelCatManager>();
    std::vector<Ref<NimbrelSkinController>> cats;

    ThirteenCats()
    {
        player.world.root().AddChild("camera").AddComponent<Camera>().orthographicSize = 1080;
        player.engine.renderer()->longestWait = 10;
        manager.InitializeCatPool({});
        player.NextFrame();
        for (int index = 0; index < 13; ++index)
        {
            const auto type = CatDefinition::allCatTypeList[static_cast<std::size_t>(index)];
            cats.push_back(manager.FetchCat(type));
            cats.back()->object().SetPosition({index % 4 * 250 - 500, 900 - index / 4 * 400, 300});
            cats.back()->object().SetLocalScale({100, 100, 1});
        }
    }
};

/// Their frame hooks alone: what it costs to keep them in pose.
void PoseCats(benchmark::State& state, CatAnimationState mood)
{
    ThirteenCats board;
    std::vector<RigPlayer*> figures;
    for (const auto& cat : board.cats)
    {
        cat->skinInterface()->PlayAnimationForState(mood, /*loop*/ true, {});
        figures.push_back(RigPlayer::FindIn(cat->object()));
    }
    for (auto _ : state)
        for (RigPlayer* figure : figures)
            figure->DoFrame(RobotPlayer::FRAME_SECONDS);
}
BENCHMARK_CAPTURE(PoseCats, resting, CatAnimationState::Neutral)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PoseCats, dancing, CatAnimationState::Happy)->Unit(benchmark::kMicrosecond);

/// A frame in which all of them move, with the driver and with reading the picture. A fading cat is painted in several
/// passes.
void DrawCats(benchmark::State& state, float alpha)
{
    ThirteenCats board;
    for (const auto& cat : board.cats)
    {
        cat->SetHappyCatStatus(/*loop*/ true);
        cat->SetAlpha(alpha);
    }
    board.player.Look();
    for (auto _ : state)
    {
        board.player.NextFrame();
        benchmark::DoNotOptimize(board.player.Look());
    }
}
BENCHMARK_CAPTURE(DrawCats, opaque, 1.0f)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawCats, fading, 0.5f)->UseRealTime()->Unit(benchmark::kMillisecond);

/// A whole frame of the board with the most cats, half solved, without what the driver takes.
void ShowLargestBoard(benchmark::State& state, CatAnimationState mood)
{
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("hard-paw-large");
    board.PlaceCats(6);
    player.Wait(2);
    for (const auto& cat : NimbrelGameView::instance()->activeCats())
        cat->skinInterface()->PlayAnimationForState(mood, /*loop*/ true, {});

    player.engine.isPictureWanted = true;
    player.Wait(0.5f);
    for (auto _ : state)
    {
        const double start = Renderer::ThreadSeconds();
        player.NextFrame();
        state.SetIterationTime(Renderer::ThreadSeconds() - start - player.engine.renderer()->driverSeconds());
    }
}
BENCHMARK_CAPTURE(ShowLargestBoard, resting, CatAnimationState::Neutral)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShowLargestBoard, dancing, CatAnimationState::Happy)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// From nothing to 99 dressed cats, while the game starts.
void DressAllCats(benchmark::State& state)
{
    RobotPlayer player;
    for (auto _ : state)
    {
        SceneObject& cats = player.Open("cats/cats.xml");
        cats.GetComponent<NimbrelCatManager>()->InitializeCatPool({});
        player.NextFrame();
        cats.Destroy();
        player.NextFrame();
    }
}
BENCHMARK(DressAllCats)->Unit(benchmark::kMillisecond);
}  // namespace
