#include "Subject.h"
#include "content/NimbrelUserSettings.h"
#include "robots/BoardPlayer.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
/// One picture at each of these seconds from now.
void TakeSeries(Photographer& photographer, const std::string& what, std::initializer_list<float> times)
{
    float now = 0;
    int number = 0;
    for (const float time : times)
    {
        photographer.player.Wait(time - std::exchange(now, time));
        photographer.Take(what + "-" + std::to_string(++number));
    }
}

const Subject win("win", "the banner and the results, as they come",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        board.OpenGameOn("medium-easy-swan");
        board.Solve();
        board.WaitUntil([&] { return player.Sees("victoryBanner"); }, "the banner");
        TakeSeries(photographer, "banner", {0.45f, 0.6f, 0.8f, 1.4f});
        NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left);
        TakeSeries(photographer, "banner-left-hand", {0.3f});

        board.WaitUntil([&] { return player.Sees("results"); }, "the results");
        TakeSeries(photographer, "quip", {0.2f, 0.5f, 2.5f});
        NimbrelUIManager::gameInstance()->ShowNimbrelResultsMenu(
            /*showQuip*/ false, /*isPurrfect*/ false, /*showConfetti*/ true);
        TakeSeries(photographer, "paw", {0.5f, 1.5f, 2.3f});
    });
}  // namespace
