#pragma once

#include "core/time/KVNITimeProvider.h"
#include "core/values/KVNPlatformSchemeStrings.h"
#include "network/KVNNetworkingManager.h"

/// A clock that the player can't set: asks the maker's server for the time, once a run, and adds the real time that has
/// passed since.
class KVNServerTimeManager : public KVNSingletonManagerBehaviour<KVNServerTimeManager>, public KVNITimeProvider
{
public:
    /// The time is that of the server's answer, not the present one.
    using TimeRequestCompleted = std::function<void(KVNDateTime time, bool isValid)>;

    /// Local time; the device's until the server has answered.
    KVNDateTime currentTime() const override;
    bool hasEverReceivedServerTime() const { return serverTime != KVNDateTime(); }
    /// A request that fails after a good one doesn't take it back.
    bool lastRequestSucceeded() const { return _lastRequestSucceeded; }
    void SetLastRequestSucceeded(bool succeeded) { _lastRequestSucceeded = succeeded; }

    /// At once when the time is known, else after a request of its own: with the minimal date when that has failed.
    void PerformTimeDependentAction(TimeRequestCompleted action);
    void FetchLatestTimeIfNeeded();
    void FetchLatestTime(TimeRequestCompleted callback = {});
    std::shared_ptr<KVNRESTRequest> GetCurrentTimeAsynch(KVNNetworkingManager::RESTResponseHandler handler) const;
    void HandleTimeRequestRESTResponse(const KVNRESTResponse& response);

    void DoCreate() override;
    void DoStart() override { FetchLatestTimeIfNeeded(); }
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

private:
    KVNDateTime LocalServerTime() const;

    KVNPlatformSchemeStrings baseURL, getTimeURL;
    /// In UTC, so that it outlasts a change of the clocks or of the time zone.
    KVNDateTime serverTime;
    bool _lastRequestSucceeded = false;
    /// When the answer came, by the engine's clock.
    double lastServerRequestTime = 0;
};
