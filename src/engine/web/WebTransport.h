#pragma once

#include "engine/web/WebRequest.h"

/// Carries a request to a server and its answer back. Redirects and time-outs are the `WebClient`'s business, which
/// calls it on the main thread only.
class WebTransport
{
public:
    virtual ~WebTransport() = default;

    /// The address is one that `WebAddress` accepts. The id is new each time, and higher.
    virtual void Start(int id, WebRequest request, WebCompletion completion) = 0;
    /// Its completion won't be called. An id that has ended is fine.
    virtual void Abort(int id) = 0;
    /// Calls the completions of what has arrived, oldest request first. Never waits.
    virtual void DeliverAnswers() = 0;
    /// Returns once everything that is under way has arrived.
    virtual void WaitForAnswers() = 0;
};
