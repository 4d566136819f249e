/*
 * Photographs the loading screen of a new player from the first moment until the game has begun.
 * The second picture waits for the cat's eye to appear, and the last two are timed from there, so
 * they keep their place however long loading takes.
 */
#include "Subject.h"
#include "engine/files/Settings.h"
#include "robots/BoardPlayer.h"

namespace
{
const Subject start("start", "the first second of a new player",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer::GiveConsent();
        player.Open(Settings::Text("firstScene"));
        photographer.Take("1-asleep");
        BoardPlayer(player).WaitUntil([&] { return player.Sees("loading/eye"); }, "the cat to wake");
        photographer.Take("2-ready");
        player.Wait(0.3f);
        photographer.Take("3-leaving");
        player.Wait(1);
        photographer.Take("4-begun");
    });
}  // namespace
