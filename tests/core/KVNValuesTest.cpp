// Small helpers for texts, numbers and data.

#include <set>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "core/values/JSonObjectDictionary.h"
#include "core/values/KVNByteReader.h"
#include "core/values/KVNColorField.h"
#include "core/values/KVNCompression.h"
#include "core/values/KVNDynamicKeyValuePair.h"
#include "core/values/KVNEnumeration.h"
#include "core/values/KVNNumberText.h"
#include "core/values/KVNNumbers.h"
#include "core/values/KVNRandomUtil.h"
#include "core/values/KVNTexts.h"
#include "core/values/KVNTupleText.h"
#include "core/values/KVNWatchedValue.h"
#include "core/values/KVNXmlText.h"

TEST(Texts, KeepTheirCharactersWhole)
{
    // The © goes as well, while accented letters stay, and so do the blanks on both sides of the
    // removed signs.
    EXPECT_EQ(RemoveEmojis("Mía ❤😺 9©!"), "Mía  9!");
    EXPECT_EQ(Reverse("añ😺"), "😺ña");
    // The limit counts characters, not bytes, and includes the dots: 5 + 3 = 8. Three umlauts fit
    // into 3 although they take six bytes.
    EXPECT_EQ(Truncate("äöüäöüäöüß", 8, "..."), "äöüäö...");
    EXPECT_EQ(Truncate("äöü", 3, "..."), "äöü");
    // Matches do not overlap, so the search goes on behind each one and skips position 1. An empty
    // search text finds nothing.
    EXPECT_EQ(AllIndicesOf("aaaa", "aa"), (std::vector<std::size_t>{0, 2}));
    EXPECT_EQ(AllIndicesOf("aa", ""), std::vector<std::size_t>());
    EXPECT_EQ(IndexOf("aab", "ab"), 1u);
    EXPECT_EQ(IndexOf("xAB", "ab", 0, /*ignoreCase*/ true), 1u);
    EXPECT_EQ(IndexOf("xab", "abc"), std::string::npos);
    EXPECT_EQ(IndexOf("xab", "x", 7), std::string::npos);
}

TEST(KVNByteReader, ReadsNothingWhereTooLittleIsLeft)
{
    // The length is given because the zero bytes would otherwise end the text. One byte is read as
    // the boolean, then four as the number 2, lowest byte first, which leaves three.
    KVNByteReader reader(std::string_view("\x01\x02\x00\x00\x00\x07\x08\x09", 8));
    EXPECT_TRUE(reader.ReadBooleanSafe(false));
    EXPECT_EQ(reader.ReadInt32Safe(0), 2);
    // Three bytes are too few for this read and the next, so both return their default and consume
    // nothing. That is why 7, 8 and 9 are still there for the last read, which fills up with 0xFF.
    EXPECT_EQ(reader.ReadUInt32Safe(5), 5u);
    EXPECT_EQ(reader.ReadDoubleSafe(1.5), 1.5);
    EXPECT_EQ(reader.ReadBytesSafe(4, 0xFF), (std::vector<std::uint8_t>{7, 8, 9, 0xFF}));
}

TEST(JSonObjectDictionary, ReadsWhatFitsAndTellsWhatDoesNot)
{
    for (const char* other : {"", "[1]", "7", "{", "null"})
        EXPECT_FALSE(DeserializeJSonStringToDictionary(other)) << other;
    EXPECT_FALSE(DeserializeJSonStringToDictionary(R"({"deep": )" + std::string(1'000'000, '[')));
    // This text is well formed, so it is refused for its depth alone. Nesting without a limit
    // could exhaust the stack.
    EXPECT_FALSE(DeserializeJSonStringToDictionary(
        R"({"deep": )" + std::string(1'000'000, '[') + std::string(1'000'000, ']') + "}"));
    const JSonObjectDictionary cat = *DeserializeJSonStringToDictionary(
        R"({"lives": 4294967297, "weight": 4.5, "born": "3/7/2024", "late": "7.3.24", "toys": [1, 2], "none": [],
            "mixed": [1, "a"], "owner": {"name": "Mia"}, "friends": [{"name": "Leo"}], "tail": null})");
    // 4294967297 is 2^32 + 1, and its lower 32 bits hold 1.
    EXPECT_EQ(cat.TryGetInt("lives", true), 1) << "the high bits are lost";
    // The second argument tells whether the value is required. If it is not, a missing key or a
    // value of the wrong type gives the default, and if it is, the call throws.
    EXPECT_EQ(cat.TryGetInt("weight", false, 5), 5);
    EXPECT_TRUE(cat.TryGetBool("tail", false, true));
    // The month comes first: 3/7/2024 is the 7th of March.
    EXPECT_EQ(cat.TryGetDate("born", true), KVNDateTime(2024, 3, 7));
    EXPECT_EQ(cat.TryGetDate("died", false, KVNDateTime(2030, 2, 1)), KVNDateTime(2030, 2, 1));
    EXPECT_EQ(cat.TryGetListOfInt("toys", true), (std::vector<int>{1, 2}));
    // An empty list is treated like a missing one, so the default is returned here and a required
    // read throws.
    EXPECT_EQ(cat.TryGetListOfInt("none", false, {3}), std::vector<int>{3});
    EXPECT_EQ(cat.TryGetObjectDictionary("owner", true).TryGetString("name", true), "Mia");
    EXPECT_EQ(cat.TryGetObjectDictionary("vet", false).GetKeys().size(), 0u);
    EXPECT_EQ(cat.TryGetListOfDictionary("friends", true).at(0).TryGetString("name", true), "Leo");

    // Returns the message of the std::invalid_argument that a read throws, or none if it succeeds.
    // Any other exception passes through and fails the test.
    const auto problemOf = [&](auto read)
    {
        try
        {
            read();
            return std::string("none");
        }
        catch (const std::invalid_argument& problem)
        {
            return std::string(problem.what());
        }
    };
    EXPECT_EQ(problemOf([&] { cat.TryGetInt("", true); }), "Null or empty key used");
    EXPECT_EQ(problemOf([&] { cat.TryGetInt("age", true); }), "Key 'age' is not in dictionary");
    EXPECT_EQ(problemOf([&] { cat.TryGetInt("born", true); }),
        "Dictionary value for 'born' is of type 'string', not of type 'whole number'");
    EXPECT_EQ(
        problemOf([&] { cat.TryGetListOfInt("mixed", true); }), "List for 'mixed' has an item of an incorrect type");
    EXPECT_EQ(problemOf([&] { cat.TryGetListOfInt("none", true); }), "List for 'none' is empty or null");
    ConsoleWatch::ExpectError("Error parsing Date String");
    EXPECT_EQ(problemOf([&] { cat.TryGetDate("late", true); }), "Date string not in correct format for key 'late'");
}

TEST(Compression, GivesBackWhatItGot)
{
    // A long run of one letter shows that the text really shrinks, and the ä that a character of
    // two bytes survives.
    std::string text(100'000, 'z');
    text += "ä";
    const std::string compressed = CompressStringToBase64String(text);
    EXPECT_LT(compressed.size(), 300u);
    EXPECT_EQ(DecompressStringFromBase64String(compressed), text);
    EXPECT_EQ(DecompressStringFromBase64String(CompressStringToBase64String("")), "");

    ConsoleWatch::ExpectError("The text is not valid Base64");
    EXPECT_EQ(DecompressStringFromBase64String("no!"), "");
    ConsoleWatch::ExpectError("The compressed text is damaged");
    // 40 characters are whole groups of four and so still valid Base64, which means the damage is
    // found only while decompressing.
    EXPECT_EQ(DecompressStringFromBase64String(compressed.substr(0, 40)), "");
    ConsoleWatch::ExpectError("The compressed text is too long");
    // 65 MiB of one letter compress to very little, so the limit has to apply to the expanded text
    // and not to the input.
    EXPECT_EQ(DecompressStringFromBase64String(CompressStringToBase64String(std::string(65 << 20, 'a'))), "");
}

TEST(XmlText, TrustsNoEntity)
{
    const auto document =
        LoadDocumentFromXmlString(R"(<!DOCTYPE a [<!ENTITY b SYSTEM "file:///etc/passwd">]><a>&b;</a>)");
    // The entity stays as written: the file it names is not read into the document.
    EXPECT_STREQ(document.child("a").text().get(), "&b;");
    EXPECT_THROW(LoadDocumentFromXmlString("<a>"), std::invalid_argument);
}

TEST(Chance, StaysWithinItsRanges)
{
    // Notes which of the two ranges was hit. If both are equally likely, 200 draws all but surely
    // find each of them.
    std::set<bool> sides;
    for (int draw = 0; draw < 200; ++draw)
    {
        const float value = KVNRandomUtil::RandomFromFloatRanges({{0, 1}, {10, 11}});
        EXPECT_TRUE((value >= 0 && value <= 1) || (value >= 10 && value <= 11)) << value;
        sides.insert(value > 5);
        const Color color = GetRandomColor(0.4f, 0.5f);
        EXPECT_TRUE(color.r >= 0.4f && color.g <= 0.5f && color.a == 1);
    }
    EXPECT_EQ(sides.size(), 2u);
    EXPECT_EQ(KVNRandomUtil::RandomFromFloatRanges({}), 0);
}

TEST(Numbers, AreTranslatedAndRead)
{
    EXPECT_EQ(TranslateRange(5, 0, 10, 100, 200), 150);
    // Values outside the source range are carried on and not clamped: 20 is twice the range, so
    // 100 + 2 * 100 = 300.
    EXPECT_EQ(TranslateRange(20, 0, 10, 100, 200), 300);
    // A source range without length gives the start of the target range, where the formula would
    // divide by zero.
    EXPECT_EQ(TranslateRange(5, 1, 1, 100, 200), 100);
    EXPECT_TRUE(Approximately(1, 1.05f, 0.1f));
    // A difference equal to the tolerance is already too much.
    EXPECT_FALSE(Approximately(1, 1.5f, 0.5f));
    // Blanks around the number and commas between groups are allowed, and the nine decimals need
    // the precision of a double. A second sign makes a text unreadable.
    EXPECT_EQ(ParseDouble(" 1,234.000000001 "), 1234.000000001);
    EXPECT_EQ(ParseFloat("+-5"), std::nullopt);
}

TEST(KVNWatchedValue, TellsOfEveryAssignment)
{
    KVNWatchedValue<int> lives(9);
    std::string log;
    // Taken before any change, the copy keeps 9 while lives goes to 8, hence the sum of 17.
    const KVNWatchedValue<int> copy = lives;
    const Subscription listening =
        lives.onValueChanged().Subscribe([&](int value) { log += std::to_string(value) + " "; });
    lives.SetValue(8);
    // The same value again is still reported, so listeners cannot take a call as proof of a
    // change.
    lives.SetValue(8);
    EXPECT_EQ(log, "8 8 ");
    EXPECT_EQ(lives + copy, 17);
}

TEST(KVNEnumeration, IsOrderedByItsNumber)
{
    struct Mood : KVNEnumeration
    {
        Mood(int id, std::string name) : KVNEnumeration(id, std::move(name)) {}
    };
    const Mood calm(3, "Calm"), angry(3, "Angry"), asleep(4, "Asleep");
    // Equality needs more than the same number, whereas CompareTo looks at the number alone. A
    // result of 0 therefore does not mean equal.
    EXPECT_FALSE(calm == angry);
    EXPECT_EQ(calm.CompareTo(angry), 0);
    EXPECT_LT(calm.CompareTo(asleep), 0);
    EXPECT_EQ(asleep.ToString(), "Asleep");
}

TEST(KVNColorField, TakesTheSharedColourIfThereIsOne)
{
    const OwnAssets assets;
    assets.Write("rust.xml", R"(<KVNColorSO value="#FF0033"/>)");
    KVNColorField field;
    // Without a shared object the field falls back to its own colour, white by default.
    EXPECT_EQ(field.GetColor(), Color::white);
    field.colorObject = std::dynamic_pointer_cast<KVNColorSO>(LoadDataObject("rust.xml"));
    // Hexadecimal 33 is 51, and 51 / 255 = 0.2.
    EXPECT_EQ(field.GetColor(), Color(1, 0, 0.2f));
}

TEST(Pairs, TellWhatTheyHold)
{
    int count = 0;
    // The function runs at each reading of the value and not once at construction, so the readings
    // below give 1, 2 and 3.
    const KVNDynamicKeyValuePair<std::string, int> moves("moves", [&] { return ++count; });
    const KVNIKeyValuePair& any = moves;
    EXPECT_EQ(std::any_cast<std::string>(any.GetKey()), "moves");
    EXPECT_EQ(std::any_cast<int>(any.GetValue()), 1);
    EXPECT_EQ(moves.value(), 2) << "found anew";
    // Converting to a std::pair reads the value a third time and fixes it there.
    EXPECT_EQ(ToText(std::pair<std::string, int>(moves)), "[<moves, 3>");
}
