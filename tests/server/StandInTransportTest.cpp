#include "server/StandInTransport.h"

#include <cstdlib>

#include "Player.h"
#include "engine/web/WebClient.h"
#include "server/HttpServer.h"

namespace
{
struct StandIn : Player
{
    WebResponse Fetch(const std::string& url)
    {
        WebResponse answer;
        // The callback writes to a local variable, so it has to run before Fetch returns.
        WebClient::instance().Send({.url = url}, [&](WebResponse response) { answer = response; });
        NextFrame();
        return answer;
    }

    static HttpAnswer Echo(const HttpRequest& request) { return {200, request.path + " " + request.Parameter("q")}; }
};
}  // namespace

TEST_F(StandIn, AnswersInsideTheProcessPastAnyProxy)
{
    // With this proxy a request that really left the process would fail.
    setenv("http_proxy", "http://127.0.0.1:1", /*overwrite*/ true);
    setenv("no_proxy", "nobody.example", /*overwrite*/ true);
    StandInTransport::Install();
    engine.clock().Sleep(86'400);
    EXPECT_EQ(Fetch("https://time.zentrova.example/time").body, "<string>1773565200</string>");
    unsetenv("http_proxy");
    unsetenv("no_proxy");
}

TEST_F(StandIn, LeavesItToAServerElsewhere)
{
    const HttpServer elsewhere(Echo, 0, 1);
    StandInTransport::Install(elsewhere.address() + "/behind/");
    // The base address goes before the path with a single slash between them, and q arrives
    // decoded.
    EXPECT_EQ(Fetch("https://time.zentrova.example/time?q=a%2Bb%26c").body, "/behind/time a+b&c");
    EXPECT_EQ(Fetch(elsewhere.address() + "/direct").body, "/direct ");

    const int port = std::stoi(elsewhere.address().substr(elsewhere.address().rfind(':') + 1));
    EXPECT_THROW(HttpServer(Echo, port, 1), std::runtime_error) << "that port is taken";
}
