/*
 * Checks how the progression manager turns XP into levels, titles and skins, and how it saves,
 * restores and resets them. The tests share one fixture, which writes small tables to an XML file,
 * creates the manager from it and takes it through link, load and first update; Begin must
 * therefore run before a test uses the manager. XP then goes in through the public methods, and
 * level, title, skins or the next reward are read back. The save belongs to the fixture, so a test
 * can fill it beforehand, damage it or load it again to play a restart.
 */
#include "progression/levels/NimbrelProgressionManager.h"

#include <fstream>

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "Player.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/values/KVNHash.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
// The list is indexed by level: entry 2 is the price of reaching level 2, and the last entry goes
// on for the levels after it. Level 10 thus takes 100 + 8 * 150 = 1,300 XP in total.
constexpr auto LEVELS = R"(expEarnedOnGameWon="100" experiencePointThresholds="0, 0, 100, 150" maxLevel="500")";
// The ids 5 and 12 are not the places in the list, so mixing up id and index would show. The three
// keys read Newborn kitten, Sock thief and Box tester.
constexpr auto TITLES = R"(
    <title levelEarned="1" titleId="0" maleTitleId="CAT_TITLE_001"/>
    <title levelEarned="5" titleId="5" maleTitleId="CAT_TITLE_008"/>
    <title levelEarned="10" titleId="12" maleTitleId="CAT_TITLE_010"/>)";

/// Titles at the levels 1, 5 and 10, skins at 2 and 7; every level from 3 on costs 150 XP.
struct SmallTables : Player
{
    void Begin(const std::string& levels = LEVELS, const std::string& titles = TITLES)
    {
        const std::string path = DataFolder::Path() / "progression.xml";
        // The stream is a temporary that ends with this statement, which closes the file before
        // Template::Read opens it. The skin of level 7 stands before that of level 2, so the
        // manager can't count on their order.
        std::ofstream(path) << "<object><NimbrelProgressionManager><levelData " << levels << "/><titleData><titles>"
                            << titles << R"(</titles></titleData>
            <skinUnlockData starterSkins="plain"><unlockableSkins>
                <skin levelEarned="7" skinId="tiger"/><skin levelEarned="2" skinId="pirate"/>
            </unlockableSkins></skinUnlockData></NimbrelProgressionManager></object>)";
        progression = Template::Read(path)->Instantiate(world.root()).Need<NimbrelProgressionManager>();
        // The link comes before the save is loaded, so the manager has to keep it until the saved
        // level is known.
        VYKProgressionManager::AttemptRestoreFromUrl(launchUrl);
        progression->LoadMyData(save);
        progression->DoFirstUpdate();
    }
    // Adds exactly the XP that is missing, so the player stands at the start of the level with 0
    // XP. It can only add, so a test has to name its levels in rising order.
    void Reach(unsigned level)
    {
        progression->AddExpToPlayer(static_cast<unsigned>(progression->GetRemainingExpThresholdForPlayerLevel(level)));
    }
    std::string Title() const { return progression->GetPlayerTitleWithLevel(/*getEnglish*/ false).Say(); }
    // Signs whatever text it is given, even one that is no level. A link made here can thus be
    // refused for its level alone, not for its hash.
    static std::string LinkTo(const std::string& level)
    {
        return "cats://launch?prgrst=" + level +
               "&prgrsth=" + CalcMD5(level + Settings::Text("progressionRestoreSalt"));
    }

    KVNDictionaryStorage save;
    std::string launchUrl;
    Ref<NimbrelProgressionManager> progression;
};
}  // namespace

TEST_F(SmallTables, OneGrantMayCrossSeveralLevels)
{
    Begin();
    EXPECT_FALSE(progression->AddExpToPlayer(90).WillLevel());
    EXPECT_FALSE(progression->IsSkinWithIDUnlocked("pirate"));
    EXPECT_TRUE(progression->IsSkinWithIDUnlocked("plain"));

    // 90 + 200 = 290 XP: 100 of them pay for level 2 and 150 for level 3, which leaves 40. The
    // delta has to span both steps, and the pirate of level 2 must not be skipped on the way.
    const VYKProgressionDelta delta = progression->AddExpToPlayer(200);
    EXPECT_EQ(std::tie(delta.startingLevel, delta.startingExp, delta.endingLevel, delta.endingExp),
        std::tuple(1u, 90u, 3u, 40u));
    EXPECT_TRUE(progression->IsSkinWithIDUnlocked("pirate"));
    EXPECT_EQ(progression->recentlyUnlockedSkinID(), "pirate");

    // 40 + 110 meets the price of 150 exactly, which already counts as level 4 with nothing left
    // over.
    progression->AddExpToPlayer(110);
    EXPECT_EQ(std::pair(progression->playerLevel(), progression->exp()), std::pair(4u, 0u));
    EXPECT_EQ(progression->GetTotalPlayerExp(), 400u);
}

TEST_F(SmallTables, TitlesComeRoundAgain)
{
    Begin();
    // The titles repeat every ten levels, the level of the last title, with a higher numeral each
    // round: level 15 is 10 + 5 and gives the title of level 5 again as II.
    const std::pair<unsigned, const char*> cases[] = {{4, "Newborn kitten"}, {10, "Box tester"},
        {11, "Newborn kitten II"}, {15, "Sock thief II"}, {20, "Box tester II"}, {21, "Newborn kitten III"}};
    for (const auto& [level, title] : cases)
    {
        Reach(level);
        EXPECT_EQ(Title(), title) << level;
    }
    EXPECT_THAT(progression->GetRewardTextForPlayerLevel(21).Say(), testing::HasSubstr("Newborn kitten III"));
    EXPECT_EQ(progression->CountUnlockedTitles(/*countLeveledUpTitles*/ false), 3u);
    // Two full rounds of three titles and the first of the third round, at level 21, make seven.
    EXPECT_EQ(progression->CountUnlockedTitles(/*countLeveledUpTitles*/ true), 7u);
}

TEST_F(SmallTables, WhoPickedAnOlderTitleKeepsIt)
{
    Begin();
    Reach(5);
    progression->SetSelectedTitleID(0);
    Reach(10);
    EXPECT_EQ(Title(), "Newborn kitten");
    // The new title is still marked as new, although it has not replaced the one that was picked.
    EXPECT_TRUE(progression->IsTitleNew(12));
}

TEST_F(SmallTables, ATitleIsPickedWhileAGrantStillWaitsToBeShown)
{
    Begin();
    Reach(5);
    // The grant stays in the queue until it is removed. A title picked meanwhile must also be the
    // one that the waiting delta reports, or the display would bring back the title from before
    // the choice.
    const VYKProgressionDelta grant = progression->AddExpToPlayer(10, /*doQueueDelta*/ true);
    progression->SetSelectedTitleID(0);
    EXPECT_EQ(progression->GetDeltaTitleId(), 0);
    progression->RemoveFromProgressionDeltaQueue(grant);
    EXPECT_FALSE(progression->PeekProgressionDeltaQueue());
}

TEST_F(SmallTables, TitlesMayHaveTwoForms)
{
    Begin(LEVELS, R"(
        <title levelEarned="1" titleId="0" maleTitleId="CAT_TITLE_001" femaleTitleId="CAT_TITLE_002"/>
        <title levelEarned="5" titleId="5" maleTitleId="CAT_TITLE_008"/>)");
    // The qualified call runs the base class's version even where the derived class overrides it.
    const auto reward = [&](unsigned level)
    { return progression->VYKProgressionManager::GetRewardTextForPlayerLevel(level).Say(); };
    EXPECT_EQ(Title(), "Newborn kitten") << "she has not been asked yet";
    EXPECT_EQ(reward(1), "Your new title: Sleepy kitten or Newborn kitten");
    // Level 2 has no title in this table, and the skin it unlocks is no part of this text.
    EXPECT_EQ(reward(2), "");

    progression->SetTitleGender(KVNGender::Female);
    progression->SaveMyData(save);
    // The reset comes between saving and loading, so the chosen form can only come back out of the
    // save.
    progression->ResetAllProgression();
    progression->LoadMyData(save);
    EXPECT_EQ(Title(), "Sleepy kitten");
    EXPECT_EQ(reward(1), "Your new title: Sleepy kitten");
    EXPECT_EQ(reward(5), "Your new title: Sock thief") << "it is the same for everybody";
    EXPECT_EQ(progression->TitlesForLevelAreGenderNeutral(1), false);
    EXPECT_EQ(progression->TitlesForLevelAreGenderNeutral(5), true);
    // A level without a title has no answer, which is different from false.
    EXPECT_EQ(progression->TitlesForLevelAreGenderNeutral(3), std::nullopt);
}

TEST_F(SmallTables, SomeWinsOfADayGiveMore)
{
    Begin();
    for (int win = 1; win <= 11; ++win)
    {
        const VYKGameWonExpResult result = progression->AddExpForGameWon(/*perfectGame*/ win == 3);
        // The 1st, 5th and 10th win of the day bring 100 XP extra, and a perfect game brings 25.
        // The sum is 11 * 100 + 3 * 100 + 25 = 1,425.
        const unsigned bonus = win == 1 || win == 5 || win == 10 ? 100 : win == 3 ? 25 : 0;
        EXPECT_EQ(result.GetTotalExpApplied(), 100 + bonus) << win;
        EXPECT_EQ(result.HasExtraBonus(), bonus > 0) << win;
        // Saving and loading after each win shows that the count of the day's wins outlasts a
        // restart; otherwise the first-win bonus would come again.
        progression->SaveMyData(save);
        progression->LoadMyData(save);
    }
    EXPECT_EQ(progression->GetTotalPlayerExp(), 1425u);

    // Moves the last first win to yesterday, so the next win opens a new day.
    save.SetDateTime("LastFirstWinOfTheDayTime", KVNDateTime::Now() - std::chrono::days(1));
    progression->LoadMyData(save);
    EXPECT_TRUE(progression->AddExpForGameWon(/*perfectGame*/ false)
                    .HasBonusType(VYKGameWonExpResult::BonusType::FirstWinOfTheDay));
}

TEST_F(SmallTables, TheNextRewardIsTheNearerOfSkinAndTitle)
{
    Begin();
    struct Case
    {
        unsigned level, rewardLevel, wins;
        bool isSkin;
    };
    for (const auto& [level, rewardLevel, wins, isSkin] :
        {Case{1, 2, 1, true}, Case{2, 5, 5, false}, Case{5, 7, 3, true}, Case{10, 11, 2, false}})
    {
        Reach(level);
        const auto reward = progression->GetNextReward().value();
        EXPECT_EQ(std::tuple(reward.level, reward.winsNeeded, reward.skinType.has_value()),
            std::tuple(rewardLevel, wins, isSkin));
    }
}

TEST_F(SmallTables, EverythingOutlastsARestartAndNothingAReset)
{
    Begin();
    progression->AddExpToPlayer(1320);
    progression->SaveMyData(save);
    // The first title is not listed, since the player has it from the start.
    EXPECT_EQ(save.GetString("PROGRESSION_NEW_TITLES", ""), "5,12,");

    progression->ResetAllProgression();
    EXPECT_EQ(progression->GetTotalPlayerExp(), 0u);
    EXPECT_EQ(Title(), "Newborn kitten");
    EXPECT_FALSE(
        progression->GetNumNewTitles() || progression->HasRecentUnlock() || progression->IsSkinWithIDUnlocked("tiger"));

    progression->LoadMyData(save);
    // 1,320 XP are 1,300 for level 10 and 20 more.
    EXPECT_EQ(std::pair(progression->playerLevel(), progression->exp()), std::pair(10u, 20u));
    EXPECT_EQ(Title(), "Box tester");
    EXPECT_TRUE(progression->IsTitleNew(5) && progression->IsSkinWithIDUnlocked("tiger"));
}

TEST_F(SmallTables, ADamagedSaveGivesASoundLevel)
{
    Begin();
    struct Case
    {
        unsigned level, exp, soundLevel, soundExp;
    };
    // Level 0 becomes 1, and surplus XP is turned into levels: 260 - 100 - 150 = 10 at level 3.
    // Values that are far too large end at the top level of 500, where XP stops at 149, one short
    // of the price of another level.
    for (const auto& [level, exp, soundLevel, soundExp] :
        {Case{0, 0, 1, 0}, Case{1, 260, 3, 10}, Case{~0u, 0, 500, 0}, Case{3, ~0u, 500, 149}})
    {
        save.SetUInt("Progression_Level", level);
        save.SetUInt("Progression_Exp", exp);
        // Empty and unreadable entries are skipped, and the 5 after them still has to be found.
        save.SetString("PROGRESSION_NEW_TITLES", ",,cat,5");
        save.SetDateTime("LastFirstWinOfTheDayTime", KVNDateTime(9999, 12, 31));
        progression->LoadMyData(save);
        progression->DoFirstUpdate();
        EXPECT_EQ(std::pair(progression->playerLevel(), progression->exp()), std::pair(soundLevel, soundExp));
        EXPECT_TRUE(progression->IsTitleNew(5));
        // Levels gained by repairing a save are not celebrated as new unlocks.
        EXPECT_FALSE(progression->HasRecentUnlock());
    }
}

TEST_F(SmallTables, ALinkOnlyRaisesAndCelebratesNothing)
{
    save.SetUInt("Progression_Exp", 30);
    launchUrl = LinkTo("5");
    Begin();
    // The level comes from the link, and the 30 XP saved at the lower level are not carried over.
    EXPECT_EQ(std::pair(progression->playerLevel(), progression->exp()), std::pair(5u, 0u));

    // Now the save is loaded already, so the link takes effect at once.
    VYKProgressionManager::AttemptRestoreFromUrl(LinkTo("10"));
    EXPECT_EQ(Title(), "Box tester");
    EXPECT_FALSE(progression->GetNumNewTitles() || progression->HasRecentUnlock());

    ConsoleWatch::ExpectError("hash code does not match. Restore level = 20.");
    ConsoleWatch::ExpectError("out of range");
    // The first five links carry a fitting hash and fail by their level: 3 is below the present
    // 10, the others are no level within range. The last one names a possible level but has a
    // wrong hash.
    for (const std::string& link : {LinkTo("3"), LinkTo("0"), LinkTo("-4"), LinkTo("cat"), LinkTo("2147483647"),
             std::string("cats://launch?prgrst=20&prgrsth=guessed")})
        VYKProgressionManager::AttemptRestoreFromUrl(link);
    EXPECT_EQ(progression->playerLevel(), 10u);
    // Text from a link must not get into the log, neither the wrong hash here nor the malformed
    // levels below.
    EXPECT_FALSE(ConsoleWatch::HasSeen("guessed"));

    ConsoleWatch::ExpectError("malformed");
    for (const std::string& link : {LinkTo("1\nforged"), LinkTo("forged" + std::string(5000, '0'))})
        VYKProgressionManager::AttemptRestoreFromUrl(link);
    EXPECT_FALSE(ConsoleWatch::HasSeen("forged"));
}

TEST_F(SmallTables, UnsoundOnesSwitchLevelsOffAndCostThePlayerNothing)
{
    // The first three cases spoil the level data, the last two the titles.
    const std::pair<const char*, const char*> cases[] = {
        {R"(expEarnedOnGameWon="100" experiencePointThresholds="0, 0, 100, 0")", TITLES},
        {R"(expEarnedOnGameWon="100")", TITLES},
        {R"(experiencePointThresholds="0, 0, 100")", TITLES},
        {LEVELS, R"(<title levelEarned="1"/>)"},
        {LEVELS, R"(<title levelEarned="3"/><title levelEarned="3" titleId="1"/>)"},
    };
    ConsoleWatch::ExpectError("goes on without levels");
    save.SetUInt("Progression_Level", 42);
    for (const auto& [levels, titles] : cases)
    {
        SCOPED_TRACE(std::string(levels) + titles);
        Begin(levels, titles);
        EXPECT_FALSE(VYKProgressionManager::IsProgressionEnabled());
        EXPECT_FALSE(progression->GetNextReward());
        progression->SaveMyData(save);
        // Switched off, the manager must leave the saved 42 alone, so that the level is there
        // again once the tables are sound.
        EXPECT_EQ(save.GetUInt("Progression_Level", 0), 42u);
        // The next round creates its own manager, so this one has to go first.
        progression->object().Destroy();
        NextFrame();
    }
}
