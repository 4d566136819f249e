#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct WebRequest
{
    using Header = std::pair<std::string, std::string>;

    std::string method = "GET";
    std::string url;
    /// A redirect takes them along only as far as scheme, host and port stay the same.
    std::vector<Header> headers;
    /// Empty for none. It follows every redirect.
    std::string userAgent;
    /// No redirect takes it to another scheme, host or port.
    std::optional<std::string> body;
    std::string contentType;
    /// For everything together, redirects included. 0 waits for ever.
    int timeOutSeconds = 60;
};

struct WebResponse
{
    static WebResponse Failure(std::string error) { return {.error = std::move(error)}; }

    /// Why no whole answer came; then the rest is empty. An answer with an error status is a whole answer.
    std::string error;
    int status = 0;
    std::string body;
    /// Where a redirect points.
    std::string location;
};

using WebCompletion = std::function<void(WebResponse response)>;
