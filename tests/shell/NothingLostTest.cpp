/*
 * Checks that a player's progress and choices survive a save that can't be opened, a choice made
 * on a screen still open, and a restoring link. Each test prepares the files on disk or the launch
 * link first, lets the real game act, then reads back what the game shows or what lies on disk.
 * The order matters, for the game must find the prepared save or link when it starts.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNPrefbook.h"
#include "core/values/KVNHash.h"
#include "device/Phone.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "progression/levels/VYKProgressionManager.h"
#include "robots/BoardPlayer.h"
#include "shell/menus/MenuPlayer.h"

namespace
{
/// Nobody can open the file for as long as this lives, not even root: a link to itself stands in its place.
struct Unopenable
{
    // The order of the two counts: members are initialized as declared, and the second takes its
    // folder from the first.
    const std::filesystem::path file, elsewhere = file.parent_path() / "elsewhere";

    explicit Unopenable(const char* name) : file(DataFolder::Path() / name)
    {
        // The real file has to move away first, as a link can't be made where a file already
        // stands.
        std::filesystem::rename(file, elsewhere);
        std::filesystem::create_symlink(file, file);
    }
    ~Unopenable()
    {
        // Still a link means that nobody replaced the file in the meantime. Renaming the real one
        // back then takes the link's place.
        EXPECT_TRUE(std::filesystem::is_symlink(file)) << "it was put aside or written over";
        std::filesystem::rename(elsewhere, file);
    }
};

void AtLevel40(KVNIStorageWriter& save)
{
    save.SetUInt("Progression_Level", 40);
}

std::string LinkToLevel50()
{
    // The hash covers the level's digits followed by the salt, so the 50 in the hashed text must
    // be the same as the one after prgrst.
    return "game://launch?prgrst=50&prgrsth=" + CalcMD5("50" + Settings::Text("progressionRestoreSalt"));
}
}  // namespace

TEST(NothingLost, AStartThatCantOpenTheSaveSaysSoAndWaitsForIt)
{
    RobotPlayer player;
    BoardPlayer board(player);
    BoardPlayer::WriteSave("first-heart", AtLevel40);
    ConsoleWatch::AllowErrors();
    {
        // The inner block ends the obstacle: when it closes, the destructor brings the file back
        // while the game still runs, and the wait below sees whether it goes on by itself.
        const Unopenable save("KVNPrefbookA.txt");
        player.Open(Settings::Text("firstScene"));
        board.WaitUntil([&] { return player.Sees("loading/failure"); }, "the bad news");
        // Leaves the game and returns while the save is still out of reach. Neither may start a
        // second book beside the one that can't be opened.
        player.engine.SetPaused(true);
        player.engine.SetPaused(false);
        EXPECT_FALSE(std::filesystem::exists(DataFolder::Path() / "KVNPrefbookB.txt"));
    }
    board.WaitUntil([&] { return !player.Sees("loading"); }, "the game");
    // Level 40 can only come from the save written above, so the game has read it after all and
    // not begun afresh.
    EXPECT_EQ(VYKProgressionManager::instance()->playerLevel(), 40u);
}

TEST(NothingLost, PreferencesThatCantBeOpenedStay)
{
    const std::filesystem::path file = DataFolder::Path() / "preferences.json";
    Files::Write(file, R"({"consent": 1})");
    {
        const Unopenable preferences("preferences.json");
        ConsoleWatch::ExpectError("left alone");
        // Opened while the link stands, so it never learns of the consent. If its flush went
        // through, a file with nothing but "other" would replace the player's.
        Preferences ofThisStart(file);
        ofThisStart.SetInt("other", 2);
        EXPECT_THROW(ofThisStart.Flush(), FileError);
    }
    // A new object, so that the answer comes from the file and not from what the first one holds
    // in memory.
    EXPECT_EQ(Preferences(file).GetInt("consent"), 1);
}

TEST(NothingLost, AChoiceIsOnDiskWhileItsScreenIsStillOpen)
{
    MenuPlayer player;
    BoardPlayer(player).OpenGameOn("first-heart", AtLevel40);
    // Compares the entry on disk before and after the choice. The key must be in the save already,
    // and the choice must really change its value, or the test fails although the game did save.
    const auto isSavedAtOnce = [&](const char* key, const std::function<void()>& choose)
    {
        const KVNDictionaryStorage::Value before = BoardPlayer::ReadSave().entries().at(key);
        choose();
        player.Wait(0.1f);
        EXPECT_NE(BoardPlayer::ReadSave().entries().at(key), before) << key;
    };
    const std::string catSkins = "CatManager_CatSkinDefinitionsList";
    NimbrelCatManager& cats = *NimbrelCatManager::instance();
    const auto type = cats.catSkins().GetCatTypeForID("cat_rusty_pirate");

    player.Choose("header/gear");
    KVNAppManager::instance()->SaveApplicationState();
    isSavedAtOnce("MusicEnabled", [&] { player.Tap("Music"); });
    isSavedAtOnce("Progression_Title_ID", [&] { VYKProgressionManager::instance()->SetSelectedTitleID(1); });
    isSavedAtOnce(catSkins.c_str(), [&] { cats.AdoptSkin(type, "cat_rusty_pirate"); });
    // Needs the adoption one line above: the skin list has to differ from the default before a
    // reset can change it.
    isSavedAtOnce(catSkins.c_str(), [&] { cats.ResetSkinsToDefault(); });
    isSavedAtOnce("CatManager_CatSkinType", [&] { cats.SwitchToSkinType(NimbrelCatManager::SkinType::Block); });
    isSavedAtOnce("Progression_Level",
        [&]
        {
            Phone::instance().launchLink = LinkToLevel50();
            // Losing and regaining the focus is how the running game comes to see the new link,
            // which lifts the stored level from 40 to 50.
            player.engine.SetFocus(false);
            player.engine.SetFocus(true);
        });
}

TEST(NothingLost, WhatALinkRestoresAtTheStartIsOnDiskBeforeTheFirstMove)
{
    RobotPlayer player;
    // Has to be set before the game opens. The save says 40, so a 50 can only have come from the
    // link.
    Phone::instance().launchLink = LinkToLevel50();
    BoardPlayer(player).OpenGameOn("first-heart", AtLevel40);
    EXPECT_EQ(VYKProgressionManager::instance()->playerLevel(), 50u);
    EXPECT_EQ(BoardPlayer::ReadSave().GetUInt("Progression_Level", 0), 50u);
}
