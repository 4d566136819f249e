#pragma once

#include <cstdint>
#include <map>
#include <string>

class BoardPlayer;
class NimbrelGameModel;
class RobotPlayer;

/// Compares the game with what is on the disk and on the screen. Each check throws and tells what disagrees.
namespace Referee
{
void CheckSameGame(const NimbrelGameModel& game, const NimbrelGameModel& other);
/// At any moment: a kill would lose nothing.
void CheckSave(const BoardPlayer& board);
/// When no finger is down, nothing flies and no board comes or goes.
void CheckPicture(const BoardPlayer& board);

// In any program of the framework
/// A player is asked one thing at a time.
void CheckPrompts(const RobotPlayer& robot);
/// Nobody on the way can read what the program sends.
void CheckRequests();
/// Whether the program keeps the player's fingers off until it has an answer.
bool IsLoading(const RobotPlayer& robot);

/// What a player has earned, by its names. It never shrinks.
using Earnings = std::map<std::string, std::int64_t>;
Earnings CountEarnings();
void CheckEarnings(const Earnings& before, const Earnings& now);
}  // namespace Referee
