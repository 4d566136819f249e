// What a player reads in the whole game, in every language. `tools/pictures --proofread` does the same for all screens
// in all shapes.

#include <gmock/gmock.h>

#include "Player.h"
#include "engine/text/Label.h"
#include "robots/BoardPlayer.h"
#include "robots/Proofreader.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
// Starts each test on the same board, with nothing open over it.
struct Reader : Player
{
    BoardPlayer board{*this};

    Reader() { board.OpenGameOn("first-heart"); }
};
}  // namespace

TEST_F(Reader, FindsEveryTextInItsPlaceOneFrameAfterTheLanguageHasChanged)
{
    for (const char* door : {"toolbar/play", "toolbar/looks", "toolbar/games", "header/gear"})
    {
        Tap(door);
        Wait(1);
        EXPECT_THAT(Proofread(*this), IsEmpty()) << door;
        // The play menu ignores the back key and needs its cancel button. The other screens close
        // with the key, and each must be gone before the next door can be tapped.
        Sees("playMenu/cancel") ? Tap("playMenu/cancel") : PressBack();
        Wait(1);
    }

    board.Solve();
    board.WaitUntil([&] { return Sees("results/next"); }, "the results");
    Wait(3);
    EXPECT_THAT(Proofread(*this), IsEmpty());
}

TEST_F(Reader, WouldNoticeATextThatStaysBehindOrSpillsOut)
{
    Label& label = *Find("toolbar/hint")->GetComponentsInChildren<Label>().at(0);
    // Gives the label its own words back, but as fixed text that no longer follows the language.
    // The copy keeps the argument independent of the label that is being changed.
    label.SetText(std::string(label.text()));
    EXPECT_THAT(Proofread(*this), Contains(HasSubstr("\"Hint\" has stayed English")));

    // Four lines are too tall for a place made for one word, and digits leave the language out of
    // it.
    label.SetText("1\n2\n3\n4");
    EXPECT_THAT(Proofread(*this), Contains(HasSubstr("spills out of its place")));
}
