/*
 * Learns a usual frame time from the first full window of frames, then reports when the running
 * average grows too far beyond it. Each frame arrives through the limiter's update event, so
 * nothing is measured while the limiter is paused. OnFrame passes on only frames that
 * ShouldMeasure accepts, minus a few skipped ones, and Report silences it. The limiter must
 * outlive this object, which keeps a reference to it.
 */
#include "core/app/KVNPerformanceMonitor.h"

#include <algorithm>

#include "core/app/KVNIRemoteParameters.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNNumberText.h"
#include "engine/Engine.h"

namespace
{
constexpr const char* LAST_REPORT_KEY = "last_bad_performance_date";
constexpr int FRAMES_A_SECOND = 60;
}  // namespace

KVNPerformanceMonitor::KVNPerformanceMonitor(KVNFrameRateLimiter& limiter, std::function<bool()> isBoardCovered)
    : limiter(limiter), isBoardCovered(std::move(isBoardCovered)),
      frameSubscription(
          limiter.OnFrameRateLimiterUpdateStart.Subscribe([this](KVNTimeVals timeVals) { OnFrame(timeVals); })),
      stepDownSubscription(
          limiter.OnFrameRateLimiterStepDown.Subscribe([this] { framesLeftToSkip = NUM_FRAMES_TO_SKIP; }))
{
}

void KVNPerformanceMonitor::OnAdParamsReady(const KVNIRemoteParameters& parameters)
{
    constexpr int LONGEST_WINDOW = 3600;
    isTrackingOn = parameters.GetAdParamBool("bad_performance_tracking", false);
    gracePeriod = parameters.GetAdParamInt("bad_performance_grace_period", 30);
    // Seconds become frames: 30 give 1800. The lower bound of 1 keeps the window from being empty.
    framesInWindow = FRAMES_A_SECOND *
                     std::clamp(parameters.GetAdParamInt("bad_performance_rolling_window_time", 30), 1, LONGEST_WINDOW);
    percentThreshold =
        ParseFloat(parameters.GetAdParamString("bad_performance_percent_threshold", "0.5")).value_or(0.5f);
}

void KVNPerformanceMonitor::OnFrame(KVNTimeVals timeVals)
{
    if (!ShouldMeasure())
        return;
    // Counts down only in frames fit for measuring, so after a step down the first two at full
    // rate are skipped.
    if (framesLeftToSkip > 0)
        --framesLeftToSkip;
    else
        Measure(timeVals.deltaRealTime);
}

bool KVNPerformanceMonitor::ShouldMeasure() const
{
    return isTrackingOn && !hasReportedToday && limiter.isFullRateInForce() &&
           Engine::instance().clock().Now() > gracePeriod && !isBoardCovered();
}

void KVNPerformanceMonitor::Measure(float frameTime)
{
    const bool isWindowFull = framesCounted >= framesInWindow;
    if (!isWindowFull)
        ++framesCounted;
    // A plain mean until the window is full. From then on framesCounted stands still, and each
    // frame moves the average by 1/1800 of its difference in a window of 1800.
    averageFrameTime += (frameTime - averageFrameTime) / static_cast<float>(framesCounted);
    if (!isWindowFull)
        return;

    // With a threshold of 0.5 the average must be more than twice the usual: for 16 ms, 33 ms
    // gives 16.5 and reports.
    if (usualFrameTime <= 0)
        usualFrameTime = averageFrameTime;
    else if (averageFrameTime * percentThreshold > usualFrameTime)
        Report();
}

void KVNPerformanceMonitor::Report()
{
    hasReportedToday = true;
    lastReport = KVNDateTime::Now();
    OnDevicePerformanceLow.Trigger();
}

void KVNPerformanceMonitor::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(LAST_REPORT_KEY, lastReport);
}

void KVNPerformanceMonitor::LoadMyData(KVNIStorageReader& reader)
{
    lastReport = reader.GetDateTime(LAST_REPORT_KEY, {});
    // Derived from the saved date, so a report made yesterday doesn't prevent one today.
    hasReportedToday = lastReport.Date() == KVNDateTime::Today();
}
