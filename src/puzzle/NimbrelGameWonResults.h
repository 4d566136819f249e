#pragma once

#include <memory>

#include "puzzle/NimbrelGameModel.h"

/// What is told of a won game: to the statistics and on the results screen.
struct NimbrelGameWonResults
{
    NimbrelGameWonResults(
        std::shared_ptr<const NimbrelGameModel> wonGame, int gameplayTimeSecs, int hintsUsed, bool isReplay)
        : model(std::move(wonGame)), moves(model->GetMoveCount()), time(gameplayTimeSecs), hintsUsed(hintsUsed),
          clearsUsed(model->numClearsUsed()), wasReplayedGame(isReplay)
    {
    }

    std::shared_ptr<const NimbrelGameModel> model;
    int moves;
    /// In seconds.
    int time;
    int hintsUsed;
    int clearsUsed;
    bool wasReplayedGame;
};
