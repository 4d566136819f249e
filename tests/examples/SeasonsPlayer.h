#pragma once

#include <functional>
#include <optional>

#include <gtest/gtest.h>

#include "core/app/KVNAppManager.h"
#include "core/time/KVNDateTime.h"
#include "engine/controls/Selectable.h"
#include "presentation/screens/KVNUIManager.h"
#include "program/RobotPlayer.h"
#include "seasons/SeasonsAssets.h"
#include "seasons/SeasonsGame.h"

/// Plays the toy on a phone, and may start it again on the same save: at the time at which it was left, or later.
struct SeasonsPlayer : testing::Test
{
    void Start(std::chrono::days later = {})
    {
        std::optional<KVNDateTime> time;
        if (robot)
        {
            time = KVNDateTime::Now() - std::chrono::days(SeasonsGame::instance()->numDaysSkipped());
            robot->engine.Quit();
        }
        robot.emplace("phone");
        robot->engine.clock().ShiftCalendar((time ? *time - KVNDateTime::Now() : KVNTicks(0)) + later);
        robot->Open("scenes/seasons.xml");
        WaitUntil([&] { return KVNAppManager::instance()->FirstUpdatePerformed(); }, "the save");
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
    /// Whether a tap would do something: no screen comes or goes, and the control is in use.
    bool CanUse(const std::string& name) const
    {
        if (KVNUIManager::instance()->IsViewAnimating() || !robot->CanTouch(name))
            return false;
        const auto* control = robot->Find(name)->GetComponent<Selectable>();
        return !control || control->isInteractable();
    }
    void TapWhenPossible(const std::string& name)
    {
        WaitUntil([&] { return CanUse(name); }, name);
        robot->Tap(name);
    }

    const SeasonsAssets assets;
    std::optional<RobotPlayer> robot;
};
