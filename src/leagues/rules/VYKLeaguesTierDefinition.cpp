/*
 * Binds the fields of bots and tiers to their names in the data, and answers two questions about a
 * tier: which parameters the bots of a new game get, and which sprites make up its badge. Both
 * answers are new lists, built from the definition at the time of the call, and the definition
 * itself stays as it was loaded.
 */
#include "leagues/rules/VYKLeaguesTierDefinition.h"

#include "core/collections/KVNShuffle.h"
#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"

void VYKLeaguesParticipantDefinition::DeclareFields(FieldList& fields)
{
    fields.Add("name", &VYKLeaguesParticipantDefinition::name);
    fields.Add("uniqueId", &VYKLeaguesParticipantDefinition::uniqueId);
    fields.Add("avatar", &VYKLeaguesParticipantDefinition::avatar);
}

void VYKLeaguesTierDefinition::DeclareFields(FieldList& fields)
{
    using Tier = VYKLeaguesTierDefinition;
    fields.Need("tierTitle", &Tier::tierTitle);
    fields.Add("pointsToCompleteTier", &Tier::_pointsToCompleteTier);
    fields.Add("botDailyProgressionGamesModifier", &Tier::_botDailyProgressionGamesModifier);
    fields.Add("botDailyProgressionGamesMax", &Tier::_botDailyProgressionGamesMax);
    fields.Add("botsParameters", &Tier::botsParameters);
    fields.Need("baseSprite", &Tier::baseSprite);
    fields.Add("prizeSprite", &Tier::prizeSprite);
    fields.Add("laurelSprite", &Tier::laurelSprite);
    fields.Add("pointsBadgeSprite", &Tier::pointsBadgeSprite);
    fields.Add("specialBotDefinitions", &Tier::specialBotDefinitions);
}

std::vector<VYKLeaguesBotParametersPtr> VYKLeaguesTierDefinition::GetRandomBotParameters(int num) const
{
    // A negative num counts as 0. The entries start as null and stay null where there is nothing
    // to fill in, so the list has the requested length even after the error below.
    std::vector<VYKLeaguesBotParametersPtr> parameters(static_cast<std::size_t>(std::max(num, 0)));
    if (botsParameters.empty())
    {
        KVNLogger::LogError("Leagues: No bot parameters to pull from, unable to build game.");
        return parameters;
    }
    // The order in the definition must not change, so a copy is shuffled. With 3 sources and a num
    // of 5 the shuffled ones are taken as 0, 1, 2, 0, 1: none comes again before each has had its
    // turn.
    auto shuffled = botsParameters;
    Shuffle(shuffled);
    for (std::size_t index = 0; index < parameters.size(); ++index)
        if (const auto& source = shuffled[index % shuffled.size()])
            parameters[index] = source->GetBotParameters();
    return parameters;
}

std::vector<SpritePtr> VYKLeaguesTierDefinition::GetBadgeSprites() const
{
    // The base goes in unchecked, the others only when they are set, so there are one to three
    // entries.
    std::vector<SpritePtr> layers{baseSprite};
    for (const SpritePtr& layer : {prizeSprite, laurelSprite})
        if (layer)
            layers.push_back(layer);
    return layers;
}
