#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Tells which of the maker's other apps are on the phone. The setting "otherApps" lists them.
namespace KVNAppInstallChecker
{
/// One bit for each app, and `None`, which is always set.
using AppInstallFlags = std::uint64_t;
inline constexpr AppInstallFlags None = 1;

struct App
{
    std::string name;
    AppInstallFlags flag;
};

std::vector<App> GetOtherApps();
AppInstallFlags GetAppInstallFlags();
}  // namespace KVNAppInstallChecker
