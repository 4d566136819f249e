#pragma once

#include <atomic>
#include <chrono>
#include <filesystem>
#include <memory>

#include "engine/web/CurlTransport.h"

class HttpServer;

/// Sends what is addressed to the maker's example domain to the stand-in server, with path and query unchanged, and all
/// else to where it says. The game never sees the stand-in's address, so nothing that it stores holds a port.
class StandInTransport : public WebTransport
{
public:
    static constexpr const char* DOMAIN_NAME = "zentrova.example";

    struct Options
    {
        /// Of a server that runs elsewhere. Without it one starts in this process, with the first request for it.
        std::string serverAddress;
        std::filesystem::path contentFolder;
        /// The time of that server. Asked on the main thread, for each request.
        std::function<std::chrono::system_clock::time_point()> now;
    };

    /// From now on every engine of this process sends its requests this way, and the server has that engine's time.
    static void Install(std::string serverAddress = {});

    explicit StandInTransport(Options options);
    ~StandInTransport() override;

    void Start(int id, WebRequest request, WebCompletion completion) override;
    void Abort(int id) override { network.Abort(id); }
    void DeliverAnswers() override { network.DeliverAnswers(); }
    void WaitForAnswers() override { network.WaitForAnswers(); }

private:
    std::string PrepareServer();

    const Options options;
    std::atomic<std::chrono::system_clock::time_point> timeOfLastRequest;
    std::unique_ptr<HttpServer> server;
    /// Goes first: the server ends at once only when nobody is connected.
    CurlTransport network;
};
