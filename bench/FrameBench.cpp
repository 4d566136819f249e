/*
 * Measures the main thread's work for a frame in which very much is shown and moves at once.
 * BusyScreen builds the scene in its constructor, from board pieces and cats to pictures, texts
 * and tweens, and lets it run for a while. BusyFrame then times its NextFrame, which moves the
 * tweens on and has the player run a frame. The time is reported without the driver's share, and
 * the allocations as an average per iteration.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "board/cats/NimbrelCatManager.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/pictures/SpriteAtlas.h"
#include "engine/text/Label.h"
#include "engine/world/Camera.h"
#include "engine/world/Mesh.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "program/RobotPlayer.h"

namespace
{
/// As much as a game ever shows at once, on a phone without a display: 400 pieces of a board, 13 dancing cats, 150
/// pictures and 60 texts of the interface, and 100 of these growing and shrinking.
struct BusyScreen
{
    // The player must stay the first member, as the root comes from its world, and the tweens and
    // the canvas are children of that root.
    RobotPlayer player;
    SceneObject& root = player.world.root();
    KVNTweenManager& tweens = root.AddChild("tweens").AddComponent<KVNTweenManager>();
    SceneObject& canvas = root.AddChild("canvas");

    BusyScreen()
    {
        root.AddChild("camera").AddComponent<Camera>().orthographicSize = 1080;
        player.engine.renderer()->longestWait = 10;
        canvas.AddComponent<UIRect>().SetSizeDelta({2048, 4096});
        player.engine.isPictureWanted = true;
        AddBoard();
        AddCats();
        // The pictures are added before the texts, so the first hundred children of the canvas,
        // which the tweens below scale, are all pictures. Both loops count from 0, so the 60 texts
        // lie at the same places as the first 60 pictures.
        for (int index = 0; index < 150; ++index)
            AddGraphic<Image>(index).SetSprite(Sprite::Load("ui/button_play.svg"));
        for (int index = 0; index < 60; ++index)
            AddGraphic<Label>(index).SetText("Label " + std::to_string(index));
        for (std::size_t index = 0; index < 100; ++index)
            KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(1.2f), *canvas.children()[index],
                {.easing = TweenEasing::QuadInOut, .style = PlayStyle::PingPong})
                ->Start();
        // One second of frames passes before the measurement, so the work of the first frames
        // stays out of it.
        for (int frame = 0; frame < 60; ++frame)
            NextFrame();
    }

    void AddBoard()
    {
        const SpritePtr cell = SpriteAtlas::Load("board/pieces.json")->Find("Game_Board-Cell");
        auto mesh = std::make_shared<Mesh>();
        mesh->vertices = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}};
        // Both triangles run clockwise, so they face the same way. They share the diagonal from
        // corner 1 to corner 2.
        mesh->triangles = {0, 1, 2, 3, 2, 1};
        // The part of the texture's width that the sprite takes up: a sprite 64 wide on a texture
        // 256 wide gives 0.25, which becomes the horizontal coordinate of the two right corners.
        const float right = cell->textureRect.width / cell->texture->size().x;
        mesh->uv = {{0, 0}, {0, 1}, {right, 0}, {right, 1}};
        // All 400 pieces share this one material and the one mesh. They differ only in their
        // position.
        auto material = std::make_shared<Material>();
        material->mainTexture = cell->texture;
        for (int index = 0; index < 400; ++index)
        {
            SceneObject& object = root.AddChild("cell");
            // Twenty pieces to a row, 50 apart, which is also their size, so they touch without
            // gaps. Piece 45 is in column 5 of row 2, at (-250, 100).
            object.SetLocalPosition({index % 20 * 50 - 500, index / 20 * 50, 400});
            object.SetLocalScale({50, 50, 1});
            auto& renderer = object.AddComponent<MeshRenderer>();
            renderer.mesh = mesh;
            renderer.materials = {material};
        }
    }

    void AddCats()
    {
        auto& manager = *player.Open("cats/cats.xml").GetComponent<NimbrelCatManager>();
        manager.InitializeCatPool({});
        NextFrame();
        for (int index = 0; index < 13; ++index)
        {
            auto cat = manager.FetchCat(CatDefinition::allCatTypeList[static_cast<std::size_t>(index)]);
            // Four cats to a row, and each at a depth of its own. Cat 5 is in column 1 of row 1,
            // at (-250, 500, 295).
            cat->object().SetPosition({index % 4 * 250 - 500, 900 - index / 4 * 400, 300 - index});
            cat->object().SetLocalScale({100, 100, 1});
            cat->skinInterface()->PlayAnimationForState(CatAnimationState::Happy, /*loop*/ true, {});
        }
    }

    template <class T>
    T& AddGraphic(int index)
    {
        SceneObject& object = canvas.AddChild("graphic");
        auto& rect = object.AddComponent<UIRect>();
        rect.SetSizeDelta({180, 120});
        // Ten to a row, 200 apart, with 140 between rows. Number 23 is in column 3 of row 2, at
        // (-300, -1620).
        rect.SetAnchoredPosition({index % 10 * 200 - 900, index / 10 * 140 - 1900});
        return object.AddComponent<T>();
    }

    void NextFrame()
    {
        // The tweens move first, so that the frame which follows shows the new scales.
        tweens.DoUpdate({RobotPlayer::FRAME_SECONDS, RobotPlayer::FRAME_SECONDS});
        player.NextFrame();
    }
};

/// Without what the driver takes, which on a machine without a graphics processor is nearly everything.
void BusyFrame(benchmark::State& state)
{
    BusyScreen screen;
    const Renderer& renderer = *screen.player.engine.renderer();
    // Read once the screen stands, so that building it adds nothing to the average.
    const long allocationsBefore = CountAllocations();
    for (auto _ : state)
    {
        const double start = Renderer::ThreadSeconds();
        screen.NextFrame();
        state.SetIterationTime(Renderer::ThreadSeconds() - start - renderer.driverSeconds());
    }
    state.counters["allocations"] = benchmark::Counter(
        static_cast<double>(CountAllocations() - allocationsBefore), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BusyFrame)->UseManualTime()->Unit(benchmark::kMicrosecond);
}  // namespace
