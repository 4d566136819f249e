#include "Subject.h"
#include "board/NimbrelGameView.h"
#include "board/NimbrelSampleGame.h"
#include "content/NimbrelUserSettings.h"

namespace
{
/// Boards of every class, fresh, half solved and solved, and one for the left hand.
void ShowBoards(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    NimbrelUserSettings::instance().handednessPreference = KVNHandedness::Right;
    NimbrelSampleGame& game = *player.Open("scenes/sample.xml").Find("game")->GetComponent<NimbrelSampleGame>();
    game.isPlaying = false;
    while (!game.isReady())
    {
        player.engine.fileWorker().Finish();
        player.NextFrame();
    }

    for (const auto& collection : game.collections())
    {
        const BoardCollection::BoardPtr& board = collection->boards.at(collection->boards.size() / 2);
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
            photographer.Take(collection->name + "-" + stage.name);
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
