#include "Subject.h"
#include "robots/BoardPlayer.h"

namespace
{
const Subject shell("shell", "every screen of the game",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer(player).OpenGameOn("first-heart");
        photographer.Take("board");
        player.Tap("toolbar/play");
        player.Wait(1);
        photographer.Take("play-menu");
    });
}  // namespace
