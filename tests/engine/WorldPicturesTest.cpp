/*
 * Draws sprites, labels and meshes and reads single pixels back to see where they landed.
 * WorldView adds a camera to the Picture fixture, so world units can be counted as pixels from the
 * middle of the picture. Tests that change something draw once before and once after, and what
 * Draw returns tells whether a frame brought anything new. The last two tests need no picture and
 * step particles and smoothing by hand.
 */
#include "Picture.h"
#include "engine/basics/SmoothDamp.h"
#include "engine/interface/MeshGraphic.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/text/Label.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"

namespace
{
/// Left half red, right half blue.
SpritePtr TwoColors(int size)
{
    Pixels pixels(size, size);
    // Parts 0 and 2 are red and blue, part 3 is opacity and is full throughout. With a size of 16,
    // x = 7 gives 255, 0, 0, 255 and x = 8 gives 0, 0, 255, 255.
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            for (int part = 0; part < 4; ++part)
                pixels.At(x, y)[part] = part == 3 || part == (x < size / 2 ? 0 : 2) ? 255 : 0;
    return Sprite::Of(Texture::FromPixels("two colours", std::move(pixels)));
}

SpritePtr AllWhite()
{
    Pixels pixels(2, 2);
    std::ranges::fill(pixels.bytes, 255);
    return Sprite::Of(Texture::FromPixels("white", std::move(pixels)));
}

/// A camera that sees one unit a pixel, with the origin in the picture's middle.
struct WorldView : Picture
{
    // The orthographic size is half the height that the camera sees, hence the division by two.
    WorldView() { engine.world().root().AddChild("camera").AddComponent<Camera>().orthographicSize = SIZE / 2.0f; }
    SpriteRenderer& AddSprite(float distance)
    {
        SceneObject& object = engine.world().root().AddChild("sprite");
        object.SetLocalPosition({0, 0, distance});
        return object.AddComponent<SpriteRenderer>();
    }
};

struct Triangle : MeshGraphic
{
    void OnPopulateMesh(Mesh& mesh) override
    {
        // Counts the builds, so that a test can tell a mesh that was kept from one that was made
        // again.
        ++timesBuilt;
        mesh.vertices = {{0, 0, 0}, {0, 40, 0}, {40, 0, 0}};
        mesh.triangles = {0, 1, 2};
    }
    int timesBuilt = 0;
};
}  // namespace

TEST_F(WorldView, LetsATiledPictureWanderByItsOffset)
{
    SpriteRenderer& wall = AddSprite(10);
    wall.sprite = TwoColors(16);
    wall.size = {SIZE, SIZE};
    wall.isTiled = true;
    wall.material = std::make_shared<Material>();
    Draw();
    // The copies are 16 pixels wide: 4 lies in the red half of the first, 12 in its blue half, and
    // 20 = 4 + 16 is the same spot in the second.
    const std::string left = ColorAt(4, 30), right = ColorAt(12, 30);
    EXPECT_EQ(left + right, "ff00000000ff");
    EXPECT_EQ(ColorAt(20, 30), left) << "the next copy";

    // Half a copy makes the colours trade places, while whole copies would look like no shift at
    // all.
    wall.material->textureOffset = {-7.5f, 0};
    Draw();
    EXPECT_EQ(ColorAt(4, 30) + ColorAt(12, 30), right + left);
}

TEST_F(WorldView, PutsAHigherSortingOrderOnTop)
{
    SpriteRenderer &low = AddSprite(10), &high = AddSprite(10);
    low.sprite = high.sprite = TwoColors(16);
    // Blue times the red half gives black, so the colour left of the middle tells which sprite is
    // on top. With equal orders it is the one added later.
    low.color = {0, 0, 1, 1};
    Draw();
    EXPECT_EQ(ColorAt(SIZE / 2 - 4, 30), "ff0000");
    low.sortingOrder = 1;
    Draw();
    EXPECT_EQ(ColorAt(SIZE / 2 - 4, 30), "000000");
}

TEST_F(WorldView, WritesInTheWorld)
{
    SceneObject& object = engine.world().root().AddChild("number");
    object.SetLocalPosition({0, 0, 5});
    object.SetLocalScale(Vector3(0.5f));
    auto& label = object.AddComponent<Label>();
    label.room = {100, 100};
    label.size = 80;
    label.SetText("8");
    Draw();
    int lit = 0;
    // Counts lit pixels along one row through the digit. The lower bound shows that it is drawn at
    // all, the upper one that it stays small: size 80 at a scale of 0.5 comes to 40 units.
    for (int x = 0; x < SIZE; ++x)
        lit += ColorAt(x, SIZE / 2 + 6) != "000000";
    EXPECT_GT(lit, 4);
    EXPECT_LT(lit, SIZE / 2);
}

TEST_F(WorldView, GleamsNowAndThen)
{
    Image& image = AddImage({0, 0, SIZE, 20});
    image.SetColor({0.2f, 0.2f, 0.2f, 1});
    image.SetSprite(AllWhite());
    auto material = std::make_shared<Material>();
    image.SetMaterial(material);
    Draw();
    // The cast holds only as long as the fixture gives its engine a ManualClock.
    const auto clock = &static_cast<ManualClock&>(engine.clock());
    const auto countChanges = [&]
    {
        int changes = 0;
        // A hundred steps of 0.01 make one second, and the clock moves only after each drawing.
        for (int frame = 0; frame < 100; ++frame, clock->Advance(0.01))
            changes += Draw();
        return changes;
    };
    EXPECT_EQ(countChanges(), 0);
    *material->FindNumber("_GleamSpeed") = 1;
    // The speed was changed through the shared material without telling the image, so the frames
    // have to notice it by themselves.
    const int changes = countChanges();
    EXPECT_GT(changes, 20);
    EXPECT_LT(changes, 60) << "in between it rests";
}

TEST_F(WorldView, BuildsAMeshOnlyWhenItIsDirty)
{
    SceneObject& object = canvas.AddChild("triangle");
    object.AddComponent<UIRect>().SetAnchors({0, 0}, {0, 0});
    auto& triangle = object.AddComponent<Triangle>();
    Draw();
    Draw();
    // The slanted edge runs where x + y = 40. The first point (20) lies inside; the second (76) is
    // outside, though within the square around the triangle.
    EXPECT_EQ(ColorAt(10, 10) + ColorAt(38, 38), "ffffff000000");
    EXPECT_EQ(triangle.timesBuilt, 1);
    triangle.SetVerticesDirty();
    Draw();
    EXPECT_EQ(triangle.timesBuilt, 2);
}

TEST(Particles, BurstOnceOrAgainAndAgain)
{
    World world;
    auto& particles = world.root().AddChild("sparks").AddComponent<ParticleSystem>();
    particles.radius = 1;
    particles.numParticles = 10;
    particles.lifetime = 0.5f;
    const auto wait = [&](float seconds)
    {
        // Stops at 0.01 instead of 0, because repeated subtraction leaves a rounding error that
        // could add a step. A wait of 1 is meant to be 20 steps.
        for (; seconds > 0.01f; seconds -= 0.05f)
            particles.DoFrame(0.05f);
    };
    particles.Play();
    wait(1.1f);
    EXPECT_GT(particles.particleCount(), 0);
    wait(1);
    EXPECT_EQ(particles.particleCount(), 0);

    particles.loops = true;
    particles.Play();
    wait(5);
    EXPECT_GT(particles.particleCount(), 0);
    particles.Stop();
    wait(1);
    EXPECT_EQ(particles.particleCount(), 0);
    // The system has been stopped and numParticles is 10, yet all 125 must appear at once.
    particles.Emit(125);
    EXPECT_EQ(particles.particleCount(), 125);
}

TEST(Smoothing, ReachesItsTargetAtEveryFrameRateWithoutPassingIt)
{
    for (const float frame : {0.008f, 0.017f, 0.1f})
    {
        float value = 10, velocity = 0;
        float halfWay = 0;
        for (float seconds = 0; seconds < 3; seconds += frame)
        {
            // The velocity is carried from step to step by reference, so each frame length starts
            // with its own at zero.
            value = SmoothDamp(value, 0, velocity, 0.3f, 100, frame);
            ASSERT_GE(value, 0);
            if (halfWay == 0 && value < 5)
                halfWay = seconds + frame;
        }
        EXPECT_LT(value, 0.01f);
        EXPECT_NEAR(halfWay, 0.25f, 0.1f);
    }
}
