/*
 * Checks when countdown, count-up, interval and frame timers call back and what time they show.
 * The fixture builds a world with a manual clock and a timer manager in it. No timer is handed
 * that manager, yet a started one moves whenever the manager's DoUpdate is called. The tests
 * therefore step time by hand, 0.2 seconds unless told otherwise, and count the calls in one
 * shared counter.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "presentation/timers/KVNTimerManager.h"

struct Timers : testing::Test
{
    // The order matters: world is taken from engine and manager from world, so each must be
    // initialised before the next.
    Engine engine{std::make_unique<ManualClock>()};
    World& world = engine.world();
    KVNTimerManager& manager = world.root().AddChild("timers").AddComponent<KVNTimerManager>();
    int calls = 0;
    std::function<void()> call = [this] { ++calls; };

    void Update(int times = 1, float seconds = 0.2f)
    {
        for (int time = 0; time < times; ++time)
            manager.DoUpdate({seconds, seconds});
    }
};

TEST_F(Timers, CallBackWhenTheirTimeHasCome)
{
    struct Case
    {
        const char* story;
        std::shared_ptr<KVNTimerBase> timer;
        std::vector<int> callsAfterEachUpdate;
        float finalTime;
    };
    // The count up begins at 0.2, shows 0.4, then passes 0.5, calls and stays there. For the
    // interval, 0.2 seconds hold three whole steps of 0.0625 and 0.8 seconds hold twelve.
    const Case cases[] = {
        {"countdown", std::make_shared<KVNCountdownTimer>(0.5f, call), {0, 0, 1, 1}, 0},
        {"countdown from nothing", std::make_shared<KVNCountdownTimer>(0.0f, call), {1, 1, 1, 1}, 0},
        {"count up", std::make_shared<KVNCountupTimer>(0.5f, 0.2f, call), {0, 1, 1, 1}, 0.5f},
        {"count up for ever", std::make_shared<KVNCountupTimer>(), {0, 0, 0, 0}, 0.8f},
        {"interval that catches up", std::make_shared<KVNIntervalTimer>(0.0625f, call), {3, 6, 9, 12}, 0.8f},
        {"frames", std::make_shared<KVNFrameTimer>(3, call), {0, 0, 1, 1}, 0},
    };
    for (const auto& [story, timer, callsAfterEachUpdate, finalTime] : cases)
    {
        SCOPED_TRACE(story);
        calls = 0;
        timer->Start();
        // A second start must change nothing; a timer stepped twice per update would reach its
        // numbers too early.
        timer->Start();
        EXPECT_EQ(calls, 0);
        for (const int expected : callsAfterEachUpdate)
        {
            Update();
            EXPECT_EQ(calls, expected);
        }
        EXPECT_NEAR(timer->time(), finalTime, 1e-5f);
        // The endless count up and the interval are still running here, and the interval would go
        // on adding to the shared counter in the next case.
        timer->Stop();
    }
}

TEST_F(Timers, StandStillWhilePausedAndNeverCallOnceStopped)
{
    const auto timer = std::make_shared<KVNCountdownTimer>(0.5f, call);
    timer->Start();
    timer->Pause();  // not yet running: it will
    Update();
    timer->Pause();
    Update(9);
    EXPECT_NEAR(timer->time(), 0.3f, 1e-5f);
    timer->Resume();
    Update();
    timer->Stop();
    Update(9);
    EXPECT_EQ(calls, 0);
    timer->StopAndCallCompleteDelegate();
    EXPECT_EQ(calls, 1);
}

TEST_F(Timers, MayBeStartedAgainByTheirOwnCallback)
{
    std::shared_ptr<KVNTimerBase> timer;
    // The callback needs the timer by reference, as the pointer is only assigned after the lambda
    // has been made.
    timer = std::make_shared<KVNCountdownTimer>(0.2f,
        [&]
        {
            ++calls;
            timer->SetTime(0.2f);
            timer->SetTimerState(KVNTimerBase::States::NotStarted);
            timer->Start();
        });
    timer->Start();
    Update(4);
    EXPECT_EQ(calls, 4);
}

TEST_F(Timers, RunWhenTheyAreStartedRightAfterTheyStopped)
{
    const auto timer = std::make_shared<KVNCountdownTimer>(0.3f, call);
    timer->Start();
    Update();
    timer->Stop();
    Update();
    timer->SetTimerState(KVNTimerBase::States::NotStarted);
    timer->Start();
    // Whether the time goes on from 0.1 or begins again at 0.3, two updates cover it, so one call
    // is due.
    Update(2);
    EXPECT_EQ(calls, 1);
}

TEST_F(Timers, CountUpToAnotherTargetOrWhatTheyAreTold)
{
    const auto timer = std::make_shared<KVNCountupTimer>(9.0f, 0.0f, call);
    timer->SetTargetTime(0.4f);
    timer->Start();
    const auto frames = std::make_shared<KVNFrameTimer>(3);
    frames->Start();
    const auto mock = std::make_shared<KVNMockTimer>(2.0f);
    mock->Start();
    Update(2);
    mock->AddTime(0.5f);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(mock->time(), 2.5f);
    EXPECT_EQ(frames->currentNumberOfFrames, 2);
    EXPECT_EQ(frames->targetTime(), 0.05f);
}

TEST_F(Timers, RefuseAnEmptyInterval)
{
    EXPECT_THROW(KVNIntervalTimer(0), std::invalid_argument);
    EXPECT_THROW(KVNIntervalTimer(NAN), std::invalid_argument);

    // Set later, it ends the calls.
    const auto timer = std::make_shared<KVNIntervalTimer>(0.0625f, call);
    timer->Start();
    // With the old interval the update below would bring three calls.
    timer->SetTargetTime(0);
    Update();
    EXPECT_EQ(calls, 0);
}
