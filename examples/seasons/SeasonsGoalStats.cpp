/*
 * Supplies goals with what they count in the toy's game. The framework's stat classes do the
 * counting, while these overrides hand them the current moves and undos, clear a streak on a loss,
 * or limit which wins count.
 */
#include "seasons/SeasonsGoalStats.h"

#include "events/goals/VYKGoalTrigger.h"
#include "seasons/SeasonsGame.h"

REGISTER_DATA(SeasonsGoalStatUndos);
REGISTER_DATA(SeasonsGoalStatMoves);
REGISTER_DATA(SeasonsGoalStatWinStreak);
REGISTER_DATA(SeasonsGoalStatLargeBoard);

int SeasonsGoalStatUndos::GetNumUndos() const
{
    return SeasonsGame::instance()->numUndos();
}

bool SeasonsGoalStatMoves::Evaluate(const VYKGoalTrigger* trigger)
{
    // Set before the base evaluates, so that it works with the present number of moves.
    SetPendingValue(SeasonsGame::instance()->numMoves());
    return VYKGoalStatInt::Evaluate(trigger);
}

bool SeasonsGoalStatWinStreak::Evaluate(const VYKGoalTrigger* trigger)
{
    // The streak is cleared before the base class sees the loss.
    if (VYKGoalTrigger::Is<VYKGoalTriggerGameLost>(trigger))
        ResetProgress();
    return VYKGoalStatWinCount::Evaluate(trigger);
}

std::shared_ptr<const VYKDealDescription> SeasonsGoalStatLargeBoard::GetRequiredDealDescription() const
{
    return std::make_shared<SeasonsLargeBoard>();
}

bool SeasonsGoalStatLargeBoard::AreAllConditionsMet(const VYKGoalTriggerGameWon&) const
{
    // Deal::Goal stands for the large board: the goals manager deals it only when a description is
    // given.
    return SeasonsGame::instance()->currentDeal() == SeasonsGame::Deal::Goal;
}
