// VYKLeaguesManager's chapter on the games: the player's, and those that the bots play among themselves.

#include <algorithm>
#include <numeric>

#include "core/collections/KVNShuffle.h"
#include "leagues/rules/VYKLeaguesManager.h"

using std::chrono::days;

// Who plays

VYKLeaguesParticipants VYKLeaguesManager::GetActiveOpponentParticipants() const
{
    VYKLeaguesParticipants opponents = activeLeaguesPlayers;
    std::erase_if(opponents, [](const VYKLeaguesParticipantPtr& player) { return player->isHumanPlayer(); });
    return opponents;
}

// Null for an index outside the list, which includes the -1 of GetPlayerIndex; GetPointsForPlayer
// builds on that and ends with 0 points for such a player.
VYKLeaguesParticipantPtr VYKLeaguesManager::GetActiveLeaguesPlayer(int index) const
{
    if (index < 0 || index >= std::ssize(activeLeaguesPlayers))
        return nullptr;
    return activeLeaguesPlayers[static_cast<std::size_t>(index)];
}

std::vector<VYKLeaguesBotParametersPtr> VYKLeaguesManager::GetBotsForNewGame() const
{
    return GetRandomBotParameters(leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME() - 1);
}

std::vector<VYKLeaguesBotParametersPtr> VYKLeaguesManager::GetRandomBotParameters(int num) const
{
    return GetCurrentLeagueTier().GetRandomBotParameters(num);
}

// Seats the human player first, then fills up with bots, the well-matched ones before the rest.
// LoadActivePlayers rejects a line-up that doesn't begin with the human player, so that order has
// to stay.
void VYKLeaguesManager::GetNewActiveLeaguesPlayers()
{
    std::vector<VYKLeaguesParticipants> prioritized(2);
    for (const VYKLeaguesParticipantPtr& participant : leaderboard.participants())
        if (!participant->isHumanPlayer())
            prioritized[IsIdealPlayerForNextGame(*participant) ? 0 : 1].push_back(participant);
    std::vector<bool> didShuffle(prioritized.size());

    VYKLeaguesParticipants players{GetHumanPlayerParticipantData()};
    // The added places are null, which marks them as empty: with four players a game, three nulls
    // follow the human player. A count of zero still leaves one place.
    players.resize(static_cast<std::size_t>(std::max(1, leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME())));
    AssignLeaguesPlayers(players, prioritized, didShuffle, /*invalidatedPlayers*/ {});
    SetActivePlayers(std::move(players));
}

// From tier index 4 upwards every bot will do. Below that, the bot's rank minus the player's must
// lie in one of two ranges, ends included: rank 9 against the player's 7 gives 2, rank 4 gives -3.
bool VYKLeaguesManager::IsIdealPlayerForNextGame(const VYKLeaguesParticipantData& participant) const
{
    constexpr int LAST_TIER_WITH_CHOSEN_OPPONENTS = 3;
    if (humanPlayerCurrentLeagueTier > LAST_TIER_WITH_CHOSEN_OPPONENTS)
        return true;
    const int distance = participant.currentRankInTier - human().currentRankInTier;
    return (distance >= IDEAL_RANK_ABOVE_MIN && distance <= IDEAL_RANK_ABOVE_MAX) ||
           (distance >= IDEAL_RANK_BELOW_MIN && distance <= IDEAL_RANK_BELOW_MAX);
}

// Turns to the next list only while a null place is left, so the order of the lists is the order
// of preference.
void VYKLeaguesManager::AssignLeaguesPlayers(VYKLeaguesParticipants& newLeaguesPlayers,
    std::vector<VYKLeaguesParticipants>& prioritizedPlayerLists, std::vector<bool>& didShufflePlayerList,
    const VYKLeaguesParticipants& invalidatedPlayers)
{
    const auto hasEmptyPlace = [&] { return std::ranges::count(newLeaguesPlayers, nullptr) > 0; };
    for (std::size_t index = 0; index < prioritizedPlayerLists.size() && hasEmptyPlace(); ++index)
    {
        if (!didShufflePlayerList[index])
            Shuffle(prioritizedPlayerLists[index]);
        didShufflePlayerList[index] = true;
        AssignLeaguesPlayersFromAvailablePlayerSet(
            newLeaguesPlayers, prioritizedPlayerLists[index], invalidatedPlayers);
    }
    // Nulls must not reach activeLeaguesPlayers, as its users dereference the entries. When the
    // bots run out, the game is smaller than configured.
    if (std::erase(newLeaguesPlayers, nullptr) > 0)
        KVNLogger::LogError("Ran out of players while assigning the new leagues game.");
}

// Doesn't check whether a candidate already has a seat, so the lists must leave out anyone in
// newLeaguesPlayers.
void VYKLeaguesManager::AssignLeaguesPlayersFromAvailablePlayerSet(VYKLeaguesParticipants& newLeaguesPlayers,
    const VYKLeaguesParticipants& availablePlayers, const VYKLeaguesParticipants& invalidatedPlayers)
{
    auto place = std::ranges::find(newLeaguesPlayers, nullptr);
    for (const VYKLeaguesParticipantPtr& candidate : availablePlayers)
    {
        if (place == newLeaguesPlayers.end())
            return;
        if (std::ranges::count(invalidatedPlayers, candidate) > 0)
            continue;
        *place = candidate;
        place = std::find(place, newLeaguesPlayers.end(), nullptr);
    }
}

// What a game is worth

void VYKLeaguesManager::UpdateLeaguesPointsForGameResult(VYKLeaguesPlayers players)
{
    RefreshPointsAndRanks();
    // An incomplete set of scores gives an empty ranking: then nobody receives points, but the
    // steps below still run.
    AwardPoints(GetRankedLeaguesPlayersByTotalScores(players));
    // AddPoints, unlike SetPoints, doesn't see to the highest rating, so it is done here once the
    // points are in.
    UpdateHumanPlayerHighestRatingIfNeeded();
    UpdateRanking();
}

void VYKLeaguesManager::AwardPoints(const VYKLeaguesParticipants& ranked) const
{
    int placement = 0;
    for (const VYKLeaguesParticipantPtr& participant : ranked)
        participant->AddPoints(GetPointsForGameResultPlacement(placement++));
}

// Placements count from 0: with points of 10, 5 and 2, placement 1 earns 5, while 3 or -1 is
// logged and earns nothing.
int VYKLeaguesManager::GetPointsForGameResultPlacement(int placement) const
{
    const std::vector<int>& points = leaguesConfiguration->pointsForGamePlacement;
    if (placement >= 0 && placement < std::ssize(points))
        return points[static_cast<std::size_t>(placement)];
    KVNLogger::LogError("Placement exceeds number of placements set by game points. It is likely that you need to "
                        "override the placement settings.");
    return 0;
}

// Scores and participants are matched by position: players[i] must hold the score of
// activeLeaguesPlayers[i]. Surplus entries at the end are ignored, but too few, or a null
// anywhere, give an empty result.
VYKLeaguesParticipants VYKLeaguesManager::GetRankedLeaguesPlayersByTotalScores(VYKLeaguesPlayers players) const
{
    if (players.size() < activeLeaguesPlayers.size() || std::ranges::count(players, nullptr) > 0)
    {
        KVNLogger::LogError("Leagues: a game has ended without a score for each of its players.");
        return {};
    }
    std::vector<std::size_t> order(activeLeaguesPlayers.size());
    std::iota(order.begin(), order.end(), std::size_t{0});
    // The stable sort leaves tied bots in seat order.
    std::ranges::stable_sort(order,
        [&](std::size_t a, std::size_t b)
        {
            const int scoreOfA = players[a]->GetTotalScore(), scoreOfB = players[b]->GetTotalScore();
            // Where the lowest score wins, 3 against 5 gives true == true and A goes first; where
            // the highest wins, 5 against 3 gives false == false, and again A goes first.
            if (scoreOfA != scoreOfB)
                return leaguesConfiguration->doesLowestScoreWin == (scoreOfA < scoreOfB);
            // The player wins every tie.
            return players[a]->IsHumanPlayer() && !players[b]->IsHumanPlayer();
        });

    VYKLeaguesParticipants ranked;
    for (const std::size_t index : order)
        ranked.push_back(activeLeaguesPlayers[index]);
    return ranked;
}

int VYKLeaguesManager::GetPointsForPlayer(const VYKILeaguesPlayer& player, VYKLeaguesPlayers players) const
{
    const VYKLeaguesParticipantPtr participant = GetActiveLeaguesPlayer(GetPlayerIndex(player, players));
    const VYKLeaguesParticipants ranked = GetRankedLeaguesPlayersByTotalScores(players);
    return GetPointsForGameResultPlacement(
        participant ? GetPlacementByPlayerFromRankedLeaguesPlayers(*participant, ranked) : -1);
}

int VYKLeaguesManager::GetPlacementByPlayerFromRankedLeaguesPlayers(
    const VYKLeaguesParticipantData& player, const VYKLeaguesParticipants& ranked) const
{
    const auto found =
        std::ranges::find_if(ranked, [&](const VYKLeaguesParticipantPtr& other) { return other.get() == &player; });
    return found == ranked.end() ? -1 : static_cast<int>(found - ranked.begin());
}

int VYKLeaguesManager::GetPlayerIndex(const VYKILeaguesPlayer& playerToFind, VYKLeaguesPlayers allPlayers)
{
    const auto found = std::ranges::find(allPlayers, &playerToFind);
    return found == allPlayers.end() ? -1 : static_cast<int>(found - allPlayers.begin());
}

void VYKLeaguesManager::OnLeaguesGameCompleted()
{
    // Before the first game there is no date. Setting it to today keeps
    // UpdateDailyBotProgressIfNeeded from simulating games on that same day.
    if (lastDailyBotProgressDateTime == KVNDateTime())
        MarkBotUpdateAsHavingHappenedToday();
    // A player who moves up takes the bots along that have earned it too.
    if (!ShouldPromoteParticipant(human()))
    {
        // PromoteBots would take the qualifying bots out of sortedParticipantsInTier, where
        // TakeBotsPromotingWithPlayer looks for them, hence the condition. When the player moves
        // up, the opponents are drawn during the promotion instead.
        PromoteBots();
        GetNewActiveLeaguesPlayers();
    }
    ++numGamesPlayedSinceLastDailyBotProgression;
}

void VYKLeaguesManager::OnEndGameFlowFinishedForLeaguesDeal()
{
    uiManager->ShowLeaguesHubUI(/*endGameFlowAnimations*/ true);
    uiManager->SetupLeaguesHubUIAnimation();
    PlayAudio(LeaguesAudioType::NextButtonPressed);
}

bool VYKLeaguesManager::ShouldShowAdForDeal()
{
    // Asking uses the flag up: the first call after RestoreTier answers no, later ones yes.
    return !std::exchange(hasJustBeenRestored, false);
}

// What the bots do by themselves

void VYKLeaguesManager::MarkBotUpdateAsHavingHappenedToday()
{
    lastDailyBotProgressDateTime = KVNDateTime::Today();
}

void VYKLeaguesManager::UpdateDailyBotProgressIfNeeded()
{
    constexpr int LOWEST_TOP_TIER_RANK_WITH_PROGRESS = 3;
    if (KVNDateTime::Today() == lastDailyBotProgressDateTime.Date() || numGamesPlayedSinceLastDailyBotProgression == 0)
        return;

    // In the top tier the bots play simulated games only while the player holds rank 3 or better;
    // the steps after the loop run regardless.
    if (!IsAtMaxLeagueTier() || human().currentRankInTier <= LOWEST_TOP_TIER_RANK_WITH_PROGRESS)
        for (int game = NumGamesToSimulate(); game > 0; --game)
            SimulateDailyBotProgressGame();
    UpdateRanking();
    CheckForWeeklyGrandMasterTierBotReplacement();
    MarkBotUpdateAsHavingHappenedToday();
    numGamesPlayedSinceLastDailyBotProgression = 0;
}

// A modifier of 2 and 5 games played give 10, or 8 if the tier's maximum is 8; a product of 0
// still gives one game. The product is formed in 64 bits so that large factors don't overflow an
// int before the cap applies.
int VYKLeaguesManager::NumGamesToSimulate() const
{
    const VYKLeaguesTierDefinition& tier = GetCurrentLeagueTier();
    const auto gamesForEachOfThePlayer = static_cast<std::int64_t>(tier.botDailyProgressionGamesModifier());
    const std::int64_t games = gamesForEachOfThePlayer * numGamesPlayedSinceLastDailyBotProgression;
    return games < 1 ? 1 : static_cast<int>(std::min<std::int64_t>(games, tier.botDailyProgressionGamesMax()));
}

// Bots who sit in the player's next game take no part, so their points don't change before it. The
// shuffled order serves as the result, as AwardPoints pays by position.
void VYKLeaguesManager::SimulateDailyBotProgressGame()
{
    VYKLeaguesParticipants players = leaderboard.participants();
    std::erase_if(players, [this](const VYKLeaguesParticipantPtr& participant)
        { return participant->isHumanPlayer() || IsActivePlayer(*participant); });
    Shuffle(players);
    const auto numPlayers = static_cast<std::size_t>(std::max(0, leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME()));
    // Only ever shortens the list: growing it would add nulls, which AwardPoints would
    // dereference.
    players.resize(std::min(players.size(), numPlayers));
    AwardPoints(players);
    PromoteBots();
}

bool VYKLeaguesManager::IsActivePlayer(const VYKLeaguesParticipantData& participant) const
{
    return std::ranges::any_of(activeLeaguesPlayers,
        [&](const VYKLeaguesParticipantPtr& player) { return player->uniqueId == participant.uniqueId; });
}

void VYKLeaguesManager::CheckForWeeklyGrandMasterTierBotReplacement()
{
    if (!IsAtMaxLeagueTier())
        return;
    const VYKLeaguesParticipantData& last = *leaderboard.participants().back();
    const bool isDue = KVNDateTime::Today() >= scheduledWeeklyGrandMasterBotReplacementDateTime.Date();
    // If the last place can't be replaced today, the date stays as it is and a later update tries
    // again.
    if (last.isHumanPlayer() || IsActivePlayer(last) || !isDue)
        return;

    leaderboard.ReplaceLastBot();
    // ScheduleWeeklyGrandMasterBotReplacement leaves a date that is set alone, so it has to be
    // cleared first.
    scheduledWeeklyGrandMasterBotReplacementDateTime = {};
    ScheduleWeeklyGrandMasterBotReplacement();
}

void VYKLeaguesManager::ScheduleWeeklyGrandMasterBotReplacement()
{
    if (scheduledWeeklyGrandMasterBotReplacementDateTime != KVNDateTime())
        return;
    const KVNDateTime today = KVNDateTime::Today();
    // Sunday is 0 here, so Wednesday, 3, gives 4 days and lands on the coming Sunday. On a Sunday
    // it gives 7, never today.
    const auto daysSinceSunday = static_cast<int>(today.weekday().c_encoding());
    scheduledWeeklyGrandMasterBotReplacementDateTime = today + days(7 - daysSinceSunday);
}
