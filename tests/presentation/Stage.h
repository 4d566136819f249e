/*
 * Provides the stage on which the tests of screens run: an engine on a hand-driven clock, one
 * canvas and the managers that move views. A test puts objects on the canvas, calls the manager
 * and uses Wait to run the managers' updates frame by frame. Wait doesn't run the engine's own
 * frames; a test that needs one calls RunFrame itself.
 */
#pragma once

#include <fstream>

#include <gtest/gtest.h>

#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNBackgroundDimmerShared.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTweenManager.h"

// Opens up the fields that the stage fills in or the tests read. The message boxes do nothing and
// drop their callbacks, so a flow that waits for an answer to one would not go on.
struct TestUIManager : KVNUIManager
{
    using KVNUIManager::sharedBackgroundDimmer;
    using KVNUIManager::sharedSafeAreaDimmer;
    using KVNUIManager::uiRootCanvas;

    void ShowMessageBox(const KVNMessageBoxConfig&) override {}
    void ShowInternetConnectionRequired(Callback) override {}
    void ShowAdNotAvailableMessage(Callback) override {}
    void ShowNoSkippingAdMessage(Callback) override {}
};

/// A phone, held upright, with an empty canvas and the managers that screens need. Nothing is drawn.
struct Stage : testing::Test
{
    // The order of these members matters, since each is built from those above it: the root needs
    // the engine, the managers and the canvas need the root, and the dimmer needs the canvas.
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& root = engine.world().root();
    KVNTimerManager& timers = root.AddComponent<KVNTimerManager>();
    KVNAppScreenManager& screen = root.AddComponent<KVNAppScreenManager>();
    KVNTweenManager& tweens = root.AddComponent<KVNTweenManager>();
    TestUIManager& ui = root.AddComponent<TestUIManager>();
    SceneObject& canvas = MakeRect(root, "canvas");
    KVNBackgroundDimmerShared& dimmer = MakeDimmer();

    explicit Stage(const Screen::Facts& device = {})
    {
        engine.screen().BecomeDevice(device);
        // The manager must have its canvas and dimmer before its first update. The one frame at
        // the end lets it take in the device before the test begins.
        ui.uiRootCanvas = canvas.AddComponent<Canvas>();
        ui.sharedBackgroundDimmer = dimmer;
        screen.DoFirstUpdate();
        ui.DoFirstUpdate();
        Wait(0.02f);
    }

    static SceneObject& MakeRect(SceneObject& parent, std::string name)
    {
        SceneObject& object = parent.AddChild(std::move(name));
        object.AddComponent<UIRect>();
        return object;
    }

    /// Writes a template, whose path is the answer.
    static std::string Write(const std::string& name, const std::string& content)
    {
        const std::filesystem::path path = DataFolder::Path() / name;
        // The stream is a temporary, so the file is closed at the end of this statement and can be
        // read at once. A file of the same name is replaced.
        std::ofstream(path) << content;
        return path;
    }
    SceneObject& Make(const std::string& content)
    {
        return Template::Read(Write("made.xml", content))->Instantiate(canvas);
    }

    void Wait(float seconds)
    {
        // The small margin absorbs rounding, so 0.06 gives three frames and not four. Other times
        // are rounded up to whole frames: 0.05 also gives three.
        for (constexpr float FRAME = 0.02f; seconds > 0.001f; seconds -= FRAME)
            for (KVNIManager* manager : std::initializer_list<KVNIManager*>{&timers, &screen, &tweens, &ui})
                manager->DoUpdate({FRAME, FRAME});
    }

    /// The names of what is seen on the canvas, from behind to the front; the dimmer only while it darkens something.
    std::string Seen()
    {
        std::string seen;
        for (const auto& child : canvas.children())
            if (child->isActive() && (child.get() != &dimmer.object() || dimmer.isVisible()) &&
                child->name != "finger catcher")
                seen += child->name + " ";
        return seen;
    }

private:
    KVNBackgroundDimmerShared& MakeDimmer()
    {
        SceneObject& object = MakeRect(canvas, "dimmer");
        object.AddComponent<Image>();
        return object.AddComponent<KVNBackgroundDimmerShared>();
    }
};
