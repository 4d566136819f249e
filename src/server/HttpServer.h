#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

struct HttpRequest
{
    /// Empty when it is missing.
    std::string Parameter(const std::string& name) const;

    std::string method;
    /// Path and query are unescaped.
    std::string path;
    std::multimap<std::string, std::string> query;
    std::string applicationToken;
    std::string body;
};

struct HttpAnswer
{
    int status = 200;
    std::string body;
    std::string contentType = "text/plain";
};

/// Listens on loopback for as long as it lives, and answers on threads of its own.
class HttpServer
{
public:
    using Handler = std::function<HttpAnswer(const HttpRequest& request)>;

    /// Port 0 takes a free one. Throws when it can't listen there.
    HttpServer(Handler handler, int port, int numThreads);
    ~HttpServer();

    /// "http://127.0.0.1:8099"
    const std::string& address() const { return _address; }

private:
    class Listener;

    std::unique_ptr<Listener> listener;
    std::string _address;
};
