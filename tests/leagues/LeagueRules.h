/*
 * Sets up a small, fully known league and drives it from outside, so that tests can check its
 * rules without a real game. The fixture fills the configuration, hands it to the manager and
 * loads an empty save. Play then feeds in final scores, and SaveAndLoad sends the state through
 * storage and back. GiveHuman sets points directly and promotes nobody, while WhatIsWrong checks
 * what has to hold whenever a step is complete.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

/// A game that is never played: the test tells how it ends.
struct ToldLeaguesManager : VYKLeaguesManager
{
    ToldLeaguesManager() : VYKLeaguesManager(std::make_unique<VYKLeaguesUIManager>()) {}

    void DealNextLeaguesGame() override { isGameActive = true; }
    bool IsLeaguesGameActive() const override { return isGameActive; }
    bool IsCurrentDealLeaguesGame() const override { return isGameActive; }
    void ShowAvatarSelectorView() override {}
    std::string GetUsersCurrentName() const override { return "Minka"; }
    SpritePtr GetUsersCurrAvatar() const override { return nullptr; }
    SpritePtr GetAvatarForUniqueBotId(int) const override { return nullptr; }

    // Set by DealNextLeaguesGame and cleared at the end of Play. Both questions about a running
    // game are answered from it.
    bool isGameActive = false;
};

struct ToldScore : VYKILeaguesPlayer
{
    ToldScore(int score, bool isHuman) : score(score), isHuman(isHuman) {}
    int GetTotalScore() const override { return score; }
    bool IsHumanPlayer() const override { return isHuman; }

    int score;
    bool isHuman;
};

/// Four tiers that end with 100, 250, 500 and 1,000 points, forty bots, and games of two that are worth 30 and -10. It
/// is Saturday, 14 March 2026.
struct LeagueRules : testing::Test
{
    LeagueRules()
    {
        // The ids keep clear of 1, which is the player's.
        for (int id = 101; id <= 140; ++id)
            configuration.participantDefinitions.push_back(Bot(id));
        for (const int threshold : {100, 250, 500, 1000})
            configuration.tierDefinitions.push_back(
                {.tierTitle = std::to_string(threshold), ._pointsToCompleteTier = threshold});
        configuration.pointsForGamePlacement = {30, -10};
        leagues.leaguesConfiguration = configuration;
        // Comes last, because the tier is filled from the bots and tiers defined above.
        Load();
    }

    static VYKLeaguesParticipantDefinition Bot(int id) { return {"Bot " + std::to_string(id), id, nullptr}; }

    void Load() { leagues.LoadMyData(save); }
    void SaveAndLoad()
    {
        // Starts from empty storage, so that no entry of an earlier save can come back.
        save = KVNDictionaryStorage();
        leagues.SaveMyData(save);
        Load();
    }
    void GoOn(std::chrono::hours time) { engine.clock().Sleep(std::chrono::duration<double>(time).count()); }

    /// One score for each active participant, the player's first.
    void Play(const std::vector<int>& scores)
    {
        std::vector<ToldScore> players;
        // players is still empty only for the first score, which makes that one the player's.
        for (const int score : scores)
            players.emplace_back(score, /*isHuman*/ players.empty());
        // The pointers are taken once players is complete, since emplace_back can move the
        // elements it already holds.
        std::vector<const VYKILeaguesPlayer*> result;
        for (const ToldScore& player : players)
            result.push_back(&player);
        leagues.UpdateLeaguesPointsForGameResult(result);
        leagues.OnLeaguesGameCompleted();
        leagues.isGameActive = false;
    }
    void Win() { Play({2, 1}); }

    VYKLeaguesParticipantData& human() { return *leagues.GetHumanPlayerParticipantData(); }
    void GiveHuman(int points)
    {
        human().SetPoints(points);
        leagues.UpdateRanking();
    }
    std::vector<int> Ids() const
    {
        std::vector<int> ids;
        // Ends at the first position that has no participant. The ids therefore come in the order
        // of the ranks, with the player's 1 among them.
        for (int position = 1; const auto participant = leagues.GetActiveParticipant(position); ++position)
            ids.push_back(participant->uniqueId);
        return ids;
    }
    /// No text when all is as it should be.
    std::string WhatIsWrong()
    {
        const std::vector<int> ids = Ids();
        if (std::ssize(ids) != leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER())
            return "there are " + std::to_string(ids.size()) + " in the tier";
        if (std::set(ids.begin(), ids.end()).size() != ids.size())
            return "somebody is in the tier twice";
        if (std::ranges::count(ids, 1) != 1)
            return "the player is not in the tier";
        for (int position = 1; const auto participant = leagues.GetActiveParticipant(position); ++position)
            if (participant->currentRankInTier != position || participant->currentPoints < 0)
                return "the ranks are wrong";
        // Expects games of two, with the player in front. A test that sets four players per game
        // can't use this check.
        const auto& active = leagues.GetActiveParticipants();
        if (active.size() != 2 || active[0] != leagues.GetHumanPlayerParticipantData() || active[1]->isHumanPlayer())
            return "the next game lacks a player";
        return {};
    }

    // Has to stay above the two components, whose initializers reach into its world.
    Engine engine{std::make_unique<ManualClock>()};
    VYKLeaguesConfiguration& configuration = engine.world().root().AddComponent<VYKLeaguesConfiguration>();
    ToldLeaguesManager& leagues = engine.world().root().AddComponent<ToldLeaguesManager>();
    KVNDictionaryStorage save;
};
