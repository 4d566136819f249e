/*
 * Plays through the menu behind the play button: dealing a new board, starting over, closing it,
 * and asking for daily challenges without a network. The fixture opens a known board, puts one cat
 * on it and opens the menu, so each of its tests begins with the menu in view. That cat is the
 * witness: as long as it can be cleared away from the same board, no tap has reached the game
 * underneath. The last test uses the plain player instead, as it needs a save without a game in
 * progress.
 */
#include "Player.h"
#include "content/LocKey.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/interface/Graphic.h"
#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "robots/BoardPlayer.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
/// It is open over a game in progress, with one cat on the board.
struct PlayMenu : Player
{
    // Constructed after the base class Player, which it needs, and before the body of the
    // constructor that uses it.
    BoardPlayer board{*this};

    PlayMenu()
    {
        board.OpenGameOn("first-heart");
        board.PlaceCats(1);
        OpenMenu();
    }

    void OpenMenu()
    {
        Tap("toolbar/play");
        Wait(0.6f);
    }
    void WaitForBoard()
    {
        board.WaitUntil([&] { return board.CanPlay(); }, "a board");
        Wait(0.3f);
    }
    // Both halves are needed: a new deal changes the ID, while starting over keeps it but takes
    // the cat away, so that nothing is left to clear.
    bool IsGameUntouched() { return board.game().boardID() == "first-heart" && board.game().CanPerformClearAll(); }
};
}  // namespace

TEST_F(PlayMenu, DealsOneNewBoardAfterItHasLeftHoweverOftenItIsTapped)
{
    // Remembers the places while the buttons can still be found. The later taps then land there
    // whatever the menu has become.
    const Vector2 replay = PlaceOf("VYK_REPLAY"), newPuzzle = PlaceOf("CAT_NEW_PUZZLE");
    for (const Vector2 place : {newPuzzle, newPuzzle, replay})
        Tap(place);
    EXPECT_TRUE(IsGameUntouched());

    board.WaitUntil([&] { return board.logic().isDealing(); }, "the deal");
    EXPECT_FALSE(Sees("playMenu"));
    // Keeps the model of the deal in progress. If the second or third tap led to another deal, a
    // different model would be active once the board is ready.
    const auto dealt = board.logic().activeGameModel();
    WaitForBoard();
    EXPECT_EQ(board.logic().activeGameModel(), dealt);
    EXPECT_NE(board.game().boardID(), "first-heart");
    EXPECT_TRUE(CanTouch("toolbar/play") && CanTouch("header/gear"));
}

TEST_F(PlayMenu, StartsTheBoardOverAlsoWhenThePhoneTurnsMeanwhile)
{
    Turn(ScreenOrientation::LandscapeLeft);
    Tap("VYK_REPLAY");
    // Turns between the tap and the deal, so the choice has to outlive the change of layout.
    Turn(ScreenOrientation::Portrait);
    WaitForBoard();
    EXPECT_EQ(board.game().boardID(), "first-heart");
    EXPECT_FALSE(board.game().CanPerformClearAll());
}

TEST_F(PlayMenu, ClosesByItsButtonOrATapBesideItButNotByTheBackKey)
{
    // The back key must leave the menu open, or there would be no cancel button to tap afterwards.
    PressBack();
    Wait(0.6f);
    Tap("playMenu/cancel");
    WaitForBoard();

    OpenMenu();
    // The tap lands where the clear button lies under the menu. It may close the menu but not
    // press the button, which would take the cat away.
    Tap(PlaceOf("toolbar/clear"));
    WaitForBoard();
    EXPECT_TRUE(IsGameUntouched());
}

TEST_F(PlayMenu, SaysThatDailyChallengesNeedAConnection)
{
    int timesEmpty = 0;
    const Subscription counting =
        VYKStandardUIManager::vykInstance()->onLastViewPopped.Subscribe([&] { ++timesEmpty; });
    engine.application().simulatedNetwork = Network::None;
    // Without stored challenges the game depends on the network, which has just been switched off.
    NimbrelDailyChallengeManager::gameInstance()->ClearDailyChallengeGameCache();
    Tap("VYK_DAILY_CHALLENGE");
    Wait(0.8f);
    Tap("messageBox/button1");
    WaitForBoard();
    EXPECT_EQ(timesEmpty, 1) << "the menu left while the box was there";
    EXPECT_TRUE(IsGameUntouched());
}

TEST_F(PlayMenu, KeepsTheButtonsThatItNeedsNoLonger)
{
    auto& menu = Find("playMenu")->Need<VYKPlayMenuController>();
    // The pointer is held across both calls below, so the menu has to switch a spare button off
    // rather than destroy it.
    const SceneObject* second = Find("VYK_DAILY_CHALLENGE");
    menu.ConfigureWithButtons({{0, LocKey::VYK_YES, nullptr, {}}});
    EXPECT_FALSE(second->isActive());

    int taps = 0;
    menu.ConfigureWithButtons({{0, LocKey::VYK_YES, nullptr, {}}, {1, LocKey::VYK_NO, nullptr, [&] { ++taps; }}});
    // The same object as the former daily challenge button, now under another name. A tap on it
    // must run the new action alone.
    EXPECT_EQ(Find("VYK_NO"), second);
    Tap("VYK_NO");
    Wait(0.6f);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(Sees("playMenu")) << "what the button did before is forgotten";
}

TEST_F(Player, WithoutAGameIsLuredByThePlayButton)
{
    BoardPlayer board(*this);
    // With no game in progress the menu comes up by itself at the start, which is why it can be
    // cancelled without having been opened.
    board.OpenGameOn("first-heart", [](KVNIStorageWriter& save) { save.SetBool("GameLogic_Game_In_Progress", false); });
    Wait(0.6f);
    Tap("playMenu/cancel");
    Wait(0.7f);
    const SceneObject& icon = *Find("toolbar/play/icon");
    EXPECT_GT(icon.localScale().x, 1.02f);
    EXPECT_TRUE(icon.Need<Graphic>().material());

    Tap("toolbar/play");
    Wait(0.6f);
    // Exactly 1, not nearly: opening the menu has to end the pulse and put the icon back, not just
    // stop it halfway.
    EXPECT_EQ(icon.localScale().x, 1);
    EXPECT_FALSE(icon.Need<Graphic>().material());
}
