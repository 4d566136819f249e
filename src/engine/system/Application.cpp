#include "engine/system/Application.h"

#include <algorithm>
#include <array>
#include <memory>
#include <string_view>
#include <thread>

#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/basics/Console.h"
#include "engine/files/Settings.h"

namespace
{
constexpr std::string_view MARKET = "market://";

bool IsSafeAddress(std::string_view address)
{
    constexpr std::array<std::string_view, 3> allowed = {"https://", "mailto:", MARKET};
    return std::any_of(allowed.begin(), allowed.end(), [&](auto scheme) { return address.starts_with(scheme); }) &&
           std::all_of(
               address.begin(), address.end(), [](unsigned char letter) { return letter > ' ' && letter != 127; });
}

void PrintInstead(const std::string& address)
{
    Console::Warning("No browser could be opened for " + address);
}

/// Not through SDL, which reports success whatever becomes of the opener. No shell sees the address.
void OpenInBrowser(std::string address)
{
    char opener[] = "xdg-open";
    char* const arguments[] = {opener, address.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, opener, nullptr, nullptr, arguments, environ) != 0)
        return PrintInstead(address);

    // The opener may stay for as long as the browser does.
    std::thread(
        [process, address]
        {
            if (int status = 0; waitpid(process, &status, 0) == process && status != 0)
                PrintInstead(address);
        })
        .detach();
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
