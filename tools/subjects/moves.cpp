/*
 * Films the moves of a game as strips of pictures, a fixed number of frames apart. One board
 * serves for the whole run: a cat is lifted, dragged and dropped, another is refused and then put
 * in the first one's way, and after a hint the board is dealt again and solved. Each strip starts
 * from where the last one left the cats.
 */
#include "Subject.h"
#include "board/NimbrelGameView.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"

namespace
{
/// Each picture after so many frames more.
void Film(Photographer& photographer, const std::string& what, int framesBetween)
{
    photographer.TakeStrip(
        what, [&](int) { photographer.player.Wait(static_cast<float>(framesBetween) * RobotPlayer::FRAME_SECONDS); });
}

void FilmDragAndDrop(Photographer& photographer, BoardPlayer& board)
{
    RobotPlayer& player = photographer.player;
    const Vector2 from = board.PlaceOfCat(0);
    // The first picture presses the finger down; the later ones let one frame pass each.
    photographer.TakeStrip("lift", [&](int picture) { picture == 0 ? player.Press(from) : player.NextFrame(); });
    player.Lift();
    board.WaitForCats();

    board.Grab(0);
    // Aims a little beside the cell, by 0.35 and -0.3, so the cat still has a way to go when it is
    // dropped.
    const Vector2 to = board.FingerFor(Vector2(board.SolutionCellOf(0)) + Vector2(0.35f, -0.3f));
    photographer.TakeStrip("drag",
        [&](int picture)
        {
            // Two frames of movement for each picture. Picture 4 starts with frame 9 of 18, which
            // is half way; picture 8 ends with frame 18, at the goal, and the finger stays there
            // afterwards.
            for (const int frame : {1, 2})
                player.MoveTo(
                    glm::mix(from, to, glm::smoothstep(0.0f, 18.0f, static_cast<float>(2 * picture + frame))));
        });
    photographer.Take("held");
    player.Lift();
    Film(photographer, "drop", 3);
}

void FilmMoves(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    BoardPlayer board(player);
    board.OpenGameOn("first-crown");
    FilmDragAndDrop(photographer, board);

    board.Drop(1, {-4, -4});
    Film(photographer, "refusal", 2);
    // Cat 0 was dropped at this cell before, so the two cats want the same place.
    board.Drop(1, board.SolutionCellOf(0));
    Film(photographer, "quarrel", 4);
    player.Tap(board.PlaceOfCat(1));
    board.WaitForCats();

    player.Tap("toolbar/hint");
    Film(photographer, "hint", 3);
    photographer.Take("hinted");

    board.logic().ReplayGame();
    Film(photographer, "deal", 7);
    board.Solve();
    Film(photographer, "win", 10);
}

const Subject moves(
    "moves", "strips of a lift, a drag, a drop, a refusal, a quarrel, a hint, a deal and a win", FilmMoves);
}  // namespace
