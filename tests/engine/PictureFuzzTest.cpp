/*
 * Feeds damaged copies of marked-up texts and pictures to the engine, and picture files that are
 * cut off or claim a huge size. Damage may lead to odd lines or a std::runtime_error, but not to
 * ranges out of order, an empty drawing or another kind of exception.
 */
#include <gtest/gtest.h>

#include "Fuzz.h"
#include "engine/files/Files.h"
#include "engine/pictures/PictureFile.h"
#include "engine/pictures/Texture.h"
#include "engine/text/TextBlock.h"

TEST(Fuzz, TextWithTags)
{
    // One block serves all texts, so leftovers of the text before would show up here as well.
    TextBlock block;
    ReadDamagedTexts({"read <link=\"terms\"><color=#FF7A5980>these</color></link> <u>now</u>",
                         "<size=50%>\u732b<b>\u043a\u043e\u0442</b></size>\n\n", "1 < 2 <size=99></b> <>"},
        [&](std::string_view text)
        {
            block.Shape(Markup::Read(text), Font::Standard());
            block.BreakLines(50, 200);
            std::size_t next = 0;
            for (const TextBlock::Line& line : block.lines())
            {
                // Each line covers the glyphs from first up to, but not including, end. Glyphs may
                // be left out between two lines, but lines mustn't overlap or run backwards.
                EXPECT_LE(next, line.first);
                EXPECT_LE(line.first, line.end);
                next = line.end;
            }
            EXPECT_LE(next, block.glyphs().size());
        });
}

TEST(Fuzz, PictureFile)
{
    const std::string drawing =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10" viewBox="0 0 20 10">)"
        R"(<path d="M1,1 C4,6 9,4 8,8 Z" fill="#8BD0C7"/><rect x="2" y="3" width="5" height="5"/></svg>)";
    ReadDamagedTexts({drawing, "<svg viewBox='0 0 9 9'/>"},
        [](std::string_view text)
        {
            try
            {
                EXPECT_FALSE(Texture::FromFile("damaged", std::string(text))->Draw({8, 8}).IsEmpty());
            }
            catch (const std::runtime_error&)
            {
            }
        });
}

TEST(PictureFile, IsRefusedWhenCutOffOrHuge)
{
    const auto file = DataFolder::Path() / "picture.png";
    Pixels::Placeholder({16, 16}).SavePng(file);
    std::string whole = *Files::Read(file);
    EXPECT_EQ(Pixels::Decode(whole).width, 16);
    for (std::size_t length = 1; length < whole.size(); ++length)
        EXPECT_THROW(Pixels::Decode(whole.substr(0, length)), std::runtime_error) << length;

    // A PNG keeps its width in bytes 16 to 19 and its height in 20 to 23, highest byte first. With
    // the old low byte of 16, each becomes 0x7510, which is 29968.
    whole[18] = whole[22] = 0x75;  // about 30,000 pixels each way
    EXPECT_THROW(PictureFile::Check(whole), std::runtime_error);
}
