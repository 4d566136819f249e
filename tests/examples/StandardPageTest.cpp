/*
 * Drives a gallery scene with a header, a name question and a results table through taps, typing,
 * turns and the back key, and reads the outcome from labels found by path. Guest opens the scene
 * and lets half a second pass before the first touch. From there the tests alternate between an
 * input and a wait: NextFrame where a change shows at once, longer waits where screens come and go
 * or numbers count. The expectations on counting numbers thus depend on the seconds added up since
 * the tap that opened the results.
 */
#include "gallery/StandardPage.h"

#include "Player.h"
#include "engine/controls/Button.h"
#include "engine/system/Keyboard.h"
#include "engine/text/Label.h"
#include "gallery/GalleryAssets.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/header/VYKHeaderField.h"
#include "standard/results/VYKIResultsScreenTray.h"
#include "standard/results/VYKResultsElementsRow.h"

namespace
{
/// Fills the lower part of the screen, as the promotions do below the results.
class TallTray : public Component, public VYKIResultsScreenTray
{
public:
    bool IsResultScreenTrayReady() const override { return true; }
    bool WantsAlternativeResults() const override { return false; }
    void AttachCrossPromoTray() override {}
    void OpenCrossPromoTray() override {}
    void DetachCrossPromoTray() override {}
    void UpdateCrossPromoTrayVisibility(bool) override {}
    void HandleTrayLayoutChanged() override {}
    void UpdateTrayOpenedPosition(bool) override {}
    // Ignores the flag, so the same height is reported whatever is asked. Space that loses 770 at
    // its bottom has its middle 385 higher, which is the number the tray test expects.
    float GetResultsTrayHeight(bool) const override { return 770; }
};
REGISTER_COMPONENT(TallTray);

/// Tries the standard screens as other games use them.
struct Guest : GalleryAssets, Player
{
    Guest()
    {
        Open("scenes/standard.xml");
        Wait(0.5f);
    }

    std::string TextOf(std::string_view name) { return Find(name)->Need<Label>().text(); }
    std::string Moves() { return TextOf("values/value/number"); }
    VYKHeaderController& header() { return Find("header")->Need<VYKHeaderController>(); }
};
}  // namespace

TEST_F(Guest, SeesNamedValuesInTheHeader)
{
    Tap("buttons/move");
    Tap("buttons/move");
    NextFrame();
    EXPECT_EQ(Moves(), "2");

    const UIRect& name = Find("values/value/name")->Need<UIRect>();
    // Copied as a number, because name refers to the live rectangle, whose size changes once the
    // second field is hidden.
    const float besideAnother = name.size().x;
    EXPECT_GT(PlaceOf("values/value/name").y, PlaceOf("values/value/number").y) << "two stand above their values";
    header().SetFieldVisibility(1, false);
    NextFrame();
    // The remaining field has the room of two, so name and value together must be wider than the
    // name alone was before.
    EXPECT_GT(name.size().x + Find("values/value/number")->Need<UIRect>().size().x, besideAnother);
    EXPECT_LT(PlaceOf("values/value/name").x, PlaceOf("values/value/number").x) << "one stands beside it";
}

TEST_F(Guest, TypesANameAlsoWhileThePhoneTurns)
{
    Tap("buttons/name");
    Wait(1);
    Tap("question/input");
    // The name starts as the three letters Cat, so three presses empty it, which disables the
    // button and shows the error.
    for (int letter = 0; letter < 3; ++letter)
        PressKey(EditKey::Backspace);
    NextFrame();
    EXPECT_FALSE(Find("question/button1")->Need<Button>().isInteractable());
    EXPECT_TRUE(Sees("question/error"));

    // The text is not confirmed until after the turn, so it has to survive the new layout. Of the
    // six characters the 4 is dropped, which leaves Minka.
    Type("Mi4nka");
    NextFrame();
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.5f);
    Tap("question/button1");
    Wait(1);
    Turn(ScreenOrientation::Portrait);
    Wait(0.5f);
    const auto names = world.root().GetComponentsInChildren<VYKHeaderField>();
    EXPECT_EQ(names.back()->valueLabel->text(), "Minka") << "digits are refused";
}

TEST_F(Guest, WatchesTheResultsCountUp)
{
    for (int move = 0; move < 3; ++move)
        Tap("buttons/move");
    Tap("buttons/results");
    Wait(0.5f);
    // Half a second after the tap the count has not begun. It is heard at 0.8 seconds and has
    // reached its end by 2 seconds (0.5 + 0.3 + 1.2).
    EXPECT_EQ(TextOf("row1/best"), "0");
    EXPECT_FALSE(Sees("row3")) << "the table has two rows";
    EXPECT_TRUE(Sees("gameResults/record"));
    Wait(0.3f);
    EXPECT_TRUE(Hears("resultsScoreCountUp"));
    Wait(1.2f);
    EXPECT_EQ(TextOf("row1/now"), "3");
    EXPECT_EQ(TextOf("row1/best"), "42");
    EXPECT_EQ(TextOf("row2/best"), "0:59");

    auto& row = Find("row1")->Need<VYKResultsElementsRow>();
    // At two seconds per turn the star is half way round after the wait below, and must still be
    // seen there.
    row.StartStarRotation(/*secondsPerTurn*/ 2);
    Wait(1);
    EXPECT_TRUE(Sees("row1/star"));
    row.StopStarRotation();

    PressBack();
    Wait(0.6f);
    EXPECT_FALSE(Sees("gameResults")) << "the back key is the first button";
    // Going back keeps the three moves, while the next button at the end of this test sets them to
    // 0.
    EXPECT_EQ(Moves(), "3");
    Tap("buttons/results");
    Wait(0.8f);
    EXPECT_TRUE(Hears("resultsScoreCountUp"));
    // The count is under way at 0.8 seconds. Plain values put in its place must end it, so the
    // sound stops even though playAudio is true.
    Find("row1")->Need<VYKResultsElementsRow>().Configure({"Moves", "3", "42"}, /*playAudio*/ true);
    Wait(0.3f);
    EXPECT_FALSE(Hears("resultsScoreCountUp")) << "these values don't count";
    Tap("gameResults/next");
    Wait(0.6f);
    EXPECT_EQ(Moves(), "0");
}

TEST_F(Guest, SeesTheResultsMakeRoomForATrayOnlyWhereThereIsOne)
{
    SceneObject& tray = KVNUIManager::instance()->GetUiRoot().object().AddChild("tray");
    tray.AddComponent<TallTray>();
    tray.SetSiblingIndex(0);  // before the game's own, which has nothing to show
    // Paper and all: the heading must not leave it.
    const auto heightAboveTheMiddle = [&] { return Find("gameResults/room")->Need<UIRect>().anchoredPosition().y; };
    Tap("buttons/results");
    Wait(1);
    EXPECT_EQ(heightAboveTheMiddle(), 385);
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(1);
    // The tray still reports 770 here, but on its side the phone gives it no room, so the middle
    // stays where it was.
    EXPECT_EQ(heightAboveTheMiddle(), 0);
    PressBack();
    Wait(1);
    Turn(ScreenOrientation::Portrait);
    Wait(1);
    // Opened once more after being closed in landscape, to show that the shift is worked out anew
    // and not kept from the last layout.
    Tap("buttons/results");
    Wait(1);
    EXPECT_EQ(heightAboveTheMiddle(), 385);
}

TEST_F(Guest, TypesInTheMiddleOfAName)
{
    Tap("buttons/name");
    Wait(1);
    Tap("question/input");
    // Two steps left from the end of Cat put the caret behind the C.
    for (const EditKey key : {EditKey::End, EditKey::Left, EditKey::Left})
        PressKey(key);
    // A frame passes after each letter, so the caret has to move on by itself: if it stayed behind
    // the C, the name would become Celat.
    for (const char* letter : {"l", "e"})
    {
        Type(letter);
        NextFrame();
    }
    Tap("question/button1");
    Wait(1);
    EXPECT_EQ(world.root().GetComponentsInChildren<VYKHeaderField>().back()->valueLabel->text(), "Cleat");
}

TEST_F(Guest, ComesBackToTheResultsWhileTheyStillCount)
{
    Tap("buttons/results");
    Wait(0.5f);
    PressBack();
    Wait(0.55f);
    Tap("buttons/results");
    Wait(0.5f);
    // A count left over from the first opening would be 1.55 seconds old by now (0.5 + 0.55 + 0.5)
    // and would show more than 0.
    EXPECT_EQ(TextOf("row1/best"), "0") << "the former count has ended";
    Wait(1.2f);
    EXPECT_EQ(TextOf("row1/best"), "42");
}
