#pragma once

#include <deque>
#include <optional>
#include <random>

#include "robots/BoardPlayer.h"

/// Plays the whole game through its screens, from the first start on, and misbehaves: a second finger, a turn of the
/// device, the back key, a pause or a kill at any moment, and taps on everything. The `Referee` checks every step.
///
/// The same seed plays the same game.
class RudePlayer
{
public:
    RudePlayer(unsigned seed, std::string device);

    /// Throws, and tells what it did last, when something disagrees or when it gets nowhere.
    void WinBoards(int count);
    /// For as many frames as it takes until the pictures that nobody sees have given back their memory.
    void Stare();

    /// A kill also forgets whatever memory the game has lost.
    bool mayKill = true;
    int numSteps() const { return _numSteps; }
    int numKills() const { return _numKills; }

private:
    void Start();
    void Step();
    void Play();
    void CheckToolbar();
    void MisbehaveOnTheBoard();
    void GetPastScreen();
    void Interrupt(RobotPlayer::Finger finger);
    void TapAControl(RobotPlayer::Finger finger);
    void Tap(Vector2 point, RobotPlayer::Finger finger);
    void Kill();
    void Settle();

    int Below(int limit) { return static_cast<int>(luck() % static_cast<unsigned>(limit)); }
    bool OneIn(int times) { return Below(times) == 0; }
    Vector2 AnyPoint();
    Vector2Int AnyCell();
    void Note(std::string deed);

    std::mt19937 luck;
    std::string device;
    std::optional<RobotPlayer> robot;
    std::optional<BoardPlayer> board;

    std::deque<std::string> lastDeeds;
    int numWins = 0, _numSteps = 0, _numKills = 0;
};
