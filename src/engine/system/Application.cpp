#include "engine/system/Application.h"

#include <algorithm>
#include <array>
#include <memory>
#include <string_view>

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "engine/basics/Console.h"
#include "engine/files/Settings.h"

namespace
{
constexpr std::string_view MARKET = "market://";

bool IsSafeAddress(std::string_view address)
{
    constexpr std::array<std::string_view, 4> allowed = {"https://", "http://", "mailto:", MARKET};
    return std::any_of(allowed.begin(), allowed.end(), [&](auto scheme) { return address.starts_with(scheme); }) &&
           std::all_of(
               address.begin(), address.end(), [](unsigned char letter) { return letter > ' ' && letter != 127; });
}

void OpenInBrowser(const std::string& address)
{
    if (SDL_OpenURL(address.c_str()) != 0)
        Console::Error("Can't open " + address + ": " + SDL_GetError());
}
}  // namespace

void Application::OpenAddress(const std::string& address)
{
    if (!IsSafeAddress(address))
    {
        Console::Error("Refused to open an address: " + address);
        return;
    }
    const bool isMarket = address.starts_with(MARKET);
    const std::string page = isMarket ? Settings::Text("marketAddress") + address.substr(MARKET.size()) : address;
    if (openOutside)
        openOutside(page);
    else
        OpenInBrowser(page);
}

Network Application::network() const
{
    if (simulatedNetwork)
        return *simulatedNetwork;

    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return Network::None;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> list(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next)
    {
        const bool isUsable = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        if (isUsable && (family == AF_INET || family == AF_INET6))
            return Network::Local;
    }
    return Network::None;
}
