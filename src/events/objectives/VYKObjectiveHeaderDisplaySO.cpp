/*
 * Turns a goal into what the header shows: a description, a picture, and a line of progress that
 * is either a count or the time left. The display objects keep no state; they read the goal at
 * each call and write into the label or part they are given. Two helpers make the progress text,
 * so the kinds with a picture and those without one agree in format.
 */
#include "events/objectives/VYKObjectiveHeaderDisplaySO.h"

#include "content/texts/KVNLocalization.h"
#include "core/values/KVNTextFormat.h"
#include "events/objectives/VYKObjectiveGoal.h"
#include "events/objectives/VYKObjectiveHeaderParts.h"

REGISTER_DATA(VYKObjectiveHeaderDisplayBaseSO);
REGISTER_DATA(VYKObjectiveHeaderDisplayImageSO);
REGISTER_DATA(VYKObjectiveHeaderDisplayStatSO);
REGISTER_DATA(VYKObjectiveHeaderDisplayTimeSO);
REGISTER_DATA(VYKObjectiveHeaderDisplayImageStatSO);
REGISTER_DATA(VYKObjectiveHeaderDisplayImageTimeSO);

namespace
{
// A goal without a positive maximum shows its bare count, such as "12", instead of "12/0". With
// `fullOnceAchieved` the goal is asked without `alwaysReturnCurValue`, so it need not answer with
// the running count.
std::string CountText(const VYKObjectiveGoal& goal, bool fullOnceAchieved)
{
    const int maximum = goal.GetProgressMaxValue();
    if (maximum <= 0)
        return std::to_string(goal.GetProgressCurValue(/*alwaysReturnCurValue*/ true));
    return FormatText("{0}/{1}", goal.GetProgressCurValue(/*alwaysReturnCurValue*/ !fullOnceAchieved), maximum);
}

std::string TimeLeftText(const VYKObjectiveGoal& goal)
{
    // Takes both values as seconds. With a maximum of 90 and 30 gone, 60 are left; with 100 gone
    // the result is held at 0, so no negative time is shown.
    const int seconds = goal.GetProgressMaxValue() - goal.GetProgressCurValue(/*alwaysReturnCurValue*/ true);
    return KVNLocalization::ToTimeString(std::max(0, seconds));
}
}  // namespace

void VYKObjectiveHeaderDisplayBaseSO::SetText(
    VYKObjectiveHeaderDescription& headerDescription, const VYKObjectiveGoal& goal) const
{
    headerDescription.SetText(GetGoalDisplayDescription(goal));
}

Phrase VYKObjectiveHeaderDisplayBaseSO::GetGoalDisplayDescription(const VYKObjectiveGoal& goal)
{
    return goal.GetGoalDisplayDescription();
}

void VYKObjectiveHeaderDisplayImageSO::SetImage(
    VYKObjectiveHeaderImage& headerImage, const VYKObjectiveGoal& goal) const
{
    headerImage.SetImage(goal.GetImage());
}

void VYKObjectiveHeaderDisplayStatSO::UpdateObjectiveProgressDisplay(
    Label& progressLabel, const VYKObjectiveGoal& goal) const
{
    progressLabel.SetText(CountText(goal, /*fullOnceAchieved*/ false));
}

void VYKObjectiveHeaderDisplayTimeSO::UpdateObjectiveProgressDisplay(
    Label& progressLabel, const VYKObjectiveGoal& goal) const
{
    progressLabel.SetText(TimeLeftText(goal));
}

// Passes true where the kind without a picture passes false; otherwise the two texts are made
// alike.
void VYKObjectiveHeaderDisplayImageStatSO::UpdateObjectiveProgressDisplay(
    Label& progressLabel, const VYKObjectiveGoal& goal) const
{
    progressLabel.SetText(CountText(goal, /*fullOnceAchieved*/ true));
}

void VYKObjectiveHeaderDisplayImageTimeSO::UpdateObjectiveProgressDisplay(
    Label& progressLabel, const VYKObjectiveGoal& goal) const
{
    progressLabel.SetText(TimeLeftText(goal));
}
