/*
 * Plays games, writes each one into a key-value store, reads it into a new model and compares the
 * two. Reopen saves a model and passes the store to Load, which the test of damaged texts calls
 * directly with a store it has filled by hand. RandomPlayer supplies the moves, so the comparison
 * takes in clears, cats in the bar, drops that don't count and changes of depth.
 */
#include <random>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Puzzles.h"
#include "core/save/KVNDictionaryStorage.h"
#include "puzzle/NimbrelGameModel.h"
#include "puzzle/NimbrelMove.h"

/// A game that is closed and opened again.
struct SavedGame : testing::Test
{
    // The board is handed over beside the store, so the new model shares it with the old one and
    // gets the rest from the save.
    static NimbrelGameModel Reopen(NimbrelGameModel& model)
    {
        KVNDictionaryStorage store;
        model.SaveMyData(store);
        return Load(store, model.board());
    }

    static NimbrelGameModel Load(KVNDictionaryStorage& store, NimbrelGameModel::BoardPtr board)
    {
        NimbrelGameModel loaded(AllCats());
        // The saved data is read while the model has no board yet; the next call gives it the one
        // on which the moves have to fit.
        loaded.LoadMyData(store);
        loaded.InitializeGameWithBoard(std::move(board));
        return loaded;
    }

    // Cats A to E fill the board of 5 by 3 cells. F stands in the heading but not in the drawing,
    // which makes it a decoy and the sixth cat.
    const NimbrelGameModel::BoardPtr board = std::make_shared<Board>(DrawnBoard("crowd Hard F=tBlock\n"
                                                                                "AABBC\n"
                                                                                "ADBBC\n"
                                                                                "DDEEE\n"));
};

/// Somebody who plays at random, with the depths kept as the game keeps them.
struct RandomPlayer
{
    void Play()
    {
        const int cat = Below(static_cast<int>(model.catPositions().size()));
        const NimbrelGameModel::CatPosition& position = model.catPositions()[cat];
        // Of eight equal chances, one clears the board, one puts the cat in the bar, one drops it
        // in place and five drop it anywhere.
        switch (Below(8))
        {
        case 0:
            return Make(NimbrelMove::ClearingTheBoard(/*countsAsMove*/ true));
        case 1:
            return Make(NimbrelMove::OfCat(cat, {.isInBar = true}, /*countsAsMove*/ true));
        case 2:  // dropped where it was
            return Drop(cat, position.xCoord, position.yCoord, /*countsAsMove*/ false);
        default:
            // The columns run from -1 to 4 and the rows from -1 to 2, so some drops start just
            // outside the board.
            return Drop(cat, Below(6) - 1, Below(4) - 1, /*countsAsMove*/ true);
        }
    }

    void Drop(int cat, int x, int y, bool countsAsMove)
    {
        // The depth is asked for before the move is made and becomes part of it. An illegal drop
        // leaves the model as it was, but still uses up the turn.
        const auto move = NimbrelMove::OfCat(cat, {x, y, model.GetNewCatZCoordinate(cat)}, countsAsMove);
        if (!model.IsMoveLegal(*move))
            return;
        Make(move);
        for (int other = 0; other < static_cast<int>(model.catPositions().size()); ++other)
            if (other != cat && model.DoesCatFullyCoverCat(cat, other, /*returnFalseIfSameType*/ true))
            {
                // Sorting changes depths outside HandleMove, so the positions are noted right
                // after it. The loop ends at the first covered cat, so a drop sorts once at most.
                model.SortCatJustBelowCat(cat, other);
                return model.NoteAllCatPositions();
            }
    }

    void Make(const NimbrelGameModel::MovePtr& move) { model.HandleMove(move, /*recordMove*/ true); }
    // Gives 0 to bound - 1; the bound must be above zero.
    int Below(int bound) { return static_cast<int>(random() % bound); }

    NimbrelGameModel& model;
    std::mt19937& random;
};

TEST_F(SavedGame, ComesBackTheSameAfterEveryMove)
{
    // The fixed seed repeats the same games on each run, and all of them draw from this one
    // generator, so a game depends on those before it.
    std::mt19937 random(1);
    for (int game = 0; game < 1000; ++game)
    {
        NimbrelGameModel model(board, GameType::Random, AllCats(), game % 2 == 1);
        for (int moves = 1 + static_cast<int>(random() % 12); moves > 0; --moves)
        {
            RandomPlayer{model, random}.Play();
            // The original plays on after each save, so every stage of a game is reopened and
            // saving must not disturb the running model.
            const NimbrelGameModel reopened = Reopen(model);
            ASSERT_EQ(reopened.GetMoveCount(), model.GetMoveCount());
            ASSERT_EQ(reopened.numClearsUsed(), model.numClearsUsed());
            ASSERT_EQ(reopened.IsGameWon(), model.IsGameWon());
            ASSERT_EQ(reopened.catPositions(), model.catPositions()) << "game " << game;
        }
    }
}

TEST_F(SavedGame, KeepsHowItWasDealt)
{
    NimbrelGameModel model(board, GameType::Daily, AllCats(), /*isHardMode*/ true, KVNDateTime(2026, 5, 1));
    // Load builds its model from the cats alone, so the type, the mode and the date have to come
    // through the store.
    const NimbrelGameModel reopened = Reopen(model);
    EXPECT_EQ(reopened.boardID(), "crowd");
    EXPECT_EQ(reopened.gameType(), GameType::Daily);
    EXPECT_TRUE(reopened.isGameHardMode());
    EXPECT_EQ(reopened.gameDate(), KVNDateTime(2026, 5, 1));
}

TEST_F(SavedGame, WritesItsMovesAsOneText)
{
    NimbrelGameModel model(board, GameType::Random, AllCats(), false);
    KVNDictionaryStorage store;
    model.SaveMyData(store);
    EXPECT_EQ(store.GetString("GameModel_Moves_Array", ""), R"({"moveData":[]})");

    // Cat 2 goes to column 1, row 0, depth 3. The second save replaces the text under the same
    // key, and comparing it whole fixes the names and the order of the fields.
    model.HandleMove(NimbrelMove::OfCat(2, {1, 0, 3}, /*countsAsMove*/ true), /*recordMove*/ true);
    model.SaveMyData(store);
    EXPECT_EQ(store.GetString("GameModel_Moves_Array", ""),
        R"({"moveData":[{"catIndex":2,"destinationPosition":{"xCoord":1,"yCoord":0,"zCoord":3,"isInBar":false,)"
        R"("isLockedInPlace":false},"isBoardClear":false,"countsAsMove":true}]})");
}

TEST_F(SavedGame, StartsFreshWhenItsMovesMakeNoSense)
{
    constexpr const char* NO_FIT = "Failure attempting to recreate board positions from movedata";
    constexpr const char* UNREADABLE = "The saved moves can't be read";
    struct Case
    {
        const char* moves;
        const char* error;
    };
    // The first five texts are readable but don't fit: column 50 on a board five wide, the
    // greatest int, where adding anything would overflow, and cats 99 and -1 where the indexes run
    // from 0 to 5. The last three are a text cut short, plain words and a list in place of an
    // object.
    const Case cases[] = {
        {R"({"moveData":[{"catIndex":0,"destinationPosition":{"xCoord":50}}]})", NO_FIT},
        {R"({"moveData":[{"catIndex":0,"destinationPosition":{"xCoord":2147483647,"zCoord":2147483647}}]})", NO_FIT},
        {R"({"moveData":[{"catIndex":0,"destinationPosition":{"zCoord":2147483647}}]})", NO_FIT},
        {R"({"moveData":[{"catIndex":99}]})", NO_FIT},
        {R"({"moveData":[{"catIndex":-1,"destinationPosition":{"isInBar":true}}]})", NO_FIT},
        {R"({"moveData":[{"catIndex":0)", UNREADABLE},
        {"no moves", UNREADABLE},
        {"[]", UNREADABLE},
    };
    for (const auto& [moves, error] : cases)
    {
        SCOPED_TRACE(moves);
        ConsoleWatch::ExpectError(error);
        KVNDictionaryStorage store;
        store.SetString("GameModel_Moves_Array", moves);
        const NimbrelGameModel loaded = Load(store, board);
        // Nothing of a refused save may linger, neither in the count nor in the history nor as
        // something to clear.
        EXPECT_EQ(loaded.GetMoveCount(), 0);
        EXPECT_TRUE(loaded.moveHistory().empty());
        EXPECT_FALSE(loaded.CanPerformClearAll());
    }
}
