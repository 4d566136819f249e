#pragma once

#include <functional>
#include <string>

#include "engine/Event.h"

/// What the phone tells of itself and of its player. What comes later comes on the main thread.
namespace KVNUtils
{
/// A text that changes with the part of the screen that the system covers. It means nothing else.
std::string GetWindowInsets();
[[nodiscard]] Subscription ListenToWindowInsets(std::function<void(std::string insets)> listener);
bool IsSoftNavigationBar();

void OpenAppSettingsPage();
void OpenAppNotificationsPage();
void OpenDeveloperOptionsScreen();

bool IsDontKeepActivitiesOn();

/// Two letters, or nothing when the country is not known.
std::string GetUserCountryCode(bool useLocaleOnly);
std::string GetUserAgentString();

/// Answers in a later frame; an empty id when the player has none.
void RequestDeviceAdvertisingId(std::function<void(std::string advertisingId)> answer);
bool IsLimitAdTrackingEnabled();

/// Values that other libraries on the phone read.
void SetDefaultSharedPreferencesString(const std::string& key, const std::string& value);
void ClearDefaultSharedPreferences();
}  // namespace KVNUtils
