#include "Subject.h"
#include "board/NimbrelGameView.h"
#include "board/NimbrelSampleGame.h"
#include "content/NimbrelUserSettings.h"

namespace
{
/// One of every class, from the smallest board to the one with the most cats.
constexpr const char* BOARDS[][2] = {
    {"first-starter", "first-two"},
    {"easy", "easy-house-small"},
    {"medium-easy", "medium-easy-house"},
    {"medium-hard", "medium-hard-cat-with-eyes"},
    {"hard", "hard-paw-large"},
};

/// Boards of every class, fresh, half solved and solved, and one for the left hand.
void ShowBoards(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    NimbrelUserSettings::instance().handednessPreference = KVNHandedness::Right;
    NimbrelSampleGame& game = *player.Open("scenes/sample.xml").Find("game")->GetComponent<NimbrelSampleGame>();
    game.isPlaying = false;
    while (!game.isReady())
        player.NextFrame();

    for (const auto& [collection, id] : BOARDS)
    {
        const BoardCollection::BoardPtr board = BoardCollection::Load("boards/" + std::string(collection) + ".txt")
                                                    ->GetBoardFromID(id, /*logFailure*/ true);
        const int numCats = static_cast<int>(board->cats.size());
        struct Stage
        {
            const char* name;
            int numPlacedCats;
        };
        for (const Stage& stage : {Stage{"fresh", 0}, Stage{"half", numCats / 2}, Stage{"solved", numCats}})
        {
            game.Deal(board, stage.numPlacedCats);
            player.Wait(0.5f);
            photographer.Take(std::string(collection) + "-" + stage.name);
        }
    }

    NimbrelUserSettings::instance().handednessPreference = KVNHandedness::Left;
    NimbrelGameView::instance()->HandleHandednessChanged();
    player.Wait(0.5f);
    photographer.Take("left-hand");
}

const Subject playfield(
    "playfield", "boards of every class with their cats, fresh, half solved and solved", ShowBoards);
}  // namespace
