#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// Whatever others may look at without keeping it alive: scene objects, components, and everything that listens to
/// events. Main thread only.
class Referable
{
public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    /// Never given to another object again while the program runs.
    int objectId() const { return _objectId; }

private:
    template <class T>
    friend class Ref;
    friend class AnyRef;

    int _objectId;
    std::uint32_t slot;
};

/// Thrown when somebody uses a `Ref` whose target is gone.
class EmptyRefError : public std::logic_error
{
public:
    /// Takes the type of a pointer to the target, since that is known everywhere.
    explicit EmptyRefError(const std::type_info& pointer);
};

/// What a `Ref` knows of its target whatever the type: whether that very object still lives.
class AnyRef
{
public:
    AnyRef() = default;
    explicit AnyRef(const Referable* target);

    bool IsAlive() const;
    explicit operator bool() const { return IsAlive(); }
    bool operator==(const AnyRef&) const = default;

private:
    std::uint32_t slot = 0, generation = 0;
};

/// Looks at an object that somebody else owns. It reads as empty once its target is destroyed, and throws
/// `EmptyRefError` when an empty one is used. `T` may also be an interface that such objects implement.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : life(LifeOf(target)), target(target) {}
    Ref(T& target) : Ref(&target) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}

    /// The target, or null once it is gone. For the moment only: don't keep it.
    T* get() const { return life.IsAlive() ? target : nullptr; }
    explicit operator bool() const { return life.IsAlive(); }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!life.IsAlive())
            throw EmptyRefError(typeid(T*));
        return *target;
    }

    /// All empty ones are equal, whatever they once looked at.
    friend bool operator==(const Ref& left, const Ref& right) { return left.get() == right.get(); }
    friend bool operator==(const Ref& left, const T* right) { return left.get() == right; }
    friend bool operator==(const Ref& left, std::nullptr_t) { return !left; }

private:
    static AnyRef LifeOf(T* target)
    {
        if constexpr (std::derived_from<T, Referable>)
            return AnyRef(target);
        else
            return target ? AnyRef(&dynamic_cast<const Referable&>(*target)) : AnyRef();
    }

    AnyRef life;
    T* target = nullptr;
};

/// A callback for later, which does nothing once its owner is gone. So a lambda in it may capture `this`:
///
///     request.Send(WhileAlive(this, [this](const Answer& answer) { Show(answer); }));
///     timer.Start(WhileAlive(this, &Popup::Close));
template <class Owner, class Call>
auto WhileAlive(Owner* owner, Call call)
{
    if constexpr (std::is_member_function_pointer_v<Call>)
        return WhileAlive(owner, std::bind_front(call, owner));
    else
        return [life = Ref<Owner>(owner), call = std::move(call)]<class... Arguments>(
                   Arguments&&... arguments) -> std::enable_if_t<std::is_invocable_v<const Call&, Arguments...>>
        {
            if (life)
                call(std::forward<Arguments>(arguments)...);
        };
}
