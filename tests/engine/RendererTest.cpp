/*
 * Checks what the renderer puts on the screen by drawing small scenes and reading single pixels
 * back as hex colours. The first tests place images, groups, clips and texts on a canvas; those
 * built on WorldPicture look through a camera at squares that lie at different depths. Draw also
 * tells whether anything was painted, so some tests check that unchanged or invisible things cost
 * no new picture. Textures are drawn on workers, which is why the tests about streaming and
 * sharpness hold a worker back or let many frames pass before they look.
 */
#include <future>

#include "engine/drawing/Renderer.h"

#include <atomic>
#include <random>
#include <thread>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Picture.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Clip.h"
#include "engine/interface/StreamedPictures.h"
#include "engine/pictures/SpriteAtlas.h"
#include "engine/text/Label.h"
#include "engine/world/Camera.h"
#include "engine/world/Mesh.h"

TEST_F(Picture, IsDrawnAgainOnlyWhenSomethingChanged)
{
    Image& image = AddImage({0, 0, 10, 20});
    image.SetColor({1, 0, 0, 1});
    EXPECT_TRUE(Draw());
    EXPECT_EQ(ColorAt(5, 15), "ff0000");
    EXPECT_EQ(ColorAt(15, 5), "000000");

    // Nothing has changed since the last call, so no new picture is made and the old one stays.
    EXPECT_FALSE(Draw());
    image.object().SetLocalPosition({10, 0, 0});
    EXPECT_TRUE(Draw());
    EXPECT_EQ(ColorAt(15, 5), "ff0000");
}

TEST_F(Picture, LooksAsIfAllOfItWereDrawnAgain)
{
    // The background is copied only where much has changed.
    constexpr int SCALE = 10;
    engine.screen().BecomeDevice({.width = SCALE * SIZE, .height = SCALE * SIZE});
    canvas.SetLocalScale(Vector3(SCALE));
    std::vector<Image*> images;
    // The seed is fixed and the numbers are taken straight from the generator, whose sequence the
    // standard lays down, so a failing step comes back at the same place on each run.
    std::mt19937 random(1);
    const auto upTo = [&](int end) { return static_cast<float>(random() % static_cast<unsigned>(end)); };
    for (int index = 0; index < 12; ++index)
        images.push_back(&AddImage({upTo(50), upTo(50), 8 + upTo(20), 8 + upTo(20)}));
    // Some are cut by a window, and so are painted by themselves.
    SceneObject& window = AddImage({8, 8, 48, 48}).object();
    window.AddComponent<Clip>();
    for (Image* image : std::span(images).first(4))
        image->object().SetParent(window);
    // Added last, the window would lie over all the others; here it goes between them, so that
    // there are images below and above what is painted by itself.
    window.SetSiblingIndex(4);

    for (int step = 0; step < 180; ++step)
    {
        SCOPED_TRACE(step);
        // In between only the two on top change, so that all below them becomes background.
        const bool isCalmBelow = step / 20 % 2 == 1;
        // True at steps 20, 60, 100 and 140, the first of each calm stretch. The steps before have
        // shuffled the siblings, so the two that go on changing must be brought to the top again.
        if (step % 40 == 20)
            for (Image* image : std::span(images).last(2))
                image->object().SetAsLastSibling();
        for (int change = 0; change <= step % 3; ++change)
        {
            // When it is calm below, only indices 10 and 11 are chosen, the two that were just
            // brought to the top.
            Image& image = *images[isCalmBelow ? images.size() - 1 - random() % 2 : random() % images.size()];
            switch (isCalmBelow ? random() % 3 : random() % 4)
            {
            case 0:
                // Half transparent, so whatever lies below shows through, and a stale background
                // or a wrong order changes the colour.
                image.SetColor({upTo(2), upTo(2), upTo(2), 0.5f});
                break;
            case 1:
                image.rect().SetAnchoredPosition({upTo(60), upTo(60)});
                break;
            case 2:
                image.object().SetActive(!image.object().isActive());
                break;
            case 3:
                image.object().SetAsLastSibling();
                break;
            }
        }
        Draw();
        // A new renderer has nothing left from earlier frames and must paint everything, so its
        // bytes are the measure for the one that reuses its background.
        Renderer fresh;
        fresh.Draw(engine.world(), {SCALE * SIZE, SCALE * SIZE});
        ASSERT_EQ(picture.bytes, fresh.ReadPixels().bytes);
    }
}

TEST_F(Picture, LaterSiblingsLieOverEarlierOnes)
{
    AddImage({0, 0, 20, 20}).SetColor({1, 0, 0, 1});
    Image& upper = AddImage({10, 0, 20, 20});
    upper.SetColor({0, 0, 1, 1});
    Draw();
    EXPECT_EQ(ColorAt(15, 5), "0000ff");
    // The place looked at lies in both images, red from 0 to 20 and blue from 10 to 30, so only
    // their order decides its colour.
    upper.object().SetSiblingIndex(0);
    Draw();
    EXPECT_EQ(ColorAt(15, 5), "ff0000");
}

TEST_F(Picture, GoesOnWithoutAStreamedTextureUnlessItMustBeWhole)
{
    Draw();
    std::promise<void> mayFinish;
    // The lambda is copied into the texture, so it holds a shared future: a plain one cannot be
    // copied. Until the promise is kept, whoever draws this texture waits here.
    const auto drawWhite = [permission = mayFinish.get_future().share()](Vector2Int size)
    {
        permission.wait();
        Pixels white(size.x, size.y);
        std::ranges::fill(white.bytes, 255);
        return white;
    };
    Image& image = AddImage({0, 0, 20, 20});
    image.SetSprite(Sprite::Of(std::make_shared<Texture>("slow", Vector2(20), drawWhite)));
    image.object().AddComponent<StreamedPictures>();
    Draw();
    EXPECT_EQ(ColorAt(10, 10), "000000");
    // The frame was drawn without the texture, and without using up the longest time the renderer
    // may wait.
    EXPECT_LT(engine.renderer()->waitedSeconds(), engine.renderer()->longestWait);

    // This has to come before the call below, which waits for the very texture that is held back.
    mayFinish.set_value();
    engine.renderer()->WaitForWholePicture();
    Draw();
    EXPECT_EQ(ColorAt(10, 10), "ffffff");
}

TEST_F(Picture, GroupsFadeAndClipsCutWhatIsBelow)
{
    Image& outer = AddImage({0, 0, 20, 20});
    outer.SetColor({0, 1, 0, 1});
    SceneObject& inner = AddImage({0, 0, 40, 40}).object();
    inner.SetParent(outer.object());
    outer.object().AddComponent<Clip>();
    Draw();
    // The white child lies over its green parent, and the clip on the parent cuts it off at 20, so
    // x = 30 stays black.
    EXPECT_EQ(ColorAt(10, 10), "ffffff");
    EXPECT_EQ(ColorAt(30, 10), "000000");

    outer.object().AddComponent<CanvasGroup>().SetAlpha(0.6f);
    inner.AddComponent<CanvasGroup>().SetAlpha(0);
    Draw();
    // The inner group has faded to nothing and uncovers the green, of which 0.6 * 255 = 153, or 99
    // in hex, is left over black.
    EXPECT_EQ(ColorAt(10, 10), "009900");
}

TEST_F(Picture, BordersKeepTheirSize)
{
    // Red corners and green between them.
    Pixels pixels(12, 12);
    // Channel 1 is green and channel 0 is red; channel 3 makes the pixel opaque. At (5, 1), 5 / 4
    // is 1, so it is green; at (1, 9) neither quotient is 1, so it is red.
    for (int y = 0; y < 12; ++y)
        for (int x = 0; x < 12; ++x)
            pixels.At(x, y)[x / 4 == 1 || y / 4 == 1 ? 1 : 0] = pixels.At(x, y)[3] = 255;
    auto sprite = std::make_shared<Sprite>(*Sprite::Of(Texture::FromPixels("corners", pixels)));
    // The border is as wide as the red corners of the picture. In the image of 40 by 30 they thus
    // lie at x 0 to 3 and 36 to 39, and at y 0 to 3 and 26 to 29.
    sprite->border = Vector4(4);
    AddImage({0, 0, 40, 30}).SetSprite(sprite);
    Draw();
    for (const Vector2Int corner : {Vector2Int(1, 1), {38, 1}, {1, 28}, {38, 28}})
        EXPECT_EQ(ColorAt(corner.x, corner.y), "ff0000");
    for (const Vector2Int between : {Vector2Int(20, 1), {20, 15}, {1, 15}, {38, 15}})
        EXPECT_EQ(ColorAt(between.x, between.y), "00ff00");
}

TEST_F(Picture, TexturesAreDrawnForTheirPlaceOrForALargerOneToCome)
{
    // Written by the worker that draws the texture and read by the test, hence atomic.
    std::atomic<int> drawnWidth = 0;
    const auto texture = std::make_shared<const Texture>("cat", Vector2(10),
        [&](Vector2Int size)
        {
            drawnWidth = size.x;
            return Pixels(size.x, size.y);
        });
    Image& image = AddImage({0, 0, 20, 20});
    image.SetSprite(Sprite::Of(texture));
    // It is drawn on a worker, a few frames after it has come to rest.
    const auto settlesAt = [&](int width, int frames = 1000)
    {
        // Stops as soon as the width is right, else after the given number of frames. The pause of
        // a millisecond gives the worker time to finish.
        for (int frame = 0; frame < frames && drawnWidth != width; ++frame)
        {
            Draw();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return drawnWidth == width;
    };
    EXPECT_TRUE(settlesAt(20));
    // The image still measures 20, but the texture is drawn for the announced 40 already.
    engine.renderer()->Prepare(*texture, {40, 40});
    EXPECT_TRUE(settlesAt(40));
    image.rect().SetSizeDelta({50, 50});
    EXPECT_TRUE(settlesAt(50));
    image.rect().SetSizeDelta({20, 20});
    // It goes back to 40 and not to 20, because the size that was prepared still counts as the
    // smallest.
    EXPECT_TRUE(settlesAt(40));

    // What is hidden by its size comes back as sharp as it went.
    image.object().SetLocalScale({0, 0, 1});
    // Here all 30 frames must pass without the texture being drawn anew for a width of 1.
    EXPECT_FALSE(settlesAt(1, 30));
    EXPECT_EQ(drawnWidth, 40);
}

TEST_F(Picture, TextsShowWhateverTheirSize)
{
    SceneObject& object = AddImage({0, 0, SIZE, SIZE}).object();
    // Clear, so that white pixels can come only from the label.
    object.GetComponent<Image>()->SetColor(Color::clear);
    auto& label = object.AddChild("label").AddComponent<UIRect>().object().AddComponent<Label>();
    for (const char* size : {"40", "9000"})
    {
        label.SetText(std::string("<size=") + size + ">\u2014</size>");  // a dash across the middle
        Draw();
        int lit = 0;
        for (int y = 0; y < SIZE; ++y)
            lit += ColorAt(SIZE / 2, y) == "ffffff";
        EXPECT_GT(lit, 1) << size;
    }
}

TEST_F(Picture, MissingPicturesAreLoud)
{
    // The error must be announced before anything can report it.
    ConsoleWatch::ExpectError("ui/no such.svg");
    AddImage({0, 0, 40, 40}).SetSprite(Sprite::Load("ui/no such.svg"));
    Draw();
    EXPECT_EQ(ColorAt(5, 35), "ff00c8");
}

/// The same screen, seen by a camera: a unit of the world is a pixel, and the origin is in the middle.
struct WorldPicture : Picture
{
    Camera& camera = engine.world().root().AddChild("camera").AddComponent<Camera>();

    // The orthographic size is half the height of the view, so SIZE units fill SIZE pixels.
    WorldPicture() { camera.orthographicSize = SIZE / 2.0f; }

    // Each square has a mesh and a material of its own, so a test may change them without touching
    // another square. The corners run lower left, upper left, lower right, upper right; both
    // triangles go round clockwise and share the diagonal from 1 to 2.
    MeshRenderer& AddSquare(Vector3 center, float size, Look look, Color color)
    {
        SceneObject& object = engine.world().root().AddChild("square");
        object.SetLocalPosition(center);
        object.SetLocalScale({size, size, 1});
        auto& renderer = object.AddComponent<MeshRenderer>();
        renderer.mesh = std::make_shared<Mesh>();
        renderer.mesh->vertices = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}};
        renderer.mesh->triangles = {0, 1, 2, 3, 2, 1};
        renderer.mesh->colors.assign(4, color);
        renderer.materials = {std::make_shared<Material>(look)};
        return renderer;
    }
};

TEST_F(WorldPicture, IsNotDrawnAgainForWhatHasNoSize)
{
    MeshRenderer& hidden = AddSquare({0, 0, 10}, 20, Look::Plain, {1, 0, 0, 1});
    // All corners fall on one point, so the square covers no pixel wherever its object moves.
    hidden.mesh->vertices.assign(4, Vector3(0));
    Draw();
    hidden.object().SetLocalPosition({10.5f, 0.5f, 10});
    EXPECT_FALSE(Draw());
}

TEST_F(WorldPicture, GoesOnWithACornerThatIsNoNumber)
{
    engine.screen().BecomeDevice({.width = 10 * SIZE, .height = 10 * SIZE});
    MeshRenderer& lost = AddSquare({0, 0, 10}, 20, Look::Plain, {1, 0, 0, 1});
    // Corner 3 belongs to the second triangle only; the first still has three proper corners.
    lost.mesh->vertices[3] = {NAN, NAN, 0};
    MeshRenderer& other = AddSquare({0, 0, 5}, 20, Look::Plain, {1, 0, 0, 1});
    // Meanwhile it becomes background.
    for (float way = 0; way < 20; ++way)
    {
        other.object().SetLocalPosition({way, 0, 5});
        Draw();
    }
    // At the end the other square is centred at 320 + 190 = 510 and reaches from 410 to 610. The
    // lost one would end at 420, so the red here comes from the other.
    EXPECT_EQ(ColorAt(500, 320), "ff0000");
}

TEST_F(WorldPicture, NearThingsCoverFarOnesAndTheInterfaceCoversAll)
{
    AddSquare({0, 0, 10}, 20, Look::Plain, {1, 0, 0, 1});
    AddSquare({5, 0, 20}, 20, Look::Plain, {0, 0, 1, 1});
    AddImage({0, 0, SIZE, 32}).SetColor({0, 1, 0, 1});
    Draw();
    // Both squares cover this place. The blue one was added later but is farther away, at 20
    // against 10, so depth decides and not the order of adding.
    EXPECT_EQ(ColorAt(32, 36), "ff0000");
    EXPECT_EQ(ColorAt(45, 36), "0000ff");
    EXPECT_EQ(ColorAt(32, 28), "00ff00");
}

TEST_F(WorldPicture, CamerasSeeTheirLayersInTheirPartOfTheScreen)
{
    AddSquare({0, 0, 10}, 64, Look::Plain, {1, 0, 0, 1}).object().layer = Layers::IndexOf("Board");
    AddSquare({0, 0, 10}, 64, Look::Plain, {0, 0, 1, 1}).object().layer = Layers::IndexOf("Cats");
    camera.layers = Layers::MaskOf({"Board"});
    auto& other = engine.world().root().AddChild("other").AddComponent<Camera>();
    other.orthographicSize = SIZE / 2.0f;
    other.order = 1;
    other.layers = Layers::MaskOf({"Cats"});
    // The second camera paints the right half after the first, whose red square fills the whole
    // screen.
    other.viewport = {0.5f, 0, 0.5f, 1};
    Draw();
    EXPECT_EQ(ColorAt(10, 32), "ff0000");
    EXPECT_EQ(ColorAt(50, 32), "0000ff");
}

TEST_F(WorldPicture, ShadowsDarkenOnceHoweverManyLieOverEachOther)
{
    AddSquare({0, 0, 50}, 64, Look::Plain, Color::white);
    AddSquare({-8, 0, 40}, 24, Look::Shadow, {0, 0, 0, 0.4f});
    AddSquare({8, 0, 40}, 24, Look::Shadow, {0, 0, 0, 0.4f});
    AddSquare({8, 0, 30}, 4, Look::Plain, {1, 0, 0, 1});
    Draw();
    EXPECT_EQ(ColorAt(16, 32), "999999");
    // Both shadows lie here, between 28 and 36. One leaves 0.6 * 255 = 153, hex 99; darkened twice
    // it would be 0.36 * 255 = 92, hex 5c.
    EXPECT_EQ(ColorAt(32, 32), "999999");
    EXPECT_EQ(ColorAt(40, 32), "ff0000");
    EXPECT_EQ(ColorAt(60, 32), "ffffff");
}

TEST_F(WorldPicture, CatsFlashWhite)
{
    Pixels blue(2, 2);
    for (std::size_t index = 0; index < blue.bytes.size(); index += 4)
        blue.bytes[index + 2] = blue.bytes[index + 3] = 255;
    MeshRenderer& cat = AddSquare({0, 0, 10}, 64, Look::Cat, {1, 0, 0, 1});
    cat.materials[0]->mainTexture = Texture::FromPixels("cat", blue);
    cat.mesh->uv = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    Draw();
    EXPECT_EQ(ColorAt(32, 32), "0000ff");
    // The red of the vertex colour says how much of the texture is kept, the rest being white: 0.2
    // of blue and 0.8 of white give 204, 204, 255.
    cat.mesh->colors.assign(4, {0.2f, 0, 0, 1});
    Draw();
    EXPECT_EQ(ColorAt(32, 32), "ccccff");
}

TEST_F(WorldPicture, FadingCatsAreNotSeenThroughThemselves)
{
    AddSquare({0, 0, 50}, 64, Look::Plain, {0, 0.8f, 0, 1});
    Pixels redAndBlue(2, 1);
    redAndBlue.bytes = {255, 0, 0, 255, 0, 0, 255, 255};

    // A red body, and a blue head over its right half
    MeshRenderer& cat = AddSquare({0, 0, 10}, 40, Look::Cat, Color::white);
    cat.materials[0]->mainTexture = Texture::FromPixels("cat", redAndBlue);
    Mesh& mesh = *cat.mesh;
    mesh.vertices.insert(mesh.vertices.end(), {{0, -0.5f, 0}, {0, 0.5f, 0}, {0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}});
    mesh.triangles.insert(mesh.triangles.end(), {4, 5, 6, 7, 6, 5});
    // The first four corners take the middle of the red pixel. The resize keeps them and gives
    // only the four new ones the middle of the blue pixel.
    mesh.uv.assign(4, {0.25f, 0.5f});
    mesh.uv.resize(8, {0.75f, 0.5f});
    mesh.colors.assign(8, {1, 0, 0, 0.4f});
    Draw();
    // Red keeps 0.4 * 255 = 102, hex 66, and the green behind 0.6 * 204 = 122, hex 7a. On the head
    // there is no red at all, although the body lies beneath it.
    EXPECT_EQ(ColorAt(20, 32), "667a00");
    EXPECT_EQ(ColorAt(44, 32), "007a66");
    EXPECT_EQ(ColorAt(60, 32), "00cc00");
}

TEST_F(WorldPicture, PicturesOfAnAtlasShareATexture)
{
    const auto atlas = SpriteAtlas::Load("board/pieces.json");
    const SpritePtr cell = atlas->Find("Game_Board-Cell"), corner = atlas->Find("Game_Board-Corner");
    EXPECT_EQ(cell->texture, corner->texture);
    EXPECT_EQ(corner->textureRect.width * 4, cell->textureRect.width);
    // Only the whole name counts, not a beginning that matches.
    EXPECT_EQ(atlas->Find("Game_Board-Cellar"), nullptr);

    // Nothing of its neighbours shines through at the edges.
    AddImage({0, 0, 30, 30}).SetSprite(cell);
    Draw();
    // Opposite edges of the cell look alike, so a neighbour bleeding in at one of them would set
    // the pair apart. The offsets 0, 2 and 4 pick red, green and blue out of the hex string.
    for (const auto& [one, opposite] : {std::pair{ColorAt(0, 15), ColorAt(29, 15)}, {ColorAt(15, 0), ColorAt(15, 29)}})
        for (const std::size_t channel : {0, 2, 4})
            EXPECT_NEAR(
                std::stoi(one.substr(channel, 2), nullptr, 16), std::stoi(opposite.substr(channel, 2), nullptr, 16), 1);
}
