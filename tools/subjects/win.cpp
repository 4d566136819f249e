/*
 * Plays one board through to its win and photographs what follows: the banner, the results with
 * their quip, then the results menu opened again with confetti and no quip. Each shot relies on
 * the screen left by the steps before it, so the order and the waits matter.
 */
#include "Subject.h"
#include "content/NimbrelUserSettings.h"
#include "robots/BoardPlayer.h"
#include "shell/results/NimbrelResultsScreenElements.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
void ShowEveryCat(Photographer& photographer, const Phrase& date)
{
    // The results must already be on screen, because the lookup is used directly.
    auto& results =
        *photographer.player.Find("results")->GetComponentsInChildren<NimbrelResultsScreenElements>().front();
    results.ShowDate(date);
    // The date also picks the strip's name, so the dated and undated runs stay distinct.
    photographer.TakeStrip(date.empty() ? "every-cat" : "every-cat-with-date",
        [&](int cat)
        {
            results.ShowQuip(CatDefinition::uniqueCatTypeList[cat], "It is warm in here.");
            photographer.player.Wait(0.5f);
        });
    // Clears the date so it doesn't carry over into later shots.
    results.ShowDate({});
}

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
        // Starts as soon as the results are seen, to catch the quip arriving; the longer wait
        // precedes the still.
        photographer.TakeStrip("quip-coming", [&](int) { player.Wait(0.08f); });
        player.Wait(1.5f);
        photographer.Take("quip");
        ShowEveryCat(photographer, {});
        ShowEveryCat(photographer, "Deal 12/27/2026");

        NimbrelUIManager::gameInstance()->ShowNimbrelResultsMenu(
            /*showQuip*/ false, /*isPurrfect*/ false, /*showConfetti*/ true);
        photographer.TakeStrip("paw-coming", [&](int) { player.Wait(0.2f); });
        photographer.Take("paw");
    });
}  // namespace
