#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
int GetDeviceRAMSize();  // in megabytes
/// Where the phone wants the game's files; empty when it doesn't say.
std::string GetAndroidFilesDir();
/// Where the saves belong: that folder, or else the game's own.
std::filesystem::path GetPersistentDataPath();
/// "OpenGLES3"
std::string GetGraphicsDeviceType();
/// Whether there is any network; it says nothing of the servers behind it.
bool IsInternetAvailable();

// The store and other apps
/// Counts up with every version in the store.
int AndroidGetVersionCode();
std::string GetAppStoreLaunchUrlFormatString();
void LaunchAppStorePage(const std::string& appStoreID);
/// Only another platform has such a page inside the game.
inline void OpenStoreProductPage(std::int64_t /*productIdentifier*/, const std::string& /*adNetworkParamsJson*/) {}
inline bool IsStoreProductPageOpen()
{
    return false;
}
/// False when that app is not on the phone.
bool LaunchAndroidAppFromBundleId(const std::string& bundleId);
/// From where the player came into the game. This platform doesn't tell.
inline std::string GetLaunchSource()
{
    return {};
}

// What others have left on the phone
/// The default answers for a note that isn't there, and nothing for one that can't be read.
std::optional<std::string> GetAndroidSharedPreferencesStringSanitized(
    const std::string& preferencesName, const std::string& keyName, const std::string& defaultValue);
/// Rows of whole numbers. Nothing when the database has no answer.
std::optional<std::vector<std::vector<int>>> GetAndroidDatabaseQueryData(
    const std::string& databaseName, const std::string& query, int expectedColumnCount);

// For texts on their way to the phone's own language and back.
std::string EncodeStringForAndroidJava(std::string_view text);
/// Nothing, and an error in the log, when it is no such text.
std::optional<std::string> DecodeStringFromAndroidJava(std::string_view text);

// For developers
[[noreturn]] void DebugCrashApp();
void DebugKillApplication();
