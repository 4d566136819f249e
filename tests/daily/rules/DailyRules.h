#pragma once

#include <gmock/gmock.h>

#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/Engine.h"
#include "robots/DailyHistory.h"

/// A game that has no boards: it notes what it is asked to deal.
struct BoardlessDailyManager : VYKDailyChallengeManager
{
    using VYKDailyChallengeManager::numMaxDaysPlayableInFuture;

    void PlayDailyChallengeGame(KVNDateTime date) override { played = date; }
    void DealNextBestDailyChallengeGame() override { played = GetNextBestAvailableDailyChallengeDate(Today()); }
    bool IsDailyChallengeInProgress(KVNDateTime date) const override { return played == date; }
    std::vector<int> GetNotificationRequestCodes() const override { return {100, 101, 102, 103, 104}; }
    std::string GetLargeNotificationIcon() const override { return {}; }

    KVNDateTime played;
};

/// The rules alone. It is 14 March 2026, 9:00, for the device and, until a test says otherwise, for the server.
struct DailyRules : testing::Test
{
    struct Server : KVNITimeProvider, Referable
    {
        KVNDateTime currentTime() const override { return time.value_or(KVNDateTime::Now()); }

        std::optional<KVNDateTime> time;
    };

    DailyRules() { daily.Init(&server); }

    static KVNDateTime February(int day) { return KVNDateTime(2026, 2, day); }
    static KVNDateTime March(int day, KVNTicks timeOfDay = {}) { return KVNDateTime(2026, 3, day, timeOfDay); }
    void Give(const DailyHistory& history) { history.AddTo(daily.archives()); }
    std::string Days(int year, int month) const { return DailyHistory::Draw(daily.archives(), year, month); }

    Engine engine{std::make_unique<ManualClock>()};
    Server server;
    BoardlessDailyManager& daily = engine.world().root().AddComponent<BoardlessDailyManager>();
};
