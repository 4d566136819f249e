#pragma once

#include <functional>
#include <limits>

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"

class VYKGoalsController;

/// A step at the end of a game: the goals screen opens, and the step ends when it has gone.
class VYKGoalCompletedSequence : public KVNISequence, public Referable
{
public:
    /// Opens the screen; an empty answer ends the step at once.
    using OpenScreen = std::function<Ref<VYKGoalsController>()>;

    /// The second is called when the player leaves the screen to play for a goal, before the step ends. It may be
    /// missing.
    VYKGoalCompletedSequence(OpenScreen onGoalsUiRequested, std::function<void()> onGoalsGameDealt)
        : onGoalsUiRequested(std::move(onGoalsUiRequested)), onGoalsGameDealt(std::move(onGoalsGameDealt))
    {
    }

    void StartSequence(std::function<void()> onComplete) override;
    /// As long as the player likes.
    float GetDuration() const override { return std::numeric_limits<float>::max(); }

private:
    void Complete();

    OpenScreen onGoalsUiRequested;
    std::function<void()> onGoalsGameDealt;
    std::function<void()> onSequenceComplete;
};
