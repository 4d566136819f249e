#pragma once

#include <string>

class KVNIAdEventParams;

/// Hears every step of a request for a rewarded video, on the main thread. The parameters are null for a request
/// without any.
///
/// A request either fails, or is started, rewarded or skipped, and completed, in this order.
class KVNIRewardedAdEventHandler
{
public:
    virtual ~KVNIRewardedAdEventHandler() = default;

    virtual void OnAdRequested(const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdStarted(const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdCompleted(const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdRewarded(const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdSkipped(const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdFailed(const std::string& errorMessage, const KVNIAdEventParams* parameters) = 0;
    virtual void OnAdClicked(const KVNIAdEventParams* parameters) = 0;
};
