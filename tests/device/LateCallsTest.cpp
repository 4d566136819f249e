/*
 * Checks that a delayed deep link and a delayed quit come on the frame in which their time is up,
 * with a manual clock moved second by second.
 */
#include <gtest/gtest.h>

#include "device/DeepLinks.h"
#include "device/KVNProcessKiller.h"
#include "engine/Engine.h"

TEST(LateCalls, ComeWhenTheirTimeIsUp)
{
    Engine engine(std::make_unique<ManualClock>());
    std::string heard;
    const Subscription listening =
        engine.application().onDeepLinkActivated.Subscribe([&](const std::string& link) { heard += link; });
    DeepLinks::ArriveAfter(3, "game://launch");
    KVNProcessKiller::Start(5, /*enableLogging*/ true);
    for (int second = 1; second <= 6; ++second)
    {
        engine.clock().Sleep(1);
        engine.RunFrame();
        // Links are appended to heard, so one that came twice would show as doubled text in the
        // later seconds.
        EXPECT_EQ(heard, second < 3 ? "" : "game://launch") << second;
        EXPECT_EQ(engine.application().wantsToQuit(), second >= 5) << second;
    }
}
