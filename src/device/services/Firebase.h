#pragma once

#include <functional>

#include "device/services/Parameters.h"

/// The library behind one of the analytics services and the crash reports.
namespace Firebase
{
/// Answers later, on any thread, with the name of the status; "Available" when it can be used.
void CheckAndFixDependencies(std::function<void(std::string status)> answer);
}  // namespace Firebase

namespace FirebaseAnalytics
{
constexpr const char* USER_PROPERTY_ALLOW_AD_PERSONALIZATION_SIGNALS = "allow_personalized_ads";

void SetAnalyticsCollectionEnabled(bool isEnabled);
void SetUserProperty(const std::string& name, const std::string& value);
/// Answers later, on any thread; with no text when it fails.
void GetAnalyticsInstanceIdAsync(std::function<void(std::string id)> answer);
void LogEvent(const std::string& name, const TextParameters& parameters);
void ResetAnalyticsData();
}  // namespace FirebaseAnalytics

/// May be called from any thread.
namespace Crashlytics
{
void SetCrashlyticsCollectionEnabled(bool isEnabled);
void Log(const std::string& text);
/// Reports one that the game has survived.
void LogException(const std::string& type, const std::string& message);
void SetCustomKey(const std::string& key, const std::string& value);
}  // namespace Crashlytics
