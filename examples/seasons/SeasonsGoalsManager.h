#pragma once

#include "engine/data/Template.h"
#include "events/goals/VYKGoalsManager.h"

class KVNSequenceQueue;
class VYKGoalsController;

/// The toy's daily goals: answers what the framework's manager asks, tells it what happens in the game, and opens the
/// screens.
class SeasonsGoalsManager : public VYKGoalsManager
{
public:
    static void DeclareFields(FieldList& fields);

    static SeasonsGoalsManager& Current() { return dynamic_cast<SeasonsGoalsManager&>(*instance()); }

    /// The same one while it is open.
    Ref<VYKGoalsController> ShowGoals();

    bool IsGameInProgress() override;
    void SetGoalsButtonBadged(bool isBadged) override;

    void DoFirstUpdate() override;

protected:
    std::vector<int> GetNotificationRequestCodes() const override { return {101, 102, 103, 104, 105}; }
    bool IsCurrentGameValidForDealDescription(const VYKDealDescription* description) override;
    void DealGameForDealDescription(const VYKDealDescription* description) override;
    int GetNumberOfGamesWon() const override;
    /// It brings the badge, unless a screen has cut short its flight to the button.
    void OnNewGoalsToastDismissed() override { UpdateGoalsButtonBadgeIfNeeded(); }

private:
    void OnGameDealt();
    void OnMovesChanged() { EvaluateGoals(nullptr); }
    void OnGameEnded(bool isWon, KVNSequenceQueue& endGameFlow);
    void ShowTutorial(std::function<void()> onClosed);

    TemplatePath goalsScreen, tutorialScreen;
};
