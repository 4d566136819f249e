#pragma once

#include <functional>
#include <optional>

#include <gtest/gtest.h>

#include "core/time/KVNDateTime.h"
#include "device/RobotPlayer.h"
#include "presentation/screens/KVNUIManager.h"
#include "seasons/SeasonsAssets.h"

/// Plays the toy on a phone, and may start it again: on the same save, at the time at which it was left.
struct SeasonsPlayer : testing::Test
{
    void Start()
    {
        std::optional<KVNDateTime> time;
        if (robot)
        {
            time = KVNDateTime::Now();
            robot->engine.Quit();
        }
        robot.emplace("phone");
        if (time)
            robot->engine.clock().ShiftCalendar(
                std::chrono::duration_cast<std::chrono::seconds>(*time - KVNDateTime::Now()));
        robot->Open("scenes/seasons.xml");
        WaitUntil([&] { return robot->CanTouch("place/nextDay"); }, "the panel");
    }

    /// Fails the test when it waits in vain.
    void WaitUntil(const std::function<bool()>& isThere, const std::string& what, float longestSeconds = 20)
    {
        for (float seconds = 0; !isThere(); seconds += 0.1f)
        {
            if (seconds > longestSeconds)
                throw std::runtime_error("Waited in vain for " + what);
            robot->Wait(0.1f);
        }
    }
    /// When no screen comes or goes any more: a finger would miss what moves.
    void TapWhenPossible(const std::string& name)
    {
        WaitUntil([&] { return robot->CanTouch(name) && !KVNUIManager::instance()->IsViewAnimating(); }, name);
        robot->Tap(name);
    }

    const SeasonsAssets assets;
    std::optional<RobotPlayer> robot;
};
