#pragma once

#include <atomic>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

struct ssl_ctx_st;
struct ssl_st;

/// A server on loopback that does with each connection exactly what the test says, HTTP or not.
class RawServer
{
public:
    /// One whose request has been read. It is closed when the behaviour returns.
    struct Connection
    {
        /// False once the client has gone.
        bool Write(std::string_view bytes) const;
        /// A whole answer. Each header ends with its line break.
        void Answer(int status, const std::string& body, const std::string& headers = "") const;
        /// Whether the client has gone within so many milliseconds; -1 waits until it has.
        bool WaitForHangUp(int milliseconds = -1) const;
        void ResetOnClose() const;

        int socket = -1;
        ssl_st* tls = nullptr;
        std::string request;
    };
    using Behaviour = std::function<void(const Connection&)>;

    /// With a host name it speaks TLS, and shows a certificate for that name which it has signed itself.
    explicit RawServer(Behaviour behaviour, const std::string& certifiedName = "");
    ~RawServer();

    const std::string& address() const { return _address; }
    /// For a client that is to trust it.
    void SaveCertificate(const std::filesystem::path& file) const;
    /// Whole, with headers and body.
    std::vector<std::string> requests() const;

private:
    void Serve(int socket);

    const Behaviour behaviour;
    const std::shared_ptr<ssl_ctx_st> tlsContext;
    const int listener;
    std::string _address;
    mutable std::mutex mutex;
    std::vector<std::string> _requests;
    std::thread thread;
};
