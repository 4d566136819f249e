/*
 * Plays a year of five wins a day against the real tables and checks that rewards keep coming. The
 * wins are not played on a board; their XP goes straight to the progression manager. Each round
 * compares the reward promised before the win with what the win unlocks, and gathers the wins that
 * brought a level or a skin for the checks on pace at the end.
 */
#include <cstdio>

#include "Winner.h"
#include "content/texts/LocStringExtentions.h"

/// Also prints when comes what, for whoever changes the tables.
TEST_F(Winner, HasSomethingToLookForwardToForAYear)
{
    constexpr int WINS_A_DAY = 5, DAYS = 365;
    const std::set<int> printedDays{1, 2, 3, 5, 7, 14, 30, 60, 90, 120, 180, 240, 300, 365};
    OpenAt(1);

    std::vector<int> winsWithAReward, winsWithASkin;
    std::set<std::string> earnedSkins;
    std::printf("  day  wins  level  skins  wins a reward  title\n");
    for (int win = 1; win <= WINS_A_DAY * DAYS; ++win)
    {
        // Has to be read before the XP is added, since afterwards it would name the reward after
        // this one.
        const auto promised = progression().GetNextReward().value();
        const bool isNewLevel = progression().AddExpToPlayer(progression().GetExpEarnedOnGameWon()).WillLevel();
        const std::string skin = progression().recentlyUnlockedSkinID();
        // A new level and a reward must always come together, and the promise must say one win
        // exactly when the next win brings them.
        ASSERT_EQ(progression().HasRecentUnlock(), isNewLevel) << "win " << win;
        ASSERT_EQ(promised.winsNeeded == 1, isNewLevel) << "win " << win;
        // Comes after the skin has been read. Without it, the unlock of this win would still be
        // reported at the next.
        progression().ClearRecentUnlocks();

        if (isNewLevel)
            winsWithAReward.push_back(win);
        if (skin != NimbrelCatSkinDefinition::INVALID_SKIN_ID)
        {
            winsWithASkin.push_back(win);
            earnedSkins.insert(skin);
            // The promise must also have named the right family, cat or block.
            EXPECT_EQ(
                promised.skinType, cats().catSkins().GetSkinTypeForID(cats().catSkins().GetCatTypeForID(skin), skin))
                << skin;
        }
        if (win % WINS_A_DAY == 0 && printedDays.contains(win / WINS_A_DAY))
            std::printf("%5d %5d %6u %6zu %14.1f  %s\n", win / WINS_A_DAY, win, progression().playerLevel(),
                earnedSkins.size(), progression().GetExpThresholdForLevel(progression().playerLevel() + 1) / 100.0,
                Get(progression().GetPlayerTitle()).c_str());
    }

    EXPECT_LE(winsWithASkin.front(), 2);
    // Skins must not run out early: the last one has to come after win 1,000 of the 1,825.
    EXPECT_GT(winsWithASkin.back(), 1000);
    // Finds the first two rewards more than 8 wins apart. Rewards at wins 20 and 28 pass, at 20
    // and 29 they would not.
    EXPECT_EQ(std::ranges::adjacent_find(winsWithAReward, [](int win, int next) { return next - win > 8; }),
        winsWithAReward.end());

    // Each skin is either there from the start or has been earned.
    progression().ResetAllProgression();
    // After the reset only the starter skins are unlocked. A skin that is both a starter and
    // earned fails here, and so does one that a year of play can't reach.
    for (const auto type : CatDefinition::uniqueCatTypeList)
        for (const auto family : {NimbrelCatManager::SkinType::Cat, NimbrelCatManager::SkinType::Block})
            for (const NimbrelCatSkinDefinition& skin : cats().GetSkinsForSkinType(type, family))
                EXPECT_NE(progression().IsSkinWithIDUnlocked(skin.id), earnedSkins.contains(skin.id)) << skin.id;
}
