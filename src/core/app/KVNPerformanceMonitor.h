#pragma once

#include <functional>

#include "core/app/KVNFrameRateLimiter.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// Notices when the device has become much slower than it was when the game began, and says so once a day.
///
/// It looks only while the board is played at the full frame rate, and only when the maker has switched it on by
/// remote configuration.
class KVNPerformanceMonitor : public KVNISaveable
{
public:
    /// The question is whether something else than the board has the player's attention, a screen or an advertisement.
    KVNPerformanceMonitor(KVNFrameRateLimiter& limiter, std::function<bool()> isBoardCovered);

    KVNEvent<> OnDevicePerformanceLow;

    void OnAdParamsReady(const KVNIRemoteParameters& parameters);
    /// The first frames after a break take long and mean nothing.
    void OnAppResume() { framesLeftToSkip = NUM_FRAMES_TO_SKIP; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    static constexpr int NUM_FRAMES_TO_SKIP = 2;

    void OnFrame(KVNTimeVals timeVals);
    bool ShouldMeasure() const;
    void Measure(float frameTime);
    void Report();

    KVNFrameRateLimiter& limiter;
    std::function<bool()> isBoardCovered;
    Subscription frameSubscription, stepDownSubscription;

    bool isTrackingOn = false;
    int gracePeriod = 0;
    /// How many frames an average is taken of.
    int framesInWindow = 1;
    float percentThreshold = 0;

    int framesLeftToSkip = 0;
    int framesCounted = 0;
    float averageFrameTime = 0;
    /// The average of the first full window; 0 before that.
    float usualFrameTime = 0;

    bool hasReportedToday = false;
    KVNDateTime lastReport;
};
