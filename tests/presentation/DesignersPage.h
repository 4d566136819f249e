/*
 * Gives tests an engine whose clock they control and a page on which Add places objects described
 * in XML. Timers and tweens stand still until Wait moves them.
 */
#pragma once

#include <fstream>

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "engine/interface/UIRect.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTweenManager.h"

/// A page of 400 by 100 units, its middle the origin, and what a designer puts there.
struct DesignersPage : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    World& world = engine.world();
    KVNTimerManager& timers = world.root().AddComponent<KVNTimerManager>();
    KVNTweenManager& tweens = world.root().AddComponent<KVNTweenManager>();
    SceneObject& page = world.root().AddChild("page");

    DesignersPage() { page.AddComponent<UIRect>().SetSizeDelta({400, 100}); }

    SceneObject& Add(const std::string& description)
    {
        // Overwritten by each call. The stream is a temporary, closed at the end of its statement,
        // so the text is on the disk before it is read.
        const std::string file = DataFolder::Path() / "widget.xml";
        std::ofstream(file) << description;
        return Template::Read(file)->Instantiate(page);
    }
    void Wait(float seconds)
    {
        // Exact in binary, so the steps add up without error. Other durations are rounded up:
        // Wait(0.1f) is one whole step.
        constexpr float FRAME = 0.125f;
        for (float time = 0; time < seconds; time += FRAME)
        {
            timers.DoUpdate({FRAME, FRAME});
            tweens.DoUpdate({FRAME, FRAME});
        }
    }
};
