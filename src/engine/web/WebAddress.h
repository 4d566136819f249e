#pragma once

#include <optional>
#include <string>
#include <string_view>

/// An http or https address, taken apart by the same library that later connects to it.
struct WebAddress
{
    /// Nothing for any other scheme, and for what is no address. Blanks and letters beyond ASCII are escaped.
    static std::optional<WebAddress> Parse(std::string_view text);
    /// Where a link leads from here; it may be relative.
    std::optional<WebAddress> Resolve(std::string_view link) const;

    bool HasSameOrigin(const WebAddress& other) const;
    /// Whether the host is that domain or lies under it.
    bool IsInDomain(std::string_view domain) const;
    bool IsLoopback() const;
    std::string pathAndQuery() const { return query.empty() ? path : path + "?" + query; }

    std::string url;
    /// In small letters.
    std::string scheme, host;
    std::string port, path, query;
};
