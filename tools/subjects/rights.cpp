/*
 * Walks through the privacy rights of a Californian in one run, from the settings down to the
 * deletion of the data. The phone's country is switched before the game opens and put back at the
 * end. The deletion comes last, as the steps before it need the player's data.
 */
#include "Subject.h"
#include "device/Phone.h"
#include "robots/BoardPlayer.h"

namespace
{
const Subject rights("rights", "a Californian opts out, asks for a copy of the data, and has it deleted",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        const auto tap = [&](const char* button, const char* picture = nullptr)
        {
            player.Tap(button);
            player.Wait(1.2f);
            if (picture)
                photographer.Take(picture);
        };
        // exchange() sets the new country and hands back the old one, which the last line of the
        // run restores.
        const std::string countryBefore = std::exchange(Phone::instance().country, "US");
        BoardPlayer(player).OpenGameOn("first-heart");
        player.Wait(8);  // until the services know the player's ids
        tap("header/gear");
        tap("Legal");
        tap("UserData", "1-list");

        tap("californiaRights", "2-opt-out");
        tap("californiaOptOut/choice");
        tap("californiaOptOut/done", "3-opted-in");
        tap("messageBox/button1");

        tap("userDataPortability");
        // Typed in two parts so that a picture shows the unfinished phrase; the button is tapped
        // once "copy my data" is complete.
        player.Type("copy my");
        photographer.Take("4-typing");
        player.Type(" data");
        tap("confirmation/copy", "5-status");
        tap("requestStatus/done");

        tap("userDataDeleteMyData", "6-warning");
        tap("messageBox/button2");
        player.Type("delete my data");
        player.Wait(0.2f);
        photographer.Take("7-typed");
        tap("confirmation/delete", "8-farewell");
        Phone::instance().country = countryBefore;
    });
}  // namespace
