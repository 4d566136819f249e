/*
 * Solves a board with a steady finger while filming every step, so that the pictures join into an
 * animation.
 */
#include "Subject.h"
#include "board/NimbrelGameView.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"

namespace
{
/// A board from the first cat to the cheers, at the pace of a person who knows where all belong.
void FilmBoard(Photographer& photographer)
{
    // Counted in frames, of which Film saves every fourth: carrying one cat gives eight pictures.
    constexpr int NUM_FRAMES_OF_CARRYING = 32, NUM_FRAMES_BETWEEN = 10, NUM_FRAMES_OF_CHEERS = 160;
    RobotPlayer& player = photographer.player;
    const auto let = [&player](int) { player.NextFrame(); };
    BoardPlayer board(player);
    board.OpenGameOn("first-crown");
    board.WaitForCats();
    photographer.Film(2 * NUM_FRAMES_BETWEEN, let);
    for (int cat = 0; cat < board.view().numCats(); ++cat)
    {
        const Vector2 from = board.PlaceOfCat(cat);
        board.Grab(cat);
        const Vector2 to = board.FingerFor(board.SolutionCellOf(cat));
        // smoothstep starts and ends slowly: frame 0 is at the start, 14 halfway and 28 at the
        // goal, so the finger rests there for the last frames before it lifts.
        photographer.Film(NUM_FRAMES_OF_CARRYING, [&](int frame)
            { player.MoveTo(glm::mix(from, to, glm::smoothstep(0.0f, NUM_FRAMES_OF_CARRYING - 4.0f, 1.0f * frame))); });
        player.Lift();
        photographer.Film(NUM_FRAMES_BETWEEN, let);
    }
    photographer.Film(NUM_FRAMES_OF_CHEERS, let);
}

const Subject film("film", "a board being solved, as many small pictures, for the README", FilmBoard);
}  // namespace
