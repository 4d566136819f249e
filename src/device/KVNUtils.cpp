#include "device/KVNUtils.h"

#include "device/Phone.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Guard.h"
#include "engine/Settings.h"

namespace
{
void ChangeSharedPreferences(const std::function<void(Preferences&)>& change)
{
    Guarded("Shared preferences",
        [&]
        {
            Preferences shared(DataFolder::Path() / "shared-preferences.json");
            change(shared);
            shared.Flush();
        });
}
}  // namespace

std::string KVNUtils::GetWindowInsets()
{
    const Screen& screen = Engine::instance().screen();
    const Rect safe = screen.safeArea();
    const auto pixels = [](float length) { return std::to_string(static_cast<int>(length)); };
    return pixels(safe.xMin()) + " " + pixels(safe.yMin()) + " " +
           pixels(static_cast<float>(screen.width()) - safe.xMax()) + " " +
           pixels(static_cast<float>(screen.height()) - safe.yMax());
}

Subscription KVNUtils::ListenToWindowInsets(std::function<void(std::string insets)> listener)
{
    return Engine::instance().screen().onSafeAreaChanged.Subscribe(
        [listener = std::move(listener)] { listener(GetWindowInsets()); });
}

bool KVNUtils::IsSoftNavigationBar()
{
    return false;
}

void KVNUtils::OpenAppSettingsPage() {}

void KVNUtils::OpenAppNotificationsPage() {}

void KVNUtils::OpenDeveloperOptionsScreen() {}

bool KVNUtils::IsDontKeepActivitiesOn()
{
    return false;
}

std::string KVNUtils::GetUserCountryCode(bool)
{
    return Phone::instance().country;
}

std::string KVNUtils::GetUserAgentString()
{
    return Settings::Text("packageName") + "/" + Settings::Text("version") + " (Linux)";
}

void KVNUtils::RequestDeviceAdvertisingId(std::function<void(std::string advertisingId)> answer)
{
    Engine::instance().CallNextFrame([answer = std::move(answer)] { answer({}); });
}

bool KVNUtils::IsLimitAdTrackingEnabled()
{
    return true;
}

void KVNUtils::SetDefaultSharedPreferencesString(const std::string& key, const std::string& value)
{
    ChangeSharedPreferences([&](Preferences& shared) { shared.SetText(key, value); });
}

void KVNUtils::ClearDefaultSharedPreferences()
{
    ChangeSharedPreferences([](Preferences& shared) { shared.DeleteAll(); });
}
