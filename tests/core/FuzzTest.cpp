/*
 * Hands sample texts to ReadDamagedTexts, each time with a callback that runs one reader on the
 * text it gets. Bad input may end in the exceptions that a callback catches; anything else that is
 * thrown leaves the callback. What a reader accepts is then put to use: entries are written and
 * read again, grid cells are visited one by one.
 */
#include <gtest/gtest.h>

#include "Fuzz.h"
#include "core/collections/KVN2DArrayJson.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNCipher.h"
#include "core/save/KVNSaveText.h"

TEST(Fuzz, SaveText)
{
    ReadDamagedTexts(
        {"lives : 9 : System.Int32 ; name : Mia \\; \\: \\\\ : System.String",
            "a : 0.1 : System.Single ; b :  : System.String",
            "yes : True : System.Boolean ; u : 7 : System.UInt32 ; l : -7 : System.Int64 ; ul : 7 : System.UInt64"},
        [](std::string_view text)
        {
            std::vector<std::string> problems;
            KVNDictionaryStorage::Entries entries;
            try
            {
                entries = Deserialize(text, problems);
            }
            catch (const std::invalid_argument&)
            {
                return;
            }
            // Compares the two written forms and not the input, since an accepted text need not be
            // spelled the way Serialize spells it.
            const std::string written = Serialize(entries);
            EXPECT_EQ(Serialize(Deserialize(written, problems)), written);
        });
}

TEST(Fuzz, SavedFile)
{
    ReadDamagedTexts({DESEncryptToBase64("lives : 9 : System.Int32", "8 bytes!"), "AAAA", "AA=="},
        [](std::string_view text) { DESDecryptFromBase64(text, "8 bytes!"); });
}

TEST(Fuzz, LaunchLink)
{
    ReadDamagedTexts(
        {"cats://launch?abtest=Colors&abbucket=B", "cats://parameters?x=1&ABTEST=X/#top", "?abtest=&abtest=Y"},
        [](std::string_view text)
        {
            IsValidLaunchUrl(text);
            // A missing parameter becomes an empty text, which passes the check below.
            const std::string value = GetUrlParamByName("abtest", text).value_or("");
            EXPECT_EQ(value.find_first_of("&#"), std::string::npos) << "a value reaches into the next one";
        });
}

TEST(Fuzz, Grid)
{
    ReadDamagedTexts(
        {R"({"_width": 2, "_height": 2, "data": [1, -1, 0, 3]})", R"({"_width": 0, "_height": 0, "data": []})",
            R"({"_width": 65536, "_height": 65536, "data": [[{}]]})"},
        [](std::string_view text)
        {
            KVN2DIntArray cells;
            try
            {
                cells = nlohmann::json::parse(text).get<KVN2DIntArray>();
            }
            catch (const std::exception&)
            {
                return;
            }
            // At and Set throw std::out_of_range outside the grid and nothing here catches it, so
            // sizes that don't match the stored cells show up.
            for (int y = 0; y < cells.height(); ++y)
                for (int x = 0; x < cells.width(); ++x)
                    cells.Set(x, y, cells.At(x, y));
        });
}
