/*
 * Finds the longest frame when screens open, months turn and a crown is celebrated. CalendarPlayer
 * sets up a game with a history of daily challenges, and its LongestFrameOf runs an action and a
 * second of frames through LongestFrameSeconds. The benchmarks for opening build a new player in
 * each iteration, so the screen is opened for the first time, whereas turning months keeps one
 * player with its calendar open. The simple screens are registered from a table, the others by
 * macro.
 */
#include <algorithm>

#include <benchmark/benchmark.h>

#include "LongestFrame.h"
#include "core/flow/KVNISequence.h"
#include "core/time/KVNDateTime.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/controls/Button.h"
#include "engine/drawing/Renderer.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
/// A player with two months of crowns, whose every frame is drawn.
struct CalendarPlayer
{
    CalendarPlayer()
    {
        // The BoardPlayer is a temporary that is gone after this line. The game it opened lives on
        // in the player.
        BoardPlayer(player).OpenGameOn("first-heart", DailyHistory().Crowns(2026, 2, 24).Crowns(2026, 3, 10));
        player.engine.isPictureWanted = true;
        player.engine.renderer()->longestWait = Renderer::LONGEST_WAIT;  // as for a player
        player.Wait(0.5f);
    }

    /// Until a second after it.
    double LongestFrameOf(const std::function<void()>& action)
    {
        int frames = 0;
        // The old value of the counter is compared, so 0 to 59 let a frame run and 60 ends it:
        // exactly 60 frames, which is one second.
        return LongestFrameSeconds(player, action, [&] { return frames++ < 60; });
    }

    // Although it is declared last, the player is already built when the body of the constructor
    // runs.
    RobotPlayer player;
};

void OpenCalendar()
{
    NimbrelUIManager::gameInstance()->ShowDailyChallengeCalendar();
}

/// For the first time in a run.
template <class Show>
void LongestFrameOfOpening(benchmark::State& state, Show show)
{
    // The temporary player lives until the end of the statement, and its setup is over before
    // LongestFrameOf starts its clock. The UI manager is fetched inside the action, when the new
    // game already exists.
    for (auto _ : state)
        state.SetIterationTime(CalendarPlayer().LongestFrameOf([&] { show(*NimbrelUIManager::gameInstance()); }));
}
// Each lambda passed in has a type of its own, so each screen gets its own instance of the
// template. The name is put together here, for example LongestFrameOfOpening/play.
const auto MeasureOpening = [](const char* name, auto show)
{
    return benchmark::RegisterBenchmark(
        (std::string("LongestFrameOfOpening/") + name).c_str(), LongestFrameOfOpening<decltype(show)>, show)
        ->UseManualTime()
        ->Iterations(1)
        ->Unit(benchmark::kMillisecond);
};
// Filling this table at program start is what registers the benchmarks. MeasureOpening has to
// stand above it, as it is called while the table is being filled.
const benchmark::internal::Benchmark* const SCREENS[] = {
    MeasureOpening("play", [](NimbrelUIManager& ui) { ui.ShowPlayMenu(); }),
    MeasureOpening("settings", [](NimbrelUIManager& ui) { ui.ShowSettingsMenu(); }),
    MeasureOpening("statistics", [](NimbrelUIManager& ui) { ui.ShowStatisticsMenu(); }),
    MeasureOpening("how to play", [](NimbrelUIManager& ui) { ui.ShowHowToPlay({}); }),
    MeasureOpening("progression", [](NimbrelUIManager& ui) { ui.ShowProgressionUI(/*isInteractable*/ true); }),
    MeasureOpening("cats", [](NimbrelUIManager& ui) { ui.ShowSkinCustomizationMenu(); }),
    MeasureOpening("skins", [](NimbrelUIManager& ui) { ui.ShowSkinPickerMenu(); }),
    MeasureOpening("more games", [](NimbrelUIManager& ui) { ui.ShowMoreGamesMessageBox(); }),
};

void LongestFrameOfOpeningTheCalendar(benchmark::State& state)
{
    for (auto _ : state)
        state.SetIterationTime(CalendarPlayer().LongestFrameOf(OpenCalendar));
}
BENCHMARK(LongestFrameOfOpeningTheCalendar)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void LongestFrameOfTurningAMonth(benchmark::State& state)
{
    CalendarPlayer calendar;
    // Opens the calendar and ignores the time, so that the loop measures the turning alone.
    calendar.LongestFrameOf(OpenCalendar);
    bool isBackwards = false;
    for (auto _ : state)
    {
        // The first turn goes back and the second forward again, so the four iterations switch
        // between two months and end where they began.
        isBackwards = !isBackwards;
        // The arrow is looked up before the measurement. Only its click and the frames after it
        // are timed.
        Button& arrow =
            calendar.player.Find(isBackwards ? "dailyCalendar/previous" : "dailyCalendar/next")->Need<Button>();
        state.SetIterationTime(calendar.LongestFrameOf([&] { arrow.onClick.Trigger(); }));
    }
}
BENCHMARK(LongestFrameOfTurningAMonth)->UseManualTime()->Iterations(4)->Unit(benchmark::kMillisecond);

/// With the two trophies of this year, and then turning to the twelve of the year before.
void LongestFrameOfTheTrophyRoom(benchmark::State& state)
{
    for (auto _ : state)
    {
        CalendarPlayer calendar;
        // The archive gets its twelve months before the room opens, so they are there when the
        // player turns to that year.
        for (int month = 1; month <= 12; ++month)
            DailyHistory().Crowns(2025, month, 28).AddTo(VYKDailyChallengeManager::instance()->archives());
        const auto millisecondsOfTapping = [&](const char* name) {
            // The counters are shown as they are, while the iteration time is given in seconds and
            // converted by the library. Hence the factor: 0.025 seconds become 25.
            return 1000 *
                   calendar.LongestFrameOf([&] { calendar.player.Find(name)->Need<Button>().onClick.Trigger(); });
        };

        // The order matters: the room must be open before its arrow can be tapped, and the month
        // is tapped after turning to the full year.
        state.SetIterationTime(calendar.LongestFrameOf([] { NimbrelUIManager::gameInstance()->ShowTrophyRoom(); }));
        state.counters["ms of a full year"] = millisecondsOfTapping("trophyRoom/previous");
        state.counters["ms of a month"] = millisecondsOfTapping("trophyRoom/August");
    }
}
BENCHMARK(LongestFrameOfTheTrophyRoom)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

/// The first of a run, which builds the banner and its calendar.
void LongestFrameOfACrown(benchmark::State& state)
{
    for (auto _ : state)
    {
        CalendarPlayer calendar;
        // Declared outside the actions, because the sequence is created in one measurement and
        // started in the next.
        std::shared_ptr<KVNISequence> step;
        double longest = calendar.LongestFrameOf(
            [&] {
                step = NimbrelUIManager::gameInstance()->CreateDailyChallengeCrownVictorySequence({2026, 3, 10});
            });
        // Creating and starting are measured apart, each with a second of frames, and the worse of
        // the two is kept.
        longest = std::max(longest, calendar.LongestFrameOf([&] { step->StartSequence({}); }));
        // Seven more seconds with nothing done from here, so that slow frames later in the running
        // sequence count too.
        for (int second = 1; second < 8; ++second)
            longest = std::max(longest, calendar.LongestFrameOf([] {}));
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfACrown)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}  // namespace
