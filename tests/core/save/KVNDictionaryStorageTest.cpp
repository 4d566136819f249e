/*
 * Stores typed values under text keys and reads them back with a default at hand. A prefix goes
 * before the keys that are written and read until it is removed, so nested objects can use the
 * same short key without meeting. The tests look at types, prefixes and deletion.
 */
#include <stdexcept>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/save/KVNISaveable.h"

TEST(KVNDictionaryStorage, ReadsTheDefaultForWhatIsMissingOrOfAnotherType)
{
    KVNDictionaryStorage storage;
    EXPECT_EQ(storage.GetInt("lives", 5), 5);
    storage.SetInt("lives", 7);
    EXPECT_EQ(storage.GetInt("lives", 5), 7);

    ConsoleWatch::ExpectError("Exception while getting key=[lives]");
    storage.SetLong("lives", 7);
    // A long isn't converted, even when its value would fit: the default comes back.
    EXPECT_EQ(storage.GetInt("lives", 5), 5);

    const KVNDateTime today(2026, 3, 14), tomorrow(2026, 3, 15);
    EXPECT_EQ(storage.GetDateTime("day", today), today);
    EXPECT_EQ(storage.GetDateTime("day", tomorrow), today) << "the first default was stored";
    storage.SetString("day", "Friday");
    ConsoleWatch::ExpectError("Exception while getting key=[day]");
    EXPECT_EQ(storage.GetDateTime("day", tomorrow), tomorrow);
}

TEST(KVNDictionaryStorage, NestsPrefixesEvenWhenAnObjectFails)
{
    struct Inner : KVNISaveable
    {
        void SaveMyData(KVNIStorageWriter& writer) override
        {
            writer.SetInt("key", 1);
            throw std::runtime_error("half way");
        }
        void LoadMyData(KVNIStorageReader&) override {}
    };
    struct Outer : KVNISaveable
    {
        Inner inner;
        void SaveMyData(KVNIStorageWriter& writer) override
        {
            // The inner prefix must go even after the throw. Otherwise the next line would write
            // its 2 to `outer_inner_key`, and `outer_key` would be missing.
            EXPECT_THROW(writer.SaveMyDataWithPrefix(inner, "inner_"), std::runtime_error);
            writer.SetInt("key", 2);
        }
        void LoadMyData(KVNIStorageReader& reader) override { EXPECT_EQ(reader.GetInt("key", 0), 2); }
    };

    KVNDictionaryStorage storage;
    Outer outer;
    storage.SaveMyDataWithPrefix(outer, "outer_");
    storage.LoadMyDataWithPrefix(outer, "outer_");
    EXPECT_TRUE(storage.HasKey("outer_inner_key"));
    EXPECT_TRUE(storage.HasKey("outer_key"));
}

TEST(KVNDictionaryStorage, DeletesWholeKeysOnly)
{
    KVNDictionaryStorage storage;
    storage.SetInt("key", 1);
    storage.AddKeyPrefix("cat_");
    storage.AddKeyPrefix("1_");
    storage.SetInt("key", 2);
    EXPECT_EQ(storage.lastKeyWrittenTo(), "cat_1_key");
    // A value without content is refused and leaves the 2 in place.
    EXPECT_FALSE(storage.SetValue("key", std::monostate()));
    // Takes the name as it stands, without the prefixes: `key` with its 1 goes, `cat_1_key` with
    // its 2 stays.
    storage.DeleteKey("key");
    EXPECT_EQ(storage.GetInt("key", 0), 2);
    storage.RemoveKeyPrefix("cat_");
    storage.RemoveKeyPrefix("1_");
    storage.RemoveKeyPrefix("cat_");
    EXPECT_FALSE(storage.HasKey("key"));
    EXPECT_TRUE(storage.HasKey("cat_1_key"));
}
