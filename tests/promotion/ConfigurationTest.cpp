/*
 * Checks how the promotion configuration is requested, cached, parsed and wiped. The tests change
 * the configuration or make the server answer badly, then launch the game or bring it back after a
 * pause, and look at the requests received, the files in the cache and the promotions on show. An
 * absence of 13 hours is used throughout, because a running game then asks the server again. The
 * fuzz test at the end feeds damaged texts straight to the parser.
 */
#include "ConsoleWatch.h"
#include "Fuzz.h"
#include "Matchers.h"
#include "PromotionPlayer.h"
#include "core/app/KVNAppManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNDictionaryStorage.h"

using namespace std::chrono_literals;

namespace
{
using Promotions = PromotionPlayer;

std::string LastQuery()
{
    // The requests are in the order of arrival, so the last one is the newest.
    const std::vector<TestServer::Request> requests = TestServer::Received("/xpromo");
    return requests.empty() ? "(none)" : requests.back().query;
}
}  // namespace

TEST_F(Promotions, AreDownloadedOnceAndServeOfflineToo)
{
    Launch();
    ASSERT_EQ(TestServer::Count("/xpromo"), 1);
    // The first request has no validationId to send yet, and no square bracket may be left in the
    // query.
    EXPECT_THAT(
        LastQuery(), AllOf(StartsWith("validationId=&v=1.2.0&"), HasSubstr("&tray=128x128"), Not(HasSubstr("["))));
    const int numPictures = TestServer::Count("/img");

    Launch();
    // The server has nothing new this time, and the pictures must come from the cache.
    EXPECT_EQ(TestServer::Received("/xpromo").back().status, 204);
    EXPECT_EQ(TestServer::Count("/img"), numPictures);

    // From here on the server is out of reach, so the six games can only come from the files.
    TestServer::Drop("/");
    Launch();
    OpenMoreGames();
    EXPECT_THAT(GamesOnShow(), SizeIs(6));
}

TEST_F(Promotions, AreAskedForAgainOnlyAfterAWhile)
{
    TestServer::Refuse("/xpromo", 500);
    Launch();
    TestServer::Behave();
    // After the failed request 5 minutes are too short, and 6 more bring the second one. That one
    // succeeds, so 11 hours bring nothing and another 2 bring the third.
    const std::pair<std::chrono::minutes, int> requestsAfter[] = {{5min, 1}, {6min, 2}, {11h, 2}, {2h, 3}};
    for (const auto& [away, count] : requestsAfter)
    {
        ComeBackAfter(away);
        EXPECT_EQ(TestServer::Count("/xpromo"), count) << away.count();
    }
}

TEST_F(Promotions, OutlastABadAnswer)
{
    Launch();
    const auto good = Files::Read(folder() / "xpromoconfig.json");
    // Broken or empty texts, JSON of the wrong kind, other status codes and an object of more than
    // 2 MiB must all leave the last good file as it is.
    const std::pair<std::string, int> answers[] = {{"", 200}, {"null", 200}, {"{\"getx\": [", 200}, {"[]", 200},
        {"{}", 304}, {"{}", 500}, {"{\"x\": \"" + std::string(2 << 20, 'x') + "\"}", 200}};
    for (const auto& [body, status] : answers)
    {
        // Shortened, since one of the bodies is huge.
        SCOPED_TRACE(body.substr(0, 20));
        TestServer::Answer("/xpromo", body, status);
        ComeBackAfter(13h);
        EXPECT_EQ(Files::Read(folder() / "xpromoconfig.json"), good);
        EXPECT_TRUE(promos().IsCrossPromoAdReady("spot6"));
    }
}

TEST_F(Promotions, TrustTheirCacheFileOnlyAsItWasWritten)
{
    Launch();
    // The new id reaches the file while the game is running, but the game is killed before it can
    // save.
    config["validationId"] = "written after the last save";
    Serve();
    ComeBackAfter(13h);
    board.reset();
    robot.emplace("small-phone");  // killed
    board.emplace(*robot);
    board->OpenGame();
    robot->Wait(1);
    // The id is known again after the kill, so the cache file must be usable without anything from
    // the game's own save.
    EXPECT_THAT(LastQuery(), StartsWith("validationId=written%20after%20the%20last%20save&"));

    // Replaces the file without renewing the checksum beside it, so the game has to start as if it
    // had no cache.
    Files::Write(folder() / "xpromoconfig.json", R"({"validationId": "forged"})");
    Launch();
    EXPECT_THAT(LastQuery(), StartsWith("validationId=&"));
    EXPECT_FALSE(promos().IsCpxBurstEnabled());
}

TEST_F(Promotions, AreWipedAtTheStartAfterTheirEndpointWasRemoved)
{
    Launch();
    phone.ads.parameters["CpxEndpointUrl"] = std::string();
    // The files outlast the first run without an endpoint and are wiped at the start of the next.
    // No request goes out in either.
    Launch();
    EXPECT_THAT(CachedFiles(), Not(IsEmpty()));
    Launch();
    EXPECT_THAT(CachedFiles(), IsEmpty());
    EXPECT_EQ(TestServer::Count("/xpromo"), 1);

    Choose("toolbar/games");
    // With no games to show, the button answers with a message.
    EXPECT_TRUE(robot->Sees("messageBox"));
}

TEST_F(Promotions, RespectWhatThePlayerHasForbidden)
{
    struct Case
    {
        const char* story;
        bool isOptedOut, isTrackingLimited;
        const char* query;
        int othersHear;
    };
    // Opting out counts as limited tracking even if the phone doesn't limit it, and it also
    // silences the trackers of others. The phone's own limit hides just the id.
    const Case cases[] = {
        {"allows everything", false, false, "deviceId=my-ad-id&lat=False", 1},
        {"limits tracking", false, true, "deviceId=0000-0000-0000-0000&lat=True", 1},
        {"has opted out", true, false, "deviceId=0000-0000-0000-0000&lat=True", 0},
    };
    phone.country = "US";
    phone.advertisingId = "my-ad-id";
    config["tray"]["zqxTrayOpenTracker"] = "https://others.example/count";
    TestServer::Answer("/count", "");
    Serve();
    Launch();
    for (const auto& [story, isOptedOut, isTrackingLimited, query, othersHear] : cases)
    {
        SCOPED_TRACE(story);
        auto& rights = KVNUserDataRightsFlagHandler::instance();
        isOptedOut ? rights.CCPA_UserOptOut() : rights.CCPA_UserOptIn();
        phone.isAdTrackingLimited = isTrackingLimited;
        // Causes a new request, which has to carry the present choice and not that of the round
        // before.
        ComeBackAfter(13h);
        EXPECT_THAT(LastQuery(), HasSubstr(query));

        const int before = TestServer::Count("/count");
        promos().TrayOpenImpression();
        robot->Wait(0.1f);
        EXPECT_EQ(TestServer::Count("/count") - before, othersHear);
    }
    // The token is meant for the promotion server and must not go to other hosts.
    for (const TestServer::Request& request : TestServer::Received("/count"))
        EXPECT_EQ(request.HeaderValue("ApplicationToken"), "");
}

TEST_F(Promotions, LeaveNoFileAndFallSilentWhenThePlayersDataIsDeleted)
{
    Launch();
    // The new address makes the game download a picture, and the delay keeps that download under
    // way while the data is deleted.
    TestServer::Delay("/img", 1);
    config["tray"]["promotions"][0]["imageUrl"] = "https://promo.zentrova.example/img/kelp.png?new";
    Serve();
    ComeBackAfter(13h);
    EXPECT_TRUE(KVNAppManager::instance()->DeleteLocalData(/*allowSavingAfter*/ false));
    const int numRequests = TestServer::Count();

    // Longer than the delay, so the late picture arrives and must not be written. Neither the
    // return nor the impression may send anything more.
    robot->Wait(2);
    ComeBackAfter(13h);
    promos().TrayOpenImpression();
    robot->Wait(0.1f);
    EXPECT_THAT(CachedFiles(), IsEmpty());
    EXPECT_EQ(TestServer::Count(), numRequests);
    EXPECT_FALSE(promos().IsCrossPromoAdReady("spot1"));
}

TEST_F(Promotions, DropWhatIsHostileAndShowTheRest)
{
    std::string huge = Assets::Read("server/promotions/pictures/kelp.png");
    // In a PNG the width and height follow each other from byte 16 on, four bytes each. The
    // download stays small while the picture it announces is huge.
    huge.replace(16, 8, std::string("\0\0\x75\x30\0\0\x75\x30", 8));  // 30,000 pixels a side
    TestServer::Answer("/huge.png", huge);
    TestServer::Answer("/drawing.png", R"(<svg width="9" height="9"/>)");
    TestServer::Answer("/odd", Assets::Read("server/promotions/pictures/kelp.png"));

    // Copied before the list is replaced below, as the bad entries are made from it.
    const nlohmann::json good = config["tray"]["promotions"][0];
    nlohmann::json& spots = config["tray"]["promotions"] = nlohmann::json::array({nullptr});
    // Each case spoils a single field of a good entry, so it must be dropped for that one reason.
    const std::pair<const char*, std::string> changes[] = {{"imageUrl", "https://a.example/huge.png"},
        {"imageUrl", "https://a.example/drawing.png"}, {"imageUrl", "file:///etc/passwd"},
        {"androidStoreUrl", "file:///etc/passwd"}, {"androidStoreUrl", "mailto:a@b.example"},
        {"androidStoreUrl", "https://a.example/ --flag"}, {"iOsStoreId", ""}, {"titleText", std::string(500'000, '<')}};
    for (const auto& [field, value] : changes)
        spots.push_back(good), spots.back()[field] = value;
    // This entry is odd but usable and has to be shown, without the size tag taking effect and
    // without opening a local file.
    spots.push_back(good);
    spots.back().update(
        {{"titleText", "<size=900000>Odd"}, {"imageUrl", "https://a.example/odd/%2e%2e/odd/..%2f..%2fx"},
            {"androidAppUrl", "file:///bin/sh"}, {"zqxClickTracker", "file:///etc/passwd"}});
    phone.installedApps = {"com.zentrova.acorn"};
    config["resultscreen"]["resetIndexId"] = std::string(500'000, 'x');
    Serve();
    Launch();

    KVNDictionaryStorage save;
    promos().SaveMyData(save);
    EXPECT_EQ(save.GetString("LastUsedResultsID", ""), "") << "half a megabyte with every move";
    OpenMoreGames();
    robot->Look();
    EXPECT_THAT(GamesOnShow(), ElementsAre(EndsWith("Odd")));
    Choose("spot1");
    EXPECT_THAT(opened, Each(Not(StartsWith("file"))));
    // File names consist of 32 hexadecimal digits, whatever the address looks like, so the dots
    // and slashes in it can't lead out of the folder.
    EXPECT_THAT(CachedFiles(), Each(MatchesRegex("[0-9a-f]{32}|xpromoconfig.json(.md5)?")));
}

TEST_F(Promotions, ReadOnlyAsManyEntriesAsTheyKeep)
{
    nlohmann::json entries(100, nlohmann::json::object());
    // A number where a text belongs would be reported if this entry were read. As the last of 100
    // it lies beyond the limit, so nothing may be logged.
    entries.back()["titleText"] = 5;
    const nlohmann::json answer{{"getx", entries}, {"tray", {{"promotions", entries}}}};
    const auto read = CrossPromoJsonConfigObject::Parse(answer.dump());
    ASSERT_TRUE(read && read->tray);
    EXPECT_EQ(read->getx.size(), CrossPromoJsonConfigObject::MAX_ENTRIES_IN_A_LIST);
    EXPECT_FALSE(ConsoleWatch::HasSeen("titleText")) << "half a million of them would stop the game";
}

TEST_F(Promotions, TakeTurnsUnderTheResultsWhenThereIsNoTray)
{
    phone.installedApps = {"com.zentrova.ember"};
    Launch();
    promos().resultsScreenTrayEnabled = false;
    ComeBackAfter(13h);
    Texts shown;
    for (int turn = 0; turn < 6; ++turn)
    {
        // Text, impression and reload come in this order, because the reload moves the spot on to
        // the next game.
        shown.push_back(promos().GetCrossPromoButtonText("results-spot1"));
        promos().CrossPromoSpotImpression("results-spot1");
        promos().ReloadCrossPromoAd("results-spot1");
    }
    // The installed game is left out, so five remain and the sixth turn begins again with the
    // first.
    EXPECT_EQ(shown, (Texts{"Otter Slide", "Acorn Tumble", "Heron Pond", "Kelp Knots", "Clover Patch", "Otter Slide"}));
}

TEST(Fuzz, PromotionConfiguration)
{
    const RobotPlayer robot;
    nlohmann::json sample = PromotionPlayer::ShippedConfig();
    // In UTC this is already the year 10000, just past what four digits can hold.
    sample["getx"][1]["endDate"] = "9999-12-31T23:59:59-01:00";
    // Puts null beside a real entry, and in place of a list in the next line, so the damage also
    // starts from such shapes.
    sample["tray"]["promotions"] = {nullptr, sample["tray"]["promotions"][0]};
    sample["resultscreen"]["promotions"] = nullptr;
    // Whatever the damage, an entry that counts as valid may lead only to the store or to an https
    // address. Others are dropped and never opened.
    const auto checkAddress = [](const CrossPromoData& promo)
    {
        if (!promo.androidStoreUrl.starts_with("market://") && !promo.androidStoreUrl.starts_with("https://"))
            throw std::logic_error("It would open " + promo.androidStoreUrl);
    };
    ReadDamagedTexts({sample.dump()},
        [&](std::string_view text)
        {
            // A text that can't be parsed is a fine outcome and leaves nothing to check.
            const auto config = CrossPromoJsonConfigObject::Parse(text);
            if (!config)
                return;
            for (const auto& json : config->getx)
                if (const VYKCrossPromoGetXData burst(json, nullptr); burst.isValid())
                    checkAddress(burst);
            if (config->tray && config->tray->promotions)
                for (const auto& json : *config->tray->promotions)
                    if (const VYKCrossPromoSpotData spot(json, nullptr); spot.isValid())
                        checkAddress(spot);
        });
}
