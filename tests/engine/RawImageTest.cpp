/*
 * Draws a texture of coloured stripes over the whole screen and compares four places with the
 * colours that a given crop, tiling, wrap mode or material gives. Each test changes a raw image
 * and then calls Seen, which draws two frames and reads the pixels back as hex. No two stripes
 * have the same colour, so a shift, a mirroring or a repeat shows as another order of the four.
 */
#include "engine/interface/RawImage.h"
#include "Picture.h"
#include "engine/world/GradientMapMaterial.h"

namespace
{
/// An image over the whole screen, with a texture of four upright stripes: black, grey, white and red.
struct Stripes : Picture
{
    RawImage& image = AddRawImage();

    RawImage& AddRawImage()
    {
        Image& plain = AddImage({0, 0, SIZE, SIZE});
        // The plain image only lends its object and its rectangle; left on, it would be drawn as
        // well.
        plain.SetEnabled(false);
        auto& raw = plain.object().AddComponent<RawImage>();
        raw.SetTexture(Texture::FromFile("stripes", R"(<svg width="4" height="4">
            <rect width="4" height="4" fill="#000000"/><rect x="1" width="3" height="4" fill="#808080"/>
            <rect x="2" width="2" height="4" fill="#FFFFFF"/><rect x="3" width="1" height="4" fill="#FF0000"/></svg>)"));
        return raw;
    }

    /// The colours at four places from left to right, once the texture has been drawn for its size.
    std::string Seen()
    {
        for (int frame = 0; frame < 2; ++frame)
            Draw();
        return ColorAt(4, 32) + " " + ColorAt(20, 32) + " " + ColorAt(44, 32) + " " + ColorAt(60, 32);
    }
};
}  // namespace

TEST_F(Stripes, AreCroppedMirroredAndRepeated)
{
    struct Case
    {
        const char* story;
        Rect uvRect;
        float tiling;
        const char* expected;
    };
    // At a tiling of 1 the place in the texture is uvRect.x + uvRect.width * x / 64, wrapped into
    // 0 to 1. From one and a half, x = 44 gives 2.19, so 0.19, which is the black stripe.
    const Case cases[] = {
        {"whole", {0, 0, 1, 1}, 1, "000000 808080 ffffff ff0000"},
        {"the right half", {0.5f, 0, 0.5f, 1}, 1, "ffffff ffffff ff0000 ff0000"},
        {"mirrored", {1, 0, -1, 1}, 1, "ff0000 ffffff 808080 000000"},
        {"from one and a half", {1.5f, 1, 1, 1}, 1, "ffffff ff0000 000000 808080"},
        {"from below zero", {-0.25f, 0, 1, 1}, 1, "ff0000 000000 808080 ffffff"},
        {"two tiles", {0, 0, 1, 1}, 2, "000000 ffffff 808080 ff0000"},
    };
    for (const auto& [story, uvRect, tiling, expected] : cases)
    {
        SCOPED_TRACE(story);
        auto& fresh = AddRawImage();
        fresh.uvRect = uvRect;
        fresh.tiling = tiling;
        EXPECT_EQ(Seen(), expected);
    }
}

TEST_F(Stripes, GoOnBeyondTheEdgesAsTheTextureSays)
{
    image.uvRect = {0.5f, 0, 1, 1};
    EXPECT_EQ(Seen(), "ffffff ff0000 000000 808080");
    image.texture()->wrapMode = TextureWrapMode::Mirror;
    // At x = 44 the place is 1.19: repeated it was 0.19, black; mirrored it is 0.81, red.
    EXPECT_EQ(Seen(), "ffffff ff0000 ff0000 ffffff");
    image.texture()->wrapMode = TextureWrapMode::Clamp;
    EXPECT_EQ(Seen(), "ffffff ff0000 ff0000 ff0000");
}

TEST_F(Stripes, TakeTheColoursOfAGradientWhereTheyAreGrey)
{
    const auto gradient = [](std::vector<Color> colors) { return std::make_shared<GradientMapMaterial>(colors); };
    image.SetMaterial(gradient({{0, 0, 1, 1}, {0, 1, 0, 1}}));
    // Grey 128 of 255 lies about halfway, so it mixes blue 127 with green 128. Red is no grey and
    // stays.
    EXPECT_EQ(Seen(), "0000ff 00807f 00ff00 ff0000");
    image.SetMaterial(gradient({Color::white, {0, 0, 0, 1}}));
    EXPECT_EQ(Seen(), "ffffff 7f7f7f 000000 ff0000");
    image.SetMaterial(nullptr);
    EXPECT_EQ(Seen(), "000000 808080 ffffff ff0000");
}
