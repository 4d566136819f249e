/*
 * Plays one long evening in which the player meets a prompt, the tray of games and the tray on the
 * results, and taps a promotion in each. Afterwards the promotion events of both services, their
 * details and the requests to the test server are compared with those taps. The steps depend on
 * each other, so their order has to stay as it is.
 */
#include "Analyst.h"
#include "Matchers.h"
#include "robots/TestServer.h"
#include "statistics/NimbrelStatistics.h"

using namespace std::chrono_literals;

TEST_F(Analyst, ReadsAnEveningWithAdsAndPromotions)
{
    const auto choose = [&](std::string_view name)
    {
        robot->Tap(name);
        robot->Wait(3.1f);
    };
    // The later time of Prepare counts from the very first start, so there has to be an earlier
    // run. This one also writes the save.
    Launch();
    robot->Wait(1);
    phone.ads.Choose("eager");
    Prepare(std::chrono::days(210));  // a burst has begun by then
    robot->engine.application().openOutside = [](const std::string&) {};
    board->OpenGame();
    WaitForServices();
    for (int dealt = 0; dealt < 4; ++dealt)  // the first boards come without ads
        NimbrelStatistics::instance().UpdateGameStartStatistics(board->game(), /*isReplay*/ false);

    choose("messageBox/button2");
    choose("toolbar/games");
    robot->Drag("spot4", "spot2");
    robot->Wait(1);
    choose("spot5");
    choose("toolbar/games");
    board->Solve();
    board->WaitUntil([&] { return robot->Sees("results"); }, "the results");
    robot->Wait(2);
    choose("resultsTray/spot2");
    robot->Tap("results/next");
    board->WaitUntil([&] { return board->CanPlay(); }, "the next board");

    for (const char* service : {"TreasureData", "Flurry"})
    {
        Names promotions = Events(service);
        // Keeps the promotion events and the scrolling of the tray. Ads and deals in between would
        // disturb the exact order.
        std::erase_if(
            promotions, [](const std::string& name) { return !name.starts_with("CP_") && name != "TrayScroll"; });
        EXPECT_EQ(promotions, (Names{"CP_Prompt", "CP_Prompt_TryNow", "CP_Tray_Impression", "TrayScroll",
                                  "CP_Tray_Click", "CP_ResultsTray_Impression", "CP_Results_Tray_Click"}))
            << service;
    }
    const std::pair<const char*, const char*> details[] = {{"CP_Prompt_TryNow", "parameter_appname=otter "},
        {"CP_Tray_Impression", "parameter_spot6=heron "}, {"CP_Tray_Click", "parameter_placementtag=spot5 "},
        {"CP_ResultsTray_Impression", "parameter_results-spot2=ember "},
        {"CP_ResultsTray_Impression", "parameter_cp_animation=(Scroll|Bounce) "},
        {"CP_Results_Tray_Click", "parameter_appname=ember "}};
    for (const auto& [event, value] : details)
        EXPECT_THAT(Values("TreasureData", event), ContainsRegex(value));
    // One for each tapped promotion: the prompt, spot5 in the tray and spot2 on the results.
    EXPECT_EQ(TestServer::Count("/attr"), 3);

    const Names evening = Events("TreasureData");
    // Without that click the list would be empty, and the next check would fail as well.
    const Names afterLastClick(std::ranges::find(evening, "CP_Results_Tray_Click"), evening.end());
    EXPECT_THAT(afterLastClick, AllOf(Contains("AdShown").Times(1), Contains("Game dealt").Times(1)));
}
