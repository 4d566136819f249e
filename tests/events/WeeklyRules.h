#pragma once

#include <gmock/gmock.h>

#include "OwnAssets.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "events/goals/VYKGoalStatInt.h"
#include "events/goals/VYKGoalTrigger.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

/// Counts the moves of `BoardlessWeeklyManager`; one too many and the deal is lost.
struct MovesStat : VYKGoalStatInt
{
    static inline int moves = 0;

    bool Evaluate(const VYKGoalTrigger* trigger) override
    {
        SetPendingValue(moves);
        return VYKGoalTrigger::Is<VYKGoalTriggerGameWon>(trigger) && IsAchieved();
    }
    bool IsFailed() const override { return moves > progressMaxVal(); }
};

/// A game that has no boards: it notes what it is asked to do.
struct BoardlessWeeklyManager : VYKWeeklyEventsManager
{
    static void DeclareFields(FieldList& fields) { VYKWeeklyEventsManager::DeclareFields(fields); }

    bool IsFeatureEnabled() const override { return isEnabled; }
    bool CurrentDealIsWeeklyEventsDeal() const override { return isEventDeal; }
    bool IsWeeklyEventsDealInProgress() const override { return isEventDeal; }
    bool IsGameInProgress() const override { return isEventDeal; }
    bool IsDoingWinningSequence() const override { return isWinning; }
    bool IsOutOfMoves() const override { return false; }
    void AttemptToEvaluateTimerObjective(VYKGoalStatBase&) override {}
    void ClearCurrDeal() override { isEventDeal = false; }
    void DealWeeklyEventGame() override { Note("deal " + std::to_string(GetCurrentDealNumber())); }
    void ReplayWeeklyEventDeal() override { Note("replay " + std::to_string(GetCurrentDealNumber())); }
    void ReplayWeeklyEventDealWithoutObjective() override { Note("replay without objective"); }
    void LoseGame() override { Note("lost"); }

    void Note(const std::string& what)
    {
        log.push_back(what);
        isEventDeal = what != "lost";
    }

    bool isEnabled = true, isEventDeal = false, isWinning = false;
    std::vector<std::string> log;
};

/// The rules alone, in a week that begins on Sunday, 8 March 2026. The year has 1590 deals, numbered from 0; the
/// tutorial has 1000 to 1009 and the easy ones are 0 and 2000.
struct WeeklyRules : testing::Test, ChangedAssets
{
    explicit WeeklyRules(std::string settings = "") : settings(std::move(settings)) { WriteData(); }

    static std::string Deals(int from, int count)
    {
        std::string items;
        for (int deal = from; deal < from + count; ++deal)
            items += "<item dealNumber='" + std::to_string(deal) + "' goalId='3' statValue='40'/>";
        return items;
    }
    void WriteData() const;

    /// Starts the game on that day, with what was saved before.
    BoardlessWeeklyManager& Start(KVNDateTime now, KVNIStorageReader* save = nullptr);
    BoardlessWeeklyManager& Start() { return Start(KVNDateTime(2026, 3, 10, std::chrono::hours(9))); }
    KVNDictionaryStorage Save() const
    {
        KVNDictionaryStorage save;
        events->SaveMyData(save);
        return save;
    }
    /// The save of a player whose tutorial was long ago; fresh with each call.
    KVNDictionaryStorage& Experienced()
    {
        experienced = {};
        experienced.SetLong("TutorialEndDate", KVNDateTime(2022, 1, 2).ticks().count());
        return experienced;
    }
    /// The manager's frames go on.
    void Wait(KVNTicks time);
    void Win()
    {
        events->AssignNextDealObjective();
        events->DealWeeklyEventGame();
        events->OnWeeklyEventGameDealt();
        events->OnDealComplete();
        events->isEventDeal = false;
    }
    void WinAll()
    {
        while (!events->eventCompleted())
            Win();
    }

    KVNDictionaryStorage experienced;
    std::string settings, easyDeals = Deals(0, 1) + Deals(2000, 1);
    std::unique_ptr<Engine> engine;
    Ref<BoardlessWeeklyManager> events;
};
