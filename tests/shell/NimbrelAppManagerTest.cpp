/*
 * Starts the whole game repeatedly on one simulated phone and checks what each start shows, asks
 * and remembers. Launch() replaces the running game and returns once the managers have had their
 * first update and the ad parameters are in; Start() adds time for prompts to appear. Install()
 * plays a newcomer's first visit and quits, so that later starts meet a returning player. The save
 * carries over between starts, while the remote parameters, the version and the clock are set by
 * the tests.
 */
#include "shell/app/NimbrelAppManager.h"

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "ads/KVNAdManager.h"
#include "content/NimbrelUserSettings.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"
#include "engine/text/Label.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"
#include "program/RobotPlayer.h"
#include "progression/levels/VYKProgressionManager.h"
#include "robots/BoardPlayer.h"
#include "services/prompts/VYKStandardAppRaterUIProvider.h"
#include "shell/loading/NimbrelLoadingRoutine.h"

namespace
{
/// Added by a game that stands on this one. It relies on what came before it.
class CatDiary : public KVNSingletonManagerBehaviour<CatDiary>
{
public:
    // Gives the right level only if the progression has loaded its own data before, which makes
    // the order of loading visible.
    void LoadMyData(KVNIStorageReader&) override { loadedAtLevel = VYKProgressionManager::instance()->playerLevel(); }
    void DoFirstUpdate() override { begunAfterProgression = VYKProgressionManager::IsInitialized(); }
    void DoUpdate(KVNTimeVals) override {}

    unsigned loadedAtLevel = 0;
    bool begunAfterProgression = false;
};
// Lets a scene file name the component as a tag, which the test of further managers relies on.
REGISTER_COMPONENT(CatDiary);

class DiaryAppManager : public NimbrelAppManager
{
protected:
    std::vector<KVNIManager*> FurtherManagers() const override { return {CatDiary::instance().get()}; }
};
REGISTER_COMPONENT(DiaryAppManager);

/// One start of the game after the other, on the same phone.
struct Starts : testing::Test
{
    ~Starts() override
    {
        // Phone and settings are shared by the whole test program, so without this one test's
        // changes would reach the next.
        Phone::instance() = phoneBefore;
        Settings::Replace("version", versionBefore);
    }

    /// The run before ends without a word.
    void Launch(int daysLater = 0)
    {
        // Comes first because the assignment below would otherwise build the new game while the
        // old one was still alive.
        player.reset();
        player = std::make_unique<RobotPlayer>("small-phone");
        // Moved before the first scene opens, so the game sees the later date from its very
        // beginning.
        player->engine.clock().Sleep(daysLater * 24 * 3600.0);
        BoardPlayer::GiveConsent();
        player->Open(Settings::Text("firstScene"));
        // The manager doesn't exist in the first frames, so its presence is checked before it is
        // asked.
        WaitUntil([] { return NimbrelAppManager::gameInstance() && App().FirstUpdatePerformed(); });
        WaitUntil([] { return KVNAdManager::instance()->adParamsReceived(); });
    }
    void Start(int daysLater = 0)
    {
        Launch(daysLater);
        player->Wait(1.5f);
    }
    /// Gets as far as the first board, and leaves.
    void Install()
    {
        Start();
        player->Tap("howToPlay/close");
        player->Wait(2);
        // An orderly end, unlike the reset in Launch().
        player->engine.Quit();
    }
    void Answer(const std::string& button)
    {
        player->Tap("messageBox/" + button);
        player->Wait(0.5f);
    }
    void WaitUntil(const std::function<bool()>& isThere) { BoardPlayer(*player).WaitUntil(isThere, "the start"); }
    static NimbrelAppManager& App() { return *NimbrelAppManager::gameInstance(); }

    // Puts a fresh phone in place and keeps the old one for the destructor. The phone is assigned
    // to rather than replaced, so the reference to its parameters stays valid.
    const Phone phoneBefore = std::exchange(Phone::instance(), {.language = "en"});
    const std::string versionBefore = Settings::Text("version");
    AdParameterValues& parameters = Phone::instance().ads.parameters;
    std::unique_ptr<RobotPlayer> player;
};
}  // namespace

TEST_F(Starts, KeepFingersAndBackKeyFromWhatTheLoadingScreenCovers)
{
    parameters["Hints"] = "A tip keeps the screen up";
    // This launch is there to receive the parameters, so that the next start has a tip to show.
    Launch();
    Start();
    ASSERT_TRUE(player->Sees("howToPlay"));
    // The instructions are already there beneath the loading screen. If the back key reached them
    // they would be gone by the final check, where they must still be open.
    EXPECT_FALSE(player->CanTouch("howToPlay/close"));
    player->PressBack();
    player->Wait(2);
    EXPECT_FALSE(player->Sees("loading"));
    EXPECT_TRUE(player->CanTouch("howToPlay/close"));
}

TEST_F(Starts, RestUntilTheScreenIsTouched)
{
    Install();
    Start();
    player->Wait(3);
    EXPECT_EQ(player->engine.targetFrameRate, 30);
    // Five seconds untouched have brought the rate down to 30; a touch has to raise it by the next
    // frame.
    player->Press({10, 700});
    player->NextFrame();
    EXPECT_EQ(player->engine.targetFrameRate, 60);
}

TEST_F(Starts, LetTheGameBeginOnlyOnce)
{
    Install();
    ASSERT_TRUE(NimbrelLoadingRoutine::WasLoadingRoutineStarted());
    bool isReady = false;
    // A second call must report ready before it returns, since no frame passes before the check.
    NimbrelLoadingRoutine::DoLoadingRoutine([&] { isReady = true; });
    EXPECT_TRUE(isReady);
}

TEST_F(Starts, HoldTheScreenAsThePlayerWishes)
{
    Install();
    NimbrelUserSettings::instance().screenOrientation = KVNAppScreenManager::ScreenOrientationLock::Portrait;
    // Quits in an orderly way after the change, so that the next start finds the lock in the save.
    player->engine.Quit();
    Start();
    player->Turn(ScreenOrientation::LandscapeLeft);
    player->NextFrame();
    EXPECT_TRUE(KVNAppScreenManager::instance()->isPortrait());
    NimbrelUserSettings::instance().screenOrientation = KVNAppScreenManager::ScreenOrientationLock::Auto;
}

TEST_F(Starts, BringAFurtherManagerAfterTheGamesOwn)
{
    Install();
    VYKProgressionManager::instance()->SetPlayerLevel(9);
    player->engine.Quit();

    const ChangedAssets assets;
    // Swaps the manager in the scene for the one that knows the diary. The level was saved by the
    // run before, which still used the unchanged scene.
    assets.Change("scenes/main.xml", "<NimbrelAppManager/>", "<DiaryAppManager/><CatDiary/>");
    Start();
    EXPECT_EQ(CatDiary::instance()->loadedAtLevel, 9u);
    EXPECT_TRUE(CatDiary::instance()->begunAfterProgression);
}

TEST_F(Starts, SayWhenTheGameNeverGetsReady)
{
    // Doesn't go through Launch(), which would wait for a first update that can't come here.
    player = std::make_unique<RobotPlayer>();
    BoardPlayer::GiveConsent();
    SceneObject& loading = player->Open(Settings::Text("firstScene"));
    WaitUntil([] { return KVNUIManager::instance() != nullptr; });
    KVNUIManager::instance()->Destroy();
    ConsoleWatch::AllowErrors();
    // The loading screen has to be patient for 14 seconds but must have given up after 16.
    player->Wait(14);
    EXPECT_FALSE(loading.Need("wall/failure").isActive());
    player->Wait(2);
    EXPECT_TRUE(loading.Need("wall/failure").isActive());
}

TEST_F(Starts, ShowTheMakersTipsInTurnLongEnoughToRead)
{
    // A brace separates the tips. With two of them, the third start must come round to the first
    // again.
    parameters["Hints"] = "Corners first{Cats like boxes";
    Install();
    for (const char* tip : {"Corners first", "Cats like boxes", "Corners first"})
    {
        Start();
        ASSERT_TRUE(player->Sees("loading"));
        EXPECT_EQ(player->Find("loading/tip")->Need<Label>().text(), tip);
        // The tip is still up 1.5 seconds after the launch, when Start() returns, and must be gone
        // 2 seconds later.
        player->Wait(2);
        EXPECT_FALSE(player->Sees("loading"));
    }
}

TEST_F(Starts, AskForNewTermsUntilTheyAreAccepted)
{
    parameters = {{"TermsOfServiceUpdatePromptVersion", "2026"}};
    Install();
    Start();
    EXPECT_FALSE(player->Sees("messageBox")) << "a new player has those of the day";

    // Newer terms and an update both ask for attention here, so the start has to choose one of
    // them.
    parameters = {{"TermsOfServiceUpdatePromptVersion", "2027"}, {"UpdatePromptVersionNumber", 9}};
    Start();
    // The back key must not count as an answer: the box has to be there still for the tap that
    // follows.
    player->PressBack();
    player->Wait(0.5f);
    Answer("button1");
    EXPECT_FALSE(player->Sees("messageBox")) << "one prompt a start";

    // Without the update to offer, a box at the next start could only mean that the terms are
    // asked again.
    parameters.erase("UpdatePromptVersionNumber");
    Start();
    EXPECT_FALSE(player->Sees("messageBox")) << "the yes was saved at once";
}

TEST_F(Starts, OfferAnUpdateOnThreeDays)
{
    parameters["UpdatePromptVersionNumber"] = 9;
    Install();
    std::vector<int> daysAsked;
    // The second start on day 0 must stay quiet, as that day's question was asked. Days 1 and 3
    // use up the other two, so day 4 is quiet as well.
    for (const int day : {0, 0, 1, 3, 4})
    {
        Start(day);
        if (player->Sees("messageBox"))
        {
            daysAsked.push_back(day);
            Answer("button1");
        }
        player->engine.Quit();
    }
    EXPECT_THAT(daysAsked, testing::ElementsAre(0, 1, 3));

    // A higher number opens a new round, so the box must come on the same day 4 that was quiet
    // before.
    parameters["UpdatePromptVersionNumber"] = 10;
    Start(4);
    std::string opened;
    player->engine.application().openOutside = [&](const std::string& address) { opened = address; };
    Answer("button2");
    EXPECT_THAT(opened, testing::EndsWith(App().GetAppStoreID()));
}

TEST_F(Starts, TellOldPlayersOnceWhatIsNew)
{
    Settings::Replace("version", "1.1.9");
    Install();
    Settings::Replace("version", "1.2.0");
    Start();
    Answer("button1");
    // The answer is saved by now, and the same version must not bring the box up again.
    player->engine.Quit();
    Start();
    EXPECT_FALSE(player->Sees("messageBox"));
}

TEST_F(Starts, FollowAReminderAlsoWhileTheGameLives)
{
    Install();
    const auto returnsToTheCalendar = [&](const char* payload)
    {
        player->engine.SetPaused(true);
        // The payload arrives while the game is paused, as when a player taps a notification, and
        // is to be read on the return.
        Phone::instance().notificationPayload = payload;
        player->engine.SetPaused(false);
        player->Wait(1);
        return player->Sees("dailyCalendar");
    };
    for (const char* other : {"", "[", R"({"isDailyChallengeReminder": false})", R"({"comeBackNotificationDay": "x"})"})
        EXPECT_FALSE(returnsToTheCalendar(other)) << other;
    EXPECT_TRUE(returnsToTheCalendar(R"({"isDailyChallengeReminder": true})"));
    // Takes the calendar away, or the last check would still see the one opened by the reminder
    // before it.
    KVNUIManager::instance()->DismissAllViewsImmediately();
    EXPECT_FALSE(returnsToTheCalendar(""));
}

TEST_F(Starts, TakeTheBackKeyOnTheRatingBoxForLater)
{
    Install();
    std::string answer;
    VYKStandardAppRaterUIProvider().ShowInGameAppRaterPrompt(
        [&](bool wasRated, bool dontShowAgain) { answer += FormatText("{0} {1}", wasRated, dontShowAgain); });
    player->Wait(1);
    player->Tap("messageBox/checkBox");
    player->PressBack();
    player->Wait(1);
    // The ticked box must count although the back key closed the prompt: not rated, and not to be
    // asked again.
    EXPECT_EQ(answer, FormatText("{0} {1}", false, true));
}

TEST_F(Starts, AskTheRemoteConfigurationHowMuchMemoryIsEnough)
{
    auto& parameters = Phone::instance().ads.parameters;
    // One threshold that a device easily meets and one far beyond it, so the result doesn't hang
    // on the machine's exact memory.
    const std::pair<const char*, bool> cases[] = {{"0.1", true}, {"900000", false}};
    for (const auto& [gigabytes, isEnough] : cases)
    {
        parameters = {{"LowMemoryFeatureThreshold", gigabytes}};
        Launch();
        EXPECT_EQ(VYKStandardAppManager::DoesDeviceMeetMemoryFeatureThreshold(), isEnough) << gigabytes;
    }
}
