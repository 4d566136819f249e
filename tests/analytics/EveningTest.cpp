/*
 * Plays a whole first session while every service call is recorded as a line of JSON, then reads
 * the record back and compares it with what each analytics service should have been told. The play
 * runs completely before the reading starts, so the checks work on finished lists: event names by
 * service, and the full values of each added record. The second test calls the rewarded video
 * handler directly and looks up single parameters in the same way.
 */
#include <fstream>

#include <nlohmann/json.hpp>

#include "Matchers.h"
#include "Player.h"
#include "ads/rewarded/KVNRewardedAdEventParams.h"
#include "analytics/KVNRewardedAdEventHandler.h"
#include "engine/files/Files.h"
#include "program/CommandLine.h"
#include "robots/BoardPlayer.h"

namespace
{
using Json = nlohmann::ordered_json;
using Names = std::vector<std::string>;

/// A new player's first evening, recorded as a developer would. `EVENING_RECORD=file` keeps the record for reading.
struct Evening : Player
{
    // Three games are won: one after the introduction, one after the choice of a style, and one
    // with a hint. The expected event lists follow exactly these steps, so a change here changes
    // them and the record indexes too.
    void Play()
    {
        board.OpenGame();
        Wait(8);
        Choose("howToPlay/close");
        Win();
        board.WaitUntil([&] { return Sees("styleChoice"); }, "the choice");
        Wait(1);  // a hasty tap is no answer
        Tap("styleChoice/cats/button");

        Win();
        Choose("results/next");

        Choose("toolbar/hint");
        Win();
        for (const char* button : {"levelUp/primary", "results/next", "header/gear", "SETTINGS_MENU/Music",
                 "SETTINGS_MENU/done", "toolbar/looks", "collection/done"})
            Choose(button);
        Wait(15);
        engine.SetPaused(true);
    }

    // The first cat makes the first move, and the 4 seconds before the solution give the game a
    // measurable duration.
    void Win()
    {
        board.WaitUntil([&] { return board.CanPlay(); }, "a board");
        board.PlaceCats(1);
        Wait(4);
        board.Solve();
    }

    // Waiting until the button can be touched keeps a tap from getting lost in an animation or
    // under another window.
    void Choose(const std::string& button)
    {
        board.WaitUntil([&] { return CanTouch(button); }, button);
        Tap(button);
    }

    void PlayAndReadTheRecord(const std::function<void()>& play)
    {
        const char* wanted = std::getenv("EVENING_RECORD");
        const std::filesystem::path file = wanted ? wanted : DataFolder::Path() / "evening.jsonl";
        // A file kept from an earlier run would otherwise mix its lines with this evening's.
        std::filesystem::remove(file);
        {
            // The recording lasts as long as this object. The inner scope ends it before the file
            // is read, so that the last lines are there too.
            const CommandLine line = CommandLine::Read({"--country", "AT", "--record", file});
            play();
        }
        std::ifstream lines(file);
        for (std::string line; std::getline(lines, line);)
        {
            const Json call = Json::parse(line);
            // This has to come before the next condition, which takes the name of an added event
            // from the record just stored.
            if (call["call"] == "AddEvent")
                records.push_back(call["values"]);
            if (call["call"].get<std::string>().ends_with("Event"))
                events[call["service"]].push_back(
                    call["call"] == "AddEvent" ? records.back()["td_session_event"] : call["name"]);
            EXPECT_THAT(line, Not(HasSubstr("development"))) << "no key is recorded";
        }
    }

    BoardPlayer board{*this};
    // The values of the AddEvent calls, in order of recording. Their positions match those in the
    // TreasureData list of events.
    std::vector<Json> records;
    std::map<std::string, Names> events;
};
}  // namespace

TEST_F(Evening, IsRecordedWholeAndInOrder)
{
    PlayAndReadTheRecord([this] { Play(); });
    ASSERT_EQ(events["TreasureData"],
        (Names{"Start", "InstalledGameCheck", "newUserInstall", "HowToPlayFirstRunHid", "Game first move", "Game won",
            "CongratsNewDeal", "Game dealt", "Game first move", "Games Won: 1", "Game won", "CP_ResultsTray_Impression",
            "CongratsNewDeal", "Game dealt", "Game first move", "Game won", "SkinApply", "CP_ResultsTray_Impression",
            "CongratsNewDeal", "Game dealt", "SettingsEnter", "ToolbarThemes"}));
    EXPECT_EQ(
        events["Flurry"], (Names{"Start", "Game First Move", "Game won", "Game dealt", "Game First Move", "Game Won 1",
                              "Game won", "CP_ResultsTray_Impression", "Game dealt", "ToolbarHint", "Game First Move",
                              "Game won", "CP_ResultsTray_Impression", "Game dealt", "ToolbarThemes"}));
    EXPECT_EQ(events["AppsFlyer"], (Names{"ZQID_Set", "games_dealt_1", "games_dealt_2", "games_dealt_3"}));
    EXPECT_EQ(events["FirebaseAnalytics"], (Names{"games_dealt_1", "games_dealt_2", "games_dealt_3"}));

    // Counted from 0 in the TreasureData list, 10 is the second "Game won", 15 the third and 16
    // "SkinApply".
    const Json &start = records.front(), &thirdWin = records[15], &last = records.back();
    EXPECT_EQ(start["parameter_Games"], 0);
    EXPECT_EQ(start["setting_block1"], "cat_pip");
    EXPECT_EQ(thirdWin["parameter_hints"], 1);
    EXPECT_EQ(thirdWin["setting_music"], true);
    // The total is the sum of the second and third game alone; the first win isn't counted. For
    // the same reason the last record has 2 total wins after three won games.
    EXPECT_EQ(thirdWin["stat_totalwintime"], records[10]["game_time"].get<int>() + thirdWin["game_time"].get<int>());
    EXPECT_GE(thirdWin["game_time"], 4);
    EXPECT_EQ(records[16]["parameter_skin"], "cat_rusty_pirate");
    // Only these columns are compared, others may be present. Music is off here but was still on
    // at the third win, because the settings were opened after it.
    const Json expected = {{"idfa", "n/a"}, {"device_orientation", "portrait"}, {"device_width", 1080},
        {"setting_righthanded", "True"}, {"setting_music", false}, {"setting_orientation", "Auto"},
        {"setting_piecetype", "Cat"}, {"stat_totalwins", 2}, {"stat_totalwins_hardmode", 0}, {"stat_totalxp", 200},
        {"parameter_progression_currentlevel", 2}, {"parameter_progression_skinsunlocked", 25},
        {"parameter_data_rights", "GDPRConsent"}};
    for (const auto& [column, value] : expected.items())
        EXPECT_EQ(last.value(column, Json()), value) << column;
}

TEST_F(Evening, TellsEachStepOfARewardedVideo)
{
    PlayAndReadTheRecord(
        [this]
        {
            board.OpenGame();
            KVNRewardedAdEventHandler handler;
            const KVNRewardedAdEventParams deals("map", "deals", 3);
            handler.OnAdStarted(&deals);
            handler.OnAdRewarded(&deals);
            // A failure may come without parameters, and its reason must be recorded all the same.
            handler.OnAdFailed("no video", nullptr);
            Wait(15);
            engine.SetPaused(true);
        });
    EXPECT_THAT(events["Flurry"], IsSupersetOf({"RVStarted", "RVRewarded", "RVFailed"}));
    // Takes the first record of that event. A missing event gives a text of its own, so a failure
    // tells it apart from a missing parameter, which is null.
    const auto parameterOf = [this](const std::string& event, const std::string& name)
    {
        const auto record = std::ranges::find_if(
            records, [&](const Json& each) { return each.value("td_session_event", "") == event; });
        return record == records.end() ? Json("no such event") : record->value("parameter_" + name, Json());
    };
    EXPECT_EQ(parameterOf("RVStarted", "Gained_Reward"), 3);
    // The type matters to the comparison: the start records the number 3, the reward the text "3".
    EXPECT_EQ(parameterOf("RVRewarded", "Gained_Reward"), "3");
    EXPECT_EQ(parameterOf("RVRewarded", "rv_watched_current_session"), "1");
    EXPECT_EQ(parameterOf("RVFailed", "Failed_Reason"), "no video");
}
