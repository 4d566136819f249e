/*
 * Runs queued steps one at a time: StartNext takes the front step into `_currSequence` and starts
 * it, and the step's report leads through OnStepDone back to StartNext, until the queue is empty
 * and Finish tells the owner. `_currSequence` decides whose report counts, so whoever clears or
 * replaces it makes later reports of the old step worthless. A step that throws in its start or
 * update is treated as done.
 */
#include "core/flow/KVNSequenceQueue.h"

#include <utility>

#include "engine/basics/Guard.h"

namespace
{
void Cancel(const std::shared_ptr<KVNISequence>& step)
{
    Guarded("A step's cancelling", [&] { step->CancelSequence(/*performCallback*/ false, /*immediate*/ true); });
}
}  // namespace

// Steps and handlers may do anything to the queue while they are called: look at it again afterwards.

void KVNSequenceQueue::Enqueue(Step step)
{
    if (step)
        sequences.push_back(std::move(step));
}

void KVNSequenceQueue::Enqueue(const std::vector<Step>& steps)
{
    for (const Step& step : steps)
        Enqueue(step);
}

void KVNSequenceQueue::InsertAtFront(Step step)
{
    if (step)
        sequences.push_front(std::move(step));
}

void KVNSequenceQueue::BeginSequences(std::function<void()> allDone, StepHandler onStart, StepHandler onEnd)
{
    onAllDone = std::move(allDone);
    onSequenceStart = std::move(onStart);
    onSequenceEnd = std::move(onEnd);
    StartNext();
}

void KVNSequenceQueue::StartNext()
{
    if (sequences.empty())
    {
        Finish(/*performComplete*/ true);
        return;
    }
    // The local copy keeps the step alive and gives the check below something to compare with,
    // even if the start handler cancels the queue.
    const Step step = _currSequence = std::move(sequences.front());
    sequences.pop_front();
    if (const StepHandler onStart = onSequenceStart)
        Guarded("A step's start handler", [&] { onStart(step); });
    // The start handler may have skipped or cancelled this step, which then must not start.
    if (_currSequence != step)
        return;
    const auto onDone = WhileAlive(this, [this, step = std::weak_ptr(step)] { OnStepDone(step); });
    if (!Guarded("A step's start", [&] { step->StartSequence(onDone); }))
        onDone();
}

void KVNSequenceQueue::OnStepDone(const std::weak_ptr<KVNISequence>& doneStep)
{
    // Late and double reports come from steps that are no longer current.
    const Step step = doneStep.lock();
    if (!step || step != _currSequence)
        return;
    if (const StepHandler onEnd = onSequenceEnd)
        Guarded("A step's end handler", [&] { onEnd(step); });
    // If the end handler skipped or cancelled, the queue has already moved on, and starting
    // another here would drop a step.
    if (_currSequence == step)
        StartNext();
}

void KVNSequenceQueue::SkipSequence()
{
    if (!_currSequence || !_currSequence->canBeSkipped())
        return;

    // Cleared before the call, so that a report made during the cancelling matches nothing and
    // starts nothing.
    Cancel(std::exchange(_currSequence, nullptr));
    while (!_currSequence && !sequences.empty() && sequences.front()->canBeAutoSkipped())
    {
        const Step step = std::move(sequences.front());
        sequences.pop_front();
        Guarded("A step's skipping", [&] { step->SkipSequence(); });
    }
    if (!_currSequence)
        StartNext();
}

void KVNSequenceQueue::CancelAllSequences(bool performComplete)
{
    if (const Step step = std::exchange(_currSequence, nullptr))
        Cancel(step);
    Finish(performComplete);
}

void KVNSequenceQueue::Finish(bool performComplete)
{
    _currSequence = nullptr;
    sequences.clear();
    onSequenceStart = onSequenceEnd = nullptr;
    // Taken out before the call: the callback may fill and begin the queue again, and nothing here
    // wipes that afterwards.
    const auto allDone = std::exchange(onAllDone, nullptr);
    if (performComplete && allDone)
        allDone();
}

void KVNSequenceQueue::DoUpdate(KVNTimeVals timeVals)
{
    // Kept alive: the step may end in its own update.
    const Step step = _currSequence;
    if (step && !Guarded("A step's update", [&] { step->DoUpdate(timeVals); }))
        OnStepDone(step);
}
