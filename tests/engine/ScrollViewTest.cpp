/*
 * Drives a scroll view with simulated fingers, wheel turns and direct calls, and reads back where
 * its content ends up. The fixture builds the scene and lets it settle, and its helpers queue
 * input and then run frames of 1/60 second, since the tests look at the view after it has had
 * frames to react. Positions are normalized: 1 is the top of the content and 0 its end, with 2000
 * units between them, the 3000 of the content less the 1000 in view. The two counters collect
 * clicks and change events, and tests reset the second one where they measure it.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Clip.h"
#include "engine/interface/Image.h"

namespace
{
/// A view of 1000 by 1000 units on as many pixels, and behind it a content three times as high with a button on top.
struct Scrolling : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& canvas = engine.world().root().AddChild("canvas");
    ScrollView* view = nullptr;
    SceneObject* content = nullptr;
    int numClicks = 0, numChanges = 0;

    // The screen gets its size before the canvas updates, so that 1000 reference units fall on
    // 1000 pixels and the tests can use the same numbers for both.
    Scrolling()
    {
        engine.screen().BecomeDevice({.width = 1000, .height = 1000});
        engine.world().root().AddComponent<EventSystem>();
        canvas.AddComponent<UIRect>();
        canvas.AddComponent<Canvas>().referenceResolution = {1000, 1000};
        canvas.GetComponent<Canvas>()->ForceUpdate();

        SceneObject& object = Add(canvas, {1000, 1000});
        content = &Add(object, {1000, 3000});
        // The content's center lies 1000 below the view's, so its upper edge is at -1000 + 1500 =
        // 500, level with the view's.
        content->uiRect()->SetAnchoredPosition({0, -1000});
        view = &object.AddComponent<ScrollView>();
        view->content = content->uiRect();
        view->horizontal = false;
        view->onValueChanged.AddListener([this](Vector2) { ++numChanges; });
        SceneObject& button = Add(*content, {1000, 100});
        // The button covers 1400 to 1500 above the content's center, which is 900 to 1000 on the
        // screen while the list is at the top.
        button.uiRect()->SetAnchoredPosition({0, 1450});
        button.AddComponent<Button>().onClick.AddListener([this] { ++numClicks; });
        Wait(0.1f);
    }

    static SceneObject& Add(SceneObject& parent, Vector2 size)
    {
        SceneObject& object = parent.AddChild("");
        object.AddComponent<UIRect>().SetSizeDelta(size);
        object.AddComponent<Image>();
        return object;
    }
    void Frame()
    {
        engine.clock().Sleep(1 / 60.0);
        engine.RunFrame();
    }
    // Runs whole frames until the time is used up, so 0.1 seconds takes at least six.
    void Wait(float seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60.0f)
            Frame();
    }
    // The finger stays down afterwards, so that a test can look at the held view; Lift has to
    // follow. With equal ends and one frame this is the first half of a tap.
    void Drag(float fromY, float toY, int frames = 10)
    {
        engine.input().PressFinger(1, {500, fromY});
        Frame();
        for (int frame = 1; frame <= frames; ++frame)
        {
            engine.input().MoveFinger(
                1, {500, fromY + (toY - fromY) * static_cast<float>(frame) / static_cast<float>(frames)});
            Frame();
        }
    }
    void Lift(float y)
    {
        engine.input().LiftFinger(1, {500, y});
        Frame();
    }
    float position() const { return view->normalizedPosition().y; }
};
}  // namespace

TEST_F(Scrolling, KeepsItsContentWhileItIsShrunkToNothing)
{
    // At scale zero there is no way back from world to local coordinates, so a position worked out
    // in that time would be lost for good.
    canvas.children().front()->SetLocalScale(Vector3(0));
    Wait(0.1f);
    canvas.children().front()->SetLocalScale(Vector3(1));
    Wait(0.1f);
    EXPECT_EQ(content->uiRect()->anchoredPosition(), Vector2(0, -1000));
}

TEST_F(Scrolling, FollowsTheFingerAndCoasts)
{
    EXPECT_EQ(position(), 1) << "the top";
    // The finger starts on the button and pulls 400 units down, which would be 1 + 400 / 2000 =
    // 1.2 if the content followed fully.
    Drag(950, 1150 - 600);
    EXPECT_GT(position(), 1) << "pulled over the edge";
    EXPECT_LT(position(), 1.2f) << "but not as far as the finger";
    Lift(550);
    Wait(1);
    EXPECT_EQ(position(), 1) << "it comes back";

    // Within its range the content follows one to one: 400 units up are 400 / 2000 = 0.2. The
    // finger moves until the last frame, so the list still has speed when it is let go.
    Drag(200, 600);
    EXPECT_NEAR(position(), 0.8f, 0.001f);
    Lift(600);
    Wait(0.5f);
    const float coasted = position();
    EXPECT_LT(coasted, 0.7f);
    EXPECT_EQ(numClicks, 0);

    engine.input().PressFinger(1, {500, 500});
    Wait(0.2f);
    EXPECT_NEAR(position(), coasted, 0.03f) << "a finger stops it";
    Lift(500);

    // Five seconds let any motion die out. The counter is reset after them, because the earlier
    // movement has raised it.
    Wait(5);
    numChanges = 0;
    Wait(1);
    EXPECT_EQ(numChanges, 0) << "at rest";
}

TEST_F(Scrolling, StopsUnderATapThatPressesNothing)
{
    // The content itself becomes clickable, so a tap anywhere on it could count. The first tap
    // merely catches the coasting list.
    content->AddComponent<Button>().onClick.AddListener([this] { ++numClicks; });
    Drag(200, 600);
    Lift(600);
    for (const int expected : {0, 1})
    {
        Drag(500, 500, /*frames*/ 1);
        Lift(500);
        EXPECT_EQ(numClicks, expected) << "only the second tap, when it stands";
    }
}

TEST_F(Scrolling, FollowsAMouseWheel)
{
    // Queues two equal turns before a frame runs, so both must be added up, and then waits for the
    // glide to end.
    const auto turn = [&](Vector2 notches)
    {
        engine.input().TurnWheel({{500, 500}, notches});
        engine.input().TurnWheel({{500, 500}, notches});
        Wait(0.5f);
        return position();
    };
    EXPECT_EQ(turn({0, 1}), 1) << "there is nothing above";
    const float oneTurn = 1 - turn({0, -1});
    EXPECT_GT(oneTurn, 0.2f);
    // A whole view height is 1000 / 2000 = 0.5. Staying below it keeps part of the old view on the
    // screen.
    EXPECT_LT(oneTurn, 0.5f) << "never past something unseen";
    EXPECT_NEAR(turn({0, -0.5f}), 1 - 1.5f * oneTurn, 1e-3f);
    EXPECT_EQ(turn({0, -100}), 0);

    Drag(500, 500, /*frames*/ 1);
    EXPECT_EQ(turn({0, 1}), 0) << "a finger holds it";
    Lift(500);
    EXPECT_EQ(turn({0, 100}), 1);

    engine.input().TurnWheel({{500, 500}, {0, -1}});
    Frame();
    const float onItsWay = position();
    // The rest of a glide shrinks by exp(-GLIDING * time). After one frame of 1/60 second this
    // share of the notch is still to come, and turning back by just as much cancels it. The value
    // holds only for the frame length used in Frame().
    engine.input().TurnWheel({{500, 500}, {0, std::exp(-ScrollView::GLIDING / 60)}});
    Wait(0.5f);
    EXPECT_NEAR(position(), onItsWay, 1e-3f) << "turned back in its flight, it stops";

    view->horizontal = true;
    view->vertical = false;
    content->uiRect()->SetSizeDelta({3000, 1000});
    view->ResetToBeginning();
    // The content is no higher than the view now, so y stays at 1 while the vertical wheel moves
    // x.
    EXPECT_NEAR(turn({0, -1}), 1, 1e-5f);
    EXPECT_NEAR(view->normalizedPosition().x, oneTurn, 1e-3f) << "a list that goes across follows as well";
}

TEST_F(Scrolling, CanBeSetByCode)
{
    view->SetVerticalNormalizedPosition(0.25f);
    EXPECT_NEAR(position(), 0.25f, 1e-5f);
    numChanges = 0;
    // A center at 0 is halfway between -1000 and 1000, hence 0.5. One event is expected although
    // several frames pass.
    content->uiRect()->SetAnchoredPosition({0, 0});
    Wait(0.1f);
    EXPECT_EQ(numChanges, 1) << "whoever moves it";
    EXPECT_EQ(position(), 0.5f);

    view->movementType = ScrollMovement::Clamped;
    // Each drag covers 800 units, or 0.4: from 0.5 to about 0.1, and then against the end, where
    // Clamped lets nothing go over.
    for (int drag = 0; drag < 2; ++drag)
    {
        Drag(100, 900);
        EXPECT_GE(position(), 0);
        Lift(900);
    }
    EXPECT_EQ(position(), 0);

    content->uiRect()->SetHeight(500);
    Wait(1);
    EXPECT_EQ(position(), 1) << "what fits lies at the top";
    EXPECT_EQ(content->uiRect()->worldCorners()[1].y, 500);
}

TEST_F(Scrolling, HidesWhatIsClippedFromFingers)
{
    // The view shrinks around its middle and shows the pixels from 300 to 700. At the top of the
    // list the button covers 600 to 700.
    view->object().uiRect()->SetHeight(400);
    view->object().AddComponent<Clip>();
    view->SetVerticalNormalizedPosition(1);
    Wait(0.1f);
    const auto tap = [&](float y)
    {
        engine.input().PressFinger(1, {500, y});
        Frame();
        Lift(y);
    };
    tap(690);
    EXPECT_EQ(numClicks, 1);
    // Now the button reaches from 660 to 760, so a tap at 710 is on it but outside the clip.
    content->uiRect()->SetAnchoredPosition(content->uiRect()->anchoredPosition() + Vector2(0, 60));
    tap(710);
    EXPECT_EQ(numClicks, 1);
}

TEST_F(Scrolling, BringsAnItemIntoView)
{
    const UIRect& first = *content->children()[0]->uiRect();
    UIRect& late = *Add(*content, {1000, 100}).uiRect();
    late.SetAnchoredPosition({0, -500});
    EXPECT_FALSE(view->IsItemVisible(late));

    // The item's upper edge is 1500 + 450 = 1950 below the top of the content, and 1 - 1950 / 2000
    // = 0.025.
    view->AutoPositionToItem(late);
    EXPECT_NEAR(position(), 0.025f, 1e-5f) << "at the top of the view";
    EXPECT_TRUE(view->IsItemVisible(late));
    EXPECT_FALSE(view->IsItemVisible(first));

    // Centering scrolls by 2000 - 500 = 1500 units, and the offset takes 100 back: 1 - 1400 / 2000
    // = 0.3.
    view->AutoPositionToItem(late, {0, 100}, /*center*/ true);
    EXPECT_NEAR(position(), 0.3f, 1e-5f) << "in the middle, a little above its own";
    view->AutoPositionToItem(first, Vector2(0), /*center*/ true);
    EXPECT_EQ(position(), 1) << "no further than the list goes";
}

TEST_F(Scrolling, KnowsOnlyItsOwnItems)
{
    // Add names its objects with an empty string, which is why the parentheses in the message are
    // empty.
    const UIRect& foreign = *Add(canvas, {1000, 100}).uiRect();
    ConsoleWatch::ExpectError("You can not check for visibility of an item () that is not a child of the scroll rect");
    EXPECT_FALSE(view->IsItemVisible(foreign));
    ConsoleWatch::ExpectError("Scroll rect checking visibility of itself!");
    EXPECT_TRUE(view->IsItemVisible(view->rect()));
    ConsoleWatch::ExpectError("You can not auto position the scroll rect to itself!");
    // Moves away from the starting position first; otherwise a refused call could not be told from
    // one that went to the top.
    view->ResetToBottom();
    EXPECT_EQ(view->AutoPositionToItem(view->rect()), Vector2(0));
    EXPECT_EQ(position(), 0) << "stays";
    view->ResetToBeginning();
    EXPECT_EQ(position(), 1);
}
