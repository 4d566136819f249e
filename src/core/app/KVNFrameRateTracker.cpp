/*
 * Averages over at least one second: 61 frames in 1.02 seconds give about 59.8.
 */
#include "core/app/KVNFrameRateTracker.h"

void KVNFrameRateTracker::DoUpdate(KVNTimeVals timeVals)
{
    ++frameCount;
    seconds += timeVals.deltaRealTime;
    if (seconds < 1)
        return;
    _fps = static_cast<float>(frameCount) / seconds;
    frameCount = 0;
    seconds = 0;
}
