/*
 * Plays a year of league games for three players of different strength, on a clock moved by hand,
 * and checks that the climb is neither endless nor too quick. Each Year does its whole run in the
 * constructor, with an engine that is gone when the constructor ends, and keeps just the promotion
 * days and the evening ranks. The test then compares these numbers between the players.
 */
#include <gtest/gtest.h>

#include <iostream>

#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "engine/basics/Random.h"
#include "engine/data/Template.h"
#include "seasons/SeasonsAssets.h"
#include "seasons/SeasonsLeaguesManager.h"

namespace
{
/// What three league games a day lead to in a year of the toy's leagues.
struct Year
{
    explicit Year(float chanceToWin)
    {
        Engine engine{std::make_unique<ManualClock>()};
        Random::Seed(8);
        Template::Load("seasons/leagues.xml")->Instantiate(engine.world().root());
        VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
        const VYKLeaguesParticipantPtr& human = leagues.GetHumanPlayerParticipantData();

        KVNDictionaryStorage save;
        for (int day = 1; day <= 365; ++day)
        {
            // Each day starts from the save of the evening before, so whatever the leagues fail to
            // save is lost overnight.
            leagues.LoadMyData(save);
            for (int game = 0; game < 3; ++game)
            {
                // With 2 or 0 against the bot's 1 there is never a tie: at a chance of 0.4, a
                // random 0.3 wins and a random 0.7 loses.
                const SeasonsScore player(Random::Float(0, 1) < chanceToWin ? 2 : 0, /*isHuman*/ true),
                    bot(1, /*isHuman*/ false);
                leagues.UpdateLeaguesPointsForGameResult(std::array<const VYKILeaguesPlayer*, 2>{&player, &bot});
                leagues.OnLeaguesGameCompleted();
                if (!human->ShouldPromote())
                    continue;
                leagues.UpdateLeaguesPromotionParticipantLogic();
                leagues.RefreshIsPromoting();
                promotions.push_back(day);
            }
            // One count for each evening, so all the counts together make 365.
            ranksInTopTier[leagues.IsAtMaxLeagueTier() ? human->currentRankInTier : 0]++;
            save = KVNDictionaryStorage();
            leagues.SaveMyData(save);
            engine.clock().Sleep(24 * 60 * 60);
        }
    }

    std::vector<int> promotions;
    /// How many evenings the player ended on each of them; 0 is another tier.
    std::array<int, 21> ranksInTopTier{};
};
}  // namespace

TEST(SeasonsLeaguesYear, IsWorthGoingOn)
{
    const SeasonsAssets assets;
    const std::pair<const char*, float> players[] = {{"weak", 0.4f}, {"middling", 0.55f}, {"strong", 0.75f}};
    std::vector<Year> years;
    for (const auto& [name, chanceToWin] : players)
    {
        const Year& year = years.emplace_back(chanceToWin);
        std::cout << "A " << name << " player is promoted on day";
        for (const int day : year.promotions)
            std::cout << ' ' << day;
        std::cout << "; evenings on each rank of the highest league:";
        for (std::size_t rank = 1; rank < year.ranksInTopTier.size(); ++rank)
            std::cout << ' ' << year.ranksInTopTier[rank];
        std::cout << '\n';
    }

    // Taken only now that the vector has stopped growing, since emplace_back may move its
    // elements.
    const Year &weak = years[0], &middling = years[1], &strong = years[2];
    for (const Year& year : years)
        ASSERT_EQ(year.promotions.size(), 4) << "everybody gets to the top in a year";
    for (std::size_t tier = 1; tier < 4; ++tier)
    {
        EXPECT_GT(weak.promotions[tier], middling.promotions[tier]);
        EXPECT_GT(middling.promotions[tier], strong.promotions[tier]);
    }
    EXPECT_GT(strong.promotions.back(), 30) << "the top is no matter of days";
    // With 65 evenings in lower leagues, 300 are left at the top, and fewer than 225 of them may
    // be on rank 1.
    const int eveningsAtTheTop = 365 - strong.ranksInTopTier[0];
    EXPECT_LT(strong.ranksInTopTier[1], eveningsAtTheTop * 3 / 4) << "the first place has to be defended";
}
