/*
 * Plays two days of the daily goals in one sitting, from the first toast to a goal reached on the
 * next day. It is one long chain: each step needs the screen that the step before it left open.
 */
#include "Subject.h"
#include "seasons/SeasonsAssets.h"

namespace
{
const Subject goals("goals", "the toy's daily goals: toasts, the screen, awards, new goals, the tutorial",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        RobotPlayer& player = photographer.player;
        // Waits before the picture, while tap waits after the tap; a tap and a take in a row add
        // up both waits.
        const auto take = [&](float seconds, const char* what)
        {
            player.Wait(seconds);
            photographer.Take(what);
        };
        const auto tap = [&](const char* name, float seconds)
        {
            player.Tap(name);
            player.Wait(seconds);
        };
        player.Open("scenes/seasons.xml");
        take(2.6f, "new-goals");
        // The first picture comes after 2.1 s, the other eleven 0.14 s apart.
        photographer.TakeStrip("folding", [&](int picture) { player.Wait(picture ? 0.14f : 2.1f); });

        tap("header/gear", 1);
        take(0.5f, "settings");
        tap("SETTINGS_MENU/done", 1);
        tap("toolbar/games", 1);
        take(1.6f, "tutorial");
        tap("goalsTutorial/next", 0.6f);
        take(2, "tutorial-bonus");
        tap("goalsTutorial/close", 1);
        take(0.5f, "screen");
        tap("goals/goal1/skip", 1);
        photographer.Take("skip");
        tap("messageBox/button1", 0.6f);
        tap("goals/goal3/play", 1);
        tap("place/move", 0.3f);
        tap("place/win", 0.5f);
        photographer.TakeStrip("awards", [&](int) { player.Wait(0.9f); });

        // Whatever else the awards bring is answered.
        for (int seconds = 0; seconds < 12; ++seconds, player.Wait(1))
            for (const char* way : {"levelUp/primary", "messageBox/button1"})
                if (player.CanTouch(way))
                    player.Tap(way);
        tap("goals/doneButton", 1);
        tap("place/nextDay", 12);
        // Tapped without a wait, so that the strip shows the screen from its first quarter of a
        // second on.
        player.Tap("toolbar/games");
        photographer.TakeStrip("next-day", [&](int) { player.Wait(0.25f); });
        player.Wait(2);
        tap("goals/goal1/play", 1);
        for (int move = 0; move < 5; ++move)
            tap("place/move", 0.2f);
        take(1, "reached");
    });
}  // namespace
