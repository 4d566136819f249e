#pragma once

#include <algorithm>
#include <any>
#include <functional>
#include <memory>
#include <mutex>
#include <type_traits>
#include <vector>

/// An event that may be raised, subscribed to and left on any thread. A raise calls those who were subscribed when it
/// began, in their order and on its own thread, and catches nothing.
template <class... Args>
class AdwardenEvent
{
public:
    /// The target unsubscribes before it goes, unless it outlives the event.
    template <class Target>
    void Subscribe(Target* target, void (Target::*operation)(const Args&...))
    {
        Change([&](List& list) { list.push_back({target, operation, std::bind_front(operation, target)}); });
    }

    /// Of several equal subscriptions, the latest ends.
    template <class Target>
    void Unsubscribe(Target* target, void (Target::*operation)(const Args&...))
    {
        const auto isEqual = [&](const Subscriber& subscriber)
        {
            const auto* known = std::any_cast<decltype(operation)>(&subscriber.operation);
            return subscriber.target == target && known && *known == operation;
        };
        Change(
            [&](List& list)
            {
                if (const auto found = std::find_if(list.rbegin(), list.rend(), isEqual); found != list.rend())
                    list.erase(std::next(found).base());
            });
    }

    void Raise(const Args&... args) const
    {
        std::unique_lock lock(mutex);
        const std::shared_ptr<const List> current = subscribers;
        lock.unlock();
        for (const Subscriber& subscriber : *current)
            subscriber.call(args...);
    }

private:
    struct Subscriber
    {
        const void* target;
        std::any operation;
        std::function<void(const Args&...)> call;
    };
    using List = std::vector<Subscriber>;

    /// On a copy, since a raise may be reading the list.
    void Change(const std::function<void(List&)>& change)
    {
        std::lock_guard lock(mutex);
        auto changed = std::make_shared<List>(*subscribers);
        change(*changed);
        subscribers = std::move(changed);
    }

    mutable std::mutex mutex;
    std::shared_ptr<const List> subscribers = std::make_shared<List>();
};
