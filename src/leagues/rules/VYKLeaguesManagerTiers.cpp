// VYKLeaguesManager's chapter on who fills a tier, and who moves up from it.

#include <algorithm>
#include <cmath>

#include "core/collections/KVNShuffle.h"
#include "engine/basics/Random.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

namespace
{
using Definition = VYKLeaguesParticipantDefinition;

bool Contains(const std::vector<Definition>& bots, const Definition& bot)
{
    return std::ranges::count(bots, bot) > 0;
}

Definition TakeLast(std::vector<Definition>& bots)
{
    Definition bot = std::move(bots.back());
    bots.pop_back();
    return bot;
}
}  // namespace

// Moving up

bool VYKLeaguesManager::ShouldPromoteParticipant(const VYKLeaguesParticipantData& participant) const
{
    // Reaching the threshold exactly is enough. In the top tier nobody qualifies, which also ends
    // the loop in PromoteLeaguesTier.
    return !IsAtMaxLeagueTier() && participant.currentPoints >= GetRequiredProgressForNextTier();
}

// Qualifying bots leave first, which opens the places that the second step fills.
void VYKLeaguesManager::PromoteBots()
{
    UpdateShouldPromoteBots();
    AddBotsToLeaguesParticipantsUntilFull();
}

void VYKLeaguesManager::PromoteLeaguesTier()
{
    // Each step raises the tier and with it the threshold that ShouldPromote compares with, so
    // enough points carry the player over several tiers at once. The new tier is filled only once,
    // after the last step.
    while (humanPlayerParticipantData->ShouldPromote())
        ++humanPlayerCurrentLeagueTier;
    GenerateNewActiveParticipantsForTierPromotion();
    if (IsAtMaxLeagueTier())
    {
        uiManager->RefreshHubUI(/*shouldScrollToPlayer*/ false, /*needsToPlayRankAnimation*/ false);
        ScheduleWeeklyGrandMasterBotReplacement();
    }
    LogPromoteLeaguesTier();
}

void VYKLeaguesManager::UpdateLeaguesPromotionParticipantLogic()
{
    PromoteLeaguesTier();
    PromoteBots();
    // PromoteLeaguesTier has already drawn opponents, but PromoteBots may then exchange some of
    // the bots, so they are drawn again.
    GetNewActiveLeaguesPlayers();
}

void VYKLeaguesManager::UpdateLeaguesPromotionDataAndDisplayPopup()
{
    UpdateLeaguesPromotionParticipantLogic();
    uiManager->ShowLeaguesPromotedPopup();
    PlayAudio(LeaguesAudioType::NewTierPopupSound);
}

bool VYKLeaguesManager::CheckForMissedPromotionFlow()
{
    if (!humanPlayerParticipantData || !humanPlayerParticipantData->ShouldPromote() || IsLeaguesGameActive())
        return false;
    UpdateLeaguesPromotionDataAndDisplayPopup();
    return true;
}

// Who fills a tier

void VYKLeaguesManager::UpdateShouldPromoteBots()
{
    // Runs from back to front, so that erasing an entry doesn't shift those still to be visited.
    // The signed position lets an empty list start at -1 and end at once.
    for (auto position = std::ssize(sortedParticipantsInTier) - 1; position >= 0; --position)
    {
        const auto place = sortedParticipantsInTier.begin() + position;
        const VYKLeaguesParticipantData& participant = **place;
        if (participant.isHumanPlayer() || !ShouldPromoteParticipant(participant))
            continue;
        // Copied before the erase, which may destroy the participant.
        botsPromotedSeenByPlayer.push_back(*participant.GetParticipantDefinition());
        sortedParticipantsInTier.erase(place);
    }
}

// Fills the free places from three sources in turn: bots seen before, unseen ones, and, when both
// run out, those promoted earliest.
void VYKLeaguesManager::AddBotsToLeaguesParticipantsUntilFull()
{
    const int tierSize = NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const auto needsMore = [&] { return std::ssize(sortedParticipantsInTier) < tierSize; };
    const auto add = [&](const Definition& bot)
    {
        auto participant = std::make_shared<VYKLeaguesParticipantData>(bot);
        // Stands just behind the last place: 31 in a tier of 30. On equal points
        // ComparisonCurrentPoints thus puts a newcomer after the bots who already had a place.
        participant->previousRankInTier = tierSize + 1;
        participant->SetPoints(GetPreviousPointsToCompleteTier());
        sortedParticipantsInTier.push_back(std::move(participant));
    };

    while (needsMore() && !botsSeenByPlayer.empty())
        add(TakeLast(botsSeenByPlayer));

    ParticipantDefinitions unseen = GetUnseenBots();
    Shuffle(unseen);
    for (const Definition& bot : unseen)
        if (needsMore())
            add(bot);

    const auto missing = std::max<std::ptrdiff_t>(0, tierSize - std::ssize(sortedParticipantsInTier));
    const auto firstOnes = botsPromotedSeenByPlayer.begin();
    const auto end = firstOnes + std::min(missing, std::ssize(botsPromotedSeenByPlayer));
    // Goes backwards from end to the front: with A, B, C, D remembered and two places missing, B
    // is added, then A, and C and D remain remembered.
    std::for_each(std::reverse_iterator(end), std::reverse_iterator(firstOnes), add);
    botsPromotedSeenByPlayer.erase(firstOnes, end);

    UpdateRanking();
}

bool VYKLeaguesManager::IsInTier(const VYKLeaguesParticipantDefinition& bot) const
{
    return std::ranges::any_of(sortedParticipantsInTier,
        [&](const VYKLeaguesParticipantPtr& participant) { return participant->GetParticipantDefinition() == bot; });
}

std::vector<VYKLeaguesParticipantDefinition> VYKLeaguesManager::GetUnseenBots() const
{
    ParticipantDefinitions unseen;
    for (const Definition& bot : leaguesConfiguration->participantDefinitions)
        if (!Contains(botsSeenByPlayer, bot) && !Contains(botsPromotedSeenByPlayer, bot) && !IsInTier(bot))
            unseen.push_back(bot);
    return unseen;
}

VYKLeaguesParticipants VYKLeaguesManager::GetUnseenBotsData() const
{
    VYKLeaguesParticipants participants;
    for (const Definition& bot : GetUnseenBots())
        participants.push_back(std::make_shared<VYKLeaguesParticipantData>(bot));
    return participants;
}

// The order matters. New faces are picked while the old bots still stand in the tier, so that
// those don't count as new. TakeBotsPromotingWithPlayer marks who comes along before
// RememberBotsLeftBehind stores the others. The special bots are sorted out before FillTier, which
// adds each of them unasked. The opponents come last, from the finished tier.
void VYKLeaguesManager::GenerateNewActiveParticipantsForTierPromotion()
{
    humanPlayerParticipantData->isPromoting = !IsAtMinLeagueTier();
    VYKLeaguesParticipants unseen = GetUnseenBotsData();
    VYKLeaguesParticipants participants = TakeBotsPromotingWithPlayer();
    // At the front, the human player is out of reach when FillTier cuts off surplus entries.
    participants.insert(participants.begin(), humanPlayerParticipantData);
    ParticipantDefinitions special = GetSpecialBots();
    UpdateRanking();
    RememberBotsLeftBehind();
    LetSpecialBotsComeOnce(special, participants, unseen);
    FillTier(participants, unseen, special);

    GiveStartPoints(participants);
    sortedParticipantsInTier = std::move(participants);
    UpdateRanking();
    UpdatePreviousRanks();
    GetNewActiveLeaguesPlayers();
}

/// They may have been met before, or be among the common ones too.
void VYKLeaguesManager::LetSpecialBotsComeOnce(
    ParticipantDefinitions& special, const VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen)
{
    std::erase_if(special,
        [&](const Definition& bot) {
            return std::ranges::any_of(
                participants, [&](const auto& other) { return other->uniqueId == bot.uniqueId; });
        });
    // FillTier adds the special bots in any case, so none of them may also come from one of the
    // other lists.
    for (ParticipantDefinitions* bots : {&botsSeenByPlayer, &botsPromotedSeenByPlayer})
        std::erase_if(*bots, [&](const Definition& bot) { return Contains(special, bot); });
    std::erase_if(unseen, [&](const auto& bot) { return Contains(special, *bot->GetParticipantDefinition()); });
}

/// With those who left the player's tiers earlier, then new faces, then those whom the player has left behind. The
/// special ones have their places in any case.
void VYKLeaguesManager::FillTier(
    VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen, const ParticipantDefinitions& special)
{
    const int tierSize = NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const auto numSpecial = static_cast<int>(special.size()), numUnseen = static_cast<int>(unseen.size());
    const auto add = [&](const Definition& bot)
    { participants.push_back(std::make_shared<VYKLeaguesParticipantData>(bot)); };
    // In a tier of 30, with 6 places taken and 2 special bots, 22 are left. The result can be
    // negative, hence the clamps below.
    const auto placesLeft = [&] { return tierSize - static_cast<int>(participants.size()) - numSpecial; };

    // When there are too few new faces, more of those who left the player's tiers earlier have to fill the places.
    const bool lacksNewFaces = numUnseen + numSpecial < tierSize - (IsAtMaxLeagueTier() ? 9 : 5);
    // The 1 is the human player's place. With a tier of 30, 10 unseen bots and 1 special one, the
    // quota is 18, and bots who move up with the player count towards it.
    const int promotedQuota = lacksNewFaces ? tierSize - 1 - numUnseen - numSpecial : NUM_PROMOTED_BOTS_ADDED();
    while (std::ssize(participants) - 1 < promotedQuota && !botsPromotedSeenByPlayer.empty())
        add(TakeLast(botsPromotedSeenByPlayer));

    Shuffle(unseen);
    const int numNewFaces = std::clamp(placesLeft(), 0, numUnseen);
    participants.insert(participants.end(), unseen.begin(), unseen.begin() + numNewFaces);

    const int numSeenAgain = std::clamp(placesLeft(), 0, static_cast<int>(botsSeenByPlayer.size()));
    const auto end = botsSeenByPlayer.begin() + numSeenAgain;
    std::for_each(std::reverse_iterator(end), botsSeenByPlayer.rend(), add);
    botsSeenByPlayer.erase(botsSeenByPlayer.begin(), end);

    // Coming last gives them the highest indices, for which GiveStartPoints has the most points,
    // give or take the variance.
    std::ranges::for_each(special, add);
    if (std::ssize(participants) > tierSize)
    {
        KVNLogger::LogError("Generation of leagues participants resulted in extraneous players. Could be due to "
                            "improperly calling the method.");
        participants.resize(static_cast<std::size_t>(tierSize));
    }
}

VYKLeaguesParticipants VYKLeaguesManager::TakeBotsPromotingWithPlayer() const
{
    VYKLeaguesParticipants promoting;
    for (const VYKLeaguesParticipantPtr& participant : sortedParticipantsInTier)
    {
        if (participant->isHumanPlayer())
            continue;
        // The player's tier has already gone up, so this is the threshold of the new tier. After a
        // jump of several tiers, a bot comes along only with enough points for the last of them.
        participant->isPromoting = participant->currentPoints >= GetPreviousPointsToCompleteTier();
        if (participant->isPromoting)
            promoting.push_back(participant);
    }
    return promoting;
}

void VYKLeaguesManager::RememberBotsLeftBehind()
{
    // From back to front, so that the bot nearest the front ends up last in botsSeenByPlayer,
    // where TakeLast finds it first.
    for (auto position = sortedParticipantsInTier.rbegin(); position != sortedParticipantsInTier.rend(); ++position)
    {
        const VYKLeaguesParticipantData& participant = **position;
        if (!participant.isHumanPlayer() && !participant.isPromoting &&
            !Contains(botsSeenByPlayer, *participant.GetParticipantDefinition()))
            botsSeenByPlayer.push_back(*participant.GetParticipantDefinition());
    }
}

// Bots who move up keep their points, as does the human player. There is one value for each place
// in the tier, so participants must not outnumber the places; FillTier sees to that.
void VYKLeaguesManager::GiveStartPoints(const VYKLeaguesParticipants& participants) const
{
    const std::vector<int> points = GetPointDistributionForCurrentTier();
    for (std::size_t index = 0; index < participants.size(); ++index)
        if (!participants[index]->isHumanPlayer() && !participants[index]->isPromoting)
            participants[index]->SetPoints(points[index]);
}

// Spreads the points evenly over the tier, then moves each value a little at random. From 100 to
// 400 in a tier of 30 the step is 10, so index 5 starts from 150; with a ratio of 0.5 it may move
// by up to 5. Index 0 is exactly the lowest.
std::vector<int> VYKLeaguesManager::GetPointDistributionForCurrentTier() const
{
    const int tierSize = NUM_PARTICIPANTS_IN_LEAGUE_TIER(), lowest = GetPreviousPointsToCompleteTier();
    const double step = static_cast<double>(GetRequiredProgressForNextTier() - lowest) / tierSize;
    const auto variance = static_cast<float>(std::ceil(step * POINTS_VARIANCE_RATIO));

    std::vector<int> points{lowest};
    for (int index = 1; index < tierSize; ++index)
    {
        const double place = step * index + lowest;
        points.push_back(std::max(0, static_cast<int>(std::floor(place + Random::Float(-variance, variance)))));
    }
    return points;
}
