/*
 * Drives a program with random deeds until a goal is reached, and restarts it whenever it is
 * killed, quits or loses its data. `StepUntil` repeats `Step`, which lets the surroundings change,
 * calls the derived class's `Act` and then checks prompts and earnings. All chances are drawn from
 * `luck`, so an additional draw anywhere changes everything that follows for the same seed. `Note`
 * keeps the latest deeds, which serve both as the story of a failure and as the excuse for lost
 * earnings. `robot` and `board` are made anew at each start, while the counts, the deeds and the
 * earnings live on.
 */
#include "robots/RudeRobot.h"

#include "core/values/KVNTextFormat.h"
#include "engine/basics/Random.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/drawing/Renderer.h"
#include "engine/system/Keyboard.h"
#include "engine/text/Label.h"
#include "presentation/screens/KVNUIManager.h"
#include "robots/TestServer.h"

using enum RobotPlayer::Finger;

namespace
{
constexpr int MOST_STEPS_FOR_A_GOAL = 5000;
/// Requests may take half a minute each before they give up.
constexpr float LONGEST_WAIT_SECONDS = 150;
// Also how far back `HasLately` can see.
constexpr std::size_t NUM_DEEDS_TO_TELL = 24;

// The root itself gives an empty path, so a control's path begins with a slash, as in
// "/toolbar/hint".
std::string PathOf(const SceneObject& object)
{
    return object.parent() ? PathOf(*object.parent()) + "/" + object.name : "";
}
}  // namespace

RudeRobot::RudeRobot(unsigned seed, std::string device) : luck(seed), device(std::move(device))
{
    // The program draws from a generator of its own, which needs the seed as well if a run is to
    // be repeated.
    Random::Seed(seed);
}

// Calls `FirstScene` and `IsReady`, which are pure virtual here. So the constructor of the class
// that defines them has to call this, and not the one above.
void RudeRobot::Start()
{
    SwitchOn();
    if (mayKill && OneIn(5))
    {
        Note("kills the program while it starts");
        // Up to 1.98 seconds, without asking whether the program is ready.
        robot->Wait(0.02f * static_cast<float>(Below(100)));
        SwitchOn();
    }
    board->WaitUntil([this] { return IsReady(); }, "the start", 60);
}

/// The time goes on from one phone to the next.
void RudeRobot::SwitchOn()
{
    std::optional<std::chrono::system_clock::time_point> time;
    std::optional<Network> network = Network::Local;
    if (robot)
    {
        // The program will add its skipped days again. If it shows the 13th with 3 days skipped,
        // the 10th is carried over, and it arrives at the 13th once more.
        time = robot->engine.clock().CalendarNow() - std::chrono::days(NumDaysSkipped());
        network = robot->engine.application().simulatedNetwork;
    }
    // The board player was built on the old robot, so it has to go first.
    board.reset();
    robot.emplace(device);
    board.emplace(*robot);
    if (time)
        robot->engine.clock().ShiftCalendar(*time - robot->engine.clock().CalendarNow());
    robot->engine.application().simulatedNetwork = network;
    robot->engine.application().openOutside = [](const std::string&) {};
    // Comes last, so that the first scene already finds the calendar and the network of the phone
    // before.
    robot->Open(FirstScene());
}

void RudeRobot::StepUntil(const std::function<bool()>& isDone)
{
    try
    {
        for (int steps = 0; !isDone(); ++steps)
        {
            // The goal is asked for before each step: one that is already reached costs none, and
            // one reached by the 5000th step still counts.
            if (steps == MOST_STEPS_FOR_A_GOAL)
                throw std::runtime_error("There is no way on");
            Step();
        }
        robot->Look();
    }
    catch (const std::exception& problem)
    {
        // The number counts the steps of the robot's whole life, not only those towards this goal.
        std::string story = FormatText("{0}. That was step {1}, after:", problem.what(), _numSteps);
        for (const std::string& deed : lastDeeds)
            story += "\n  " + deed;
        throw std::runtime_error(story);
    }
}

void RudeRobot::Step()
{
    ++_numSteps;
    if (robot->engine.application().wantsToQuit())
    {
        Note("is sent away");
        robot->engine.Quit();
        Start();
    }
    // Has to come before the list is emptied, or requests would vanish unchecked. In calm
    // surroundings the list is kept.
    Referee::CheckRequests();
    if (!areSurroundingsCalm)
        TestServer::ForgetReceived();
    if (!areSurroundingsCalm && OneIn(20))
        Note(surroundings.Change(robot->engine));
    Act();
    // Whoever always gives up never learns whether a wait ends.
    if (OneIn(Referee::IsLoading(*robot) ? 4 : 40))
        Rest();
    Referee::CheckPrompts(*robot);
    CheckEarnings();
    if (alsoCheck)
        alsoCheck();
}

void RudeRobot::Stare()
{
    const Screen& screen = robot->engine.screen();
    // Only draws, without a `NextFrame`, so the program itself doesn't move on.
    for (int frame = 0; frame < 1500; ++frame)
        robot->engine.renderer()->Draw(robot->world, {screen.width(), screen.height()});
}

void RudeRobot::Rest()
{
    Note("rests");
    // A screen without a usable control doesn't count as an end of the wait, even if nothing loads
    // or moves.
    const auto isThere = [this]
    { return !Referee::IsLoading(*robot) && !KVNUIManager::instance()->IsViewAnimating() && !FindControls().empty(); };
    board->WaitUntil(isThere, "something to do", LONGEST_WAIT_SECONDS);
}

void RudeRobot::Interrupt(RobotPlayer::Finger finger)
{
    // The last two of the ten numbers tap a control. A kill needs a second draw, so it comes about
    // once in forty interruptions.
    switch (Below(10))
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
        // Virtual, so a derived class's comparison of before and after runs here too.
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
    case 7:
        if (areSurroundingsCalm || !OneIn(4))
            return;
        // The time passes while the program is paused, so it learns of the change only when it
        // comes back.
        robot->engine.SetPaused(true);
        Note(surroundings.LetTimePass(robot->engine));
        robot->engine.SetPaused(false);
        return robot->NextFrame();
    default:
        return TapAControl(finger);
    }
}

// A control counts only if a touch at its place would reach it. What is found there must belong to
// this very control, so a button covered by a box is left out, and so is one that isn't usable.
std::vector<const SceneObject*> RudeRobot::FindControls() const
{
    std::vector<const SceneObject*> controls;
    for (const Selectable* control : robot->world.root().GetComponentsInChildren<Selectable>())
        if (const Graphic* touched = EventSystem::current()->FindGraphic(robot->PlaceOf(control->object()));
            touched && touched->GetComponentInParents<Selectable>() == control && control->IsUsable())
            controls.push_back(&control->object());
    return controls;
}

void RudeRobot::TapAControl(RobotPlayer::Finger finger)
{
    if (Keyboard::instance().isWanted() && OneIn(3))
        return TypeWhatIsAsked();
    const std::vector<const SceneObject*> controls = FindControls();
    if (controls.empty())
        return;

    // A path that was never tapped is entered with 0, so new controls come first.
    const auto byNumTaps = [this](const SceneObject* control) { return numTapsOf[PathOf(*control)]; };
    // Half of the choices are plain luck. The others take the least tapped: of 3, 0 and 1 taps it
    // is the second control.
    const SceneObject& chosen = OneIn(2) ? *controls[Below(static_cast<int>(controls.size()))]
                                         : **std::ranges::min_element(controls, {}, byNumTaps);
    ++numTapsOf[PathOf(chosen)];
    // Path and place are taken before the first tap, which may remove the control. A second tap
    // then lands on whatever has come in its place.
    const Vector2 place = robot->PlaceOf(chosen);
    const int numTaps = OneIn(5) ? 2 : 1;
    Note((numTaps == 1 ? "taps " : "taps twice ") + PathOf(chosen));
    for (int tap = 0; tap < numTaps; ++tap)
        Tap(place, finger);
}

/// Before a deletion the player must copy a phrase.
void RudeRobot::TypeWhatIsAsked()
{
    const SceneObject* phrase = robot->Find("codeAbove");
    // Any other field that wants the keyboard gets a fixed word.
    const std::string text = phrase ? phrase->Need<Label>().text() : "Cat";
    Note("types " + text);
    robot->Type(text);
}

void RudeRobot::Tap(Vector2 point, RobotPlayer::Finger finger)
{
    robot->Press(point, finger);
    robot->Lift(finger);
}

void RudeRobot::DragAnywhere()
{
    const Vector2 from = AnyPoint();
    if (OneIn(3))
    {
        Note("turns the mouse wheel");
        // From -4 to 4 notches; 0 is possible too.
        robot->engine.input().TurnWheel({from, Vector2(0, Below(9) - 4)});
        return robot->NextFrame();
    }
    Note("drags anywhere");
    robot->Drag(from, AnyPoint(), 0.1f);
}

void RudeRobot::Kill()
{
    ++_numKills;
    const bool isWarned = OneIn(3);
    // Brings the earnings up to this very moment, so that the check after the start also covers
    // what was won since the last step.
    CheckEarnings();
    Note(isWarned ? "closes the program" : "kills the program");
    // Only a warned program gets the chance to do something at its end.
    if (isWarned)
        robot->engine.Quit();
    if (!areSurroundingsCalm && OneIn(2))
        Note(surroundings.LetTimePass(robot->engine));
    Start();
    CheckEarnings();
}

void RudeRobot::BeginAnew()
{
    Note("begins anew");
    // The new player starts with nothing, which would otherwise look like a loss. For the same
    // reason this doesn't go through `Kill`, which compares before and after.
    earnings.clear();
    robot->engine.Quit();
    Start();
}

/// Only a reset, which asks first, takes anything away. Its yes may be a stray tap.
void RudeRobot::CheckEarnings()
{
    Referee::Earnings now = Referee::CountEarnings();
    // Taps are noted with the path of their control, so a tap in a message box or on a reset
    // excuses a loss until newer deeds have pushed it out of the list.
    if (!HasLately("messageBox") && !HasLately("/reset"))
        Referee::CheckEarnings(earnings, now);
    // Taken over even after an excused loss, so that the smaller numbers are the measure from now
    // on.
    earnings = std::move(now);
}

Vector2 RudeRobot::AnyPoint()
{
    const int x = Below(robot->engine.screen().width());
    return {x, Below(robot->engine.screen().height())};
}

void RudeRobot::Note(std::string deed)
{
    lastDeeds.push_back(std::move(deed));
    // The oldest deed goes first, so the story is told in the order in which things happened.
    if (lastDeeds.size() > NUM_DEEDS_TO_TELL)
        lastDeeds.pop_front();
}

bool RudeRobot::HasLately(std::string_view deed) const
{
    return std::ranges::any_of(lastDeeds, [&](const std::string& done) { return done.find(deed) != done.npos; });
}
