#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "device/services/Parameters.h"

/// The ids by which others know the device. That for advertisers the phone tells only when asked, and after a while.
class KVNUserDeviceInfo
{
public:
    static KVNUserDeviceInfo& instance();

    /// Calls back with the id, at once when it is known. Nobody can be told apart by the id of a player who has none.
    void GetAdvertisingIdAsync(std::function<void(const std::string& id)> callback);
    /// Asks the phone again, after the player was asked about tracking. Callbacks that still wait are dropped.
    void RefreshAdvertisingIDAsync(std::function<void()> onRefreshed);

    bool advertisingIdReceived() const { return _advertisingIdReceived; }
    // Before it was received these are empty and false, which is logged.
    std::string deviceAdvertisingId() const;
    /// Whether the player doesn't want to be followed. That may change while the game runs.
    bool deviceLatEnabled() const;
    /// The id, when it is known and the player allows it to be passed on.
    std::optional<std::string> GetAdvertisingIdIfAllowed() const;

    /// May be empty.
    const std::string& GetAndroidID();
    /// Tells the id by which all of the maker's games know the player. The ad manager sets it.
    std::function<std::string()> crossAppId;

    /// Those of the three that are known and not empty.
    void AddDeviceIdentifiersToDictionary(TextParameters& identifiers);

    /// For whoever brings the id: all who wait are told. An error text is logged.
    void HandleAdvertisingIdInitiallyFetched(
        const std::string& id, bool trackingEnabled, const std::string& errorMessage = {});

private:
    bool advertisingIdRequested = false;
    int lastRequest = 0;
    bool _advertisingIdReceived = false;
    bool isTrackingEnabled = false;
    std::string _deviceAdvertisingId;
    std::vector<std::function<void(const std::string&)>> waiting;
    std::optional<std::string> cachedAndroidID;
};
