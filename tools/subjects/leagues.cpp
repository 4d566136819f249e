/*
 * Shows the leagues from the first help page to a promotion. Points and tiers are set directly
 * through the manager, while games are won by tapping, so that results and ranking play as they do
 * for a player. The hub must be open for this, as each win starts from the button for the next
 * game.
 */
#include "Subject.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "seasons/SeasonsAssets.h"

namespace
{
const Subject leagues("leagues", "leagues: how to play, the standings, a game's points, a new league",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        RobotPlayer& player = photographer.player;
        player.Open("scenes/seasons.xml");
        player.Wait(2);
        VYKLeaguesManager& manager = *VYKLeaguesManager::instance();
        const auto take = [&](float seconds, const char* what)
        {
            player.Wait(seconds);
            photographer.Take(what);
        };
        // Ranks follow from points, so the points are set first, and the ranking and its refresh
        // come after.
        const auto giveHuman = [&](int points)
        {
            manager.GetHumanPlayerParticipantData()->SetPoints(points);
            manager.UpdateRanking();
            manager.RefreshPointsAndRanks();
        };

        // A win may also bring goals and levels, which come first.
        const auto win = [&]
        {
            player.Tap("nextGame/play");
            player.Wait(1);
            player.Tap("game/win");
            // Looks once a second, for at most 40 s, and clears away whatever else came up until
            // the results can be touched.
            for (int second = 0; second < 40 && !player.CanTouch("leagueResults/next"); ++second)
            {
                for (const char* way : {"levelUp/primary", "goalsTutorial/close", "goals/doneButton"})
                    if (player.CanTouch(way))
                        player.Tap(way);
                player.Wait(1);
            }
            player.Wait(1);
        };

        VYKLeaguesUIManager::instance()->ShowLeaguesHubUI();
        take(1.5f, "help");
        player.Tap("leaguesHelp/ok");
        take(1, "lowest");

        giveHuman(25);
        win();
        take(0, "results");
        player.Tap("leagueResults/next");
        // The waits add up: the four pictures fall at 1.6, 3, 4.2 and 9.2 s after the tap.
        take(1.6f, "flight");
        take(1.4f, "points");
        take(1.2f, "climb");
        take(5, "standings");

        giveHuman(790);
        manager.PromoteLeaguesTier();
        manager.RefreshIsPromoting();
        VYKLeaguesUIManager::instance()->RefreshHubUI(
            /*shouldScrollToPlayer*/ true, /*needsToPlayRankAnimation*/ false);
        take(0.5f, "sofa");
        win();
        player.Tap("leagueResults/next");
        player.Wait(5);
        // Waits up to ten seconds more, as the promotion has no fixed moment to appear.
        for (int second = 0; second < 10 && !player.Sees("promotion"); ++second)
            player.Wait(1);
        take(1, "promotion");
        player.Tap("promotion/next");
        take(6, "highest");
    });
}  // namespace
