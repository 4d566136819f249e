#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/scene/Ref.h"

/// Ends a subscription when it goes. Keep it as a field of whatever the callback touches.
class Subscription
{
public:
    Subscription() = default;
    explicit Subscription(std::weak_ptr<bool> isSubscribed) : isSubscribed(std::move(isSubscribed)) {}
    Subscription(Subscription&& other) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept
    {
        End();
        isSubscribed = std::move(other.isSubscribed);
        return *this;
    }
    ~Subscription() { End(); }

    void End()
    {
        if (auto flag = isSubscribed.lock())
            *flag = false;
        isSubscribed.reset();
    }

private:
    std::weak_ptr<bool> isSubscribed;
};

/// Calls everybody who subscribed, in the order in which they did.
///
/// A trigger calls each listener once that was subscribed when it began and still is when its turn comes, whatever the
/// listeners do meanwhile: subscribe, unsubscribe, trigger again, destroy each other or the event. A listener whose
/// object is gone is forgotten; one that throws is reported and the others are called.
template <class... Args>
class Event
{
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    /// What a listener holds may still ask for the event when it goes.
    ~Event() { const std::shared_ptr<State> former = std::exchange(state, nullptr); }

    /// The subscription dies with the target. False when that operation of that target listens already.
    template <class Target, class Class>
    requires std::derived_from<Target, Referable>
    bool Subscribe(Target* target, void (Class::*operation)(Args...))
    {
        if (Find(IdentityOf(target, operation)))
            return false;
        Listener listener;
        listener.target = AnyRef(target);
        listener.identity = IdentityOf(target, operation);
        listener.call = [target, operation](Args... args) { (target->*operation)(args...); };
        Add(std::move(listener));
        return true;
    }

    template <class Target, class Class>
    void Unsubscribe(Target* target, void (Class::*operation)(Args...))
    {
        if (Listener* listener = Find(IdentityOf(target, operation)))
            *listener->isSubscribed = false;
    }

    /// For callables that have no object of their own: they listen for as long as the answer lives.
    [[nodiscard]] Subscription Subscribe(std::function<void(Args...)> callable)
    {
        Listener listener;
        listener.call = std::move(callable);
        return Subscription(Add(std::move(listener)));
    }

    /// Listens for as long as the event lives, or until `ClearAll`. The same callable may listen twice.
    void AddListener(std::function<void(Args...)> callable)
    {
        Listener listener;
        listener.call = std::move(callable);
        Add(std::move(listener));
    }

    void ClearAll()
    {
        // Forgotten last of all: a listener may own what owns this event.
        const std::shared_ptr<State> former = std::exchange(state, nullptr);
        if (former)
            for (auto& listener : former->listeners)
                *listener->isSubscribed = false;
    }

    /// Ends the subscriptions of targets that are gone, as a trigger does anyway; the answer is how many there were.
    int ForgetLostTargets()
    {
        int count = 0;
        if (state)
            for (auto& listener : state->listeners)
                if (*listener->isSubscribed && !listener->IsListening())
                    *listener->isSubscribed = false, ++count;
        return count;
    }

    bool HasListeners() const
    {
        return state && std::any_of(state->listeners.begin(), state->listeners.end(),
                            [](const auto& listener) { return listener->IsListening(); });
    }

    void Trigger(Args... args)
    {
        if (!state || state->listeners.empty())
            return;

        // A listener may destroy the event; what it was made of stays until we are through.
        const std::shared_ptr<State> current = state;
        ++current->depth;
        const std::size_t count = current->listeners.size();
        for (std::size_t index = 0; index < count; ++index)
        {
            Listener& listener = *current->listeners[index];
            if (!listener.IsListening())
                continue;
            if (listener.call)
                Guarded("Event listener", [&] { listener.call(args...); });
            else
                Console::Warning("Invoking event with a null delegate [" + std::to_string(index) + "]");
        }
        --current->depth;
        current->TakeEnded();
    }

private:
    /// The same operation of the same object. Compared by value: addresses may be used again.
    struct Identity
    {
        int objectId = 0;
        std::type_index operationType = typeid(void);
        std::array<unsigned char, 16> operation{};

        bool operator==(const Identity&) const = default;
    };

    struct Listener
    {
        AnyRef target;
        Identity identity;
        std::function<void(Args...)> call;
        std::shared_ptr<bool> isSubscribed = std::make_shared<bool>(true);

        bool IsListening() const { return *isSubscribed && (identity.objectId == 0 || target.IsAlive()); }
    };

    struct State
    {
        std::vector<std::unique_ptr<Listener>> listeners;
        int depth = 0;

        /// For the caller to let go last of all: what they hold may subscribe or trigger when it goes.
        std::vector<std::unique_ptr<Listener>> TakeEnded()
        {
            std::vector<std::unique_ptr<Listener>> ended;
            if (depth > 0)
                return ended;
            for (auto& listener : listeners)
                if (!listener->IsListening())
                    ended.push_back(std::move(listener));
            if (!ended.empty())
                std::erase(listeners, nullptr);
            return ended;
        }
    };

    template <class Class>
    static Identity IdentityOf(const Referable* target, void (Class::*operation)(Args...))
    {
        Identity identity{target->objectId(), typeid(operation), {}};
        static_assert(sizeof operation <= sizeof identity.operation);
        std::memcpy(identity.operation.data(), &operation, sizeof operation);
        return identity;
    }

    Listener* Find(const Identity& identity)
    {
        if (state)
            for (auto& listener : state->listeners)
                if (listener->identity == identity && listener->IsListening())
                    return listener.get();
        return nullptr;
    }

    std::weak_ptr<bool> Add(Listener listener)
    {
        if (!state)
            state = std::make_shared<State>();
        const auto ended = state->TakeEnded();
        state->listeners.push_back(std::make_unique<Listener>(std::move(listener)));
        return state->listeners.back()->isSubscribed;
    }

    std::shared_ptr<State> state;
};
