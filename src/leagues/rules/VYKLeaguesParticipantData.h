#pragma once

#include <memory>
#include <optional>

#include "core/save/KVNISaveable.h"
#include "leagues/rules/VYKLeaguesParticipantDefinition.h"

/// Somebody in the player's tier or in a game: the player, or a bot.
///
/// The values called previous are what the player has seen last; the standings move from them to the current ones.
class VYKLeaguesParticipantData : public KVNISaveable
{
public:
    static constexpr int HUMAN_PLAYER_ID = 1;

    VYKLeaguesParticipantData() = default;
    explicit VYKLeaguesParticipantData(const VYKLeaguesParticipantDefinition& definition)
    {
        SetParticipantDefinition(definition);
    }
    VYKLeaguesParticipantData(bool isHumanPlayer, int points, Phrase name, int uniqueId, SpritePtr avatar);

    bool isHumanPlayer() const { return _isHumanPlayer; }
    /// None for the player.
    const std::optional<VYKLeaguesParticipantDefinition>& GetParticipantDefinition() const
    {
        return participantDefinition;
    }
    /// Another bot takes over the standing.
    void SetParticipantDefinition(const VYKLeaguesParticipantDefinition& definition);

    /// As if nothing had changed since the player looked.
    void SetPoints(int points);
    void SetRanks(int rank) { previousRankInTier = currentRankInTier = rank; }
    /// Never below 0.
    void AddPoints(int points);

    /// Measured by the player's tier, whoever is asked.
    bool ShouldPromote() const;

    /// Whether the first one stands above. At a tie the player stands above the bots, but below them without any
    /// points.
    static bool ComparisonCurrentPoints(const VYKLeaguesParticipantData& a, const VYKLeaguesParticipantData& b);

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    Phrase name;
    int uniqueId = 0;
    SpritePtr avatar;
    int previousRankInTier = 0, currentRankInTier = 0;
    int previousPoints = 0, currentPoints = 0;
    /// As the placing is worth, even when there were fewer to lose.
    int pointsReceivedInLastGame = 0;
    /// Moves up together with the player.
    bool isPromoting = false;

private:
    bool _isHumanPlayer = false;
    std::optional<VYKLeaguesParticipantDefinition> participantDefinition;
};

using VYKLeaguesParticipantPtr = std::shared_ptr<VYKLeaguesParticipantData>;
using VYKLeaguesParticipants = std::vector<VYKLeaguesParticipantPtr>;
