#pragma once

#include "core/app/KVNAppManager.h"
#include "robots/RudeRobot.h"
#include "seasons/SeasonsAssets.h"
#include "seasons/SeasonsGame.h"

/// Plays the toy of `examples/seasons` as `RudePlayer` plays the cat game: its goals, events and leagues. For programs
/// that link the toy.
class RudeSeasonsPlayer : public RudeRobot
{
public:
    explicit RudeSeasonsPlayer(unsigned seed, std::string device = "phone") : RudeRobot(seed, std::move(device))
    {
        Start();
    }

    void WinGames(int count)
    {
        for (const int goal = numWins + count; numWins < goal;)
            StepUntil([this, before = numWins] { return numWins > before; });
    }

private:
    std::string FirstScene() const override { return "scenes/seasons.xml"; }
    bool IsReady() override { return KVNAppManager::instance()->FirstUpdatePerformed(); }
    int NumDaysSkipped() const override { return SeasonsGame::instance()->numDaysSkipped(); }

    void Act() override
    {
        robot->Wait(0.05f * static_cast<float>(1 + Below(10)));
        const int winsBefore = SeasonsGame::instance()->numGamesWon();
        // Every fifth level of an event waits for a rewarded video, and there is only a week to get that far.
        const bool isClimbing = SeasonsGame::instance()->currentDeal() == SeasonsGame::Deal::WeeklyEvent;
        if (OneIn(5))
            Interrupt(RobotPlayer::Finger::First);
        else if (OneIn(isClimbing ? 2 : 4) && robot->CanTouch("game/win"))
        {
            Note("wins");
            robot->Tap("game/win");
        }
        else if (OneIn(2) && robot->CanTouch("eventMap/play"))
        {
            Note("plays the event");
            robot->Tap("eventMap/play");
        }
        else if (OneIn(6))
        {
            Note("presses back");
            robot->PressBack();
        }
        else if (OneIn(8))
            DragAnywhere();
        else
            TapAControl(RobotPlayer::Finger::First);
        numWins += std::max(SeasonsGame::instance()->numGamesWon() - winsBefore, 0);
    }

    const SeasonsAssets assets;
    int numWins = 0;
};
