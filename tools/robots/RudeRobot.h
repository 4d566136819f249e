#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <random>

#include "robots/BoardPlayer.h"
#include "robots/Referee.h"
#include "robots/Surroundings.h"

/// Misuses a program through its screens: a second finger, a turn of the device, the back key, a pause or a kill at any
/// moment, and taps on everything. Meanwhile its surroundings change.
///
/// The same seed does the same.
class RudeRobot
{
public:
    RudeRobot(unsigned seed, std::string device);
    virtual ~RudeRobot() = default;

    /// A kill also forgets whatever memory the program has lost.
    bool mayKill = true;
    bool areSurroundingsCalm = false;
    /// Called after every step; may throw.
    std::function<void()> alsoCheck;

    /// For as many frames as it takes until the pictures that nobody sees have given back their memory.
    void Stare();
    int numSteps() const { return _numSteps; }
    int numKills() const { return _numKills; }

protected:
    virtual std::string FirstScene() const = 0;
    /// Asked in each frame of a start. May answer questions that come before the game.
    virtual bool IsReady() = 0;
    /// Days that the program itself adds to the calendar, and will add again at its next start.
    virtual int NumDaysSkipped() const { return 0; }
    /// One deed of the program's own, with its checks.
    virtual void Act() = 0;

    void Start();
    /// Throws, and tells what it did last, when something is wrong or when it gets nowhere.
    void StepUntil(const std::function<bool()>& isDone);

    void Interrupt(RobotPlayer::Finger finger);
    void TapAControl(RobotPlayer::Finger finger);
    void Tap(Vector2 point, RobotPlayer::Finger finger);
    /// Scrolls whatever is there.
    void DragAnywhere();
    /// Waits, with no finger on the screen, until the program waits for nothing itself.
    void Rest();
    virtual void Kill();
    /// As after a deletion of the player's data.
    void BeginAnew();

    int Below(int limit) { return static_cast<int>(luck() % static_cast<unsigned>(limit)); }
    bool OneIn(int times) { return Below(times) == 0; }
    Vector2 AnyPoint();
    void Note(std::string deed);
    bool HasLately(std::string_view deed) const;

    std::optional<RobotPlayer> robot;
    std::optional<BoardPlayer> board;

private:
    void SwitchOn();
    void Step();
    std::vector<const SceneObject*> FindControls() const;
    void TypeWhatIsAsked();
    void CheckEarnings();

    std::mt19937 luck;
    std::string device;
    Surroundings surroundings{luck};
    /// By the paths of the controls. What was tapped least is the most interesting.
    std::map<std::string, int> numTapsOf;
    std::deque<std::string> lastDeeds;
    Referee::Earnings earnings;
    int _numSteps = 0, _numKills = 0;
};
