/*
 * Checks the rules of a league: ranks and ties, points for each place, the choice of opponents,
 * promotion, and what bots do from one day to the next. A typical test sets points with GiveHuman,
 * lets one step of the manager run and compares the tier with what is expected, often through
 * WhatIsWrong. Tests with several cases either load an empty save for each or just set the points
 * anew. An error in the log has to be announced with ExpectError beforehand, or the test fails.
 */
#include "LeagueRules.h"

#include "ConsoleWatch.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

// The fixture has already loaded an empty save, so this is the state of a new player: rank 10 of
// 10, behind bots that may have no points either.
TEST_F(LeagueRules, BeginAtTheEndOfTheLowestTier)
{
    EXPECT_THAT(WhatIsWrong(), IsEmpty());
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 0);
    EXPECT_EQ(human().currentRankInTier, 10);
    EXPECT_EQ(human().currentPoints, 0);
    EXPECT_TRUE(leagues.IsLeaguesInfoPopupDue());
}

TEST_F(LeagueRules, PutThePlayerFirstAtATieButLastWithoutPoints)
{
    struct Case
    {
        int points, botsPoints;
        bool isPlayerFirst;
    };
    for (const auto& [points, botsPoints, isPlayerFirst] :
        {Case{0, 0, false}, Case{30, 30, true}, Case{30, 31, false}, Case{31, 30, true}})
    {
        SCOPED_TRACE(points);
        VYKLeaguesParticipantData bot(Bot(101));
        bot.SetPoints(botsPoints);
        human().SetPoints(points);
        // Exactly one of the two orders may be true, even at a tie, or sorting by this comparison
        // would be undefined. At 30 to 30 the player goes first, at 0 to 0 the bot does.
        EXPECT_EQ(VYKLeaguesParticipantData::ComparisonCurrentPoints(human(), bot), isPlayerFirst);
        EXPECT_EQ(VYKLeaguesParticipantData::ComparisonCurrentPoints(bot, human()), !isPlayerFirst);
    }
}

TEST_F(LeagueRules, AwardPointsByPlace)
{
    struct Case
    {
        const char* story;
        bool doesLowestScoreWin;
        int before;
        std::vector<int> scores;
        int after, received;
    };
    // The first place is worth 30 and the second -10, so a win takes 5 points to 35. A loss would
    // take 5 to -5, which is raised to 0. The smallest int is among the scores because it can't be
    // negated without overflow, which a ranking has to get by without.
    const Case cases[] = {
        {"a win", false, 5, {50, 49}, 35, 30},
        {"a tie is the player's", false, 5, {50, 50}, 35, 30},
        {"nobody falls below 0", false, 5, {49, 50}, 0, -10},
        {"the lowest wins", true, 20, {12, 9}, 10, -10},
        {"the lowest wins, and so does a tie", true, 20, {9, 9}, 50, 30},
        {"the lowest score that there is", false, 20, {std::numeric_limits<int>::min(), 0}, 10, -10},
    };
    for (const Case& game : cases)
    {
        SCOPED_TRACE(game.story);
        configuration.doesLowestScoreWin = game.doesLowestScoreWin;
        // The cases share one league. Only the player's points are set back, while the bots keep
        // what they won in the cases before.
        GiveHuman(game.before);
        Play(game.scores);
        EXPECT_EQ(human().currentPoints, game.after);
        // This is the full award for the place, not the change that came of it: -10 even where
        // only 5 points were there to lose.
        EXPECT_EQ(human().pointsReceivedInLastGame, game.received);
        EXPECT_EQ(human().previousPoints, game.before);
        EXPECT_THAT(WhatIsWrong(), IsEmpty());
    }
}

TEST_F(LeagueRules, GiveEachPlaceToAnotherPlayer)
{
    configuration._numPlayersPerLeagueGame = 4;
    configuration.pointsForGamePlacement = {30, 10, 0, -10};
    // Draws the players again, now that a game has four.
    leagues.GetNewActiveLeaguesPlayers();
    const VYKLeaguesParticipants players = leagues.GetActiveParticipants();

    // Scores belong to the active participants by position, the player's first. The 9 wins; of the
    // three with 7 the player comes first, and the two bots keep their order. The last bot is thus
    // fourth and gets -10.
    const ToldScore scores[] = {{7, true}, {9, false}, {7, false}, {7, false}};
    const VYKILeaguesPlayer* result[] = {&scores[0], &scores[1], &scores[2], &scores[3]};
    EXPECT_THAT(leagues.GetRankedLeaguesPlayersByTotalScores(result),
        ElementsAre(players[1], players[0], players[2], players[3]));
    EXPECT_EQ(leagues.GetPointsForPlayer(scores[3], result), -10);

    // Announced before the call, because the log is compared with the expectations at the moment a
    // message arrives.
    ConsoleWatch::ExpectError("without a score for each of its players");
    // Three scores for four players are refused as a whole. Ranked by themselves, they would have
    // put the player second, for 10 points.
    leagues.UpdateLeaguesPointsForGameResult(std::span(result).first(3));
    EXPECT_EQ(human().currentPoints, 0);
}

TEST_F(LeagueRules, ChooseOpponentsAFewRanksAway)
{
    GiveHuman(0);
    // Set by hand after GiveHuman, since a new ranking would put a player without points back at
    // the end.
    human().currentRankInTier = 6;
    std::vector<int> ideal;
    for (int rank = 1; rank <= 10; ++rank)
    {
        VYKLeaguesParticipantData bot(Bot(101));
        bot.currentRankInTier = rank;
        if (rank != 6 && leagues.IsIdealPlayerForNextGame(bot))
            ideal.push_back(rank);
    }
    // Seen from rank 6, the two places right above, 4 and 5, are passed over. Those three to five
    // places above are ideal, and so are the four below.
    EXPECT_THAT(ideal, ElementsAre(1, 2, 3, 7, 8, 9, 10));
}

// Moving up

TEST_F(LeagueRules, PromoteByPoints)
{
    struct Case
    {
        int points, tier;
    };
    // A tier is left as soon as its threshold is reached, so 99 stays and 100 moves up. One
    // promotion can pass several tiers: 250 meets the first two thresholds and leads straight to
    // tier 2. 5000 meets all four, but 3 is the highest tier.
    for (const auto& [points, tier] : {Case{99, 0}, Case{100, 1}, Case{249, 1}, Case{250, 2}, Case{5000, 3}})
    {
        SCOPED_TRACE(points);
        leagues.LoadMyData(save = {});
        GiveHuman(points);
        EXPECT_EQ(human().ShouldPromote(), tier > 0);
        if (tier > 0)
            leagues.UpdateLeaguesPromotionParticipantLogic();
        EXPECT_EQ(leagues.GetCurrentLeagueTierId(), tier);
        EXPECT_EQ(human().currentPoints, points);
        // Holds at the top as well, where 5000 points are more than the last threshold of 1000.
        EXPECT_FALSE(human().ShouldPromote());
        EXPECT_EQ(human().isPromoting, tier > 0);
        // The top tier has twenty places, the others ten.
        EXPECT_EQ(Ids().size(), tier == 3 ? 20 : 10);
        EXPECT_THAT(WhatIsWrong(), IsEmpty());
    }
}

TEST_F(LeagueRules, TakeBotsAlongThatHaveEarnedIt)
{
    // Held by pointer, because positions change with the points. Both are bots, as the player
    // starts at rank 10.
    const VYKLeaguesParticipantPtr fast = leagues.GetActiveParticipant(1), slow = leagues.GetActiveParticipant(5);
    fast->SetPoints(120);
    GiveHuman(100);
    // The bot's 120 points are past the threshold of 100, but the player's 100 reach it too. So
    // the bot stays at rank 1 until both can move up together.
    leagues.OnLeaguesGameCompleted();
    EXPECT_EQ(leagues.GetActiveParticipant(1), fast) << "it waits for the player";

    leagues.UpdateLeaguesPromotionParticipantLogic();
    EXPECT_THAT(Ids(), testing::Contains(fast->uniqueId));
    EXPECT_THAT(Ids(), testing::Not(testing::Contains(slow->uniqueId)));
    EXPECT_TRUE(fast->isPromoting);
    EXPECT_EQ(fast->currentPoints, 120);
}

TEST_F(LeagueRules, KnowWhereEachBotIs)
{
    // Added after the fixture has loaded, so the special bot first matters in the tier that the
    // player moves up to.
    for (auto& tier : configuration.tierDefinitions)
        tier.specialBotDefinitions = {Bot(501)};
    leagues.GetActiveParticipant(1)->SetPoints(100);
    // Sends the first bot up alone. The ids are noted after that, so they include the bot that
    // took its place.
    leagues.PromoteBots();
    const std::vector<int> formerTier = Ids();
    GiveHuman(100);
    leagues.PromoteLeaguesTier();

    const auto ids = [](const VYKLeaguesParticipants& bots)
    {
        std::vector<int> result;
        for (const VYKLeaguesParticipantPtr& bot : bots)
            result.push_back(bot->uniqueId);
        return result;
    };
    EXPECT_THAT(ids(leagues.GetSpecialBotsData()), ElementsAre(501));
    EXPECT_THAT(formerTier, testing::IsSupersetOf(ids(leagues.GetSeenBotsData())));
    // Adds up the tier and the three lists of common bots. The list of special bots is left out,
    // because 501 is already in the sum and would count twice.
    std::vector<int> everybody = Ids();
    for (const VYKLeaguesParticipants& bots :
        {leagues.GetUnseenBotsData(), leagues.GetSeenBotsData(), leagues.GetPromotedBotsData()})
        std::ranges::copy(ids(bots), std::back_inserter(everybody));
    // adjacent_find sees only equal neighbours, so duplicates have to be brought together first.
    std::ranges::sort(everybody);
    EXPECT_EQ(everybody.size(), 42) << "the player, forty common bots and a special one";
    EXPECT_EQ(std::ranges::adjacent_find(everybody), everybody.end()) << "nobody is at two places";
}

TEST_F(LeagueRules, ReplaceBotsThatMoveUpAlone)
{
    // With 50 points the player is still short of the 100, so the bot doesn't wait.
    GiveHuman(50);
    const VYKLeaguesParticipantPtr fast = leagues.GetActiveParticipant(1);
    fast->SetPoints(100);
    leagues.PromoteBots();
    EXPECT_THAT(Ids(), testing::Not(testing::Contains(fast->uniqueId)));
    // The newcomer takes the last place, and its previous rank is one past the end of the tier, as
    // if it had come up from below.
    EXPECT_EQ(leagues.GetActiveParticipant(10)->previousRankInTier, 11);
    EXPECT_EQ(leagues.GetActiveParticipant(10)->currentPoints, 0);
    EXPECT_THAT(WhatIsWrong(), IsEmpty());
}

TEST_F(LeagueRules, FillEveryTierWhateverBotsThereAre)
{
    struct Case
    {
        const char* story;
        int numBots, numSpecial, firstSpecial = 501;
    };
    // The top tier needs 19 bots beside the player, which is the smallest number tried. In the
    // last case the special ids start at 101, so the same bots are common ones too and must still
    // appear only once.
    for (const auto& [story, numBots, numSpecial, firstSpecial] :
        {Case{"just enough", 19, 0}, Case{"a few new ones each time", 24, 2}, Case{"plenty", 200, 3},
            Case{"special ones among the common ones", 24, 3, 101}})
    {
        SCOPED_TRACE(story);
        configuration.participantDefinitions.clear();
        for (int id = 101; id < 101 + numBots; ++id)
            configuration.participantDefinitions.push_back(Bot(id));
        for (auto& tier : configuration.tierDefinitions)
        {
            tier.specialBotDefinitions.clear();
            for (int id = firstSpecial; id < firstSpecial + numSpecial; ++id)  // the same ones in each tier
                tier.specialBotDefinitions.push_back(Bot(id));
        }
        leagues.LoadMyData(save = {});
        ASSERT_THAT(WhatIsWrong(), IsEmpty());
        for (int game = 0; game < 100; ++game)
        {
            // Two wins and a loss bring 30 + 30 - 10 = 50 points. The player has 510 after 29
            // games and so spends the rest of the 100 in the top tier.
            game % 3 == 2 ? Play({1, 2}) : Win();
            if (human().ShouldPromote())
                leagues.UpdateLeaguesPromotionParticipantLogic();
            ASSERT_THAT(WhatIsWrong(), IsEmpty()) << game;
            // The special bots have to be in the top tier after every game there, even if the
            // player has met them further down.
            for (int id = firstSpecial; id < firstSpecial + numSpecial && leagues.IsAtMaxLeagueTier(); ++id)
                ASSERT_THAT(Ids(), testing::Contains(id)) << game;
        }
        EXPECT_TRUE(leagues.IsAtMaxLeagueTier());
    }
}

TEST_F(LeagueRules, NameWhatIsWrongInTheirData)
{
    // An error logged here would fail the test, since none has been announced yet.
    configuration.DoCreate();  // all is well

    configuration.participantDefinitions.push_back(Bot(101));
    // 1 is the player's own id.
    configuration.tierDefinitions[1].specialBotDefinitions = {Bot(1)};
    // Equal to the tier below, which is already too little.
    configuration.tierDefinitions[2]._pointsToCompleteTier = 250;
    ConsoleWatch::ExpectError("a bot's id is another's or the player's: 101");
    ConsoleWatch::ExpectError("a bot's id is another's or the player's: 1");
    ConsoleWatch::ExpectError("each tier has to ask for more points than the one below: 250, 250");
    configuration.DoCreate();
}

TEST_F(LeagueRules, RememberTheHighestTier)
{
    GiveHuman(100);
    GiveHuman(0);
    EXPECT_EQ(leagues.GetPlayersHighestEarnedRating(), 100);
    // The 100 points finish the tier called "100" and so earn the next one, which is called "250".
    // Falling back to 0 takes neither away.
    EXPECT_EQ(leagues.GetPlayerHighestEarnedTierName().Say(), "250");
}

TEST_F(LeagueRules, TellHowFarTheNextTierIs)
{
    configuration.hubNextTierRequiredPointsText = "Next: {0}";
    configuration.hubNextTierFinalTierText = "The highest";
    GiveHuman(25);
    EXPECT_FLOAT_EQ(leagues.GetPercentageProgressForNextTier(), 0.25f);
    GiveHuman(999);
    // 999 of 100 points would be 9.99, but the progress ends at 1.
    EXPECT_FLOAT_EQ(leagues.GetPercentageProgressForNextTier(), 1);
    leagues.PromoteLeaguesTier();
    EXPECT_EQ(leagues.GetProgressForNextTierFormattedText().Say(), "The highest");
    leagues.LoadMyData(save = {});
    EXPECT_EQ(leagues.GetProgressForNextTierFormattedText().Say(), "Next: 100");
}

TEST_F(LeagueRules, SayHowTheBotsOfAGamePlay)
{
    struct Skill : VYKLeaguesBotParametersDatafold
    {
        VYKLeaguesBotParametersPtr GetBotParameters() const override { return parameters; }
        // Each component makes its own parameters, so that comparing pointers tells which one a
        // bot was given.
        VYKLeaguesBotParametersPtr parameters = std::make_shared<VYKILeaguesBotParameters>();
    };
    configuration._numPlayersPerLeagueGame = 4;
    SceneObject& root = engine.world().root();
    configuration.tierDefinitions[0].botsParameters = {root.AddComponent<Skill>(), root.AddComponent<Skill>()};
    const auto bots = leagues.GetBotsForNewGame();
    ASSERT_EQ(bots.size(), 3u);
    EXPECT_NE(bots[0], bots[1]);
    // Four players make three bots, but there are two sets of parameters, so the third bot shares
    // the first one's.
    EXPECT_EQ(bots[0], bots[2]) << "there are only two";

    configuration.tierDefinitions[0].botsParameters.clear();
    ConsoleWatch::ExpectError("No bot parameters to pull from");
    EXPECT_THAT(leagues.GetBotsForNewGame(), testing::Each(nullptr));
}

// What the bots do by themselves

TEST_F(LeagueRules, LetBotsPlayOnceADay)
{
    struct Case
    {
        float modifier;
        int gamesMax, gamesOfThePlayer, simulated;
    };
    // The maximum limits the games to 5 in the third case and to none in the fourth. In the last
    // case the player hasn't played, so the bots don't either.
    for (const auto& [modifier, gamesMax, gamesOfThePlayer, simulated] :
        {Case{1.5f, 100, 3, 3}, Case{0.5f, 100, 3, 1}, Case{2, 5, 4, 5}, Case{2, 0, 4, 0}, Case{2, 5, 0, 0}})
    {
        SCOPED_TRACE(modifier);
        auto& tier = configuration.tierDefinitions.front();
        tier._botDailyProgressionGamesModifier = modifier;
        tier._botDailyProgressionGamesMax = gamesMax;
        // Out of reach, so that no bot moves up and takes its points out of the sum.
        tier._pointsToCompleteTier = 1'000'000;
        // Each game adds exactly one point to the tier, so the growth of the sum is the number of
        // games.
        configuration.pointsForGamePlacement = {1, 0};
        leagues.LoadMyData(save = {});
        for (int game = 0; game < gamesOfThePlayer; ++game)
            Play({1, 2});  // the bot wins a point

        const auto sumOfPoints = [&]
        {
            int sum = 0;
            for (int position = 1; position <= 10; ++position)
                sum += leagues.GetActiveParticipant(position)->currentPoints;
            return sum;
        };
        const int before = sumOfPoints();
        SaveAndLoad();
        EXPECT_EQ(sumOfPoints(), before) << "on the same day";
        GoOn(24h);
        SaveAndLoad();
        EXPECT_EQ(sumOfPoints(), before + simulated);
        SaveAndLoad();
        EXPECT_EQ(sumOfPoints(), before + simulated) << "twice on one day";
        // The player played nothing on the day that has just ended, which leaves the bots no games
        // to catch up on.
        GoOn(24h);
        SaveAndLoad();
        EXPECT_EQ(sumOfPoints(), before + simulated) << "on a day after one without the player";
    }
}

TEST_F(LeagueRules, ReplaceTheLastOfTheTopTierOnSundays)
{
    GiveHuman(600);
    leagues.UpdateLeaguesPromotionParticipantLogic();
    // Without games among themselves, the bots' points change only through the player's games.
    configuration.tierDefinitions.back()._botDailyProgressionGamesMax = 0;

    std::vector<std::string> replacedOn;
    // Forty days from a Saturday hold six Sundays, enough for three replacements even if some are
    // put off.
    for (int day = 0; day < 40 && replacedOn.size() < 3; ++day)
    {
        Win();
        // Noted after the win, which may have changed the ranks, and before the day ends.
        const int last = Ids().back();
        GoOn(24h);
        SaveAndLoad();
        ASSERT_THAT(WhatIsWrong(), IsEmpty());
        const KVNDateTime today = KVNDateTime::Today();
        if (std::ranges::count(Ids(), last) == 0)
            replacedOn.push_back(FormatText("{0}/{1}", today.month(), today.day()));
    }
    ASSERT_EQ(replacedOn.size(), 3u);
    // Whoever plays against the player stays, which may put it off by some days; the next one is due on a Sunday again.
    EXPECT_THAT(replacedOn.front(), testing::AnyOf("3/15", "3/16", "3/17"));
}
