#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "engine/scene/Event.h"

/// How the device reaches the internet.
enum class Network
{
    None,
    Carrier,
    Local
};

constexpr auto NamesOf(Network)
{
    return std::to_array<EnumName<Network>>(
        {{Network::None, "None"}, {Network::Carrier, "Carrier"}, {Network::Local, "Local"}});
}

/// What the program may ask of the system that runs it.
class Application
{
public:
    /// Shows a web page, writes an e-mail or opens the store page, outside the game. Only https, mailto and market
    /// addresses: anything else is refused and logged. One that no browser takes is printed.
    void OpenAddress(const std::string& address);
    /// Where addresses go; the player's browser unless somebody else stands in.
    std::function<void(const std::string& address)> openOutside;
    /// Hears of each address that no browser took, in the frame after.
    std::function<void(const std::string& address)> onNoBrowser;
    /// Once a frame.
    void TellOfUnopenedAddresses();
    void CopyToClipboard(const std::string& text);

    /// Whether there is a network at all; it says nothing of the servers behind it.
    Network network() const;
    /// Plays another network than the machine has.
    std::optional<Network> simulatedNetwork;

    /// Ends the program after this frame.
    void Quit() { _wantsToQuit = true; }
    bool wantsToQuit() const { return _wantsToQuit; }
    /// What the back button does when nothing in the game wants it.
    void GoToBackground() { onGoToBackground.Trigger(); }
    Event<> onGoToBackground;

    /// The link with which the system has started the program, if it was one; later ones come by the event.
    std::string deepLink;
    Event<std::string> onDeepLinkActivated;

private:
    void OpenInBrowser(std::string address);

    bool _wantsToQuit = false;
    /// Shared with the threads that wait for a browser, which may outlive us.
    struct Unopened
    {
        std::mutex mutex;
        std::vector<std::string> addresses;
    };
    std::shared_ptr<Unopened> unopened = std::make_shared<Unopened>();
};
