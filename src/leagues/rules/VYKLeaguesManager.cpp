/*
 * Keeps the player's place on a ladder of tiers and turns points into progress, promotion, sounds
 * and analytics events. Tiers are indices from 0 into the configured list, and both progress and
 * promotion compare points with what completes the current tier. A step up has a fixed order: the
 * index rises, the leaderboard refills for the new tier, then the players of the next game are
 * chosen again. Reading the player's points dereferences the human participant, so it must exist
 * by then.
 */
#include "leagues/rules/VYKLeaguesManager.h"

#include <algorithm>

#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "leagues/rules/VYKLeaguesAnalyticsEvents.h"
#include "leagues/rules/VYKLeaguesFramletDefinitions.h"

void VYKLeaguesManager::DeclareFields(FieldList& fields)
{
    // Needed, because the tier methods dereference it unchecked, while absent audio hooks are only
    // logged.
    fields.Need("leaguesConfiguration", &VYKLeaguesManager::leaguesConfiguration);
    fields.Add("leaguesAudioHooks", &VYKLeaguesManager::leaguesAudioHooks);
    fields.Add("leaguesFramletDefs", &VYKLeaguesManager::leaguesFramletDefs);
    fields.Add("shouldAutoShowLeaguesInfoPopup", &VYKLeaguesManager::shouldAutoShowLeaguesInfoPopup);
}

bool VYKLeaguesManager::IsLeaguesEnabled()
{
    return instance() && instance()->IsLeaguesAvailable();
}

void VYKLeaguesManager::DoFirstUpdate()
{
    if (!IsLeaguesEnabled())
        return;
    // The screens come first, since a restore link that was parked earlier may be applied right
    // below.
    uiManager->InitUI();
    hasBeenInitialized = true;
    ApplyParkedRestore();
}

// The player's tier

const VYKLeaguesTierDefinition& VYKLeaguesManager::TierAt(int tier) const
{
    // Clamping lets callers pass a neighbouring index: from tier 0 the previous tier is tier 0
    // again, and with five tiers an index of 7 gives the last. The list must hold at least one
    // tier.
    const auto& tiers = leaguesConfiguration->tierDefinitions;
    return tiers.at(static_cast<std::size_t>(std::clamp(tier, 0, static_cast<int>(tiers.size()) - 1)));
}

bool VYKLeaguesManager::IsTierMaxLeague(int tier) const
{
    return tier + 1 == std::ssize(leaguesConfiguration->tierDefinitions);
}

const VYKLeaguesTierDefinition& VYKLeaguesManager::GetLastSeenLeagueTier() const
{
    return human().isPromoting ? GetPreviousLeagueTier() : GetCurrentLeagueTier();
}

// Points

int VYKLeaguesManager::GetPointsRequiredToReachTier(int tier) const
{
    // Tier n is reached by completing tier n - 1, so the lowest costs nothing. With five tiers, 5
    // is still accepted and means completing the last one; 8 is logged and gets that same value.
    if (tier <= 0)
        return 0;
    if (tier > std::ssize(leaguesConfiguration->tierDefinitions))
        KVNLogger::LogErrorFormat("Requesting a tier that does not exist: {0}.", tier);
    return TierAt(tier - 1).pointsToCompleteTier();
}

float VYKLeaguesManager::GetPercentageProgressForNextTier() const
{
    // Counted from zero points, not from the start of the tier: 250 of 1000 gives 0.25, and 1200
    // gives 1. A threshold of 0 would otherwise divide by zero.
    const int threshold = GetRequiredProgressForNextTier();
    if (threshold <= 0)
        return 0;
    return static_cast<float>(std::clamp(GetPlayerCurrentPoints(), 0, threshold)) / static_cast<float>(threshold);
}

Phrase VYKLeaguesManager::GetProgressForNextTierFormattedText() const
{
    if (IsAtMaxLeagueTier())
        return leaguesConfiguration->hubNextTierFinalTierText;
    // Pattern and points are captured by value, so the phrase keeps the threshold of this moment
    // even if the tier changes later.
    return Phrase([pattern = leaguesConfiguration->hubNextTierRequiredPointsText,
                      points = LocalizedNumber(GetRequiredProgressForNextTier())]
        { return FormatText(pattern.Say(), points.Say()); });
}

void VYKLeaguesManager::UpdateHumanPlayerHighestRatingIfNeeded()
{
    if (GetHumanPlayerParticipantData())
        humanPlayerHighestRatingEarned = std::max(humanPlayerHighestRatingEarned, GetPlayerCurrentPoints());
}

Phrase VYKLeaguesManager::GetPlayerHighestEarnedTierName() const
{
    const auto& tiers = leaguesConfiguration->tierDefinitions;
    // Finds the first tier that the best rating has not completed. With 100, 300 and 600 points, a
    // rating of 100 already names the second tier, and 700 names the last, which matches whatever
    // the rating. Only an empty list gets to the error.
    const auto reached = std::ranges::find_if(tiers, [&](const VYKLeaguesTierDefinition& tier)
        { return &tier == &tiers.back() || tier.pointsToCompleteTier() > humanPlayerHighestRatingEarned; });
    if (reached != tiers.end())
        return reached->tierTitle;
    KVNLogger::LogError("Unable to find tier name for this rating!");
    return {};
}

void VYKLeaguesManager::RefreshPointsAndRanks()
{
    UpdatePreviousPoints();
    UpdatePreviousRanks();
}

// Moving up

bool VYKLeaguesManager::ShouldPromoteParticipant(const VYKLeaguesParticipantData& participant) const
{
    return !IsAtMaxLeagueTier() && participant.currentPoints >= GetRequiredProgressForNextTier();
}

void VYKLeaguesManager::PromoteLeaguesTier()
{
    // Asks again after each step, so 350 points against 100, 300 and 600 lead from tier 0 to tier
    // 2 in one call. The index must be final before the leaderboard refills, as tier size and
    // special bots are read from it.
    while (human().ShouldPromote())
        ++humanPlayerCurrentLeagueTier;
    leaderboard.GenerateNewActiveParticipantsForTierPromotion();
    GetNewActiveLeaguesPlayers();
    if (IsAtMaxLeagueTier())
    {
        uiManager->RefreshHubUI(/*shouldScrollToPlayer*/ false, /*needsToPlayRankAnimation*/ false);
        ScheduleWeeklyGrandMasterBotReplacement();
    }
    LogPromoteLeaguesTier();
}

void VYKLeaguesManager::UpdateLeaguesPromotionParticipantLogic()
{
    // Bots are measured against the tier the player has just entered, so the player moves first.
    // Their departure can change who is in the tier, hence the second choice of active players.
    PromoteLeaguesTier();
    PromoteBots();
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
    const VYKLeaguesParticipantPtr& human = GetHumanPlayerParticipantData();
    // During a league game nothing is changed, so a later call can still make up for the
    // promotion.
    if (!human || !human->ShouldPromote() || IsLeaguesGameActive())
        return false;
    UpdateLeaguesPromotionDataAndDisplayPopup();
    return true;
}

// Screens

void VYKLeaguesManager::ShowLeaguesInfoPopupIfNeeded()
{
    // The flag is cleared before the popup opens, so further calls do nothing.
    if (std::exchange(autoShowLeaguesInfoPopup, false))
        uiManager->ShowLeaguesInfoPopup();
}

// Sounds

const VYKLeaguesAudioHooks* VYKLeaguesManager::GetAudioHooks() const
{
    if (!leaguesAudioHooks)
        KVNLogger::LogError("Leagues | Audio hooks are not defined.");
    return leaguesAudioHooks.get();
}

void VYKLeaguesManager::PlayAudio(LeaguesAudioType type) const
{
    const VYKLeaguesAudioHooks* hooks = GetAudioHooks();
    if (!hooks)
        return;
    if (const SoundName* sound = hooks->GetHook(type))
        sound->Play();
    else
        KVNLogger::LogError("Leagues | Audio hook undefined.");
}

void VYKLeaguesManager::PlayAudioIndex(LeaguesAudioType type, int index, bool repeatLastElement) const
{
    // A negative index is silent and not logged. With three sounds, index 5 plays the third if the
    // last one repeats, otherwise nothing.
    const VYKLeaguesAudioHooks* hooks = index < 0 ? nullptr : GetAudioHooks();
    if (!hooks)
        return;
    const std::span<const KVNAudioHookPtr> sounds = hooks->GetHookArray(type);
    if (sounds.empty())
        return KVNLogger::LogError("Leagues | Audio hook array undefined.");
    if (index < std::ssize(sounds))
        sounds[static_cast<std::size_t>(index)]->Play();
    else if (repeatLastElement)
        sounds.back()->Play();
}

// Analytics

void VYKLeaguesManager::LogLeaguesHubUIShown()
{
    LogAnalytics<VYKLeaguesAnalyticsEvents::VYKLeaguesHubShowEvent>();
}

void VYKLeaguesManager::LogLeaguesFTUEShown()
{
    LogAnalytics<VYKLeaguesAnalyticsEvents::VYKLeaguesFTUEShowEvent>();
}

void VYKLeaguesManager::LogLeaguesPromoted()
{
    LogAnalytics<VYKLeaguesAnalyticsEvents::VYKLeaguesLevelUpShownEvent>();
}

void VYKLeaguesManager::LogDismissLeaguesPromotedPopup()
{
    LogAnalytics<VYKLeaguesAnalyticsEvents::VYKLeaguesLevelUpClickEvent>();
}

// Sent at the end of each PromoteLeaguesTier, after the index has moved, even if no step was made.
void VYKLeaguesManager::LogPromoteLeaguesTier()
{
    LogAnalytics<VYKLeaguesAnalyticsEvents::VYKLeaguesAdvanceEvent>();
}

void VYKLeaguesManager::PopulateTreasureDataParameters(Columns& columns) const
{
    columns.Set("parameter_leaguetier", humanPlayerCurrentLeagueTier);
    columns.Set("parameter_competetivepoints", GetPlayerCurrentPoints());
    columns.Set("parameter_leagueposition", human().currentRankInTier);
}
