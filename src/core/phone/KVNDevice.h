#pragma once

#include <cstdint>
#include <string>

// What the game asks the phone, where the answer takes more than passing it on; the rest is in `device/`.

/// "1.2.0"
std::string GetAppVersion();

/// Whether the player is protected by European law. The default answers when nobody knows the country.
bool IsCountryInEU(bool useLocaleOnly, bool defaultReturn);

void OpenAppNotificationsPage();

// The device
std::string GetAndroidOSVersionString();
std::string GetAndroidDeviceModel();
/// Brand and device.
std::string GetAndroidDeviceType();
/// Manufacturer and model.
std::string GetVessaDeviceModel();
/// "x86_64"
std::string GetCPUArchitecture();
/// Whether there is any network; it says nothing of the servers behind it.
bool IsInternetAvailable();

// The store and other apps
/// Counts up with every version in the store.
int AndroidGetVersionCode();
std::string GetAppStoreLaunchUrlFormatString();
void LaunchAppStorePage(const std::string& appStoreID);
/// Only another platform has such a page inside the game.
inline void OpenStoreProductPage(std::int64_t /*productIdentifier*/, const std::string& /*adNetworkParamsJson*/) {}
/// False when that app is not on the phone.
bool LaunchAndroidAppFromBundleId(const std::string& bundleId);
