#pragma once

#include <memory>
#include <string>

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"

class KVNTimerBase;

/// An animation that cheers a win. Those who derive from it say how it plays; this class sees that it ends once, and
/// not later than its timer.
class VYKWinningSequenceBase : public KVNISequence, public Referable
{
public:
    ~VYKWinningSequenceBase() override;

    bool isRunning() const { return _isRunning; }
    bool canBeSkipped() const override { return _canBeSkipped; }
    virtual void SetCanBeSkipped(bool canBeSkipped) { _canBeSkipped = canBeSkipped; }
    bool canBeAutoSkipped() const override { return true; }

    /// Those who override it call this one first.
    void StartSequence(std::function<void()> onComplete) override { delOnAnimationDone = std::move(onComplete); }
    void CancelSequence(bool performCallback, bool immediate) override = 0;
    float GetDuration() const override = 0;
    /// For logs: which one of its kind it is.
    virtual std::string GetAdditionalDescription() const { return {}; }

protected:
    /// When the time is up, `Cleanup` calls back.
    void StartAnimationTimer(float duration);
    /// Those who override it call this one first.
    virtual void Cleanup(bool performCallback);

    bool _isRunning = false;

private:
    void StopAnimationTimer();

    std::function<void()> delOnAnimationDone;
    std::shared_ptr<KVNTimerBase> animTimer;
    bool _canBeSkipped = true;
};
