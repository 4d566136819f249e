#include "Subject.h"

namespace
{
const Subject shell("shell", "every screen of the game",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        player.Open("scenes/sample.xml");
        player.Wait(3);
        photographer.Take("board");
        player.Tap("toolbar/play");
        player.Wait(1);
        photographer.Take("play-menu");
    });
}  // namespace
