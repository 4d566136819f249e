/*
 * Checks which language the game speaks on a given device, how it writes numbers, dates and times
 * there, and what it shows when a text, a file or a font is lacking. The first tests use the real
 * assets; those with FewTexts write small language files of their own, so that each gap in them is
 * known. A test sets the language, then asks for texts directly or reads them from a label on a
 * page. The chosen language is stored, so a later engine in the same test starts with it.
 */
#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "Player.h"
#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/KVNLocalizationFormatPair.h"
#include "content/texts/LocalizeText.h"
#include "content/texts/ParsedLocalizationInformation.h"
#include "core/time/KVNDateTime.h"
#include "device/Phone.h"
#include "engine/files/Files.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"

using namespace KVNLocalization;

TEST(Localization, SpeaksAndCountsAsTheDeviceDoes)
{
    struct Case
    {
        const char *deviceLanguage, *country;
        const char* language;
        testing::Matcher<std::string> number;
        const char *percent, *date, *time;
    };
    // Words and formats are chosen apart. Swiss German takes the German texts but writes 12.5%,
    // and Portuguese from Portugal takes the Brazilian texts. Greek has no texts here and falls
    // back to English along with its formats, while a German device in Japan keeps the German
    // ones.
    const Case cases[] = {
        {"en", "", "EN", "12,345", "12.5%", "3/7/24", "6:05"},
        {"el_GR", "GR", "EN", "12,345", "12.5%", "3/7/24", "6:05"},
        {"en_GB", "GB", "EN", "12,345", "12.5%", "07/03/2024", "18:05"},
        {"de_DE", "JP", "DE", "12.345", "12,5%", "7.3.2024", "7. März um 18:05"},
        {"de_CH", "CH", "DE", testing::AnyOf("12’345", "12'345"), "12.5%", "7.3.2024", "18:05"},
        {"pt_PT", "PT", "PT-BR", "12.345", "12,5%", "07/03/2024", "18:05"},
        {"zh", "", "ZH-HANS", "12,345", "12.5%", "2024/3/7", "3月7日 18:05"},
        {"zh_TW", "TW", "ZH-HANT", "12,345", "12.5%", "7/3/2024", "下午6:05"},
    };
    for (const Case& device : cases)
    {
        SCOPED_TRACE(device.deviceLanguage);
        // The phone is set up before the engine is made, because the language is settled when the
        // engine starts.
        Phone::instance() = {.country = device.country, .language = device.deviceLanguage};
        Engine engine;
        EXPECT_EQ(currentLoadedLanguage(), device.language);
        EXPECT_THAT(LocalizedNumber(12345).Say(), device.number);
        EXPECT_EQ(ToPercent(0.125, 1), device.percent);
        // The day and month have one digit and the hour lies after noon, so leading zeros, the
        // order of day and month and the 12-hour clock all show in the result.
        const KVNDateTime date(2024, 3, 7, std::chrono::hours(18) + std::chrono::minutes(5));
        EXPECT_EQ(FormatDateToMoreFriendlyDisplay(date), device.date);
        EXPECT_THAT(FormatDayAndTime(date), testing::HasSubstr(device.time));
    }
}

TEST(Localization, BeginsAFrenchMonthWithAnOrdinal)
{
    Engine engine;
    SetLanguage("FR");
    EXPECT_THAT(FormatDayAndTime(KVNDateTime(2024, 5, 1)), testing::StartsWith("1er mai"));
    // The eleventh ends in a one too, but stays a plain number; the ordinal is for the first day
    // alone.
    EXPECT_THAT(FormatDayAndTime(KVNDateTime(2024, 5, 11)), testing::StartsWith("11 mai"));
}

TEST(Localization, KeepsAChosenLanguageForTheNextStart)
{
    {
        Engine engine;
        int changes = 0;
        const Subscription listening = LanguageChanged().Subscribe([&] { ++changes; });
        SetLanguage("FR");
        // Choosing the language that is already in use must not notify anybody, so the count stays
        // at one.
        SetLanguage("FR");
        EXPECT_EQ(changes, 1);
    }
    {
        Engine engine;
        EXPECT_EQ(GetMonthName(3, /*titleCase*/ true), "Mars");
        // Each block is one start of the game. Switching the support off leaves the running one in
        // French; the next start is in English.
        SetLocalizationSupported(false);
        EXPECT_FALSE(IsLanguageEnglish());
    }
    Engine engine;
    EXPECT_TRUE(IsLanguageEnglish());
}

TEST(Localization, WritesTimesAndSmallNumbers)
{
    Engine engine;
    std::string clock = "left: ";
    // This call appends to the text, whereas ToTimeString replaces it. 3725 seconds are 1 * 3600 +
    // 2 * 60 + 5, hence 01:02:05.
    AppendTimeStringHours(3725, clock);
    EXPECT_EQ(clock, "left: 01:02:05");
    ToTimeString(65, clock);
    EXPECT_EQ(clock, "1:05");
    // A negative time is shown as zero.
    ToTimeString(-5, clock);
    EXPECT_EQ(clock, "0:00");
    EXPECT_EQ(ToTimeString(65), "1m 5s");
    EXPECT_EQ(GetWrittenOutFormForInt(7, /*lowerCase*/ true), "seven");
    EXPECT_EQ(GetWrittenOutFormForInt(21, /*lowerCase*/ true), "21");
    EXPECT_THROW(GetMonthName(13, /*titleCase*/ false), std::invalid_argument);
}

TEST(Localization, HasALetterForEverythingItSays)
{
    Engine engine;
    for (const Language& language : GetSupportedLanguages())
    {
        SetLanguage(language.code);
        for (const auto& [key, name] : NamesOf(LocKey()))
        {
            TextBlock block;
            block.Shape(Markup::Read(Get(key)), Font::Standard());
            // Glyph 0 is what a font gives for a letter it lacks. Blanks are let through, as
            // nothing of them is drawn.
            const auto isMissing = [](const TextBlock::Glyph& glyph) { return glyph.index == 0 && !glyph.isBlank; };
            EXPECT_TRUE(std::ranges::none_of(block.glyphs(), isMissing)) << language.code << " " << name;
        }
    }
}

TEST(Localization, SpeaksEnglishWhereNoFontHasTheLetters)
{
    // In a process of its own, which finds no fonts.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // The answer goes back as the exit code: 0 if the text is English although the chosen language
    // remains Japanese. The variable must be set before the engine is made, since the fonts are
    // looked up through it.
    const auto speak = []
    {
        const std::filesystem::path noFonts = DataFolder::Path() / "fonts.conf";
        Files::Write(noFonts, "<fontconfig></fontconfig>");
        setenv("FONTCONFIG_FILE", noFonts.c_str(), /*replace*/ true);
        Engine engine;
        SetLanguage("JA");
        // At once, since the engine still works.
        std::_Exit(Get(LocKey::VYK_YES) == "Yes" && currentLanguageMode() == "JA" ? 0 : 1);
    };
    EXPECT_EXIT(speak(), testing::ExitedWithCode(0), "");
}

TEST(Localization, EndsLinesWhereTheLanguageDoes)
{
    struct Case
    {
        const char *language, *text;
        /// How many letters, from one place where a line may end to the next.
        std::vector<int> pieces;
    };
    const Case cases[] = {
        {"KO", "고양이가 자요", {5, 2}},
        {"JA", "子猫は「箱」の中で眠っています。", {3, 4, 2, 7}},
        {"JA", "入らない猫もまぎれこみます", {4, 9}},
        {"ZH-HANS", "小猫，睡了。", {1, 2, 1, 2}},
        {"FR", "Un chat\u202f?", {3, 6}},
    };
    Engine engine;
    for (const auto& [language, text, expected] : cases)
    {
        SetLanguage(language);
        TextBlock block;
        block.Shape(Markup::Read(text), Font::Standard());
        // Starts with one empty piece. A glyph before which the line may end opens a new piece and
        // is itself counted there, so "Un chat ?" gives 3 for "Un " and 6 for the rest, as the
        // narrow no-break space ties the question mark to its word.
        std::vector<int> pieces{0};
        for (const TextBlock::Glyph& glyph : block.glyphs())
        {
            if (glyph.mayBreak)
                pieces.push_back(0);
            ++pieces.back();
        }
        EXPECT_EQ(pieces, expected) << language;
    }
}

/// A few texts in English, fewer in German.
struct FewTexts : Player
{
    OwnAssets assets;

    FewTexts()
    {
        // The folder of own assets replaces the real one, so the fonts have to be linked in for
        // labels to be laid out.
        std::filesystem::create_directory_symlink(assets.original / "fonts", assets.folder / "fonts");
        assets.Write("texts/EN.json", R"({"VYK_YES": "Yes", "VYK_NO": "No", "VYK_PLAY": "Play {0} with {1}",
            "VYK_OK": "<size=10>big</size> <link=\"more\"><size=20>small</size></link> <size=30>own"})");
        assets.Write("texts/DE.json", R"({"VYK_YES": "Jawohl", "VYK_PLAY": "Mit {1} {0} spielen {2}"})");
    }

    Label& Show(const std::string& components)
    {
        // The two line breaks put the components on the third line of the page, which the test of
        // a misspelt key relies on when it expects page.xml:3.
        assets.Write("page.xml", "<ui><Canvas/>\n<ui><HorizontalLayoutGroup/>\n<ui>" + components + "</ui></ui></ui>");
        return *Open("page.xml").GetComponentsInChildren<Label>().at(0);
    }
};

TEST_F(FewTexts, FallBackToEnglishAndThenToTheKey)
{
    ConsoleWatch::ExpectError("There was no translation for");
    SetLanguage("DE");
    EXPECT_EQ(Get(LocKey::VYK_NO), "No");
    // This key is in neither file, so the name itself is shown between marks; a value that has no
    // name is shown as its number.
    EXPECT_EQ(Get(LocKey::VYK_CANCEL), "$$$_VYK_CANCEL_$$$");
    EXPECT_EQ(Get(LocKey{-5}), "$$$_-5_$$$");

    ConsoleWatch::ExpectError("Found nothing when loading the localization files for IT");
    // Without a file for Italian the game goes to English and does not stay with the German chosen
    // before.
    SetLanguage("IT");
    EXPECT_TRUE(IsLanguageEnglish());
    EXPECT_EQ(currentCulture().name(), "en-GB");
}

TEST_F(FewTexts, AreListedForDevelopers)
{
    EXPECT_EQ(GetSupportedLanguageStrings().at(1), "DEBUG - Longest Language");
    EXPECT_EQ(GetSupportedLanguageStrings().at(3), "German (DE)");
    EXPECT_EQ(GetSupportedLanguageCodes().at(3), "DE");
    EXPECT_EQ(GetSupportedLanguageCodes().size(), 13u);
    SetLanguage(SystemLanguage{"de_AT"});
    EXPECT_EQ(currentLanguageMode(), "DE");

    std::set<std::int32_t> ids;
    for (const EnumName<LocKey>& entry : LOC_KEY_NAMES)
        ids.insert(static_cast<std::int32_t>(entry.value));
    EXPECT_FALSE(AreKVNEnumsDifferent(ids));
    // One key fewer is enough to count as a difference.
    ids.erase(ids.begin());
    EXPECT_TRUE(AreKVNEnumsDifferent(ids));

    ParsedLocalizationInformation parsed("a button", 10, "VYK_YES");
    ConsoleWatch::ExpectError("Trying to add a translation for DE to the 'VYK_YES' key when one already exists.");
    parsed.AddLanguageValue("DE", "Ja");
    // The second value is refused with an error, and the first one stays.
    parsed.AddLanguageValue("DE", "Jawohl");
    EXPECT_EQ(parsed.LanguageTranslations.at("DE"), "Ja");
}

TEST_F(FewTexts, ChangeOnTheScreenWithTheLanguage)
{
    Label& label = Show(R"(<Label text="@VYK_YES"/>)");
    NextFrame();
    EXPECT_EQ(label.text(), "Yes");
    const float englishWidth = label.rect().size().x;

    SetLanguage("DE");
    NextFrame();
    EXPECT_EQ(label.text(), "Jawohl");
    EXPECT_GT(label.rect().size().x, englishWidth);

    ConsoleWatch::ExpectError("VYK_PLAY in DE has a place that can't be filled");
    // The German text has a third place, {2}, for which there is no value; it is reported and left
    // as written. The "{0}" that is passed as a value must also stay as it is, and not be filled
    // in a second time.
    label.SetText(Localized(LocKey::VYK_PLAY, LocKey::VYK_YES, "{0}"));
    EXPECT_EQ(label.text(), "Mit {0} Jawohl spielen {2}");
    SetLanguage("EN");
    // No frame is run in between: the label gives its text in the new language at once.
    EXPECT_EQ(label.text(), "Play Yes with {0}");
}

TEST_F(FewTexts, ShowNumbersAndDatesAsTheCountryDoes)
{
    using Pair = KVNLocalizationFormatPair;
    // Doubled braces stand for single ones. A format that dates don't know, such as Q, and a place
    // without a value stay in the text as written.
    const std::tuple<Pair, const char*, const char*> cases[] = {
        {{1234567, "{0:N0}"}, "1,234,567", "1.234.567"},
        {{1234.5, "{0:N} {0:00.0} {0}"}, "1,234.50 1234.5 1234.5", "1.234,50 1234,5 1234,5"},
        {{0.125, "{{{0:P1}}}"}, "{12.5%}", "{12,5%}"},
        {{KVNDateTime(2026, 3, 7), "{0:d} {0:Q} {1}"}, "3/7/2026 {0:Q} {1}", "7.3.2026 {0:Q} {1}"},
    };
    for (const auto& [pair, english, german] : cases)
    {
        // The phrase is made once and says itself in whichever language is set at that moment.
        const Phrase phrase = pair;
        SetLanguage("EN");
        EXPECT_EQ(phrase.Say(), english);
        SetLanguage("DE");
        EXPECT_EQ(phrase.Say(), german);
    }

    // The string "12" is treated as a number where the text asks for digits, so {3:000} gives 012.
    // N1 groups and rounds 12345.67 to 12.345,7, while the bare place keeps both decimals and has
    // no grouping.
    assets.Write("texts/IT.json", R"({"VYK_PLAY": "{0:00} {0} {1:N1} {1} {2} {3:000}"})");
    SetLanguage("IT");
    // Numbers and a date that every edition of the country data writes alike
    EXPECT_EQ(Format(LocKey::VYK_PLAY, 7, 12345.67, KVNDateTime(2026, 12, 17), "12"),
        "07 7 12.345,7 12345,67 17/12/2026 012");
}

TEST_F(FewTexts, TellWhereAKeyIsMisspelt)
{
    ConsoleWatch::ExpectError("page.xml:3");
    EXPECT_EQ(Show(R"(<Label text="@VYK_YSE"/>)").text(), "@VYK_YSE");
    EXPECT_TRUE(ConsoleWatch::HasSeen("There is no text with the key VYK_YSE"));
}

TEST_F(FewTexts, KeepTheDesignersSizesAndGiveWayToAnOverride)
{
    Label& label = Show(R"(<Label text="&lt;size=120%>a &lt;SIZE=80%>b"/>
        <LocalizeText localizeId="VYK_OK" stringMod="ToUpper"/>)");
    // The sizes in the label's own text replace those of the translation in turn: 10 becomes 120%
    // and 20 becomes 80%. The label has no third size, so 30 stays. The capitals go to the words
    // but not to the tags.
    const std::string own = R"(<size=120%>BIG</size> <link="more"><SIZE=80%>SMALL</size></link> <size=30>OWN)";
    EXPECT_EQ(label.text(), own);

    label.GetComponent<LocalizeText>()->SetOverrideId(LocKey::VYK_PLAY, 3, "cats");
    EXPECT_EQ(label.text(), "PLAY 3 WITH CATS");
    // Going back must bring the designer's sizes again, although the override had none.
    label.GetComponent<LocalizeText>()->RevertOverride();
    EXPECT_EQ(label.text(), own);
}
