/*
 * Checks settings that hold either plain text or a JSON list of entries, from which the one
 * fitting the running build or platform is picked. Each case replaces the setting first and then
 * loads it by name. The last test covers asset paths, which are shortened to the form used for
 * loading.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/values/KVNPlatformSchemeStrings.h"
#include "core/values/KVNPlatformStrings.h"
#include "core/values/KVNStringBackedAsset.h"
#include "engine/files/Settings.h"
#include "engine/pictures/Texture.h"

TEST(KVNPlatformSchemeStrings, PickTheEntryOfThisBuild)
{
    struct Case
    {
        const char *setting, *value;
        bool lacksDevice, hasDeviceTwice;
    };
    // Text that merely looks like a list is taken as it stands. The first fitting entry wins, and
    // if none fits the last one is used, as in the final case. The two flags judge the list as a
    // whole: "b" and "c" overlap, which is reported although "b" is a valid pick.
    const Case cases[] = {
        {"[plain]", "[plain]", false, false},
        {"[]", "", true, false},
        {R"([{"value": "a", "environmentType": "Dev"}, {"value": "b", "platformTypeAndroid": "Amazon Google"},
             {"value": "c"}])",
            "b", false, true},
        {R"([{"value": "a", "platformTypeiOS": "Paid"}, {"value": "b", "environmentType": "Dev"}])", "a", true, true},
        {R"([{"value": "a", "platformTypeAndroid": "Amazon", "environmentType": "Prod"},
             {"value": "last", "environmentType": "Dev"}])",
            "last", true, false},
    };
    for (const auto& [setting, value, lacksDevice, hasDeviceTwice] : cases)
    {
        SCOPED_TRACE(setting);
        Settings::Replace("someText", setting);
        const auto strings = KVNPlatformSchemeStrings::Load("someText");
        EXPECT_EQ(strings.value(), value);
        EXPECT_EQ(strings.lastValidationFailedWithMissingDevice, lacksDevice);
        EXPECT_EQ(strings.lastValidationFailedWithDuplicateDevice, hasDeviceTwice);
    }
}

TEST(KVNPlatformSchemeStrings, ReportSlips)
{
    // A misspelt value costs only its own entry, so the next one is used.
    ConsoleWatch::ExpectError("someText: there is no environmentType \"Prdo\"");
    Settings::Replace("someText", R"([{"value": "a", "environmentType": "Prdo"}, {"value": "b"}])");
    EXPECT_EQ(KVNPlatformSchemeStrings::Load("someText").value(), "b");

    // An unknown key leaves no value at all, not even "a" as the last entry.
    ConsoleWatch::ExpectError("someText: \"environment\"");
    Settings::Replace("someText", R"([{"value": "a", "environment": "Dev"}])");
    EXPECT_EQ(KVNPlatformSchemeStrings::Load("someText").value(), "");
}

TEST(KVNPlatformStrings, PickTheEntryOfThisPlatform)
{
    // An entry without a platform fits, and the first such entry wins over later ones. If none
    // fits, the last is taken.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"},
        {"[]", ""},
        {R"([{"platform": "IPhone", "productionValue": "a"}, {"productionValue": "b"}, {"productionValue": "c"}])",
            "b"},
        {R"([{"platform": "IPhone", "productionValue": "a"}, {"platform": "IPhone", "productionValue": "b"}])", "b"},
    };
    for (const auto& [setting, value] : cases)
    {
        Settings::Replace("someText", setting);
        EXPECT_EQ(KVNPlatformStrings::Load("someText").platformValue(), value) << setting;
    }
}

TEST(KVNStringBackedAsset, NamesAFileBelowTheAssets)
{
    // Everything up to and including Resources/ goes, and so does the last extension. Only a dot
    // in the file name counts: art.old is a folder and stays whole.
    const std::pair<const char*, const char*> cases[] = {{"Assets/Art/Resources/Cats/tabby.png", "Cats/tabby"},
        {"Assets/Resources/ui/panel.large.png", "ui/panel.large"}, {"art.old/readme", "art.old/readme"}, {"", ""}};
    for (const auto& [path, fixedPath] : cases)
        EXPECT_EQ(KVNStringBackedAsset(path).GetFixedPath(), fixedPath);

    std::string changes;
    KVNStringBackedTextAsset text;
    text.assetPathChanged = [&](const std::string& path) { changes += path + ";"; };
    // Without a path there is nothing to load, and no error is expected for it.
    EXPECT_EQ(text.LoadFromResources<std::string>(), nullptr);
    text.SetAssetPath("Resources/texts/README.md");
    // Setting the same path again must not notify, so the log holds one entry.
    text.SetAssetPath("Resources/texts/README.md");
    EXPECT_EQ(changes, "Resources/texts/README.md;");
    EXPECT_NE(text.LoadFromResources<std::string>()->size(), 0u);

    ConsoleWatch::ExpectError("There is no file texts/nothing.md");
    text.SetAssetPath("texts/nothing.md");
    EXPECT_EQ(text.LoadFromResources<std::string>(), nullptr);
}
