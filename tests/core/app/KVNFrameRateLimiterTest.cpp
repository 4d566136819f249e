/*
 * Drives the limiter and the tracker with made-up frame times. `DoUpdate` lets time pass for them,
 * and the limiter's outcome shows in the engine's target rate: 60 while a reset or a blocker holds
 * it up, a lower one when neither does.
 */
#include "core/app/KVNFrameRateLimiter.h"

#include <gtest/gtest.h>

#include "core/app/KVNFrameRateTracker.h"
#include "core/app/KVNIRemoteParameters.h"
#include "engine/Engine.h"

namespace
{
struct RateAtRest : KVNIRemoteParameters
{
    explicit RateAtRest(int rate) : rate(rate) {}
    bool GetAdParamBool(std::string_view, bool defaultValue) const override { return defaultValue; }
    int GetAdParamInt(std::string_view name, int) const override { return name == "minFpsTarget" ? rate : 0; }
    std::string GetAdParamString(std::string_view, std::string_view) const override { return {}; }

    int rate;
};
}  // namespace

TEST(KVNFrameRateLimiter, RestsWhenNothingHappens)
{
    Engine engine(std::make_unique<ManualClock>());
    KVNFrameRateLimiter limiter;
    const auto rateAfter = [&](float seconds)
    {
        limiter.DoUpdate({seconds, seconds});
        return engine.targetFrameRate;
    };
    limiter.ResetTimer(25);
    // The 25 is cut to 10, and 0.1 leaves those 10 alone: after 9.9 seconds the rate is still 60,
    // after 10.1 it is 30.
    limiter.ResetTimer(0.1f);
    EXPECT_EQ(rateAfter(9.9f), 60) << "a reset never shortens";
    EXPECT_EQ(rateAfter(0.2f), 30) << "and grants ten seconds at most";
    {
        bool isMoving = true;
        const Subscription blocker = limiter.AddFrameRateLimiterBlocker([&] { return isMoving; });
        EXPECT_EQ(rateAfter(1), 60);
        isMoving = false;
        EXPECT_EQ(rateAfter(1), 30);
        // Would bring back 60 if the callback were still asked, but its subscription ends with
        // this block.
        isMoving = true;
    }
    EXPECT_EQ(rateAfter(1), 30) << "the one who moved is gone";

    limiter.HandleAdParamsReady(RateAtRest(45));
    // A rate of 5 is not taken, so the 45 from before stands.
    limiter.HandleAdParamsReady(RateAtRest(5));
    EXPECT_EQ(rateAfter(1), 45);
    limiter.ResetTimer(0);
    EXPECT_EQ(engine.targetFrameRate, 60) << "at once";
}

TEST(KVNFrameRateLimiter, LetsABlockerAddOthers)
{
    Engine engine(std::make_unique<ManualClock>());
    KVNFrameRateLimiter limiter;
    std::vector<Subscription> further;
    // Adding ten more from within may make the stored blockers move while this one runs. The
    // string is too long to lie inside its own object, so a callback destroyed too early could
    // show when `own` is read afterwards.
    const Subscription blocker = limiter.AddFrameRateLimiterBlocker(
        [&, own = std::string(100, 'x')]
        {
            for (int number = 0; number < 10; ++number)
                further.push_back(limiter.AddFrameRateLimiterBlocker([] { return true; }));
            return own.empty();
        });
    EXPECT_FALSE(limiter.ShouldBeBlocked());
    EXPECT_TRUE(limiter.ShouldBeBlocked()) << "they are asked from now on";
}

TEST(KVNFrameRateLimiter, RestsDeeperStepByStep)
{
    Engine engine(std::make_unique<ManualClock>());
    std::string log;
    const Subscription started = KVNFrameRateLimiter::OnFrameRateLimiterStarted().Subscribe([&] { log += "slow "; });
    const Subscription stopped = KVNFrameRateLimiter::OnFrameRateLimiterStopped().Subscribe([&] { log += "full "; });
    KVNFrameRateLimiter limiter({{0, 60}, {0, 30}, {5, 20}});
    // The rest adds up to 0.5, 1.5, 5.5 and 6.5 seconds, so the third update reaches the step at
    // 5.
    for (const auto& [seconds, expected] : {std::pair(0.5f, 30), {1, 30}, {4, 20}, {1, 20}})
    {
        limiter.DoUpdate({seconds, seconds});
        EXPECT_EQ(engine.targetFrameRate, expected);
    }
    limiter.ResetAndPause();
    limiter.DoUpdate({20, 20});
    EXPECT_EQ(engine.targetFrameRate, 60) << "paused";
    limiter.Resume();
    // These 20 seconds pass both steps at once, yet `slow` is logged a single time. The 20 while
    // paused logged nothing.
    limiter.DoUpdate({20, 20});
    EXPECT_EQ(log, "slow slow full slow ");
}

TEST(KVNFrameRateTracker, CountsTheFramesOfEachSecond)
{
    KVNFrameRateTracker tracker;
    for (int frame = 0; frame < 4; ++frame)
        tracker.DoUpdate({0, 0.25f});
    EXPECT_EQ(tracker.fps(), 4);
    // One frame in two seconds makes half a frame per second.
    tracker.DoUpdate({0, 2});
    EXPECT_EQ(tracker.fps(), 0.5f);
}
