#pragma once

#include <gmock/gmock.h>

#include "engine/text/Label.h"
#include "program/RobotPlayer.h"
#include "shell/ui/NimbrelUIManager.h"

/// A player of menus, who gives every screen the time to come and go.
struct MenuPlayer : RobotPlayer
{
    explicit MenuPlayer(std::string_view device = "phone") : RobotPlayer(device)
    {
        engine.application().openOutside = [this](const std::string& address) { openedAddresses.push_back(address); };
    }

    /// The managers and their screens, without a game.
    void OpenScreens()
    {
        Open("scenes/main.xml");
        Wait(0.1f);
    }
    static NimbrelUIManager& screens() { return *NimbrelUIManager::gameInstance(); }

    void Settle() { Wait(0.6f); }
    void Choose(std::string_view name) { Tap(name), Settle(); }
    void GoBack() { PressBack(), Settle(); }
    void TapBeside() { Tap(Vector2(8, engine.screen().height() / 2)), Settle(); }
    void TurnSideways() { Turn(ScreenOrientation::LandscapeLeft), Settle(); }
    void TurnUpright() { Turn(ScreenOrientation::Portrait), Settle(); }

    std::string Reads(std::string_view name) const
    {
        const SceneObject* found = Find(name);
        return found ? found->Need<Label>().text() : "(not there)";
    }

    /// A callback that writes its name into the diary.
    std::function<void()> Note(std::string what)
    {
        return [this, what] { diary.push_back(what); };
    }
    std::vector<std::string> diary, openedAddresses;
};

struct MenuTest : testing::Test, MenuPlayer
{
    MenuTest() { OpenScreens(); }
};
