#pragma once

#include "core/app/KVNTimeVals.h"

class NimbrelSkinController;

/// Something that moves on the playfield: one cat's way, or a whole board's. The game has changed already when it
/// begins.
class NimbrelGameViewAnimBase
{
public:
    virtual ~NimbrelGameViewAnimBase() = default;

    /// Jumps to the end now, and completes.
    virtual void ForceToEnd() = 0;
    /// Lets go of that cat, whatever this does to it.
    virtual void StopAnimatingCat(const NimbrelSkinController& cat) = 0;
    virtual void UpdateAnim(KVNTimeVals timeVals) = 0;
};
