#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "puzzle/NimbrelGameModel.h"

/// What the player did: put a cat somewhere, sent it back to the bar, or cleared the board.
struct NimbrelMove
{
    static std::shared_ptr<NimbrelMove> OfCat(
        int catIndex, NimbrelGameModel::CatPosition destination, bool countsAsMove);
    static std::shared_ptr<NimbrelMove> ClearingTheBoard(bool countsAsMove);
    static void DeclareFields(FieldList& fields);

    int catIndex = 0;
    NimbrelGameModel::CatPosition destinationPosition;
    bool isBoardClear = false;
    /// False for what the game notes by itself, such as new depths.
    bool countsAsMove = false;

    /// The move brought its cat to a place of the solution. Known once the move is made, and never saved.
    bool didMoveLockCat = false;
    /// Made when it is first saved, after which a move doesn't change. Each drop saves all moves of the game.
    std::string textInSave;
};

/// The moves of a game as a text for the save: `{"moveData":[...]}`.
struct MovesList
{
    static std::string Serialize(const std::vector<NimbrelGameModel::MovePtr>& moves);
    /// A text that is damaged is logged and means no moves, as an empty one does.
    static std::vector<NimbrelGameModel::MovePtr> Deserialize(std::string_view json);
    static void DeclareFields(FieldList& fields);

    std::vector<NimbrelMove> moveData;
};
