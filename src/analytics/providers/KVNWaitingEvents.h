#pragma once

#include <deque>

/// Events that can't be sent yet, oldest first. When there are too many the oldest are lost.
template <class Waiting, std::size_t LIMIT = 100>
class KVNWaitingEvents
{
public:
    void Add(Waiting event)
    {
        events.push_back(std::move(event));
        if (events.size() > LIMIT)
            events.pop_front();
    }

    /// Stops at the first one for which the function answers false; that one goes on waiting. One that throws is lost.
    template <class Send>
    void SendAll(Send send)
    {
        while (!events.empty())
        {
            Waiting event = std::move(events.front());
            events.pop_front();
            if (!send(event))
                return events.push_front(std::move(event));
        }
    }

    void Clear() { events.clear(); }

private:
    std::deque<Waiting> events;
};
