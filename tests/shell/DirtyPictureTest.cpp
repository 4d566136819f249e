/*
 * Compares a picture that was repainted in parts with the same moment painted wholly anew, byte by
 * byte, while cats are carried, screens open and close and a board is won. A difference shows that
 * a change on the screen wasn't followed by the repainting it needed.
 */
#include "Player.h"
#include "engine/drawing/Renderer.h"
#include "engine/pictures/Pixels.h"
#include "robots/BoardPlayer.h"

namespace
{
/// Watches whether what was painted bit by bit looks as if all of it had been painted anew.
struct Onlooker : Player
{
    BoardPlayer board{*this};

    Onlooker() { board.OpenGameOn("first-heart"); }

    void Compare(const char* story)
    {
        Renderer& renderer = *engine.renderer();
        // Has to be read before the full repaint, which replaces it.
        const Pixels bitByBit = renderer.ReadPixels();
        renderer.PaintAllAnew();
        renderer.Draw(engine.world(), renderer.pictureSize());
        EXPECT_EQ(bitByBit.bytes, renderer.ReadPixels().bytes) << story;
    }
    void CompareFor(float seconds, const char* story)
    {
        // One second gives three comparisons, at 0.35, 0.7 and 1.05 seconds.
        for (float time = 0; time < seconds; time += 0.35f)
        {
            Wait(0.35f);
            Compare(story);
        }
    }
};
}  // namespace

TEST_F(Onlooker, SeesNoTraceOfWhatHasMoved)
{
    for (const Vector2 cell : {Vector2(0, 0), Vector2(1.5f, 2), Vector2(-1, 1)})
    {
        ASSERT_TRUE(board.Carry(0, cell, /*seconds*/ 0.4f));
        Compare("a cat in the air");
        Lift();
        board.WaitForCats();
    }

    Tap("header/gear");
    CompareFor(1, "a screen that opens");
    PressBack();
    CompareFor(1, "a screen that closes");
    board.WaitUntil([&] { return board.CanPlay(); }, "the board");

    board.Solve();
    CompareFor(6, "a win");
}
