#pragma once

#include <map>
#include <memory>

#include "engine/scene/Ref.h"
#include "engine/web/WebRequest.h"

class Clock;
class WebTransport;

/// HTTP and HTTPS requests. Each is answered exactly once, at the beginning of a later frame, whatever goes wrong.
///
/// Time-outs run by the engine's clock. Nothing is started before the first request, and the end of the program waits
/// for none. Main thread only.
class WebClient : public Referable
{
public:
    static constexpr int MOST_REDIRECTS = 5;

    /// Makes the way out, with the first request. A program may put something between the game and the network.
    static std::function<std::unique_ptr<WebTransport>(const Clock& clock)> makeTransport;

    /// The engine's.
    static WebClient& instance();

    WebClient();
    ~WebClient() override;

    /// The answer is the id by which it can be aborted.
    int Send(WebRequest request, WebCompletion completion);
    /// Its completion won't be called. One that has ended is fine.
    void Abort(int id);

    /// For the frame.
    void DeliverAnswers();
    /// For whoever plays on a manual clock, by which a server takes no time: the next frame has the answers.
    void WaitForAnswers();

private:
    struct Exchange
    {
        /// Follows the redirects.
        WebRequest request;
        WebCompletion completion;
        double deadline = 0;
        /// Set when it is known to have failed, and only waits for the frame.
        std::string refusal;
        int transferId = 0;
        int numRedirects = 0;
    };

    void StartTransfer(int id, Exchange& exchange);
    void HandleAnswer(int id, WebResponse response);
    void FollowRedirect(int id, const WebResponse& response);
    void Complete(int id, WebResponse response);

    const Clock& clock;
    std::unique_ptr<WebTransport> transport;
    std::map<int, Exchange> exchanges;
    int lastId = 0, lastTransferId = 0;
};
