/*
 * Checks how a rectangle of the interface is converted between canvas, world and pixels, how it is
 * aligned to another, and the measuring of plain rectangles. The fixture's canvas has two units to
 * a pixel and its origin in the middle, so pixel results are half the canvas numbers. Some
 * functions count y upwards and others downwards, which shows in the expected values as a change
 * of sign and of the edge that is named.
 */
#include "core/geometry/KVNUIRects.h"

#include <gtest/gtest.h>

#include "core/geometry/KVNCoordinatesUtil.h"
#include "core/geometry/KVNRects.h"
#include "engine/Engine.h"
#include "engine/interface/Canvas.h"
#include "engine/world/Camera.h"

namespace
{
// Takes away the small errors of the conversions, so that the parts can be compared exactly.
std::vector<float> Rounded(const Rect& rect)
{
    return {std::round(rect.x), std::round(rect.y), std::round(rect.width), std::round(rect.height)};
}

/// A canvas of 1000 by 500 units on half as many pixels, and a second camera that shows the world ten times as small.
struct OnACanvas : testing::Test
{
    // Has to be declared before the cameras, which are created in its world.
    Engine engine{std::make_unique<ManualClock>()};
    Camera& uiCamera = engine.world().root().AddChild("uiCamera").AddComponent<Camera>();
    Camera& worldCamera = engine.world().root().AddChild("worldCamera").AddComponent<Camera>();
    Canvas* canvas = nullptr;
    UIRect *card = nullptr, *target = nullptr;

    OnACanvas()
    {
        engine.screen().BecomeDevice({.width = 500, .height = 250});
        // Half of the visible height: this camera shows 50 units where the canvas has 500, hence
        // the factor of ten.
        worldCamera.orthographicSize = 25;
        SceneObject& sheet = engine.world().root().AddChild("canvas");
        sheet.AddComponent<UIRect>();
        canvas = &sheet.AddComponent<Canvas>();
        canvas->referenceResolution = {1000, 500};
        canvas->camera = &uiCamera;
        // Lays out the canvas by hand, since the fixture runs no frame that could do it.
        canvas->ForceUpdate();
        card = &sheet.AddChild("card").AddComponent<UIRect>();
        card->SetAnchoredPosition({100, 50});
        target = &sheet.AddChild("target").AddComponent<UIRect>();
        target->SetAnchoredPosition({-300, -100});
        target->SetSizeDelta({200, 60});
    }
};
}  // namespace

TEST_F(OnACanvas, ARectangleIsFoundInEverySpace)
{
    struct Case
    {
        const char* space;
        Rect found;
        std::vector<float> expected;
    };
    // The card's middle is (100, 50) and its sides are 100, so it spans 50 to 150 and 0 to 100.
    // With y down its top edge is at -100. In pixels, x = 50 becomes 25 from the middle, or 25 +
    // 250 = 275 from the left edge of the screen.
    const Case cases[] = {
        {"world, y down", GetWorldRect(*card), {50, -100, 100, 100}},
        {"world", GetWorldSpaceRect(*card), {50, 0, 100, 100}},
        {"canvas", GetCanvasSpaceRect(*card, /*useBottomLeftOrigin*/ true), {50, 0, 100, 100}},
        {"canvas, y down", GetCanvasSpaceRect(*card, /*useBottomLeftOrigin*/ false), {50, -100, 100, 100}},
        {"pixels from the middle", GetScreenSpaceRect(*card), {25, -50, 50, 50}},
        {"pixels", GetScreenSpaceRect(*card, uiCamera), {275, 125, 50, 50}},
        {"pixels of the canvas", GetScreenSpaceRect(*card, *canvas, uiCamera), {275, 125, 50, 50}},
        {"the other camera's world", GetWorldSpaceRectRelativeToCamera(*card, uiCamera, worldCamera), {5, 0, 10, 10}},
    };
    for (const auto& [space, found, expected] : cases)
        EXPECT_EQ(Rounded(found), expected) << space;
}

TEST_F(OnACanvas, ARectangleMovesToItsTarget)
{
    EXPECT_EQ(GetCanvasSpacePivotPoint(*card, PivotPreset::TopRight), Vector2(150, -100));
    // The result is a shift to add, not a position. The target's middle is at y = -100 and its
    // height is 60, so its top centre is (-300, -70), where the card's lower left corner arrives.
    card->object().SetPosition(card->object().position() + AlignToContainer(*card, *canvas, uiCamera, *target,
                                                               PivotPreset::BottomLeft, PivotPreset::TopCenter));
    EXPECT_EQ(Rounded(GetWorldSpaceRect(*card)), (std::vector<float>{-300, -70, 100, 100}));
    // After that move the card's middle is (-250, -20), so reaching the origin takes (250, 20).
    EXPECT_EQ(
        glm::round(AlignToPoint(*card, *canvas, uiCamera, {0, 0, 0}, PivotPreset::MiddleCenter)), Vector3(250, 20, 0));
}

TEST_F(OnACanvas, PointsComeBackFromTheWorld)
{
    using namespace KVNCoordinatesUtil;
    // Canvas points count y downwards, so 40 becomes -40 in the world. The screen point below is
    // again measured from the middle with y down, at half the size.
    const Vector3 world = CanvasPointToWorldPoint(*canvas, uiCamera, {120, 40});
    EXPECT_EQ(glm::round(world), Vector3(120, -40, 0));
    EXPECT_EQ(glm::round(WorldPointToCanvasPoint(*canvas, uiCamera, world)), Vector2(120, 40));
    EXPECT_EQ(glm::round(WorldPointToScreenPoint(uiCamera, world)), Vector2(60, 20));
}

TEST_F(OnACanvas, PresetsSetAnchorsAndPivot)
{
    SetAnchor(*card, AnchorPreset::TopRight);
    EXPECT_EQ(card->anchorMin(), Vector2(1, 1));
    SetAnchor(*card, AnchorPreset::HorizontalStretchMiddle);
    SetAnchor(*card, AnchorPreset::BottomStretch);
    EXPECT_EQ(card->anchorMin(), Vector2(0, 0.5f));
    EXPECT_EQ(card->anchorMax(), Vector2(1, 0.5f));
    SetPivot(*card, PivotPreset::BottomCenter);
    EXPECT_EQ(card->pivot(), Vector2(0.5f, 0));
}

TEST(Rects, AreMeasured)
{
    const Rect flat{10, 20, 4, 2};
    EXPECT_TRUE(Contains(flat, flat));
    // It reaches from 11 to 15 and so sticks out by one on the right, where flat ends at 14.
    EXPECT_FALSE(Contains(flat, Rect(11, 20, 4, 1)));
    // A width of zero gives 0 and not a division by zero.
    EXPECT_EQ(AspectRatio({0, 0, 0, 5}), 0);
    EXPECT_EQ(AspectRatio({0, 0, 2, 8}), 4);
    // The nearest corner is (14, 22), 3 and 4 away, which makes 5. Points inside have distance 0.
    EXPECT_EQ(DistPointRect({17, 26}, flat), 5);
    EXPECT_EQ(DistPointRect({12, 21}, flat), 0);

    Rect grown = flat;
    // The added rectangle spans -1 to 1 and 20 to 22, so the union begins at -1 and is 14 + 1 = 15
    // wide.
    ExpandRectToContainRect(grown, CreateRectWithSizeAndCenter({2, 2}, {0, 21}));
    EXPECT_EQ(grown, Rect(-1, 20, 15, 2));

    // The walk starts at (10, 20) along x. A distance of 5 is the side of 4 and 1 more in y, 7 is
    // 4 + 2 and 1 back in x, and 12 is the whole way round.
    for (const auto& [distance, point] :
        {std::pair(0.0f, Vector3(10, 20, 0)), {5, {14, 21, 0}}, {7, {13, 22, 0}}, {12, {10, 20, 0}}})
        EXPECT_EQ(GetPointOnPerimeterSegment(flat, distance), point) << distance;
}
