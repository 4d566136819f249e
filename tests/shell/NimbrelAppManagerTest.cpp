#include "shell/app/NimbrelAppManager.h"

#include "Player.h"
#include "content/NimbrelUserSettings.h"
#include "engine/files/Settings.h"

TEST_F(Player, WakesTheGameWithATouch)
{
    Open(Settings::Text("firstScene"));
    Wait(0.1f);
    ASSERT_TRUE(KVNAppManager::instance()->FirstUpdatePerformed());
    EXPECT_TRUE(KVNAppManager::instance()->sessionInfo().isFreshInstall);
    Wait(1);
    EXPECT_EQ(engine.targetFrameRate, 30) << "nothing moves";
    Press({100, 100});
    NextFrame();
    EXPECT_EQ(engine.targetFrameRate, 60);
    Lift();
    engine.Quit();
}

TEST_F(Player, FindsTheScreenHeldAsBeforeAfterABreak)
{
    Open(Settings::Text("firstScene"));
    Wait(0.1f);
    NimbrelUserSettings::instance().screenOrientation = KVNAppScreenManager::ScreenOrientationLock::Portrait;
    engine.SetPaused(true);
    engine.SetPaused(false);
    Turn(ScreenOrientation::LandscapeLeft);
    NextFrame();
    EXPECT_TRUE(KVNAppScreenManager::instance()->isPortrait());
    NimbrelUserSettings::instance().screenOrientation = KVNAppScreenManager::ScreenOrientationLock::Auto;
}
