/*
 * Checks how the UI manager shows, dismisses, stacks and covers views, shares one dimmer among
 * them and fits the canvas to the device and its safe area. Test views write each notification
 * into a shared diary, so one string comparison covers both what was told and in which order.
 * Calls to the manager take effect partly at once and partly in the frames that Wait runs, which
 * is why many tests look at the same thing before and after waiting. Tests about measures need no
 * views and use the plain stage.
 */
#include "presentation/screens/KVNUIManager.h"

#include "engine/controls/EventSystem.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/world/Camera.h"
#include "presentation/Stage.h"
#include "presentation/layouts/KVNDebugSafeAreaInsets.h"

namespace
{
// Shared by the views and the callbacks of the tests, and outlives each fixture, so the Views
// constructor empties it before a test begins.
std::string diary;

/// Notes what it is told, as "menu:shown".
struct TestView : Component, virtual KVNIDimmableView, KVNIFullScreenCover
{
    void ViewWillBeShown() override { Note("will-show"); }
    void ViewWasShown() override { Note("shown"); }
    void ViewWillBeDismissed() override { Note("will-go"); }
    void ViewWasDismissed() override { Note("gone"); }
    bool HandleBackButtonPressed() override
    {
        Note("back");
        return true;
    }
    const KVNPresentationParams* GetPresentationParams() override
    {
        return object().GetComponent<KVNPresentationParams>();
    }
    // With no separate target, it is the view's own object that moves, which is why the tests read
    // the position of object().
    SceneObject* GetPresentationTarget() override { return nullptr; }
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

    bool onlyDimTablet() const override { return false; }
    bool clickingDimmerDismissesView() const override { return true; }
    void ViewDismissedByClickingDimmer() override { Note("beside"); }
    // Read from a field so that a test can change the answer while the view is on the screen.
    bool ShouldDoSafeAreaDim() override { return keepsToSafeArea; }
    bool IsCovering() override { return covers; }

    void Note(const char* what) { diary += object().name + ":" + what + " "; }

    bool covers = false;
    bool keepsToSafeArea = false;
};

// Counts its updates, to show that the manager drives whatever is in its list of persistent views.
struct Bar : Component, KVNIPersistentUI
{
    void DoFirstUpdate() override { ++firstUpdates; }
    void DoUpdate(KVNTimeVals) override { ++updates; }

    int firstUpdates = 0, updates = 0;
};

/// A bar, and views that slide in from below in 0.2 seconds.
struct Views : Stage
{
    TestView& menu = MakeView("menu");
    TestView& popup = MakeView("popup");
    TestView& page = MakeView("page");
    Bar& bar = MakeRect(canvas, "bar").AddComponent<Bar>();

    Views()
    {
        page.covers = true;
        // The bar is made last and would lie in front of the views. At index 0 it comes first in
        // what Seen() tells, behind the dimmer too.
        bar.object().SetSiblingIndex(0);
        ui.persistentViews.push_back(&bar);
        diary.clear();
    }

    TestView& MakeView(std::string name)
    {
        SceneObject& object = MakeRect(canvas, std::move(name));
        object.AddComponent<CanvasGroup>();
        object.AddComponent<KVNPresentationParams>();
        // Views start inactive, so Seen() leaves them out until the manager shows them.
        object.SetActive(false);
        return object.AddComponent<TestView>();
    }
};
}  // namespace

TEST_F(Views, ComeAndGo)
{
    ui.ShowView(menu, nullptr, [] { diary += "callback "; });
    EXPECT_EQ(diary, "menu:will-show ");
    EXPECT_LT(menu.object().localPosition().y, -1000) << "still below the edge";
    Wait(0.3f);
    EXPECT_EQ(diary, "menu:will-show menu:shown callback ");
    EXPECT_EQ(menu.object().localPosition(), Vector3(0));
    EXPECT_EQ(Seen(), "bar dimmer menu ");

    diary.clear();
    EXPECT_TRUE(ui.DismissView(menu, nullptr, [] { diary += "callback "; }));
    // The result tells whether this call started a dismissal. A view that is leaving or absent
    // gives false, and its diary gets no second "will-go".
    EXPECT_FALSE(ui.DismissView(menu)) << "it leaves already";
    EXPECT_EQ(Seen(), "bar dimmer menu ");
    Wait(0.4f);
    EXPECT_EQ(diary, "menu:will-go menu:gone callback ");
    EXPECT_EQ(Seen(), "bar ");
    EXPECT_FALSE(ui.DismissView(menu)) << "it is not there";
}

TEST_F(Views, ComeAtOnceWithoutAWay)
{
    Subscription blocked = ui.onViewBlocked.Subscribe([] { diary += "blocked "; });
    Subscription unblocked = ui.onViewUnblocked.Subscribe([] { diary += "unblocked "; });
    // Without a tween the view arrives inside the call, so its callback runs there too and opens
    // the popup before the outer call is through. "blocked" still comes once, after both have
    // arrived.
    ui.ShowView(
        menu, nullptr, [&] { ui.ShowView(popup, nullptr, {}, false); }, /*addTweenIfMissing*/ false);
    EXPECT_EQ(diary, "menu:will-show menu:shown popup:will-show popup:shown blocked ")
        << "also when those who waited for the first one bring a second one";

    diary.clear();
    ui.DismissAllViewsImmediately();
    EXPECT_EQ(diary, "menu:will-go menu:gone popup:will-go popup:gone unblocked ");
    EXPECT_FALSE(ui.IsViewDisplayed());

    ui.ShowView(menu, nullptr, {}, false);
    // The menu is on its way out when everything is dismissed. That ends its way, which runs the
    // callback, which shows the popup. The popup must survive the sweep that brought it and slide
    // in as in any other call.
    ui.DismissView(menu, nullptr, [&] { ui.ShowView(popup); });
    ui.DismissAllViewsImmediately();
    EXPECT_EQ(ui.GetTopmostUI(), &popup);
    EXPECT_LT(popup.object().localPosition().y, -1000) << "whoever comes next comes in the usual way";
}

TEST_F(Views, TurnRoundOnTheirWayIn)
{
    ui.ShowView(menu, nullptr, [] { diary += "callback "; });
    Wait(0.1f);
    const float height = menu.object().localPosition().y;
    diary.clear();
    // The way in is closed off first, with "shown" and its callback, and only then does "will-go"
    // follow. Each "will" thus gets its end before the next begins, though the view never reached
    // its place.
    ui.DismissView(menu);
    EXPECT_EQ(diary, "menu:shown callback menu:will-go ") << "whoever waited for it is told all the same";
    EXPECT_EQ(menu.object().localPosition().y, height);
    Wait(0.04f);
    EXPECT_LT(menu.object().localPosition().y, height);
    // The view gives the dimmer back when it starts to leave, not when it has left.
    EXPECT_FALSE(dimmer.HasUsers());
    Wait(0.3f);
    EXPECT_EQ(Seen(), "bar ");
}

TEST_F(Views, TurnRoundOnTheirWayOut)
{
    ui.ShowView(menu, nullptr, {}, /*addTweenIfMissing*/ false);
    ui.DismissView(menu, nullptr, [] { diary += "callback "; });
    Wait(0.1f);
    const float height = menu.object().localPosition().y;
    diary.clear();
    // The mirror image of the test above: the way out is reported as finished, then the view
    // returns from the height it had reached.
    ui.ShowView(menu);
    EXPECT_EQ(diary, "menu:gone callback menu:will-show ") << "whoever waited for it is told all the same";
    EXPECT_EQ(menu.object().localPosition().y, height);
    Wait(0.3f);
    EXPECT_EQ(menu.object().localPosition(), Vector3(0));
    EXPECT_EQ(Seen(), "bar dimmer menu ");
}

TEST_F(Views, NeverLeaveAFlowWaiting)
{
    ui.ShowView(menu, nullptr, {}, /*addTweenIfMissing*/ false);
    diary.clear();
    // A view that is null or not displayed has nothing to wait for, so the callback runs inside
    // the call. For the menu, the second call finds it leaving already and joins the queue instead
    // of dismissing it again.
    ui.DismissViewAndGoOn(nullptr, [] { diary += "unmade "; });
    ui.DismissViewAndGoOn(&popup, [] { diary += "absent "; });
    ui.DismissViewAndGoOn(&menu, [] { diary += "first "; });
    ui.DismissViewAndGoOn(&menu, [] { diary += "second "; });
    // Callbacks run in the order they were added, and this one comes last because it shows the
    // same view anew. No "menu:shown" follows below, as that new way in is still under way.
    ui.AfterViewHasLeft(menu, [&] { ui.ShowView(menu); });
    EXPECT_EQ(diary, "unmade absent menu:will-go ");
    Wait(0.3f);
    EXPECT_EQ(diary, "unmade absent menu:will-go menu:gone first second menu:will-show ");
}

TEST_F(Views, DriveTheBars)
{
    // Three frames of 0.02 seconds. The frame that the Stage constructor runs isn't counted,
    // because the bar joins the list only afterwards.
    Wait(0.06f);
    EXPECT_EQ(bar.firstUpdates, 1);
    EXPECT_EQ(bar.updates, 3);
}

TEST_F(Views, TurnRoundWithinAClip)
{
    auto& params = *popup.object().GetComponent<KVNPresentationParams>();
    params.presentParameters.animationType = params.dismissParameters.animationType =
        KVNPresentationParameter::AnimationType::AnimationClip;
    params.presentParameters.animClip = AnimationClip::Load("animations/Popup_In.json");
    params.dismissParameters.animClip = AnimationClip::Load("animations/Popup_Out.json");
    const auto& group = *popup.object().GetComponent<CanvasGroup>();
    ui.ShowView(popup);
    EXPECT_EQ(group.alpha(), 0);
    Wait(0.06f);
    const float alpha = group.alpha();
    const float size = popup.object().localScale().x;
    EXPECT_GT(alpha, 0);
    EXPECT_LT(alpha, 1);

    // The two clips are separate files, yet the way out has to begin with the very alpha and scale
    // at which the way in stopped, or the popup would jump.
    ui.DismissView(popup);
    EXPECT_EQ(group.alpha(), alpha);
    EXPECT_EQ(popup.object().localScale().x, size);
    Wait(0.3f);
    EXPECT_EQ(group.alpha(), 0);
}

TEST_F(Views, MakeRoomForTheNextOne)
{
    ui.ShowView(menu);
    Wait(0.1f);
    ui.ShowView(popup);
    EXPECT_EQ(menu.object().localPosition(), Vector3(0)) << "one comes at a time: the first one arrives at once";
    Wait(0.3f);
    EXPECT_EQ(Seen(), "bar menu dimmer popup ");
    EXPECT_EQ(ui.GetTopDisplayedView(), &popup);
    EXPECT_EQ(ui.GetShowingUI<TestView>(), &menu) << "the lowest one";

    ui.DismissView(popup);
    // The two questions differ while something leaves: the top displayed view leaves out the
    // departing popup, whereas the topmost UI still counts it.
    EXPECT_EQ(ui.GetTopDisplayedView(), &menu);
    EXPECT_EQ(ui.GetTopmostUI(), &popup);
    EXPECT_EQ(Seen(), "bar dimmer menu popup ") << "the dimmer stays for the first one";
    Wait(0.3f);
    EXPECT_EQ(Seen(), "bar dimmer menu ");
}

TEST_F(Views, HideWhatTheyCoverOnlyWhileTheyStandStill)
{
    ui.ShowView(menu);
    ui.ShowView(page);
    EXPECT_EQ(Seen(), "bar menu page ");
    ui.CheckForUIVisibility();
    EXPECT_EQ(Seen(), "bar menu page ") << "beside what still moves in, the others are seen";
    Wait(0.4f);
    EXPECT_EQ(Seen(), "dimmer page ");
    // With a starting index the cover is left out of account, and the call really shows the bar
    // and the menu again. The check without an index below counts the page once more.
    EXPECT_TRUE(ui.CheckForUIVisibility(/*startingIndex*/ 0));
    EXPECT_EQ(Seen(), "bar menu dimmer page ") << "as if the page were not there";
    EXPECT_FALSE(ui.CheckForUIVisibility());

    ui.ShowView(popup);
    Wait(0.4f);
    ui.DismissView(menu);
    EXPECT_EQ(Seen(), "page dimmer popup ") << "what leaves from below a cover doesn't bring back the bar";
    Wait(0.4f);
    EXPECT_EQ(Seen(), "page dimmer popup ");

    // As soon as the cover starts to move, what lies behind it could be seen beside it, so the bar
    // is back at once and not after the slide.
    ui.DismissView(page);
    EXPECT_EQ(Seen(), "bar page dimmer popup ");
}

TEST_F(Views, LeaveTheBackKeyToTheTopOne)
{
    EXPECT_FALSE(ui.OnAndroidBackButtonPressed()) << "nobody is there";
    ui.ShowView(menu);
    EXPECT_FALSE(ui.OnAndroidBackButtonPressed()) << "on its way in";
    Wait(0.3f);
    ui.ShowView(popup);
    Wait(0.3f);
    diary.clear();
    EXPECT_TRUE(ui.OnAndroidBackButtonPressed());
    EXPECT_EQ(diary, "popup:back ");
    // The menu still stands below, but the key isn't handed down to it while the popup moves.
    ui.DismissView(popup);
    EXPECT_FALSE(ui.OnAndroidBackButtonPressed()) << "on its way out";
}

TEST_F(Views, ArriveAtOnceWhenTheScreenTurns)
{
    std::string heard;
    // Keeps the first letter of the orientation, so "LL" means two notices and that both already
    // named the landscape.
    Subscription subscription = ui.onLayoutChanged.Subscribe(
        [&](const KVNLayout& layout) { heard += NameOf(layout.orientation).substr(0, 1); });
    ui.ShowView(menu);
    ui.ShowView(popup);
    Wait(0.1f);
    // Now one view is on its way out and the other was sent in just before. The turn must settle
    // both: the menu is gone and the popup stands in place one frame later.
    ui.DismissView(menu);
    Wait(0.04f);
    engine.screen().TurnDevice(ScreenOrientation::LandscapeLeft);
    Wait(0.02f);
    EXPECT_EQ(Seen(), "bar dimmer popup ");
    EXPECT_EQ(popup.object().localPosition(), Vector3(0));
    EXPECT_FALSE(ui.IsViewAnimating());
    EXPECT_EQ(heard, "LL") << "once at once, and once more when everything has its size";
}

TEST_F(Views, AreForgottenWhenTheyAreGone)
{
    Subscription unblocked = ui.onViewUnblocked.Subscribe([] { diary += "unblocked "; });
    ui.ShowView(page);
    Wait(0.4f);
    page.object().Destroy();
    // Lets the engine finish the removal. The manager isn't told by anyone; it notices the loss in
    // its own updates during the wait below, and the diary has no "page:gone" since no view is
    // left to hear it.
    engine.RunFrame();
    diary.clear();
    Wait(0.3f);
    EXPECT_EQ(diary, "unblocked ");
    EXPECT_FALSE(ui.IsViewDisplayed());
    Wait(0.1f);
    EXPECT_EQ(Seen(), "bar ") << "nothing stays dark or hidden";
}

TEST_F(Views, HearOfTapsBesideThem)
{
    ui.ShowView(menu);
    ui.ShowView(popup);
    diary.clear();
    // Only the topmost view hears of the tap. No "will-go" follows, although the view says that a
    // tap beside it dismisses it: within this call the diary gets just the one notice.
    dimmer.DoPointerClick({});
    EXPECT_EQ(diary, "popup:beside ");
}

TEST_F(Views, ShareOneFadeOfTheDimmer)
{
    ui.ShowView(menu);
    Wait(0.1f);
    EXPECT_EQ(dimmer.darkness(), 0) << "it waits a little";
    Wait(0.06f);
    EXPECT_GT(dimmer.darkness(), 0.1f);
    EXPECT_LT(dimmer.darkness(), 0.7f);

    // The fade is only partly through here, and the second view completes it at once instead of
    // starting another.
    ui.ShowView(popup);
    EXPECT_EQ(dimmer.darkness(), 0.75f) << "the second one finds it dark";
    EXPECT_EQ(Seen(), "bar menu dimmer popup ");
    Wait(0.4f);
    // The menu still needs the dark, so the dimmer just moves down behind it without fading. It
    // starts to clear only when the last view leaves.
    ui.DismissView(popup);
    EXPECT_EQ(dimmer.darkness(), 0.75f);
    EXPECT_EQ(Seen(), "bar dimmer menu popup ");

    Wait(0.4f);
    ui.DismissView(menu);
    EXPECT_EQ(dimmer.darkness(), 0.75f);
    Wait(0.16f);
    EXPECT_GT(dimmer.darkness(), 0.1f);
    EXPECT_LT(dimmer.darkness(), 0.7f);
    Wait(0.2f);
    EXPECT_EQ(dimmer.darkness(), 0);
}

TEST_F(Views, ClearTheDimmerThatTheyGot)
{
    engine.screen().BecomeDevice({.topInset = 100});
    Wait(0.02f);
    menu.keepsToSafeArea = true;
    ui.ShowView(menu);
    Wait(0.6f);
    // Stage hands the manager only the ordinary dimmer, so this one for the safe area was made by
    // the manager itself when the menu asked for it.
    const Ref<KVNBackgroundDimmerShared> margins = ui.sharedSafeAreaDimmer;
    EXPECT_EQ(margins->GetComponent<Image>()->color(), Color::black);
    EXPECT_FALSE(dimmer.isVisible());

    // The answer changes while the view is shown. The dismissal must clear the dimmer that the
    // view was given, not the one its present answer would choose.
    menu.keepsToSafeArea = false;
    ui.DismissView(menu);
    Wait(0.6f);
    EXPECT_FALSE(margins->isVisible()) << "also when it would get another one by now";

    ui.ShowView(menu);
    // The reverse case: the menu was given the ordinary dimmer, and must get that one back after
    // the popup leaves, though it would now ask for the other.
    menu.keepsToSafeArea = true;
    ui.ShowView(popup);
    Wait(0.4f);
    ui.DismissView(popup);
    Wait(0.4f);
    EXPECT_EQ(dimmer.GetComponent<Image>()->color().a, 0.75f) << "the game behind a popup never turns black";
}

TEST_F(Stage, DimmersLetATapTakeItsOwnCallbackAway)
{
    SceneObject& object = MakeRect(canvas, "header's dimmer");
    object.AddComponent<Image>();
    auto& dimmerOfItsOwn = object.AddComponent<KVNBackgroundDimmer>();
    int taps = 0;
    // The callback drops itself and then reads its own capture. That works only if the dimmer
    // keeps the function alive until it returns. The second tap finds no callback and does
    // nothing.
    dimmerOfItsOwn.onClicked = [&taps, one = std::make_shared<int>(1)](KVNBackgroundDimmer& tapped)
    {
        tapped.onClicked = nullptr;
        taps += *one;
    };
    dimmerOfItsOwn.DoPointerClick({});
    dimmerOfItsOwn.DoPointerClick({});
    EXPECT_EQ(taps, 1);
}

TEST_F(Stage, DimmersFadeAgainAfterAFade)
{
    bool isThrough = false;
    // The second fade starts inside the callback of the first, so ending the first must not wipe
    // out the state or the callback of the second.
    dimmer.Dim(/*instant*/ false, [&] { dimmer.Clear(/*instant*/ false, [&] { isThrough = true; }); });
    Wait(0.4f);
    EXPECT_TRUE(dimmer.isVisible());
    Wait(0.4f);
    EXPECT_TRUE(isThrough);
    EXPECT_FALSE(dimmer.isVisible());
}

TEST_F(Stage, SuitsEveryScreen)
{
    struct Case
    {
        const char* story;
        Screen::Facts device;
        Vector2 size;
        LayoutAspectRatios aspectRatio;
        int dragThreshold;
    };
    // The width is 2048 units throughout and the height follows the device: 1920 / 1080 * 2048 =
    // 3640.89. The drag threshold fits a sixteenth of the dots per inch, rounded down but at least
    // 1: 480 gives 30, 264 gives 16 and 8 gives 1.
    const Case cases[] = {
        {"a phone", {1080, 1920, 480}, {2048, 3640.8889f}, LayoutAspectRatios::SixteenNine, 30},
        {"a coarse one", {640, 1136, 8}, {2048, 3635.2f}, LayoutAspectRatios::SixteenNine, 1},
        {"a tablet", {2048, 2732, 264}, {2048, 2732}, LayoutAspectRatios::FourThree, 16},
        {"a longer one", {1668, 2388, 264}, {2048, 2932.0288f}, LayoutAspectRatios::SixteenNine, 16},
    };
    EventSystem& touch = root.AddComponent<EventSystem>();
    for (const auto& [story, device, size, aspectRatio, dragThreshold] : cases)
    {
        SCOPED_TRACE(story);
        engine.screen().BecomeDevice(device);
        Wait(0.02f);
        EXPECT_NEAR(glm::distance(ui.GetCanvasSize(), size), 0, 0.01f);
        EXPECT_EQ(ui.currentLayout().aspectRatio, aspectRatio);
        EXPECT_EQ(touch.dragThreshold, dragThreshold);
    }
}

TEST_F(Stage, KeepsClearOfTheNotch)
{
    engine.screen().BecomeDevice({.width = 1024, .height = 2048, .topInset = 100, .bottomInset = 50});
    Wait(0.02f);
    // Two units per pixel turn the insets of 100 and 50 into 200 and 100. The rectangle counts
    // from the bottom, so it starts at 100 and is 4096 - 300 = 3796 high.
    EXPECT_EQ(ui.GetSafeAreaInUISpace(), (Rect{0, 100, 2048, 3796}));
    EXPECT_EQ(KVNUIManager::safeAreaTopOffset(), 200);
    EXPECT_EQ(KVNUIManager::safeAreaBottomOffset(), 100);

    SceneObject& page = MakeRect(canvas, "page");
    page.uiRect()->SetAnchors({0, 0}, {1, 1});
    ui.UpdateFullscreenRectTransformToSafeAreaSize(*page.uiRect());
    EXPECT_EQ(page.uiRect()->size(), Vector2(2048, 3796));
    // The centre of the safe area lies at 100 + 1898 = 1998, which is 50 below the centre of the
    // canvas at 2048.
    EXPECT_EQ(Vector2(page.localPosition()), Vector2(0, -50));

    // Only the top and the left are asked for, so the bottom margin of 10 stays through the turn,
    // and the inset moves from the upper edge to the left one.
    const UIRect& header =
        *Make(R"(<ui bottom="10" top="0"><KVNSafeAreaOffset offsetOptions="Top Left"/></ui>)").uiRect();
    EXPECT_EQ(header.offsetMin(), Vector2(0, 10));
    EXPECT_EQ(header.offsetMax(), Vector2(0, -200));

    engine.screen().TurnDevice(ScreenOrientation::LandscapeLeft);
    Wait(0.02f);
    EXPECT_EQ(header.offsetMin(), Vector2(200, 10));
    EXPECT_EQ(header.offsetMax(), Vector2(0));
    EXPECT_EQ(KVNUIManager::safeAreaLeftOffset(), 200) << "the notch is at the side now";
    EXPECT_EQ(KVNUIManager::safeAreaTopOffset(), 0);
}

TEST_F(Stage, MovesOnlyWhatTheNotchCovers)
{
    engine.screen().BecomeDevice({.width = 1024, .height = 2048, .topInset = 100, .bottomInset = 50});
    Wait(0.02f);
    struct Case
    {
        const char* place;
        const char* fields;
        Vector2 offsetMin, offsetMax;
    };
    // The notch is 200 units high and the lower inset 100. Without overlap mode the edge moves by
    // the whole inset. With it, only by the part that is covered: a bar that starts 150 down moves
    // 50 to -200, and one that starts 250 down stays.
    const Case cases[] = {
        {"top='0' height='300'", "offsetOptions='Top'", {-50, -300}, {50, -200}},
        {"top='0' height='300'", "offsetOptions='Top' invertOffset='Top'", {-50, -300}, {50, 200}},
        {"top='0' height='300'", "useOverlapMode='true' offsetOptions='Top'", {-50, -300}, {50, -200}},
        {"top='150' height='300'", "useOverlapMode='true' offsetOptions='Top'", {-50, -450}, {50, -200}},
        {"top='250' height='300'", "useOverlapMode='true'", {-50, -550}, {50, -250}},
        {"bottom='0' height='300'", "useOverlapMode='true' offsetOptions='Bottom'", {-50, 100}, {50, 300}},
    };
    for (const auto& [place, fields, offsetMin, offsetMax] : cases)
    {
        SCOPED_TRACE(std::string(place) + " " + fields);
        const UIRect& bar =
            *Make("<ui width='100' " + std::string(place) + "><KVNSafeAreaOffset " + fields + "/></ui>").uiRect();
        EXPECT_LT(glm::distance(bar.offsetMin(), offsetMin), 0.01f) << bar.offsetMin().y;
        EXPECT_LT(glm::distance(bar.offsetMax(), offsetMax), 0.01f) << bar.offsetMax().y;
    }

    SceneObject& list = Make("<ui><VerticalLayoutGroup padding='5'/><KVNSafeAreaPadding paddingOptions='Top Bottom' "
                             "invertPadding='Bottom'/></ui>");
    const auto padding = [&] { return list.GetComponent<LayoutGroup>()->padding(); };
    // The top gets 5 + 200 and the inverted bottom 5 - 100. Switching the object off must give
    // back the 5 it began with, or the inset would add up each time.
    EXPECT_EQ(padding(), (Padding{5, 5, 205, -95}));
    list.SetActive(false);
    EXPECT_EQ(padding(), (Padding{5, 5, 5, 5}));
}

TEST_F(Stage, TriesInventedMargins)
{
    engine.screen().BecomeDevice({.width = 1000, .height = 2000});
    Wait(0.02f);
    KVNDebugSafeAreaInsets insets{.portraitLeft = 0.1f, .portraitTop = 0.2f, .landscapeBottom = 0.1f};
    EXPECT_EQ(insets.GetCurrSafeAreaRect(), (Rect{0, 0, 1000, 2000}));
    insets.enabled = true;
    // The margins are shares of the screen in pixels: 0.1 of 1000 from the left and 0.2 of 2000
    // from the top. After the turn only the landscape share counts, 0.1 of a height of 1000.
    EXPECT_EQ(insets.GetCurrSafeAreaRect(), (Rect{100, 0, 900, 1600}));
    engine.screen().TurnDevice(ScreenOrientation::LandscapeLeft);
    Wait(0.02f);
    EXPECT_EQ(insets.GetCurrSafeAreaRect(), (Rect{0, 100, 2000, 900}));
}

TEST_F(Stage, MeasuresWhateverLiesBelowAnObject)
{
    SceneObject& page = canvas.AddChild("page without a rectangle");
    EXPECT_EQ(ui.CalculateViewSize(page), Vector2(0));
    for (const float x : {0.0f, 300.0f})
    {
        UIRect& part = *MakeRect(page, "part").uiRect();
        part.SetSizeDelta({100, 50});
        part.SetAnchoredPosition({x, 0});
    }
    // The parts are centred on 0 and 300 and each is 100 wide, so together they reach from -50 to
    // 350.
    EXPECT_EQ(ui.CalculateViewSize(page), Vector2(400, 50));
}

TEST_F(Stage, HasACameraThatSeesTheCanvas)
{
    for (const ScreenOrientation held : {ScreenOrientation::Portrait, ScreenOrientation::LandscapeLeft})
    {
        engine.screen().TurnDevice(held);
        Wait(0.02f);
        const Vector2 screen(engine.screen().width(), engine.screen().height());
        EXPECT_LT(
            glm::distance(Vector2(ui.GetUiCamera().WorldToScreen(ui.GetUiRoot().worldCorners()[2])), screen), 0.01f);
        EXPECT_LT(
            glm::distance(ui.GetCanvasSize(), ui.GetCanvasSizeForOrientation(held == ScreenOrientation::Portrait)),
            0.01f);
    }
}

TEST_F(Views, DarkenInAnotherColor)
{
    std::string story;
    dimmer.SetOnDimTweenStartedCallback([&](bool instant) { story += instant ? "dark " : "dim "; });
    dimmer.SetOnClearTweenStartedCallback([&](bool) { story += "clear "; });
    const auto darknessBehindAPopup = [&]
    {
        ui.ShowView(popup);
        // Set anew for each popup. In the story "done" appears once, after the dimming, and not
        // again after the clearing.
        dimmer.SetOnTweenCompleteCallback([&] { story += "done "; });
        Wait(0.4f);
        // Copied before the dismissal, because clearing fades the colour of the same image.
        const Color color = dimmer.GetComponent<Image>()->color();
        ui.DismissView(popup);
        Wait(0.4f);
        return color;
    };
    ui.SetBackgroundDimmerColor({1, 0, 0, 0.5f});
    EXPECT_EQ(darknessBehindAPopup(), (Color{1, 0, 0, 0.5f}));
    EXPECT_EQ(story, "dim done clear ");
    ui.ResetBackgroundDimmerColor();
    EXPECT_EQ(darknessBehindAPopup(), (Color{0, 0, 0, 0.75f}));
}
