#pragma once

#include <optional>

#include "leagues/rules/VYKLeaguesParticipantData.h"

class VYKLeaguesManager;

/// Knows who fills the player's tier: everybody in it, the best one first, and the bots that have left it. When a place
/// becomes free, those whom the player has left behind come first, then new faces, then those who moved up earlier.
class VYKLeaguesLeaderboard : public KVNISaveable
{
public:
    using ParticipantDefinitions = std::vector<VYKLeaguesParticipantDefinition>;

    explicit VYKLeaguesLeaderboard(const VYKLeaguesManager& leagues) : leagues(leagues) {}

    const VYKLeaguesParticipants& participants() const { return sortedParticipantsInTier; }
    /// The player, who is always among them.
    const VYKLeaguesParticipantPtr& human() const { return humanPlayerParticipantData; }
    /// Counted from 1; null when there is none.
    VYKLeaguesParticipantPtr GetActiveParticipant(int position) const;

    void UpdateRanking();
    // The player has seen how things stand.
    void UpdatePreviousPoints();
    void UpdatePreviousRanks();
    void RefreshIsPromoting();

    /// A new player comes into the lowest tier.
    void BeginAnew();
    /// The player has come into another tier. The bots of the former one that have earned it come along.
    void GenerateNewActiveParticipantsForTierPromotion();
    /// The bots that have earned the next tier leave, and others take their places.
    void PromoteBots();
    /// By another one, with the same points.
    void ReplaceLastBot();
    void ForgetBots();

    // Bots as new participants: never met, left behind, and moved up before the player
    VYKLeaguesParticipants GetUnseenBotsData() const { return CreateParticipants(GetUnseenBots()); }
    VYKLeaguesParticipants GetSeenBotsData() const { return CreateParticipants(botsSeenByPlayer); }
    VYKLeaguesParticipants GetPromotedBotsData() const { return CreateParticipants(botsPromotedSeenByPlayer); }
    static VYKLeaguesParticipants CreateParticipants(const ParticipantDefinitions& bots);

    void SaveMyData(KVNIStorageWriter& writer) override;
    /// Whatever state the save is in, the tier is full afterwards.
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    VYKLeaguesParticipantPtr CreateHumanPlayer() const;
    bool IsInTier(const VYKLeaguesParticipantDefinition& bot) const;
    ParticipantDefinitions GetUnseenBots() const;

    VYKLeaguesParticipants TakeBotsPromotingWithPlayer() const;
    void RememberBotsLeftBehind();
    void LetSpecialBotsComeOnce(
        ParticipantDefinitions& special, const VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen);
    void FillTier(
        VYKLeaguesParticipants& participants, VYKLeaguesParticipants& unseen, const ParticipantDefinitions& special);
    void GiveStartPoints(const VYKLeaguesParticipants& participants) const;
    std::vector<int> GetPointDistributionForCurrentTier() const;

    void UpdateShouldPromoteBots();
    void AddBotsToLeaguesParticipantsUntilFull();
    std::optional<VYKLeaguesParticipantDefinition> TakeReplacementBot();

    void LoadParticipants(KVNIStorageReader& reader);
    ParticipantDefinitions LoadBots(
        KVNIStorageReader& reader, std::string_view countKey, std::string_view idKeyFormat) const;
    void RepairLoadedData();

    const VYKLeaguesManager& leagues;
    VYKLeaguesParticipants sortedParticipantsInTier;
    VYKLeaguesParticipantPtr humanPlayerParticipantData;
    /// Those whom the player has left behind, and those who left the player's tier first. The last one came last.
    ParticipantDefinitions botsSeenByPlayer, botsPromotedSeenByPlayer;
};
