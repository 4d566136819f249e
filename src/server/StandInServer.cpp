/*
 * Loads the server's settings once and then sends each request through a table of endpoints. The
 * first entry that fits the method and path decides whether a token is needed and which function
 * answers. Failures inside those functions end in Answer, so one bad request doesn't stop the
 * server.
 */
#include "server/StandInServer.h"

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/files/Files.h"
#include "puzzle/CatDefinitionCollection.h"

namespace
{
enum class Access
{
    Open,
    WithToken
};

struct Endpoint
{
    bool Matches(const HttpRequest& request) const
    {
        // A path ending in a slash fits whatever follows it, even nothing; the others must fit
        // exactly. So /img/cat.png is found under /img/, but /time/ is not found under /time.
        return request.method == method &&
               (path.ends_with('/') ? request.path.starts_with(path) : request.path == path);
    }

    std::string_view method;
    /// After a slash at its end comes a name.
    std::string_view path;
    Access access;
    HttpAnswer (*answer)(const Call&);
};

// The first match wins, so a longer path has to stand before a shorter one with a slash that would
// also fit it.
constexpr Endpoint ENDPOINTS[] = {
    {"GET", "/identity/token", Access::Open, IssueToken},
    {"GET", "/time", Access::Open, TellTime},
    {"GET", "/daily/board", Access::Open, ServeDailyBoard},
    {"GET", "/rights/version", Access::Open, TellRightsVersion},
    {"POST", "/rights/consent", Access::WithToken, TakeConsent},
    {"POST", "/rights/revoke", Access::WithToken, TakeRevocation},
    {"POST", "/rights/portability", Access::WithToken, TakePortabilityRequest},
    {"GET", "/rights/portability/", Access::WithToken, TellPortabilityStatus},
    {"GET", "/xpromo", Access::WithToken, ServePromotions},
    {"GET", "/img/", Access::Open, ServePromotionPicture},
    {"GET", "/t/", Access::WithToken, TakeTracker},
    {"GET", "/attr", Access::Open, TakeTracker},
};
}  // namespace

ServerContent ServerContent::Load(std::filesystem::path folder)
{
    // Built before the next line moves the folder away.
    const std::filesystem::path file = folder / "settings.json";
    ServerContent content{.folder = std::move(folder), .cats = CatDefinitionCollection::Load("cats/shapes.txt")};
    try
    {
        // Missing or broken settings give a discarded value here, and at then throws. Lacking keys
        // and values of the wrong type throw as well, so all of these end in the one error that
        // names the file.
        const auto settings = nlohmann::json::parse(
            Files::Read(file).value_or(""), nullptr, /*allow_exceptions*/ false, /*ignore_comments*/ true);
        for (const nlohmann::json& application : settings.at("applications"))
            content.applications.push_back(
                {application.at("id"), application.at("sharedKey"), application.at("secret")});
        content.sealKey = settings.at("sealKey");
        content.dailyBoardSalt = settings.at("dailyBoardSalt");
    }
    catch (const nlohmann::json::exception& problem)
    {
        throw std::runtime_error(file.string() + " can't be read: " + problem.what());
    }
    return content;
}

StandInServer::StandInServer(const std::filesystem::path& folder, TimeSource now)
    : content(ServerContent::Load(folder)), now(std::move(now))
{
}

HttpAnswer StandInServer::Answer(const HttpRequest& request) const
{
    const auto endpoint =
        std::ranges::find_if(ENDPOINTS, [&](const Endpoint& known) { return known.Matches(request); });
    if (endpoint == std::end(ENDPOINTS))
        return {404, "There is no such endpoint"};
    try
    {
        // The clock is read once, so the token check and the answer see the same second. The name
        // is the rest of the path, empty for endpoints without a slash at their end.
        const Call call{request, content, std::chrono::floor<std::chrono::seconds>(now()),
            request.path.substr(endpoint->path.size())};
        if (endpoint->access == Access::WithToken && !HasValidToken(call))
            return {401, "The application token is missing, unknown or expired"};
        return endpoint->answer(call);
    }
    catch (const std::exception& problem)
    {
        // The cause goes to the console only; the client just learns that something failed.
        Console::Error("The server can't answer " + std::string(endpoint->path) + ": " + problem.what());
        return {500, "The server has failed"};
    }
}
