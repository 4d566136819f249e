#include "engine/drawing/TextureCache.h"
#include "Picture.h"

namespace
{
/// More than the cache waits before it gives back what nobody sees.
constexpr int MANY_FRAMES = 1600;
/// Nine of that size fill a page of the atlas.
constexpr int SIDE = 320, CROWD = 12;
}  // namespace

TEST(TextureCache, GivesBackThePagesThatOnlyACrowdNeeded)
{
    TextureCache cache;
    std::vector<std::shared_ptr<CacheItem>> crowd;
    for (int count = 0; count < CROWD; ++count)
        cache.Insert(crowd.emplace_back(std::make_shared<CacheItem>()), Pixels(SIDE, SIDE));
    const auto pagesAfterShowing = [&](CacheItem& item)
    {
        for (int frame = 0; frame < MANY_FRAMES; ++frame)
        {
            cache.BeginFrame();
            cache.Show(item);
        }
        return cache.arrays()[AtlasRegion::SHARED_PAGES].pages;
    };

    EXPECT_EQ(pagesAfterShowing(*crowd.back()), 2);
    EXPECT_EQ(pagesAfterShowing(*crowd.front()), 1);
    EXPECT_TRUE(crowd.front()->place.IsReady());
    EXPECT_FALSE(crowd.back()->place.IsReady());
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
    Image& staying = addSquare("#00FF00");
    Draw();
    std::vector<Ref<Image>> crowd;
    for (int count = 0; count < CROWD; ++count)
        crowd.push_back(addSquare("#FF0000"));
    Draw();
    for (const Ref<Image>& image : crowd)
        image->object().Destroy();
    for (int frame = 0; frame < MANY_FRAMES / 4; ++frame)
        engine.RunFrame();

    staying.SetColor({0.2f, 0.2f, 0.2f, 1});
    ASSERT_TRUE(Draw());
    EXPECT_EQ(ColorAt(32, 32), "003300");
}
