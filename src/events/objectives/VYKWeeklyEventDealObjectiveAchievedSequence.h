/*
 * Plays the objective header's complete animation as one step of the winning sequence, then hides
 * the header's container and passes control on. Without a header it passes control on at once.
 */
#pragma once

#include "events/objectives/VYKObjectiveHeader.h"
#include "standard/victory/VYKWinningSequenceBase.h"

/// The step after an event's deal that cheers the achieved objective in the header.
class VYKWeeklyEventDealObjectiveAchievedSequence : public VYKWinningSequenceBase
{
public:
    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    // Zero says nothing about the animation's length: the step ends when onComplete is called.
    float GetDuration() const override { return 0; }
    void CancelSequence(bool, bool) override {}

    void StartSequence(std::function<void()> onComplete) override
    {
        const auto header = VYKObjectiveHeader::instance();
        if (!header)
            return onComplete();
        header->SetObjectiveDisplayAchievedState(true);
        header->PlayObjectiveCompleteAnimation(
            [header, onComplete = std::move(onComplete)]
            {
                // The header is looked at again because the animation takes time and the header
                // may be gone when it ends. The winning sequence goes on in either case.
                if (header)
                {
                    header->CleanUpObjectiveCompleteAnimation();
                    header->SetObjectiveContainerVisibility(false);
                }
                if (onComplete)
                    onComplete();
            });
    }
};
