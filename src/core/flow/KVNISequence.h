#pragma once

#include <functional>

#include "core/app/KVNIUpdatable.h"

/// A step of something that is shown bit by bit, such as the cheering after a won board.
class KVNISequence : public KVNIUpdatable
{
public:
    /// Whether the player may skip it while it plays.
    virtual bool canBeSkipped() const { return false; }
    /// Whether it is skipped together with the step before it.
    virtual bool canBeAutoSkipped() const { return false; }

    /// Calls back once when it is done, perhaps at once.
    virtual void StartSequence(std::function<void()> onComplete) = 0;
    virtual void CancelSequence(bool /*performCallback*/, bool /*immediate*/) {}
    /// Brings about what playing it would have left behind.
    virtual void SkipSequence() {}
    /// In seconds.
    virtual float GetDuration() const { return 0; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
};
