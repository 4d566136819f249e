#include "robots/TestServer.h"

#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/files/Assets.h"
#include "engine/system/Clock.h"
#include "engine/web/WebAddress.h"
#include "engine/web/WebClient.h"
#include "server/StandInTransport.h"

namespace
{
// The order of the fields matters, as some callers fill them by position. Rules don't combine:
// Delay and then CutShort on the same path leaves only the cut.
struct Rule
{
    std::string path;
    /// With it the server isn't asked.
    std::optional<WebResponse> answer;
    std::function<void(WebResponse&)> change;
    double delay = 0;
};

struct State
{
    std::vector<Rule> rules;
    // Shared with the transport's pending exchanges, which write the status later, even when
    // ForgetReceived has emptied this list.
    std::vector<std::shared_ptr<TestServer::Request>> received;
    std::chrono::seconds clockShift{0};
    std::filesystem::path contentFolder;
} state;

bool IsBelow(const std::string& path, std::string_view top)
{
    // The added slashes make it compare whole segments: "/daily/3" lies below "/daily", but
    // "/dailyx" does not.
    return top == "/" || (path + "/").starts_with(std::string(top) + (top.ends_with('/') ? "" : "/"));
}

/// It takes the place of all rules for what lies below its path.
void AddRule(Rule rule)
{
    std::erase_if(state.rules, [&](const Rule& older) { return IsBelow(older.path, rule.path); });
    state.rules.push_back(std::move(rule));
}

Rule FindRule(const WebAddress& address)
{
    // Searched from the back, so a new narrow rule wins over an older wide one, which AddRule
    // leaves in place.
    const auto last = std::find_if(
        state.rules.rbegin(), state.rules.rend(), [&](const Rule& rule) { return IsBelow(address.path, rule.path); });
    Rule rule = last == state.rules.rend() ? Rule() : *last;
    // The rule's delay is kept, so an unreachable host can also fail late.
    if (!rule.answer && !address.IsInDomain(StandInTransport::DOMAIN_NAME) && !address.IsLoopback())
        rule.answer = WebResponse::Failure("Could not resolve host: " + address.host);
    return rule;
}

/// Lies between the game and the way to the server, where everything happens on the main thread.
class MisbehavingTransport : public WebTransport
{
public:
    // The shift is read at each call, so ShiftClock also acts on a transport that exists already;
    // the folder is read just once, here. The clock must outlive the transport.
    explicit MisbehavingTransport(const Clock& clock)
        : clock(clock), server({.contentFolder = state.contentFolder,
                            .now = [&clock] { return clock.CalendarNow() + state.clockShift; }})
    {
    }

    void Start(int id, WebRequest request, WebCompletion completion) override
    {
        const WebAddress address = WebAddress::Parse(request.url).value();
        const Rule rule = FindRule(address);
        // A delay of 4 seconds with a time-out of 3 becomes infinite, so the client's own time-out
        // has to end the wait; with a time-out of 10 the answer is due after 4. A time-out of 0
        // sets no limit.
        const bool isTooLate = request.timeOutSeconds > 0 && rule.delay >= request.timeOutSeconds;
        const auto received = std::make_shared<TestServer::Request>(
            TestServer::Request{request, address.host, address.path, address.query});
        // This has to stand before the server is asked, because its callback looks the id up with
        // at(), which throws when the entry is missing.
        pending[id] = {std::move(completion), rule.answer, isTooLate ? INFINITY : clock.Now() + rule.delay, received};
        state.received.push_back(received);
        if (rule.answer)
            return;
        server.Start(id, std::move(request),
            [this, id, change = rule.change](WebResponse response)
            {
                if (change)
                    change(response);
                pending.at(id).response = std::move(response);
            });
    }

    void Abort(int id) override
    {
        // The id goes to the server even if a rule answered in its place, so the server has to put
        // up with an id it was never given. It must not call back afterwards, as the entry is
        // gone.
        pending.erase(id);
        server.Abort(id);
    }

    void DeliverAnswers() override
    {
        // Comes first, so that answers arriving now without a delay are handed over in this same
        // call.
        server.DeliverAnswers();
        std::vector<int> due;
        for (const auto& [id, exchange] : pending)
            if (exchange.response && clock.Now() >= exchange.dueTime)
                due.push_back(id);
        // Completions may start or abort requests and so change the map; that is why the ids are
        // gathered beforehand. Extracting keeps the exchange alive during its own completion, and
        // skips one that an earlier completion has aborted.
        for (const int id : due)
            if (const auto node = pending.extract(id))
            {
                const Exchange& exchange = node.mapped();
                exchange.request->status = exchange.response->status;
                exchange.completion(*exchange.response);
            }
    }

    void WaitForAnswers() override { server.WaitForAnswers(); }

private:
    struct Exchange
    {
        WebCompletion completion;
        std::optional<WebResponse> response;
        double dueTime = 0;
        std::shared_ptr<TestServer::Request> request;
    };

    const Clock& clock;
    StandInTransport server;
    std::map<int, Exchange> pending;
};
}  // namespace

std::string TestServer::Request::HeaderValue(std::string_view name) const
{
    // The first header of that name counts, and upper and lower case must match.
    const auto found = std::ranges::find(headers, name, &Header::first);
    return found == headers.end() ? "" : found->second;
}

std::vector<TestServer::Request> TestServer::Received(std::string_view path)
{
    // These are copies: a status that is still 0 here stays so, and a later answer shows only in a
    // new call.
    std::vector<Request> requests;
    for (const auto& request : state.received)
        if (IsBelow(request->path, path))
            requests.push_back(*request);
    return requests;
}

int TestServer::Count(std::string_view path)
{
    return static_cast<int>(Received(path).size());
}

void TestServer::ForgetReceived()
{
    state.received.clear();
}

void TestServer::Answer(std::string path, std::string body, int status)
{
    // The body doesn't come through CurlTransport, so its size limit is applied here; the given
    // status is then dropped.
    AddRule({std::move(path), body.size() > CurlTransport::LARGEST_ANSWER
                                  ? WebResponse::Failure("The answer is too large")
                                  : WebResponse{.status = status, .body = std::move(body)}});
}

void TestServer::Refuse(std::string path, int status)
{
    Answer(std::move(path), "", status);
}

void TestServer::Redirect(std::string path, std::string location, int status)
{
    AddRule({std::move(path), WebResponse{.status = status, .location = std::move(location)}});
}

void TestServer::Drop(std::string path)
{
    AddRule({std::move(path), WebResponse::Failure("Connection reset by peer")});
}

void TestServer::Delay(std::string path, double seconds)
{
    AddRule({.path = std::move(path), .delay = seconds});
}

void TestServer::Hang(std::string path)
{
    Delay(std::move(path), INFINITY);
}

void TestServer::CutShort(std::string path)
{
    // Rounds down, so five bytes become two; the status stays.
    Alter(std::move(path), [](WebResponse& response) { response.body.resize(response.body.size() / 2); });
}

void TestServer::Patch(std::string path, std::string jsonMergePatch)
{
    // The patch is parsed right away, so a malformed one throws in the caller and not when an
    // answer arrives.
    Alter(std::move(path),
        [patch = nlohmann::json::parse(jsonMergePatch)](WebResponse& response)
        {
            // Text that isn't JSON gives a discarded value, which is no object either, so such
            // answers pass unchanged.
            auto json = nlohmann::json::parse(response.body, nullptr, /*allow_exceptions*/ false);
            if (!json.is_object())
                return;
            json.merge_patch(patch);
            response.body = json.dump();
        });
}

void TestServer::Alter(std::string path, std::function<void(WebResponse&)> change)
{
    AddRule({.path = std::move(path), .change = std::move(change)});
}

void TestServer::Behave(std::string path)
{
    // An empty rule is added, since removing rules would not be enough: after Refuse("/", 500),
    // Behave("/time") must override the wider one.
    AddRule({std::move(path)});
}

void TestServer::ShiftClock(std::chrono::seconds ahead)
{
    // Replaces the earlier shift and doesn't add to it.
    state.clockShift = ahead;
}

void TestServer::UseContent(std::filesystem::path folder)
{
    state.contentFolder = std::move(folder);
}

void TestServer::Reset()
{
    state = {.contentFolder = Assets::Path("server")};
    WebClient::makeTransport = [](const Clock& clock) { return std::make_unique<MisbehavingTransport>(clock); };
}
