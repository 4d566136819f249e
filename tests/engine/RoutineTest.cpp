/*
 * Follows two routines through frames driven by a clock that moves only by hand. Each writes to a
 * shared diary before and after its waits, so the text shows who went on and when.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"

namespace
{
struct Host : Component
{
    std::string* diary;

    // The name is taken by value, since the routine outlives the call that started it.
    Routine Nap(std::string name)
    {
        *diary += name + "1 ";
        co_await NextFrame();
        *diary += name + "2 ";
        co_await Seconds(1);
        *diary += name + "3 ";
        throw std::runtime_error("woke up badly");
    }
};
}  // namespace

TEST(Routines, GoOnWithTheFramesAndEndWithTheirHost)
{
    auto ownedClock = std::make_unique<ManualClock>();
    ManualClock& clock = *ownedClock;
    Engine engine(std::move(ownedClock));
    std::string diary;
    Host& a = engine.world().root().AddChild("a").AddComponent<Host>();
    Host& b = engine.world().root().AddChild("b").AddComponent<Host>();
    a.diary = b.diary = &diary;

    a.StartRoutine(a.Nap("a"));
    b.StartRoutine(b.Nap("b"));
    // Starting a routine runs it at once, up to its first wait.
    EXPECT_EQ(diary, "a1 b1 ");
    engine.RunFrame();
    EXPECT_EQ(diary, "a1 b1 a2 b2 ");

    b.object().Destroy();
    clock.Advance(0.5);
    engine.RunFrame();
    clock.Advance(0.5);
    ConsoleWatch::ExpectError("woke up badly");
    engine.RunFrame();
    engine.RunFrame();
    EXPECT_EQ(diary, "a1 b1 a2 b2 a3 ");
}
