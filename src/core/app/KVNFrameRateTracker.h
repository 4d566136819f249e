#pragma once

#include "core/app/KVNIUpdatable.h"

/// Counts the frames of each second.
class KVNFrameRateTracker : public KVNIUpdatable
{
public:
    /// Frames a second, as of the last full second; 0 before that.
    float fps() const { return _fps; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    int frameCount = 0;
    float seconds = 0;
    float _fps = 0;
};
