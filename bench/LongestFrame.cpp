/*
 * Runs an action and then frame after frame at the pace of the real clock, and returns the seconds
 * of the costliest one.
 */
#include "LongestFrame.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"

// The condition is asked before each frame, the first included. If it is false right after the
// action, no frame runs and the result is 0.
double LongestFrameSeconds(
    RobotPlayer& player, const std::function<void()>& action, const std::function<bool()>& goesOn)
{
    const Renderer& renderer = *player.engine.renderer();
    SystemClock realTime;
    // The clock is read before the action, so the action's cost falls to the first frame.
    double longest = 0, start = Renderer::ThreadSeconds();
    action();
    while (goesOn())
    {
        const double frameEnd = realTime.Now() + RobotPlayer::FRAME_SECONDS;
        player.NextFrame();
        longest =
            std::max(longest, Renderer::ThreadSeconds() - start - renderer.driverSeconds() + renderer.waitedSeconds());
        // A frame that overran its time leaves a negative rest, which becomes no sleep at all.
        realTime.Sleep(std::max(frameEnd - realTime.Now(), 0.0));
        // Read again after the sleep, so that the pause isn't charged to the next frame.
        start = Renderer::ThreadSeconds();
    }
    return longest;
}
