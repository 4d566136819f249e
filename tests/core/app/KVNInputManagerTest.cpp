/*
 * Feeds fingers into the input and collects the events of each frame as one string, such as `start
 * 10 `. `HeardInNextFrame` begins a frame and updates the manager, so whatever the fingers did
 * since the last call falls into one frame. The tests check in which frame and order the events
 * come out.
 */
#include <gtest/gtest.h>

#include "core/app/KVNInputManager.h"
#include "engine/Engine.h"

namespace
{
struct Finger : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    Input& input = engine.input();
    KVNInputManager& manager = engine.world().root().AddComponent<KVNInputManager>();
    std::string heard;
    // Declared last, so the subscriptions end before the string they write to and the engine that
    // holds the manager are gone.
    Subscription subscriptions[5] = {
        manager.onTouchStarted.Subscribe([this](Vector2) { heard += "start "; }),
        manager.onTouchHappening.Subscribe([this](Vector2 position) { heard += At(position); }),
        manager.onTouchBecameDrag.Subscribe([this] { heard += "drag "; }),
        manager.onTouchEnded.Subscribe([this](Vector2 position) { heard += "end" + At(position); }),
        manager.onTouchCancelled.Subscribe([this] { heard += "cancel "; }),
    };

    static std::string At(Vector2 position) { return std::to_string(int(position.x)) + " "; }

    std::string HeardInNextFrame()
    {
        heard.clear();
        input.BeginFrame();
        manager.DoUpdate({});
        return heard;
    }
};
}  // namespace

TEST_F(Finger, BecomesADragBeyondAFingersWidth)
{
    // Makes the threshold one pixel wide: from 10 to 11 is still a tap, 12 is a drag.
    engine.screen().BecomeDevice({.dotsPerInch = 1 / manager.dragTapDistanceThreshold});
    input.PressFinger(1, {10, 0});
    EXPECT_EQ(HeardInNextFrame(), "start 10 ");
    input.MoveFinger(1, {11, 0});
    EXPECT_EQ(HeardInNextFrame(), "11 ") << "exactly the threshold is still a tap";
    input.MoveFinger(1, {12, 0});
    input.PressFinger(2, {500, 0});
    EXPECT_EQ(HeardInNextFrame(), "drag 12 ");
    EXPECT_EQ(HeardInNextFrame(), "12 ");
    input.LiftFinger(1, {13, 0});
    EXPECT_EQ(HeardInNextFrame(), "end13 ");
    EXPECT_TRUE(manager.IsCurrentTouchADrag());
    EXPECT_EQ(HeardInNextFrame(), "") << "the second finger only rests there";
    input.PressFinger(1, {30, 0});
    EXPECT_EQ(HeardInNextFrame(), "start 30 ");
    // Finger 2 isn't the one followed, so its lift ends nothing.
    input.LiftFinger(2, {500, 0});
    EXPECT_EQ(HeardInNextFrame(), "30 ");
}

TEST_F(Finger, TakesOverFromOneThatMovesAndLiftsInTheSameFrame)
{
    input.PressFinger(1, {10, 0});
    HeardInNextFrame();
    input.PressFinger(2, {500, 0});
    input.MoveFinger(1, {11, 0});
    input.LiftFinger(1, {11, 0});
    // The move comes first and the lift waits a frame; then the end is heard before finger 2
    // starts.
    EXPECT_EQ(HeardInNextFrame(), "11 ");
    EXPECT_EQ(HeardInNextFrame(), "end11 start 500 ");
}

TEST_F(Finger, IsLetGoWhenTheSystemTakesIt)
{
    input.PressFinger(1, {10, 0});
    input.LiftFinger(1, {10, 0});
    EXPECT_EQ(HeardInNextFrame(), "start 10 ") << "a short tap is not lost";
    EXPECT_EQ(HeardInNextFrame(), "end10 ");
    EXPECT_EQ(HeardInNextFrame(), "");

    input.PressFinger(1, {20, 0});
    HeardInNextFrame();
    input.CancelAllFingers();
    EXPECT_EQ(HeardInNextFrame(), "cancel ");
}
