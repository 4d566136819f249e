#pragma once

class BoardPlayer;
class NimbrelGameModel;

/// Compares the game with what is on the disk and on the screen. Each check throws and tells what disagrees.
namespace Referee
{
void CheckSameGame(const NimbrelGameModel& game, const NimbrelGameModel& other);
/// At any moment: a kill would lose nothing.
void CheckSave(const BoardPlayer& board);
/// When no finger is down, nothing flies and no board comes or goes.
void CheckPicture(const BoardPlayer& board);
}  // namespace Referee
