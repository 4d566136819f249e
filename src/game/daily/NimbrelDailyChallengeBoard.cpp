/*
 * Turns a server record into a board whose validity is known. The constructor keeps the record
 * first and leaves `gameBoard` null when a part is missing or the shape has no area.
 */
#include "game/daily/NimbrelDailyChallengeBoard.h"

#include "core/flow/KVNLogger.h"

namespace
{
void LogLack(std::string_view lack)
{
    KVNLogger::LogErrorFormat("Error initializing Daily Challenge Board: {0}", lack);
}
}  // namespace

NimbrelDailyChallengeBoard::NimbrelDailyChallengeBoard(
    NimbrelDailyChallengeServerResponse response, const CatDefinitionCollection& definitions)
    : serverResponse(std::move(response))
{
    const NimbrelDailyChallengeServerResponse& record = serverResponse;
    if (!record.date || !record.boardShape || !record.cats)
    {
        LogLack("server response is missing a component");
        return;
    }
    if (record.boardShape->width() <= 0 || record.boardShape->height() <= 0)
    {
        LogLack("server response's board is empty");
        return;
    }
    // No return here: the board is still built, and `ValidateBoard` decides whether it can be
    // played.
    if (record.cats->empty())
        LogLack("server response's cats list is empty");

    challengeDate = record.ParseDate();
    isHardMode = record.isHardMode;
    const auto board = std::make_shared<Board>();
    board->difficulty = isHardMode ? Board::Difficulty::Hard : Board::Difficulty::Easy;
    board->boardID = ConvertServerIdToBoardId(record.id);
    board->shape = *record.boardShape;
    for (const auto& [x, y, type, isRedHerring] : *record.cats)
        board->cats.push_back({x, y, type, isRedHerring});
    // Must come before the next line, after which the board is reached only as const.
    board->ValidateBoard(definitions);
    gameBoard = board;
}

// Id 42 becomes "DC:42".
std::string NimbrelDailyChallengeBoard::ConvertServerIdToBoardId(int id)
{
    return FormatText("DC:{0}", id);
}
