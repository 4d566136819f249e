#include "robots/RudePlayer.h"

#include "board/NimbrelGameView.h"
#include "engine/basics/Random.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/drawing/Renderer.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"
#include "robots/Referee.h"

using enum RobotPlayer::Finger;

namespace
{
constexpr int MOST_STEPS_FOR_A_WIN = 5000;
constexpr std::size_t NUM_DEEDS_TO_TELL = 16;

std::string PathOf(const SceneObject& object)
{
    return object.parent() ? PathOf(*object.parent()) + "/" + object.name : "";
}
}  // namespace

RudePlayer::RudePlayer(unsigned seed, std::string device) : luck(seed), device(std::move(device))
{
    Random::Seed(seed);
    Start();
}

void RudePlayer::Start()
{
    robot.emplace(device);
    robot->engine.application().openOutside = [](const std::string&) {};
    board.emplace(*robot);
    board->OpenGame();
}

void RudePlayer::WinBoards(int count)
{
    try
    {
        for (const int goal = numWins + count; numWins < goal;)
        {
            const int winsBefore = numWins;
            for (int steps = 0; numWins == winsBefore; ++steps)
            {
                if (steps == MOST_STEPS_FOR_A_WIN)
                    throw std::runtime_error("There is no way to the next win");
                Step();
            }
            robot->Look();
        }
    }
    catch (const std::exception& problem)
    {
        std::string story = FormatText("{0}. That was step {1}, after:", problem.what(), _numSteps);
        for (const std::string& deed : lastDeeds)
            story += "\n  " + deed;
        throw std::runtime_error(story);
    }
}

void RudePlayer::Stare()
{
    const Screen& screen = robot->engine.screen();
    for (int frame = 0; frame < 1500; ++frame)
        robot->engine.renderer()->Draw(robot->world, {screen.width(), screen.height()});
}

void RudePlayer::Step()
{
    ++_numSteps;
    if (board->CanPlay())
        Play();
    else
        GetPastScreen();
    Referee::CheckSave(*board);

    if (OneIn(6))
    {
        Interrupt(First);
        Referee::CheckSave(*board);
    }
    if (!OneIn(4) && !board->logic().isDealing())
        Settle();
}

void RudePlayer::Settle()
{
    board->WaitForCats();
    Referee::CheckPicture(*board);
}

void RudePlayer::Play()
{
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
        board->Carry(catIndex, AnyCell());
        Interrupt(Second);
        robot->MoveTo(AnyPoint());
        return robot->Lift();
    }
}

void RudePlayer::GetPastScreen()
{
    robot->Wait(0.05f * static_cast<float>(1 + Below(10)));
    if (board->CanPlay() || board->logic().isDealing())
        return;
    if (!KVNUIManager::instance()->IsViewDisplayed() || !OneIn(3))
        return TapAControl(First);
    Note("presses back");
    robot->PressBack();
}

void RudePlayer::Interrupt(RobotPlayer::Finger finger)
{
    switch (Below(9))
    {
    case 0:
        Note("turns the device");
        return robot->Turn(OneIn(2) ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft);
    case 1:
        Note("presses back");
        return robot->PressBack();
    case 2:
        Note("takes a call");
        robot->engine.SetPaused(true);
        robot->engine.SetPaused(false);
        return robot->NextFrame();
    case 3:
        if (mayKill && OneIn(4))
            Kill();
        return;
    case 4:
        Note("looks");
        robot->Look();
        return;
    case 5:
    case 6:
        Note("taps anywhere");
        return Tap(AnyPoint(), finger);
    default:
        return TapAControl(finger);
    }
}

void RudePlayer::TapAControl(RobotPlayer::Finger finger)
{
    std::vector<const Selectable*> controls;
    for (const Selectable* control : robot->world.root().GetComponentsInChildren<Selectable>())
        if (const Graphic* touched = EventSystem::current()->FindGraphic(robot->PlaceOf(control->object()));
            touched && touched->GetComponentInParents<Selectable>() == control && control->IsUsable())
            controls.push_back(control);
    if (controls.empty())
        return;

    const SceneObject& chosen = controls[Below(static_cast<int>(controls.size()))]->object();
    const Vector2 place = robot->PlaceOf(chosen);
    const int numTaps = OneIn(5) ? 2 : 1;
    Note((numTaps == 1 ? "taps " : "taps twice ") + PathOf(chosen));
    for (int tap = 0; tap < numTaps; ++tap)
        Tap(place, finger);
}

void RudePlayer::Tap(Vector2 point, RobotPlayer::Finger finger)
{
    robot->Press(point, finger);
    robot->Lift(finger);
}

void RudePlayer::Kill()
{
    Note("kills the game");
    ++_numKills;
    const std::shared_ptr<const NimbrelGameModel> game = board->logic().activeGameModel();
    const bool wasInProgress = board->logic().isGameInProgress();
    Start();
    if (board->logic().isGameInProgress() != wasInProgress)
        throw std::runtime_error("The game doesn't go on as it was left");
    if (wasInProgress)
        Referee::CheckSameGame(*game, board->game());
}

Vector2 RudePlayer::AnyPoint()
{
    const int x = Below(robot->engine.screen().width());
    return {x, Below(robot->engine.screen().height())};
}

Vector2Int RudePlayer::AnyCell()
{
    const int x = Below(board->game().boardShape().width() + 1) - 1;
    return {x, Below(board->game().boardShape().height() + 1) - 1};
}

void RudePlayer::Note(std::string deed)
{
    lastDeeds.push_back(std::move(deed));
    if (lastDeeds.size() > NUM_DEEDS_TO_TELL)
        lastDeeds.pop_front();
}
