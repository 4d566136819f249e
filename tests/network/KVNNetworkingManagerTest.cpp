/*
 * Checks plain requests from the address and body that are sent to the text that describes the
 * answer, and the signature computed from a dictionary. Requests start in a static call that
 * returns a handle; callbacks run in a later frame, or after a timeout when the server is silent.
 * What was sent can be read from TestServer right after the call, while what was answered needs
 * NextFrame or Wait first.
 */
#include "network/KVNNetworkingManager.h"

#include "ConsoleWatch.h"
#include "Matchers.h"
#include "Player.h"
#include "core/values/KVNHash.h"
#include "robots/TestServer.h"

using enum KVNRESTMethod;
using enum KVNRESTParameter::KVNParameterType;

namespace
{
const std::string HOST = "https://www.zentrova.example";

/// Without the manager, which plain requests don't need.
struct Rest : Player
{
    // The returned handle can be dropped: the answer is delivered all the same, as the tests that
    // ignore it show.
    std::shared_ptr<KVNRESTRequest> Send(KVNRESTMethod method, const std::string& base, const std::string& path,
        const KVNRESTParameters& parameters = {})
    {
        return KVNNetworkingManager::ExecuteAsyncRESTRequest(
            method, base, path, [this](const KVNRESTResponse& response) { responses.push_back(response); }, parameters);
    }

    std::vector<KVNRESTResponse> responses;
};
}  // namespace

TEST_F(Rest, BuildsTheAddress)
{
    struct Case
    {
        const char *base, *path;
        KVNRESTDictionary query;
        const char* url;
    };
    // One slash joins base and path however many there were. Values are encoded as UTF-8 bytes, so
    // é gives %C3%A9, while "~" stays; a bool is written with a capital; and a base that has a "?"
    // already is continued with "&".
    const Case cases[] = {
        {"/a/", "/b", {}, "/a/b"},
        {"/a", "b", {}, "/a/b"},
        {"/a/", "b", {}, "/a/b"},
        {"/a", "", {{"z z", "a&é~+"}, {"h", false}, {"n", -1200}}, "/a?z%20z=a%26%C3%A9~%2B&h=False&n=-1200"},
        {"/a?x=1", "", {{"y", 2}}, "/a?x=1&y=2"},
    };
    for (const auto& [base, path, query, url] : cases)
    {
        // A null callback is allowed, for callers who don't care about the answer.
        KVNNetworkingManager::ExecuteAsyncRESTRequest(GET, HOST + base, path, nullptr, query);
        EXPECT_EQ(TestServer::Received().back().url, HOST + url);
    }
}

TEST_F(Rest, SendsTheLastBodyWherePostOrPutIsAsked)
{
    // The name of an UploadData parameter is the content type and its value the body. Of two the
    // later wins, and for GET, DELETE and HEAD both are left out; the header goes with every
    // method.
    for (const KVNRESTMethod method : {GET, POST, PUT, DELETE, HEAD})
        Send(method, HOST, "", {{"a/b", "first", UploadData}, {"c/d", "last", UploadData}, {"X", 1, HttpHeader}});
    std::string sent;
    for (const TestServer::Request& request : TestServer::Received())
    {
        // The colons appear only where there is a body, so an empty body would look different from
        // none.
        sent += request.method + (request.body ? ":" + request.contentType + ":" + *request.body : "") + " ";
        EXPECT_EQ(request.HeaderValue("X"), "1");
        EXPECT_THAT(request.userAgent, HasSubstr("Android"));
    }
    EXPECT_EQ(sent, "GET POST:c/d:last PUT:c/d:last DELETE HEAD ");

    ConsoleWatch::ExpectError("KVNNetworkingManager - Unable to convert verb: 5");
    // A value outside the enum is reported on the console and to the callback, which isn't left
    // waiting.
    Send(static_cast<KVNRESTMethod>(5), HOST, "/time");
    NextFrame();
    EXPECT_EQ(responses.back().responseStatus, KVNResponseStatus::Error);
}

TEST_F(Rest, TellsHowARequestHasEnded)
{
    // The byte FF can't occur in UTF-8 and comes out as the replacement character. 399 is the
    // highest status below the errors and still counts as completed.
    TestServer::Answer("/odd", "a\xFF", 399);
    TestServer::Answer("/token", R"({"token":"secret","expiresAt":"soon"})");
    TestServer::Hang("/silent");
    Send(GET, HOST, "/odd", {{"n", 1, QueryString}});
    // The word "secret" is in both the address and the answer, so ToString must leave it out of
    // both.
    Send(GET, HOST, "/token?sharedKey=secret&signature=secret");
    Send(GET, HOST, "/missing");
    Send(GET, HOST, "/silent");
    NextFrame();
    // After 59 seconds the silent request is still open; one more second reaches its limit of 60.
    engine.clock().Sleep(59);
    NextFrame();
    ASSERT_THAT(responses, SizeIs(3));
    Wait(1);
    ASSERT_THAT(responses, SizeIs(4));

    // A status without a name is printed as its number, unlike OK and NotFound below.
    EXPECT_EQ(responses[0].ToString(), "[Response]:Completed\n[Status]:399\n[URL]:" + HOST + "/odd?n=1\n[Content]:a�");
    EXPECT_THAT(responses[0].requestedParameters, SizeIs(1));
    EXPECT_THAT(responses[1].ToString(), AllOf(HasSubstr("[Status]:OK"), Not(HasSubstr("secret"))));
    EXPECT_EQ(responses[2].ToString(),
        "[Response]:Error\n[Status]:NotFound\n[URL]:" + HOST +
            "/missing\n[Error]:HTTP error 404 (NotFound)\n[Content]:There is no such endpoint");
    // Without any answer there is no HTTP status, hence the 0.
    EXPECT_THAT(responses[3].ToString(), AllOf(StartsWith("[Response]:Error\n[Status]:0\n"), HasSubstr("timed out")));
}

TEST_F(Rest, CancelsAtAnyMoment)
{
    std::shared_ptr<KVNRESTRequest> first, second, third;
    ConsoleWatch::ExpectError("careless");
    // Runs in a later frame, when first and second have been assigned. It cancels its own request
    // while that still counts as pending, then one whose answer is due in the same frame, and
    // throws; the third must be answered nevertheless.
    first = KVNNetworkingManager::ExecuteAsyncRESTRequest(GET, HOST, "/time",
        [&](const KVNRESTResponse&)
        {
            EXPECT_TRUE(first->IsPending());
            first->Cancel();
            second->Cancel();
            throw std::runtime_error("careless");
        });
    second = Send(GET, HOST, "/time");
    third = Send(GET, HOST, "/rights/version");
    // Cancelled before a frame has passed, so its callback never adds to responses.
    Send(GET, HOST, "/time")->Cancel();
    NextFrame();
    EXPECT_THAT(responses, ElementsAre(Field(&KVNRESTResponse::targetUrl, EndsWith("/version"))));
    EXPECT_FALSE(first->IsPending() || second->IsPending() || third->IsPending());
    // Cancelling what has ended must do no harm.
    third->Cancel();
}

TEST(ServerSignature, CoversTheSortedValuesAndTheSalt)
{
    const auto sign = &KVNNetworkingManager::CalcServerSignatureFromDictionary;
    // A literal digest, so that a change in order or format is noticed even if CalcMD5 changed
    // with it.
    EXPECT_EQ(sign({{"m", 12}, {"d", 17}, {"y", 2026}, {"h", false}, {"v", 2}}, false, "devsaltaa"),
        "da4483b3c5dabcac70174fba2af6e8a7");
    // Sorting ignores case: by character codes "B b" would come before "a". Values are encoded,
    // names aren't, and the salt follows without a separator.
    EXPECT_EQ(sign({{"B b", "2 2"}, {"a", 1}}, true, "salt"), CalcMD5("a=1&B b=2%202salt"));
    // Without names only the values are hashed, and a null adds nothing.
    EXPECT_EQ(sign({{"b", "2 2"}, {"a", std::nullopt}}, false, ""), CalcMD5("2%202"));
    ConsoleWatch::ExpectError("is null and cannot be encoded: a");
    // With names a null still takes its place: its pair is empty but the "&" after it stays, and
    // an error is logged.
    EXPECT_EQ(sign({{"b", 2}, {"a", std::nullopt}}, true, ""), CalcMD5("&b=2"));
}
