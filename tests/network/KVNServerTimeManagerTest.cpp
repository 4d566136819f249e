/*
 * Checks how the time is learned from the server, which answers are believed and who is told. The
 * component asks by itself in its first frames, and PerformTimeDependentAction asks too while no
 * time is known. Once an answer is accepted, the current time is the device's clock plus a fixed
 * difference, so it runs on without further requests.
 */
#include "network/KVNServerTimeManager.h"

#include "Player.h"
#include "robots/TestServer.h"

using namespace std::chrono_literals;

namespace
{
struct ServerTime : Player
{
    /// Notes what an action is told.
    void Ask()
    {
        time.PerformTimeDependentAction(
            [this](KVNDateTime told, bool isValid)
            {
                // An action that is told "not valid" must get the default time and no other, and
                // the reverse.
                EXPECT_EQ(told != KVNDateTime(), isValid);
                answers.push_back(isValid);
            });
    }

    /// Of the device's clock. The server tells whole seconds.
    std::chrono::minutes Ahead() const
    {
        // Rounding absorbs the lost fraction: a difference of 49:59:59.4 gives 50 hours.
        return std::chrono::round<std::chrono::minutes>(time.currentTime().ToUniversalTime() - KVNDateTime::UtcNow());
    }

    KVNServerTimeManager& time = world.root().AddComponent<KVNServerTimeManager>();
    std::vector<bool> answers;
};
}  // namespace

TEST_F(ServerTime, IsAskedForOnceAndThenRunsOn)
{
    TestServer::ShiftClock(50h);
    NextFrame();
    // One frame sends the request and the next brings the answer. Until then the device's own
    // clock is used.
    EXPECT_FALSE(time.hasEverReceivedServerTime());
    EXPECT_EQ(time.currentTime(), KVNDateTime::Now());

    NextFrame();
    EXPECT_EQ(Ahead(), 50h);
    // Ninety days later the difference is the same, so time has moved on with the device's clock.
    engine.clock().Sleep(90 * 86'400);
    EXPECT_EQ(Ahead(), 50h);

    // Answered without a frame in between, as the time is known. Neither this nor the fetch below
    // sends a second request.
    Ask();
    time.FetchLatestTimeIfNeeded();
    EXPECT_EQ(answers, std::vector{true});
    EXPECT_EQ(TestServer::Count("/time"), 1);
}

TEST_F(ServerTime, BelievesOnlyWholeSecondsBetweenItsMarkers)
{
    // Markers that are missing or in the wrong order, then contents that aren't whole numbers,
    // then numbers out of range. As seconds since 1970 the last two are the final second of the
    // year 9999 and the first of the year 1.
    for (const char* content : {"", "5", "<string>5", "5</string>", "</string><string>5</string>", "<string></string>",
             "<string>5.5</string>", "<string>soon</string>", "<string>9223372036854775807</string>",
             "<string>253402300799</string>", "<string>-62135596800</string>"})
    {
        TestServer::Answer("/time", content);
        // A refused answer leaves the time unknown, so the next Ask sends a new request.
        Ask();
        NextFrame();
        EXPECT_FALSE(answers.back() || time.hasEverReceivedServerTime()) << content;
    }
    // The content would do, but the status makes it a failure.
    TestServer::Answer("/time", "<string>5</string>", 500);
    Ask();
    NextFrame();
    EXPECT_FALSE(answers.back());

    // Text before the marker, spaces and a plus sign are accepted, and 0 is a valid time, not a
    // missing one.
    TestServer::Answer("/time", "<?xml?><string> +0 </string>");
    Ask();
    NextFrame();
    EXPECT_TRUE(answers.back());
    EXPECT_EQ(time.currentTime().ToUniversalTime(), KVNDateTime(1970, 1, 1));
}

TEST_F(ServerTime, IsNotTakenBackByALateFailure)
{
    TestServer::Hang("/time");
    Ask();
    TestServer::Behave();
    // Goes out although the first request is still open, and its answer makes the time known.
    Ask();
    NextFrame();
    EXPECT_EQ(answers, std::vector{true});

    // Now the first request times out. Its action is told true all the same, because a time is
    // known by then, and the failure must not overwrite lastRequestSucceeded.
    engine.clock().Sleep(60);
    NextFrame();
    EXPECT_EQ(answers, (std::vector{true, true}));
    EXPECT_TRUE(time.lastRequestSucceeded());
}
