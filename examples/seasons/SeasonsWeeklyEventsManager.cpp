/*
 * Runs the weekly events' deals in the toy's game and reports back how they end.
 * DealWeeklyEventGame assigns an objective and deals; from then on the game's four signals drive
 * the manager. Moves and timer checks refresh the objective, the end of the game settles the
 * result, and the popup for it waits until the end-game flow has finished. The UI class beside it
 * answers links and builds the popup for a missed objective.
 */
#include "seasons/SeasonsWeeklyEventsManager.h"

#include "content/LocKey.h"
#include "events/goals/VYKGoalTrigger.h"
#include "events/map/VYKSagaMapScreenController.h"
#include "events/objectives/VYKObjectiveHeader.h"
#include "events/objectives/VYKWeeklyEventDealObjectiveAchievedSequence.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsObjectiveStats.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(SeasonsWeeklyEventsManager);
REGISTER_COMPONENT(SeasonsWeeklyEventsUIManager);

namespace
{
// There is no null check, so the game must exist before the manager's methods ask about a deal or
// steer it.
SeasonsGame& Game()
{
    return *SeasonsGame::instance();
}
}  // namespace

void SeasonsWeeklyEventsManager::DoFirstUpdate()
{
    // Subscribed ahead of the base's first update, so that a signal raised during it is not
    // missed.
    Game().onGameDealt.Subscribe(this, &SeasonsWeeklyEventsManager::OnGameDealt);
    Game().onMovesChanged.Subscribe(this, &SeasonsWeeklyEventsManager::OnMovesChanged);
    Game().onGameEnded.Subscribe(this, &SeasonsWeeklyEventsManager::OnGameEnded);
    Game().onEndGameFlowFinished.Subscribe(this, &SeasonsWeeklyEventsManager::OnEndGameFlowFinished);
    VYKWeeklyEventsManager::DoFirstUpdate();
    // A deal that is already there will not be announced to OnGameDealt again, so the header is
    // set by hand.
    VYKObjectiveHeader::instance()->SetObjectiveContainerVisibility(CurrentDealIsWeeklyEventsDeal());
}

// What the events ask

bool SeasonsWeeklyEventsManager::CurrentDealIsWeeklyEventsDeal() const
{
    return Game().currentDeal() == SeasonsGame::Deal::WeeklyEvent;
}

bool SeasonsWeeklyEventsManager::IsGameInProgress() const
{
    return Game().isGameInProgress();
}

bool SeasonsWeeklyEventsManager::IsDoingWinningSequence() const
{
    return Game().isEndGameFlowPlaying();
}

std::vector<int> SeasonsWeeklyEventsManager::GetBadgeLevelsForNextEvent() const
{
    const int deals = dealsInCurrentEvent();
    // Adding 2 before dividing by 3 rounds up: 7 deals give badges at 3, 5 and 7, and 6 give 2, 4
    // and 6. With a single deal all three levels are 1.
    return {(deals + 2) / 3, (deals * 2 + 2) / 3, deals};
}

std::vector<int> SeasonsWeeklyEventsManager::GetDecorationLevelsForNextEvent() const
{
    const std::vector<int> badges = GetBadgeLevelsForNextEvent();
    std::vector<int> levels;
    // Badges at 3, 5 and 7 give decorations at 2, 4 and 6. Badges at 1, 2 and 3 give none, as
    // level 0 is left out and levels 1 and 2 earn badges themselves.
    for (const int badge : badges)
        if (badge > 1 && std::find(badges.begin(), badges.end(), badge - 1) == badges.end())
            levels.push_back(badge - 1);
    return levels;
}

// What they want done

void SeasonsWeeklyEventsManager::DealWeeklyEventGame()
{
    // Comes before the deal, so that the objective is in place when OnGameDealt has the header
    // introduce it.
    AssignNextDealObjective();
    Game().DealGame(SeasonsGame::Deal::WeeklyEvent);
}

void SeasonsWeeklyEventsManager::AttemptToUndoGame()
{
    Game().Undo();
}

void SeasonsWeeklyEventsManager::ClearCurrDeal()
{
    Game().DealGame(SeasonsGame::Deal::None);
    VYKObjectiveHeader::instance()->SetObjectiveContainerVisibility(false);
}

void SeasonsWeeklyEventsManager::LoseGame()
{
    Game().Lose();
}

void SeasonsWeeklyEventsManager::AttemptToEvaluateTimerObjective(VYKGoalStatBase& goalStat)
{
    // Time runs on without a move, so this stat needs checks of its own; the moves stat is covered
    // by OnMovesChanged.
    if (dynamic_cast<const SeasonsMinutesStat*>(&goalStat))
        EvaluateDealObjective(nullptr);
}

// What they are told

void SeasonsWeeklyEventsManager::OnGameDealt()
{
    // A result still waiting for its popup belongs to the deal before, and must not show up during
    // this one.
    result = Result::None;
    const bool isEventDeal = CurrentDealIsWeeklyEventsDeal();
    VYKObjectiveHeader::instance()->SetObjectiveContainerVisibility(isEventDeal);
    if (!isEventDeal)
        return;
    OnWeeklyEventGameDealt();
    VYKObjectiveHeader::instance()->PlayObjectiveIntroAnimation();
}

void SeasonsWeeklyEventsManager::OnGameEnded(bool isWon, KVNSequenceQueue& endGameFlow)
{
    if (!CurrentDealIsWeeklyEventsDeal())
        return;
    // A loss needs no evaluation, since both of the toy's stats ask for a won-game trigger.
    if (isWon)
    {
        const VYKGoalTriggerGameWon won;
        EvaluateDealObjective(&won);
    }
    // The objective decides, not isWon: a game won in too many moves still fails the event.
    result = HasCompletedDealObjective() ? Result::Achieved : Result::Failed;
    if (result == Result::Failed)
        return VYKObjectiveHeader::instance()->SetObjectiveContainerVisibility(false);
    // Joins the game's own end flow, so the popup in OnEndGameFlowFinished comes after it.
    // OnDealComplete doesn't wait for it to play.
    endGameFlow.Enqueue(std::make_shared<VYKWeeklyEventDealObjectiveAchievedSequence>());
    OnDealComplete();
}

void SeasonsWeeklyEventsManager::OnEndGameFlowFinished()
{
    // Taken and cleared in one step, so a result is shown once. After a plain deal this finds None
    // and shows nothing.
    const Result shown = std::exchange(result, Result::None);
    if (shown == Result::Achieved)
        VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventsGameWonPopup();
    else if (shown == Result::Failed)
        VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventDealObjectiveFailedPopup();
}

// The screens

bool SeasonsWeeklyEventsUIManager::AttemptHandleLink(const std::string&, const std::string&, HandlingContext)
{
    // Neither the link nor its parameters are looked at: whatever they say, they lead to the
    // events popup.
    const KVNUIManager& ui = *KVNUIManager::instance();
    if (sagaMapController() && ui.IsViewDisplayed(*sagaMapController()))
        return true;  // the player is there already
    if (ui.IsViewDisplayed())
        return false;  // it is asked again when that view has gone
    ShowWeeklyEventsPopup();
    return true;
}

void SeasonsWeeklyEventsUIManager::OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed()
{
    VYKWeeklyEventsManager::instance()->PlayNextLevelOnSagaMap(/*playFromBlockerPrompt*/ true);
}

VYKMessageBoxController* SeasonsWeeklyEventsUIManager::CreateWeeklyEventSoftFailPopup(const std::string&)
{
    // The popup's name is ignored. Both buttons look the manager up when pressed, so the box keeps
    // no pointer to it.
    VYKMessageBoxController& box = VYKStandardUIManager::vykInstance()->CreateMessageBox();
    box.SetTitle(LocKey::VYK_DEAL_OBJECTIVE_FAIL_POPUP_HEADER)
        .SetMainText(VYKWeeklyEventsManager::instance()->GetDealObjectiveSoftFailPopupBodyText())
        .SetButton1(
            LocKey::VYK_UNDO, [] { VYKWeeklyEventsManager::instance()->AttemptToUndoGame(); },
            VYKMessageBoxController::ButtonColor::Green)
        .SetButton2(
            LocKey::VYK_RETRY, [] { VYKWeeklyEventsManager::instance()->ReplayOrEaseDealObjective(); },
            VYKMessageBoxController::ButtonColor::Blue);
    return &box;
}
