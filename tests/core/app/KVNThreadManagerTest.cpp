/*
 * Hands work from other threads to the main thread and checks when it runs. Such work waits in a
 * queue for the manager's `DoUpdate`. The threads are joined before the tests go on, so it is
 * certain what has been queued by then.
 */
#include <thread>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/app/KVNThreadManager.h"
#include "engine/Engine.h"

TEST(KVNThreadManager, RunsOtherThreadsWorkInOrder)
{
    Engine engine(std::make_unique<ManualClock>());
    KVNThreadManager& manager = engine.world().root().AddComponent<KVNThreadManager>();
    std::string done;
    std::thread(
        [&]
        {
            KVNThreadManager::ExecuteOnMainThread(
                [&]
                {
                    done += "a";
                    // Already on the main thread, so it runs at once, ahead of the `c ` that is
                    // waiting in the queue.
                    KVNThreadManager::ExecuteOnMainThread([&] { done += "nested "; });
                });
            KVNThreadManager::ExecuteOnMainThread([] { throw std::runtime_error("b fell over"); });
            // Neither this null nor the throw above keeps `c ` from running.
            KVNThreadManager::ExecuteOnMainThread(nullptr);
            KVNThreadManager::ExecuteOnMainThread([&] { done += "c "; });
        })
        .join();
    EXPECT_EQ(done, "");

    ConsoleWatch::ExpectError("Error when executing callback. Reason:\nstd::runtime_error: b fell over");
    manager.DoUpdate({});
    EXPECT_EQ(done, "anested c ");
}

TEST(KVNThreadManager, LetsWorkWaitForAThreadThatBringsMore)
{
    Engine engine(std::make_unique<ManualClock>());
    KVNThreadManager& manager = engine.world().root().AddComponent<KVNThreadManager>();
    bool hasAnswered = false;
    const auto answer = [&] { KVNThreadManager::ExecuteOnMainThread([&] { hasAnswered = true; }); };
    // The work joins a thread that queues more, so a queue locked while its work runs would block
    // both for good. The answer arrives during the first update and runs in the second.
    std::thread([&] { KVNThreadManager::ExecuteOnMainThread([&] { std::thread(answer).join(); }); }).join();

    manager.DoUpdate({});
    EXPECT_FALSE(hasAnswered);
    manager.DoUpdate({});
    EXPECT_TRUE(hasAnswered);
}

TEST(KVNThreadManager, ForgetsWhatAnEndedGameHasLeft)
{
    bool hasRun = false;
    for (int game = 0; game < 2; ++game)
    {
        Engine engine(std::make_unique<ManualClock>());
        KVNThreadManager& manager = engine.world().root().AddComponent<KVNThreadManager>();
        manager.DoUpdate({});
        EXPECT_FALSE(hasRun);
        // Queued but not run, as this game ends without another update. The second game's update
        // must not find it.
        if (game == 0)
            std::thread([&] { KVNThreadManager::ExecuteOnMainThread([&] { hasRun = true; }); }).join();
    }
}
