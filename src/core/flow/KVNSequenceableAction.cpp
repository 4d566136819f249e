/*
 * Makes a step of two callables, whose ways of ending meet in one shared State. Completing,
 * cancelling and skipping all run the cleanup; the action's callback holds the State itself, so it
 * can be called after the step is gone.
 */
#include "core/flow/KVNSequenceableAction.h"

#include <utility>

KVNSequenceableAction::KVNSequenceableAction(Action action, Cleanup cleanup, bool canBeSkipped, bool canBeAutoSkipped)
    : action(std::move(action)), _canBeSkipped(canBeSkipped), _canBeAutoSkipped(canBeAutoSkipped)
{
    state->cleanup = std::move(cleanup);
}

void KVNSequenceableAction::StartSequence(std::function<void()> onComplete)
{
    state->onComplete = std::move(onComplete);
    action([state = state] { state->Complete(); });
}

void KVNSequenceableAction::CancelSequence(bool performCallback, bool)
{
    state->isInterrupted = true;
    if (performCallback)
        state->Complete();
    else
        state->CleanUp();
}

void KVNSequenceableAction::SkipSequence()
{
    state->isInterrupted = true;
    state->CleanUp();
}

void KVNSequenceableAction::State::CleanUp()
{
    // Emptied before the call, so that a second ending, even from inside the cleanup, finds
    // nothing to run.
    if (const Cleanup once = std::exchange(cleanup, nullptr))
        once(isInterrupted);
}

void KVNSequenceableAction::State::Complete()
{
    CleanUp();
    if (const auto once = std::exchange(onComplete, nullptr))
        once();
}
