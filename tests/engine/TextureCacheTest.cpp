/*
 * Checks how texture memory is shared out, given back and rebuilt. The first tests play the
 * renderer themselves: they insert or show items, take the queued work and begin frames by hand,
 * then ask whether a place is still ready. The picture tests go through a whole engine and read
 * colours, where a page that was moved or refused would show. Nine squares of SIDE fill a page, so
 * a CROWD of twenty needs three.
 */
#include "engine/drawing/TextureCache.h"

#include <epoxy/gl.h>

#include "ConsoleWatch.h"
#include "Picture.h"
#include "engine/text/GlyphCache.h"
#include "engine/text/Label.h"

namespace
{
/// While it lives, the graphics driver has no memory for textures.
class FullDriver
{
public:
    ~FullDriver()
    {
        epoxy_glTexStorage3D = allocate;
        epoxy_glGetError = tellError;
    }

private:
    // libepoxy calls GL through these global pointers, so swapping them reaches the engine's own
    // calls. The replacements reserve nothing and report an error whenever they are asked.
    decltype(epoxy_glTexStorage3D) allocate =
        std::exchange(epoxy_glTexStorage3D, [](GLenum, GLsizei, GLenum, GLsizei, GLsizei, GLsizei) {});
    decltype(epoxy_glGetError) tellError = std::exchange(epoxy_glGetError, []() -> GLenum { return GL_OUT_OF_MEMORY; });
};

/// More than the cache waits before it gives back what nobody sees.
constexpr int MANY_FRAMES = 18'200;
/// Nine of that size fill a page of the atlas.
constexpr int SIDE = 320, CROWD = 20;
}  // namespace

TEST(TextureCache, GivesBackThePagesThatOnlyACrowdNeeded)
{
    TextureCache cache;
    std::vector<std::shared_ptr<CacheItem>> crowd;
    for (int count = 0; count < CROWD; ++count)
        cache.Insert(crowd.emplace_back(std::make_shared<CacheItem>()), Pixels(SIDE, SIDE));
    EXPECT_EQ(cache.arrays()[AtlasRegion::SHARED_PAGES].pages, 3);

    // Only the last picture is shown, and it came when two pages were already full (9 + 9 + 2). To
    // get down to two pages it must move into one of them, and two pictures that nobody sees lose
    // their places.
    for (int frame = 0; frame < MANY_FRAMES; ++frame)
    {
        cache.TakeUploads();
        cache.TakeMoves();
        cache.BeginFrame();
        cache.Show(*crowd.back());
    }
    EXPECT_EQ(cache.arrays()[AtlasRegion::SHARED_PAGES].pages, 2);
    EXPECT_TRUE(crowd.back()->place.IsReady());
    // The others stay as long as there is room.
    EXPECT_EQ(std::ranges::count_if(crowd, [](const auto& item) { return item->place.IsReady(); }), 18);
}

TEST(TextureCache, KeepsFewLargePicturesThatNobodySees)
{
    TextureCache cache;
    std::vector<std::shared_ptr<CacheItem>> pictures;
    for (int count = 0; count < CROWD; ++count)
    {
        cache.Insert(pictures.emplace_back(std::make_shared<CacheItem>()), Pixels(1024, 1024));
        cache.TakeUploads();
        cache.BeginFrame();
    }
    // Far fewer frames than MANY_FRAMES, so it is not the long wait that makes large pictures go.
    // The newest must be among the four that stay.
    for (int frame = 0; frame < 100; ++frame)
        cache.BeginFrame();
    EXPECT_EQ(std::ranges::count_if(pictures, [](const auto& item) { return item->place.IsReady(); }), 4);
    EXPECT_TRUE(pictures.back()->place.IsReady());
}

TEST(TextureCache, LetsAPictureStandAloneThatIsRepeatedWhileItIsBeingDrawn)
{
    TextureCache cache;
    const TexturePtr tile = Texture::FromPixels("tile", Pixels(8, 8));
    cache.Show(*tile, {8, 8});
    cache.QueueRasterising();
    // The second wish comes before the first result is awaited, and the later one must win.
    const AtlasRegion& place = cache.Show(*tile, {8, 8}, /*repeats*/ glm::bvec2(true));
    cache.QueueRasterising();
    ASSERT_TRUE(cache.WaitForRasterised(60));
    EXPECT_GT(place.array, AtlasRegion::SHARED_PAGES);
}

TEST(GlyphCache, KeepsALetterThatAPictureNeedsAgain)
{
    TextureCache cache;
    GlyphCache glyphs(cache);
    const auto find = [&] { return glyphs.Find(Font::Standard(), /*glyph*/ 10, {.pixelSize = 20}); };
    const std::shared_ptr<CachedGlyph> letter = find();
    for (int frame = 0; frame < 3; ++frame)
        cache.BeginFrame();
    // The result is not needed: the call itself marks the letter as used in the frame in which the
    // crowd asks for room.
    find();
    std::vector<std::shared_ptr<CacheItem>> crowd;
    for (int count = 0; count < CROWD; ++count)
        cache.Insert(crowd.emplace_back(std::make_shared<CacheItem>()), Pixels(SIDE, SIDE));
    EXPECT_TRUE(letter->IsReady());
}

TEST(ShelfPacker, HasAWholePageAgainWhenAllOfItHasGone)
{
    ShelfPacker packer({64, 64});
    const auto low = packer.Add({10, 8}), high = packer.Add({10, 20});
    ASSERT_TRUE(low && high);
    packer.Remove(*low);
    packer.Remove(*high);
    // Fits only if neither piece leaves a shelf or a gap behind.
    EXPECT_TRUE(packer.Add({64, 64}));
}

TEST_F(Picture, StaysAsItIsWithANewRenderer)
{
    Image& image = AddImage({0, 0, SIZE, SIZE});
    image.SetSprite(Sprite::Of(Texture::FromPixels("loud", Pixels::Placeholder({SIZE, SIZE}))));
    image.object().AddChild("words").AddComponent<UIRect>().object().AddComponent<Label>().SetText("Mew");
    Draw();
    const Pixels before = picture;
    // Taken away first, for otherwise the new renderer would be made while the old one still
    // exists.
    engine.SetRenderer(nullptr);
    engine.SetRenderer(std::make_unique<Renderer>());
    Draw();
    EXPECT_EQ(picture.bytes, before.bytes);
}

namespace
{
/// Squares of one colour that fill more than the first pages of the atlas.
struct CrowdedPicture : Picture
{
    Image& AddSquare(const std::string& color, float side = SIDE)
    {
        Image& image = AddImage({0, 0, side, side});
        const std::string file =
            R"(<svg width="9" height="9"><rect width="9" height="9" fill=")" + color + R"("/></svg>)";
        image.SetSprite(Sprite::Of(Texture::FromFile(color, file)));
        return image;
    }
    void AddCrowd()
    {
        for (int count = 0; count < CROWD; ++count)
            crowd.push_back(AddSquare("#FF0000"));
        // Gives the crowd its places now, so that a square added later comes after it in the
        // atlas.
        Draw();
    }
    void EndCrowd()
    {
        // The list keeps its entries, which stand for destroyed images from here on, so this has
        // to be the last use of the crowd.
        for (const Ref<Image>& image : crowd)
            image->object().Destroy();
        for (int frame = 0; frame < MANY_FRAMES; ++frame)
            engine.RunFrame();
    }

    std::vector<Ref<Image>> crowd;
};
}  // namespace

TEST_F(CrowdedPicture, StaysAsItIsWhenTheAtlasShrinks)
{
    AddCrowd();
    Image& staying = AddSquare("#00FF00");  // on the last page
    Draw();
    EndCrowd();

    // A new colour forces a new drawing; otherwise the old picture could hide a broken atlas. 0.2
    // of 255 is 51, which is 33 in hex.
    staying.SetColor({0.2f, 0.2f, 0.2f, 1});
    ASSERT_TRUE(Draw());
    EXPECT_EQ(ColorAt(32, 32), "003300");
}

TEST_F(CrowdedPicture, IsWholeAgainOnceTheDriverHasMemory)
{
    Image& staying = AddSquare("#00FF00");
    Draw();
    Image* large = nullptr;
    {
        const FullDriver driver;
        ConsoleWatch::ExpectError("The graphics driver has no memory");
        AddCrowd();
        large = &AddSquare("#0000FF", 2000);  // has an array of its own
        staying.object().SetAsLastSibling();
        Draw();
        EXPECT_EQ(ColorAt(32, 32), "00ff00") << "what was there stays";
    }
    // All squares share one corner, so each must be lifted to the front before its colour can be
    // read there.
    const auto colorOf = [&](Image& image)
    {
        image.object().SetAsLastSibling();
        Draw();
        return ColorAt(32, 32);
    };
    EXPECT_EQ(colorOf(*large), "0000ff");
    for (const Ref<Image>& image : crowd)
        EXPECT_EQ(colorOf(*image), "ff0000");
    EXPECT_EQ(colorOf(staying), "00ff00");

    {
        // Shrinking needs new storage too. That is refused here, so the square must still be drawn
        // rightly from what there was.
        const FullDriver driver;
        EndCrowd();
    }
    staying.SetColor({0.2f, 0.2f, 0.2f, 1});
    EXPECT_EQ(colorOf(staying), "003300") << "when it was refused the smaller atlas";
}
