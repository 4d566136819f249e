/*
 * Checks that the ids of text keys follow from their names, and that data files and language files
 * are read with helpful reports when something in them is wrong. The first tests go through the
 * table of key names; the later ones load the English texts, look through the asset files for
 * keys, and try a language file with a bad value.
 */
#include <cstring>
#include <set>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Matchers.h"
#include "OwnAssets.h"
#include "content/LocKey.h"
#include "content/texts/LocalizationLanguageAsset.h"
#include "core/values/KVNHash.h"
#include "engine/basics/Text.h"
#include "engine/data/DataFile.h"
#include "engine/data/Fields.h"

TEST(LocKey, FollowsFromItsNameAlone)
{
    // Starting with the invalid key also catches a name whose id would fall on that reserved
    // value.
    std::set<LocKey> ids{LocKey::INVALID_KEY};
    for (const auto& [key, name] : NamesOf(LocKey()))
    {
        const auto digest = Md5(name);
        // The first four bytes of the digest, lowest first: 01 02 03 04 give 0x04030201. The cast
        // keeps the top byte out of the sign bit of an int.
        const std::uint32_t id = digest[0] | digest[1] << 8 | digest[2] << 16 | std::uint32_t(digest[3]) << 24;
        EXPECT_EQ(static_cast<std::uint32_t>(key), id) << name;
        EXPECT_TRUE(ids.insert(key).second) << name << " shares its id with another text";
    }
}

TEST(LocKey, IsSuggestedWhenADataFileMisspellsIt)
{
    DataFile file("scenes/main.xml");
    LocKey key = LocKey::INVALID_KEY;
    try
    {
        ValueTypeOf<LocKey>().ReadText(&key, "VYK_PLAY_NOV", {file, file.root()});
        ADD_FAILURE() << "It was taken";
    }
    catch (const FieldError& problem)
    {
        EXPECT_THAT(problem.what(), HasSubstr("such as VYK_PLAY_NOW, "));
        // The suggestions must stay few enough to read, and not list every key.
        EXPECT_LT(std::strlen(problem.what()), 200);
    }
}

TEST(LocalizationLanguageAsset, HasEveryTextThatADataFileNames)
{
    const auto english = LocalizationLanguageAsset::Load("EN");
    int numNamed = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Assets::Folder()))
    {
        const std::filesystem::path& file = entry.path();
        if ((file.extension() != ".xml" && file.extension() != ".json") || file.parent_path().filename() == "texts")
            continue;
        const std::string content = *Files::Read(file);
        // Cutting at each quotation mark yields the quoted strings and also what stands between
        // them; the prefixes below sort out the rest.
        for (std::string_view quoted : SplitText(content, "\""))
        {
            // Removes one character or none, as the bool counts as 1 or 0: "@VYK_YES" becomes
            // "VYK_YES".
            quoted.remove_prefix(quoted.starts_with('@'));
            if (!quoted.starts_with("KVN_") && !quoted.starts_with("VYK_") && !quoted.starts_with("CAT_"))
                continue;
            const std::optional<LocKey> key = FindLocKey(quoted);
            EXPECT_TRUE(key && english->GetTranslation(*key) != "") << file << " names " << quoted;
            ++numNamed;
        }
    }
    // Guards against a search that finds nothing and so passes without having checked a thing.
    EXPECT_GT(numNamed, 100);
    EXPECT_EQ(english->GetTranslation(LocKey::CAT_APP_NAME), "Bed Full of Cats");

    ConsoleWatch::ExpectError("There was no translation for 0 in the EN language");
    EXPECT_FALSE(english->GetTranslation(LocKey::INVALID_KEY));
}

TEST(LocalizationLanguageAsset, LeavesOutOnlyTheValueThatIsNoText)
{
    const OwnAssets assets;
    assets.Write("texts/EN.json", R"({"CAT_APP_NAME": 7, "VYK_PLAY": "Play"})");
    // The number is reported and skipped, and the entry after it is still read.
    ConsoleWatch::ExpectError("the value of CAT_APP_NAME is no text");
    EXPECT_EQ(LocalizationLanguageAsset::Load("EN")->GetTranslation(LocKey::VYK_PLAY), "Play");
}
