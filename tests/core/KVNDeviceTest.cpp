#include "core/phone/KVNDevice.h"

#include <gtest/gtest.h>

#include "core/phone/KVNLaunchLink.h"
#include "device/Phone.h"

TEST(LaunchLink, IsOneOfOurs)
{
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

TEST(Device, KnowsWhoseLawProtectsThePlayer)
{
    const std::string before = Phone::instance().country;
    for (const auto& [country, isInEU] :
        {std::pair("AT", true), {"de-AT", true}, {"it", true}, {"us", false}, {"", true}, {"T", false}, {"T,B", false}})
    {
        Phone::instance().country = country;
        EXPECT_EQ(IsCountryInEU(true, /*defaultReturn*/ true), isInEU) << country;
    }
    Phone::instance().country = before;
}
