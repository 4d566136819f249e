/*
 * Provides the base for tests of the service managers: it runs the game's main scene on a
 * simulated phone and records what the game tells the phone's libraries and which addresses it
 * opens. The phone and the records outlive each restart, while the engine is built anew.
 */
#pragma once

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/values/KVNTextFormat.h"
#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "program/RobotPlayer.h"

/// Keeps what the phone's libraries are told.
struct LibraryCalls : RecordSink
{
    bool Take(ServiceCall call) override
    {
        // A call without a name keeps the space after it, as in "clearAllNotifications ", and
        // expected texts need it too.
        std::string line = std::string(call.call) + " " + call.name;
        for (const auto& [key, value] : call.values.entries)
            line += " " + key + "=" + std::visit([](const auto& known) { return KVNTextArgument(known).text; }, value);
        std::lock_guard lock(mutex);
        lines[std::string(call.service)].push_back(line);
        return true;
    }

    /// Since it was last asked: "call name key=value key=value".
    std::vector<std::string> TakeFrom(const std::string& service)
    {
        std::lock_guard lock(mutex);
        // A service that was never called gives an empty list.
        return std::exchange(lines[service], {});
    }

    std::mutex mutex;
    std::map<std::string, std::vector<std::string>> lines;
};

/// Starts the managers without a game, as often as wanted on the same phone.
struct ServicesPlayer : testing::Test
{
    ServicesPlayer() { phone.recordSink = calls; }

    /// So much later than the first time.
    void Start(std::chrono::seconds later = {})
    {
        // The old engine quits before its successor replaces it, so both never run on the phone
        // together.
        if (robot)
            robot->engine.Quit();
        robot.emplace("small-phone");
        // Each new clock begins at the same moment, so times don't add up: Start(2h) after
        // Start(1h) is two hours after the first start, not three.
        robot->engine.clock().Sleep(static_cast<double>(later.count()));
        robot->engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
        KVNUserDataRightsFlagHandler::instance().currentUserDataRightsDesignation =
            KVNUserDataRightsFlagHandler::UserDataRightsDesignation::CCPA;
        KVNUserDataRightsFlagHandler::instance().UserConsentApproved();
        robot->Open("scenes/main.xml");
        robot->Wait(0.1f);
    }

    Phone& phone = Phone::instance();
    std::shared_ptr<LibraryCalls> calls = std::make_shared<LibraryCalls>();
    std::vector<std::string> opened;
    // Declared last and so destroyed first, while the list that its openOutside writes to still
    // exists.
    std::optional<RobotPlayer> robot;
};
