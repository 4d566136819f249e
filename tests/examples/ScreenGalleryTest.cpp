/*
 * Drives a scene of popups and pages with taps, drags, turns and the back key, and checks what can
 * be seen, touched or dimmed at chosen moments. Every test runs in a fresh Visitor, which opens
 * the scene before the test body starts. Waits of 0.1 s look at screens in mid-motion and waits of
 * 0.6 s at screens that have arrived or gone, so the numbers depend on how long a transition
 * takes.
 */
#include "gallery/ScreenGallery.h"

#include "Player.h"
#include "engine/controls/Toggle.h"
#include "gallery/GalleryAssets.h"
#include "gallery/GalleryScreens.h"
#include "presentation/screens/KVNBackgroundDimmerShared.h"

namespace
{
/// Walks through the gallery on a phone.
struct Visitor : GalleryAssets, Player
{
    // GalleryAssets is the first base, so it is constructed before Player and destroyed after it.
    Visitor()
    {
        Open("scenes/gallery.xml");
        Wait(0.1f);
    }

    bool IsDimmed() const { return Find("dimmer")->GetComponent<KVNBackgroundDimmerShared>()->isVisible(); }
};
}  // namespace

TEST_F(Visitor, OpensAndClosesAPopup)
{
    EXPECT_TRUE(CanTouch("home/settings"));
    EXPECT_FALSE(IsDimmed());

    Tap("home/settings");
    Wait(0.6f);
    EXPECT_TRUE(IsDimmed());
    EXPECT_TRUE(Sees("home"));
    EXPECT_TRUE(CanTouch("settingsScreen/ok"));
    EXPECT_FALSE(CanTouch("home/settings"));

    Tap("ok");
    EXPECT_FALSE(CanTouch("ok")) << "it is on its way out";
    Wait(0.6f);
    EXPECT_FALSE(Sees("settingsScreen"));
    EXPECT_FALSE(IsDimmed());
    EXPECT_TRUE(CanTouch("home/settings"));
}

TEST_F(Visitor, OpensAPageWhileAPopupStillLeaves)
{
    Tap("home/settings");
    Wait(0.6f);
    // No wait between these two taps: the popup is still leaving while the page already comes in.
    Tap("ok");
    Tap("home/play");
    EXPECT_TRUE(Sees("solvedScreen")) << "nothing has to be waited for";
    EXPECT_TRUE(Sees("settingsScreen"));
    EXPECT_TRUE(Sees("home")) << "it is still seen beside them";
    Wait(0.6f);
    EXPECT_FALSE(Sees("settingsScreen"));
    EXPECT_FALSE(Sees("home")) << "nobody sees what a page covers";
    EXPECT_TRUE(CanTouch("solvedScreen/next"));
    EXPECT_FALSE(IsDimmed());

    Tap("next");
    EXPECT_TRUE(Sees("home")) << "from the first moment of its way out";
    Wait(0.6f);
    EXPECT_TRUE(CanTouch("home/play"));
}

TEST_F(Visitor, ChangesHerMindWhileThingsMove)
{
    Tap("home/settings");
    Wait(0.1f);
    // Only 0.1 s after the opening, so the popup has to turn back before it has arrived.
    Tap("ok");
    Wait(0.6f);
    EXPECT_FALSE(Sees("settingsScreen"));
    EXPECT_FALSE(IsDimmed());

    Tap("home/settings");
    Wait(0.6f);
    Tap("ok");
    Wait(0.1f);
    Tap("home/settings");
    Wait(0.6f);
    EXPECT_TRUE(CanTouch("ok")) << "it has turned round";
    EXPECT_TRUE(IsDimmed());
}

TEST_F(Visitor, TapsTwiceInAHurry)
{
    // The place is remembered because the popup will soon cover the button. A tap by place hits
    // whatever lies there by then.
    const Vector2 settings = PlaceOf("home/settings");
    Tap(settings);
    Wait(0.15f);
    Tap(settings);
    Wait(0.6f);
    EXPECT_TRUE(Sees("settingsScreen")) << "the second tap was not meant to close it";
    Tap(settings);
    Wait(0.6f);
    EXPECT_FALSE(Sees("settingsScreen")) << "a tap beside it closes it";

    Tap("home/play");
    EXPECT_THROW(Tap("home/cats"), std::runtime_error) << "what a page is about to cover doesn't answer any more";
}

TEST_F(Visitor, LosesAPageFromBelowAPopup)
{
    Tap("home/play");
    Wait(0.6f);
    Tap("solvedScreen/settings");
    Wait(0.6f);
    // The popup above keeps taps from the page, so the page is dismissed through the manager.
    KVNUIManager::instance()->DismissView(*Find("solvedScreen")->GetComponent<GalleryPage>());
    EXPECT_TRUE(Sees("home"));
    // The first look is in mid-motion, the second 0.7 s after the dismissal. The popup must stay
    // usable and dimmed around at both.
    for (float seconds : {0.1f, 0.6f})
    {
        Wait(seconds);
        EXPECT_TRUE(IsDimmed());
        EXPECT_TRUE(CanTouch("ok"));
        EXPECT_FALSE(CanTouch("home/play"));
    }
    EXPECT_FALSE(Sees("solvedScreen"));
}

TEST_F(Visitor, TurnsThePhoneWhileThingsMove)
{
    Tap("home/settings");
    Wait(0.6f);
    Tap("settingsScreen/music");
    Tap("ok");
    Tap("home/play");
    Wait(0.1f);
    // There is no wait after the turn: it has to end the running transitions at once, with the
    // popup gone and the page ready for taps.
    Turn(ScreenOrientation::LandscapeLeft);
    EXPECT_FALSE(Sees("settingsScreen"));
    EXPECT_TRUE(Sees("solvedScreen/phone_sideways"));
    EXPECT_FALSE(Sees("solvedScreen/phone_upright"));
    EXPECT_TRUE(CanTouch("next"));

    Tap("solvedScreen/settings");
    Wait(0.6f);
    EXPECT_TRUE(Find("settingsScreen/music")->GetComponent<Toggle>()->isOn()) << "switched while it was upright";
    EXPECT_FALSE(Find("settingsScreen/sounds")->GetComponent<Toggle>()->isOn());
}

TEST_F(Visitor, ScrollsThroughTheCats)
{
    Tap("home/cats");
    Wait(0.6f);
    EXPECT_TRUE(CanTouch("pip"));
    EXPECT_FALSE(CanTouch("midnight")) << "still below the edge";

    const Vector2 grip = PlaceOf("marmalade");
    Drag(grip, grip + Vector2(0, 1000));
    Wait(2);
    EXPECT_TRUE(CanTouch("midnight"));
    EXPECT_FALSE(CanTouch("pip"));
    Tap("pip");
    EXPECT_FALSE(CanTouch("midnight")) << "she has scrolled back for it";
    Tap("catsScreen/close");
    Wait(0.6f);
    EXPECT_TRUE(CanTouch("home/cats"));
}

TEST_F(Visitor, GoesBackByKey)
{
    bool isOutside = false;
    // The handler refers to isOutside, which is declared first and so outlives the subscription.
    Subscription background = engine.application().onGoToBackground.Subscribe([&] { isOutside = true; });
    Tap("home/play");
    PressBack();
    EXPECT_TRUE(Sees("solvedScreen")) << "a screen that comes in has to arrive first";
    Wait(0.6f);
    Tap("solvedScreen/settings");
    Wait(0.6f);

    // The second press comes while the popup is already leaving, and must not reach the page
    // below.
    PressBack();
    PressBack();
    EXPECT_TRUE(Sees("solvedScreen")) << "one key, one screen";
    Wait(0.6f);
    EXPECT_FALSE(Sees("settingsScreen"));
    PressBack();
    Wait(0.6f);
    EXPECT_FALSE(Sees("solvedScreen"));
    EXPECT_FALSE(isOutside);
    // Only home is left now, so the key leads out of the application.
    PressBack();
    EXPECT_TRUE(isOutside);
}

TEST_F(Visitor, FindsEveryFileFittingItsClasses)
{
    EXPECT_EQ(Template::CheckAll(), 0);
}
