#pragma once

#include <string>

#include "engine/basics/Console.h"
#include "engine/scene/Event.h"

/// Tells everybody who subscribed that something has happened: `KVNEvent<int, bool>` with a number and a yes or no.
///
/// Calls each listener once, in the order of subscription, whatever the listeners do meanwhile. Subscribing twice or
/// leaving without unsubscribing does no harm; developers are told, since it is often a mistake. Main thread only.
template <class... Args>
class KVNEvent : public Event<Args...>
{
public:
    bool logMultipleSubscribes = true;

    template <class Target, class Class>
    void Subscribe(Target* target, void (Class::*operation)(Args...))
    {
        if (!Event<Args...>::Subscribe(target, operation) && logMultipleSubscribes)
            Console::Warning("Unable to register event as listener was already added");
    }
    [[nodiscard]] Subscription Subscribe(std::function<void(Args...)> callable)
    {
        return Event<Args...>::Subscribe(std::move(callable));
    }

    void Trigger(Args... args)
    {
        for (int lost = this->ForgetLostTargets(); lost > 0; --lost)
            Console::Warning("Invoking event with null target, make sure it is unsubscribed in DoDestroy");
        Event<Args...>::Trigger(args...);
    }
};
