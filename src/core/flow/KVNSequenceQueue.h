#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"

/// Plays steps one after the other: each begins when the one before says that it is done, or throws.
class KVNSequenceQueue : public KVNIUpdatable, public Referable
{
public:
    using Step = std::shared_ptr<KVNISequence>;
    using StepHandler = std::function<void(const Step&)>;

    /// An empty step is left out.
    void Enqueue(Step step);
    void Enqueue(const std::vector<Step>& steps);
    /// Plays next.
    void InsertAtFront(Step step);
    /// Each callback may be missing. The first is called when no step is left, at once if there is none.
    void BeginSequences(std::function<void()> onAllDone, StepHandler onStart = {}, StepHandler onEnd = {});

    /// Does nothing when the current step can't be skipped. Neither it nor those skipped with it report an end.
    void SkipSequence();
    void CancelAllSequences(bool performComplete);

    bool IsSequencePlaying() const { return _currSequence != nullptr; }
    /// Null while none plays.
    const Step& currSequence() const { return _currSequence; }
    /// How many wait behind the current one.
    int Length() const { return static_cast<int>(sequences.size()); }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void StartNext();
    void OnStepDone(const std::weak_ptr<KVNISequence>& step);
    void Finish(bool performComplete);

    std::deque<Step> sequences;
    Step _currSequence;
    std::function<void()> onAllDone;
    StepHandler onSequenceStart, onSequenceEnd;
};
