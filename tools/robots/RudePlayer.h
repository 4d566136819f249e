#pragma once

#include "robots/RudeRobot.h"

/// Plays the whole game through its screens, from the first start on, and misbehaves. The `Referee` checks every step.
class RudePlayer : public RudeRobot
{
public:
    RudePlayer(unsigned seed, std::string device);

    /// Throws, and tells what it did last, when something disagrees or when it gets nowhere.
    void WinBoards(int count);

private:
    std::string FirstScene() const override;
    bool IsReady() override;
    void Act() override;
    void Kill() override;

    void Play();
    void CheckToolbar();
    void MisbehaveOnTheBoard();
    void GetPastScreen();
    void Settle();
    Vector2Int AnyCell();

    int numWins = 0;
};
