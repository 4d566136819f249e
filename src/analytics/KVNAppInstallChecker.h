#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Tells which of the maker's other apps are on the phone. The setting "otherApps" lists them.
namespace KVNAppInstallChecker
{
/// One bit for each app, and `NONE`, which is always set.
using AppInstallFlags = std::uint64_t;
constexpr AppInstallFlags NONE = 1;

struct App
{
    std::string name;
    AppInstallFlags flag;
};

std::vector<App> GetOtherApps();
AppInstallFlags GetAppInstallFlags();
}  // namespace KVNAppInstallChecker
