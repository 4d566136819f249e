#pragma once

#include "core/flow/KVNSequenceQueue.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "services/links/KVNILinkHandler.h"

/// Plays the events' deals in the toy's game.
class SeasonsWeeklyEventsManager : public VYKWeeklyEventsManager
{
public:
    bool IsFeatureEnabled() const override { return true; }

    bool CurrentDealIsWeeklyEventsDeal() const override;
    bool IsWeeklyEventsDealInProgress() const override { return CurrentDealIsWeeklyEventsDeal(); }
    bool IsGameInProgress() const override;
    bool IsDoingWinningSequence() const override;
    bool IsGameBeingReplayed() const override { return WillNextDealEase(); }
    bool IsOutOfMoves() const override { return false; }

    void DealWeeklyEventGame() override;
    void ReplayWeeklyEventDeal() override { DealWeeklyEventGame(); }
    void ReplayWeeklyEventDealWithoutObjective() override { DealWeeklyEventGame(); }
    void AttemptToUndoGame() override;
    void ClearCurrDeal() override;
    void LoseGame() override;
    void AttemptToEvaluateTimerObjective(VYKGoalStatBase& goalStat) override;
    void OnEndGameFlowFinished() override;

    std::string GetBlockerMessageBoxImagePath() const override { return "blocked_level"; }

    void DoFirstUpdate() override;

protected:
    /// A third of the event, two thirds, and all of it.
    std::vector<int> GetBadgeLevelsForNextEvent() const override;
    /// The level before each badge, unless that earns one itself.
    std::vector<int> GetDecorationLevelsForNextEvent() const override;

private:
    enum class Result
    {
        None,
        Achieved,
        Failed
    };

    void OnGameDealt();
    void OnMovesChanged() { EvaluateDealObjective(nullptr); }
    void OnGameEnded(bool isWon, KVNSequenceQueue& endGameFlow);

    Result result = Result::None;
};

/// Adds what only a game knows to the events' screens, and leads links to the map.
class SeasonsWeeklyEventsUIManager : public VYKWeeklyEventsUIManager, public KVNILinkHandler
{
public:
    bool AttemptHandleLink(const std::string& link, const std::string& linkParams, HandlingContext context) override;

protected:
    void OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed() override;
    VYKMessageBoxController* CreateWeeklyEventSoftFailPopup(const std::string& popupName) override;
};
