#pragma once

#include "core/values/KVNStringBackedAsset.h"
#include "leagues/rules/VYKLeaguesTierDefinition.h"

/// All that a designer decides about a game's leagues.
class VYKLeaguesConfiguration : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The player included.
    int NUM_PLAYERS_PER_LEAGUE_GAME() const { return _numPlayersPerLeagueGame; }

    /// What is wrong with the numbers is logged.
    void DoCreate() override;

    /// The bots that fill the tiers; the top one alone holds nineteen.
    std::vector<VYKLeaguesParticipantDefinition> participantDefinitions;
    /// The lowest first.
    std::vector<VYKLeaguesTierDefinition> tierDefinitions;
    int _numPlayersPerLeagueGame = 2;
    /// For the winner, for the second, and so on; they may be negative.
    std::vector<int> pointsForGamePlacement;
    bool doesLowestScoreWin = false;

    /// The picture of the how-to-play popup. The second one is for screens held sideways, and may be missing.
    KVNStringBackedTextureAsset ftueImageDefault, ftueImageLandscape;
    Phrase nextGameWaitingStatusText, nextGameReadyStatusText, nextGameResumeStatusText, nextGameResumeButtonText;
    Phrase hubNextTierFinalTierText;
    /// `{0}` is the number of points.
    Phrase hubNextTierRequiredPointsText;
    Phrase reachedNewTierText, howToPlayPopupBodyText;
};
