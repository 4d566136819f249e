/*
 * Photographs the daily challenges: the calendar, its months, a win and the message boxes. Each
 * show starts by opening the same board with the same invented history, so that its calendar is
 * not empty, and then drives the game by taps and direct calls to its managers. The last subject
 * has no show of its own and names the others as its parts.
 */
#include "Subject.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeNewFeaturePrompt.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
DailyHistory BusyPlayer()
{
    return DailyHistory().Month(2026, 2, "JJcJJ.JJJcJJv.JJcJJJJ.JJcJ.J").Month(2026, 3, "JJcJ.JJc.vJ.J");
}

void OpenCalendar(RobotPlayer& player)
{
    NimbrelUIManager::gameInstance()->ShowDailyChallengeCalendar();
    player.Wait(1);
}

const Subject month("month", "the calendar of daily challenges and its help",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        const auto tap = [&](const char* name, const char* picture, float seconds = 1)
        {
            player.Tap(name);
            player.Wait(seconds);
            photographer.Take(picture);
        };
        BoardPlayer(player).OpenGameOn("first-heart", BusyPlayer());
        OpenCalendar(player);
        photographer.Take("today");
        tap("dailyCalendar/day6", "solved");
        player.Tap("dailyCalendar/previous");
        // Twelve pictures 0.035 s apart cover the first 0.42 s after the tap, which is why nothing
        // waits between the two.
        photographer.TakeStrip("turning", [&](int) { player.Wait(0.035f); });
        photographer.Take("before");
        tap("dailyCalendar/help", "help-crowns", 3);
        tap("dailyHelp/next", "help-trophies", 4);
        tap("dailyHelp/next", "help-jewels", 3);
    });

const Subject year("year", "the calendar in each of the twelve months",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer(player).OpenGameOn("first-heart", BusyPlayer());
        photographer.TakeStrip("months",
            [&](int picture)
            {
                // The first picture shows the calendar as it is; each later one must close it
                // before the date moves.
                if (picture > 0)
                {
                    player.PressBack();
                    player.Wait(0.5f);
                    // 30.4 days is about a twelfth of a year, so eleven sleeps move the date by
                    // some 334 days and each picture lands about a month after the last.
                    player.engine.clock().Sleep(30.4 * 86400);
                    const KVNDateTime today = KVNDateTime::Today();
                    // Each month gets one more character of history than the one before: picture 3
                    // takes "JcJ", and picture 11 all eleven of them.
                    DailyHistory()
                        .Month(today.year(), today.month(), std::string("JcJJ.JJJcJJ").substr(0, picture))
                        .AddTo(VYKDailyChallengeManager::instance()->archives());
                }
                OpenCalendar(player);
            });
    });

const Subject crown("crown", "a daily win: the crown's flight, and the trophy that it brings",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        // Waits for a named thing to appear rather than for a fixed time, since how long the game
        // takes to get there is not known here.
        const auto waitFor = [&](const char* name) { board.WaitUntil([&] { return player.Sees(name); }, name); };
        board.OpenGameOn("first-heart", BusyPlayer());
        OpenCalendar(player);
        player.Tap("dailyCalendar/play");
        waitFor("toast");
        player.Wait(1.5f);
        photographer.Take("toast");

        board.Solve();
        waitFor("dailyVictory");
        player.Wait(0.8f);
        photographer.Take("new");
        photographer.TakeStrip("flight", [&](int) { player.Wait(0.15f); });
        photographer.TakeStrip("meter", [&](int) { player.Wait(0.28f); });
        // The two strips before this cover about 5 s; the trophy is awaited by name so that its
        // own strip starts when it appears.
        waitFor("dailyVictory/metal");
        photographer.TakeStrip("trophy-coming", [&](int) { player.Wait(0.12f); });
        photographer.Take("trophy");
    });

const Subject notices("notices", "the message boxes about daily challenges",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer(player).OpenGameOn("first-heart", BusyPlayer());
        player.Wait(2);
        // Closes its box again and waits, so that the next one opens over the bare board.
        const auto show = [&](const char* what, const std::function<void()>& box)
        {
            box();
            player.Wait(1);
            photographer.Take(what);
            player.PressBack();
            player.Wait(1);
        };
        VYKDailyChallengeManager& challenges = *VYKDailyChallengeManager::instance();
        show("new", NimbrelDailyChallengeNewFeaturePrompt::Show);
        show("intro", [&] { challenges.introPrompt.ShowDailyChallengeIntroPrompt(); });
        show("today", [&] { challenges.inGameReminder.Show(); });
        show("reminders", [&] { challenges.notificationPrompt.Show(); });
        show("jewels", [&] { challenges.ShowNonJeweledPrompt(); });
        show("month-ends", [&] { challenges.monthExpirationNotification.Show(); });
        show("no-board",
            [] { NimbrelUIManager::gameInstance()->ShowDailyChallengeNetworkNotAvailableMessageBox({}, {}); });
    });

const Subject calendar(
    "calendar", "all of the daily calendar", std::vector<std::string>{"month", "year", "crown", "notices"});
}  // namespace
