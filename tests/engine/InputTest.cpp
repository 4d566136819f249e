/*
 * Checks how Input deals out what fingers did to the frames that follow. Reports gather between
 * frames, and each frame shows a finger in one phase at most, so a press and a lift made together
 * are seen one after the other.
 */
#include "engine/system/Input.h"

#include <gtest/gtest.h>

namespace
{
/// What one frame sees, "1 began 5" for finger 1 that came down at 5, 0.
std::string NextFrame(Input& input)
{
    input.BeginFrame();
    std::string seen;
    for (const Touch& touch : input.touches())
    {
        // Indexed by the value of the phase, so the order must match that of the enumeration.
        constexpr const char* names[] = {"began", "moved", "rests", "ended", "cancelled"};
        seen += std::to_string(touch.id) + " " + names[static_cast<int>(touch.phase)] + " " +
                std::to_string(static_cast<int>(touch.position.x)) + " ";
    }
    return seen;
}
}  // namespace

TEST(Input, MissesNoTapHoweverShort)
{
    Input input;
    for (const int tap : {1, 2})
    {
        input.PressFinger(0, {tap, 0});
        input.LiftFinger(0, {tap, 0});
    }
    EXPECT_EQ(NextFrame(input), "0 began 1 ");
    EXPECT_EQ(NextFrame(input), "0 ended 1 ");
    EXPECT_EQ(NextFrame(input), "0 began 2 ");
    EXPECT_EQ(NextFrame(input), "0 ended 2 ");
    EXPECT_EQ(NextFrame(input), "");
}

TEST(Input, KeepsWhereAFastFingerCameDown)
{
    Input input;
    input.PressFinger(0, {0, 0});
    // The three moves melt into the last one, but not into the press, which keeps its own place
    // for one frame.
    for (const int x : {10, 20, 30})
        input.MoveFinger(0, {x, 0});
    EXPECT_EQ(NextFrame(input), "0 began 0 ");
    EXPECT_EQ(NextFrame(input), "0 moved 30 ");
    EXPECT_EQ(NextFrame(input), "0 rests 30 ");
}

TEST(Input, HoldsNothingWhenTheSystemTakesTheScreen)
{
    Input input;
    input.PressFinger(0, {0, 0});
    input.PressFinger(1, {1, 0});
    EXPECT_EQ(NextFrame(input), "0 began 0 1 began 1 ");
    // This lift is still waiting when everything is cancelled, so finger 1 ends as cancelled, too.
    // The late lift of finger 0 further down belongs to no touch any more and shows nothing.
    input.LiftFinger(1, {1, 0});
    input.CancelAllFingers();
    EXPECT_EQ(NextFrame(input), "0 cancelled 0 1 cancelled 1 ");
    input.LiftFinger(0, {0, 0});
    EXPECT_EQ(NextFrame(input), "");
}
