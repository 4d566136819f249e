/*
 * Sorts web requests by their domain and lets one network transport carry them all. Start rewrites
 * the address of a request for the example domain, and PrepareServer supplies the new base,
 * starting the built-in server on first need.
 */
#include "server/StandInTransport.h"

#include "engine/files/Assets.h"
#include "engine/system/Clock.h"
#include "engine/web/WebAddress.h"
#include "engine/web/WebClient.h"
#include "server/StandInServer.h"

namespace
{
constexpr int ANY_PORT = 0, NUM_THREADS = 2;
}

void StandInTransport::Install(std::string serverAddress)
{
    WebClient::makeTransport = [serverAddress](const Clock& clock)
    {
        return std::make_unique<StandInTransport>(
            Options{serverAddress, Assets::Path("server"), [&clock] { return clock.CalendarNow(); }});
    };
}

StandInTransport::StandInTransport(Options options) : options(std::move(options)) {}

StandInTransport::~StandInTransport() = default;

void StandInTransport::Start(int id, WebRequest request, WebCompletion completion)
{
    if (const WebAddress address = WebAddress::Parse(request.url).value(); address.IsInDomain(DOMAIN_NAME))
        request.url = PrepareServer() + address.pathAndQuery();
    network.Start(id, std::move(request), std::move(completion));
}

std::string StandInTransport::PrepareServer()
{
    if (const std::string& address = options.serverAddress; !address.empty())
        return address.substr(0, address.find_last_not_of('/') + 1);

    // A clock belongs to the main thread, so the server is told the time.
    timeOfLastRequest = options.now();
    // The time is stored above this, so even the first request finds it set.
    if (!server)
    {
        // The server keeps its own copy of standIn, yet the time source still points to this
        // transport.
        const StandInServer standIn(options.contentFolder, [this] { return timeOfLastRequest.load(); });
        server = std::make_unique<HttpServer>(std::bind_front(&StandInServer::Answer, standIn), ANY_PORT, NUM_THREADS);
    }
    return server->address();
}
