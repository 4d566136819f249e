/*
 * Reads the designer's numbers, bots, tiers and texts for the leagues, and checks ids and tier
 * points once the component is created. A mistake is logged and the data stay as they were read,
 * so the rest of the leagues has to cope with them.
 */
#include "leagues/rules/VYKLeaguesConfiguration.h"

#include <set>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "leagues/rules/VYKLeaguesParticipantData.h"

REGISTER_COMPONENT(VYKLeaguesConfiguration);

namespace
{
/// By its id somebody is found again at the next start. A bot with the player's would take the player's points away.
void CheckIds(const std::vector<VYKLeaguesParticipantDefinition>& bots)
{
    // The set begins with the player's id, so a bot that uses it fails to insert just as a
    // repeated one does. It is new for each call, so an id shared between a tier's special bots
    // and the common ones is not reported.
    std::set<int> ids{VYKLeaguesParticipantData::HUMAN_PLAYER_ID};
    for (const VYKLeaguesParticipantDefinition& bot : bots)
        if (!ids.insert(bot.uniqueId).second)
            KVNLogger::LogErrorFormat("Leagues: a bot's id is another's or the player's: {0}", bot.uniqueId);
}
}  // namespace

void VYKLeaguesConfiguration::DeclareFields(FieldList& fields)
{
    using Configuration = VYKLeaguesConfiguration;
    fields.Need("participantDefinitions", &Configuration::participantDefinitions);
    fields.Need("tierDefinitions", &Configuration::tierDefinitions);
    fields.Add("numPlayersPerLeagueGame", &Configuration::_numPlayersPerLeagueGame);
    fields.Need("pointsForGamePlacement", &Configuration::pointsForGamePlacement);
    fields.Add("doesLowestScoreWin", &Configuration::doesLowestScoreWin);
    fields.Add("ftueImageDefault", &Configuration::ftueImageDefault);
    fields.Add("ftueImageLandscape", &Configuration::ftueImageLandscape);
    fields.Add("nextGameWaitingStatusText", &Configuration::nextGameWaitingStatusText);
    fields.Add("nextGameReadyStatusText", &Configuration::nextGameReadyStatusText);
    fields.Add("nextGameResumeStatusText", &Configuration::nextGameResumeStatusText);
    fields.Add("nextGameResumeButtonText", &Configuration::nextGameResumeButtonText);
    fields.Add("hubNextTierFinalTierText", &Configuration::hubNextTierFinalTierText);
    fields.Add("hubNextTierRequiredPointsText", &Configuration::hubNextTierRequiredPointsText);
    fields.Add("reachedNewTierText", &Configuration::reachedNewTierText);
    fields.Add("howToPlayPopupBodyText", &Configuration::howToPlayPopupBodyText);
}

void VYKLeaguesConfiguration::DoCreate()
{
    CheckIds(participantDefinitions);
    // Starting from 0 means that the lowest tier has to ask for at least 1 point. With 100, 250,
    // 250 the third tier is logged.
    int below = 0;
    for (const VYKLeaguesTierDefinition& tier : tierDefinitions)
    {
        if (tier.pointsToCompleteTier() <= below)
            KVNLogger::LogErrorFormat("Leagues: each tier has to ask for more points than the one below: {0}, {1}",
                below, tier.pointsToCompleteTier());
        // Moves on even after a mistake, so each tier is measured against its direct neighbour:
        // with 100, 50, 80 only the 50 is logged.
        below = tier.pointsToCompleteTier();
        CheckIds(tier.GetSpecialBotDefinitions());
    }
}
