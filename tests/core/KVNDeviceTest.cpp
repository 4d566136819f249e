/*
 * Checks launch links, support signatures, the test for EU countries and the reading of data
 * stored on the phone. The link functions work on the given text alone, while the others read the
 * single Phone instance or the settings, which a test fills first. That state outlives a test, so
 * the country is put back and the settings are reset at the end.
 */
#include "core/phone/KVNDevice.h"

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/values/KVNHash.h"
#include "core/values/KVNIntList.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"

TEST(LaunchLink, IsOneOfOurs)
{
    // Before the :// any case passes, as do blanks and even an earlier ://, but there must be some
    // text, without a leading hyphen or a line break. After it the case counts, so Launch fails.
    for (const char* valid : {"cats://launch", "CATS://parameters?x=1", "9a b://launch", "http://x/?://launch"})
        EXPECT_TRUE(IsValidLaunchUrl(valid)) << valid;
    for (const char* invalid : {"", "://launch", "cats://Launch", "-cats://launch", "cats:launch", "cats\n://launch"})
        EXPECT_FALSE(IsValidLaunchUrl(invalid)) << invalid;
}

TEST(LaunchLink, HasValuesByName)
{
    struct Case
    {
        const char* url;
        std::optional<std::string> value;
    };
    // The name is matched whole and in any case, and the value is returned as written, with %20
    // left in place. An empty value is found as an empty text, which is not the same as nullopt.
    const Case cases[] = {
        {"cats://launch?abtest=Colors&abbucket=B", "Colors"},
        {"cats://launch?x=1&AbTest=X%20Y", "X%20Y"},
        {"cats://launch?abtest=X/", "X/"},
        {"cats://launch?abtest=", ""},
        {"cats://launch?abtest=X#top", std::nullopt},
        {"cats://launch?myabtest=X&abtests=Y&abtest", std::nullopt},
        {"", std::nullopt},
    };
    for (const auto& [url, value] : cases)
        EXPECT_EQ(GetUrlParamByName("abtest", url), value) << url;
}

TEST(LaunchLink, IsSignedWithASaltOnly)
{
    Settings::Replace("crownRestoreSalt", "salt");
    EXPECT_TRUE(IsSignedBySupport("42", CalcMD5("42salt"), "crownRestoreSalt"));
    EXPECT_FALSE(IsSignedBySupport("43", CalcMD5("42salt"), "crownRestoreSalt"));
    Settings::Replace("crownRestoreSalt", "");
    // The hash of 42 alone is what an empty salt would lead to, so the refusal comes from the
    // missing salt and not from a mismatch.
    EXPECT_FALSE(IsSignedBySupport("42", CalcMD5("42"), "crownRestoreSalt"));
    Settings::Reset();
}

TEST(Device, KnowsWhoseLawProtectsThePlayer)
{
    const std::string before = Phone::instance().country;
    // An empty country gives the default, here true. T and T,B are fragments that a plain text
    // search through joined country codes could hit by mistake.
    for (const auto& [country, isInEU] :
        {std::pair("AT", true), {"de-AT", true}, {"it", true}, {"us", false}, {"", true}, {"T", false}, {"T,B", false}})
    {
        Phone::instance().country = country;
        EXPECT_EQ(IsCountryInEU(true, /*defaultReturn*/ true), isInEU) << country;
    }
    Phone::instance().country = before;
}

TEST(Device, ReadsWhatOthersHaveLeftOnThePhone)
{
    Phone& phone = Phone::instance();
    phone.namedSharedPreferences["old"]["name"] = "Mía";
    EXPECT_EQ(GetAndroidSharedPreferencesStringSanitized("old", "name", "none"), "Mía");
    EXPECT_EQ(GetAndroidSharedPreferencesStringSanitized("old", "age", "none"), "none");
    EXPECT_EQ(DecodeStringFromAndroidJava(EncodeStringForAndroidJava("Mía")), "Mía");
    ConsoleWatch::ExpectError("Exception while attempting to decode string: no Base64");
    EXPECT_EQ(DecodeStringFromAndroidJava("no Base64"), std::nullopt);

    // Six values in three columns make two rows, and the x, which is no number, is read as 0.
    phone.databases["games.db"]["select"] = "1 2 3 4 x 6";
    EXPECT_EQ(
        GetAndroidDatabaseQueryData("games.db", "select", 3), (std::vector<std::vector<int>>{{1, 2, 3}, {4, 0, 6}}));
    // Six values do not fill rows of four, which gives an empty list, whereas an unknown database
    // gives nullopt.
    EXPECT_EQ(GetAndroidDatabaseQueryData("games.db", "select", 4), std::vector<std::vector<int>>());
    EXPECT_EQ(GetAndroidDatabaseQueryData("other.db", "select", 3), std::nullopt);

    // The first number needs more than 32 bits. Of the two parts after it, one empty and one no
    // number, a single 0 remains.
    EXPECT_EQ(ParseListOfLongsFromString("9999999999,,x", ','), (std::vector<std::int64_t>{9999999999, 0}));
    EXPECT_EQ(SerializeBoolArrayToString({true, false, true}), "101");
    // Reading is looser than writing: the letter a counts as true as well.
    EXPECT_EQ(DeserializeStringToBoolArray("1a1"), (std::vector<bool>{true, false, true}));
}
