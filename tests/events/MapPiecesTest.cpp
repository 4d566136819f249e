/*
 * Tests the pieces of the event map one by one: where blockers stand, the world-space button, the
 * spline path, the scenery and the dashed path. Most objects are made from template text by Make,
 * so reading their attributes is tested along with their behaviour. The button tests send finger
 * touches through the engine's input and compare a diary of the listeners that were called. The
 * others ask the components directly.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "engine/world/Camera.h"
#include "events/map/VYKSagaMapDefinitions.h"
#include "events/map/VYKSagaMapImageHolder.h"
#include "events/map/VYKSplinePath.h"
#include "events/map/VYKWeeklyEventsPathGenerator.h"
#include "events/map/VYKWorldSpaceButton2D.h"

TEST(EventMapBlocker, StandsEveryFewLevelsExceptWhereItMayNot)
{
    struct Case
    {
        const char* story;
        int distance;
        std::vector<BlockerExcludeRange> excluded;
        BlockerExclusionMode mode;
        int highestLevel, expected;
    };
    using enum BlockerExclusionMode;
    // With a distance of 5 the regular places are 6, 11, 16, and a level already reached no longer
    // counts. From range to range: 6 lies in the first, which leads to 8, and 8 in the second,
    // which leads to 9. The last case has the same ranges of trouble in the other order: 6 passes
    // the first, the second leads to 8, and there it stays.
    const Case cases[] = {
        {"before the first", 5, {}, NextLevel, 1, 6},
        {"just below it", 5, {}, NextLevel, 5, 6},
        {"on it", 5, {}, NextLevel, 6, 11},
        {"over a range to its end", 5, {{6, 10}}, NextLevel, 1, 11},
        {"over a range to the next regular place", 5, {{6, 10}}, SkipPosition, 1, 16},
        {"from range to range", 5, {{6, 7}, {8, 8}}, NextLevel, 1, 9},
        {"a range that was passed isn't asked again", 5, {{8, 9}, {6, 7}}, NextLevel, 1, 8},
    };
    for (const auto& [story, distance, excluded, mode, highestLevel, expected] : cases)
    {
        SCOPED_TRACE(story);
        VYKSagaMapDefinitions definitions;
        definitions.blockerLevelsDistance = distance;
        definitions.excludedBlockerLevels = excluded;
        definitions.blockerExclusionMode = mode;
        EXPECT_EQ(definitions.GetBlockerTargetLevel(highestLevel), expected);
    }
}

namespace
{
/// Makes what a template says below an object of the world.
SceneObject& Make(Engine& engine, const std::string& content)
{
    const std::filesystem::path path = DataFolder::Path() / "made.xml";
    // Each call overwrites the same file, which is fine because the object has been made before
    // the call returns. The world owns it; the caller gets only a reference.
    Files::Write(path, content);
    return Template::Read(path)->Instantiate(engine.world().root());
}

/// A button of 4 x 4 units before a camera that sees 10 x 20, on a phone with a notch of 200 pixels.
struct WorldButton : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    VYKWorldSpaceButton2D* button = nullptr;
    std::string diary;
    std::vector<Subscription> subscriptions;

    WorldButton()
    {
        // The screen is set up before the screen manager's first update, so that this already
        // finds the notch.
        engine.screen().BecomeDevice({.width = 1000, .height = 2000, .topInset = 200});
        SceneObject& root = engine.world().root();
        root.AddComponent<EventSystem>();
        root.AddComponent<KVNAppScreenManager>().DoFirstUpdate();
        root.AddChild("camera").AddComponent<Camera>().orthographicSize = 10;
        button = &Make(engine,
            R"(<object name="button" position="0 7 5"><BoxCollider size="4 8 1" receivesPointer="true"/><PointerTrigger/>
            <VYKWorldSpaceButton2D eventTrigger="."/></object>)")
                      .Need<VYKWorldSpaceButton2D>();
        // Makes a listener that writes down one word. The space at the end of each word keeps the
        // diary readable as a sequence.
        const auto note = [this](const char* word) { return [this, word](Vector2) { diary += word; }; };
        // The subscriptions have to be kept: a listener is called only as long as its subscription
        // lives.
        subscriptions.push_back(button->AddOnPointerDownListener(note("down ")));
        subscriptions.push_back(button->AddOnPointerUpListener(note("up ")));
        subscriptions.push_back(button->AddOnClickListener(note("click ")));
        subscriptions.push_back(button->AddOnPointerDownWhileNotInteractableListener(note("(down) ")));
        subscriptions.push_back(button->AddOnPointerUpWhileNotInteractableListener(note("(up) ")));
        subscriptions.push_back(button->AddOnClickWhileNotInteractableListener([this] { diary += "(click) "; }));
    }

    std::string Touch(std::initializer_list<Vector2> way)
    {
        diary.clear();
        engine.input().PressFinger(1, *way.begin());
        // The frame comes before the move, so the press is seen at the first point before the
        // finger goes anywhere. The frame after the loop sees the last point, and only then is the
        // finger lifted. The way must have at least one point.
        for (const Vector2 pixel : way)
            engine.RunFrame(), engine.input().MoveFinger(1, pixel);
        engine.RunFrame();
        engine.input().LiftFinger(1, *std::prev(way.end()));
        engine.RunFrame();
        return diary;
    }
};

// 2000 pixels show 20 units, so a unit is 100 pixels and the button's centre at (0, 7) falls on
// (500, 1700). ABOVE_IT is at a height of 7.5 and still on the collider; BESIDE_IT is at x = -4,
// beyond its edge at -2. BELOW_NOTCH would hit the collider too, but lies above 1800, where the
// safe area ends.
constexpr Vector2 ON_IT{500, 1700}, ABOVE_IT{500, 1750}, BESIDE_IT{100, 1700}, BELOW_NOTCH{500, 1950};
}  // namespace

TEST_F(WorldButton, TellsOfPressesAndClicks)
{
    EXPECT_EQ(Touch({ON_IT}), "down up click ");
    button->SetInteractable(false);
    EXPECT_EQ(Touch({ON_IT}), "(down) (up) (click) ");
    button->SetInteractable(true);
    EXPECT_EQ(Touch({BELOW_NOTCH}), "") << "beside the safe area";

    // Cancels from within the press itself. The release must still be told, only the click is
    // dropped.
    subscriptions.push_back(button->AddOnPointerDownListener([this](Vector2) { button->CancelButtonClick(); }));
    EXPECT_EQ(Touch({ON_IT}), "down up ");
    // Ends the cancelling listener, which was added last.
    subscriptions.pop_back();
    EXPECT_EQ(Touch({ON_IT}), "down up click ") << "only that press was cancelled";
}

TEST_F(WorldButton, MayForgetAPressThatHasLeftIt)
{
    EXPECT_EQ(Touch({ON_IT, BESIDE_IT, ABOVE_IT}), "down up click ");
    button->SetCancelOnDrag(true);
    // The same way as before, but now leaving the button costs the click even though the finger
    // comes back.
    EXPECT_EQ(Touch({ON_IT, BESIDE_IT, ABOVE_IT}), "down up ");
    EXPECT_EQ(Touch({ON_IT}), "down up click ");
}

TEST_F(WorldButton, ShowsItsStateByColours)
{
    SceneObject& painted = Make(engine, R"(<object name="painted"><BoxCollider/><PointerTrigger/><SpriteRenderer/>
        <VYKWorldSpaceButton2D eventTrigger="."><targetSprites><item spriteRenderer=".">
            <colorBlock normalColor="#FF0000" selectedColor="#FFFFFF" colorMultiplier="0.5"/></item></targetSprites></VYKWorldSpaceButton2D></object>)");
    auto& target = painted.Need<VYKWorldSpaceButton2D>();
    // A reference, so each check below reads the current colour.
    const Color& shown = painted.Need<SpriteRenderer>().color;
    target.SetButtonState(VYKWorldSpaceButton2D::ButtonState::Selected);
    EXPECT_EQ(shown, Color(0.5f, 0.5f, 0.5f, 0.5f)) << "the multiplier touches every part";
    // A press must not take the place of the selection; only the explicit Normal further down ends
    // it.
    target.SetButtonState(VYKWorldSpaceButton2D::ButtonState::Pressed);
    EXPECT_EQ(target.currentButtonState(), VYKWorldSpaceButton2D::ButtonState::Selected);
    // There is just one target sprite, at index 0, so this must change nothing: the normal colour
    // is still red, halved by the multiplier.
    target.SetColorBlockForSprite(1, {});
    target.SetButtonState(VYKWorldSpaceButton2D::ButtonState::Normal);
    EXPECT_EQ(shown, Color(0.5f, 0, 0, 0.5f));

    // The collider is 4 wide around x = 0, so its edge is at 2.
    EXPECT_TRUE(button->ContainsWorldPoint({1.9f, 7, 5}));
    EXPECT_FALSE(button->ContainsWorldPoint({2.1f, 7, 5}));
}

TEST(SplinePath, LeadsThroughItsPointsAndBends)
{
    Engine engine(std::make_unique<ManualClock>());
    const auto pathThrough = [&](const std::string& points)
    {
        return Make(engine, R"(<object name="path"><VYKSplinePath points=")" + points + R"("/>
            <object name="a"/><object name="b" position="2 2 0"/><object name="c" position="4 0 0"/></object>)")
            .Need<VYKSplinePath>()
            .GetBezierSplinePath();
    };
    // A single point makes no path.
    EXPECT_FALSE(pathThrough("a"));
    EXPECT_NEAR(pathThrough("a, b")->GetPointOnPath(0.5f).x, 1, 1e-3f);

    const auto arch = pathThrough("a, b, c");
    // The middle of three points is reached at half the path, its end at 1.
    EXPECT_NEAR(glm::distance(arch->GetPointOnPath(0.5f), Vector3(2, 2, 0)), 0, 0.01f);
    EXPECT_NEAR(glm::distance(arch->GetPointOnPath(1), Vector3(4, 0, 0)), 0, 1e-3f);
    EXPECT_GT(arch->GetPointOnPath(0.45f).y, 1.85f) << "it arrives level, not as a corner";
}

TEST(Scenery, IsAlwaysTheSameAtOnePlaceAndDiffersBetweenPlaces)
{
    Engine engine(std::make_unique<ManualClock>());
    std::string holders, names;
    for (const std::string name : {"a", "b", "c", "d", "e", "f"})
    {
        holders +=
            "<object name=\"" + name + R"("><SpriteRenderer/><VYKSagaMapImageHolder spriteRenderer="."/></object>)";
        names += (names.empty() ? "" : ", ") + name;
    }
    const std::string config = DataFolder::Path() / "scenery.xml";
    // Counted from 0, the mask's 1 stands at index 3, which must stay empty. Index 4 lies past the
    // end of the mask and must show something again.
    Files::Write(config,
        R"(<VYKSagaMapImageHolderConfiguration emptySpaceMask="0, 0, 0, 1" a_Sprites="ui/paw.svg, ui/crown.svg"/>)");
    SceneObject& group = Make(engine,
        R"(<object name="group"><VYKSagaMapImageHolderGroupLogic config=")" + config + R"(">
        <imageHolderDefinitions><item minPrimaryVisible="2" maxPrimaryVisible="4" primaryImageHolders=")" +
            names + R"("/></imageHolderDefinitions></VYKSagaMapImageHolderGroupLogic>)" + holders + "</object>");
    const auto sceneryAt = [&](int index)
    {
        // The same group is used for each index, so nothing from the previous call may shine
        // through. The text holds which children are active and the names of their sprites, so a
        // change in either makes a difference.
        group.Need<VYKSagaMapImageHolderGroupLogic>().Randomize(index);
        std::string shown;
        for (const auto& child : group.children())
            if (child->isActive())
                shown += child->name + child->Need<SpriteRenderer>().sprite->name + " ";
        return shown;
    };
    const std::string first = sceneryAt(1), second = sceneryAt(2);
    EXPECT_NE(first, second);
    // Asked again after another index, so the choice must hang on the index alone and not on the
    // calls before.
    EXPECT_EQ(sceneryAt(1), first);
    EXPECT_EQ(sceneryAt(3), "") << "the mask keeps this stretch free";
    EXPECT_NE(sceneryAt(4), "");
}

TEST(PathGenerator, DrawsDashesWithinItsWindow)
{
    struct Ribbon : VYKWeeklyEventsPathGenerator
    {
        std::size_t CountCorners()
        {
            // Builds the mesh directly, without a canvas or a renderer, and counts its corners.
            Mesh mesh;
            OnPopulateMesh(mesh);
            return mesh.vertices.size();
        }
    } ribbon;
    KVNBezierPath way;
    way.AddBezierCurve({{0, 0, 0}, {100, 0, 0}});
    ribbon.SetPathPoints(way, 1);
    // Each piece has four corners, so the whole way gives 10 * 2 * 4 = 80.
    EXPECT_EQ(ribbon.CountCorners(), 10u * 2 * 4) << "ten dashes of two pieces";
    // The window now covers the first half of the way, which leaves five dashes and 40 corners.
    ribbon.ForceMeshRedraw(0, 0.5f, false);
    EXPECT_EQ(ribbon.CountCorners(), 5u * 2 * 4);
}
