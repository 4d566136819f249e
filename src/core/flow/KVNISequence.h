#pragma once

#include <functional>

#include "core/app/KVNIUpdatable.h"

/// A step of something that is shown bit by bit, such as the cheering after a won board.
class KVNISequence : public KVNIUpdatable
{
public:
    /// Whether the player may skip it while it plays.
    virtual bool canBeSkipped() const = 0;
    /// Whether it is skipped together with the step before it.
    virtual bool canBeAutoSkipped() const = 0;

    /// Calls back once when it is done, perhaps at once.
    virtual void StartSequence(std::function<void()> onComplete) = 0;
    virtual void CancelSequence(bool performCallback, bool immediate) = 0;
    /// Brings about what playing it would have left behind.
    virtual void SkipSequence() = 0;
    /// In seconds.
    virtual float GetDuration() const = 0;
};
