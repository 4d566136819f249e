/*
 * Plays board after board by mixing good moves with mischief, and has the `Referee` compare save
 * and picture along the way. `WinBoards` drives the steps of `RudeRobot`, which call `Act` here;
 * `Act` plays when the board allows it and otherwise looks for a way past the screen. `Play`
 * counts the wins that `WinBoards` waits for. A kill may come in the middle of a deed and replaces
 * both `robot` and `board`, so nothing taken from them may be kept across an `Interrupt`.
 */
#include "robots/RudePlayer.h"

#include "board/NimbrelGameView.h"
#include "engine/controls/Selectable.h"
#include "engine/files/Settings.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"

using enum RobotPlayer::Finger;

RudePlayer::RudePlayer(unsigned seed, std::string device) : RudeRobot(seed, std::move(device))
{
    Start();
}

std::string RudePlayer::FirstScene() const
{
    return Settings::Text("firstScene");
}

bool RudePlayer::IsReady()
{
    // Asked again in each frame, so it doesn't matter when the tap hits another control than the
    // one that accepts.
    if (robot->Sees("consent/accept") || robot->Sees("consent/goBack"))
        TapAControl(First);
    return NimbrelGameLogic::instance() && !robot->Sees("loading");
}

void RudePlayer::WinBoards(int count)
{
    // Each win is a goal of its own, so the limit of steps in `StepUntil` holds for one board and
    // not for all of them. With 3 wins and a count of 2 it runs twice, until there are 5.
    for (const int goal = numWins + count; numWins < goal;)
        StepUntil([this, before = numWins] { return numWins > before; });
}

void RudePlayer::Act()
{
    // The player's data is deleted, and nothing is saved until the next start.
    if (robot->Sees("farewell"))
        return BeginAnew();
    if (board->CanPlay() && OneIn(12))
        TapAControl(First);
    else if (board->CanPlay())
        Play();
    else
        GetPastScreen();
    Referee::CheckSave(*board);

    if (OneIn(6))
    {
        Interrupt(First);
        Referee::CheckSave(*board);
    }
    // Skipped now and then, so that the next deed also meets cats that are still on their way.
    if (!OneIn(4) && !board->logic().isDealing())
        Settle();
}

void RudePlayer::Settle()
{
    // The finger is up, but under an ad the game doesn't see that.
    board->WaitUntil([this] { return !board->view().heldCat(); }, "the end of a touch");
    board->WaitForCats();
    Referee::CheckPicture(*board);
}

void RudePlayer::Play()
{
    // Shares the ownership, so that the win can still be read below if the logic has let go of
    // this game by then.
    const std::shared_ptr<const NimbrelGameModel> game = board->logic().activeGameModel();
    CheckToolbar();
    if (OneIn(4))
        MisbehaveOnTheBoard();
    else
    {
        Note("makes a good move on " + game->boardID());
        board->MakeGoodMove();
    }
    numWins += game->IsGameWon();
}

void RudePlayer::CheckToolbar()
{
    const auto isOffered = [this](const char* name)
    { return robot->Sees(name) && robot->Find(name)->GetComponent<Selectable>()->IsUsable(); };
    // The clear button is judged only once the other two are usable, as the toolbar may still be
    // coming in.
    board->WaitUntil([&] { return isOffered("toolbar/hint") && isOffered("header/gear"); }, "the buttons", 1);
    if (isOffered("toolbar/clear") != board->game().CanPerformClearAll())
        throw std::runtime_error("The toolbar doesn't know whether there is something to clear");
}

void RudePlayer::MisbehaveOnTheBoard()
{
    const int catIndex = Below(board->view().numCats());
    switch (Below(5))
    {
    case 0:
        Note("taps a cat");
        return robot->Tap(board->PlaceOfCat(catIndex));
    case 1:
        Note("flings a cat anywhere");
        return robot->Drag(board->PlaceOfCat(catIndex), AnyPoint(), 0.05f);
    case 2:
        Note("drops a cat on any cell");
        return board->Drop(catIndex, AnyCell());
    case 3:
        Note("drops a cat and catches it again");
        board->Drop(catIndex, AnyCell());
        return board->Drop(catIndex, AnyCell());
    default:
        Note("holds a cat");
        // The first finger stays down while the second one interrupts. If that was a kill, the
        // last two calls already go to the new robot.
        board->Carry(catIndex, AnyCell());
        Interrupt(Second);
        robot->MoveTo(AnyPoint());
        return robot->Lift();
    }
}

void RudePlayer::GetPastScreen()
{
    // Between 0.05 and 0.5 seconds, in which the board may have become playable by itself.
    robot->Wait(0.05f * static_cast<float>(1 + Below(10)));
    if (board->CanPlay() || board->logic().isDealing())
        return;
    // Back is pressed only while a view is displayed, and then one time in five.
    if (!KVNUIManager::instance()->IsViewDisplayed() || !OneIn(5))
        return OneIn(5) ? DragAnywhere() : TapAControl(First);
    Note("presses back");
    robot->PressBack();
}

void RudePlayer::Kill()
{
    // The old model must outlive the board it came from, as the kill destroys that one and the new
    // board loads its game from the save.
    const std::shared_ptr<const NimbrelGameModel> game = board->logic().activeGameModel();
    const bool wasInProgress = board->logic().isGameInProgress();
    RudeRobot::Kill();
    if (board->logic().isGameInProgress() != wasInProgress)
        throw std::runtime_error("The game doesn't go on as it was left");
    if (wasInProgress)
        Referee::CheckSameGame(*game, board->game());
}

Vector2Int RudePlayer::AnyCell()
{
    // One column and one row too many, on the low side: a width of 5 gives -1 to 4, so some cats
    // are dropped beside the board.
    const int x = Below(board->game().boardShape().width() + 1) - 1;
    return {x, Below(board->game().boardShape().height() + 1) - 1};
}
