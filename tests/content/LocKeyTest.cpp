#include <set>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "content/texts/LocalizationLanguageAsset.h"
#include "core/values/KVNHash.h"

TEST(LocKey, FollowsFromItsNameAlone)
{
    std::set<LocKey> ids{LocKey::INVALID_KEY};
    for (const auto& [key, name] : NamesOf(LocKey()))
    {
        const auto digest = Md5(name);
        const std::uint32_t id = digest[0] | digest[1] << 8 | digest[2] << 16 | std::uint32_t(digest[3]) << 24;
        EXPECT_EQ(static_cast<std::uint32_t>(key), id) << name;
        EXPECT_TRUE(ids.insert(key).second) << name << " shares its id with another text";
    }
}

TEST(LocalizationLanguageAsset, HasEveryTextInEnglish)
{
    const auto english = LocalizationLanguageAsset::Load("EN");
    for (const auto& [key, name] : NamesOf(LocKey()))
        EXPECT_TRUE(english->GetTranslation(key).has_value()) << name;
    EXPECT_EQ(english->GetTranslation(LocKey::CAT_APP_NAME), "Bed Full of Cats");

    ConsoleWatch::ExpectError("There was no translation for 0 in the EN language");
    EXPECT_FALSE(english->GetTranslation(LocKey::INVALID_KEY));
}
