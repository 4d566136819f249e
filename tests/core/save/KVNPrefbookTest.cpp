/*
 * Checks the save from its text form up to the files on disk. The first tests turn entries into
 * text and back. The others run a `KVNPrefbook` on a `KVNSaveChain`, whose saves take turns
 * between file A and file B, so that the one before is still there when the newest is damaged.
 * They harm files, folders, the key or the preferences, then restart with a new chain and look at
 * which level comes back; 0 means that none was found.
 */
#include <cmath>
#include <fstream>

#include <sys/stat.h>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNISaveable.h"
#include "core/save/KVNPrefbook.h"
#include "core/save/KVNSaveChain.h"
#include "core/save/KVNSaveFailure.h"
#include "core/save/KVNSaveFiles.h"
#include "core/save/KVNSaveText.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"

TEST(SaveText, KeepsEveryTypeAndAnyText)
{
    // Separators, backslashes and outer spaces within keys and texts must survive, though the same
    // characters divide the entries.
    const KVNDictionaryStorage::Entries entries = {
        {"text", std::string(R"( a ; b : c \; \\ :;\)")},
        {" key : with ; all \\", std::string()},
        {"int", std::int32_t(-7)},
        {"uint", std::uint32_t(4294967295)},
        {"long", INT64_MIN},
        {"ulong", UINT64_MAX},
        {"yes", true},
        {"float", 1234.568f},
        {"small", 1e-5f},
        {"infinite", -INFINITY},
    };
    std::vector<std::string> problems;
    EXPECT_EQ(Deserialize(Serialize(entries), problems), entries);
    EXPECT_TRUE(problems.empty());
    // Floats are written with seven digits at most. 1234.5678 is rounded by that, which is why the
    // round trip above uses 1234.568.
    EXPECT_EQ(Serialize({{"a", 0.1f}, {"b", 1234.5678f}, {"c", 1e8f}, {"d", true}}),
        "a : 0.1 : System.Single ; b : 1234.568 : System.Single ; c : 1E+08 : System.Single ; d : True : "
        "System.Boolean");
}

TEST(SaveText, ReadsWhatItCan)
{
    std::vector<std::string> problems;
    ConsoleWatch::ExpectError("Unsupported type: System.Byte");
    // `odd : one` has two parts instead of three and is reported, the blank piece is skipped
    // silently, and the unknown type keeps its key without a value. None of them stops the rest.
    const auto entries =
        Deserialize("a :  7 : System.Int32 ; odd : one ;  ; b : 1 : System.Byte ; c : tRUE : System.Boolean", problems);
    EXPECT_EQ(entries, (KVNDictionaryStorage::Entries{{"a", 7}, {"b", std::monostate()}, {"c", true}}));
    EXPECT_EQ(problems, (std::vector<std::string>{"Prefbook::Deserialize() parameterContent has 2 elements | "
                                                  "String: odd : one | Index: 1 | LastKey: a"}));

    // Here the whole text is refused: for a value that is no number, a key that comes twice, a
    // number beyond 32 bits, a word that is no truth value, and a minus before an unsigned one.
    for (const char* broken : {"a : x : System.Int32", "a : 1 : System.Int32 ; a : 1 : System.Int32",
             "a : 99999999999 : System.Int32", "a : maybe : System.Boolean", "a : -1 : System.UInt64"})
        EXPECT_THROW(Deserialize(broken, problems), std::invalid_argument) << broken;
}

namespace
{
/// Saves a single number, and reads it in the next run.
struct SavedGame : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    std::filesystem::path folder = DataFolder::Path();
    std::filesystem::path fileA = folder / "KVNPrefbookA.txt", fileB = folder / "KVNPrefbookB.txt";
    std::string key = "8 bytes!";
    std::shared_ptr<KVNSaveChain> chain = NewChain();

    std::shared_ptr<KVNSaveChain> NewChain() const { return std::make_shared<KVNSaveChain>(folder, key); }

    void Save(int level)
    {
        KVNPrefbook store(chain);
        store.SetInt("level", level);
        store.SavePrefs();
        // A worker writes the file; without this wait a test could look at the disk too early.
        engine.fileWorker().Finish();
    }
    int LevelAfterRestart()
    {
        // The new chain also picks up a changed `key` or `folder`, and later saves go on from what
        // it has loaded.
        chain = NewChain();
        KVNPrefbook store(chain);
        store.LoadPrefs();
        EXPECT_FALSE(store.HasKey("KVN_SaveNumber"));
        return store.GetInt("level", 0);
    }
};
}  // namespace

TEST_F(SavedGame, IsTheNewestOfTwoFiles)
{
    EXPECT_EQ(LevelAfterRestart(), 0);
    EXPECT_FALSE(std::filesystem::exists(fileB)) << "a fresh start writes nothing";
    for (int level = 1; level <= 12; ++level)
    {
        Save(level);
        EXPECT_EQ(LevelAfterRestart(), level);
    }
    EXPECT_TRUE(std::filesystem::exists(fileA) && std::filesystem::exists(fileB));

    const auto written = std::filesystem::last_write_time(fileB);
    Save(13);
    // Saves take turns, so the first 13 goes to A and a second write would go to B. Its unchanged
    // time shows that there was none.
    Save(13);
    EXPECT_EQ(std::filesystem::last_write_time(fileB), written) << "the same save is not written twice";
}

TEST_F(SavedGame, FallsBackWhereverTheNewestFileIsCut)
{
    Save(1);
    Save(2);
    const std::string whole = *Files::Read(fileB);
    ConsoleWatch::ExpectError("");
    for (std::size_t length = 0; length < whole.size(); ++length)
    {
        std::ofstream(fileB, std::ios::trunc) << whole.substr(0, length);
        EXPECT_EQ(LevelAfterRestart(), 1) << "cut to " << length;
    }
    std::filesystem::remove(fileB);
    EXPECT_EQ(LevelAfterRestart(), 1);
    // Level 1 was loaded from A, so this must go to B. Had it replaced A, ruining A below would
    // lose it.
    Save(3);
    std::ofstream(fileA, std::ios::trunc) << "some cat walked over the keys";
    EXPECT_EQ(LevelAfterRestart(), 3);
}

TEST_F(SavedGame, IsNeverTakenWithValuesMissing)
{
    Save(1);
    Save(2);
    const std::string whole = *Files::Read(fileB);
    ConsoleWatch::AllowErrors();
    for (std::size_t place = 0; place < whole.size(); ++place)
    {
        std::string damaged = whole;
        damaged[place] = damaged[place] == 'A' ? 'B' : 'A';
        std::ofstream(fileB, std::ios::trunc) << damaged;
        const int level = LevelAfterRestart();
        // Either save will do as long as it is whole; 0 would mean that one was taken without its
        // level.
        EXPECT_TRUE(level == 1 || level == 2) << "damaged at " << place;
    }
}

TEST_F(SavedGame, OutlivesStartsThatCantReadIt)
{
    for (int level = 1; level <= 20; ++level)
        Save(level);
    ConsoleWatch::AllowErrors();
    key = "8 others";
    for (int start = 0; start < 3; ++start)
    {
        // The first start can't read the 20 and finds nothing, the next ones find the 102 saved
        // under the other key. Meanwhile the save with the 20 must be kept, or it couldn't come
        // back with its key.
        EXPECT_EQ(LevelAfterRestart(), start == 0 ? 0 : 102);
        Save(101);
        Save(102);
    }
    key = "8 bytes!";
    EXPECT_EQ(LevelAfterRestart(), 20);
    Save(21);
    EXPECT_EQ(LevelAfterRestart(), 21);
}

TEST_F(SavedGame, IsNoNewOneWhenTheKeyIsMissing)
{
    key = "";
    EXPECT_THROW(LevelAfterRestart(), std::runtime_error);
    ConsoleWatch::ExpectError("Unable to encrypt");
    ConsoleWatch::ExpectError("It could not be enciphered");
    // `LevelAfterRestart` replaced the chain before it threw, so this save already uses the new
    // key and fails.
    Save(1);
    EXPECT_TRUE(chain->hasFailed());
}

TEST_F(SavedGame, KeepsTenDamagedFilesAndNoMore)
{
    ConsoleWatch::AllowErrors();
    for (int level = 1; level <= 15; ++level)
    {
        std::ofstream(fileA) << "some cat walked over the keys";
        EXPECT_EQ(LevelAfterRestart(), level - 1);
        // Goes to A, so that `level` lands in B and survives when the next round ruins A.
        Save(100);
        Save(level);
    }
    EXPECT_TRUE(std::filesystem::exists(folder / "KVNPrefbookAside10.txt"));
    EXPECT_FALSE(std::filesystem::exists(folder / "KVNPrefbookAside11.txt"));
}

TEST_F(SavedGame, IsNotWaitedForWhenItIsAPipeOrHuge)
{
    ::mkfifo(fileA.c_str(), 0600);
    std::ofstream(fileB) << "A";
    // Grows the file to 2 GiB without writing that much. Opening a pipe that has no writer would
    // block, so both files have to be turned down unread.
    std::filesystem::resize_file(fileB, std::uintmax_t(2) << 30);
    ConsoleWatch::ExpectError("no plain file, or too large");
    EXPECT_EQ(LevelAfterRestart(), 0);
    Save(1);
    EXPECT_EQ(LevelAfterRestart(), 1);
}

TEST_F(SavedGame, StaysWhenTheNextOneWouldBeTooLargeToBeRead)
{
    Save(1);
    ConsoleWatch::ExpectError("could not be read again");
    KVNPrefbook store(chain);
    // These 13,631,488 characters are more than loading accepts, so the save must be refused
    // before it costs the good one.
    store.SetString("moves", std::string(13 << 20, 'x'));
    store.SavePrefs();
    engine.fileWorker().Finish();
    EXPECT_TRUE(chain->hasFailed());
    EXPECT_EQ(LevelAfterRestart(), 1);
}

TEST_F(SavedGame, GoesToThePreferencesWhenTheFilesCantBeWritten)
{
    Save(1);
    // Stands where the second save has to go. The preferences take it instead, so the chain hasn't
    // failed.
    std::filesystem::create_directory(fileB);
    ConsoleWatch::ExpectError("FileSaveException");
    Save(2);
    EXPECT_FALSE(chain->hasFailed());
    ConsoleWatch::ExpectError("DirectoryException");
    EXPECT_EQ(LevelAfterRestart(), 2);

    std::filesystem::remove(fileB);
    Save(3);
    EXPECT_EQ(LevelAfterRestart(), 3);
}

TEST_F(SavedGame, TellsWhenItCantBeWrittenAtAll)
{
    Save(1);
    std::filesystem::remove_all(folder);
    // A plain file in place of the folder stops the preferences too, since they lie inside it.
    std::ofstream(folder.string()) << "in the way";
    ConsoleWatch::ExpectError("All attempts to save have failed!");
    ConsoleWatch::ExpectError("FileSaveDirectoryNotFoundException : The given path at");
    ConsoleWatch::ExpectError("PrefbookSaveException");
    Save(2);
    EXPECT_TRUE(chain->hasFailed());

    std::filesystem::remove(folder);
    std::filesystem::create_directory(folder);
    // The same level again: a save that failed must not count as written, or this one would be
    // skipped.
    Save(2);
    EXPECT_FALSE(chain->hasFailed());
    EXPECT_EQ(LevelAfterRestart(), 2);
}

TEST_F(SavedGame, IsMissedWhenItsFilesAreGone)
{
    Save(1);
    EXPECT_EQ(Preferences(folder / "preferences.json").GetText("KVN_LastSaveMethod"), "FileSave");
    std::filesystem::remove(fileA);
    engine.preferences().SetText("KVN_LastSaveFile", "/home/mia/cats/KVNPrefbookA.txt");
    const std::string expected = "File not found but expected. Expected location was: [cats/KVNPrefbookA.txt]";
    ConsoleWatch::ExpectError("SavedFileNotFound: " + expected);
    std::string told;
    const Subscription hearing = KVNSaveFailure::onSaveLoadFailure().Subscribe(
        [&](const std::string&, const std::string& description) { told = description; });
    EXPECT_EQ(LevelAfterRestart(), 0);
    engine.RunFrame();
    EXPECT_EQ(told, expected) << "the analytics needn't know whose home that was";
}

TEST_F(SavedGame, DropsAKeyThatItsOwnerOnlyAsksFor)
{
    struct Migrated : KVNISaveable
    {
        void LoadMyData(KVNIStorageReader& reader) override { EXPECT_TRUE(reader.HasKey("level")); }
        void SaveMyData(KVNIStorageWriter& writer) override { writer.SetInt("rank", 1); }
    } owner;
    Save(7);
    KVNPrefbook store(chain);
    store.LoadPrefs();
    store.LoadObject(owner);
    store.BeginSave();
    // Keeps entries that nobody has asked for. `HasKey` in `LoadMyData` counts as asking, so
    // `level` is left to its owner, who writes `rank` alone, and it is gone after the restart.
    store.KeepFormerEntries();
    store.SaveObject(owner);
    store.SavePrefs();
    EXPECT_EQ(LevelAfterRestart(), 0);
}

TEST_F(SavedGame, HasACopyWhenItLiesElsewhere)
{
    const std::filesystem::path usual = folder;
    folder /= "card";
    chain = NewChain();
    for (int level = 1; level <= 3; ++level)
        Save(level);
    EXPECT_EQ(LevelAfterRestart(), 3);
    // From here on, the copies in the usual folder have to serve.
    std::filesystem::remove_all(folder);
    EXPECT_EQ(LevelAfterRestart(), 3);
    EXPECT_EQ(chain->loadedFile().parent_path(), usual);

    chain->KeepCopy("");
    EXPECT_TRUE(std::filesystem::exists(folder / "KVNPrefbookAside1.txt")) << "the folder was made anew";
    // In the usual folder A held level 3 and B holds 2, so 2 is what is left.
    std::ofstream(usual / "KVNPrefbookA.txt") << "some cat walked over the keys";
    std::ofstream(usual / "KVNPrefbookB.txt.new2") << "cut off";
    ConsoleWatch::ExpectError("decod");
    ConsoleWatch::ExpectError("FileDecryptionFail");
    EXPECT_EQ(LevelAfterRestart(), 2);
    Save(4);
    Save(5);
    EXPECT_TRUE(std::filesystem::exists(usual / "KVNPrefbookAside1.txt")) << "a rename can't leave the disk";

    chain->DeleteAllFilesOnDisk();
    EXPECT_FALSE(KVNSaveFiles::DoesPrefbookDataExist(folder));
    // The copies, the file set aside and the unfinished `.new2` are gone as well.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(usual), {}), 2) << "the card and the preferences";
    EXPECT_EQ(LevelAfterRestart(), 0);
}

TEST_F(SavedGame, HasACopyEvenWhereAFolderIsInItsWay)
{
    const std::filesystem::path copy = fileA;
    folder /= "card";
    // This folder is in the way before the load, not only after it as in the test with the
    // preferences, and here the copy gets its place.
    std::filesystem::create_directory(copy);
    ConsoleWatch::ExpectError("no plain file");
    EXPECT_EQ(LevelAfterRestart(), 0);
    Save(1);
    EXPECT_TRUE(std::filesystem::is_regular_file(copy));
}

TEST_F(SavedGame, IsClearedWithItsWholeFolder)
{
    Save(1);
    KVNSaveFiles::ClearAllPrefbookSaveData(folder);
    EXPECT_FALSE(std::filesystem::exists(folder));
    EXPECT_FALSE(engine.preferences().HasKey("KVN_LastSaveMethod"));
    EXPECT_EQ(LevelAfterRestart(), 0);

    Save(2);
    KVNSaveFiles::ClearAllPrefbookSaveData(folder / "card");
    EXPECT_EQ(LevelAfterRestart(), 2) << "that was another one";
}

TEST_F(SavedGame, IsNotThatOfAnInstallationWhosePreferencesWereCopied)
{
    Save(1);
    const std::string ownSave = *Files::Read(fileA);
    for (int level = 2; level <= 5; ++level)
        Save(level);
    const std::filesystem::path other = folder / "other" / fileA.filename();
    std::filesystem::create_directory(other.parent_path());
    std::filesystem::rename(fileA, other);
    std::filesystem::remove(fileB);
    engine.preferences().SetText("KVN_LastSaveFile", other.string());
    engine.preferences().Flush();
    EXPECT_EQ(LevelAfterRestart(), 5) << "better than nothing";

    // The chain's own folder goes first, even with an older save: its 1 wins over the 5 that the
    // preferences point to.
    std::ofstream(fileA) << ownSave;
    EXPECT_EQ(LevelAfterRestart(), 1);

    Save(6);
    const std::filesystem::path noted = Preferences(folder / "preferences.json").GetText("KVN_LastSaveFile");
    EXPECT_EQ(noted.parent_path(), folder) << "a deletion that a kill interrupts goes on there";
}

TEST_F(SavedGame, IsNoOtherFileThatThePreferencesName)
{
    const std::filesystem::path letter = folder / "letters" / "letter.txt";
    std::filesystem::create_directory(letter.parent_path());
    std::ofstream(letter) << "Dear Mia";
    // The name isn't that of a save file, so the letter is neither loaded nor deleted along with
    // the saves.
    engine.preferences().SetText("KVN_LastSaveFile", letter.string());
    ConsoleWatch::ExpectError("SavedFileNotFound");
    EXPECT_EQ(LevelAfterRestart(), 0);
    chain->DeleteAllFilesOnDisk();
    EXPECT_TRUE(std::filesystem::exists(letter));
}
