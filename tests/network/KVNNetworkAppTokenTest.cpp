/*
 * Sends requests through the networking manager and checks how the application token they need is
 * asked for, kept, dropped and shown. A request without a valid token first causes a call to
 * TOKEN_PATH; the request itself goes out once that call has succeeded, and fails with
 * Unauthorized if it hasn't. The tests compare what lands in responses with what TestServer has
 * received. The clocks of the device and of the server are moved apart on purpose, since the end
 * of a token is judged by the server's.
 */
#include "network/KVNNetworkAppToken.h"

#include "ConsoleWatch.h"
#include "Matchers.h"
#include "Player.h"
#include "engine/files/Settings.h"
#include "network/KVNServerTimeManager.h"
#include "robots/TestServer.h"

using namespace std::chrono_literals;
using enum KVNHttpStatusCode;

namespace
{
constexpr const char* TOKEN_PATH = "/identity/token";
constexpr const char* TRACKER = "https://promo.zentrova.example/t/seen";

struct AppToken : Player
{
    // Returns before there is an answer. The callback holds this, so frames that bring answers
    // must run while the fixture lives.
    void Send(const std::string& url = TRACKER)
    {
        KVNNetworkingManager::ExecuteAsyncZentrovaRESTRequest(
            KVNRESTMethod::GET, url, "", [this](const KVNRESTResponse& response) { responses.push_back(response); });
    }

    KVNRESTResponse Fetch(const std::string& url = TRACKER)
    {
        // Cleared so that at(0) below is an answer that came after this call. The size check
        // doesn't stop the test, but at() throws when nothing has come.
        responses.clear();
        Send(url);
        Wait(0.1f);
        EXPECT_THAT(responses, SizeIs(1));
        return responses.at(0);
    }

    // Looks the pointer up on each call, as a test may have put another token object there. Not to
    // be used after a reset().
    KVNNetworkAppToken& token() { return *manager.zentrovaNetworkAppToken; }

    KVNNetworkingManager& manager = world.root().AddComponent<KVNNetworkingManager>();
    std::vector<KVNRESTResponse> responses;
};
}  // namespace

TEST_F(AppToken, IsAskedForWithASignature)
{
    // Nothing random goes in, the nonce being given, so the result can be compared as a literal.
    // Its 44 characters of Base64 hold 32 bytes and thus end in one "=".
    EXPECT_EQ(KVNNetworkAppToken::GenerateIdentitySignature(
                  "devsecret01", {"dev-app", "1.0.0", "dev-shared", "00000000-0000-4000-8000-000000000001"}),
        "pIsJxP8TFODu603BbsCbxDipMjZkAsvoeSvw3DRkuRs=");

    // The capitals show that identifiers are sent in lower case, and the version that whatever
    // isn't ASCII is percent-encoded.
    Settings::Replace("freeIdentifiers",
        R"({"appID": "Dev-App", "appSharedKey": "DEV-shared", "semanticVersion": "β🐈", "secretKey": "DevSecret01"})");
    // The fixture's manager got its token object before the settings were replaced, so it is given
    // a new one.
    manager.zentrovaNetworkAppToken = std::make_unique<KVNNetworkAppToken>();
    EXPECT_EQ(Fetch().statusCode, NoContent);
    // The nonce differs from run to run, so its length and alphabet are checked. The closing %3D
    // is the encoded "=" of the signature.
    EXPECT_THAT(TestServer::Received(TOKEN_PATH).at(0).query,
        MatchesRegex("applicationId=dev-app&semanticVersion=[%0-9A-F]+&sharedKey=dev-shared&nonce=[-0-9a-f]{36}&"
                     "signature=[%0-9A-Za-z]+%3D"));
}

TEST_F(AppToken, IsAskedForOnceByTwentyCallers)
{
    // The number at the end of each address tells later whether the answers came in the order of
    // the calls.
    for (int caller = 0; caller < 20; ++caller)
        Send(TRACKER + std::to_string(caller));
    NextFrame();
    NextFrame();
    EXPECT_EQ(TestServer::Count(TOKEN_PATH), 1);
    // Stops the test if answers are missing, since the loop below reads by index.
    ASSERT_THAT(responses, SizeIs(20));
    for (int caller = 0; caller < 20; ++caller)
    {
        EXPECT_EQ(responses[caller].targetUrl, TRACKER + std::to_string(caller));
        EXPECT_EQ(responses[caller].statusCode, NoContent);
    }
}

TEST_F(AppToken, EndsAMinuteEarlyByTheServersClock)
{
    // With an end at 10:00:00 the token still counts at 9:58:59 and no longer at 9:59:00, so the
    // last valid moment lies just before the full minute. The times are converted because
    // IsTokenValid is given local ones.
    token().InitializeFromJson(R"({"token": "abc", "expiresAt": "2026-12-17T10:00:00Z"})");
    EXPECT_TRUE(token().IsTokenValid(KVNDateTime(2026, 12, 17, 9h + 58min + 59s).ToLocalTime()));
    EXPECT_FALSE(token().IsTokenValid(KVNDateTime(2026, 12, 17, 9h + 59min).ToLocalTime()));
    // Without this the loop below would start with a token that the server never issued.
    token().ClearToken();

    // By the device's clock a token from this server would have ended days ago and be asked for on
    // each fetch. With the time manager in place its age is measured by the server's clock.
    TestServer::ShiftClock(-100h);
    world.root().AddComponent<KVNServerTimeManager>();
    // The minutes add up: fetches at 0 and 58 minutes share the first token, the one at 59 needs a
    // second.
    for (const auto& [minutes, numTokens] : {std::pair(0, 1), {58, 1}, {1, 2}})
    {
        engine.clock().Sleep(minutes * 60);
        EXPECT_EQ(Fetch().statusCode, NoContent);
        EXPECT_EQ(TestServer::Count(TOKEN_PATH), numTokens);
    }
}

TEST_F(AppToken, FailsTheRequestWhenThereIsNone)
{
    // Ways for the token call to go wrong: no usable answer, a status other than 200 even if it is
    // a success, an end that is missing or long past, and a token whose line break would end its
    // header and begin another.
    const std::function<void()> troubles[] = {
        [] { TestServer::Drop(TOKEN_PATH); },
        [] { TestServer::Refuse(TOKEN_PATH, 500); },
        [] { TestServer::Alter(TOKEN_PATH, [](WebResponse& answer) { answer.status = 201; }); },
        [] { TestServer::CutShort(TOKEN_PATH); },
        [] { TestServer::Patch(TOKEN_PATH, R"({"expiresAt": null})"); },
        [] { TestServer::Patch(TOKEN_PATH, R"({"expiresAt": "0001-01-01T00:00:00Z"})"); },
        [] { TestServer::Patch(TOKEN_PATH, R"({"token": "a\r\nInjected: b"})"); },
    };
    for (const auto& cause : troubles)
    {
        cause();
        // FieldsAre names all fields of the response in their order, so a field added to
        // KVNRESTResponse has to be added here.
        EXPECT_THAT(Fetch(), FieldsAre("", "Zentrova AppToken is invalid and cannot be refreshed",
                                 KVNResponseStatus::Error, Unauthorized, "", IsEmpty()));
    }
    // None of the seven requests has left without a token.
    EXPECT_EQ(TestServer::Count("/t"), 0);

    manager.zentrovaNetworkAppToken.reset();
    EXPECT_EQ(Fetch().errorMessage, "KVNNetworkingManager is not initialized");
}

TEST_F(AppToken, IsForgottenOnceTheServerRefusesIt)
{
    Fetch();
    // The server now takes the token for expired while the device still thinks it good, so the
    // token is sent and refused.
    TestServer::ShiftClock(2h);
    TestServer::Delay("/t/slow", 1);
    // Leaves with the first token, but its refusal comes a second later, when a second token is in
    // use.
    Send("https://promo.zentrova.example/t/slow");
    EXPECT_EQ(Fetch().statusCode, Unauthorized);
    EXPECT_EQ(TestServer::Count(TOKEN_PATH), 1) << "nothing is tried again";

    EXPECT_EQ(Fetch().statusCode, NoContent);
    // Lets the slow refusal arrive. It must not clear the newer token, or the next fetch would
    // raise the count to 3.
    Wait(1);
    EXPECT_EQ(responses.back().statusCode, Unauthorized);
    EXPECT_EQ(Fetch().statusCode, NoContent);
    EXPECT_EQ(TestServer::Count(TOKEN_PATH), 2) << "the late refusal was of the old one";
}

TEST_F(AppToken, AnswersWhoAsksFromWithinACallback)
{
    TestServer::Drop(TOKEN_PATH);
    ConsoleWatch::ExpectError("careless");
    // The first to wait for the token, so it is told of the failure before the request sent below.
    token().GetTokenAsync(KVNDateTime::Now(),
        [this](const std::string&)
        {
            // The server works again before Send asks anew. That request must start a token call
            // of its own and not join the one that is just failing.
            TestServer::Behave();
            Send();
            // An exception from one waiting caller must not keep the next one from its answer.
            throw std::runtime_error("careless");
        });
    Send();
    Wait(0.1f);
    // First the request that shared the failed call, then the one sent from within the callback.
    EXPECT_THAT(responses,
        ElementsAre(Field(&KVNRESTResponse::statusCode, Unauthorized), Field(&KVNRESTResponse::statusCode, NoContent)));
}

TEST_F(AppToken, IsShownOnlyToTheMakersServers)
{
    // The redirect leads from a host that gets the token to one that doesn't, and the header must
    // not travel along.
    TestServer::Redirect("/t/away", "https://elsewhere.example/t/there");
    Fetch("https://promo.zentrova.example/t/away");
    // Hosts that merely end or begin with the right name, one that has it before the "@", where it
    // is a user name, and the right host without encryption.
    for (const char* url : {"https://notzentrova.example/t/a", "https://zentrova.example.elsewhere.example/t/a",
             "https://zentrova.example@elsewhere.example/t/a", "http://promo.zentrova.example/t/a"})
        Fetch(url);

    const std::vector<TestServer::Request> requests = TestServer::Received("/t");
    // The redirected request counts twice, as /t/away and /t/there, and the other four once. The
    // token calls aren't among them, as their path begins with /identity.
    ASSERT_THAT(requests, SizeIs(6));
    for (const TestServer::Request& request : requests)
        EXPECT_EQ(request.HeaderValue("ApplicationToken").empty(), request.path != "/t/away") << request.url;
}
