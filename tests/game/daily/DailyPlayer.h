#pragma once

#include <gmock/gmock.h>

#include "core/save/KVNIStorageWriter.h"
#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "robots/TestServer.h"

/// A player of daily challenges, who starts the whole game as often as it takes. The first start is on 14 March 2026.
struct DailyPlayer : testing::Test
{
    static constexpr const char* BOARDS = "/daily/board";

    /// The run before, if there is one, is killed. The game is not opened yet.
    void SwitchOn(std::chrono::seconds afterFirstStart = {})
    {
        board.reset();
        robot.reset();
        robot.emplace("small-phone");
        robot->engine.clock().Sleep(static_cast<double>(afterFirstStart.count()));
        board.emplace(*robot);
    }
    /// In the middle of an ordinary board.
    void Install(const BoardPlayer::SaveChange& change = {})
    {
        SwitchOn();
        board->OpenGameOn("first-crown", change);
        robot->Wait(0.2f);
    }
    void Restart(std::chrono::seconds afterFirstStart = {}, Network network = Network::Local)
    {
        SwitchOn(afterFirstStart);
        robot->engine.application().simulatedNetwork = network;
        board->OpenGame();
        robot->Wait(0.2f);
    }

    /// In long frames, until the board has come in or the box says that it can't. True for the board.
    bool Play(KVNDateTime day)
    {
        KVNUIManager::instance()->DismissAllViewsImmediately();
        const auto before = logic().activeGameModel();
        daily().PlayDailyChallengeGame(day);
        const auto isDealt = [&] { return logic().activeGameModel() != before && board->CanPlay(); };
        HurryUntil([&] { return isDealt() || robot->Sees("messageBox"); });
        return isDealt();
    }
    /// Without a finger. A win is booked when this returns, and nothing of it is shown yet.
    void PlaceCats(int count = 100)
    {
        const auto game = logic().activeGameModel();
        for (int index = 0; const Board::BoardSolutionCatPosition& cat : game->board()->cats)
        {
            if (!cat.isRedHerring && game->catPositions()[index].isInBar && count-- > 0)
                logic().AttemptMoveCatToBoard(index, cat.xCoord, cat.yCoord);
            ++index;
        }
    }
    void HurryUntil(const std::function<bool()>& isThere)
    {
        board->WaitUntil(
            [&] { return isThere() || (robot->engine.clock().Sleep(0.15), false); }, "the daily challenge");
    }

    static KVNDateTime March(int day) { return KVNDateTime(2026, 3, day); }
    static NimbrelDailyChallengeManager& daily() { return *NimbrelDailyChallengeManager::gameInstance(); }
    static NimbrelGameLogic& logic() { return *NimbrelGameLogic::instance(); }
    static std::string DaysOfMarch() { return DailyHistory::Draw(daily().archives(), 2026, 3); }

    std::optional<RobotPlayer> robot;
    std::optional<BoardPlayer> board;
};
