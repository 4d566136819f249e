#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNDictionaryStorage.h"
#include "device/RobotPlayer.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesFramletDefinitions.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "seasons/SeasonsAssets.h"

namespace
{
/// Plays in the toy's leagues, on a phone that may be turned and switched off at any moment.
struct LeaguePlayer : testing::Test
{
    LeaguePlayer() { Start(); }

    void Start(int days = 0)
    {
        if (player)
            player->world.TellQuit();
        player.reset();
        player = std::make_unique<RobotPlayer>("phone");
        player->engine.clock().ShiftCalendar(std::chrono::days(days));
        player->Open("scenes/seasons.xml");
        player->Wait(2);
    }
    /// With something wrong in the toy's data.
    void StartWith(const std::function<void(VYKLeaguesFramletDefinitions&)>& fault)
    {
        player = nullptr;
        player = std::make_unique<RobotPlayer>("phone");
        player->Open("scenes/seasons.xml");
        fault(*Leagues().GetLeaguesFramletDefs());
        player->Wait(2);
    }
    void OpenTheHub()
    {
        player->Tap("toolbar/clear");
        player->Wait(1);
    }
    void Play(const char* result)
    {
        player->Tap("nextGame/play");
        player->Wait(1);
        player->Tap(std::string("game/") + result);
        player->Wait(1);
        player->Tap("leagueResults/next");
    }
    /// Whoever comes between is answered.
    void WaitForTheButtons()
    {
        for (int second = 0; !HasButtons(); ++second)
        {
            ASSERT_LT(second, 30) << "the buttons don't come back";
            if (player->CanTouch("promotion/next"))
                player->Tap("promotion/next");
            else if (player->CanTouch("leaguesHelp/ok"))
                player->Tap("leaguesHelp/ok");
            player->Wait(1);
        }
    }
    bool HasButtons() const
    {
        return player->CanTouch("leaguesHub/close") && player->CanTouch("leaguesHub/help") &&
               player->CanTouch("nextGame/play");
    }

    static VYKLeaguesManager& Leagues() { return *VYKLeaguesManager::instance(); }
    static VYKLeaguesParticipantData& Human() { return *Leagues().GetHumanPlayerParticipantData(); }
    static void BeginAnew()
    {
        KVNDictionaryStorage empty;
        empty.SetBool("LeaguesAutoShowLeaguesInfoPopup", false);
        Leagues().LoadMyData(empty);
    }
    static void GiveHuman(int points)
    {
        Human().SetPoints(points);
        Leagues().UpdateRanking();
        Leagues().RefreshPointsAndRanks();
        Leagues().GetUIManager().RefreshHubUI(/*shouldScrollToPlayer*/ true, /*needsToPlayRankAnimation*/ false);
    }

    const SeasonsAssets assets;
    std::unique_ptr<RobotPlayer> player;
};
}  // namespace

TEST_F(LeaguePlayer, ClimbsFromTheFirstOpeningToTheNextLeague)
{
    OpenTheHub();
    EXPECT_TRUE(player->Sees("leaguesHelp"));
    player->Tap("leaguesHelp/ok");
    player->Wait(1);
    ASSERT_TRUE(HasButtons());
    player->PressBack();
    player->Wait(1);
    EXPECT_TRUE(HasButtons()) << "the back key leaves it open";

    Play("lose");
    player->Wait(1.4f);
    EXPECT_TRUE(player->Sees("pointsBadge"));
    EXPECT_FALSE(player->Sees("leaguesHub/close"));
    WaitForTheButtons();
    EXPECT_FALSE(player->Sees("pointsBadge"));
    EXPECT_EQ(Human().currentPoints, 0);

    for (int game = 0; game < 5; ++game)
    {
        Play("win");
        player->Wait(2);
        WaitForTheButtons();
    }
    EXPECT_EQ(Leagues().GetCurrentLeagueTierId(), 1);
    player->Tap("leaguesHub/close");
    player->Wait(1);
    EXPECT_FALSE(player->Sees("leaguesHub"));
    OpenTheHub();
    EXPECT_TRUE(HasButtons()) << "nothing pops up any more";
}

TEST_F(LeaguePlayer, GetsTheButtonsBackWhateverHappens)
{
    OpenTheHub();
    player->Tap("leaguesHelp/ok");
    player->Wait(1);

    enum Disturbance
    {
        Turn,
        BackKey,
        TapBeside,
        Restart
    };
    bool isSideways = false;
    for (const bool isPromotion : {false, true})
        for (const Disturbance disturbance : {Turn, BackKey, TapBeside, Restart})
            for (const float moment : {0.2f, 1.3f, 2.5f, 4.0f, 5.5f, 7.0f})
            {
                SCOPED_TRACE(testing::Message() << "promotion " << isPromotion << ", disturbance " << disturbance
                                                << ", after " << moment << " s");
                BeginAnew();
                GiveHuman(isPromotion ? 40 : 10);
                Play("win");
                player->Wait(moment);
                if (disturbance == Turn)
                    player->Turn(
                        (isSideways = !isSideways) ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
                else if (disturbance == BackKey)
                    player->PressBack();
                else if (disturbance == TapBeside)
                    player->Tap(Vector2(5, 5));
                else
                {
                    Start();
                    OpenTheHub();
                }
                player->Wait(0.5f);
                WaitForTheButtons();
                player->Wait(3);
                WaitForTheButtons();
                ASSERT_EQ(Leagues().GetCurrentLeagueTierId(), isPromotion ? 1 : 0);
                ASSERT_EQ(Human().currentPoints, isPromotion ? 50 : 20);
            }
}

TEST_F(LeaguePlayer, FindsAnotherCatAtTheEndOfTheHighestLeagueOnSunday)
{
    OpenTheHub();
    player->Tap("leaguesHelp/ok");
    player->Wait(1);
    GiveHuman(1500);
    Leagues().UpdateLeaguesPromotionParticipantLogic();
    Leagues().RefreshIsPromoting();
    ASSERT_TRUE(Leagues().IsAtMaxLeagueTier());
    Play("win");
    player->Wait(2);
    WaitForTheButtons();

    const VYKLeaguesParticipantPtr last = Leagues().GetActiveParticipant(20);
    const bool playsNext = Leagues().GetActiveLeaguesPlayer(1) == last;
    const int former = last->uniqueId;
    Start(/*days*/ 1);
    OpenTheHub();
    EXPECT_EQ(KVNDateTime::Today().weekday(), std::chrono::Sunday);
    EXPECT_EQ(Leagues().GetActiveParticipant(20)->uniqueId == former, playsNext);
    EXPECT_TRUE(HasButtons());
}

TEST_F(LeaguePlayer, GetsTheCloseButtonBackWithoutAFooterOrAPromotionPopup)
{
    ConsoleWatch::ExpectError("Unable to find matching next game footer framlet");
    StartWith(
        [](VYKLeaguesFramletDefinitions& screens)
        {
            screens.leaguesHubFooterFramlets.clear();
            screens.leaguesPromotedFramlet = {};
        });
    OpenTheHub();
    player->Tap("leaguesHelp/ok");
    player->Wait(1);
    for (const int points : {10, 40})
    {
        GiveHuman(points);
        player->Tap("leaguesHub/close");
        player->Wait(1);
        Leagues().DealNextLeaguesGame();
        player->Tap("game/win");
        player->Wait(1);
        player->Tap("leagueResults/next");
        player->Wait(2);
        EXPECT_FALSE(player->CanTouch("leaguesHub/close"));
        player->Wait(13);
        EXPECT_TRUE(player->CanTouch("leaguesHub/close"));
    }
    EXPECT_EQ(Leagues().GetCurrentLeagueTierId(), 1);
}
