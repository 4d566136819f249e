/*
 * Follows a text from its tags to the lines on the screen: Markup::Read splits it into plain text
 * and styled spans, and Label breaks, aligns and shrinks it within its rectangle. The results are
 * judged by measured bounds and sizes, since the exact widths depend on the font. The language of
 * TextBlock and the fallback fonts are shared by the whole process, so a test that sets them has
 * to put them back at its end. The standard font can't be put back, which is why its test starts
 * other processes.
 */
#include "engine/text/Label.h"

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "engine/Engine.h"
#include "engine/interface/UIRect.h"
#include "engine/text/SystemFonts.h"

namespace
{
/// Every letter's style in short: b, i, u, c for a colour, s for a size, L for a link.
std::string StylesOf(const Markup& markup)
{
    std::string all;
    for (std::size_t place = 0, span = 0; place < markup.text.size(); ++place)
    {
        // Several spans may start at the same place; the loop then goes on to the last of them,
        // whose style counts. This relies on spans sorted by their start.
        while (span + 1 < markup.spans.size() && markup.spans[span + 1].start <= place)
            ++span;
        const Markup::Style& style = markup.spans[span].style;
        std::string letter;
        letter += style.isBold ? "b" : "";
        letter += style.isSlanted ? "i" : "";
        letter += style.isUnderlined ? "u" : "";
        letter += style.color ? "c" : "";
        letter += style.size != 1 ? "s" : "";
        letter += style.link ? "L" : "";
        all += letter.empty() ? "." : letter;
    }
    return all;
}

FontPtr JapaneseFont()
{
    return Font::Load(SystemFonts::Find("ja", "Noto Sans CJK JP", "猫"));
}
}  // namespace

TEST(Markup, TagsShapePartsOfTheText)
{
    struct Case
    {
        const char *source, *text, *styles;
    };
    // Tags may be written in capitals and may overlap: in the third case "a" is bold, "b" bold and
    // slanted, "c" only slanted, which gives "b", "bi" and "i". A tag that is left open lasts
    // until the end of the text.
    const Case cases[] = {
        {"plain", "plain", "....."},
        {"a<b>b</b>c", "abc", ".b."},
        {"<B>a<I>b</b>c</I>", "abc", "bbii"},
        {"<link=\"t\"><color=blue><u>x</u></color></link>y", "xy", "ucL."},
        {"<size=60>a</size><size=50%>b</size>c", "abc", "ss."},
        {"<color=#FF7A59>open", "open", "cccc"},
        // What is no tag prints as it stands.
        {"1 < 2 > 0", "1 < 2 > 0", "........."},
        {"<3 </b> <oops>", "<3 </b> <oops>", ".............."},
        {"<color=mouldy>x<size=big>", "<color=mouldy>x<size=big>", "........................."},
        {"<", "<", "."},
        {"<b", "<b", ".."},
        {"<>", "<>", ".."},
    };
    for (const auto& [source, text, styles] : cases)
    {
        SCOPED_TRACE(source);
        const Markup markup = Markup::Read(source);
        EXPECT_EQ(markup.text, text);
        EXPECT_EQ(StylesOf(markup), styles);
    }
}

/// A text in a rectangle of 400 x 300 units around the origin.
struct Labels : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& object = engine.world().root().AddChild("label");
    UIRect& rect = object.AddComponent<UIRect>();
    Label& label = object.AddComponent<Label>();

    Labels()
    {
        // The pivot is in the middle, so the edges lie at -200 and 200 across and at -150 and 150
        // upwards. The tests below count on these numbers and on the size of 50.
        rect.SetSizeDelta({400, 300});
        label.size = 50;
    }
};

TEST_F(Labels, StandWhereTheyAreAligned)
{
    label.SetText("cat");
    label.align = TextAlign::Left;
    label.anchor = TextAnchor::Top;
    const Rect upperLeft = label.textBounds();
    EXPECT_FLOAT_EQ(upperLeft.xMin(), -200);
    EXPECT_FLOAT_EQ(upperLeft.yMax(), 150);

    label.align = TextAlign::Right;
    label.anchor = TextAnchor::Bottom;
    EXPECT_FLOAT_EQ(label.textBounds().xMax(), 200);
    EXPECT_FLOAT_EQ(label.textBounds().yMin(), -150);
    EXPECT_EQ(label.textBounds().size(), upperLeft.size());
}

TEST_F(Labels, BreakLinesBetweenWordsOfAnyLanguage)
{
    // Asked before a text is set, and for plenty of width, so it is the height of one line.
    // Dividing by it turns a height of bounds into a count of lines.
    const float lineHeight = label.PreferredHeight(1000);
    const auto countLines = [&](const char* text)
    {
        label.SetText(text);
        return std::lround(label.textBounds().height / lineHeight);
    };
    EXPECT_EQ(countLines("short"), 1);
    // The empty line between "two" and "four" counts, too.
    EXPECT_EQ(countLines("one\ntwo\n\nfour"), 4);
    EXPECT_EQ(countLines("a sentence that takes four whole lines, no more"), 4);
    EXPECT_LE(label.textBounds().width, 400);
    EXPECT_EQ(countLines("Donaudampfschifffahrtsgesellschaft"), 3) << "a word that is too long is torn apart";

    label.wraps = false;
    EXPECT_EQ(countLines("a sentence that takes four whole lines, no more"), 1);
}

TEST_F(Labels, KeepAJapaneseOrChineseNameOnOneLine)
{
    Font::Fallbacks().push_back(JapaneseFont());
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {"ja", "ストアで", "「ベッドは猫でいっぱい」"},
        {"zh", "到商店幫", "《整床都是貓》"},
    };
    for (const auto& [language, before, name] : cases)
    {
        SCOPED_TRACE(language);
        TextBlock::SetLanguage(language);
        label.SetText(name);
        // The width of the name alone tells below where the line was broken: if the break comes
        // right before the opening bracket, the name is the widest line and the bounds are exactly
        // as wide.
        const float width = label.preferredSize().x;
        label.SetText(before + name);
        // The rectangle has room for the name and one more letter of 50 units, but not for the
        // four letters before it.
        rect.SetWidth(width + 50);
        EXPECT_FLOAT_EQ(label.textBounds().width, width);

        rect.SetWidth(width - 50);
        EXPECT_LT(label.textBounds().width, width) << "where it can't be kept, it is broken";
    }
    Font::Fallbacks().clear();
    TextBlock::SetLanguage("");
}

TEST_F(Labels, BreakAnAddressAtItsSlashesInKoreanToo)
{
    TextBlock::SetLanguage("ko");
    label.SetText("cats.org/");
    const float width = label.preferredSize().x;
    label.SetText("cats.org/little");
    // Some letters of "little" would fit behind the slash. The bounds are as wide as "cats.org/"
    // only if the line breaks right there and not inside the word.
    rect.SetWidth(width + 50);
    EXPECT_FLOAT_EQ(label.textBounds().width, width);
    TextBlock::SetLanguage("");
}

TEST_F(Labels, LeaveNoWordAloneBelowACentredLine)
{
    label.SetText("all cats are at home");
    const float inOneLine = label.preferredSize().x;
    // Filling the first line as far as possible would leave "home" alone in the second, with a
    // first line of about three quarters of the whole width. The limit of 0.65 demands lines of
    // similar length.
    rect.SetWidth(inOneLine - 10);
    EXPECT_LT(label.textBounds().width, 0.65f * inOneLine);
}

TEST_F(Labels, LeaveNoStubBelowALineAtTheLeft)
{
    label.SetText("all our cats and kittens are in");
    label.align = TextAlign::Left;
    const float inOneLine = label.preferredSize().x;
    // Ten units too few would push just "in" to the next line, below a first line of almost the
    // whole width.
    rect.SetWidth(inOneLine - 10);
    EXPECT_LT(label.textBounds().width, 0.7f * inOneLine);
}

TEST_F(Labels, ShrinkUntilTheyFit)
{
    label.minSize = 20;
    label.SetText("fits");
    EXPECT_EQ(label.shownSize(), 50);

    // At size 50 this word is torn into three lines, as the test of line breaks shows. With a
    // minSize the label gets smaller instead, until the word fits into 400 units.
    label.SetText("Donaudampfschifffahrtsgesellschaft");
    EXPECT_LT(label.shownSize(), 30);
    EXPECT_GE(label.shownSize(), 20);
    EXPECT_LE(label.textBounds().width, 400);

    // Not even size 20 makes the word fit here, and minSize is kept all the same.
    rect.SetWidth(50);
    EXPECT_EQ(label.shownSize(), 20);
}

TEST_F(Labels, KnowTheLinkUnderAFinger)
{
    label.SetText("read <link=\"terms\">these</link> now");
    const Rect bounds = label.textBounds();
    EXPECT_EQ(label.LinkAt(bounds.center()), "terms");
    // The point lies inside the bounds, but over "read", which is no part of the link; the next
    // one lies above the text.
    EXPECT_EQ(label.LinkAt({bounds.xMin() + 5, bounds.center().y}), std::nullopt);
    EXPECT_EQ(label.LinkAt({bounds.center().x, bounds.yMax() + 5}), std::nullopt);
}

TEST_F(Labels, TakeMissingLettersFromTheFallbackFonts)
{
    label.SetText("\u732b");  // a cat
    const float without = label.preferredSize().x;
    Font::Fallbacks().push_back(JapaneseFont());
    // The cat fills a square as wide as the font size. Nothing about the label itself changed, so
    // it has to notice by itself that the list of fallbacks did, here and after it is cleared.
    EXPECT_FLOAT_EQ(label.preferredSize().x, 50);
    Font::Fallbacks().clear();
    EXPECT_FLOAT_EQ(label.preferredSize().x, without);
}

TEST_F(Labels, TakeRussianDigitsFromTheFontOfTheLetters)
{
    const FontPtr cyrillic = Font::Load("fonts/Comfortaa-Bold.ttf");
    TextBlock::SetLanguage("ru");
    Font::Fallbacks().push_back(cyrillic);
    label.SetText("39");
    // The width of the digits in Russian with a Cyrillic fallback. The last line compares it with
    // the same digits set directly in that font, without language or fallbacks.
    const float width = label.preferredSize().x;
    label.font = JapaneseFont();
    const float ownWidth = label.preferredSize().x;
    Font::Fallbacks().clear();
    // Measured without fallbacks now: the same width means that the digits came from the chosen
    // font before, too.
    EXPECT_FLOAT_EQ(ownWidth, label.preferredSize().x) << "a font that somebody chose stays";
    TextBlock::SetLanguage("");
    label.font = cyrillic;
    EXPECT_FLOAT_EQ(width, label.preferredSize().x);
}

TEST(Font, GivesWayToAnotherWhenTheStandardOneIsDamagedOrGone)
{
    // Each in a process of its own, since the standard font lasts as long as one.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const std::string path = "fonts/Quicksand-Bold.ttf";
    for (const bool isGone : {true, false})
    {
        // Runs in the child process, whose exit code carries the verdict back: 0 if another font
        // with letters took over and the console told of the standard one.
        const auto load = [&]
        {
            // The font has to be read before OwnAssets takes the place of the usual assets. In the
            // round where it is gone, nothing is written there, so it can't be found.
            std::string damaged = Assets::Read(path);
            damaged.replace(0, 3, "cat");
            const OwnAssets assets;
            if (!isGone)
                assets.Write(path, damaged);
            const bool isReplaced = Font::Standard()->name() != path && Font::Standard()->Has(U'a');
            std::exit(isReplaced && ConsoleWatch::HasSeen("Font " + path + ": ") ? 0 : 1);
        };
        EXPECT_EXIT(load(), testing::ExitedWithCode(0), "");
    }
}
