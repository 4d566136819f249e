/*
 * Deals with the system around the game: addresses for a browser, the clipboard and the network.
 * An address that passes the check goes to openOutside if that is set, or else to xdg-open as a
 * process of its own. Its failure may show only later, on another thread, so it is noted in
 * unopened until TellOfUnopenedAddresses passes it to onNoBrowser.
 */
#include "engine/system/Application.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <memory>
#include <string_view>
#include <thread>

#include <SDL_clipboard.h>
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
/// For a browser.
constexpr std::chrono::seconds LONGEST_SEARCH(15);

// Spaces and control characters are refused, too. The letters are unsigned because bytes beyond
// ASCII could otherwise be negative and count as less than a space.
bool IsSafeAddress(std::string_view address)
{
    constexpr std::array<std::string_view, 3> allowed = {"https://", "mailto:", MARKET};
    return std::any_of(allowed.begin(), allowed.end(), [&](auto scheme) { return address.starts_with(scheme); }) &&
           std::all_of(
               address.begin(), address.end(), [](unsigned char letter) { return letter > ' ' && letter != 127; });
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

/// Not through SDL, which reports success whatever becomes of the opener. No shell sees the address.
void Application::OpenInBrowser(std::string address)
{
    // Holds copies instead of this, as the detached thread below may still run when the
    // Application is gone.
    const auto giveUp = [address, unopened = unopened]
    {
        Console::Warning("No browser could be opened for " + address);
        std::lock_guard lock(unopened->mutex);
        unopened->addresses.push_back(address);
    };
    char opener[] = "xdg-open";
    char* const arguments[] = {opener, address.data(), nullptr};
    // In a session of its own, or Ctrl-C in our terminal would end the browser, too.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    pid_t process = 0;
    const int problem = posix_spawnp(&process, opener, nullptr, &attributes, arguments, environ);
    posix_spawnattr_destroy(&attributes);
    // The error is returned, not left in errno.
    if (problem != 0)
        return giveUp();

    // The opener may stay for as long as the browser does, and how that ends is no news then.
    std::thread(
        [process, giveUp, latestFailure = std::chrono::steady_clock::now() + LONGEST_SEARCH]
        {
            int status = 0;
            // Waiting also clears away the ended process, which would otherwise stay as a zombie.
            // The status is 0 only after a normal exit with code 0.
            const bool hasFailed = waitpid(process, &status, 0) == process && status != 0;
            if (hasFailed && std::chrono::steady_clock::now() < latestFailure)
                giveUp();
        })
        .detach();
}

void Application::TellOfUnopenedAddresses()
{
    std::vector<std::string> addresses;
    {
        std::lock_guard lock(unopened->mutex);
        // Swapped out so that the lock is free while onNoBrowser runs: it may open another
        // address, and giveUp takes the same lock.
        addresses.swap(unopened->addresses);
    }
    if (onNoBrowser)
        for (const std::string& address : addresses)
            onNoBrowser(address);
}

void Application::CopyToClipboard(const std::string& text)
{
    SDL_SetClipboardText(text.c_str());
}

Network Application::network() const
{
    if (simulatedNetwork)
        return *simulatedNetwork;

    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return Network::None;
    // Frees the list on both ways out.
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> list(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next)
    {
        // The loopback interface runs without any network, so it doesn't count.
        const bool isUsable = (entry->ifa_flags & IFF_RUNNING) && !(entry->ifa_flags & IFF_LOOPBACK);
        // An interface may have no address at all, and then the pointer is null.
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        if (isUsable && (family == AF_INET || family == AF_INET6))
            return Network::Local;
    }
    return Network::None;
}
