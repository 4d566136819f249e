/*
 * Puts fingers on a screen and checks which buttons, sliders, sheets and boxes feel them. A
 * finger's report goes to the engine's input and is handled by the EventSystem in the next frame,
 * which is why the helpers Press, Move and Lift each run one. Places of fingers are pixels, sizes
 * of the interface are canvas units: the 1000 pixels across make 2048 units, so a pixel is 2.048
 * units. Most tests use the same paper with two buttons; the last one hides the canvas to reach
 * the world behind it.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/PointerTrigger.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/UIRect.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/Camera.h"

namespace
{
/// Fills the room that it gets with rows.
struct FillingList : Component
{
    // Adds children while the layout is still at work. Each row counts for 10 units, so a height
    // of 400 makes 40 rows, and the loop ends because each round adds one.
    void DoRectChanged() override
    {
        while (static_cast<float>(object().children().size()) * 10 < rect().size().y)
        {
            SceneObject& row = object().AddChild("row");
            row.AddComponent<UIRect>();
            row.AddComponent<Image>();
        }
    }
};

struct Paper : Component, PointerDragHandler
{
    // A "?" in the diary would mean that the event wasn't marked as a drag when the drag began.
    void DoBeginDrag(const PointerEvent& event) override { diary += event.isDragging ? "begin " : "?"; }
    void DoDrag(const PointerEvent& event) override { way += event.movement; }
    void DoEndDrag(const PointerEvent&) override { diary += "end "; }
    std::string diary;
    Vector2 way{0};
};

/// A screen of 1000 by 2000 pixels, covered by a sheet of paper with two overlapping buttons in its middle.
struct Fingers : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& canvas = engine.world().root().AddChild("canvas");
    SceneObject* paper = nullptr;
    Button *low = nullptr, *high = nullptr;
    std::string clicks;

    Fingers()
    {
        engine.screen().BecomeDevice({.width = 1000, .height = 2000});
        engine.world().root().AddComponent<EventSystem>();
        canvas.AddComponent<UIRect>();
        canvas.AddComponent<Canvas>();
        // Larger than the canvas of 2048 x 4096 units, so a finger that misses the buttons still
        // meets the paper.
        paper = &Add(canvas, "paper", Vector2(0), Vector2(3000, 5000));
        paper->AddComponent<Paper>();
        // In units from the middle, low reaches from -200 to 200 and high from 0 to 400. They
        // share the right half of low, where high wins as the later child.
        low = &Add(*paper, "low", {0, 0}, {400, 400}).AddComponent<Button>();
        high = &Add(*paper, "high", {200, 0}, {400, 400}).AddComponent<Button>();
        for (Button* button : {low, high})
            button->onClick.AddListener([=, this] { clicks += button->object().name + " "; });
    }

    SceneObject& Add(SceneObject& parent, const char* name, Vector2 place, Vector2 size)
    {
        SceneObject& object = parent.AddChild(name);
        object.AddComponent<UIRect>().SetSizeDelta(size);
        object.uiRect()->SetAnchoredPosition(place);
        object.AddComponent<Image>();
        return object;
    }
    void Press(Vector2 pixel) { engine.input().PressFinger(1, pixel), engine.RunFrame(); }
    void Move(Vector2 pixel) { engine.input().MoveFinger(1, pixel), engine.RunFrame(); }
    void Lift(Vector2 pixel) { engine.input().LiftFinger(1, pixel), engine.RunFrame(); }
    std::string Tap(Vector2 pixel)
    {
        // Forgets earlier clicks, so the result tells of this tap alone.
        clicks.clear();
        Press(pixel);
        Lift(pixel);
        return clicks;
    }
};

// RIGHT is 50 pixels or 102.4 units from the middle, where both buttons lie; LEFT is as far on the
// other side and meets only low. FAR is 1024 units from the middle, well off both, on the bare
// paper.
constexpr Vector2 MIDDLE{500, 1000}, RIGHT{550, 1000}, LEFT{450, 1000}, FAR{500, 1500};
}  // namespace

TEST_F(Fingers, TouchWhatLiesOnTop)
{
    EXPECT_EQ(canvas.uiRect()->size(), Vector2(2048, 4096)) << "the short side has 2048 units";
    EXPECT_EQ(Tap(LEFT), "low ");
    EXPECT_EQ(Tap(RIGHT), "high ") << "where both lie";

    // The glass covers 50 to 150 units from the middle and so the point at 102.4. A transparent
    // image still stops the finger; only receivesPointer lets it through.
    Add(*high->object().parent(), "glass", {100, 0}, {100, 100}).GetComponent<Image>()->SetColor(Color::clear);
    EXPECT_EQ(Tap(RIGHT), "") << "blocked, though nothing is seen there";
    paper->Find("glass")->GetComponent<Image>()->receivesPointer = false;
    EXPECT_EQ(Tap(RIGHT), "high ");

    high->object().SetActive(false);
    EXPECT_EQ(Tap(RIGHT), "low ");
    // The switched-off button keeps its image, and that still catches the finger.
    low->SetEnabled(false);
    EXPECT_EQ(Tap(RIGHT), "") << "a switched-off button still blocks";
}

TEST_F(Fingers, TouchAListThatFillsItselfMeanwhile)
{
    SceneObject& page = Add(*paper, "page", {0, 0}, {400, 400});
    page.AddComponent<VerticalLayoutGroup>();
    SceneObject& banner = Add(page, "banner", {0, 0}, {400, 300});
    SceneObject& list = Add(page, "list", {0, 0}, {400, 0});
    list.AddComponent<LayoutElement>().SetFlexibleHeight(1);
    list.AddComponent<FillingList>();
    engine.RunFrame();
    // The banner leaves the list 100 of the page's 400 units, enough for about ten rows.
    EXPECT_LT(list.children().size(), 20u);

    banner.SetActive(false);
    // No frame runs between hiding the banner and this tap, so the list grows to 400 units and
    // adds its rows in the very frame that handles the press. The page covers the buttons, hence
    // no click.
    EXPECT_EQ(Tap(LEFT), "");
    EXPECT_GE(list.children().size(), 40u);
}

TEST_F(Fingers, ShowAPressInTheSameFrame)
{
    Press(RIGHT);
    EXPECT_EQ(high->state(), SelectionState::Pressed);
    // Five pixels don't make a drag yet; the 16 of the next test do.
    Move(RIGHT + Vector2(0, 5));
    EXPECT_EQ(high->state(), SelectionState::Pressed) << "a tap may tremble";
    Lift(RIGHT);
    EXPECT_EQ(high->state(), SelectionState::Normal);
    EXPECT_EQ(clicks, "high ");

    low->SetInteractable(false);
    EXPECT_EQ(low->state(), SelectionState::Disabled);
    // The group on the paper switches off all buttons below it, and their state shows it without a
    // frame in between.
    paper->AddComponent<CanvasGroup>().SetInteractable(false);
    EXPECT_EQ(high->state(), SelectionState::Disabled);
    EXPECT_EQ(Tap(RIGHT), "") << "nor does the one below answer";
}

TEST_F(Fingers, DragWhatLiesBelowAButtonInsteadOfClickingIt)
{
    Press(RIGHT);
    // The button itself takes no drags, so the drag goes to the paper that holds it, and the press
    // is taken back.
    Move(RIGHT + Vector2(0, 16));
    EXPECT_EQ(high->state(), SelectionState::Normal);
    Lift(RIGHT + Vector2(3, 20));
    EXPECT_EQ(clicks, "");
    EXPECT_EQ(paper->GetComponent<Paper>()->diary, "begin end ");
    // The way is complete: the 16 pixels that started the drag count, and so do the 3 and 4 that
    // came with the lift.
    EXPECT_EQ(paper->GetComponent<Paper>()->way, Vector2(3, 20));
}

TEST_F(Fingers, DoNotClickWhatTheyLeftOrLost)
{
    // Otherwise the paper would take the long move as a drag, and the button couldn't become
    // pressed again when the finger returns.
    paper->GetComponent<Paper>()->SetEnabled(false);
    Press(RIGHT);
    Move(FAR);
    EXPECT_EQ(high->state(), SelectionState::Normal);
    Move(RIGHT);
    EXPECT_EQ(high->state(), SelectionState::Pressed) << "it came back";
    Move(FAR);
    Lift(FAR);
    EXPECT_EQ(clicks, "");

    Press(RIGHT);
    // A cancelled finger counts as gone, not as lifted, so no click follows even though it was
    // still on the button.
    engine.input().CancelAllFingers();
    engine.RunFrame();
    EXPECT_EQ(clicks, "");
    EXPECT_EQ(high->state(), SelectionState::Normal);

    Press(RIGHT);
    // The target vanishes under the finger; the lift afterwards must cope with a press whose
    // button no longer exists.
    high->object().Destroy();
    engine.RunFrame();
    Lift(RIGHT);
    EXPECT_EQ(clicks, "");
}

TEST_F(Fingers, AreKeptOffForAsLongAsSomebodyWants)
{
    Press(RIGHT);
    // Each handle keeps the fingers off for as long as it lives. The press from before is dropped,
    // and after the first handle is gone, the second still blocks.
    std::shared_ptr<void> first = EventSystem::Block(), second = EventSystem::Block();
    Lift(RIGHT);
    EXPECT_EQ(high->state(), SelectionState::Normal);
    first.reset();
    Tap(RIGHT);
    EXPECT_EQ(clicks, "");
    second.reset();
    EXPECT_EQ(Tap(RIGHT), "high ");
}

TEST_F(Fingers, CountOneAtATime)
{
    // The finger on the paper came first, so the second one does nothing, though it taps right on
    // a button.
    engine.input().PressFinger(1, FAR);
    engine.input().PressFinger(2, RIGHT);
    engine.RunFrame();
    engine.input().LiftFinger(2, RIGHT);
    engine.RunFrame();
    EXPECT_EQ(clicks, "");
}

TEST_F(Fingers, SwitchAndSlide)
{
    std::string changes;
    auto& toggle = low->object().AddChild("toggle").AddComponent<UIRect>().object().AddComponent<Toggle>();
    toggle.object().AddComponent<Image>();
    toggle.onValueChanged.AddListener([&](bool isOn) { changes += isOn ? "on " : "off "; });
    toggle.SetIsOn(true);
    // Setting the same value again announces nothing, so "on" appears once.
    toggle.SetIsOn(true);
    // The edge of high runs through the middle and would catch the tap meant for the toggle.
    high->object().SetActive(false);
    Tap(MIDDLE);
    EXPECT_EQ(changes, "on off ");
    // The toggle lies within low and keeps the click for itself.
    EXPECT_EQ(clicks, "");

    auto& slider = Add(*paper, "slider", {0, 0}, {1024, 100}).AddComponent<Slider>();
    slider.fill = &slider.object().AddChild("fill").AddComponent<UIRect>();
    slider.fill->SetAnchors({0, 0}, {1, 1});
    slider.fill->SetSizeDelta({0, 0});
    // The slider's 1024 units are 500 pixels, from 250 to 750. Pixel 625 is three quarters of the
    // way, so the fill gets 768 units.
    Press({625, 1000});
    EXPECT_NEAR(slider.value(), 0.75f, 1e-4);
    EXPECT_NEAR(slider.fill->size().x, 768, 0.1);
    // Beyond the end the value stops at 1. The finger also left the slider upwards, but it goes on
    // steering it, and the paper gets no drag.
    Move({900, 1200});
    EXPECT_EQ(slider.value(), 1);
    EXPECT_EQ(paper->GetComponent<Paper>()->diary, "");
}

TEST_F(Fingers, FindCanvasesThatLieOver)
{
    SceneObject& first = engine.world().root().AddChild("loading");
    first.AddComponent<UIRect>();
    first.AddComponent<Canvas>();
    Add(first, "cover", {0, 0}, {5000, 5000});
    // Of two canvases with the same order, the later one lies on top, and its cover takes the tap.
    EXPECT_EQ(Tap(RIGHT), "");
    first.GetComponent<Canvas>()->order = -1;
    EXPECT_EQ(Tap(RIGHT), "high ");
}

TEST(CanvasSize, FollowsScreenAndReference)
{
    struct Case
    {
        const char* story;
        int width, height;
        Vector2 reference;
        std::optional<float> match;
        Vector2 expected;
    };
    // Upright, 1080 / 2048 is the scale and 1920 divided by it gives 3640.8889. Without a match
    // the shorter side decides. In between, the scales 400 / 100 = 4 and 100 / 100 = 1 are blended
    // by their ratio, not their sum: the result is 2, which gives 200 x 50.
    const Case cases[] = {
        {"upright, by width", 1080, 1920, {2048, 2732}, 0, {2048, 3640.8889f}},
        {"sideways, by height", 1920, 1080, {2732, 2048}, 1, {3640.8889f, 2048}},
        {"the shorter side", 1920, 1080, {2048, 2048}, {}, {3640.8889f, 2048}},
        {"in between", 400, 100, {100, 100}, 0.5f, {200, 50}},
    };
    for (const auto& [story, width, height, reference, match, expected] : cases)
    {
        SCOPED_TRACE(story);
        Engine engine(std::make_unique<ManualClock>());
        SceneObject& object = engine.world().root().AddChild("canvas");
        auto& rect = object.AddComponent<UIRect>();
        auto& canvas = object.AddComponent<Canvas>();
        canvas.referenceResolution = reference;
        canvas.match = match;
        canvas.camera = &engine.world().root().AddChild("camera").AddComponent<Camera>();
        // The screen changes after the canvas is set up, and no frame runs, so the size has to
        // follow as soon as it is asked for.
        engine.screen().BecomeDevice({.width = width, .height = height});
        EXPECT_NEAR(rect.size().x, expected.x, 1e-2);
        EXPECT_NEAR(rect.size().y, expected.y, 1e-2);
        EXPECT_NEAR(canvas.scaleFactor(), static_cast<float>(width) / expected.x, 1e-5);
        // A canvas with a camera must fill its view exactly: the right edge, taken through the
        // world, lands on the last pixel column's edge.
        EXPECT_NEAR(canvas.camera->WorldToScreen(rect.worldCorners()[2]).x, width, 1e-2);
    }
}

TEST_F(Fingers, TouchBoxesOfTheWorldBelowTheInterface)
{
    canvas.SetActive(false);
    SceneObject& world = engine.world().root().AddChild("world");
    SceneObject& eye = world.AddChild("camera");
    eye.AddComponent<Camera>().orthographicSize = 10;  // 10 units across, 20 upwards
    std::string diary;
    const auto addThing = [&](const char* name, Vector3 place, Vector3 size)
    {
        SceneObject& thing = world.AddChild(name);
        thing.SetLocalPosition(place);
        auto& box = thing.AddComponent<BoxCollider>();
        box.size = size;
        box.receivesPointer = true;
        auto& trigger = thing.AddComponent<PointerTrigger>();
        const std::string letter(1, name[0]);
        // The letter is copied because it ends with this call, while the listeners live on. In the
        // diary v means down, ^ up, ! a click and ~ a drag.
        trigger.onPointerDown.AddListener([&, letter](const PointerEvent&) { diary += letter + "v "; });
        trigger.onPointerUp.AddListener([&, letter](const PointerEvent&) { diary += letter + "^ "; });
        trigger.onPointerClick.AddListener([&, letter](const PointerEvent&) { diary += letter + "! "; });
        trigger.onDrag.AddListener([&, letter](const PointerEvent&) { diary += letter + "~ "; });
        return &thing;
    };
    // A unit is 100 pixels here, so this box reaches 100 pixels from the middle each way, and the
    // drag of 50 below stays on it. The far box is wider and lies behind it.
    SceneObject* near = addThing("near", {0, 0, 10}, {2, 2, 1});
    addThing("far", {0, 0, 20}, {8, 8, 1});

    Tap(MIDDLE);
    EXPECT_EQ(diary, "nv n^ n! ") << "only the nearest feels it";
    diary.clear();
    Press(MIDDLE);
    Move(MIDDLE + Vector2(0, 50));
    Lift(MIDDLE + Vector2(0, 50));
    // Unlike a button, the trigger gets its click even after a drag.
    EXPECT_EQ(diary, "nv n~ n^ n! ") << "who listens decides what the drag was for";

    diary.clear();
    // A box scaled to nothing can't be hit, so the finger reaches the one behind.
    near->SetLocalScale(Vector3(0));
    Tap(MIDDLE);
    EXPECT_EQ(diary, "fv f^ f! ");
    diary.clear();
    // The far box begins at 19.5, beyond this plane, and the near one is still scaled to nothing,
    // so the tap meets neither.
    eye.GetComponent<Camera>()->farPlane = 15;
    Tap(MIDDLE);
    canvas.SetActive(true);
    eye.GetComponent<Camera>()->farPlane = 100;
    EXPECT_EQ(Tap(MIDDLE), "high ");
    EXPECT_EQ(diary, "") << "neither what the camera doesn't see nor what lies below the interface";
}
