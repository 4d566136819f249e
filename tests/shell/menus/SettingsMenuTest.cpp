/*
 * Opens the settings from the middle of a board and checks that every row does what it says, on
 * the screen, in the game behind and in the save. The fixture opens a board and taps the gear;
 * from there the tests go through the menus by row name and come back by button, back key or a tap
 * beside. Settings and statistics are read from their shared instances, while the board player
 * tells whether the game can go on. The last test ends one player and starts another, which finds
 * only what was saved.
 */
#include "MenuPlayer.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/KVNMusicManager.h"
#include "content/texts/KVNLocalization.h"
#include "engine/files/Settings.h"
#include "game/NimbrelGameLogic.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "robots/BoardPlayer.h"
#include "statistics/NimbrelStatistics.h"

using testing::ElementsAre;

namespace
{
/// In the middle of a board, with the settings open.
struct InSettings : MenuPlayer
{
    // The device decides the layout: on a tablet one list takes the place of another, and a tap
    // beside closes it.
    explicit InSettings(std::string_view device = "phone") : MenuPlayer(device)
    {
        board.OpenGameOn("first-heart");
        Choose("header/gear");
    }
    BoardPlayer board{*this};
};

struct SettingsMenu : testing::Test, InSettings
{
};

// The parameter is the name of the device, and each one runs the whole round of menus.
class EveryMenu : public testing::TestWithParam<const char*>
{
};

const NimbrelUserSettings& Chosen()
{
    return NimbrelUserSettings::instance();
}
}  // namespace

TEST_P(EveryMenu, OpensIsTurnedAndLeadsBackByTouchAndByKey)
{
    struct Case
    {
        // The row to tap in the settings, and the button on the screen it opens that leads back.
        const char *row, *wayOut;
    };
    const Case cases[] = {{"CustomizeCats", "collection/done"}, {"Statistics", "STATISTICS_MENU/done"},
        {"Legal", "LEGAL_MENU/done"}, {"HowToPlay", "howToPlay/close"}};
    InSettings player(GetParam());
    for (const auto& [row, wayOut] : cases)
    {
        SCOPED_TRACE(row);
        player.Choose(row);
        // Opened upright and closed sideways by touch, then opened sideways and closed upright by
        // key, so each screen is turned in both directions while it is open.
        player.TurnSideways();
        player.Choose(wayOut);
        player.Choose(row);
        player.TurnUpright();
        EXPECT_TRUE(player.CanTouch(wayOut));
        player.GoBack();
        EXPECT_FALSE(player.Sees(wayOut));

        // And once more, without waiting for the one to come or the other to go.
        player.Tap(row);
        player.Wait(0.17f);
        // The way out is taken as soon as it can be touched, perhaps before the screen has quite
        // settled.
        player.board.WaitUntil([&player, name = wayOut] { return player.CanTouch(name); }, "the way out");
        player.Choose(wayOut);
        // This ends the test at once, because the next row could not be found without the settings
        // in front.
        ASSERT_TRUE(player.CanTouch("SETTINGS_MENU/done"));
    }
    // The settings are also left in both ways, and the board must be playable after each.
    player.Choose("SETTINGS_MENU/done");
    EXPECT_TRUE(player.board.CanPlay());
    player.Choose("header/gear");
    player.GoBack();
    EXPECT_TRUE(player.board.CanPlay());
}

INSTANTIATE_TEST_SUITE_P(On, EveryMenu, testing::Values("phone", "tablet"));

TEST(SettingsOnATablet, ShowOneListAtATimeAndCloseByATapBeside)
{
    InSettings player("tablet");
    player.Choose("Legal");
    // The legal list replaces the settings, so the first tap beside brings them back and only the
    // second leads to the board.
    EXPECT_FALSE(player.Sees("SETTINGS_MENU"));
    player.TapBeside();
    EXPECT_TRUE(player.Sees("SETTINGS_MENU"));
    player.TapBeside();
    EXPECT_TRUE(player.board.CanPlay());
}

TEST_F(SettingsMenu, LeadsOutsideWhereItSays)
{
    // Legal opens no address but the list in which the last two rows stand, so seven rows give six
    // addresses.
    for (const char* row :
        {"CustomerSupport", "MoreGames", "FacebookLike", "Copyright", "Legal", "PrivacyPolicy", "TermsOfService"})
        Choose(row);
    GoBack();
    // Held for a second, the same row writes a mail instead of opening the support page, which
    // makes the seventh address.
    Press(PlaceOf("CustomerSupport")), Wait(1), Lift(), Settle();

    using testing::HasSubstr;
    EXPECT_THAT(openedAddresses,
        ElementsAre(Settings::Text("supportAddress"), HasSubstr("pub:Zentrova"), Settings::Text("socialPageAddress"),
            Settings::Text("websiteAddress"), HasSubstr("privacy"), HasSubstr("terms"), HasSubstr("mailto:")));
}

TEST_F(SettingsMenu, SwitchesSoundsAndMusicAtOnce)
{
    Choose("Music"), Choose("Sounds"), Wait(2);
    // Flipping another switch would normally be heard. Looking so soon after the tap makes sure
    // that a short sound would still be playing.
    Tap("RightHanded"), Wait(0.05f);
    EXPECT_EQ(loudness(), 0);
    Tap("Sounds"), Wait(0.05f);
    // The switch is already on when its own sound is due, so turning sounds on can be heard.
    EXPECT_TRUE(Hears("SettingChanged"));
    Choose("Music");
    EXPECT_EQ(KVNMusicManager::instance()->currentState(), KVNMusicManager::MusicState::Previewing);
}

TEST_F(SettingsMenu, TurnsTheScreenAndChangesHandsAtOnce)
{
    Choose("OrientationToggleGroup/middle");
    // The device is turned, but the choice in the menu holds the screen in landscape.
    TurnUpright();
    EXPECT_TRUE(KVNAppScreenManager::instance()->isLandscape());
    Choose("RightHanded");
    GoBack();
    // The toolbar of the running board has to have moved by the time the menu is gone, without a
    // new deal.
    EXPECT_GT(PlaceOf("toolbar/play").x, engine.screen().width() / 2);
}

TEST_F(SettingsMenu, SaysThatHardModeBeginsWithTheNextBoard)
{
    Choose("Difficulty");
    Choose("messageBox/button1");
    EXPECT_FALSE(board.game().isGameHardMode());
    // This turns hard mode off again, which is what the board in play has, so there is nothing to
    // explain.
    Choose("Difficulty");
    EXPECT_FALSE(Sees("messageBox")) << "that is how the board is anyway";

    // Hard mode is on once more. The first step back closes the message and the second the
    // settings.
    Choose("Difficulty"), GoBack(), GoBack();
    Choose("toolbar/play"), Choose("CAT_NEW_PUZZLE");
    board.WaitForCats();
    EXPECT_TRUE(board.game().isGameHardMode());
}

TEST_F(SettingsMenu, FollowsTheLanguageButForLegalWords)
{
    KVNLocalization::SetLanguage("DE");
    EXPECT_EQ(Reads("SETTINGS_MENU/title"), "Optionen");
    EXPECT_EQ(Reads("Music/name"), "Musik");
    EXPECT_NE(Reads("OrientationToggleGroup/left/label"), "Upright");
    Choose("Legal");
    // The names of the legal rows stay in English, though the button of the same list is
    // translated.
    EXPECT_EQ(Reads("PrivacyPolicy/name"), "Privacy Policy");
    EXPECT_EQ(Reads("LEGAL_MENU/done/label"), "Fertig");
}

TEST_F(SettingsMenu, ResetsStatisticsOnlyAfterAYesAndThenAsksAboutLevels)
{
    NimbrelStatistics& statistics = NimbrelStatistics::instance();
    // The 65 seconds are what the menu must show as "1m 5s" until the reset.
    statistics.UpdateGameWonStatistics(
        {board.logic().activeGameModel(), /*seconds*/ 65, /*hintsUsed*/ 0, /*isReplay*/ false});
    Choose("Statistics");
    Choose("STATISTICS_MENU/reset"), Choose("messageBox/button2");
    EXPECT_EQ(Reads("ShortestTime_False/value"), "1m 5s");
    EXPECT_FALSE(Sees("messageBox"));

    // The yes clears the wins at once and brings up a second question, about the levels. Stepping
    // back from that one leaves the statistics menu in front.
    Choose("STATISTICS_MENU/reset"), Choose("messageBox/button1");
    EXPECT_EQ(statistics.totalWins(), 0);
    EXPECT_NE(Reads("ShortestTime_False/value"), "1m 5s");
    EXPECT_THAT(Reads("messageBox/text"), testing::HasSubstr("level 1"));
    GoBack();
    EXPECT_TRUE(CanTouch("STATISTICS_MENU/done"));
}

TEST(SettingsAfterARestart, AreAsTheMenuWasLeft)
{
    {
        // The braces end this player before the next begins, so nothing can pass between them in
        // memory.
        InSettings player;
        // Choosing the difficulty opens a message, and its button has to be pressed before the
        // next row can be reached. The last entry folds a section.
        for (const char* row : {"Sounds", "Music", "PlacementConfirmation", "Difficulty", "messageBox/button1",
                 "RightHanded", "Header_Information"})
            player.Choose(row);
        player.Wait(1);  // the shorter list springs back, and a tap meanwhile would only stop it
        player.Choose("OrientationToggleGroup/middle");
        player.Choose("SETTINGS_MENU/done");
    }
    // The game was not told to quit, and only the save can know.

    MenuPlayer player;
    BoardPlayer(player).OpenGame();
    EXPECT_FALSE(Chosen().areSoundsEnabled || Chosen().isMusicEnabled);
    EXPECT_TRUE(Chosen().isConfirmPlacementEnabled && Chosen().isHardMode);
    EXPECT_EQ(Chosen().handednessPreference, KVNHandedness::Left);
    EXPECT_TRUE(KVNAppScreenManager::instance()->isLandscape());
    player.Choose("header/gear");
    EXPECT_TRUE(player.Sees("Music"));
    // The section that was folded before the restart holds this row, so the fold itself was saved.
    EXPECT_FALSE(player.Sees("Legal"));
}
