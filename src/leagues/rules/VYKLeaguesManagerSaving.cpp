// VYKLeaguesManager's chapter on what lasts: the save, whatever state it is in, and the links by which support gives a
// tier back.

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/ForLog.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

namespace
{
constexpr std::string_view TIER_KEY = "CurrentTierIndex";
constexpr std::string_view PARTICIPANT_KEY_FORMAT = "CurrentTierParticipantData_{0}";
constexpr std::string_view ACTIVE_PLAYER_KEY_FORMAT = "CurrentLeaguesGamePlayerIDs_{0}";
constexpr std::string_view BOTS_SEEN_COUNT_KEY = "BotsSeenByPlayerCount";
constexpr std::string_view BOTS_SEEN_KEY_FORMAT = "BotsSeenByPlayerList_{0}";
constexpr std::string_view BOTS_PROMOTED_COUNT_KEY = "BotsPromotedAbovePlayerCount";
constexpr std::string_view BOTS_PROMOTED_KEY_FORMAT = "BotsPromotedAbovePlayerList_{0}";
constexpr std::string_view DAILY_DATE_KEY = "LeaguesDailyBotProgressDate";
constexpr std::string_view WEEKLY_DATE_KEY = "LeaguesWeeklyGrandMasterReplacementDate";
constexpr std::string_view GAMES_PLAYED_KEY = "LeaguesGamesPlayedSinceLastDailyUpdate";
constexpr std::string_view HIGHEST_RATING_KEY = "LeaguesPlayerHighestRatingEarned";
constexpr std::string_view AUTO_SHOW_INFO_KEY = "LeaguesAutoShowLeaguesInfoPopup";

/// Nobody plays that many in a day. A damaged number may be the largest there is, and one more game breaks it.
constexpr int MOST_GAMES_IN_A_DAY = 10'000;

void SaveBots(KVNIStorageWriter& writer, const VYKLeaguesManager::ParticipantDefinitions& bots,
    std::string_view countKey, std::string_view idKeyFormat)
{
    writer.SetInt(countKey, static_cast<int>(bots.size()));
    for (std::size_t index = 0; index < bots.size(); ++index)
        writer.SetInt(FormatText(idKeyFormat, index), bots[index].uniqueId);
}

bool HasId(const VYKLeaguesParticipants& participants, int uniqueId)
{
    return std::ranges::any_of(participants, [&](const auto& other) { return other->uniqueId == uniqueId; });
}
}  // namespace

void VYKLeaguesManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(TIER_KEY, humanPlayerCurrentLeagueTier);
    for (std::size_t index = 0; index < sortedParticipantsInTier.size(); ++index)
        writer.SaveMyDataWithPrefix(*sortedParticipantsInTier[index], FormatText(PARTICIPANT_KEY_FORMAT, index));
    for (std::size_t index = 0; index < activeLeaguesPlayers.size(); ++index)
        writer.SetInt(FormatText(ACTIVE_PLAYER_KEY_FORMAT, index), activeLeaguesPlayers[index]->uniqueId);
    SaveBots(writer, botsSeenByPlayer, BOTS_SEEN_COUNT_KEY, BOTS_SEEN_KEY_FORMAT);
    SaveBots(writer, botsPromotedSeenByPlayer, BOTS_PROMOTED_COUNT_KEY, BOTS_PROMOTED_KEY_FORMAT);
    writer.SetDateTime(DAILY_DATE_KEY, lastDailyBotProgressDateTime);
    writer.SetDateTime(WEEKLY_DATE_KEY, scheduledWeeklyGrandMasterBotReplacementDateTime);
    writer.SetInt(GAMES_PLAYED_KEY, numGamesPlayedSinceLastDailyBotProgression);
    writer.SetInt(HIGHEST_RATING_KEY, humanPlayerHighestRatingEarned);
    writer.SetBool(AUTO_SHOW_INFO_KEY, autoShowLeaguesInfoPopup);
}

void VYKLeaguesManager::LoadMyData(KVNIStorageReader& reader)
{
    std::optional<AllParticipantData> stored = LoadAllParticipantData(reader);
    const bool isNewPlayer = !stored;
    AllParticipantData data = std::move(stored).value_or(AllParticipantData{});
    humanPlayerCurrentLeagueTier = data.humanPlayerCurrentLeagueTier;
    humanPlayerParticipantData = std::move(data.humanPlayerParticipantData);
    sortedParticipantsInTier = std::move(data.sortedParticipantsInTier);
    activeLeaguesPlayers = std::move(data.activeLeaguesPlayers);
    botsSeenByPlayer = std::move(data.botsSeenByPlayer);
    botsPromotedSeenByPlayer = std::move(data.botsPromotedSeenByPlayer);
    if (isNewPlayer)
    {
        humanPlayerParticipantData = CreateHumanPlayer();
        GenerateNewActiveParticipantsForTierPromotion();
    }

    lastDailyBotProgressDateTime = reader.GetDateTime(DAILY_DATE_KEY, {});
    scheduledWeeklyGrandMasterBotReplacementDateTime = reader.GetDateTime(WEEKLY_DATE_KEY, {});
    numGamesPlayedSinceLastDailyBotProgression = std::clamp(reader.GetInt(GAMES_PLAYED_KEY, 0), 0, MOST_GAMES_IN_A_DAY);
    humanPlayerHighestRatingEarned = std::max(0, reader.GetInt(HIGHEST_RATING_KEY, 0));
    autoShowLeaguesInfoPopup = reader.GetBool(AUTO_SHOW_INFO_KEY, shouldAutoShowLeaguesInfoPopup);

    RepairLoadedData();
    UpdateDailyBotProgressIfNeeded();
    RefreshPointsAndRanks();
    RefreshIsPromoting();
}

// Reading

std::optional<VYKLeaguesManager::AllParticipantData> VYKLeaguesManager::LoadAllParticipantData(
    KVNIStorageReader& reader) const
{
    if (!reader.HasKey(TIER_KEY))
        return std::nullopt;

    AllParticipantData data;
    const int topTier = static_cast<int>(leaguesConfiguration->tierDefinitions.size()) - 1;
    data.humanPlayerCurrentLeagueTier = std::clamp(reader.GetInt(TIER_KEY, 0), 0, topTier);
    for (int index = 0; index < GetNumParticipantsInLeagueTier(data.humanPlayerCurrentLeagueTier); ++index)
    {
        auto participant = std::make_shared<VYKLeaguesParticipantData>();
        reader.LoadMyDataWithPrefix(*participant, FormatText(PARTICIPANT_KEY_FORMAT, index));
        if (participant->isHumanPlayer())
        {
            participant->uniqueId = VYKLeaguesParticipantData::HUMAN_PLAYER_ID;
            participant->name = GetUsersCurrentName();
            participant->avatar = GetUsersCurrAvatar();
        }
        else if (const auto* definition = FindParticipantDefinitionFromConfig(participant->uniqueId))
            participant->SetParticipantDefinition(*definition);
        else
            KVNLogger::LogErrorFormat("Failed to load participant definition with ID of {0}", participant->uniqueId);

        const bool isSomebody = participant->isHumanPlayer() || participant->GetParticipantDefinition();
        if (!isSomebody || HasId(data.sortedParticipantsInTier, participant->uniqueId))
        {
            KVNLogger::LogError("Participant was unusable. Unable to add to sorted participants in tier.");
            continue;
        }
        if (participant->isHumanPlayer())
            data.humanPlayerParticipantData = participant;
        data.sortedParticipantsInTier.push_back(std::move(participant));
    }
    LoadActivePlayers(reader, data);
    data.botsSeenByPlayer = LoadBots(reader, BOTS_SEEN_COUNT_KEY, BOTS_SEEN_KEY_FORMAT);
    data.botsPromotedSeenByPlayer = LoadBots(reader, BOTS_PROMOTED_COUNT_KEY, BOTS_PROMOTED_KEY_FORMAT);
    return data;
}

void VYKLeaguesManager::LoadActivePlayers(KVNIStorageReader& reader, AllParticipantData& data) const
{
    for (int index = 0; index < leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME(); ++index)
    {
        const int uniqueId = reader.GetInt(FormatText(ACTIVE_PLAYER_KEY_FORMAT, index), -1);
        if (uniqueId == -1)
        {
            KVNLogger::LogError("Loaded Active Player was invalid (-1)");
            data.activeLeaguesPlayers.clear();
            return;
        }
        if (HasId(data.activeLeaguesPlayers, uniqueId))
            continue;
        const auto found = std::ranges::find_if(data.sortedParticipantsInTier,
            [&](const VYKLeaguesParticipantPtr& participant) { return participant->uniqueId == uniqueId; });
        if (found != data.sortedParticipantsInTier.end())
        {
            data.activeLeaguesPlayers.push_back(*found);
            continue;
        }
        KVNLogger::LogErrorFormat("Loaded Active Player wasn't in current tier data: playerID={0}", uniqueId);
        if (const auto* definition = FindParticipantDefinitionFromConfig(uniqueId))
            data.activeLeaguesPlayers.push_back(std::make_shared<VYKLeaguesParticipantData>(*definition));
    }
}

VYKLeaguesManager::ParticipantDefinitions VYKLeaguesManager::LoadBots(
    KVNIStorageReader& reader, std::string_view countKey, std::string_view idKeyFormat) const
{
    ParticipantDefinitions bots;
    const int count = reader.GetInt(countKey, 0);
    for (int index = 0; index < count; ++index)
    {
        const std::string key = FormatText(idKeyFormat, index);
        // A damaged count may be as large as it likes.
        if (!reader.HasKey(key))
            break;
        const auto* bot = FindParticipantDefinitionFromConfig(reader.GetInt(key, 0));
        if (bot && std::ranges::count(bots, *bot) == 0)
            bots.push_back(*bot);
    }
    return bots;
}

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

// Repairing

VYKLeaguesParticipantPtr VYKLeaguesManager::CreateHumanPlayer() const
{
    return std::make_shared<VYKLeaguesParticipantData>(/*isHumanPlayer*/ true, /*points*/ 0,
        LocKey::VYK_LEAGUES_PARTICIPANT_NAME_YOU, VYKLeaguesParticipantData::HUMAN_PLAYER_ID, GetUsersCurrAvatar());
}

void VYKLeaguesManager::RepairLoadedData()
{
    VYKLeaguesParticipants& tier = sortedParticipantsInTier;
    // Nobody is at two places.
    std::erase_if(botsSeenByPlayer, [this](const auto& bot) { return IsInTier(bot); });
    std::erase_if(botsPromotedSeenByPlayer,
        [this](const auto& bot) { return IsInTier(bot) || std::ranges::count(botsSeenByPlayer, bot) > 0; });

    if (!humanPlayerParticipantData)
    {
        KVNLogger::LogError("Leagues data was unplayable. Generating new human player.");
        humanPlayerParticipantData = CreateHumanPlayer();
        humanPlayerParticipantData->SetPoints(GetPreviousPointsToCompleteTier());
    }
    if (std::ranges::count(tier, humanPlayerParticipantData) == 0)
    {
        KVNLogger::LogError("Leagues data was unplayable. Adding human player to sorted participants in tier.");
        tier.insert(tier.begin(), humanPlayerParticipantData);
    }
    if (std::ssize(tier) != NUM_PARTICIPANTS_IN_LEAGUE_TIER())
    {
        KVNLogger::LogError("Leagues data was unplayable. Generating new participants for tier and next game.");
        const auto human = std::ranges::find(tier, humanPlayerParticipantData);
        std::rotate(tier.begin(), human, human + 1);
        if (std::ssize(tier) > NUM_PARTICIPANTS_IN_LEAGUE_TIER())
            tier.resize(static_cast<std::size_t>(NUM_PARTICIPANTS_IN_LEAGUE_TIER()));
        AddBotsToLeaguesParticipantsUntilFull();
    }
    UpdateRanking();

    const bool isPlayerReady =
        !activeLeaguesPlayers.empty() && activeLeaguesPlayers.front() == humanPlayerParticipantData;
    if (!isPlayerReady || std::ssize(activeLeaguesPlayers) != leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME())
        GetNewActiveLeaguesPlayers();
}

// The restore link

void VYKLeaguesManager::AttemptRestoreFromUrl(const std::string& url)
{
    const RestoreRequest request{
        GetUrlParamByName("lrst", url).value_or(""), GetUrlParamByName("lrsth", url).value_or("")};
    if (!instance() || request.tier.empty() || request.hash.empty())
        return;
    instance()->parkedRestore = request;
    instance()->ApplyParkedRestore();
}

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
    const int tier = ParseInteger<int>(request.tier).value_or(-1);
    if (tier < 0 || tier >= std::ssize(leaguesConfiguration->tierDefinitions))
        return KVNLogger::LogErrorFormat(
            "Skipping Leagues Restore: Tier restore index invalid. Restore tier = {0}.", ForLog(request.tier));
    if (tier > humanPlayerCurrentLeagueTier)
        RestoreTier(tier);
}

void VYKLeaguesManager::RestoreTier(int tier)
{
    sortedParticipantsInTier.clear();
    botsSeenByPlayer.clear();
    botsPromotedSeenByPlayer.clear();
    activeLeaguesPlayers.clear();
    // Whoever is about to move up by a game may have more already.
    humanPlayerParticipantData->SetPoints(std::max(GetPlayerCurrentPoints(), GetPointsRequiredToReachTier(tier)));
    PromoteLeaguesTier();
    UpdateRanking();
    RefreshPointsAndRanks();
    RefreshIsPromoting();
    autoShowLeaguesInfoPopup = false;
    hasJustBeenRestored = true;
    uiManager->ShowFinalStandings();
}
