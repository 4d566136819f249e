/*
 * Takes web addresses apart with libcurl, follows links from them and compares their parts. Parse
 * and Resolve both fill a fresh handle through SetUrl, and AddressOf reads the parts back,
 * refusing any scheme but http and https.
 */
#include "engine/web/WebAddress.h"

#include <cstdio>
#include <memory>

#include <curl/curl.h>

#include "engine/basics/Text.h"

namespace
{
using CurlUrl = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

/// On top of what the handle holds, if the text is relative.
bool SetUrl(CURLU* handle, std::string_view text)
{
    std::string escaped;
    for (const unsigned char byte : Trim(text))
    {
        if (byte < ' ')
            return false;
        // A blank becomes "%20", and "é" in UTF-8 becomes "%C3%A9". A percent sign passes
        // unchanged, so what is escaped already isn't escaped twice.
        char code[4];
        std::snprintf(code, sizeof code, byte == ' ' || byte > '~' ? "%%%02X" : "%c", byte);
        escaped += code;
    }
    return curl_url_set(handle, CURLUPART_URL, escaped.c_str(), 0) == CURLUE_OK;
}

std::string GetPart(CURLU* handle, CURLUPart part, unsigned flags = 0)
{
    char* text = nullptr;
    curl_url_get(handle, part, &text, flags);
    // libcurl allocates the text, so it is freed here. It stays null for a part that the address
    // lacks, such as a query.
    const std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
    return text ? text : "";
}

std::optional<WebAddress> AddressOf(CURLU* handle)
{
    WebAddress address{.url = GetPart(handle, CURLUPART_URL),
        .scheme = ToLower(GetPart(handle, CURLUPART_SCHEME)),
        .host = ToLower(GetPart(handle, CURLUPART_HOST)),
        .port = GetPart(handle, CURLUPART_PORT, CURLU_DEFAULT_PORT),
        .path = GetPart(handle, CURLUPART_PATH),
        .query = GetPart(handle, CURLUPART_QUERY)};
    if (address.scheme != "http" && address.scheme != "https")
        return std::nullopt;
    return address;
}
}  // namespace

std::optional<WebAddress> WebAddress::Parse(std::string_view text)
{
    const CurlUrl handle(curl_url(), curl_url_cleanup);
    return SetUrl(handle.get(), text) ? AddressOf(handle.get()) : std::nullopt;
}

std::optional<WebAddress> WebAddress::Resolve(std::string_view link) const
{
    const CurlUrl handle(curl_url(), curl_url_cleanup);
    return SetUrl(handle.get(), url) && SetUrl(handle.get(), link) ? AddressOf(handle.get()) : std::nullopt;
}

bool WebAddress::HasSameOrigin(const WebAddress& other) const
{
    return scheme == other.scheme && host == other.host && port == other.port;
}

bool WebAddress::IsInDomain(std::string_view domain) const
{
    // The dots in front keep "notexample.org" out of "example.org", while the domain itself still
    // matches.
    return ("." + host).ends_with("." + ToLower(domain));
}

bool WebAddress::IsLoopback() const
{
    return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}
