/*
 * Tests how daily boards are fetched, checked, cached and read back from the encrypted cache file,
 * against a test server that can lie, refuse or answer late. Most tests install the game on an
 * ordinary board, change the server or the file, and then compare the cached days and the number
 * of requests. Two fuzz tests damage records and whole cache files. Much depends on order: the
 * server's behaviour and the file must be set before the game starts or asks, and the file worker
 * must be finished before the file is touched or looked at.
 */
#include <fstream>

#include <nlohmann/json.hpp>

#include "ConsoleWatch.h"
#include "DailyPlayer.h"
#include "Fuzz.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNCipher.h"
#include "device/Phone.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "puzzle/NimbrelMove.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace
{
/// Two square cats side by side.
constexpr const char* RECORD =
    R"({"version":2,"id":4211,"date":"3/1/2026","boardShape":{"_width":4,"_height":2,"data":[0,0,1,1,0,0,1,1]},)"
    R"("cats":[{"x":0,"y":0,"type":3,"isRedHerring":false},{"x":2,"y":0,"type":3,"isRedHerring":false}],)"
    R"("isHardMode":false})";

struct DailyBoards : DailyPlayer
{
    /// Null when none came.
    NimbrelDailyChallengeManager::BoardPtr Fetch(KVNDateTime day, bool isHardMode = false)
    {
        // The outer optional tells "no answer yet" from "answered with null". The callback writes
        // to this local, so the method mustn't return before the answer has come.
        std::optional<NimbrelDailyChallengeManager::BoardPtr> answer;
        daily().GetDailyChallengeBoardForDayAndDifficulty(day, isHardMode, [&](auto board) { answer = board; });
        HurryUntil([&] { return answer.has_value(); });
        return *answer;
    }
    void UpdateCache()
    {
        daily().UpdateCache();
        robot->Wait(0.1f);
    }
    /// In the order of the slots: "14" for 14 March, "14 hard" for its hard board.
    static std::vector<std::string> Cached()
    {
        std::vector<std::string> days;
        for (const std::string& key : daily().dailyChallengeServerResponseCache().Keys())
        {
            const auto& record = *daily().dailyChallengeServerResponseCache().Find(key);
            // Only the day goes into the text, so the tests keep to a single month.
            days.push_back(std::to_string(record.ParseDate().day()) + (record.isHardMode ? " hard" : ""));
        }
        return days;
    }
    static std::filesystem::path CacheFile() { return DataFolder::Cache() / "NimbrelDailyChallengeCache.txt"; }
    static void WriteCacheFile(std::string_view clearText)
    {
        // Encrypted with the key from the settings, so that the game can read the file like one of
        // its own.
        std::ofstream(CacheFile()) << DESEncryptToBase64(clearText, Settings::Text("saveKey"));
    }
    static std::string CacheText(const std::vector<std::string>& records)
    {
        // The records are strings inside the JSON, so a broken one leaves the list around it
        // readable.
        return nlohmann::json{{"cachedChallengeStrings", records}}.dump();
    }
};
}  // namespace

TEST_F(DailyBoards, AreAskedForWithASignatureAndOnlyOnce)
{
    Install();
    ASSERT_TRUE(Fetch(KVNDateTime(2026, 12, 17, 15h))->IsPlayable());
    EXPECT_EQ(TestServer::Received(BOARDS).back().query,
        "m=12&d=17&y=2026&h=False&v=2&signature=da4483b3c5dabcac70174fba2af6e8a7");

    const int numRequests = TestServer::Count(BOARDS);
    // The first request was for 15:00 and this one is for midnight. The hour mustn't matter to the
    // cache.
    EXPECT_TRUE(Fetch(KVNDateTime(2026, 12, 17)));
    EXPECT_EQ(TestServer::Count(BOARDS), numRequests);

    TestServer::Answer(BOARDS, RECORD);
    const auto board = Fetch(March(1));
    // Compared as text, so the order of the fields and the spacing count too.
    EXPECT_EQ(board->serverResponse.ToJson(), RECORD);
    EXPECT_EQ(daily().ConvertBoardToTabSeparatedValueLine(*board->gameBoard),
        "DC:4211\t"
        R"({"_width":4,"_height":2,"data":[0,0,1,1,0,0,1,1]})"
        "\t"
        R"([{"x":0,"y":0,"type":3,"isRedHerring":false},{"x":2,"y":0,"type":3,"isRedHerring":false}])"
        "\n");
}

TEST_F(DailyBoards, AreNeitherDealtNorCachedWhenTheServerLies)
{
    const auto patched = [](const char* patch)
    {
        // A merge patch changes only the keys it names, also inside boardShape. Null removes a
        // key, and an array is replaced as a whole: {"data": [0, 0]} leaves a width of 4 and a
        // height of 2 with two cells instead of eight.
        nlohmann::json record = nlohmann::json::parse(RECORD);
        record.merge_patch(nlohmann::json::parse(patch));
        return record.dump();
    };
    // An answer and a part of the error it must cause; null where no particular error is expected.
    // The id 4294967297 is 2^32 + 1, which would turn into 1 if it were cut to 32 bits.
    const std::pair<std::string, const char*> cases[] = {
        {"", "Unable to deserialize"},
        {"[]", "Unable to deserialize"},
        {std::string(RECORD).substr(0, 90), "Unable to deserialize"},
        {R"({"boardShape":{"_width":)" + std::string(30'000, '[') + std::string(30'000, ']') + "}}",
            "nested too deeply"},
        {patched(R"({"id": 4294967297})"), "Unable to deserialize"},
        {patched(R"({"boardShape": {"data": [0, 0]}})"), "Unable to deserialize"},
        {patched(R"({"boardShape": {"_width": 2000000000}})"), "Unable to deserialize"},
        {patched(R"({"date": "3/2/2026"})"), "different date (3/2/2026) than requested (3/1/2026)"},
        {patched(R"({"date": "soon"})"), "Error parsing Date String"},
        {patched(R"({"isHardMode": true})"), "different difficulty"},
        {patched(R"({"boardShape": null})"), "missing a component"},
        {patched(R"({"boardShape": {"_width": 0, "data": []}})"), "board is empty"},
        {patched(R"({"cats": []})"), "cats list is empty"},
        {patched(R"({"cats": [{"type": 3}]})"), nullptr},
        {patched(R"({"cats": [{"type": 3}, {"x": 2147483647, "type": 3}]})"), nullptr},
        {patched(R"({"cats": [{"type": 3}, {"x": 2, "type": 3}, {"type": 50, "isRedHerring": true}]})"), nullptr},
    };
    Install();
    daily().ClearDailyChallengeGameCache();
    ConsoleWatch::ExpectError("different date");
    for (const auto& [answer, error] : cases)
    {
        // Shortened because the nested answer has some 60,000 brackets.
        SCOPED_TRACE(answer.substr(0, 300));
        if (error)
            ConsoleWatch::ExpectError(error);
        TestServer::Answer(BOARDS, answer);
        EXPECT_FALSE(Play(March(1)));
        EXPECT_THAT(Cached(), IsEmpty());
    }
    TestServer::Behave();
    EXPECT_TRUE(Play(March(1))) << "once the server is mended";
}

TEST_F(DailyBoards, AreFetchedAheadAndMakeRoom)
{
    // One letter for a day from the 1st on, so the 9th, 12th and 14th are the ones still to be
    // won.
    Install(DailyHistory().Crowns(2026, 2, 28).Month(2026, 3, "JJJJJJJJ.JJ.J."));
    daily().ClearDailyChallengeGameCache();
    for (const int day : {1, 2, 3, 4})
        Fetch(March(day));
    UpdateCache();
    // Four boards and the three open days are seven, but there is room for five: 1 and 2 had to
    // go.
    EXPECT_THAT(Cached(), ElementsAre("12", "14", "3", "4", "9"));

    const int numRequests = TestServer::Count(BOARDS);
    UpdateCache();
    // What is already cached isn't asked for again.
    EXPECT_EQ(TestServer::Count(BOARDS), numRequests);

    NimbrelUserSettings::instance().isHardMode = true;
    UpdateCache();
    // The hard boards are cached beside the normal ones, not in place of the same day. Three come
    // in, so three of the five must leave.
    EXPECT_THAT(Cached(), UnorderedElementsAre("14 hard", "12 hard", "9 hard", "4", "9"));
}

TEST_F(DailyBoards, ComeFromTheFileWhileTheServerHasNone)
{
    Install();
    EXPECT_THAT(Cached(), UnorderedElementsAre("14", "13", "12", "11", "10")) << "fetched at the start";
    robot->engine.Quit();

    // From here on a board can only come from the file: the 10th is in it, the 9th isn't.
    TestServer::Refuse(BOARDS, 503);
    Restart();
    EXPECT_TRUE(Play(March(10)));
    EXPECT_FALSE(Play(March(9)));
}

TEST_F(DailyBoards, AreThrownAwayOnceWhenTheMakerSaysSo)
{
    Install();
    robot->engine.Quit();
    Phone::instance().ads.parameters["DailyChallengeCacheValidation"] = "new";
    // The first start sees the new value and fetches all five boards again. The second sees the
    // same value and keeps them.
    for (const int numRequests : {5, 0})
    {
        const int before = TestServer::Count(BOARDS);
        Restart();
        EXPECT_EQ(TestServer::Count(BOARDS) - before, numRequests);
        robot->engine.Quit();
    }
}

TEST_F(DailyBoards, AreNotPutBackByALateAnswer)
{
    Install();
    KVNAppManager::instance()->SaveApplicationState();
    TestServer::Delay(BOARDS, 1);
    daily().GetDailyChallengeBoardForDayAndDifficulty(March(1), /*isHardMode*/ false, [](auto) {});
    // The request is still on its way here, since the answer takes a second. When it arrives, it
    // must not fill the cache or bring the file back.
    daily().ClearDailyChallengeGameCache();
    robot->Wait(1.5f);
    // Writes to the file happen on a worker, so looking earlier could miss one that is still
    // queued.
    robot->engine.fileWorker().Finish();
    EXPECT_THAT(Cached(), IsEmpty());
    EXPECT_FALSE(std::filesystem::exists(CacheFile()));

    TestServer::Refuse(BOARDS, 404);
    // With the server refusing, a board here could only come from a cache that had kept the late
    // answer.
    EXPECT_FALSE(Fetch(March(1)));
}

TEST_F(DailyBoards, AreTakenFromADamagedFileAsFarAsTheyAreGood)
{
    // Not Install, because the file must be in place before the game is opened.
    SwitchOn();
    TestServer::Refuse(BOARDS, 404);
    ConsoleWatch::AllowErrors();
    // One record that doesn't parse, one with nothing but a date, and a good one. Only the last
    // may survive, and the refusing server can't make up for it.
    WriteCacheFile(CacheText({"{", R"({"date":"3/2/2026"})", RECORD}));
    board->OpenGameOn("first-crown", DailyHistory().Crowns(2026, 2, 28).Crowns(2026, 3, 14));
    EXPECT_THAT(Cached(), ElementsAre("1"));
    EXPECT_TRUE(Play(March(1)));

    SwitchOn();
    std::filesystem::remove(CacheFile());
    // A directory under the file's name makes both reading and writing fail. The board must then
    // come from the server.
    std::filesystem::create_directory(CacheFile());
    TestServer::Behave();
    board->OpenGame();
    EXPECT_TRUE(Play(March(2))) << "a file that can be neither read nor written";
}

TEST_F(DailyBoards, FuzzedRecordsAreRefusedOrCanBeWon)
{
    Install();
    const auto cats = NimbrelCatManager::instance()->catDataDefinitions();
    ReadDamagedTexts({RECORD, Fetch(March(2), /*isHardMode*/ true)->serverResponse.ToJson()},
        [&](std::string_view text)
        {
            const auto record = NimbrelDailyChallengeServerResponse::FromJson(text);
            if (!record)
                return;
            // What was accepted once must be accepted again after saving; value() throws if it
            // isn't.
            if (NimbrelDailyChallengeServerResponse::FromJson(record->ToJson()).value().ToJson() != record->ToJson())
                throw std::logic_error("It doesn't come back from the save as it was");
            const NimbrelDailyChallengeBoard daily(*record, *cats);
            if (!daily.IsPlayable())
                return;
            NimbrelGameModel game(daily.gameBoard, GameType::Daily, cats, daily.isHardMode, daily.challengeDate);
            // The index is advanced in the initializer of the if, so red herrings are counted
            // although they aren't placed. Otherwise the cats after one would be moved under the
            // wrong index.
            for (int index = 0; const Board::BoardSolutionCatPosition& cat : daily.gameBoard->cats)
                if (const auto move = NimbrelMove::OfCat(index++, {cat.xCoord, cat.yCoord}, /*countsAsMove*/ true);
                    !cat.isRedHerring)
                    game.HandleMove(move, /*recordMove*/ true);
            if (!game.IsGameWon())
                throw std::logic_error("Its solution doesn't win");
        });
}

TEST_F(DailyBoards, FuzzedFilesCacheOnlyWhatCanBePlayed)
{
    Install();
    robot->engine.fileWorker().Finish();
    const std::string clearText = CacheText({RECORD, Fetch(March(2))->serverResponse.ToJson()});
    const auto cats = NimbrelCatManager::instance()->catDataDefinitions();
    // Damages the clear text, which is then encrypted and so reaches the JSON reader, and also the
    // encrypted text itself, which tests the decryption.
    ReadDamagedTexts({clearText, DESEncryptToBase64(clearText, Settings::Text("saveKey"))},
        [&](std::string_view text)
        {
            daily().ClearDailyChallengeGameCache();
            // Clearing also removes the file. That must be over before the next one is written, or
            // it could be deleted again.
            robot->engine.fileWorker().Finish();
            // Damaged clear text that has lost its opening brace goes the other way and is written
            // as it is.
            if (text.starts_with('{'))
                WriteCacheFile(text);
            else
                std::ofstream(CacheFile()) << text;
            daily().LoadDailyChallengeCache();
            const NimbrelDailyChallengeServerResponseCache& cache = daily().dailyChallengeServerResponseCache();
            for (const std::string& key : cache.Keys())
                if (!NimbrelDailyChallengeBoard(*cache.Find(key), *cats).IsPlayable())
                    throw std::logic_error("A bad board is cached");
        });
}
