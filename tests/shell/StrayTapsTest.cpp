/*
 * Taps where a button was, or where one is about to be, and checks that only the intended one
 * answers. The tests note a place first and tap it again after the screen has changed, then judge
 * by the game's state: its cats, its open views or the number of boards dealt.
 */
#include "game/Crown.h"
#include "presentation/screens/KVNUIManager.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "statistics/NimbrelStatistics.h"

using StrayTaps = Crown;

TEST_F(StrayTaps, TheSecondOfADoubleTapPressesNothingThatTheFirstBrought)
{
    Turn(ScreenOrientation::LandscapeLeft);
    board.Solve();
    board.WaitUntil([&] { return CanTouch("results/menu"); }, "the results");
    Wait(1);
    const Vector2 menu = PlaceOf("results/menu");
    // The wait stands in the loop's step, so the four taps come 0.1 seconds apart, all at the
    // place of the first button.
    for (int tap = 0; tap < 4; ++tap, Wait(0.1f))
        Tap(menu);
    Wait(2);
    EXPECT_FALSE(board.logic().isGameInProgress());
    EXPECT_TRUE(KVNUIManager::instance()->IsViewDisplayed());
}

TEST_F(StrayTaps, WhatLayUnderAClosedScreenAnswersOnlyAfterHalfASecond)
{
    // This cat shows whether the second tap got through to the board's clear button, for then it
    // would no longer be in its cell.
    PutRight(BAR);
    Tap("header/gear");
    Wait(1);
    const Vector2 clear = PlaceOf("SETTINGS_MENU/done");
    Tap(clear);
    // Late enough for the settings to be on their way out, yet within the half second in which the
    // place stays blocked.
    Wait(0.35f);
    EXPECT_TRUE(VYKStandardUIManager::vykInstance()->IsScreenPointBlockedByUI(clear));
    Tap(clear);
    Wait(1);
    EXPECT_TRUE(board.CanPlay());
    EXPECT_TRUE(CellOf(BAR));
}

TEST_F(StrayTaps, NothingOpensBetweenAChoiceInThePlayMenuAndItsDeal)
{
    for (const char* button : {"toolbar/play", "toolbar/looks", "header/gear"})
    {
        SCOPED_TRACE(button);
        // Taken anew in every round, so that exactly one deal is expected per choice, whichever
        // button was tapped in between.
        const int numDealt = NimbrelStatistics::instance().numberOfGamesDealt();
        Wait(1);
        Tap("toolbar/play");
        Wait(1);
        Tap(PlaceOf("playMenu/CAT_NEW_PUZZLE"));
        Wait(0.1f);
        Tap(PlaceOf(button));
        board.WaitUntil([&] { return board.CanPlay(); }, "the next board, with nothing over it");
        EXPECT_EQ(NimbrelStatistics::instance().numberOfGamesDealt(), numDealt + 1);
    }
}

TEST_F(StrayTaps, TheBoardTakesNoFingerWhileSomethingLoadsUnseen)
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    // With a delay of 5 seconds nothing is drawn yet, but the board has to be closed to fingers
    // from the start. The number returned is needed to end this very operation.
    const unsigned operation = ui.ShowLoadingIndicator({}, /*visualDelay*/ 5, /*canCancel*/ false);
    EXPECT_FALSE(board.Grab(BAR));
    Lift();
    ui.DismissLoadingIndicator(operation);
    EXPECT_TRUE(board.Grab(BAR));
}
