#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/scene/Event.h"

/// What the phone tells of itself and of its player. What comes later comes on the main thread.
namespace KVNUtils
{
/// Hears a text that changes with the part of the screen that the system covers. It means nothing else.
[[nodiscard]] Subscription ListenToWindowInsets(std::function<void(std::string insets)> listener);
std::string GetWindowInsets();
bool IsSoftNavigationBar();

// The system's pages. The player leaves the game for a moment, in the next frame.
void OpenAppSettingsPage();
/// Whoever has refused the permission when asked now gives it.
void OpenAppNotificationsPage();
/// By its full name, "android.permission.CAMERA".
bool HasPermission(std::string_view permission);
/// Whether the player has yet to be asked.
bool ShouldAskForPermission(std::string_view permission);
/// A phone with little memory.
bool isDeviceGo();
bool IsRunningOnChromeOS();
/// The developer option that destroys a screen as soon as it is left.
bool IsDontKeepActivitiesEnabled();
void OpenDeveloperOptions();

/// Two letters, or nothing when the country is not known.
std::string GetUserCountryCode(bool useLocaleOnly);
/// Of the phone, "pt"; not what the game speaks.
std::string GetLanguageCode();
/// What the phone calls itself to web servers.
std::string GetUserAgentString();

/// Answers in a later frame; an empty id when the player has none.
void RequestDeviceAdvertisingId(std::function<void(std::string advertisingId)> answer);
bool IsLimitAdTrackingEnabled();
std::string GetAndroidID();
/// Whether that app is there and can be started.
bool ApplicationInstalled(std::string_view packageName);

// Notes that the other libraries on the phone read.
void SetDefaultSharedPreferencesString(const std::string& key, const std::string& value);
void ClearDefaultSharedPreferences();
// The same under names of their own.
std::map<std::string, std::string>& GetSharedPreferences(const std::string& name);
/// As Base64; nothing when there is no such note.
std::optional<std::string> GetSharedPreferencesStringSanitized(const std::string& name, const std::string& key);
void ClearSharedPreferences(const std::string& name);

/// Ends the program as a fault would.
[[noreturn]] void DebugCrashApp();
}  // namespace KVNUtils
