/*
 * Checks that the answers of two phone libraries are held back until the engine has run a frame,
 * and then reach the callbacks waiting for them in the order they were added. Whoever asks after
 * that is answered inside the asking call. One log string records the order, so its text at each
 * point shows who was called and when.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/app/KVNThreadManager.h"
#include "core/phone/KVNFirebaseHandler.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "engine/Engine.h"

TEST(DeviceLibraries, AnswerEverybodyOnceAndLatecomersAtOnce)
{
    Engine engine(std::make_unique<ManualClock>());
    engine.world().root().AddComponent<KVNThreadManager>();
    std::string log;

    KVNFirebaseHandler::AddOnFirebaseInitializedListener([&] { log += "a "; });
    KVNFirebaseHandler::Initialize();
    EXPECT_FALSE(KVNFirebaseHandler::isFirebaseInitialized());
    KVNFirebaseHandler::AddOnFirebaseInitializedListener([&] { log += "b "; });
    engine.RunFrame();
    KVNFirebaseHandler::AddOnFirebaseInitializedListener([&] { log += "late "; });
    EXPECT_EQ(log, "a b late ");

    log.clear();
    KVNUserDeviceInfo& info = KVNUserDeviceInfo::instance();
    info.GetAdvertisingIdAsync([&](const std::string& id) { log += id.substr(0, 4) + " "; });
    // An empty callback is accepted both here, while the answer is pending, and below, once it is
    // there. It must not keep its neighbours from being called.
    info.GetAdvertisingIdAsync(nullptr);
    info.GetAdvertisingIdAsync([&](const std::string&) { log += "second "; });
    EXPECT_EQ(log, "");
    engine.RunFrame();
    info.GetAdvertisingIdAsync(nullptr);
    info.GetAdvertisingIdAsync([&](const std::string&) { log += "late "; });
    EXPECT_EQ(log, "0000 second late ");
    EXPECT_TRUE(info.deviceLatEnabled());

    log.clear();
    info.RefreshAdvertisingIDAsync([&] { log += "dropped "; });
    // A second refresh before the frame takes the place of the first one's callback, so only this
    // one is logged.
    info.RefreshAdvertisingIDAsync([&] { log += "refreshed "; });
    EXPECT_FALSE(info.advertisingIdReceived());
    ConsoleWatch::ExpectError("Unable to access advertising ID before it is requested!");
    EXPECT_EQ(info.deviceAdvertisingId(), "") << "the former one no longer holds";
    engine.RunFrame();
    EXPECT_EQ(log, "refreshed ");
}
