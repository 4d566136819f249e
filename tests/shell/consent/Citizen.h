#pragma once

#include <optional>

#include <gmock/gmock.h>

#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"
#include "robots/BoardPlayer.h"
#include "shell/menus/MenuPlayer.h"

/// Starts the game as it is shipped, as often as wanted, and answers its questions by hand.
struct Citizen : testing::Test
{
    /// The run before ends as when the window is closed.
    void Start(std::string_view device = "small-phone", ScreenOrientation held = ScreenOrientation::Portrait)
    {
        if (player)
            player->engine.Quit();
        player.emplace(device);
        player->engine.screen().TurnDevice(held);
        player->Open(Settings::Text("firstScene"));
        player->NextFrame();
    }
    bool IsAsked() const { return player->Sees("consent/accept"); }
    void WaitUntil(const std::function<bool()>& isThere, std::string_view what, float longestSeconds = 20)
    {
        BoardPlayer(*player).WaitUntil(isThere, what, longestSeconds);
    }
    void WaitForTheGame()
    {
        WaitUntil([this] { return !player->Sees("loading"); }, "the game");
    }

    static KVNUserDataRightsFlagHandler& flags() { return KVNUserDataRightsFlagHandler::instance(); }
    std::string PrivacyString() { return phone.sharedPreferences["IABUSPrivacy_String"]; }

    Phone& phone = Phone::instance();
    std::optional<MenuPlayer> player;
};
