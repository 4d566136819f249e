/*
 * Checks how a collection deals its boards: each comes once before any comes again, and these
 * turns survive saving and loading. The turns live inside the collection, and a dictionary storage
 * carries them from SaveMyData to LoadMyData. The tests load into the same collection they saved,
 * sometimes after changing its boards or the saved text in between. Searches by cat and by id and
 * the reading of a board file are checked as well.
 */
#include <fstream>
#include <set>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Puzzles.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "engine/basics/Base64.h"
#include "engine/files/Files.h"
#include "puzzle/BoardCollection.h"

using enum CatDefinition::CatType;

struct ThreeBoards : testing::Test
{
    ThreeBoards()
    {
        // The three shapes differ, so a search for a cat can single out one board: only AAA is a
        // horizontalBlock.
        for (const char* drawing : {"one Easy\nAA\n", "two Easy\nA\nA\n", "three Easy\nAAA\n"})
            collection.boards.push_back(std::make_shared<Board>(DrawnBoard(drawing)));
    }

    Engine engine{std::make_unique<ManualClock>()};  // its clock seeds the shuffles
    BoardCollection collection{"three", {}};
};

TEST_F(ThreeBoards, AreAllDealtBeforeAnyComesAgain)
{
    // A board dealt twice within a pass would leave fewer than three ids in the set. Five passes
    // also cover the change from one round to the next.
    for (int pass = 0; pass < 5; ++pass)
    {
        std::set<std::string> dealt;
        for (int draw = 0; draw < 3; ++draw)
            dealt.insert(collection.GetRandomBoard()->boardID);
        EXPECT_EQ(dealt.size(), 3u);
    }
    EXPECT_EQ(BoardCollection().GetRandomBoard(), nullptr);
    EXPECT_EQ(BoardCollection().GetRandomBoardWithCat(tBlock), nullptr);
}

TEST_F(ThreeBoards, AreSearchedForACat)
{
    // A search by cat may return a board again at once, since only one here has that cat.
    for (int time = 0; time < 10; ++time)
        EXPECT_EQ(collection.GetRandomBoardWithCat(horizontalBlock)->boardID, "three");
    EXPECT_NE(collection.GetRandomBoardWithCat(squareBlock), nullptr) << "no such board: any will do";
}

TEST_F(ThreeBoards, KeepTheirTurnsInTheSave)
{
    for (int pass = 0; pass < 5; ++pass)
    {
        std::set<std::string> dealt;
        for (int draw = 0; draw < 3; ++draw)
        {
            dealt.insert(collection.GetRandomBoard()->boardID);
            KVNDictionaryStorage save;
            // Saving and loading after each draw must change nothing; a load that began a new
            // round would soon repeat a board.
            collection.SaveMyData(save);
            collection.LoadMyData(save);
        }
        EXPECT_EQ(dealt.size(), 3u);
    }
}

TEST_F(ThreeBoards, GoOnWithThoseThatAnUpdateHasAdded)
{
    const auto dealt = collection.GetRandomBoard();
    KVNDictionaryStorage save;
    collection.SaveMyData(save);
    // Added after saving, so the save knows nothing of it. Two old boards and this one are left to
    // deal, which makes three draws without the one already dealt.
    collection.boards.push_back(std::make_shared<Board>(DrawnBoard("four Easy\nAA\nAA\n")));
    collection.LoadMyData(save);
    std::set<BoardCollection::BoardPtr> others;
    for (int draw = 0; draw < 3; ++draw)
        others.insert(collection.GetRandomBoard());
    EXPECT_EQ(others.size(), 3u);
    EXPECT_FALSE(others.contains(dealt));

    // The only board left is one the save counts as dealt, so a new round has to begin instead of
    // dealing nothing.
    collection.boards = {dealt};
    collection.LoadMyData(save);
    EXPECT_EQ(collection.GetRandomBoard(), dealt) << "there is no other";
}

TEST_F(ThreeBoards, KnowTheTurnsOfAnOlderSave)
{
    KVNDictionaryStorage save;
    // The byte 2 is binary 10: only bit 1 is set, which leaves boards[1], "two", still to be
    // dealt. The key ends in the collection's name, not a board's.
    save.SetString("BoardCollection_Available_three", ToBase64("\2"));
    collection.LoadMyData(save);
    EXPECT_EQ(collection.GetRandomBoard()->boardID, "two") << "the others were dealt";
}

TEST_F(ThreeBoards, AreDealtWhateverTheSaveSays)
{
    collection.GetRandomBoard();
    KVNDictionaryStorage own;
    collection.SaveMyData(own);
    // The key is taken from a real save, so the test does not depend on its name.
    const std::string key = own.entries().begin()->first;
    // These include text that is not valid Base64 and far more bytes than three boards need. With
    // each of them, three draws must still give three different boards.
    for (const std::string& text : {std::string(), std::string("="), std::string("AA=="), std::string("/w=="),
             ToBase64(std::string(5000, '\xff'))})
    {
        KVNDictionaryStorage save;
        save.SetString(key, text);
        collection.LoadMyData(save);
        std::set<std::string> dealt;
        for (int draw = 0; draw < 3; ++draw)
            dealt.insert(collection.GetRandomBoard()->boardID);
        // Cut to nine characters, or the longest text would flood the message.
        EXPECT_EQ(dealt.size(), 3u) << text.substr(0, 9);
    }
}

TEST_F(ThreeBoards, AreFoundById)
{
    // Pushed straight into the list, so the double id is noticed only when a board is looked up.
    // The earlier board, at index 1, wins.
    collection.boards.push_back(std::make_shared<Board>(DrawnBoard("two Hard\nAAA\n")));
    ConsoleWatch::ExpectError(
        "Trying to add board with ID \"two\" to board collection \"three\", but a board with that "
        "ID already exists in this collection");
    EXPECT_EQ(collection.GetBoardFromID("two", /*logFailure*/ true), collection.boards[1]);

    EXPECT_EQ(collection.GetBoardFromID("four", /*logFailure*/ false), nullptr);
    ConsoleWatch::ExpectError("Failed to get board with id four from collection three");
    EXPECT_EQ(collection.GetBoardFromID("four", /*logFailure*/ true), nullptr);
}

TEST(BoardCollection, LeavesOutABrokenBoardOfItsFile)
{
    const std::filesystem::path file = DataFolder::Path() / "boards.txt";
    std::ofstream(file) << "good Easy\nAA\n\nbad Easy\nA.A\n\nuneven Easy\nAA\nA\n\n# a remark\nalso-good Easy\nAA\n";
    ConsoleWatch::ExpectError("boards.txt, line 4: no cat looks like the cells of A");
    ConsoleWatch::ExpectError("boards.txt, line 7: the rows differ in length");
    EXPECT_EQ(BoardCollection::Load(file, *AllCats()).boards.size(), 2u);

    // A file that can't be read is reported and gives an empty collection, not an exception.
    ConsoleWatch::ExpectError("Can't read");
    EXPECT_TRUE(BoardCollection::Load("nowhere.txt", *AllCats()).boards.empty());
}
