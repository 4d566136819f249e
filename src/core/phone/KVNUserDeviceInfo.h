#pragma once

#include <functional>
#include <string>
#include <vector>

/// The id by which advertisers know the device. The phone tells it only when asked, and only after a while.
class KVNUserDeviceInfo
{
public:
    static KVNUserDeviceInfo& instance();

    /// Calls back with the id, at once when it is known. Nobody can be told apart by the id of a player who has none.
    void GetAdvertisingIdAsync(std::function<void(const std::string& id)> callback);

    bool advertisingIdReceived() const { return _advertisingIdReceived; }
    // Before it was received these are empty and false, which is logged.
    std::string deviceAdvertisingId() const;
    /// Whether the player doesn't want to be followed.
    bool deviceLatEnabled() const;

private:
    void OnAdvertisingIdReceived(const std::string& id);

    bool advertisingIdRequested = false;
    bool _advertisingIdReceived = false;
    std::string _deviceAdvertisingId;
    bool _deviceLatEnabled = false;
    std::vector<std::function<void(const std::string&)>> waiting;
};
