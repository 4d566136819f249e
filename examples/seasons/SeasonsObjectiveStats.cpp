/*
 * Feeds the running game's moves or played time to the base class as the value to compare, and
 * reports success only for a won-game trigger; evaluations with another trigger just refresh that
 * value.
 */
#include "seasons/SeasonsObjectiveStats.h"

#include "events/goals/VYKGoalTrigger.h"
#include "seasons/SeasonsGame.h"

REGISTER_DATA(SeasonsMovesStat);
REGISTER_DATA(SeasonsMinutesStat);

void SeasonsMovesStat::DeclareFields(FieldList& fields)
{
    VYKGoalStatInt::DeclareFields(fields);
    fields.Add("picture", &SeasonsMovesStat::picture);
}

bool SeasonsMovesStat::Evaluate(const VYKGoalTrigger* trigger)
{
    SetPendingValue(SeasonsGame::instance()->numMoves());
    return VYKGoalTrigger::Is<VYKGoalTriggerGameWon>(trigger) && IsAchieved();
}

void SeasonsMinutesStat::DeclareFields(FieldList& fields)
{
    VYKGoalStatInt::DeclareFields(fields);
    fields.Add("picture", &SeasonsMinutesStat::picture);
}

bool SeasonsMinutesStat::Evaluate(const VYKGoalTrigger* trigger)
{
    // The fraction is dropped, so 59.9 seconds count as 59.
    SetPendingValue(static_cast<int>(SeasonsGame::instance()->secondsPlayed()));
    return VYKGoalTrigger::Is<VYKGoalTriggerGameWon>(trigger) && IsAchieved();
}
