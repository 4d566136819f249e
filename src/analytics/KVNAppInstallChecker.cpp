/*
 * Gives each app named in a setting a bit of its own and combines the bits of those that are
 * installed.
 */
#include "analytics/KVNAppInstallChecker.h"

#include "device/KVNUtils.h"
#include "engine/basics/Text.h"
#include "engine/files/Settings.h"

std::vector<KVNAppInstallChecker::App> KVNAppInstallChecker::GetOtherApps()
{
    constexpr std::size_t MOST_APPS = 32;
    const std::string names = Settings::Text("otherApps");
    std::vector<App> apps;
    // Bits go by position: the first app gets 2, the second 4, the 32nd 1 << 32. Reordering the
    // setting therefore changes what the bits mean.
    for (const std::string_view name : SplitText(names, " "))
        if (apps.size() < MOST_APPS)
            apps.push_back({std::string(name), None << (apps.size() + 1)});
    return apps;
}

KVNAppInstallChecker::AppInstallFlags KVNAppInstallChecker::GetAppInstallFlags()
{
    const std::string prefix = Settings::Text("otherAppsPrefix");
    AppInstallFlags flags = None;
    for (const App& app : GetOtherApps())
        if (KVNUtils::ApplicationInstalled(prefix + app.name))
            flags |= app.flag;
    return flags;
}
