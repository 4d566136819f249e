#pragma once

#include <algorithm>

#include "core/app/KVNTimeVals.h"

class NimbrelSkinController;

/// Something that moves on the playfield: one cat's way, or a whole board's. The game has changed already when it
/// begins, so it may be ended or dropped at any moment. It calls nobody back: the view asks whether it is over.
class NimbrelGameViewAnimBase
{
public:
    virtual ~NimbrelGameViewAnimBase() = default;

    void UpdateAnim(KVNTimeVals timeVals) { GoTo(seconds + timeVals.deltaGameTime); }
    void ForceToEnd() { GoTo(duration); }
    bool isOver() const { return seconds >= duration; }

    virtual bool WillAnimateCat(const NimbrelSkinController& cat) const = 0;
    /// Ends whatever it does to that cat.
    virtual void StopAnimatingCat(const NimbrelSkinController& cat) = 0;

protected:
    explicit NimbrelGameViewAnimBase(float duration) : duration(duration) {}

    /// Puts everything where it is by now.
    virtual void Show() = 0;
    /// How far a part of the animation is, from 0 to 1.
    float Progress(float delay, float partDuration) const
    {
        if (seconds >= delay + partDuration || isOver())
            return 1;
        return seconds <= delay ? 0 : (seconds - delay) / partDuration;
    }

private:
    void GoTo(float time)
    {
        seconds = std::min(time, duration);
        Show();
    }

    float seconds = 0, duration;
};
