/*
 * Plays through a weekly event and a league promotion with recording switched on, then checks what
 * each analytics service was told, in which order and with which values. PlayAndReadTheRecord has
 * to come first: it fills `told`, from which Names and ValueOf answer.
 */
#include <fstream>

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "SeasonsPlayer.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "engine/files/Files.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "program/CommandLine.h"
#include "robots/BoardPlayer.h"

using Json = nlohmann::ordered_json;
using testing::AnyOf;
using testing::Each;
using testing::Not;
using testing::StartsWith;

namespace
{
/// Has agreed to being counted, and is recorded as a developer would.
struct CountedPlayer : SeasonsPlayer
{
    // Plays first and reads afterwards: the inner block destroys the command line before the file
    // is opened for reading.
    void PlayAndReadTheRecord(const std::function<void()>& play)
    {
        const std::filesystem::path file = DataFolder::Path() / "record.jsonl";
        {
            robot.emplace("phone");
            const CommandLine line = CommandLine::Read({"--record", file});
            BoardPlayer::GiveConsent();
            KVNUserDataRightsFlagHandler::instance().currentUserDataRightsDesignation =
                KVNUserDataRightsFlagHandler::UserDataRightsDesignation::CCPA;
            // The scene is opened last, so that the recorder, the consent and the rights
            // designation are in place before anything in it starts.
            robot->Open("scenes/seasons.xml");
            play();
            // What the game still reports within 15 seconds after the last tap gets into the
            // record too.
            robot->Wait(15);
            robot->engine.SetPaused(true);
        }
        std::ifstream lines(file);
        for (std::string line; std::getline(lines, line);)
        {
            const Json call = Json::parse(line);
            // A call without values counts as well, with an empty object in their place.
            const Json values = call.value("values", Json::object());
            // This case must come first, since "AddEvent" also ends with "Event". Here the event's
            // name lies among the values, while the other calls carry it in a field of their own.
            // Calls with other endings are skipped.
            if (call["call"] == "AddEvent")
                told["TreasureData"].emplace_back(values["td_session_event"], values);
            else if (call["call"].get<std::string>().ends_with("Event"))
                told[call["service"]].emplace_back(call["name"], values);
        }
    }
    std::vector<std::string> Names(const std::string& service) const
    {
        std::vector<std::string> names;
        // at() throws for a service that has heard no event, so a silent service fails the test.
        for (const auto& [name, values] : told.at(service))
            names.push_back(name);
        return names;
    }
    /// Of the first event of that name.
    Json ValueOf(const std::string& service, const std::string& event, const std::string& name) const
    {
        // An event that never came and an event without that value both give a null Json, which
        // equals none of the values expected below.
        for (const auto& [eachName, values] : told.at(service))
            if (eachName == event)
                return values.value(name, Json());
        return {};
    }

    /// What goals, levels and leagues ask on the way gets an answer.
    void WaitFor(const std::string& button)
    {
        const auto answer = [&]
        {
            // At most one button is tapped per look, as a tap may change what can be used next.
            for (const char* way : {"goalsTutorial/close", "goals/doneButton", "levelUp/primary", "leaguesHelp/ok"})
                if (CanUse(way))
                    return robot->Tap(way);
        };
        // The wanted button is checked first, so nothing is answered once it can be used. The
        // comma expression yields false after an answer, which keeps the wait going.
        WaitUntil([&] { return CanUse(button) || (answer(), false); }, button, /*longestSeconds*/ 60);
    }
    void GoOnTo(const std::string& button)
    {
        WaitFor(button);
        robot->Wait(0.5f);
        robot->Tap(button);
    }

    /// What each service has heard, in its order.
    std::map<std::string, std::vector<std::pair<std::string, Json>>> told;
};
}  // namespace

TEST_F(CountedPlayer, IsReportedInEventsAndLeagues)
{
    PlayAndReadTheRecord(
        [&]
        {
            for (int day = 0; day < 3; ++day)  // new players wait for their first event
                GoOnTo("game/nextDay");
            robot->Wait(1);
            EXPECT_TRUE(VYKWeeklyEventsManager::instance()->AttemptToShowStartupPrompt());
            for (const char* button : {"eventPrompt/play", "eventMap/play", "game/win"})
                GoOnTo(button);
            // Waits for the map without playing on: the next tap is to lead home from it.
            WaitFor("eventMap/play");
            for (const char* button :
                {"eventMap/home", "eventButton/event", "eventMap/home", "toolbar/clear", "nextGame/play"})
                GoOnTo(button);
            // The win below adds 10 points, so LeaguesAdvance has to report 1010.
            VYKLeaguesManager::instance()->GetHumanPlayerParticipantData()->SetPoints(1000);
            for (const char* button : {"game/win", "leagueResults/next", "promotion/next"})
                GoOnTo(button);
        });
    std::vector<std::string> expected = {"PopupShown", "PopupClicked", "ObjectiveEventMapShown",
        "ObjectiveEventMapClickPlay", "ObjectiveEventMapShown", "ObjectiveEventProgress", "ObjectiveEventMapClickMenu",
        "ObjectiveEventMapShown", "ObjectiveEventButtonInGameClick", "ObjectiveEventMapClickMenu", "LeaguesHubShow",
        "LeaguesFTUEShow", "LeaguesHubShow", "LeaguesLevelUpShown", "LeaguesLevelUpClick"};
    EXPECT_EQ(Names("Flurry"), expected);
    // Two from the end is just before LeaguesLevelUpShown. TreasureData hears of the advance
    // there, and Flurry doesn't hear of it.
    expected.insert(expected.end() - 2, "LeaguesAdvance");
    EXPECT_EQ(Names("TreasureData"), expected);
    // Each would also accept an empty list, but Names throws in that case, so AppsFlyer must have
    // heard something.
    EXPECT_THAT(Names("AppsFlyer"), Each(Not(AnyOf(StartsWith("ObjectiveEvent"), StartsWith("Leagues")))));

    struct Parameter
    {
        const char *service, *event, *name;
        Json value;
    };
    // Types count too: "False" is expected as text and the points as numbers, so a "1010" in
    // quotes would not pass.
    const Parameter parameters[] = {
        {"Flurry", "PopupClicked", "parameter_popup_name", "ObjectiveEventFirstPrompt"},
        {"Flurry", "PopupClicked", "parameter_popup_option", "PlayNow"},
        {"TreasureData", "PopupClicked", "parameter_popup_option", "PlayNow"},
        {"Flurry", "ObjectiveEventMapClickPlay", "parameter_if_has_rv_icon", "False"},
        {"TreasureData", "ObjectiveEventMapClickPlay", "parameter_objective_event_status", "NONE"},
        {"TreasureData", "ObjectiveEventProgress", "parameter_objective_event_status", "STARTED"},
        {"TreasureData", "ObjectiveEventProgress", "parameter_current_event_type", "objective event"},
        {"TreasureData", "LeaguesFTUEShow", "parameter_competetivepoints", 0},
        {"TreasureData", "LeaguesAdvance", "parameter_competetivepoints", 1010},
    };
    for (const auto& [service, event, name, value] : parameters)
        EXPECT_EQ(ValueOf(service, event, name), value) << service << " " << event << " " << name;
}
