/*
 * Keeps what one competitor, human or bot, brings into a league: identity, points and ranks, and
 * stores them in the save. Points change in two ways: SetPoints lays down a new starting level,
 * while AddPoints books the result of a game and leaves previousPoints as they were. Promotion and
 * the highest rating are up to VYKLeaguesManager, so ShouldPromote and SetPoints call back into
 * its instance. LoadMyData restores the numbers and the id but no name, avatar or definition,
 * which SetParticipantDefinition can supply.
 */
#include "leagues/rules/VYKLeaguesParticipantData.h"

#include <algorithm>
#include <limits>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "leagues/rules/VYKLeaguesManager.h"

namespace
{
constexpr std::string_view IS_HUMAN_KEY = "IsHumanPlayer";
constexpr std::string_view PREVIOUS_RANK_KEY = "PreviousRank";
constexpr std::string_view CURRENT_RANK_KEY = "CurrentRank";
constexpr std::string_view PREVIOUS_POINTS_KEY = "PreviousPoints";
constexpr std::string_view CURRENT_POINTS_KEY = "CurrentPoints";
constexpr std::string_view PARTICIPANT_ID_KEY = "ParticipantID";
}  // namespace

VYKLeaguesParticipantData::VYKLeaguesParticipantData(
    bool isHumanPlayer, int points, Phrase name, int uniqueId, SpritePtr avatar)
    : name(std::move(name)), uniqueId(uniqueId), avatar(std::move(avatar)), previousPoints(points),
      currentPoints(points), _isHumanPlayer(isHumanPlayer)
{
}

void VYKLeaguesParticipantData::SetParticipantDefinition(const VYKLeaguesParticipantDefinition& definition)
{
    participantDefinition = definition;
    uniqueId = definition.uniqueId;
    avatar = definition.avatar;
    // An empty name is logged and the earlier name kept; id, avatar and definition are already
    // replaced by then.
    if (definition.name.empty())
        return KVNLogger::LogErrorFormat(
            "Leagues participant name was not set for participant ID: {0}", definition.uniqueId);
    name = definition.name;
}

void VYKLeaguesParticipantData::SetPoints(int points)
{
    previousPoints = currentPoints = points;
    pointsReceivedInLastGame = 0;
    if (_isHumanPlayer && VYKLeaguesManager::instance())
        VYKLeaguesManager::instance()->UpdateHumanPlayerHighestRatingIfNeeded();
}

void VYKLeaguesParticipantData::AddPoints(int points)
{
    const std::int64_t sum = std::int64_t{currentPoints} + points;
    // Never below 0 and never past the int range: 3 points and a loss of 5 give 0, while
    // pointsReceivedInLastGame still says -5.
    currentPoints = static_cast<int>(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max()));
    pointsReceivedInLastGame = points;
}

bool VYKLeaguesParticipantData::ShouldPromote() const
{
    return VYKLeaguesManager::instance() && VYKLeaguesManager::instance()->ShouldPromoteParticipant(*this);
}

bool VYKLeaguesParticipantData::ComparisonCurrentPoints(
    const VYKLeaguesParticipantData& a, const VYKLeaguesParticipantData& b)
{
    if (a.currentPoints != b.currentPoints)
        return a.currentPoints > b.currentPoints;
    // Both have the same points here. The human player goes first, except at 0 points: with 40
    // each, a human A gives true == true; with 0 each, true == false, and the bot goes first.
    if (a._isHumanPlayer != b._isHumanPlayer)
        return a._isHumanPlayer == (a.currentPoints != 0);
    return a.previousRankInTier < b.previousRankInTier;
}

void VYKLeaguesParticipantData::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(IS_HUMAN_KEY, _isHumanPlayer);
    writer.SetInt(PREVIOUS_RANK_KEY, previousRankInTier);
    writer.SetInt(CURRENT_RANK_KEY, currentRankInTier);
    writer.SetInt(PREVIOUS_POINTS_KEY, previousPoints);
    writer.SetInt(CURRENT_POINTS_KEY, currentPoints);
    writer.SetInt(PARTICIPANT_ID_KEY, uniqueId);
}

void VYKLeaguesParticipantData::LoadMyData(KVNIStorageReader& reader)
{
    _isHumanPlayer = reader.GetBool(IS_HUMAN_KEY, false);
    previousRankInTier = reader.GetInt(PREVIOUS_RANK_KEY, 0);
    currentRankInTier = reader.GetInt(CURRENT_RANK_KEY, 0);
    // Negative points from a damaged save become 0.
    previousPoints = std::max(0, reader.GetInt(PREVIOUS_POINTS_KEY, 0));
    currentPoints = std::max(0, reader.GetInt(CURRENT_POINTS_KEY, 0));
    uniqueId = reader.GetInt(PARTICIPANT_ID_KEY, 0);
}
