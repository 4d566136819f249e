/*
 * Photographs the first run of a new player and the bars around the board, and gathers these with
 * other subjects under one name. The newcomer goes through the real first scene, while the bars
 * start from a given board with some cats in place.
 */
#include "Subject.h"
#include "content/NimbrelUserSettings.h"
#include "engine/files/Settings.h"
#include "robots/BoardPlayer.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
// The members are found by id, and some are defined in other files, so renaming a subject means
// changing this list too.
const Subject shell(
    "shell", "every screen of the game", {"newcomer", "bars", "menus", "offers", "win", "levels", "looks"});

const Subject newcomer("newcomer", "what a new player sees first",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        // Consent is given before the scene opens, so that the run goes from loading to how to
        // play without a question.
        BoardPlayer::GiveConsent();
        player.Open(Settings::Text("firstScene"));
        photographer.Take("loading");
        board.WaitUntil([&] { return !player.Sees("loading"); }, "the start");
        player.Wait(1);
        photographer.Take("how-to-play");
        player.Tap("howToPlay/close");
        player.Wait(1);
        photographer.Take("first-board");
    });

const Subject bars("bars", "header, toolbar and play menu, for either hand",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        const auto tapAndTake = [&](const char* button, const char* what)
        {
            player.Tap(button);
            player.Wait(1);
            photographer.Take(what);
        };

        board.OpenGameOn("medium-hard-cat-with-eyes");
        // Puts cats on the board, so that the tap on clear further down has something to remove.
        board.PlaceCats(4);
        tapAndTake("toolbar/hint", "hint");
        tapAndTake("toolbar/play", "play-menu");
        player.Tap("playMenu/cancel");
        player.Wait(1);

        // Handedness and badge are changed while the game runs; the wait after the next tap gives
        // the bars time to follow.
        NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left);
        NimbrelUIManager::gameInstance()->SetToolbarButtonBadged(NimbrelToolbarButton::Themes, true);
        tapAndTake("toolbar/clear", "left-hand");
    });
}  // namespace
