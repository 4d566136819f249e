#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Event.h"

/// The operations that a data file binds to an event.
class BoundOperations
{
public:
    void Call() const;

    void Read(std::string_view text, const SourceLocation& location);
    void CopyFrom(const BoundOperations& original, const CopiedObjects& copies);

private:
    struct Bound
    {
        Ref<Component> target;
        const FieldList::Operation* operation;
    };
    std::vector<Bound> operations;
};

/// Something that happens to a control, such as a click. Code subscribes as to every event; a data file names
/// operations that components have declared, and they are called first:
///
///     <Button onClick="Close"/>                           the nearest one above the button that is called so
///     <Button onClick="/page ShowNext, /door Open"/>      those of the objects at the end of these ways
template <class... Args>
class UIEvent : public Event<Args...>
{
public:
    void Trigger(Args... args)
    {
        boundOperations.Call();
        Event<Args...>::Trigger(args...);
    }

    BoundOperations boundOperations;
};

template <class... Args>
struct ValueTypes::Choose<UIEvent<Args...>>
{
    class Type : public SceneOnly
    {
    public:
        void ReadText(void* value, std::string_view text, const SourceLocation& location) const override
        {
            static_cast<UIEvent<Args...>*>(value)->boundOperations.Read(text, location);
        }
        void Copy(void* to, const void* from, const CopiedObjects& copies) const override
        {
            static_cast<UIEvent<Args...>*>(to)->boundOperations.CopyFrom(
                static_cast<const UIEvent<Args...>*>(from)->boundOperations, copies);
        }
        std::string Describe() const override { return "operations to call"; }
    };
    static auto Make() { return Type(); }
};
