/*
 * Runs the goals screen as one step of a sequence and reports the end when the player is done, the
 * screen is dismissed or none could be opened.
 */
#include "events/goals/screens/VYKGoalCompletedSequence.h"

#include "events/goals/screens/VYKGoalsController.h"

void VYKGoalCompletedSequence::StartSequence(std::function<void()> onComplete)
{
    onSequenceComplete = std::move(onComplete);
    const Ref<VYKGoalsController> screen = onGoalsUiRequested();
    if (!screen)
        return Complete();

    if (onGoalsGameDealt)
        screen->onCloseToDealGoalGame.AddListener(onGoalsGameDealt);
    screen->SetDoneButtonCallback(WhileAlive(this, &VYKGoalCompletedSequence::Complete));
    // Whoever waits for this step must not wait for ever, whatever takes the screen away.
    screen->onDismissed.AddListener(WhileAlive(this, &VYKGoalCompletedSequence::Complete));
}

void VYKGoalCompletedSequence::Complete()
{
    // Done and the dismissal can both arrive; emptying the member lets only the first report.
    if (const auto complete = std::exchange(onSequenceComplete, nullptr))
        complete();
}
