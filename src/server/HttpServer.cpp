#include "server/HttpServer.h"

#include <sstream>

#include <httplib.h>

namespace
{
constexpr const char* LOOPBACK = "127.0.0.1";
constexpr std::size_t LARGEST_BODY = 64 << 10;

/// The library's own choice would let two servers share a port without a word.
void ReuseAddressOnly(int socket)
{
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

void Answer(const HttpServer::Handler& handler, const httplib::Request& request, httplib::Response& response)
{
    const HttpAnswer answer = handler({.method = request.method,
        .path = request.path,
        .query = request.params,
        .applicationToken = request.get_header_value("ApplicationToken"),
        .body = request.body});
    response.status = answer.status;
    if (!answer.body.empty())
        response.set_content(answer.body, answer.contentType);
}
}  // namespace

std::string HttpRequest::Parameter(const std::string& name) const
{
    const auto found = query.find(name);
    return found == query.end() ? "" : found->second;
}

class HttpServer::Listener : public httplib::Server
{
public:
    ~Listener() override
    {
        // The library overhears a stop that comes before it has begun.
        while (thread.joinable() && !is_running() && !hasEnded)
            std::this_thread::yield();
        stop();
        if (thread.joinable())
            thread.join();
    }

    /// Gives the port.
    int Start(int wantedPort)
    {
        const int port = wantedPort == 0 ? bind_to_any_port(LOOPBACK) : wantedPort;
        if (port < 0 || (wantedPort != 0 && !bind_to_port(LOOPBACK, port)))
            throw std::runtime_error("The server can't listen on port " + std::to_string(wantedPort));
        // The library lets five callers queue up; a sixth would try again a second later.
        ::listen(svr_sock_, SOMAXCONN);
        thread = std::thread(
            [this]
            {
                listen_after_bind();
                hasEnded = true;
            });
        return port;
    }

private:
    std::atomic<bool> hasEnded = false;
    std::thread thread;
};

HttpServer::HttpServer(Handler handler, int port, int numThreads) : listener(std::make_unique<Listener>())
{
    const httplib::Server::Handler answer = std::bind_front(Answer, std::move(handler));
    listener->Get(".*", answer).Post(".*", answer);
    listener->new_task_queue = [numThreads] { return new httplib::ThreadPool(static_cast<std::size_t>(numThreads)); };
    listener->set_socket_options(ReuseAddressOnly);
    listener->set_payload_max_length(LARGEST_BODY);
    // A connection that is kept costs each request 40 ms, and the end seconds.
    listener->set_keep_alive_max_count(1);
    std::ostringstream address;
    address << "http://" << LOOPBACK << ":" << listener->Start(port);
    _address = address.str();
}

HttpServer::~HttpServer() = default;
