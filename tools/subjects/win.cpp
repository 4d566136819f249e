#include "Subject.h"
#include "content/NimbrelUserSettings.h"
#include "robots/BoardPlayer.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
const Subject win("win", "the banner and the results, as they come",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        board.OpenGameOn("medium-easy-swan");
        board.Solve();
        board.WaitUntil([&] { return player.Sees("victoryBanner"); }, "the banner");
        photographer.TakeStrip("banner-coming", [&](int) { player.Wait(0.11f); });
        photographer.Take("banner");
        NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left);
        player.Wait(0.3f);
        photographer.Take("banner-left-hand");

        board.WaitUntil([&] { return player.Sees("results"); }, "the results");
        photographer.TakeStrip("quip-coming", [&](int) { player.Wait(0.08f); });
        player.Wait(1.5f);
        photographer.Take("quip");

        NimbrelUIManager::gameInstance()->ShowNimbrelResultsMenu(
            /*showQuip*/ false, /*isPurrfect*/ false, /*showConfetti*/ true);
        photographer.TakeStrip("paw-coming", [&](int) { player.Wait(0.2f); });
        photographer.Take("paw");
    });
}  // namespace
