/*
 * Runs a set of tweeners, and the sounds that go with them, as one unit with a single end. Each
 * tracked tweener reports its completion to CheckCompletion, which drops the finished ones and
 * closes the run when none is left. A cancelled run closes through HandleSequenceCompleted too:
 * cleanup first, then onSequenceCompleted. `_isPlaying` makes sure that this comes once a run,
 * even when listeners call back in.
 */
#include "presentation/tweens/KVNTweenSequencer.h"

#include <algorithm>
#include <ranges>
#include <utility>

void KVNTweenSequencer::AddTweener(TweenerPtr tweener)
{
    if (!_isPlaying)
        Track(std::move(tweener));
}

void KVNTweenSequencer::Track(TweenerPtr tweener)
{
    if (!tweener)
        return;
    completions.push_back(tweener->onTweenCompleted.Subscribe([this] { CheckCompletion(); }));
    tweeners.push_back(std::move(tweener));
}

void KVNTweenSequencer::AddTweeners(const std::vector<TweenerPtr>& added)
{
    for (const TweenerPtr& tweener : added)
        AddTweener(tweener);
}

void KVNTweenSequencer::AddAudioRequest(SoundPtr request, bool isInterruptible)
{
    if (request)
        sequenceAudioRequests.push_back({std::move(request), isInterruptible});
}

void KVNTweenSequencer::AddAudioRequests(const std::vector<SoundPtr>& requests, bool isInterruptible)
{
    for (const SoundPtr& request : requests)
        AddAudioRequest(request, isInterruptible);
}

void KVNTweenSequencer::StartSequence()
{
    if (_isPlaying)
        return;
    // Goes over a copy, so that a list which grows during a start does no harm. `_isPlaying` is
    // still false, so a tweener that completes meanwhile is noticed only by the check below, which
    // also ends an empty group at once.
    for (const TweenerPtr& tweener : std::vector(tweeners))
        tweener->Start();
    _isPlaying = true;
    onSequenceStarted.Trigger();
    CheckCompletion();
}

void KVNTweenSequencer::CheckCompletion()
{
    if (!_isPlaying)
        return;
    std::erase_if(tweeners, [this](const TweenerPtr& tweener) { return HasFinished(*tweener); });
    if (tweeners.empty())
        HandleSequenceCompleted(/*isCancelled*/ false, /*isUndo*/ false);
}

void KVNTweenSequencer::CancelSequence(bool isUndoCancel, bool callTweenersOnComplete)
{
    if (!_isPlaying)
        return;
    StopTweeners(callTweenersOnComplete);
    HandleSequenceCompleted(/*isCancelled*/ true, isUndoCancel);
}

void KVNTweenSequencer::HandleSequenceCompleted(bool isCancelled, bool isUndo)
{
    if (!_isPlaying)
        return;
    _isPlaying = false;
    HandleCleanupSequence(isCancelled, isUndo);
    onSequenceCompleted.Trigger(isCancelled, isUndo);  // last of all: whoever is told may let go of us
}

void KVNTweenSequencer::HandleCleanupSequence(bool isCancelled, bool isUndo)
{
    StopTweeners(/*callOnComplete*/ false);
    StopSounds();
    onSequenceCleanup.Trigger(isCancelled, isUndo);
}

void KVNTweenSequencer::StopTweeners(bool callOnComplete)
{
    // The subscriptions go first, so that no removal reports back to CheckCompletion. The list is
    // emptied before the first call, so that a nested cancel finds nothing to remove twice.
    completions.clear();
    for (const TweenerPtr& tweener : std::exchange(tweeners, {}))
        tweener->Remove(/*tweenValueToEnd*/ false, callOnComplete);
}

void KVNTweenSequencer::StopSounds()
{
    // A sound that must not be interrupted is stopped only if it hasn't begun: with 0.5 seconds
    // left to wait it never sounds, with 0 it plays on, though the group forgets it.
    for (const auto& [request, isInterruptible] : std::exchange(sequenceAudioRequests, {}))
        if (isInterruptible || request->remainingDelay() > 0)
            request->StopAndComplete();
}

float KVNTweenSequencer::CalculateTotalDuration() const
{
    float total = 0;
    for (const TweenerPtr& tweener : tweeners)
    {
        // The longest counts, not the sum: delay 0.5 and duration 1, there and back, give 0.5 + 1
        // * 2 = 2.5. Tweeners already dropped as finished and speed multipliers are left out.
        const int ways = tweener->style == PlayStyle::PingPongOnce ? 2 : 1;
        total = std::max(total, tweener->delay + tweener->duration * static_cast<float>(ways));
    }
    return total;
}

void KVNTweenSequenceController::EndTweeners(bool tweenValueToEnd, bool callOnComplete)
{
    // Each end shortens the list, and the last one may be ours.
    const std::vector<TweenerPtr> current = tweeners;
    for (const TweenerPtr& tweener : current | std::views::reverse)
        tweener->EndTween(tweenValueToEnd, callOnComplete);
}

void KVNTweenSequenceController::SetSpeedMultiplier(float speed)
{
    for (const TweenerPtr& tweener : tweeners)
        tweener->SetSpeedMultiplier(speed);
}

void KVNTweenSequenceController::HandleSequenceCompleted(bool isCancelled, bool isUndo)
{
    if (!_isPlaying)
        return;
    HandleCleanupSequence(isCancelled, isUndo);
    if (std::exchange(_isPlaying, false))  // unless one who cleaned up has cancelled it meanwhile
        onSequenceCompleted.Trigger(isCancelled, isUndo);
}

// The base is initialised first, so it reads the total duration before the member takes over the
// pointer.
KVNSequenceTweener::KVNSequenceTweener(std::shared_ptr<KVNTweenSequencer> sequence, float delay)
    : KVNTweenerBase({.duration = sequence ? sequence->CalculateTotalDuration() : 0, .delay = delay}),
      tweenSequence(std::move(sequence))
{
    if (!tweenSequence)
        EndTween(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    blockFrameRateLimiter = false;  // those in the group do it themselves
    onTweenBegan.AddListener(
        [this]
        {
            hasBegun = true;
            if (tweenSequence)
                tweenSequence->StartSequence();
        });
    // Both events are needed: a removal without callOnComplete skips onTweenCompleted, and
    // SetOnTweenCompleted clears this listener. The second call finds the pointer taken and does
    // nothing.
    const auto end = [this] { CancelSequenceTweener(/*isUndoCancel*/ false, /*callTweenersOnComplete*/ true); };
    onTweenCompleted.AddListener(end);
    onTweenCleanup.AddListener([end](KVNTweenerBase&) { end(); });
}

void KVNSequenceTweener::CancelSequenceTweener(bool isUndoCancel, bool callTweenersOnComplete)
{
    const auto sequence = std::exchange(tweenSequence, nullptr);
    if (!sequence)
        return;
    // A group that has run to its end needs nothing more; one that never began still has its
    // cleanup listeners told.
    if (sequence->isPlaying())
        sequence->CancelSequence(isUndoCancel, callTweenersOnComplete);
    else if (!hasBegun)
        sequence->ForceCleanupSequence(/*isCancelled*/ true, isUndoCancel);
}
