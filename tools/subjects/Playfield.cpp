#include "Subject.h"
#include "content/NimbrelUserSettings.h"
#include "puzzle/NimbrelGameModel.h"
#include "robots/BoardPlayer.h"

namespace
{
/// One of every class, from the smallest board to the one with the most cats.
constexpr const char* BOARDS[][2] = {
    {"first-starter", "first-two"},
    {"easy", "easy-house-with-door"},
    {"medium-easy", "medium-easy-house"},
    {"medium-hard", "medium-hard-cat-with-eyes"},
    {"hard", "hard-paw-large"},
};

/// Boards of every class, fresh, half solved and solved, and one for the left hand.
void ShowBoards(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    for (const auto& [kind, id] : BOARDS)
    {
        board.Deal(id);
        player.Wait(0.5f);
        photographer.Take(std::string(kind) + "-fresh");
        board.PlaceCats(static_cast<int>(board.game().catPositions().size()) / 2);
        player.Wait(2);
        photographer.Take(std::string(kind) + "-half");
        board.Solve();
        player.Wait(1.5f);
        photographer.Take(std::string(kind) + "-solved");
    }

    board.Deal("first-heart");
    NimbrelUserSettings::instance().SetHandedness(KVNHandedness::Left);
    player.Wait(0.5f);
    photographer.Take("left-hand");
}

const Subject playfield(
    "playfield", "boards of every class with their cats, fresh, half solved and solved", ShowBoards);
}  // namespace
