#include "shell/NimbrelAppManager.h"

#include "Player.h"
#include "engine/Settings.h"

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
