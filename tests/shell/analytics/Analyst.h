#pragma once

#include <mutex>

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "robots/BoardPlayer.h"
#include "shell/app/NimbrelAnalyticsManager.h"

using Names = std::vector<std::string>;

/// Keeps what the services are told. One of them can be made to throw, or to refuse.
struct Notebook : RecordSink
{
    bool Take(ServiceCall call) override
    {
        if (call.service == brokenService)
            throw std::runtime_error("out of order");
        if (call.service == refusingService)
            return false;
        std::lock_guard lock(mutex);
        calls.push_back(std::move(call));
        return true;
    }

    std::string brokenService, refusingService;
    std::mutex mutex;
    std::vector<ServiceCall> calls;
};

/// Starts the whole game, as often as wanted, on an American phone, and reads what the services are told.
struct Analyst : testing::Test
{
    Analyst()
    {
        phone.country = "US";
        phone.recordSink = notebook;
    }

    /// Quits, if the game runs. The next start is so much later than the very first.
    void Prepare(std::chrono::seconds later = {})
    {
        if (robot)
            robot->engine.Quit();
        board.reset();
        robot.reset();
        notebook->calls.clear();
        robot.emplace("small-phone");
        robot->engine.clock().Sleep(static_cast<double>(later.count()));
        board.emplace(*robot);
    }
    /// Ends well before the last service starts.
    void Launch(std::chrono::seconds later = {}, const BoardPlayer::SaveChange& firstSave = {})
    {
        Prepare(later);
        if (!std::exchange(isInstalled, true) || firstSave)
            BoardPlayer::WriteSave("first-two", firstSave);
        board->OpenGame();
    }
    void WaitForServices()
    {
        board->WaitUntil([] { return analytics().isInitialized() || analytics().isOff(); }, "analytics", 8);
    }
    void LaunchAndWait(std::chrono::seconds later = {})
    {
        Launch(later);
        WaitForServices();
    }

    static std::string TextOf(const Columns& values, std::string_view name)
    {
        for (const auto& [key, value] : values.entries)
            if (key == name)
                return std::visit([](const auto& known) { return KVNTextArgument(known).text; }, value);
        return "(none)";
    }
    static std::string NameOf(const ServiceCall& call)
    {
        return call.call == "AddEvent" ? TextOf(call.values, "td_session_event") : call.name;
    }
    /// The names of the events that a service got.
    Names Events(std::string_view service) const
    {
        Names names;
        for (const ServiceCall& call : notebook->calls)
            if (call.service == service && call.call.ends_with("Event"))
                names.push_back(NameOf(call));
        return names;
    }
    /// The names that came with a kind of call, or one of its values.
    Names Told(std::string_view kind, std::string_view value = {}) const
    {
        Names texts;
        for (const ServiceCall& call : notebook->calls)
            if (call.call == kind)
                texts.push_back(value.empty() ? call.name : TextOf(call.values, value));
        return texts;
    }
    /// All values of the last event of that name, "a=1 b=2 ".
    std::string Values(std::string_view service, std::string_view event) const
    {
        std::string text = "(not sent)";
        for (const ServiceCall& call : notebook->calls)
            if (call.service == service && NameOf(call) == event)
            {
                text.clear();
                for (const auto& entry : call.values.entries)
                    text += entry.first + "=" + TextOf(call.values, entry.first) + " ";
            }
        return text;
    }

    static NimbrelAnalyticsManager& analytics() { return *NimbrelAnalyticsManager::gameInstance(); }
    static KVNUserDataRightsFlagHandler& rights() { return KVNUserDataRightsFlagHandler::instance(); }

    Phone& phone = Phone::instance();
    std::shared_ptr<Notebook> notebook = std::make_shared<Notebook>();
    std::optional<RobotPlayer> robot;
    std::optional<BoardPlayer> board;
    bool isInstalled = false;
};
