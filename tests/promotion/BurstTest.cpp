/*
 * Checks when a burst, a promotion in a message box, is offered, which one is chosen and what the
 * player's answer leads to. The tests edit the configuration, publish it with Serve and start the
 * game. A burst is not due in the run that downloads it, so many tests launch twice before they
 * expect one. Due names the burst whose turn it is, and the server's counts show what has been
 * reported as seen, clicked or dismissed.
 */
#include "Matchers.h"
#include "PromotionPlayer.h"
#include "robots/RudePlayer.h"

using namespace std::chrono_literals;

namespace
{
struct Bursts : PromotionPlayer
{
    Bursts() { Serve(); }

    // Asking doesn't use the burst up; it stays due until it is marked as seen.
    static std::string Due()
    {
        const auto burst = promos().GetValidGetXPromoForDate(KVNDateTime::Now());
        return burst ? burst->id : "none";
    }
    // Starts from the first shipped burst, so a test states only what differs. The game learns of
    // the addition at its next download.
    void AddBurst(const std::string& id, const nlohmann::json& changes = nlohmann::json::object())
    {
        nlohmann::json burst = ShippedConfig()["getx"][0];
        burst["getXId"] = id;
        burst.update(changes);
        config["getx"].push_back(burst);
        Serve();
    }
};

// The parameter names the player's answer: a button of the message box, or back for the Back key.
struct BurstAfterAWin : Bursts, testing::WithParamInterface<std::string>
{
};
}  // namespace

TEST_P(BurstAfterAWin, LeadsOnToTheNextBoard)
{
    Launch();
    Launch();
    WinAndWaitForResults();
    Choose("results/next");
    ASSERT_TRUE(robot->Sees("messageBox"));
    // Whatever the answer, the player must get to the next board, since the burst stands between
    // the results and that board.
    GetParam() == "back" ? robot->PressBack() : robot->Tap(GetParam());
    board->WaitUntil([&] { return board->CanPlay(); }, "the next board");

    // Button2 is the one that accepts. The other two answers count as dismissed and must not open
    // anything.
    const bool isAccepted = GetParam() == "button2";
    EXPECT_EQ(Tracked("burst-seen"), Texts{"otter"});
    EXPECT_EQ(Tracked(isAccepted ? "burst-click" : "burst-dismiss"), Texts{"otter"});
    EXPECT_EQ(opened.size(), isAccepted ? 1u : 0u);
}
INSTANTIATE_TEST_SUITE_P(Answers, BurstAfterAWin, testing::Values("button1", "button2", "back"));

TEST_F(Bursts, GreetAPlayerOnceFromTheSecondDayOn)
{
    Launch();
    EXPECT_EQ(Due(), "none") << "not in the run that has downloaded it";
    WinAndWaitForResults();
    // The burst appears at the second of these launches and not again at the third, so the count
    // of views stays at 1.
    for (const auto& [later, isShown] : {std::pair(23h, false), {25h, true}, {26h, false}})
    {
        Launch(later);
        EXPECT_EQ(TestServer::Count("/t/burst-seen"), later >= 25h ? 1 : 0) << later.count();
        if (isShown)
        {
            EXPECT_THAT(robot->Find("messageBox/text")->GetComponentsInChildren<Label>().at(0)->text(),
                HasSubstr("makers of Bed Full of Cats"));
            EXPECT_FALSE(robot->Sees("playMenu")) << "one thing at a time";
            Choose("messageBox/button1");
            EXPECT_TRUE(robot->CanTouch("playMenu/cancel"));
        }
    }
}

TEST_F(Bursts, AreChosenInOrderAmongThoseThatAreDue)
{
    // Begins with an empty entry, which has to be passed over without stopping the list.
    config["getx"] = {nullptr};
    // The unusable ones stand before the numbered ones, so one that slipped through would be due
    // first.
    AddBurst("installed", {{"bundleId", "com.zentrova.birch"}});
    AddBurst("over", {{"endDate", "2026-03-01"}});
    AddBurst("not yet", {{"startDate", "2026-04-01T00:00:00Z"}});
    AddBurst("no date", {{"startDate", "soon"}});
    AddBurst("no name", {{"analyticsAppName", ""}});
    AddBurst("no picture", {{"imageUrl", "https://promo.zentrova.example/img/missing.png"}});
    for (int number = 0; number <= 30; ++number)
        AddBurst(std::to_string(number));
    phone.installedApps = {"com.zentrova.birch"};
    Launch();
    Launch();
    // There are 31 usable bursts, and marking one as seen brings up the next in the order of the
    // configuration.
    for (int number = 0; number <= 30; ++number)
    {
        ASSERT_EQ(Due(), std::to_string(number));
        promos().MarkGetXPromoAsSeen(promos().GetValidGetXPromoForDate(KVNDateTime::Now()));
    }
    Launch();
    // With 31 seen and 30 remembered, number 0 is forgotten and may come again.
    EXPECT_EQ(Due(), "0") << "only the last thirty are remembered";

    robot->engine.application().simulatedNetwork = Network::None;
    // A burst that is due is still not shown without a network.
    EXPECT_FALSE(promos().DisplayBurstPromotionForDate(KVNDateTime::Now()));
}

TEST_F(Bursts, GiveWayWhileTheirPictureIsDamaged)
{
    const std::string url = "https://promo.zentrova.example/img/otter.png";
    config["getx"] = nlohmann::json::array();
    AddBurst("broken", {{"imageUrl", url}});
    AddBurst("whole");
    Launch();
    Launch();
    // The damage comes after the download, so the burst itself is still due.
    DamagePicture(url);
    ASSERT_EQ(Due(), "broken");
    // In the first round the whole one takes the turn, which leaves the broken one due. The second
    // round shows that one too, and then none is left.
    for (const char* next : {"broken", "none"})
    {
        EXPECT_TRUE(promos().DisplayBurstPromotionForDate(KVNDateTime::Now()));
        robot->Wait(1);
        Choose("messageBox/button1");
        EXPECT_EQ(Due(), next);
    }
}

TEST_F(Bursts, AreWithdrawnWhenTheServerChangesThem)
{
    Launch();
    // A changed nonce alone doesn't withdraw the burst. AddBurst publishes this change together
    // with the new entry.
    config["getx"][0]["skAdNetworkNonce"] = "another";
    AddBurst("new");
    Launch();
    EXPECT_EQ(Due(), "otter-launch");

    config["getx"][0]["endDate"] = "2035-01-01";
    Serve();
    // Long enough away for the running game to ask the server again. The changed end date then
    // withdraws the burst at once.
    ComeBackAfter(13h);
    EXPECT_EQ(Due(), "none") << "the new one waits for the next start";

    config["getx"].erase(0);
    Serve();
    Launch();
    EXPECT_EQ(Due(), "new");
}

TEST_F(Bursts, DontStopARudePlayer)
{
    for (int number = 0; number < 5; ++number)
        AddBurst(std::to_string(number));
    // Downloads the bursts, so they can be due when the rude player starts.
    Launch();
    robot->engine.Quit();
    // The board player works on the robot and has to go before it.
    board.reset();
    robot.reset();

    RudePlayer rude(/*seed*/ 3, "small-phone");
    rude.mayKill = false;
    rude.areSurroundingsCalm = true;
    rude.WinBoards(2);
    // Several bursts are waiting, but two boards of hasty tapping may show just one.
    EXPECT_EQ(TestServer::Count("/t/burst-seen"), 1);
}
