#pragma once

#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/UIRect.h"
#include "presentation/KVNTimerManager.h"
#include "presentation/KVNTweenManager.h"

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
        static int count = 0;
        const std::string file =
            testing::TempDir() + "widget" + std::to_string(getpid()) + "." + std::to_string(++count) + ".xml";
        std::ofstream(file) << description;
        const TemplatePtr described = Template::Load(file);
        std::filesystem::remove(file);
        return described->Instantiate(page);
    }
    void Wait(float seconds)
    {
        constexpr float FRAME = 0.125f;
        for (float time = 0; time < seconds; time += FRAME)
        {
            timers.DoUpdate({FRAME, FRAME});
            tweens.DoUpdate({FRAME, FRAME});
        }
    }
};
