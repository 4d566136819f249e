#pragma once

#include "core/app/KVNTimeVals.h"

/// Goes on with the game, frame by frame. Whoever owns it drives it.
class KVNIUpdatable
{
public:
    virtual ~KVNIUpdatable() = default;

    /// Once, in the first frame after the start-up checks.
    virtual void DoFirstUpdate() = 0;
    /// Every frame from the next one on.
    virtual void DoUpdate(KVNTimeVals timeVals) = 0;
};
