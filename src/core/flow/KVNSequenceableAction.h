#pragma once

#include <functional>
#include <memory>

#include "core/flow/KVNISequence.h"

/// Makes a step of a queue out of two callables.
class KVNSequenceableAction : public KVNISequence
{
public:
    /// Gets the callback to call when it is done.
    using Action = std::function<void(std::function<void()> onComplete)>;
    /// Called once however the step ends, and told whether it was interrupted.
    using Cleanup = std::function<void(bool wasInterrupted)>;

    KVNSequenceableAction(Action action, Cleanup cleanup, bool canBeSkipped, bool canBeAutoSkipped);

    bool canBeSkipped() const override { return _canBeSkipped; }
    bool canBeAutoSkipped() const override { return _canBeAutoSkipped; }
    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void SkipSequence() override;

private:
    /// What outlives the step when the action still holds its callback.
    struct State
    {
        Cleanup cleanup;
        std::function<void()> onComplete;
        bool isInterrupted = false;

        void CleanUp();
        void Complete();
    };

    Action action;
    std::shared_ptr<State> state = std::make_shared<State>();
    bool _canBeSkipped, _canBeAutoSkipped;
};
