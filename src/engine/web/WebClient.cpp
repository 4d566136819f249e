/*
 * Sends web requests through a transport, follows their redirects and gives each completion its
 * response. Send files an exchange under its id and StartTransfer hands it to the transport, or
 * notes a refusal if that can't be done. DeliverAnswers, called for the frame, first lets the
 * transport deliver, which leads through HandleAnswer to Complete or FollowRedirect, and then
 * fails what was refused or is late. An exchange lives in `exchanges` until Complete or Abort
 * takes it out.
 */
#include "engine/web/WebClient.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/web/CurlTransport.h"
#include "engine/web/WebAddress.h"

namespace
{
/// The request is dealt with, and its answer lies elsewhere.
constexpr int SEE_OTHER = 303;

bool IsWord(std::string_view text)
{
    // A colon would end a header's name too early, and a blank would split the request's first
    // line.
    return !text.empty() &&
           std::ranges::all_of(text, [](char sign) { return sign > ' ' && sign <= '~' && sign != ':'; });
}

/// A line break in a header's value would begin another header.
bool IsOneLine(std::string_view text)
{
    // Taken as unsigned, since bytes beyond ASCII would be negative where char is signed, and
    // UTF-8 would be refused.
    return std::ranges::none_of(text, [](unsigned char byte) { return byte < ' '; });
}

/// Why it can't be sent; nothing, usually.
std::string FindRefusal(const WebRequest& request)
{
    if (!WebAddress::Parse(request.url))
        return "This is no http or https address";
    const auto isSound = [](const WebRequest::Header& header)
    { return IsWord(header.first) && IsOneLine(header.second); };
    if (!IsWord(request.method) || !IsOneLine(request.userAgent + request.contentType) ||
        !std::ranges::all_of(request.headers, isSound))
        return "The request has a malformed method or header";
    if (Engine::instance().application().simulatedNetwork == Network::None)
        return "There is no network";
    return {};
}

bool IsRedirect(const WebResponse& response)
{
    constexpr int statuses[] = {301, 302, 303, 307, 308};
    // Without a location there is nowhere to go, so such a response is delivered like any other.
    return std::ranges::count(statuses, response.status) > 0 && !response.location.empty();
}

/// Browsers go on with a GET there. Its 200, from a maintenance page perhaps, would confirm what nobody has received.
bool WouldDropThePost(const std::string& method, int redirectStatus)
{
    return redirectStatus < SEE_OTHER && method == "POST";
}
}  // namespace

std::function<std::unique_ptr<WebTransport>(const Clock&)> WebClient::makeTransport = [](const Clock&)
{ return std::make_unique<CurlTransport>(); };

WebClient& WebClient::instance()
{
    return Engine::instance().Service<WebClient>();
}

WebClient::WebClient() : clock(Engine::instance().clock()) {}

WebClient::~WebClient() = default;

int WebClient::Send(WebRequest request, WebCompletion completion)
{
    const int id = ++lastId;
    Exchange& exchange = exchanges[id];
    // No time ever reaches infinity, so a time-out of 0 never ends the request.
    exchange.deadline = request.timeOutSeconds > 0 ? clock.Now() + request.timeOutSeconds : INFINITY;
    exchange.request = std::move(request);
    exchange.completion = std::move(completion);
    StartTransfer(id, exchange);
    return id;
}

void WebClient::StartTransfer(int id, Exchange& exchange)
{
    // A refusal is only noted here. Calling the completion at once would run it inside Send,
    // before the caller knows the id.
    exchange.refusal = FindRefusal(exchange.request);
    if (!exchange.refusal.empty())
        return;
    exchange.request.url = WebAddress::Parse(exchange.request.url)->url;
    try
    {
        if (!transport)
            transport = makeTransport(clock);
        // Each hop gets a transfer id of its own, while the caller's id stays the same throughout.
        exchange.transferId = ++lastTransferId;
        // The transport gets a copy of the request, because a redirect needs the original. The
        // callback captures the id and not the exchange, which may be gone by then.
        transport->Start(exchange.transferId, exchange.request,
            [this, id](WebResponse response) { HandleAnswer(id, std::move(response)); });
    }
    catch (const std::exception& problem)
    {
        ReportException("Web request", problem);
        exchange.refusal = problem.what();
    }
}

void WebClient::Abort(int id)
{
    const auto exchange = exchanges.extract(id);
    if (exchange && transport)
        transport->Abort(exchange.mapped().transferId);
}

void WebClient::DeliverAnswers()
{
    if (exchanges.empty())
        return;
    // What the completions send waits for the next frame, or one that tries again would never let go.
    const int lastOldId = lastId;
    // First, since what came while the game was paused is not late.
    if (transport)
        transport->DeliverAnswers();

    for (auto next = exchanges.begin(); next != exchanges.end() && next->first <= lastOldId;)
    {
        const int id = next->first;
        if (!next->second.refusal.empty())
            Complete(id, WebResponse::Failure(next->second.refusal));
        else if (clock.Now() >= next->second.deadline)
            Complete(id, WebResponse::Failure("The request timed out"));
        // A completion may send or abort other requests, and Complete erases this one, so the
        // iterator can't be trusted any more. The search by id finds the next one whatever has
        // changed.
        next = exchanges.upper_bound(id);
    }
}

void WebClient::WaitForAnswers()
{
    if (transport && !exchanges.empty())
        transport->WaitForAnswers();
}

void WebClient::HandleAnswer(int id, WebResponse response)
{
    if (IsRedirect(response))
        FollowRedirect(id, response);
    else
        Complete(id, std::move(response));
}

void WebClient::FollowRedirect(int id, const WebResponse& response)
{
    Exchange& exchange = exchanges.at(id);
    WebRequest& request = exchange.request;
    const WebAddress from = WebAddress::Parse(request.url).value();
    const std::optional<WebAddress> to = from.Resolve(response.location);
    if (!to)
        return Complete(id, WebResponse::Failure("A redirect leads to no http or https address"));
    // The fifth redirect is still followed; the sixth fails.
    if (++exchange.numRedirects > MOST_REDIRECTS)
        return Complete(id, WebResponse::Failure("There are too many redirects"));
    if (from.scheme == "https" && to->scheme == "http")
        return Complete(id, WebResponse::Failure("A redirect leads from https to http"));
    if (WouldDropThePost(request.method, response.status))
        return Complete(id, WebResponse::Failure("A redirect would drop what was posted"));

    // Done before the origin is compared: a PUT answered with 303 goes on to another server as a
    // GET without its body, while one answered with 307 still has its body there and fails.
    if (response.status == SEE_OTHER && request.method != "HEAD")
    {
        request.method = "GET";
        request.body.reset();
    }
    if (!to->HasSameOrigin(from))
    {
        if (request.body)
            return Complete(id, WebResponse::Failure("A redirect would hand what was posted to another server"));
        // They may hold what is meant for the first server alone, such as a login.
        request.headers.clear();
    }
    request.url = to->url;
    // The deadline and the count of redirects stay in the exchange, so a new hop doesn't start
    // them afresh. If it is refused, the loop in DeliverAnswers reports that.
    StartTransfer(id, exchange);
}

void WebClient::Complete(int id, WebResponse response)
{
    // The completion is moved out before Abort destroys the exchange, and runs after it, so that
    // it finds the request already gone. Abort also stops a transfer that is still running after a
    // time-out.
    const WebCompletion completion = std::move(exchanges.at(id).completion);
    Abort(id);
    if (completion)
        Guarded("Web request", [&] { completion(std::move(response)); });
}
