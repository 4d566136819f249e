/*
 * Packs rectangles, builds an atlas from two colored squares, and keeps and reloads it. The packer
 * is checked against places worked out by hand, the atlas by the picture itself: ColorAt draws it
 * and reads the pixel in the middle of each sprite's rectangle. The atlas tests start from
 * TwoSquares, whose constructor builds the atlas and then sets the validation string, without
 * which it cannot be saved.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "content/atlas/KVNAtlas.h"
#include "content/atlas/KVNTexturePacker.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/sound/AudioSource.h"

using Packer = KVNTexturePacker;

namespace
{
// Fills a square with one color, four bytes a pixel. The shares must lie between 0 and 1 to fit
// into a byte.
TexturePtr Square(const char* name, int side, Color color)
{
    Pixels pixels(side, side);
    for (std::size_t index = 0; index < pixels.bytes.size(); index += 4)
    {
        pixels.bytes[index] = static_cast<std::uint8_t>(color.r * 255);
        pixels.bytes[index + 1] = static_cast<std::uint8_t>(color.g * 255);
        pixels.bytes[index + 2] = static_cast<std::uint8_t>(color.b * 255);
        pixels.bytes[index + 3] = static_cast<std::uint8_t>(color.a * 255);
    }
    return Texture::FromPixels(name, std::move(pixels));
}

/// A red and a green square, kept as "pictures".
struct TwoSquares : testing::Test
{
    const std::vector<TexturePtr> textures{Square("red", 3, {1, 0, 0, 1}), Square("green", 5, {0, 1, 0, 1})};
    const std::filesystem::path file = DataFolder::Cache() / "pictures.atlas";
    KVNAtlas atlas;

    TwoSquares()
    {
        // The blue fills what no square covers, so empty places can be told from both.
        EXPECT_TRUE(atlas.RegenerateAtlas(textures, {0, 0, 1, 1}));
        atlas.SetValidationString("v1");
    }
};

/// Red, green and blue at a place in the atlas, in shares from its lower left.
std::vector<int> ColorAt(const KVNAtlas& atlas, Vector2 place)
{
    // Drawn at its own size, so that a pixel of the atlas is a pixel here and nothing is blended.
    const Pixels pixels = atlas.atlasTexture()->Draw(Vector2Int(atlas.atlasTexture()->size()));
    // Rows count from the top, places from below, hence 1 - y. In a height of 8, a y of 0.01 gives
    // row 7, but 0 would give row 8, beyond the end; likewise x must stay below 1.
    const auto* pixel = pixels.At(static_cast<int>(place.x * static_cast<float>(pixels.width)),
        static_cast<int>((1 - place.y) * static_cast<float>(pixels.height)));
    return {pixel[0], pixel[1], pixel[2]};
}
}  // namespace

TEST(TexturePacker, GrowsUntilEverythingFits)
{
    struct Case
    {
        const char* story;
        std::vector<Vector2> sizes;
        int maximum;
        Vector2Int size;
        std::vector<Rect> places;
    };
    // Neighbours keep one pixel apart: the second square starts at 4, not 3, and ends at 7, within
    // 8. At the outer edge no gap is demanded, so 16 fits into 16. What exceeds the maximum gives
    // a size of 0 and no places.
    const Case cases[] = {
        {"nothing", {}, 64, {4, 4}, {}},
        {"padding makes it grow", {{5, 3}}, 64, {8, 4}, {{0, 0, 5, 3}}},
        {"padding gives way", {{4, 4}}, 64, {4, 4}, {{0, 0, 4, 4}}},
        {"neighbours keep apart", {{3, 3}, {3, 3}}, 64, {8, 4}, {{0, 0, 3, 3}, {4, 0, 3, 3}}},
        {"just fits", {{16, 16}}, 16, {16, 16}, {{0, 0, 16, 16}}},
        {"too wide", {{17, 1}}, 16, {0, 0}, {}},
    };
    for (const auto& [story, sizes, maximum, size, places] : cases)
    {
        const KVNTexturePackerResults results = Packer::PackRectangles(sizes, {.maximumSize = maximum});
        EXPECT_EQ(Vector2Int(results.width, results.height), size) << story;
        EXPECT_EQ(results.packedRects, places) << story;
    }

    // Starting from no size at all, it must still grow and come to an end.
    const KVNTexturePackerResults fromNothing =
        Packer::PackRectangles(cases[1].sizes, {.startWidth = 0, .startHeight = 0, .maximumSize = 64});
    EXPECT_EQ(fromNothing.packedRects.size(), 1u);

    std::vector<Vector2> many;
    // Mixed sizes without chance, the same in each run: index 3 gives 3 + 21 % 19 = 5 by 2 + 15 %
    // 23 = 17.
    for (int index = 0; index < 60; ++index)
        many.push_back({3 + index * 7 % 19, 2 + index * 5 % 23});
    const KVNTexturePackerResults results = Packer::PackRectangles(many);
    for (const Rect& rect : results.packedRects)
    {
        EXPECT_TRUE(
            rect.xMax() <= static_cast<float>(results.width) && rect.yMax() <= static_cast<float>(results.height));
        // A rectangle overlaps itself, so it is left out by its address. Comparing values would
        // also excuse two that lie on the same spot.
        for (const Rect& other : results.packedRects)
            EXPECT_TRUE(&rect == &other || !Overlaps(rect, other));
    }
}

TEST(TexturePacker, ChoosesThePlaceByItsHeuristic)
{
    using enum Packer::FreeRectChoiceHeuristic;
    // Beside the first one is a narrow place, above it a low and wide one.
    const std::pair<Packer::FreeRectChoiceHeuristic, Vector2> cases[] = {{RectBestShortSideFit, {8, 0}},
        {RectBestLongSideFit, {0, 6}}, {RectBestAreaFit, {8, 0}}, {RectBottomLeftRule, {8, 0}},
        {RectContactPointRule, {8, 0}}};
    // After 8 by 6 in a bin of 10 by 16, 2 by 16 is free beside it and 10 by 10 above. A 2 by 2
    // leaves 0 and 14 beside, 8 and 8 above: the shorter rest is least beside (0), the longer one
    // above (8).
    for (const auto& [heuristic, expected] : cases)
    {
        Packer bin(10, 16);
        bin.Insert(8, 6, heuristic);
        EXPECT_EQ(bin.Insert(2, 2, heuristic).position(), expected) << static_cast<int>(heuristic);
        // Wider than the bin, so no heuristic finds a place, and the answer is an empty rectangle.
        EXPECT_EQ(bin.Insert(11, 1, heuristic), Rect());
    }
}

TEST_F(TwoSquares, AreFoundInTheirAtlasAndAfterItWasKept)
{
    ASSERT_TRUE(atlas.SaveToFile(file));
    KVNAtlas loaded;
    ASSERT_TRUE(loaded.LoadFromFile(file, "v1"));
    // The same checks for the atlas that was built and the one that was read, so keeping it must
    // lose neither places nor colors.
    for (const KVNAtlas* one : std::initializer_list<const KVNAtlas*>{&atlas, &loaded})
    {
        EXPECT_EQ(ColorAt(*one, (*one)["red"]->spriteRect.center()), (std::vector{255, 0, 0}));
        EXPECT_EQ(ColorAt(*one, (*one)["green"]->spriteRect.center()), (std::vector{0, 255, 0}));
        EXPECT_EQ(ColorAt(*one, {0.99f, 0.01f}), (std::vector{0, 0, 255}));
    }
    ConsoleWatch::ExpectError("Unable to load sprite name from atlas: blue Count: 2");
    EXPECT_EQ(loaded["blue"], nullptr);

    EXPECT_TRUE(KVNAtlas::DeleteAtlasFilesForPath(file));
    // Deleting what is already gone counts as success.
    EXPECT_TRUE(KVNAtlas::DeleteAtlasFilesForPath(file));
    EXPECT_FALSE(loaded.LoadFromFile(file, "v1"));
}

TEST_F(TwoSquares, StayAsTheyAreWhenAFileIsOfNoUse)
{
    ASSERT_TRUE(atlas.SaveToFile(file));
    KVNAtlas other;
    EXPECT_FALSE(other.LoadFromFile(file, "v2"));
    // The string of the refused file can still be read afterwards.
    EXPECT_EQ(other.GetValidationString(), "v1");
    EXPECT_FALSE(KVNAtlas().SaveToFile(file)) << "without a validation string";

    // The atlas keeps a table beside its picture, under the same name with another ending.
    const std::filesystem::path table = std::filesystem::path(file).replace_extension(".dat");
    const std::string good = *Files::Read(table);
    std::string huge = good;
    huge[7 + 3] = '\x7f';  // the number of entries
    const std::string noHeight = good.substr(0, good.size() - 4) + "\xFF\xFF\xFF\xFF";
    // One byte short, a count far beyond the entries, an altered end, another first byte, and
    // nothing at all.
    for (const std::string& broken :
        {good.substr(0, good.size() - 1), huge, noHeight, '\2' + good.substr(1), std::string()})
    {
        Files::Write(table, broken);
        EXPECT_FALSE(atlas.LoadFromFile(file, "v1"));
        // A failed load must not touch what the atlas held before.
        EXPECT_TRUE(atlas.ContainsSprite("green"));
    }
    // Bytes after the end of the table are ignored.
    Files::Write(table, good + "more");
    EXPECT_TRUE(atlas.LoadFromFile(file, "v1"));
}

TEST(TexturePacker, TellsThatItWorksHere)
{
    Engine engine{std::make_unique<ManualClock>()};
    // Any component would do as the host; no sound is played.
    auto& host = engine.world().root().AddComponent<AudioSource>();
    std::vector<Packer::TexturePackerFunctionalityCheckResults> answers;
    // The first try succeeds, so 3 allowed tries use 1. With 0 allowed there is none, and the
    // answer is no.
    for (const int maxTries : {3, 0})
        Packer::WaitUntilTexturePackerFunctionalityIsAvailable(
            host, maxTries, [&](const auto& results) { answers.push_back(results); });
    // No frame has been run, so both answers came within the calls.
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_TRUE(answers[0].isFunctionalityAvailable && answers[0].numTries == 1);
    EXPECT_TRUE(!answers[1].isFunctionalityAvailable && answers[1].numTries == 0);
}
