#pragma once

#include "ads/rewarded/KVNIRewardedAdEventHandler.h"
#include "device/services/Parameters.h"

/// Tells analysts every step of a rewarded video. Every game has one; whoever has more to tell hands the ad manager
/// their own.
class KVNRewardedAdEventHandler : public KVNIRewardedAdEventHandler
{
public:
    void OnAdRequested(const KVNIAdEventParams* parameters) override;
    void OnAdStarted(const KVNIAdEventParams* parameters) override;
    void OnAdCompleted(const KVNIAdEventParams* parameters) override;
    /// Counts the video first.
    void OnAdRewarded(const KVNIAdEventParams* parameters) override;
    void OnAdSkipped(const KVNIAdEventParams* parameters) override;
    void OnAdFailed(const std::string& errorMessage, const KVNIAdEventParams* parameters) override;
    void OnAdClicked(const KVNIAdEventParams* parameters) override;

protected:
    /// What the request says. A game may add to it.
    virtual Columns GetAdParams(Columns requested) const { return requested; }

private:
    Columns Describe(const KVNIAdEventParams* parameters) const;
};
