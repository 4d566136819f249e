#include "engine/drawing/TextureCache.h"
#include "Picture.h"
#include "engine/text/Label.h"

namespace
{
/// More than the cache waits before it gives back what nobody sees.
constexpr int MANY_FRAMES = 1600;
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
    for (int frame = 0; frame < MANY_FRAMES / 16; ++frame)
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
    const AtlasRegion& place = cache.Show(*tile, {8, 8}, /*repeats*/ glm::bvec2(true));
    cache.QueueRasterising();
    ASSERT_TRUE(cache.WaitForRasterised(60));
    EXPECT_GT(place.array, AtlasRegion::SHARED_PAGES);
}

TEST(ShelfPacker, HasAWholePageAgainWhenAllOfItHasGone)
{
    ShelfPacker packer({64, 64});
    const auto low = packer.Add({10, 8}), high = packer.Add({10, 20});
    ASSERT_TRUE(low && high);
    packer.Remove(*low);
    packer.Remove(*high);
    EXPECT_TRUE(packer.Add({64, 64}));
}

TEST_F(Picture, StaysAsItIsWithANewRenderer)
{
    Image& image = AddImage({0, 0, SIZE, SIZE});
    image.SetSprite(Sprite::Of(Texture::FromPixels("loud", Pixels::Placeholder({SIZE, SIZE}))));
    image.object().AddChild("words").AddComponent<UIRect>().object().AddComponent<Label>().SetText("Mew");
    Draw();
    const Pixels before = picture;
    engine.SetRenderer(nullptr);
    engine.SetRenderer(std::make_unique<Renderer>());
    Draw();
    EXPECT_EQ(picture.bytes, before.bytes);
}

TEST_F(Picture, StaysAsItIsWhenTheAtlasShrinks)
{
    const auto addSquare = [&](const std::string& color) -> Image&
    {
        Image& image = AddImage({0, 0, SIDE, SIDE});
        const std::string file =
            R"(<svg width="9" height="9"><rect width="9" height="9" fill=")" + color + R"("/></svg>)";
        image.SetSprite(Sprite::Of(Texture::FromFile(color, file)));
        return image;
    };
    std::vector<Ref<Image>> crowd;
    for (int count = 0; count < CROWD; ++count)
        crowd.push_back(addSquare("#FF0000"));
    Draw();
    Image& staying = addSquare("#00FF00");  // on the last page
    Draw();
    for (const Ref<Image>& image : crowd)
        image->object().Destroy();
    for (int frame = 0; frame < MANY_FRAMES / 4; ++frame)
        engine.RunFrame();

    staying.SetColor({0.2f, 0.2f, 0.2f, 1});
    ASSERT_TRUE(Draw());
    EXPECT_EQ(ColorAt(32, 32), "003300");
}
