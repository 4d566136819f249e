#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/system/Application.h"
#include "engine/system/Screen.h"

class RecordSink;

/// What the one who starts the program may decide: the device it plays, and everything that a phone would tell the game
/// from outside.
struct CommandLine
{
    Screen::Facts device;
    ScreenOrientation held = ScreenOrientation::Portrait;
    std::optional<Network> network;
    /// The link by which the system opens the game, where that isn't told by the launch activity.
    std::string deepLink;
    /// More of them, each so many seconds after the start.
    std::vector<std::pair<int, std::string>> laterDeepLinks;
    /// Of a stand-in server that runs elsewhere; usually empty.
    std::string serverAddress;
    /// The record is complete once this has gone.
    std::shared_ptr<RecordSink> record;
    /// Whether the one who starts it has chosen where the player's progress lies.
    bool namesData = false;
    bool wantsPictures = false;
    bool wantsComponents = false;
    bool wantsHelp = false;
    bool wantsVersion = false;

    /// Also sets up the phone, the settings and the data folder. Throws with a sentence for the player when it does not
    /// understand.
    static CommandLine Read(const std::vector<std::string>& arguments);
    static std::string Help();
};
