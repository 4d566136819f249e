// Curves, cameras and what is placed with them.

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/flow/KVNDebugExceptionNotifier.h"
#include "core/geometry/KVNAnchorWorldObjectToScreen.h"
#include "core/geometry/KVNAnimationSampling.h"
#include "core/geometry/KVNAspectRatioLerpedValue.h"
#include "core/geometry/KVNBezierPathSVGParser.h"
#include "core/geometry/KVNCameraFormulas.h"
#include "core/geometry/KVNFullscreenSpriteScaler.h"
#include "core/geometry/KVNObliqueProjectionCamera.h"
#include "core/geometry/KVNParticles.h"
#include "core/geometry/KVNQuadMesh.h"
#include "core/geometry/KVNSceneObjects.h"
#include "core/geometry/KVNVectors.h"
#include "core/values/KVNImages.h"
#include "core/values/KVNSpriteVariants.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "program/RobotPlayer.h"

TEST(KVNBezierPathSVGParser, FollowsThePen)
{
    // Path data, and the end point of each curve it should yield. SVG counts y downwards and the
    // world upwards, so the expected y values are negated: l10,10 from the origin ends at (10,
    // -10).
    struct Case
    {
        const char* data;
        std::vector<Vector3> ends;
    };
    // Numbers that follow the first pair of an M without a new letter draw a line, and 2-2 is read
    // as 2 and -2. In the last case the leading 7, the arc and the final M without numbers add no
    // curve, so only the line to (1, 0) counts.
    const Case cases[] = {
        {"M 0 0 L 10 0", {{10, 0, 0}}},
        {"M0,0 l10,10", {{10, -10, 0}}},
        {"M 0 0 H 5 V 5 h 1 v 1", {{5, 0, 0}, {5, -5, 0}, {6, -5, 0}, {6, -6, 0}}},
        {"M 10 10 20 20", {{20, -20, 0}}},
        {"M1 1 C 1 2 2 2 3 3 S 4 4 5 5 q 1 1 2 2 t 2-2 Z", {{3, -3, 0}, {5, -5, 0}, {7, -7, 0}, {9, -5, 0}}},
        {"7 M 0 0 A 5 5 0 0 1 9 9 L 1 0 zM", {{1, 0, 0}}},
    };
    for (const auto& [data, ends] : cases)
    {
        SCOPED_TRACE(data);
        const auto path = KVNBezierPathSVGParser::CreateBezierPathFromTextAsset(
            "<svg xmlns=\"http://www.w3.org/2000/svg\"><path d=\"" + std::string(data) + "\"/></svg>", 2);
        ASSERT_TRUE(path);
        EXPECT_EQ(path->totalCurves(), static_cast<int>(ends.size()));
        // The 2 passed above scales the path, so its end is compared with twice the last listed
        // point.
        EXPECT_LT(glm::distance(path->GetPointOnPath(1), ends.back() * 2.0f), 1e-4f);
    }
    // The empty entry among the points is passed over, and the path still sets out along its first
    // line, from (0, 0) to (1, 0).
    const KVNBezierPath smooth = KVNBezierPathSVGParser::CreateBezierPathFromPathPoints(
        {"M", "0", "0", "L", "1", "0", "", "S", "2", "2", "3", "0"});
    Vector3 point, tangent;
    smooth.GetPointAndTanAlongPath(0, point, tangent);
    EXPECT_EQ(tangent, Vector3(1, 0, 0));

    ConsoleWatch::ExpectError("Error parsing SVG Path: ");
    // An empty text, a document without the SVG namespace whose path draws nothing, and a document
    // with no path at all each give no path.
    for (const char* broken : {"", "<svg><path d=\"M0 0\"/></svg>", "<svg xmlns=\"http://www.w3.org/2000/svg\"/>"})
        EXPECT_FALSE(KVNBezierPathSVGParser::CreateBezierPathFromTextAsset(broken)) << broken;
}

TEST(KVNAspectRatioLerpedValue, LiesBetweenItsEntries)
{
    // Entries pair an aspect ratio with a value. A ratio of 1.75 lies half way between 1.5 and 2
    // and so gives 15, half way between 10 and 20, while ratios beyond either end take the value
    // of that end.
    const KVNAspectRatioLerpedValue zoom{{{2, 20}, {1.5f, 10}}};
    for (const auto& [ratio, value] : {std::pair(1.0f, 10.0f), {1.75f, 15}, {2, 20}, {2.5f, 20}})
        EXPECT_EQ(zoom.GetValue(ratio), value) << ratio;
    // 700 / 400 is 1.75 again.
    EXPECT_EQ(zoom.GetValue(Rect(0, 0, 400, 700)), 15);
    ConsoleWatch::ExpectError("Attempted to get a value without any entries");
    // With no entries there is nothing to blend, so the result is 0 and the console hears of it.
    EXPECT_EQ((KVNAspectRatioLerpedValue{{}}.GetValue(1)), 0);
}

TEST(Vectors, KnowTheirNeighbours)
{
    using namespace Vector2IntExtensions;
    // Neighbours may lie two steps apart along one axis, so these cells are not those of a plain
    // square grid. A cell is not its own neighbour.
    EXPECT_TRUE(IsDiagonalNeighborOf({0, 0}, {2, 0}));
    EXPECT_TRUE(IsNeighborOf({0, 0}, {0, 2}));
    EXPECT_FALSE(IsNeighborOf({1, 1}, {1, 1}));
    for (const Vector2Int cell : GetNeighborsOf({5, 5}))
        EXPECT_TRUE(IsNeighborOf(cell, {5, 5}));
    // Positive angles turn counterclockwise, from the x axis to the y axis. The tolerance allows
    // for the rounding of sine and cosine.
    EXPECT_LT(glm::distance(KVNVector2Util::Rotate({1, 0}, 90), Vector2(0, 1)), 1e-6f);
    // Half of 10 seen under half of 60 degrees needs a distance of 5 / tan(30°) = 8.66. The next
    // check goes the other way, from distance to angle.
    EXPECT_NEAR(CalculateCameraDistance(60, 10), 8.66f, 0.01f);
    EXPECT_NEAR(CalculateCameraVerticalFieldOfView(8.66f, 10), 60, 0.01f);
}

namespace
{
/// A camera sees 20 by 10 units on 200 by 100 pixels.
struct InTheWorld : testing::Test
{
    // Must stay the first member: the references below are initialised from it, in the order of
    // declaration.
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& root = engine.world().root();
    Camera& camera = root.AddChild("camera").AddComponent<Camera>();
    SceneObject& thing = root.AddChild("thing");

    InTheWorld()
    {
        engine.screen().BecomeDevice({.width = 200, .height = 100});
        // This is half the visible height, so 10 units fall on 100 pixels, and the screen, twice
        // as wide as high, shows 20 units across.
        camera.orthographicSize = 5;
        camera.farPlane = 100;
    }
    static void ExpectNear(Vector3 found, Vector3 expected) { EXPECT_LT(glm::distance(found, expected), 1e-4f); }
};
}  // namespace

TEST_F(InTheWorld, ThingsHoldTheirPlaceOnTheScreen)
{
    thing.SetPosition({0, 0, 7});
    auto& anchor = thing.AddComponent<KVNAnchorWorldObjectToScreen>();
    // Position 1 is the right edge of the view, x = 10. The offset is in pixels, ten to a unit, so
    // -20 moves the object back by 2 to x = 8. The y was left alone and lands on the lower edge,
    // and the depth of 7 is kept.
    anchor.xPosition = 1;
    anchor.xOffset = -20;
    anchor.PositionElement();
    ExpectNear(thing.position(), {8, -5, 7});

    auto& scaler = thing.AddComponent<KVNFullscreenSpriteScaler>();
    scaler.spriteRenderer = &thing.AddComponent<SpriteRenderer>();
    scaler.spriteRenderer->sprite = Sprite::Of(Texture::FromPixels("dot", Pixels(4, 4)));
    scaler.SetSpriteFullscreen();
    // The sprite of 4 by 4 pixels measures 4 units a side here, so filling 20 by 10 units takes
    // scales of 20 / 4 = 5 and 10 / 4 = 2.5.
    ExpectNear(thing.localScale(), {5, 2.5f, 1});

    const Bounds bounds{{-10, -5, 0}, {0, 0, 0}};
    // The bounds cover the lower left quarter of the view. Screen rectangles count y from the top,
    // so that quarter begins at 50 and not at 0.
    EXPECT_EQ(ToScreenSpace(bounds), Rect(0, 50, 100, 50));
}

TEST_F(InTheWorld, AnObliqueCameraShiftsWhatIsFar)
{
    auto& oblique = camera.object().AddComponent<KVNObliqueProjectionCamera>();
    engine.RunFrame();
    // The slant grows with depth: a point at depth 0 stays in the middle, and one at depth 10
    // moves right and up.
    ExpectNear(camera.WorldToViewport({0, 0, 0}), {0.5f, 0.5f, 0});
    const Vector3 far = camera.WorldToViewport({0, 0, 10});
    EXPECT_GT(far.x, 0.5f);
    EXPECT_GT(far.y, 0.5f);
    // The camera's own way back and that of the component must both undo the slant, or a picked
    // point would miss what is drawn there.
    ExpectNear(camera.ViewportToWorld(far), {0, 0, 10});
    ExpectNear(oblique.ViewportToWorldPoint(far), {0, 0, 10});
    // The matrix and the method have to agree on the pixel, since callers may use either.
    const Vector2 pixel = camera.worldToScreen() * Vector4(0, 0, 10, 1);
    EXPECT_LT(glm::distance(pixel, Vector2(camera.WorldToScreen({0, 0, 10}))), 1e-3f);

    const Ray ray = oblique.ScreenPointToRay(pixel);
    // The direction is not of unit length: it spans the depth of the view, 100 units, so a tenth
    // of it ends at depth 10.
    ExpectNear(ray.origin + ray.direction * 0.1f, {0, 0, 10});

    // Without slant, x = 5 in a view 20 wide lies at 0.5 + 5 / 20 = 0.75. This holds at once, with
    // no frame in between.
    oblique.SetObliqueScale(0);
    ExpectNear(camera.WorldToViewport({5, 0, 10}), {0.75f, 0.5f, 10});
    // Doubling the size makes the view 40 wide, so the same point moves to 0.5 + 5 / 40 = 0.625.
    // The projection has to follow the camera's new size, which is checked after a frame.
    camera.orthographicSize = 10;
    engine.RunFrame();
    ExpectNear(camera.WorldToViewport({5, 0, 10}), {0.625f, 0.5f, 10});
}

TEST_F(InTheWorld, ObjectsAreListedAndChanged)
{
    SceneObject& child = thing.AddChild("child");
    child.AddChild("hidden").SetActive(false);
    SetLayer(thing, 3, /*recursively*/ true);
    EXPECT_EQ(child.layer, 3);
    // The search for the root ends at the topmost object below the world's own root, and passes
    // through inactive objects on the way.
    EXPECT_EQ(&GetRootTransform(*child.children()[0]), &thing);
    EXPECT_EQ(GetAllSceneObjects(engine.world()).size(), 3u);
    EXPECT_EQ(GetAllSceneObjectsWithDescendants(engine.world()).size(), 6u);
    // Compared by address: a component that exists is handed back and no second one is added.
    EXPECT_EQ(&AddOrGetComponentIfExists<Camera>(camera.object()), &camera);

    // With the parent away from the origin, the zero position checked below shows that a new
    // object is placed in the world and not at its parent.
    thing.SetPosition({5, 2, 0});
    auto& eye = CreateObjectWithComponent<Camera>(engine.world(), "eye", &thing);
    EXPECT_EQ(eye.object().parent(), &thing);
    EXPECT_EQ(eye.object().position(), Vector3(0, 0, 0));
    DestroyAllChildren(thing);
    engine.RunFrame();
    EXPECT_TRUE(thing.children().empty());
}

TEST_F(InTheWorld, ObjectsArePosedByTheMomentOfAClip)
{
    auto& player = thing.AddComponent<AnimationPlayer>();
    auto clip = std::make_shared<AnimationClip>();
    clip->length = 2;
    // The empty path names the player's own object. Its x goes from 0 to 10 in 2 seconds, so
    // normalized time 1 gives 10, and 1 second, half way, gives 5.
    clip->tracks = {{"", AnimatedProperty::X, AnimationCurve(std::vector<AnimationCurve::Key>{{0, 0}, {2, 10}})}};
    player.defaultClip = clip;
    SampleNormalizedTime(player, 1);
    ExpectNear(thing.localPosition(), {10, 0, 0});
    SampleTime(player, 1);
    ExpectNear(thing.localPosition(), {5, 0, 0});

    // The copy keeps the curve that ends at 2 seconds, though the clip now lasts 8. A quarter of
    // its length is 8 / 4 = 2 seconds, hence x = 10.
    const auto longer = std::make_shared<AnimationClip>(*clip);
    longer->length = 8;
    SampleAnimationClipState(player, longer, [](AnimationState& state) { state.time = state.clip->length / 4; });
    ExpectNear(thing.localPosition(), {10, 0, 0});
    // Sampling another clip makes it the player's default, a lasting change that callers must
    // reckon with.
    EXPECT_EQ(player.defaultClip, longer);
    SampleAnimationClipState(player, clip, nullptr);
    EXPECT_EQ(player.defaultClip, longer) << "nobody has said which moment";
}

TEST_F(InTheWorld, DevelopersNoticesLeavePlayersAlone)
{
    thing.AddComponent<KVNDebugExceptionNotifier>();
    engine.RunFrame();
    EXPECT_FALSE(KVNDebugExceptionNotifier::instance());
    // The notifier takes the whole object it sits on with it, so only the camera is left below the
    // root.
    EXPECT_EQ(root.children().size(), 1u);
}

TEST_F(InTheWorld, QuadsAreRefilled)
{
    const auto mesh = KVNQuadMesh::Create(2, 1);
    // A quad of 2 by 2 around its middle has its last corner at (1, 1), and the shift by (1, 0)
    // takes that corner to (2, 1).
    KVNQuadMesh::SetSize(*mesh, 2, 2, 1, 0);
    // The right half of the picture, so u starts at 0.5.
    KVNQuadMesh::SetPictureArea(*mesh, {0.5f, 0, 0.5f, 1});
    KVNQuadMesh::SetVertexColor(*mesh, Color::black);
    EXPECT_EQ(mesh->vertices.back(), Vector3(2, 1, 0));
    EXPECT_EQ(mesh->uv.front(), Vector2(0.5f, 0));
    // Refilling replaces the contents and does not append: there are still four corners and two
    // triangles of three indices.
    EXPECT_EQ(mesh->colors.size(), 4u);
    EXPECT_EQ(mesh->triangles.size(), 6u);
}

TEST_F(InTheWorld, ParticlesChangeTheirColour)
{
    auto& renderer = thing.AddComponent<MeshRenderer>();
    auto& particles = thing.AddComponent<ParticleSystem>();
    particles.sprite = Sprite::Of(Texture::FromPixels("dot", Pixels(4, 4)));
    particles.DoCreate();
    particles.shape = KVNQuadMesh::Create();
    particles.Play();
    // Moves the clock on before running the frame, so that the particles have time to advance, and
    // returns the colour of the first vertex drawn.
    const auto shownColor = [&]
    {
        engine.clock().Sleep(0.01);
        engine.RunFrame();
        return renderer.mesh->colors.at(0);
    };
    // The result is not needed: the call puts a particle on show before its colour is changed.
    shownColor();
    SetColor(particles, {0, 1, 0, 0.5f});
    EXPECT_EQ(shownColor(), Color(0, 1, 0, 0.5f));
    // The new alpha is a share of the alpha in the colours passed in: 0.5 * 0.5 = 0.25.
    SetAlpha(particles, {{0, 1, 0, 0.5f}}, 0.5f);
    EXPECT_EQ(GetAlpha(particles), 0.25f);
    particles.colorOverLifetime.keys = {{0, {1, 1, 1, 0.5f}}};
    SetColorOverLifeTime(particles, {0, 0.5f, 0, 1});
    // Start colour and colour over lifetime are multiplied: green is 1 * 0.5, alpha is 0.25 * 0.5
    // = 0.125. The key therefore keeps its alpha of 0.5, although the colour passed in has 1.
    EXPECT_EQ(shownColor(), Color(0, 0.5f, 0, 0.125f));
}

TEST_F(InTheWorld, SpritesComeInTheBestSize)
{
    KVNSpriteVariants map;
    EXPECT_EQ(map.GetBestVariantForTargetWidth(5), nullptr);
    for (const int width : {1024, 512, 256})
        map.spriteVariants.push_back(Sprite::Of(Texture::FromPixels("map", Pixels(width, 1))));
    // The nearest width wins, not the next larger one: 800 is 224 away from 1024 but 288 from 512,
    // while 700 is closer to 512.
    for (const auto& [target, width] : {std::pair(800.0f, 1024.0f), {700, 512}, {100, 256}})
        EXPECT_EQ(map.GetBestVariantForTargetWidth(target)->texture->size().x, width);
    // Descending widths pass without an error. The swap then puts 512 before 1024, which is
    // reported.
    map.OnValidate();
    std::swap(map.spriteVariants[0], map.spriteVariants[1]);
    ConsoleWatch::ExpectError("Texture variants must be ordered descending by width");
    map.OnValidate();
}

TEST(Images, AreSavedInEveryFormat)
{
    RobotPlayer player("small-phone");
    const std::filesystem::path folder = DataFolder::Path();
    Camera& camera = player.world.root().AddChild("camera").AddComponent<Camera>();
    camera.viewport = {0, 0.5f, 1, 0.5f};
    player.engine.isPictureWanted = true;
    // Runs one frame and tells whether the window has to show a new picture. Drawing for a file
    // must not make the engine believe that the window is up to date.
    const auto willWindowFollow = [&]
    {
        player.NextFrame();
        return player.engine.hasPictureChanged();
    };
    player.Wait(0.1f);
    TakeScreenshot(folder / "whole.jpg", 2);
    EXPECT_TRUE(willWindowFollow()) << "it has not seen what was drawn for the file";
    TakeScreenshot(camera, folder / "camera");
    EXPECT_TRUE(willWindowFollow());
    // A screenshot is written as PNG whatever ending was asked for, so whole.jpg becomes
    // whole.png. The factor of 2 doubles its width to 1440.
    EXPECT_EQ(Pixels::Decode(*Files::Read(folder / "whole.png")).width, 1440);
    // A camera's picture covers its viewport only, here half of the screen's height.
    EXPECT_EQ(Pixels::Decode(*Files::Read(folder / "camera.png")).height, 640);

    Pixels dots(2, 1);
    // Fills the four channels of the left pixel and leaves the right one at zero, which gives the
    // scaling an edge to blend.
    std::fill_n(dots.At(0, 0), 4, std::uint8_t(255));
    const Pixels scaled = CreateScaledTexture(dots, 4, 2);
    EXPECT_EQ(scaled.At(0, 1)[0], 255);
    // The middle of column 1 falls a quarter of the way from the left pixel to the right one, so
    // it is 255 * 0.75 = 191.25, stored as 191.
    EXPECT_EQ(scaled.At(1, 0)[0], 191);

    std::string answers;
    const auto onComplete = [&](bool isSaved) { answers += isSaved ? "saved " : "failed "; };
    // The format decides the ending, not the name: this is saved as dots.jpg.
    SaveOutImage(folder / "dots.png", KVNImageFormats::JPG, dots, onComplete);
    SaveOutImage(folder / "dots", KVNImageFormats::EXR, dots, onComplete);
    ConsoleWatch::ExpectError("nowhere");
    // The folder does not exist, so the callback hears of the failure and the console gets an
    // error.
    SaveOutImage(folder / "nowhere/dots", KVNImageFormats::EXR, dots, onComplete);
    EXPECT_EQ(answers, "saved saved failed ");
    EXPECT_EQ(Pixels::Decode(*Files::Read(folder / "dots.jpg")).width, 2);
    EXPECT_EQ(Files::Read(folder / "dots.exr")->substr(0, 4), "\x76\x2f\x31\x01");
}
