/*
 * Takes the calls for Firebase's analytics and crash reports and passes them to the record sink
 * under two service names. The two questions, for the status and for the instance id, are answered
 * through a callback on the next frame, so the caller has returned before it hears anything.
 */
#include "device/services/Firebase.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "device/services/Uuid.h"
#include "engine/Engine.h"

namespace
{
constexpr std::string_view ANALYTICS = "FirebaseAnalytics", CRASHES = "Crashlytics";
constexpr const char* INSTANCE_ID_KEY = "FirebaseAnalytics.instanceId";
}  // namespace

void Firebase::CheckAndFixDependencies(std::function<void(std::string status)> answer)
{
    // `hasServices` is read when the frame comes, not when the question is asked, so a change in
    // between counts.
    Engine::instance().CallNextFrame(
        [answer = std::move(answer)] { answer(Phone::instance().hasServices ? "Available" : "UnavailableMissing"); });
}

void FirebaseAnalytics::SetAnalyticsCollectionEnabled(bool isEnabled)
{
    RecordCall(ANALYTICS, "SetAnalyticsCollectionEnabled", {}, Columns{{{"enabled", isEnabled}}});
}

void FirebaseAnalytics::SetUserProperty(const std::string& name, const std::string& value)
{
    RecordCall(ANALYTICS, "SetUserProperty", name, Columns{{{"value", value}}});
}

void FirebaseAnalytics::GetAnalyticsInstanceIdAsync(std::function<void(std::string id)> answer)
{
    // Here the id is fetched at once and only the answer waits: a `ResetAnalyticsData` before the
    // next frame doesn't change what this callback gets.
    Engine::instance().CallNextFrame([answer = std::move(answer), id = StoredUuid(INSTANCE_ID_KEY)] { answer(id); });
}

void FirebaseAnalytics::LogEvent(const std::string& name, const TextParameters& parameters)
{
    RecordCall(ANALYTICS, "LogEvent", name, parameters);
}

void FirebaseAnalytics::ResetAnalyticsData()
{
    // Must be the key that `GetAnalyticsInstanceIdAsync` looks up, or the old id would survive the
    // reset.
    Engine::instance().preferences().DeleteKey(INSTANCE_ID_KEY);
    RecordCall(ANALYTICS, "ResetAnalyticsData");
}

void Crashlytics::SetCrashlyticsCollectionEnabled(bool isEnabled)
{
    RecordCall(CRASHES, "SetCrashlyticsCollectionEnabled", {}, Columns{{{"enabled", isEnabled}}});
}

void Crashlytics::Log(const std::string& text)
{
    RecordCall(CRASHES, "Log", text);
}

void Crashlytics::LogException(const std::string& type, const std::string& message)
{
    RecordCall(CRASHES, "LogException", type, Columns{{{"message", message}}});
}

void Crashlytics::SetCustomKey(const std::string& key, const std::string& value)
{
    RecordCall(CRASHES, "SetCustomKey", key, Columns{{{"value", value}}});
}
