/*
 * Builds the records of what the player did and turns a game's list of them into save text and
 * back. Both directions go through the same field declarations, so a key renamed there no longer
 * matches the saves already written. Deserialize gives each move an object of its own.
 */
#include "puzzle/NimbrelMove.h"

#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "engine/data/Json.h"

std::shared_ptr<NimbrelMove> NimbrelMove::OfCat(
    int catIndex, NimbrelGameModel::CatPosition destination, bool countsAsMove)
{
    return std::make_shared<NimbrelMove>(
        NimbrelMove{.catIndex = catIndex, .destinationPosition = destination, .countsAsMove = countsAsMove});
}

std::shared_ptr<NimbrelMove> NimbrelMove::ClearingTheBoard(bool countsAsMove)
{
    return std::make_shared<NimbrelMove>(NimbrelMove{.isBoardClear = true, .countsAsMove = countsAsMove});
}

// didMoveLockCat and textInSave are left out, so a move that is read back has their defaults.
void NimbrelMove::DeclareFields(FieldList& fields)
{
    fields.Add("catIndex", &NimbrelMove::catIndex);
    fields.Add("destinationPosition", &NimbrelMove::destinationPosition);
    fields.Add("isBoardClear", &NimbrelMove::isBoardClear);
    fields.Add("countsAsMove", &NimbrelMove::countsAsMove);
}

void MovesList::DeclareFields(FieldList& fields)
{
    fields.Add("moveData", &MovesList::moveData);
}

std::string MovesList::Serialize(const std::vector<NimbrelGameModel::MovePtr>& moves)
{
    // An empty list is written first and cut at its closing bracket, so the moves can go in
    // between without knowing the key here.
    std::string text = ToJsonText(MovesList());
    const std::string end = text.substr(text.find(']'));
    text.resize(text.size() - end.size());
    for (const NimbrelGameModel::MovePtr& move : moves)
    {
        // A move altered after its first save would still be written in its old form.
        if (move->textInSave.empty())
            move->textInSave = ToJsonText(*move);
        text += (move == moves.front() ? "" : ",") + move->textInSave;
    }
    text += end;
    return text;
}

std::vector<NimbrelGameModel::MovePtr> MovesList::Deserialize(std::string_view json)
{
    MovesList list;
    if (!json.empty() && !ReadJsonText(list, json))
        KVNLogger::LogError("The saved moves can't be read. Restarting the game fresh");

    std::vector<NimbrelGameModel::MovePtr> moves;
    for (const NimbrelMove& move : list.moveData)
        moves.push_back(std::make_shared<NimbrelMove>(move));
    return moves;
}
