// VYKLeaguesManager's chapter on what lasts: the save, whatever state it is in, and the links by which support gives a
// tier back.

#include <algorithm>

#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/ForLog.h"
#include "leagues/rules/VYKLeaguesManager.h"

namespace
{
// Existing saves are read by these exact strings, so a renamed key loads as its default. Without a
// value under TIER_KEY, LoadMyData starts the leagues from scratch.
constexpr std::string_view TIER_KEY = "CurrentTierIndex";
constexpr std::string_view ACTIVE_PLAYER_KEY_FORMAT = "CurrentLeaguesGamePlayerIDs_{0}";
constexpr std::string_view DAILY_DATE_KEY = "LeaguesDailyBotProgressDate";
constexpr std::string_view WEEKLY_DATE_KEY = "LeaguesWeeklyGrandMasterReplacementDate";
constexpr std::string_view GAMES_PLAYED_KEY = "LeaguesGamesPlayedSinceLastDailyUpdate";
constexpr std::string_view HIGHEST_RATING_KEY = "LeaguesPlayerHighestRatingEarned";
constexpr std::string_view AUTO_SHOW_INFO_KEY = "LeaguesAutoShowLeaguesInfoPopup";

/// Nobody plays that many in a day. A damaged number may be the largest there is, and one more game breaks it.
constexpr int MOST_GAMES_IN_A_DAY = 10'000;

/// Null when none of them has that id.
VYKLeaguesParticipantPtr FindById(const VYKLeaguesParticipants& participants, int uniqueId)
{
    const auto found = std::ranges::find(participants, uniqueId, &VYKLeaguesParticipantData::uniqueId);
    return found == participants.end() ? nullptr : *found;
}
}  // namespace

void VYKLeaguesManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(TIER_KEY, humanPlayerCurrentLeagueTier);
    leaderboard.SaveMyData(writer);
    // Only ids are stored, and the seat number in the key keeps the order. LoadActivePlayers finds
    // the participants again by these ids.
    for (std::size_t index = 0; index < activeLeaguesPlayers.size(); ++index)
        writer.SetInt(FormatText(ACTIVE_PLAYER_KEY_FORMAT, index), activeLeaguesPlayers[index]->uniqueId);
    writer.SetDateTime(DAILY_DATE_KEY, lastDailyBotProgressDateTime);
    writer.SetDateTime(WEEKLY_DATE_KEY, scheduledWeeklyGrandMasterBotReplacementDateTime);
    writer.SetInt(GAMES_PLAYED_KEY, numGamesPlayedSinceLastDailyBotProgression);
    writer.SetInt(HIGHEST_RATING_KEY, humanPlayerHighestRatingEarned);
    writer.SetBool(AUTO_SHOW_INFO_KEY, autoShowLeaguesInfoPopup);
}

void VYKLeaguesManager::LoadMyData(KVNIStorageReader& reader)
{
    // A missing date stays a default KVNDateTime, which OnLeaguesGameCompleted and
    // ScheduleWeeklyGrandMasterBotReplacement read as not set yet.
    lastDailyBotProgressDateTime = reader.GetDateTime(DAILY_DATE_KEY, {});
    scheduledWeeklyGrandMasterBotReplacementDateTime = reader.GetDateTime(WEEKLY_DATE_KEY, {});
    numGamesPlayedSinceLastDailyBotProgression = std::clamp(reader.GetInt(GAMES_PLAYED_KEY, 0), 0, MOST_GAMES_IN_A_DAY);
    humanPlayerHighestRatingEarned = std::max(0, reader.GetInt(HIGHEST_RATING_KEY, 0));
    autoShowLeaguesInfoPopup = reader.GetBool(AUTO_SHOW_INFO_KEY, shouldAutoShowLeaguesInfoPopup);

    const int topTier = static_cast<int>(leaguesConfiguration->tierDefinitions.size()) - 1;
    // A saved index beyond the configured tiers ends up at the last one: with six tiers, 9 becomes
    // 5. The configuration needs at least one tier, as the upper bound must not be below 0.
    humanPlayerCurrentLeagueTier = std::clamp(reader.GetInt(TIER_KEY, 0), 0, topTier);
    if (reader.HasKey(TIER_KEY))
    {
        // The leaderboard comes first, because LoadActivePlayers looks the saved ids up in its
        // participants.
        leaderboard.LoadMyData(reader);
        LoadActivePlayers(reader);
    }
    else
    {
        leaderboard.BeginAnew();
        GetNewActiveLeaguesPlayers();
    }

    // Needs everything loaded above: it works from the date, the game count and the tier, and
    // keeps the active players out of its simulated games.
    UpdateDailyBotProgressIfNeeded();
    RefreshPointsAndRanks();
    RefreshIsPromoting();
}

// Rebuilds the line-up in seat order from the saved ids. Anything that leaves it incomplete, be it
// a missing, repeated or unknown id, leads to a fresh draw of all opponents at the end.
void VYKLeaguesManager::LoadActivePlayers(KVNIStorageReader& reader)
{
    const int numPlayers = leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME();
    activeLeaguesPlayers.clear();
    for (int index = 0; index < numPlayers; ++index)
    {
        const int uniqueId = reader.GetInt(FormatText(ACTIVE_PLAYER_KEY_FORMAT, index), -1);
        if (uniqueId == -1)
        {
            KVNLogger::LogError("Loaded Active Player was invalid (-1)");
            break;
        }
        if (FindById(activeLeaguesPlayers, uniqueId))
            continue;
        if (const VYKLeaguesParticipantPtr participant = FindById(leaderboard.participants(), uniqueId))
        {
            activeLeaguesPlayers.push_back(participant);
            continue;
        }
        KVNLogger::LogErrorFormat("Loaded Active Player wasn't in current tier data: playerID={0}", uniqueId);
        // A bot that has left the tier can still play this game, with a participant built anew
        // from the configuration.
        if (const auto* definition = FindParticipantDefinitionFromConfig(uniqueId))
            activeLeaguesPlayers.push_back(std::make_shared<VYKLeaguesParticipantData>(*definition));
    }
    // Compares pointers: the first seat must hold the very object that
    // GetHumanPlayerParticipantData returns, so that points won in games go to it.
    const bool isPlayerReady =
        !activeLeaguesPlayers.empty() && activeLeaguesPlayers.front() == GetHumanPlayerParticipantData();
    if (!isPlayerReady || std::ssize(activeLeaguesPlayers) != numPlayers)
        GetNewActiveLeaguesPlayers();
}

// Searches the common bots before the special ones of each tier, so an id found in both yields the
// common definition.
const VYKLeaguesParticipantDefinition* VYKLeaguesManager::FindParticipantDefinitionFromConfig(int uniqueId) const
{
    const auto findIn = [&](const ParticipantDefinitions& bots)
    {
        const auto found = std::ranges::find(bots, uniqueId, &VYKLeaguesParticipantDefinition::uniqueId);
        return found == bots.end() ? nullptr : &*found;
    };
    if (const auto* bot = findIn(leaguesConfiguration->participantDefinitions))
        return bot;
    for (const VYKLeaguesTierDefinition& tier : leaguesConfiguration->tierDefinitions)
        if (const auto* bot = findIn(tier.GetSpecialBotDefinitions()))
            return bot;
    return nullptr;
}

// The restore link

void VYKLeaguesManager::AttemptRestoreFromUrl(const std::string& url)
{
    const RestoreRequest request{
        GetUrlParamByName("lrst", url).value_or(""), GetUrlParamByName("lrsth", url).value_or("")};
    if (!instance() || request.tier.empty() || request.hash.empty())
        return;
    // The request is kept, since a game may be running or the manager may not be initialized yet.
    // A later link replaces one that still waits.
    instance()->parkedRestore = request;
    instance()->ApplyParkedRestore();
}

// The request is taken out of parkedRestore before it is tried, so it gets one attempt, whether it
// succeeds or is refused.
void VYKLeaguesManager::ApplyParkedRestore()
{
    // Those who play now stay until their game is over.
    if (hasBeenInitialized && parkedRestore && !IsLeaguesGameActive())
        AttemptLeaguesRestoreFromUrl(*std::exchange(parkedRestore, std::nullopt));
}

void VYKLeaguesManager::AttemptLeaguesRestoreFromUrl(const RestoreRequest& request)
{
    // The hash stays out of the log: it may be a good one for another tier.
    if (!IsSignedBySupport(request.tier, request.hash, "leaguesRestoreSalt"))
        return KVNLogger::LogErrorFormat(
            "Leagues restore hash code does not match. Leagues restore tier = {0}.", ForLog(request.tier));
    if (!IsLeaguesAvailable())
        return KVNLogger::LogError("Leagues is not available.");
    if (IsAtMaxLeagueTier())
        return KVNLogger::LogError("Skipping Leagues Restore: user is already at the max league tier.");
    // Text that isn't a number becomes -1 and fails the range check that follows.
    const int tier = ParseInteger<int>(request.tier).value_or(-1);
    if (tier < 0 || tier >= std::ssize(leaguesConfiguration->tierDefinitions))
        return KVNLogger::LogErrorFormat(
            "Skipping Leagues Restore: Tier restore index invalid. Restore tier = {0}.", ForLog(request.tier));
    // Restoring only ever moves up: a link for the current tier or a lower one changes nothing.
    if (tier > humanPlayerCurrentLeagueTier)
        RestoreTier(tier);
}

// Doesn't set the tier itself. It raises the points to what the tier requires and lets
// PromoteLeaguesTier climb from there, so a player with more points can end up higher than the
// tier asked for.
void VYKLeaguesManager::RestoreTier(int tier)
{
    leaderboard.ForgetBots();
    // Whoever is about to move up by a game may have more already.
    human().SetPoints(std::max(GetPlayerCurrentPoints(), GetPointsRequiredToReachTier(tier)));
    PromoteLeaguesTier();
    UpdateRanking();
    RefreshPointsAndRanks();
    RefreshIsPromoting();
    autoShowLeaguesInfoPopup = false;
    // Makes the next ShouldShowAdForDeal answer no, once.
    hasJustBeenRestored = true;
    uiManager->ShowFinalStandings();
}
