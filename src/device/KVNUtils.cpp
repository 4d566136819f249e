/*
 * Answers questions about the device from the shared `Phone` and the engine's screen. Opening a
 * system page is recorded and then played as a pause and return of the game in the next frame.
 * Shared preferences live in maps on the `Phone`, so a change is there for the next reader at
 * once.
 */
#include "device/KVNUtils.h"

#include <cstdlib>
#include <utility>

#include "device/Phone.h"
#include "device/services/NotificationPermission.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"
#include "engine/basics/Base64.h"

namespace
{
// Gives the margins at low x, low y, high x and high y, in that order. On a screen of 1080 by 2160
// with a safe area over the full width and from y 48 to 2076, the text is "0 48 0 84". Fractions
// of a pixel are cut off.
std::string WindowInsets()
{
    const Screen& screen = Engine::instance().screen();
    const Rect safe = screen.safeArea();
    const auto pixels = [](float length) { return std::to_string(static_cast<int>(length)); };
    return pixels(safe.xMin()) + " " + pixels(safe.yMin()) + " " +
           pixels(static_cast<float>(screen.width()) - safe.xMax()) + " " +
           pixels(static_cast<float>(screen.height()) - safe.yMax());
}

/// The player is in the system's settings and will be back in a moment.
struct SettingsVisit
{
    bool isUnderWay = false;
};

/// Several pages lie over each other, and the player leaves them all at once.
void OpenSettings(const char* page)
{
    RecordCall("Activity", page);
    // The first page sets the mark and queues the visit; further pages before the return are
    // recorded but add no visit of their own.
    if (std::exchange(Engine::instance().Service<SettingsVisit>().isUnderWay, true))
        return;
    Engine::instance().CallNextFrame(
        []
        {
            Engine& engine = Engine::instance();
            engine.SetPaused(true);
            // Cleared between pause and return: a page opened during the pause still joins this
            // visit, while one opened on the return starts a new one.
            engine.Service<SettingsVisit>().isUnderWay = false;
            engine.SetPaused(false);
        });
}
}  // namespace

std::string KVNUtils::GetWindowInsets()
{
    return WindowInsets();
}

Subscription KVNUtils::ListenToWindowInsets(std::function<void(std::string insets)> listener)
{
    return Engine::instance().screen().onSafeAreaChanged.Subscribe(
        [listener = std::move(listener)] { listener(WindowInsets()); });
}

bool KVNUtils::IsSoftNavigationBar()
{
    return Phone::instance().hasSoftNavigationBar;
}

bool KVNUtils::HasPermission(std::string_view permission)
{
    return Phone::instance().permissions.contains(permission);
}

bool KVNUtils::ShouldAskForPermission(std::string_view permission)
{
    // Stays true for as long as the permission is missing.
    return !HasPermission(permission);
}

bool KVNUtils::isDeviceGo()
{
    return Phone::instance().isAndroidGo;
}

bool KVNUtils::IsRunningOnChromeOS()
{
    return Phone::instance().isChromeOS;
}

void KVNUtils::OpenAppSettingsPage()
{
    OpenSettings("OpenAppSettingsPage");
}

void KVNUtils::OpenAppNotificationsPage()
{
    OpenSettings("OpenAppNotificationsPage");
    // Called in this frame, ahead of the pause and return that `OpenSettings` has queued.
    NotificationPermission::ChangeInSettings();
}

bool KVNUtils::IsDontKeepActivitiesEnabled()
{
    return Phone::instance().isDontKeepActivitiesOn;
}

void KVNUtils::OpenDeveloperOptions()
{
    OpenSettings("OpenDeveloperOptions");
}

std::string KVNUtils::GetUserCountryCode(bool)
{
    return Phone::instance().country;
}

std::string KVNUtils::GetLanguageCode()
{
    const std::string& language = Phone::instance().language;
    // Cuts at the first separator, so "pt-BR" and "pt_BR" both give "pt"; a text without one is
    // kept whole.
    return language.substr(0, language.find_first_of("_-"));
}

std::string KVNUtils::GetUserAgentString()
{
    return "Mozilla/5.0 (Linux; Android; API " + std::to_string(Phone::instance().platformLevel) + ") Mobile";
}

void KVNUtils::RequestDeviceAdvertisingId(std::function<void(std::string advertisingId)> answer)
{
    // The id is read when the answer is given, not when it was asked for.
    Engine::instance().CallNextFrame([answer = std::move(answer)] { answer(Phone::instance().advertisingId); });
}

bool KVNUtils::IsLimitAdTrackingEnabled()
{
    return Phone::instance().isAdTrackingLimited;
}

std::string KVNUtils::GetAndroidID()
{
    return Phone::instance().deviceId;
}

bool KVNUtils::ApplicationInstalled(std::string_view packageName)
{
    return Phone::instance().installedApps.contains(packageName);
}

void KVNUtils::SetDefaultSharedPreferencesString(const std::string& key, const std::string& value)
{
    Phone::instance().sharedPreferences[key] = value;
}

void KVNUtils::ClearDefaultSharedPreferences()
{
    Phone::instance().sharedPreferences.clear();
}

std::map<std::string, std::string>& KVNUtils::GetSharedPreferences(const std::string& name)
{
    // Asking for an unknown name creates an empty map under it. The reference must not be used
    // after `ClearSharedPreferences` has erased that name.
    return Phone::instance().namedSharedPreferences[name];
}

std::optional<std::string> KVNUtils::GetSharedPreferencesStringSanitized(
    const std::string& name, const std::string& key)
{
    const auto& notes = GetSharedPreferences(name);
    const auto note = notes.find(key);
    // An empty note still counts as a note and differs from a missing one. A note "Hi" comes back
    // as "SGk=".
    return note == notes.end() ? std::nullopt : std::optional(ToBase64(note->second));
}

void KVNUtils::ClearSharedPreferences(const std::string& name)
{
    Phone::instance().namedSharedPreferences.erase(name);
}

void KVNUtils::DebugCrashApp()
{
    // Ends at once, without running destructors or exit handlers.
    std::abort();
}
