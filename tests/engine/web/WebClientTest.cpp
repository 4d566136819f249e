/*
 * Runs the web client against real sockets, with a RawServer on the other end that behaves well or
 * badly as each test wants. Requests go out through Send, and answers are collected by a callback
 * while the engine runs frames. Two kinds of time are at work: the sockets need real milliseconds,
 * which RunUntil grants, while time-outs follow the manual clock, which RunAfter moves. What the
 * server recorded shows what really left the client.
 */
#include "engine/web/WebClient.h"

#include <gtest/gtest.h>

#include "Matchers.h"
#include "RawServer.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/web/CurlTransport.h"

namespace
{
using Connection = RawServer::Connection;

constexpr int TIME_OUT = 5;
// Promises far more than the behaviours below ever send, so the client can tell that the body is
// not complete.
constexpr const char* HEAD_OF_LONG_ANSWER = "HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n";

void SayHello(const Connection& client)
{
    client.Answer(200, "hello");
}

void SayNothing(const Connection& client)
{
    // Returning at once would close the connection, which is a different failure.
    client.WaitForHangUp();
}

void Trickle(const Connection& client)
{
    client.Write(HEAD_OF_LONG_ANSWER);
    // The wait for a hang-up doubles as the pause between bytes. Something always arrives, so only
    // a limit on the whole request can end this.
    while (client.Write("x") && !client.WaitForHangUp(1000))
        continue;
}

void EndMidway(const Connection& client)
{
    client.Write(std::string(HEAD_OF_LONG_ANSWER) + "half");
}

void ResetMidway(const Connection& client)
{
    EndMidway(client);
    client.ResetOnClose();
}

void NeverEnd(const Connection& client)
{
    const std::string block(1 << 16, 'x');
    // Without a length the body ends only with the connection, so the client can't refuse it by
    // its head and has to count what comes in.
    client.Write("HTTP/1.1 200 OK\r\n\r\n");
    while (client.Write(block))
        continue;
}

RawServer::Behaviour RedirectTo(const std::string& location, int status = 302)
{
    // Captures copies, because the behaviour is called long after the arguments have gone.
    return [=](const Connection& client) { client.Answer(status, "", "Location: " + location + "\r\n"); };
}

/// The real client, with nothing between it and the sockets. Its clock stands still.
struct Web : testing::Test
{
    Web()
    {
        // Set before the first engine starts. The path is looked up when a transport is made, not
        // here.
        WebClient::makeTransport = [this](const Clock&) { return std::make_unique<CurlTransport>(authorities); };
        StartEngine();
    }

    void StartEngine()
    {
        // The old engine is destroyed before the new one is made, so there are never two at a
        // time.
        engine.emplace(std::make_unique<ManualClock>());
        answers.clear();
    }

    int Send(WebRequest request)
    {
        request.timeOutSeconds = TIME_OUT;
        const std::size_t numBefore = answers.size();
        const int id = WebClient::instance().Send(request, [this](WebResponse answer) { answers.push_back(answer); });
        EXPECT_EQ(answers.size(), numBefore) << "never from inside the call";
        return id;
    }

    void RunUntil(const std::function<bool()>& isDone)
    {
        // Runs at least one frame. The condition has to come true in the end, for nothing else
        // stops the loop.
        for (engine->RunFrame(); !isDone(); engine->RunFrame())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    WebResponse Fetch(const WebRequest& request)
    {
        // Cleared first, so that the front is the answer to this request and not to an earlier
        // one.
        answers.clear();
        Send(request);
        RunUntil([&] { return !answers.empty(); });
        return answers.front();
    }

    void RunAfter(double seconds)
    {
        engine->clock().Sleep(seconds);
        engine->RunFrame();
    }

    std::filesystem::path authorities;
    std::optional<Engine> engine;
    std::vector<WebResponse> answers;
};
}  // namespace

TEST_F(Web, EndsEveryBadConnectionInOneFailure)
{
    struct Case
    {
        const char* story;
        RawServer::Behaviour behaviour;
        const char* error;
        std::size_t numRequests = 1;
        const char* certifiedName = "";
        bool isTrusted = false;
    };
    // The number tells how many requests the server got to read. It is 0 where the handshake
    // fails, since nothing is sent before that, and in the redirect loop it is the first request
    // plus each redirect that is followed. The wrong host name comes with a trusted certificate,
    // so that the name alone is to blame.
    const Case cases[] = {
        {"nobody listens", nullptr, "connect", 0},
        {"accepts and says nothing", SayNothing, "timed out"},
        {"a byte a second", Trickle, "timed out"},
        {"hangs up at once", [](const Connection&) {}, "Empty reply"},
        {"speaks no HTTP", [](const Connection& client) { client.Write("miaow miaow\r\n\r\n"); }, "HTTP/0.9"},
        {"an end in mid-answer", EndMidway, "bytes"},
        {"a reset in mid-answer", ResetMidway, "reset"},
        {"an endless answer", NeverEnd, "too large"},
        {"a redirect loop", RedirectTo("again"), "too many redirects", 1 + WebClient::MOST_REDIRECTS},
        {"a redirect to a file", RedirectTo("file:///etc/passwd"), "no http or https"},
        {"a redirect into the clear", RedirectTo("http://127.0.0.1:1/"), "from https to http", 1, "localhost",
            /*isTrusted*/ true},
        {"a redirect to a host that is down", RedirectTo("http://localhost:1/"), "connect"},
        {"a self-signed certificate", SayHello, "self-signed", 0, "localhost"},
        {"a wrong host name", SayHello, "does not match", 0, "elsewhere.example", /*isTrusted*/ true},
    };
    for (const auto& [story, behaviour, error, numRequests, certifiedName, isTrusted] : cases)
    {
        SCOPED_TRACE(story);
        // The server goes before this round's engine does, and its destructor waits for the
        // behaviour to return. A failed request must therefore have hung up by itself.
        const RawServer server(behaviour, certifiedName);
        authorities = isTrusted ? DataFolder::Path() / "authority.pem" : "";
        if (isTrusted)
            server.SaveCertificate(authorities);
        StartEngine();

        Send({.url = behaviour ? server.address() : "http://127.0.0.1:1"});
        // The clock may move only once the request has arrived. After 4.5 of 5 seconds there must
        // be no answer yet, after the other half second there must be one. All other cases have to
        // fail while the clock stands still.
        if (error == std::string_view("timed out"))
        {
            RunUntil([&] { return !server.requests().empty(); });
            RunAfter(TIME_OUT - 0.5);
            EXPECT_THAT(answers, IsEmpty());
            RunAfter(0.5);
        }
        else
            RunUntil([&] { return !answers.empty(); });
        // Another whole time-out passes, to catch a second answer to the same request.
        RunAfter(TIME_OUT);

        EXPECT_THAT(answers, ElementsAre(FieldsAre(HasSubstr(error), 0, "", "")));
        EXPECT_THAT(server.requests(), SizeIs(numRequests));
    }
}

TEST_F(Web, TakesATrustedCertificateAndTheLargestAnswer)
{
    const RawServer server([](const Connection& client)
        { client.Answer(200, std::string(CurlTransport::LARGEST_ANSWER, 'x')); },
        "localhost");
    // The assignment comes first, so the file is written to the very path that the transport is
    // given.
    server.SaveCertificate(authorities = DataFolder::Path() / "authority.pem");
    const WebResponse answer = Fetch({.url = server.address()});
    EXPECT_EQ(answer.error, "");
    EXPECT_EQ(answer.body.size(), CurlTransport::LARGEST_ANSWER);
}

TEST_F(Web, SendsWhatItIsGiven)
{
    const RawServer server([](const Connection& client) { client.Answer(404, "nothing here"); });
    const WebResponse answer = Fetch({.method = "PUT",
        .url = server.address() + "/a b?c=%2B&d=é",
        .headers = {{"Secret", "1"}},
        .userAgent = "cat",
        .body = "{}",
        .contentType = "application/json"});
    EXPECT_THAT(answer, FieldsAre("", 404, "nothing here", ""));
    EXPECT_THAT(Fetch({.method = "HEAD", .url = server.address()}), FieldsAre("", 404, "", ""));
    // The space and the é are escaped, the latter as its two UTF-8 bytes, while the %2B that was
    // escaped already stays as it is. The line breaks around the headers make sure that whole
    // lines match.
    EXPECT_THAT(server.requests().at(0),
        AllOf(StartsWith("PUT /a%20b?c=%2B&d=%C3%A9 "), HasSubstr("\nSecret: 1\r"), HasSubstr("\nUser-Agent: cat\r"),
            HasSubstr("\nContent-Type: application/json\r"), EndsWith("\r\n\r\n{}")));
}

TEST_F(Web, KeepsItsHeadersFromAnotherHost)
{
    const RawServer other(SayHello);
    const RawServer first(
        [&](const Connection& client) {
            (client.request.starts_with("POST /old ") ? RedirectTo("/new", 307) : RedirectTo(other.address(), 303))(
                client);
        });
    const WebResponse answer = Fetch({.method = "POST",
        .url = first.address() + "/old",
        .headers = {{"Token", "secret"}},
        .userAgent = "cat",
        .body = "private"});
    EXPECT_EQ(answer.body, "hello");
    EXPECT_THAT(first.requests().at(1), AllOf(StartsWith("POST /new "), HasSubstr("secret"), EndsWith("private")));
    EXPECT_THAT(other.requests(), ElementsAre(AllOf(StartsWith("GET / "), HasSubstr("cat"), Not(HasSubstr("secret")),
                                      Not(HasSubstr("private")))));
}

TEST_F(Web, KeepsWhatWasPostedFromAnotherHost)
{
    const RawServer other(SayHello);
    for (const std::string method : {"POST", "PUT"})
        for (const int status : {302, 307, 308})
        {
            const RawServer first(RedirectTo(other.address(), status));
            EXPECT_THAT(Fetch({.method = method, .url = first.address(), .body = "private"}).error,
                HasSubstr("what was posted"));
        }
    EXPECT_THAT(other.requests(), IsEmpty());
}

TEST_F(Web, RefusesWhatMustNotBeSent)
{
    const RawServer server(SayHello);
    const std::string& url = server.address();
    // In turn: no address, two schemes that are not for the web, no scheme at all, a line break in
    // the address, no method, and a line break in a header, which would start a header of its own.
    const WebRequest requests[] = {{.url = ""}, {.url = "file:///etc/passwd"}, {.url = "ftp://127.0.0.1/"},
        {.url = url.substr(url.find("127"))}, {.url = url + "/a\r\nb"}, {.method = "", .url = url},
        {.url = url, .headers = {{"Token", "a\r\nInjected: b"}}}};
    for (const WebRequest& request : requests)
        EXPECT_NE(Fetch(request).error, "") << request.url;
    engine->application().simulatedNetwork = Network::None;
    EXPECT_NE(Fetch({.url = url}).error, "");
    EXPECT_THAT(server.requests(), IsEmpty());
}

TEST_F(Web, LetsGoOfWhatIsAbortedOrLeftAtTheEnd)
{
    // The server takes one connection after the other, and each only once the client has hung up.
    const RawServer server(SayNothing);
    const int id = Send({.url = server.address()});
    RunUntil([&] { return server.requests().size() == 1; });
    WebClient::instance().Abort(id);
    RunAfter(TIME_OUT);

    Send({.url = server.address()});
    // The second request is read only after the first connection has ended, so reaching two proves
    // that Abort hung up.
    RunUntil([&] { return server.requests().size() == 2; });
    // The engine must close the open connection as it goes, or the server's destructor would wait
    // for ever.
    engine.reset();
    EXPECT_THAT(answers, IsEmpty());
}

TEST_F(Web, DeliversWhatCameWhileNoFrameRan)
{
    const RawServer server(SayHello);
    Send({.url = server.address()});
    WebClient::instance().WaitForAnswers();
    // The clock jumps far past the time-out before the next frame. As the answer is already there,
    // it must be delivered and not a failure.
    RunAfter(100 * TIME_OUT);
    EXPECT_THAT(answers, ElementsAre(Field(&WebResponse::body, "hello")));
}
