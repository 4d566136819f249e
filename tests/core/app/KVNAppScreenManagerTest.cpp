/*
 * Turns and swaps a simulated phone and checks what the screen manager makes of it: the events it
 * sends, the orientation it picks under a lock, the safe area and whether the device is a tablet.
 * The fixture puts the manager into an engine and gathers both events in one text, so their order
 * is checked as well. Changes made by turning are reported in the manager's next update.
 */
#include <gtest/gtest.h>

#include "core/app/KVNAppScreenManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "device/Phone.h"
#include "engine/Engine.h"

using enum ScreenOrientation;
using Lock = KVNAppScreenManager::ScreenOrientationLock;

namespace
{
struct PhoneInHand : testing::Test
{
    // The order matters: the subscriptions come last and are destroyed first, while the manager
    // and the text they use still exist.
    Engine engine{std::make_unique<ManualClock>()};
    Screen& screen = engine.screen();
    KVNAppScreenManager& manager = engine.world().root().AddComponent<KVNAppScreenManager>();
    std::string heard;
    Subscription size = manager.onScreenSizeChanged.Subscribe(
        [this](int width, int height) { heard += std::to_string(width) + "x" + std::to_string(height) + " "; });
    Subscription orientation = manager.onOrientationChanged.Subscribe(
        [this](ScreenOrientation orientation) { heard += std::string(NameOf(orientation)) + " "; });
};
}  // namespace

TEST_F(PhoneInHand, TellsWhatChanged)
{
    manager.DoFirstUpdate();
    EXPECT_EQ(heard, "1080x2160 Portrait ");
    manager.DoUpdate({});
    EXPECT_EQ(heard, "1080x2160 Portrait ") << "nothing new";

    heard.clear();
    screen.TurnDevice(LandscapeRight);
    manager.DoUpdate({});
    EXPECT_EQ(heard, "2160x1080 LandscapeRight ");
    EXPECT_TRUE(manager.isLandscape());

    heard.clear();
    // The phone is still held sideways, so its 1080x2160 is reported as 2160x1080. The event comes
    // without an update in between.
    screen.BecomeDevice({.width = 1080, .height = 2160, .topInset = 100});
    EXPECT_EQ(heard, "2160x1080 ") << "a notch that appears moves the layout too";
    EXPECT_TRUE(manager.DeviceHasSafeArea());
}

TEST_F(PhoneInHand, TurnsOnlyWhenItIsHeldTheWrongWay)
{
    struct Case
    {
        const char* story;
        ScreenOrientation held;
        Lock lock;
        ScreenOrientation expected;
    };
    // A lock leaves an orientation of the right kind alone, upside down included. Otherwise it
    // picks Portrait or LandscapeLeft.
    const Case cases[] = {
        {"upright, and may stay", PortraitUpsideDown, Lock::Portrait, PortraitUpsideDown},
        {"sideways, and may stay", LandscapeRight, Lock::Landscape, LandscapeRight},
        {"upright, but must not", PortraitUpsideDown, Lock::Landscape, LandscapeLeft},
        {"sideways, but must not", LandscapeRight, Lock::Portrait, Portrait},
        {"free", LandscapeRight, Lock::Auto, LandscapeRight},
    };
    for (const auto& [story, held, lock, expected] : cases)
    {
        SCOPED_TRACE(story);
        // The lock of the case before has to go first, or the screen wouldn't follow the device
        // into its new position.
        manager.LockScreenOrientation(Lock::Auto);
        screen.TurnDevice(held);
        manager.LockScreenOrientation(lock);
        EXPECT_EQ(screen.orientation(), expected);
    }
    screen.TurnDevice(PortraitUpsideDown);
    manager.LockScreenOrientation(Lock::Landscape);
    screen.TurnDevice(Portrait);
    EXPECT_EQ(screen.orientation(), LandscapeLeft) << "the lock holds while the player turns the device";
    manager.LockScreenOrientation(Lock::Auto);
    EXPECT_EQ(screen.orientation(), Portrait) << "and then the screen follows";
}

TEST_F(PhoneInHand, ReturnsToHowItWasHeldWhenItWasUnlocked)
{
    manager.DoFirstUpdate();
    screen.TurnDevice(LandscapeRight);
    manager.DoUpdate({});
    // Without this memory, locking an upright phone to landscape gives LandscapeLeft, as the test
    // above shows.
    manager.RememberScreenOrientationAndUnlock();
    screen.TurnDevice(Portrait);
    manager.LockScreenOrientation(Lock::Landscape);
    EXPECT_EQ(screen.orientation(), LandscapeRight);
}

TEST_F(PhoneInHand, OffersTheFullScreenWhereThereAreBarsToHide)
{
    EXPECT_FALSE(KVNAppScreenManager::ShouldShowAndroidFullscreenSetting());
    Phone::instance().hasSoftNavigationBar = true;
    EXPECT_TRUE(KVNAppScreenManager::ShouldShowAndroidFullscreenSetting());
    screen.BecomeDevice({.width = 1080, .height = 2160, .dotsPerInch = 400, .bottomInset = 50});
    EXPECT_EQ(manager.GetSafeAreaRect().yMin(), 50);

    Phone::instance().platformLevel = 18;
    EXPECT_FALSE(KVNAppScreenManager::ShouldShowAndroidFullscreenSetting());
    manager.DoFirstUpdate();
    // 120 pixels at 400 dots per inch are 48 at Android's base density of 160. They stand in place
    // of the reported inset of 50 until full screen is set.
    EXPECT_EQ(manager.GetSafeAreaRect().yMin(), 120) << "so old a system can't hide them";
    heard.clear();
    manager.SetApplicationFullscreen(true);
    EXPECT_EQ(manager.GetSafeAreaRect().yMin(), 50);
    EXPECT_EQ(heard, "1080x2160 ") << "the layout hears of it";
}

TEST_F(PhoneInHand, IsATabletWhenLargeEnough)
{
    struct Case
    {
        Screen::Facts facts;
        bool isTablet;
    };
    // The third has a diagonal of 1800 pixels, at 300 per inch exactly 6 inches, and is a tablet;
    // the fourth has about 5.99 and isn't. A density of 0 still gives an answer, namely a tablet.
    const Case cases[] = {
        {{1536, 2048, 320}, true},
        {{1080, 1920, 420}, false},
        {{1080, 1440, 300}, true},
        {{1080, 1728, 340}, false},
        {{1080, 1920, 0}, true},
    };
    for (const auto& [facts, isTablet] : cases)
    {
        screen.BecomeDevice(facts);
        EXPECT_EQ(IsDeviceTablet(), isTablet) << facts.width << "x" << facts.height << " at " << facts.dotsPerInch;
    }
}
