#pragma once

#include <vector>

#include "leagues/rules/VYKLeaguesBotDatafolds.h"
#include "leagues/rules/VYKLeaguesParticipantDefinition.h"

/// One rung of the ladder.
struct VYKLeaguesTierDefinition
{
    static void DeclareFields(FieldList& fields);

    /// Who has so many points leaves the tier upwards. Points are never reset, so each tier asks for more than the one
    /// below.
    int pointsToCompleteTier() const { return _pointsToCompleteTier; }
    float botDailyProgressionGamesModifier() const { return _botDailyProgressionGamesModifier; }
    int botDailyProgressionGamesMax() const { return _botDailyProgressionGamesMax; }

    /// For a new game. They repeat when there are fewer, and are empty, which is logged, when there are none.
    std::vector<VYKLeaguesBotParametersPtr> GetRandomBotParameters(int num) const;
    /// From the lowest layer to the highest.
    std::vector<SpritePtr> GetBadgeSprites() const;
    const SpritePtr& GetPointsBadgeSprite() const { return pointsBadgeSprite; }
    const std::vector<VYKLeaguesParticipantDefinition>& GetSpecialBotDefinitions() const
    {
        return specialBotDefinitions;
    }

    Phrase tierTitle;
    int _pointsToCompleteTier = 0;
    /// How many games the bots play in a day for each game of the player's, without its decimals; and at most.
    float _botDailyProgressionGamesModifier = 1;
    int _botDailyProgressionGamesMax = 1;
    std::vector<Ref<VYKLeaguesBotParametersDatafold>> botsParameters;
    /// The last two may be missing.
    SpritePtr baseSprite, prizeSprite, laurelSprite;
    SpritePtr pointsBadgeSprite;
    /// They are there whenever the tier is built.
    std::vector<VYKLeaguesParticipantDefinition> specialBotDefinitions;
};
