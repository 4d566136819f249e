// A token is the moment of its expiry and a seal on it: "1797469200.9c41...".

#include <algorithm>
#include <charconv>
#include <ctime>

#include "server/Endpoints.h"
#include "server/Signing.h"

namespace
{
constexpr std::chrono::hours TOKEN_LIFETIME(1);

std::string TokenUntil(std::time_t expiry, const ServerContent& content)
{
    const std::string moment = std::to_string(expiry);
    // The seal covers the expiry, so a changed moment no longer fits its seal. The word before it
    // keeps tokens apart from the other uses of the key.
    return moment + "." + Signing::Seal(content.sealKey, "token " + moment, 32);
}

std::string IsoText(std::time_t moment)
{
    std::tm utc;
    char text[32];
    // gmtime_r fills the local utc, where gmtime would use a buffer shared by all threads.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", gmtime_r(&moment, &utc))};
}

bool IsSignedByApplication(const Call& call)
{
    const std::string id = call.request.Parameter("applicationId"), version = call.request.Parameter("semanticVersion"),
                      sharedKey = call.request.Parameter("sharedKey"), nonce = call.request.Parameter("nonce");
    const auto application = std::ranges::find(call.content.applications, id, &ServerContent::Application::id);
    if (application == call.content.applications.end() || application->sharedKey != sharedKey || nonce.empty())
        return false;
    // The secret only serves as the key and is no parameter of the request. The signed text is id,
    // version, shared key and nonce in this order, joined by commas.
    return Signing::Matches(call.request.Parameter("signature"),
        Signing::SignWideText(application->secret, id + "," + version + "," + sharedKey + "," + nonce));
}
}  // namespace

HttpAnswer IssueToken(const Call& call)
{
    if (!IsSignedByApplication(call))
        return {401, "The application is unknown, or its signature is wrong"};
    const std::time_t expiry = (call.now + TOKEN_LIFETIME).time_since_epoch().count();
    return {200, R"({"token":")" + TokenUntil(expiry, call.content) + R"(","expiresAt":")" + IsoText(expiry) + R"("})",
        "application/json"};
}

// No token is stored: the expiry is read up to the dot, and the whole token is built again from it
// and compared. A missing or garbled token leaves 0 or a wrong number and doesn't match. In the
// very second of its expiry a token is no longer valid.
bool HasValidToken(const Call& call)
{
    const std::string& token = call.request.applicationToken;
    std::time_t expiry = 0;
    std::from_chars(token.data(), token.data() + token.size(), expiry);
    return Signing::Matches(token, TokenUntil(expiry, call.content)) && call.now.time_since_epoch().count() < expiry;
}
