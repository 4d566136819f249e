/*
 * Connects the framework's goals with SeasonsGame. A deal, a change of moves and an end each lead
 * to EvaluateGoals; the end also processes completed goals and may queue a step that opens the
 * goals screen. The other way round, questions about the game are answered from SeasonsGame, and a
 * request for a deal becomes a call of DealGame. Screens and the button's badge go through the
 * standard UI manager.
 */
#include "seasons/SeasonsGoalsManager.h"

#include "core/flow/KVNSequenceQueue.h"
#include "events/goals/VYKGoalTrigger.h"
#include "events/goals/screens/VYKGoalCompletedSequence.h"
#include "events/goals/screens/VYKGoalsController.h"
#include "events/goals/screens/VYKGoalsTutorialController.h"
#include "presentation/controls/KVNButton.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsUIManager.h"
#include "standard/toolbar/VYKToolbarController.h"

REGISTER_COMPONENT(SeasonsGoalsManager);

namespace
{
SeasonsGame& Game()
{
    return *SeasonsGame::instance();
}
}  // namespace

void SeasonsGoalsManager::DeclareFields(FieldList& fields)
{
    VYKGoalsManager::DeclareFields(fields);
    fields.Need("goalsScreen", &SeasonsGoalsManager::goalsScreen);
    fields.Need("tutorialScreen", &SeasonsGoalsManager::tutorialScreen);
}

void SeasonsGoalsManager::DoFirstUpdate()
{
    Game().onGameDealt.Subscribe(this, &SeasonsGoalsManager::OnGameDealt);
    Game().onMovesChanged.Subscribe(this, &SeasonsGoalsManager::OnMovesChanged);
    Game().onGameEnded.Subscribe(this, &SeasonsGoalsManager::OnGameEnded);
    // The toast of new goals flies to the button behind which they are.
    uiCheckmarkCallback = []() -> Ref<UIRect>
    {
        const auto& button =
            StandardUI().GetToolbar()->currentlyDisplayedElement()->GetToolbarButton(SeasonsUIManager::GOALS_SLOT);
        // Without a button in that slot there is no target, and the caller gets null.
        return button ? &button->rect() : nullptr;
    };
    onToastTapped.AddListener([this] { ShowGoals(); });
    // Comes last, so that the subscriptions and toast callbacks are in place should the base class
    // already need them.
    VYKGoalsManager::DoFirstUpdate();
}

// ---- What happens in the game

void SeasonsGoalsManager::OnGameDealt()
{
    // What was counted on a board that has been given up is no part of this one.
    for (int slot = 0; slot < numGoalSlots; ++slot)
        if (const GoalPtr goal = GetActiveGoalAtIndex(slot))
            goal->ProcessGameDealt();
    const VYKGoalTriggerGameDealt dealt;
    // Waits until the goals in all slots have been told of the deal, so none is judged by what the
    // previous board left behind. Empty slots were skipped.
    EvaluateGoals(&dealt);
}

void SeasonsGoalsManager::OnGameEnded(bool isWon, KVNSequenceQueue& endGameFlow)
{
    const VYKGoalTriggerGameWon won;
    const VYKGoalTriggerGameLost lost;
    // The cast gives both branches the base pointer type, as the two trigger types do not convert
    // to each other. The triggers are locals and end with this method.
    EvaluateGoals(isWon ? static_cast<const VYKGoalTrigger*>(&won) : &lost);
    // Follows the evaluation, which is what can bring a goal to completion.
    ProcessCompletedGoals();
    RefreshNotifications();  // who has played today needs none before tomorrow
    // The step is only added here; SeasonsGame starts the queue after its listeners have returned.
    // Without an awarded goal nothing is added.
    if (IsAnyCurrentGoalAwarded())
        endGameFlow.Enqueue(std::make_shared<VYKGoalCompletedSequence>([this] { return ShowGoals(); }, nullptr));
}

// ---- What the game is asked

bool SeasonsGoalsManager::IsGameInProgress()
{
    return Game().isGameInProgress();
}

int SeasonsGoalsManager::GetNumberOfGamesWon() const
{
    return Game().numGamesWon();
}

bool SeasonsGoalsManager::IsCurrentGameValidForDealDescription(const VYKDealDescription* description)
{
    // Without a description every deal will do.
    return !description || Game().currentDeal() == SeasonsGame::Deal::Goal;
}

// Only the presence of a description counts, not its content, since the toy has a single special
// deal. The check above uses the same rule, so a game dealt here passes it.
void SeasonsGoalsManager::DealGameForDealDescription(const VYKDealDescription* description)
{
    Game().DealGame(description ? SeasonsGame::Deal::Goal : SeasonsGame::Deal::Plain);
}

void SeasonsGoalsManager::SetGoalsButtonBadged(bool isBadged)
{
    VYKToolbarController& toolbar = *StandardUI().GetToolbar();
    // Removed in either case, so a second call with true replaces the badge instead of adding
    // another.
    toolbar.RemoveButtonBadge(SeasonsUIManager::GOALS_SLOT);
    if (isBadged)
        toolbar.AttachButtonBadge(
            SeasonsUIManager::GOALS_SLOT, *StandardUI().lazyLoadingDefinitions().badgePath.Load());
}

// ---- The screens

Ref<VYKGoalsController> SeasonsGoalsManager::ShowGoals()
{
    // The toast and the end of a game both lead here; a screen that is already showing is
    // returned, so no second one is put on top.
    if (VYKGoalsController* open = StandardUI().GetShowingUI<VYKGoalsController>())
        return open;
    VYKGoalsController& screen = StandardUI().InstantiateMultiLayoutUI<VYKGoalsController>(goalsScreen);
    screen.onTutorialRequested.AddListener(
        [this](std::function<void()> onClosed) { ShowTutorial(std::move(onClosed)); });
    StandardUI().ShowView(screen);
    return screen;
}

void SeasonsGoalsManager::ShowTutorial(std::function<void()> onClosed)
{
    auto& tutorial = StandardUI().InstantiateMultiLayoutUI<VYKGoalsTutorialController>(tutorialScreen);
    tutorial.SetOnCloseButtonPressed(
        [&tutorial, onClosed = std::move(onClosed)]
        {
            // The caller goes on only if the tutorial was really dismissed. The callback may be
            // empty, and calling an empty std::function throws.
            if (StandardUI().DismissView(tutorial) && onClosed)
                onClosed();
        });
    StandardUI().ShowView(tutorial);
}
