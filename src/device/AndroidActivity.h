#pragma once

#include <cstdint>
#include <string>

/// The running activity and the system services that are reached through it.
namespace AndroidActivity
{
/// The build number that the store counts.
int versionCode();
void moveTaskToBack(bool nonRoot);
/// One for each installation, never the player's.
std::string androidID();

bool hasLaunchIntentForPackage(const std::string& packageName);
/// False when there is no such app.
bool startActivity(const std::string& packageName);
}  // namespace AndroidActivity

/// The service "vibrator" with the effects of "android.os.VibrationEffect".
namespace AndroidVibrator
{
/// The phone's own strength.
constexpr int DEFAULT_AMPLITUDE = -1;

bool hasVibrator();
void vibrate(std::int64_t milliseconds, int amplitude = DEFAULT_AMPLITUDE);
}  // namespace AndroidVibrator
