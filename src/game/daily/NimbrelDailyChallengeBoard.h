#pragma once

#include <memory>

#include "game/daily/NimbrelDailyChallengeServerResponse.h"
#include "puzzle/Board.h"

/// The board that a record of the server describes, checked against the cats of this game.
struct NimbrelDailyChallengeBoard
{
    /// What the record lacks is logged.
    NimbrelDailyChallengeBoard(
        NimbrelDailyChallengeServerResponse response, const CatDefinitionCollection& definitions);

    static std::string ConvertServerIdToBoardId(int id);
    bool IsPlayable() const { return gameBoard && gameBoard->isValid; }

    NimbrelDailyChallengeServerResponse serverResponse;
    KVNDateTime challengeDate;
    bool isHardMode = false;
    /// Null when the record describes none.
    std::shared_ptr<const Board> gameBoard;
};
