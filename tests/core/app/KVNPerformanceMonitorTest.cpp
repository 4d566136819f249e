/*
 * Plays frames of a chosen length and counts how often the monitor reports a slow device. The
 * clock and the limiter have to move on together by the same time, and each stretch of play goes
 * on from the state that the one before has left.
 */
#include "core/app/KVNPerformanceMonitor.h"

#include <gtest/gtest.h>

#include "core/app/KVNIRemoteParameters.h"
#include "engine/Engine.h"

namespace
{
/// Everything as if it were not set, except for the tracking and a window that makes no sense.
struct Parameters : KVNIRemoteParameters
{
    bool GetAdParamBool(std::string_view name, bool) const override { return name == "bad_performance_tracking"; }
    int GetAdParamInt(std::string_view name, int defaultValue) const override
    {
        return name == "bad_performance_rolling_window_time" ? 0 : defaultValue;
    }
    std::string GetAdParamString(std::string_view, std::string_view defaultValue) const override
    {
        return std::string(defaultValue);
    }
};
}  // namespace

TEST(KVNPerformanceMonitor, ReportsADeviceThatBecameSlow)
{
    ManualClock* clock = new ManualClock;
    Engine engine{std::unique_ptr<Clock>(clock)};
    KVNFrameRateLimiter limiter;
    bool isCovered = false;
    KVNPerformanceMonitor monitor(limiter, [&] { return isCovered; });
    monitor.OnAdParamsReady(Parameters());
    int reports = 0;
    const Subscription subscription = monitor.OnDevicePerformanceLow.Subscribe([&] { ++reports; });

    const auto play = [&](int frames, float frameTime)
    {
        for (; frames > 0; --frames)
        {
            clock->Advance(frameTime);
            // Keeps the limiter from resting: the second granted here outlasts the frame, so a low
            // rate comes from the frame times alone.
            limiter.ResetTimer(1);
            limiter.DoUpdate({frameTime, frameTime});
        }
    };
    play(100, 0.1f);
    EXPECT_EQ(reports, 0) << "the first seconds don't count";
    clock->Advance(30);
    play(200, 0.016f);
    play(200, 0.03f);
    EXPECT_EQ(reports, 0);
    isCovered = true;
    // Ten seconds at 20 frames per second, but the callback says covered, so they bring no report.
    // The same frames uncovered do.
    play(200, 0.05f);
    EXPECT_EQ(reports, 0);
    isCovered = false;
    play(600, 0.05f);
    EXPECT_EQ(reports, 1) << "once a day is enough";
}
