/*
 * Photographs what wins bring: experience, levels, titles and skins. Instead of playing many
 * games, it tops up the player's experience to just below a level and lets one solved board do the
 * rest. The pictures then follow the animations by waiting for a named view and counting seconds
 * from there. Experience is only added, so the levels have to be visited in rising order.
 */
#include "Subject.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/save/KVNIStorageWriter.h"
#include "progression/levels/VYKProgressionManager.h"
#include "robots/BoardPlayer.h"

namespace
{
/// The next win reaches that level.
void ComeCloseTo(unsigned level)
{
    // Leaves 70 points to go: if 500 are missing, 430 are added. At least 70 must be missing, as
    // the sum is unsigned, and the win has to bring 70 or more.
    VYKProgressionManager& progression = *VYKProgressionManager::instance();
    progression.AddExpToPlayer(static_cast<unsigned>(progression.GetRemainingExpThresholdForPlayerLevel(level)) - 70);
    // Titles passed on the way up should not show as new beside the one that the win brings.
    progression.MarkAllTitlesAsSeen();
}

const Subject levels("levels", "XP that fly into the bar, new levels and their rewards, the list of titles",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        // The name serves twice, as the view to look for and as the text that says what is
        // awaited.
        const auto waitFor = [&](const char* name) { board.WaitUntil([&] { return player.Sees(name); }, name); };
        const auto take = [&](float seconds, const char* what)
        {
            player.Wait(seconds);
            photographer.Take(what);
        };
        // Returns as soon as the banner is there, so the waits of the pictures that follow count
        // from that moment.
        const auto winLevel = [&](unsigned level)
        {
            ComeCloseTo(level);
            board.Solve();
            waitFor("xpBanner");
        };
        // Leaves the level view and then the results, which brings the next board for the
        // following win.
        const auto goOn = [&]
        {
            player.Tap("levelUp/primary");
            player.Wait(3);
            player.Tap("results/next");
            player.Wait(1);
        };

        board.OpenGameOn("first-rocket");  // where everybody reaches it
        winLevel(2);
        take(1.1f, "sparks");
        // Waits add up: this is about 1.52 seconds after the banner, so a change to the wait above
        // moves this picture too.
        take(0.42f, "flash");
        waitFor("levelUp");
        take(0.45f, "present");
        take(1, "skin");
        goOn();

        winLevel(25);
        waitFor("levelUp");
        take(2.2f, "significant");
        goOn();

        winLevel(39);
        waitFor("levelUp");
        take(2.6f, "title");
        player.Tap("xpBar/open");
        take(0.5f, "titles");
        // The list of titles was opened over the level view and must be closed before goOn can tap
        // the button there.
        player.PressBack();
        player.Wait(0.5f);
        goOn();

        board.WaitForCats();
        player.Wait(1);
        player.Tap("toolbar/play");
        take(1, "menu");
    });

const Subject looks("looks", "the first choice between cats and blocks, the collection, the skins of one cat",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        BoardPlayer board(player);
        const auto tap = [&](const char* name, const char* picture = nullptr)
        {
            player.Tap(name);
            player.Wait(1);
            if (picture)
                photographer.Take(picture);
        };

        // Changes the save before the game opens, so that the player counts as one who has not
        // chosen a style yet and is asked after the win.
        board.OpenGameOn(
            "first-heart", [](KVNIStorageWriter& save) { save.SetBool("GameLogic_Has_Selected_Style", false); });
        board.Solve();
        board.WaitUntil([&] { return player.Sees("styleChoice"); }, "the choice");
        player.Wait(1);
        photographer.Take("choice");
        tap("styleChoice/cats/button");
        board.WaitForCats();
        player.Wait(1);

        // No win follows here; the added experience alone lifts the player to just below level 44
        // before the collection is opened.
        ComeCloseTo(44);
        NimbrelCatManager& cats = *NimbrelCatManager::instance();
        // Puts on the second skin of each type. at() throws if a type has fewer than two.
        for (const auto type : CatDefinition::uniqueCatTypeList)
            cats.AdoptSkin(type, cats.GetSkinsForCurrentSkinType(type).at(1).id);
        player.Wait(0.5f);
        tap("toolbar/looks", "cats");
        tap("collection/reverseLargeLBlock", "picker");
        tap("picker/close");
        tap("collection/blocks", "blocks");
        tap("collection/horizontalBlock", "block-picker");
    });
}  // namespace
