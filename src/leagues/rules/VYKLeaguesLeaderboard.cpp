/*
 * Keeps the standings of the player's tier, and remembers the bots outside it in two lists: those
 * the player left behind and those who rose above. On entering a tier the whole field is drawn
 * anew; within a tier, bots with enough points leave and others take their places. A bot belongs
 * to the tier or to one list, and one found in none of them counts as unseen. Ranks come from
 * sorting by points, so whatever changes the points or the field has to be followed by
 * UpdateRanking. Loading rebuilds all this from ids and then repairs what doesn't fit.
 */
#include "leagues/rules/VYKLeaguesLeaderboard.h"

#include <algorithm>
#include <cmath>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/collections/KVNShuffle.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/basics/Random.h"
#include "leagues/rules/VYKLeaguesManager.h"

namespace
{
using Definition = VYKLeaguesParticipantDefinition;

// Saved games are found by these keys, so changing one loses what was stored under it. `{0}` is
// the index, from 0.
constexpr std::string_view PARTICIPANT_KEY_FORMAT = "CurrentTierParticipantData_{0}";
constexpr std::string_view BOTS_SEEN_COUNT_KEY = "BotsSeenByPlayerCount";
constexpr std::string_view BOTS_SEEN_KEY_FORMAT = "BotsSeenByPlayerList_{0}";
constexpr std::string_view BOTS_PROMOTED_COUNT_KEY = "BotsPromotedAbovePlayerCount";
constexpr std::string_view BOTS_PROMOTED_KEY_FORMAT = "BotsPromotedAbovePlayerList_{0}";

bool Contains(const std::vector<Definition>& bots, const Definition& bot)
{
    return std::ranges::count(bots, bot) > 0;
}

// The list must not be empty; callers check that first. The end of a list holds the bots added
// last by push_back.
Definition TakeLast(std::vector<Definition>& bots)
{
    Definition bot = std::move(bots.back());
    bots.pop_back();
    return bot;
}

void SaveBots(KVNIStorageWriter& writer, const std::vector<Definition>& bots, std::string_view countKey,
    std::string_view idKeyFormat)
{
    // Only ids are stored, and the definitions come from the configuration on loading. The count
    // also keeps entries of an earlier, longer list from being read again.
    writer.SetInt(countKey, static_cast<int>(bots.size()));
    for (std::size_t index = 0; index < bots.size(); ++index)
        writer.SetInt(FormatText(idKeyFormat, index), bots[index].uniqueId);
}
}  // namespace

VYKLeaguesParticipantPtr VYKLeaguesLeaderboard::GetActiveParticipant(int position) const
{
    // Positions are ranks and start at 1, so 0 gives null, as does a number past the end.
    if (position < 1 || position > std::ssize(sortedParticipantsInTier))
        return nullptr;
    return sortedParticipantsInTier[static_cast<std::size_t>(position - 1)];
}

void VYKLeaguesLeaderboard::UpdateRanking()
{
    // A stable sort, so participants whom the comparison holds equal keep their order and don't
    // swap places from one call to the next. They still get different ranks: points of 50, 50, 30
    // give 1, 2, 3.
    std::ranges::stable_sort(sortedParticipantsInTier,
        [](const VYKLeaguesParticipantPtr& a, const VYKLeaguesParticipantPtr& b)
        { return VYKLeaguesParticipantData::ComparisonCurrentPoints(*a, *b); });
    int rank = 0;
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
        participant->currentRankInTier = ++rank;
}

void VYKLeaguesLeaderboard::UpdatePreviousPoints()
{
    // Makes the present points the starting point for the next change, so the last game's gain has
    // to go back to 0 along with it.
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
    {
        participant->previousPoints = participant->currentPoints;
        participant->pointsReceivedInLastGame = 0;
    }
}

void VYKLeaguesLeaderboard::UpdatePreviousRanks()
{
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
        participant->previousRankInTier = participant->currentRankInTier;
}

void VYKLeaguesLeaderboard::RefreshIsPromoting()
{
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
        participant->isPromoting = false;
}

// Another tier

void VYKLeaguesLeaderboard::BeginAnew()
{
    // The player must exist before ForgetBots, which makes him the only one in the tier. With no
    // bots there and both lists empty, the draw then takes its common bots from the unseen ones.
    humanPlayerParticipantData = CreateHumanPlayer();
    ForgetBots();
    GenerateNewActiveParticipantsForTierPromotion();
}

VYKLeaguesParticipantPtr VYKLeaguesLeaderboard::CreateHumanPlayer() const
{
    return std::make_shared<VYKLeaguesParticipantData>(/*isHumanPlayer*/ true, /*points*/ 0,
        LocKey::VYK_LEAGUES_PARTICIPANT_NAME_YOU, VYKLeaguesParticipantData::HUMAN_PLAYER_ID,
        leagues.GetUsersCurrAvatar());
}

void VYKLeaguesLeaderboard::ForgetBots()
{
    sortedParticipantsInTier = {humanPlayerParticipantData};
    botsSeenByPlayer.clear();
    botsPromotedSeenByPlayer.clear();
}

// Draws the field for the tier the player has just entered; the leagues must already stand at that
// tier, since the points limits are asked for it. The old tier stays in sortedParticipantsInTier
// until the new one is complete, because the first steps still read it.
void VYKLeaguesLeaderboard::GenerateNewActiveParticipantsForTierPromotion()
{
    humanPlayerParticipantData->isPromoting = !leagues.IsAtMinLeagueTier();
    // Taken while the old tier is still in place, so its bots don't pass for new faces.
    VYKLeaguesParticipants unseen = GetUnseenBotsData();
    VYKLeaguesParticipants participants = TakeBotsPromotingWithPlayer();
    // The player goes to the front, where cutting the field to size can't reach him.
    participants.insert(participants.begin(), humanPlayerParticipantData);
    ParticipantDefinitions special = leagues.GetSpecialBots();
    // RememberBotsLeftBehind walks the old tier by rank, and also needs the isPromoting marks that
    // TakeBotsPromotingWithPlayer has just set.
    UpdateRanking();
    RememberBotsLeftBehind();
    LetSpecialBotsComeOnce(special, participants, unseen);
    FillTier(participants, unseen, special);

    // Before sorting, since the start points go by the order in which the participants joined.
    GiveStartPoints(participants);
    sortedParticipantsInTier = std::move(participants);
    UpdateRanking();
    // Old and new ranks are made equal, so nobody seems to have moved on arriving in the tier.
    UpdatePreviousRanks();
}

VYKLeaguesParticipants VYKLeaguesLeaderboard::CreateParticipants(const ParticipantDefinitions& bots)
{
    VYKLeaguesParticipants participants;
    for (const Definition& bot : bots)
        participants.push_back(std::make_shared<VYKLeaguesParticipantData>(bot));
    return participants;
}

VYKLeaguesParticipants VYKLeaguesLeaderboard::TakeBotsPromotingWithPlayer() const
{
    VYKLeaguesParticipants promoting;
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
    {
        if (participant->isHumanPlayer())
            continue;
        // The limit is that of the tier just completed: if it asked for 100, a bot with 100 comes
        // along and one with 99 stays behind. Those who come keep their object and so their
        // points.
        participant->isPromoting = participant->currentPoints >= leagues.GetPreviousPointsToCompleteTier();
        if (participant->isPromoting)
            promoting.push_back(participant);
    }
    return promoting;
}

void VYKLeaguesLeaderboard::RememberBotsLeftBehind()
{
    // From the last rank to the first, so the best of those left behind lands at the end of the
    // list, where TakeLast finds it first.
    for (auto position = sortedParticipantsInTier.rbegin(); position != sortedParticipantsInTier.rend(); ++position)
    {
        const VYKLeaguesParticipantData& participant = **position;
        if (!participant.isHumanPlayer() && !participant.isPromoting &&
            !Contains(botsSeenByPlayer, *participant.GetParticipantDefinition()))
            botsSeenByPlayer.push_back(*participant.GetParticipantDefinition());
    }
}

/// They may have been met before, or be among the common ones too.
void VYKLeaguesLeaderboard::LetSpecialBotsComeOnce(
    ParticipantDefinitions& special, const VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen)
{
    // A special bot who came up with the player already has a place. Those that remain are taken
    // out of the other sources, because FillTier adds them itself and would otherwise bring them
    // in twice.
    std::erase_if(special,
        [&](const Definition& bot) {
            return std::ranges::any_of(
                participants, [&](const auto& other) { return other->uniqueId == bot.uniqueId; });
        });
    for (ParticipantDefinitions* bots : {&botsSeenByPlayer, &botsPromotedSeenByPlayer})
        std::erase_if(*bots, [&](const Definition& bot) { return Contains(special, bot); });
    std::erase_if(unseen, [&](const auto& bot) { return Contains(special, *bot->GetParticipantDefinition()); });
}

/// With those who left the player's tiers earlier, then new faces, then those whom the player has left behind. The
/// special ones have their places in any case.
void VYKLeaguesLeaderboard::FillTier(
    VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen, const ParticipantDefinitions& special)
{
    const int tierSize = leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const auto numSpecial = static_cast<int>(special.size()), numUnseen = static_cast<int>(unseen.size());
    const auto add = [&](const Definition& bot)
    { participants.push_back(std::make_shared<VYKLeaguesParticipantData>(bot)); };
    // Places for the special bots are held back. The result can be negative when many come up with
    // the player, hence the clamps below.
    const auto placesLeft = [&] { return tierSize - static_cast<int>(participants.size()) - numSpecial; };

    // When there are too few new faces, more of those who left the player's tiers earlier have to fill the places.
    const bool lacksNewFaces = numUnseen + numSpecial < tierSize - (leagues.IsAtMaxLeagueTier() ? 9 : 5);
    // The quota counts bots, including those who came up with the player. In a tier of 20 below
    // the top, with 10 unseen and 1 special bot, 11 is less than 15, so the quota is 20 - 1 - 10 -
    // 1 = 8. With 2 bots already along, up to 6 are added; then 10 new faces and the special one
    // fill the tier.
    const int promotedQuota = lacksNewFaces ? tierSize - 1 - numUnseen - numSpecial : leagues.NUM_PROMOTED_BOTS_ADDED();
    while (std::ssize(participants) - 1 < promotedQuota && !botsPromotedSeenByPlayer.empty())
        add(TakeLast(botsPromotedSeenByPlayer));

    // Shuffled first, so taking the front part is a random choice.
    Shuffle(unseen);
    const int numNewFaces = std::clamp(placesLeft(), 0, numUnseen);
    participants.insert(participants.end(), unseen.begin(), unseen.begin() + numNewFaces);

    const int numSeenAgain = std::clamp(placesLeft(), 0, static_cast<int>(botsSeenByPlayer.size()));
    const auto end = botsSeenByPlayer.begin() + numSeenAgain;
    // Copied into the field before the erase below, which makes the iterators invalid.
    std::for_each(std::reverse_iterator(end), botsSeenByPlayer.rend(), add);
    botsSeenByPlayer.erase(botsSeenByPlayer.begin(), end);

    // The last to join have the highest indices, and GiveStartPoints gives more points towards the
    // end, so the special bots start near the top.
    std::ranges::for_each(special, add);
    if (std::ssize(participants) > tierSize)
    {
        KVNLogger::LogError("Generation of leagues participants resulted in extraneous players. Could be due to "
                            "improperly calling the method.");
        // Cuts from the end: the player at the front stays, and the special bots are the first to
        // go.
        participants.resize(static_cast<std::size_t>(tierSize));
    }
}

void VYKLeaguesLeaderboard::GiveStartPoints(const VYKLeaguesParticipants& participants) const
{
    // There is one value for each place in the tier, so the field must not be larger than the
    // tier. FillTier has seen to that.
    const std::vector<int> points = GetPointDistributionForCurrentTier();
    for (std::size_t index = 0; index < participants.size(); ++index)
        if (!participants[index]->isHumanPlayer() && !participants[index]->isPromoting)
            participants[index]->SetPoints(points[index]);
}

std::vector<int> VYKLeaguesLeaderboard::GetPointDistributionForCurrentTier() const
{
    const int tierSize = leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const int lowest = leagues.GetPreviousPointsToCompleteTier();
    // Computed in floating point, so a span of 190 over 20 places gives steps of 9.5 and not 9.
    const double step = static_cast<double>(leagues.GetRequiredProgressForNextTier() - lowest) / tierSize;
    const auto variance = static_cast<float>(std::ceil(step * VYKLeaguesManager::POINTS_VARIANCE_RATIO));

    std::vector<int> points{lowest};
    for (int index = 1; index < tierSize; ++index)
    {
        // With limits of 100 and 300 and 20 places the step is 10, so index 5 lands around 150,
        // give or take the variance. Near a lower limit of 0 the variance could lead below zero,
        // which the maximum prevents.
        const double place = step * index + lowest;
        points.push_back(std::max(0, static_cast<int>(std::floor(place + Random::Float(-variance, variance)))));
    }
    return points;
}

// Places that become free

void VYKLeaguesLeaderboard::PromoteBots()
{
    UpdateShouldPromoteBots();
    AddBotsToLeaguesParticipantsUntilFull();
}

void VYKLeaguesLeaderboard::UpdateShouldPromoteBots()
{
    // Backwards, so erasing one doesn't shift those still to be visited. The player is passed over
    // and stays, whatever his points.
    for (auto position = std::ssize(sortedParticipantsInTier) - 1; position >= 0; --position)
    {
        const auto place = sortedParticipantsInTier.begin() + position;
        const VYKLeaguesParticipantData& participant = **place;
        if (participant.isHumanPlayer() || !leagues.ShouldPromoteParticipant(participant))
            continue;
        // Copied before the erase, which may destroy the participant.
        botsPromotedSeenByPlayer.push_back(*participant.GetParticipantDefinition());
        sortedParticipantsInTier.erase(place);
    }
}

// Fills free places from three sources in turn: bots left behind, the latest first; unseen ones at
// random; and last those who rose above, the earliest first. If all run dry the tier stays short.
void VYKLeaguesLeaderboard::AddBotsToLeaguesParticipantsUntilFull()
{
    const int tierSize = leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const auto needsMore = [&] { return std::ssize(sortedParticipantsInTier) < tierSize; };
    const auto add = [&](const Definition& bot)
    {
        auto participant = std::make_shared<VYKLeaguesParticipantData>(bot);
        // One below the last place, 21 in a tier of 20, so a newcomer counts as having come from
        // beneath the standings.
        participant->previousRankInTier = tierSize + 1;
        participant->SetPoints(leagues.GetPreviousPointsToCompleteTier());
        sortedParticipantsInTier.push_back(std::move(participant));
    };

    while (needsMore() && !botsSeenByPlayer.empty())
        add(TakeLast(botsSeenByPlayer));

    ParticipantDefinitions unseen = GetUnseenBots();
    Shuffle(unseen);
    for (const Definition& bot : unseen)
        if (needsMore())
            add(bot);

    // Never negative, even if the tier is overfull, so the range taken from the front of the list
    // stays valid.
    const auto missing = std::max<std::ptrdiff_t>(0, tierSize - std::ssize(sortedParticipantsInTier));
    const auto firstOnes = botsPromotedSeenByPlayer.begin();
    const auto end = firstOnes + std::min(missing, std::ssize(botsPromotedSeenByPlayer));
    std::for_each(std::reverse_iterator(end), std::reverse_iterator(firstOnes), add);
    botsPromotedSeenByPlayer.erase(firstOnes, end);

    UpdateRanking();
}

std::vector<VYKLeaguesParticipantDefinition> VYKLeaguesLeaderboard::GetUnseenBots() const
{
    ParticipantDefinitions unseen;
    // Derived afresh from the common bots and stored nowhere: a bot who drops out of the tier and
    // both lists is unseen again. Special bots that aren't among the common ones don't appear
    // here.
    for (const Definition& bot : leagues.GetLeaguesConfiguration().participantDefinitions)
        if (!Contains(botsSeenByPlayer, bot) && !Contains(botsPromotedSeenByPlayer, bot) && !IsInTier(bot))
            unseen.push_back(bot);
    return unseen;
}

bool VYKLeaguesLeaderboard::IsInTier(const VYKLeaguesParticipantDefinition& bot) const
{
    // A participant without a definition equals no bot.
    return std::ranges::any_of(sortedParticipantsInTier,
        [&](const VYKLeaguesParticipantPtr& participant) { return participant->GetParticipantDefinition() == bot; });
}

// Gives the last place to another bot by changing the definition in the same participant object.
// The last place must be held by a bot, since its definition is read without a check.
void VYKLeaguesLeaderboard::ReplaceLastBot()
{
    // Drawn before the old bot joins the list, or the same one could come straight back. Without a
    // replacement nothing changes.
    const std::optional<Definition> newBot = TakeReplacementBot();
    if (!newBot)
        return;
    VYKLeaguesParticipantData& last = *sortedParticipantsInTier.back();
    // At the front, so TakeLast reaches this bot after all the others in the list.
    botsSeenByPlayer.insert(botsSeenByPlayer.begin(), *last.GetParticipantDefinition());
    last.SetParticipantDefinition(*newBot);
}

std::optional<VYKLeaguesParticipantDefinition> VYKLeaguesLeaderboard::TakeReplacementBot()
{
    if (ParticipantDefinitions unseen = GetUnseenBots(); !unseen.empty())
    {
        Shuffle(unseen);
        // Nothing has to be removed: once the bot is in the tier, GetUnseenBots leaves it out.
        return unseen.front();
    }
    for (ParticipantDefinitions* bots : {&botsPromotedSeenByPlayer, &botsSeenByPlayer})
        if (!bots->empty())
            return TakeLast(*bots);
    return std::nullopt;
}

// Saving

void VYKLeaguesLeaderboard::SaveMyData(KVNIStorageWriter& writer)
{
    for (std::size_t index = 0; index < sortedParticipantsInTier.size(); ++index)
        writer.SaveMyDataWithPrefix(*sortedParticipantsInTier[index], FormatText(PARTICIPANT_KEY_FORMAT, index));
    SaveBots(writer, botsSeenByPlayer, BOTS_SEEN_COUNT_KEY, BOTS_SEEN_KEY_FORMAT);
    SaveBots(writer, botsPromotedSeenByPlayer, BOTS_PROMOTED_COUNT_KEY, BOTS_PROMOTED_KEY_FORMAT);
}

void VYKLeaguesLeaderboard::LoadMyData(KVNIStorageReader& reader)
{
    LoadParticipants(reader);
    botsSeenByPlayer = LoadBots(reader, BOTS_SEEN_COUNT_KEY, BOTS_SEEN_KEY_FORMAT);
    botsPromotedSeenByPlayer = LoadBots(reader, BOTS_PROMOTED_COUNT_KEY, BOTS_PROMOTED_KEY_FORMAT);
    // Last, because it compares the tier with both lists.
    RepairLoadedData();
}

void VYKLeaguesLeaderboard::LoadParticipants(KVNIStorageReader& reader)
{
    humanPlayerParticipantData = nullptr;
    sortedParticipantsInTier.clear();
    for (int index = 0; index < leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER(); ++index)
    {
        auto participant = std::make_shared<VYKLeaguesParticipantData>();
        reader.LoadMyDataWithPrefix(*participant, FormatText(PARTICIPANT_KEY_FORMAT, index));
        if (participant->isHumanPlayer())
        {
            // The player's id, name and avatar come from the present state, not from the save, so
            // a new name or picture shows after a restart.
            participant->uniqueId = VYKLeaguesParticipantData::HUMAN_PLAYER_ID;
            participant->name = leagues.GetUsersCurrentName();
            participant->avatar = leagues.GetUsersCurrAvatar();
        }
        else if (const auto* definition = leagues.FindParticipantDefinitionFromConfig(participant->uniqueId))
            participant->SetParticipantDefinition(*definition);
        else
            KVNLogger::LogErrorFormat("Failed to load participant definition with ID of {0}", participant->uniqueId);

        // A bot who is no longer in the configuration has no definition and is dropped. Of two
        // with the same id the first stays, which also rules out a second player, as his id was
        // set above.
        const bool isSomebody = participant->isHumanPlayer() || participant->GetParticipantDefinition();
        if (!isSomebody || std::ranges::any_of(sortedParticipantsInTier,
                               [&](const auto& other) { return other->uniqueId == participant->uniqueId; }))
        {
            KVNLogger::LogError("Participant was unusable. Unable to add to sorted participants in tier.");
            continue;
        }
        if (participant->isHumanPlayer())
            humanPlayerParticipantData = participant;
        sortedParticipantsInTier.push_back(std::move(participant));
    }
}

std::vector<VYKLeaguesParticipantDefinition> VYKLeaguesLeaderboard::LoadBots(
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
        // An id the configuration doesn't know is skipped, and a repeated one is taken once.
        const auto* bot = leagues.FindParticipantDefinitionFromConfig(reader.GetInt(key, 0));
        if (bot && !Contains(bots, *bot))
            bots.push_back(*bot);
    }
    return bots;
}

void VYKLeaguesLeaderboard::RepairLoadedData()
{
    VYKLeaguesParticipants& tier = sortedParticipantsInTier;
    // Nobody is at two places.
    std::erase_if(botsSeenByPlayer, [this](const Definition& bot) { return IsInTier(bot); });
    // The tier comes before both lists, and the list of those left behind before that of those who
    // rose.
    std::erase_if(botsPromotedSeenByPlayer,
        [this](const Definition& bot) { return IsInTier(bot) || Contains(botsSeenByPlayer, bot); });

    if (!humanPlayerParticipantData)
    {
        KVNLogger::LogError("Leagues data was unplayable. Generating new human player.");
        humanPlayerParticipantData = CreateHumanPlayer();
        // The lost points can't be known, so the player gets the least this tier allows. If his
        // was the one bad entry of 20, the 19 others and he fill the tier again and no bots are
        // needed.
        humanPlayerParticipantData->SetPoints(leagues.GetPreviousPointsToCompleteTier());
        KVNLogger::LogError("Leagues data was unplayable. Adding human player to sorted participants in tier.");
        tier.insert(tier.begin(), humanPlayerParticipantData);
    }
    if (const int tierSize = leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER(); std::ssize(tier) != tierSize)
    {
        KVNLogger::LogError("Leagues data was unplayable. Generating new participants for tier and next game.");
        const auto human = std::ranges::find(tier, humanPlayerParticipantData);
        // Moves the player to the front and keeps the others in order: A, B, player, C becomes
        // player, A, B, C. Without it the cut below could remove him.
        std::rotate(tier.begin(), human, human + 1);
        if (std::ssize(tier) > tierSize)
            tier.resize(static_cast<std::size_t>(tierSize));
        AddBotsToLeaguesParticipantsUntilFull();
    }
    // Ranks are worked out again even when nothing was repaired, so they fit the loaded points.
    UpdateRanking();
}
