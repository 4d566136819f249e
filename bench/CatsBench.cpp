#include <benchmark/benchmark.h>

#include "board/NimbrelCatManager.h"
#include "device/RobotPlayer.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"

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
        player.engine.fileWorker().Finish();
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
        figures.push_back(cat->skinInterface()->object().GetComponentsInChildren<RigPlayer>().front());
    }
    for (auto _ : state)
        for (RigPlayer* figure : figures)
            figure->DoFrame(RobotPlayer::FRAME_SECONDS);
}
BENCHMARK_CAPTURE(PoseCats, resting, CatAnimationState::Neutral)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PoseCats, dancing, CatAnimationState::Happy)->Unit(benchmark::kMicrosecond);

/// Whole frames, with the driver's part.
void ShowCats(benchmark::State& state, CatAnimationState mood)
{
    ThirteenCats board;
    for (const auto& cat : board.cats)
        cat->skinInterface()->PlayAnimationForState(mood, /*loop*/ true, {});
    board.player.Look();
    for (auto _ : state)
    {
        board.player.NextFrame();
        board.player.engine.renderer()->Draw(board.player.world, {1080, 2160});
    }
}
BENCHMARK_CAPTURE(ShowCats, resting, CatAnimationState::Neutral)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShowCats, dancing, CatAnimationState::Happy)->Unit(benchmark::kMicrosecond);

/// From nothing to 99 dressed cats, while the game starts.
void DressAllCats(benchmark::State& state)
{
    RobotPlayer player;
    for (auto _ : state)
    {
        SceneObject& cats = player.Open("cats/cats.xml");
        cats.GetComponent<NimbrelCatManager>()->InitializeCatPool({});
        player.engine.fileWorker().Finish();
        player.NextFrame();
        cats.Destroy();
        player.NextFrame();
    }
}
BENCHMARK(DressAllCats)->Unit(benchmark::kMillisecond);
}  // namespace
