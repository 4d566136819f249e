#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ValueTypes.h"
#include "engine/scene/Component.h"

/// The fields of a component or record that data files may set, each named once.
///
///     void VYKHeaderField::DeclareFields(FieldList& fields)
///     {
///         fields.Add("title", &VYKHeaderField::_title);
///         fields.Need("label", &VYKHeaderField::label);
///         fields.AddOperation("ShowDetails", &VYKHeaderField::ShowDetails);
///     }
///
/// From this one declaration come loading a template, copying a tree, JSON in declaration order, and the check that
/// every template fits its classes. A field may be
///
///     bool, a number, text                   in a data file: true  12  0.5  any text
///     Vector2, Vector3, Vector4, Rect        0.5 1
///     Color                                  #FF7A59 or, with its alpha, #FF7A5980
///     Quaternion                             0 0 90 (Euler degrees)
///     an enumeration with names              Left; several when they are flags: Top Left
///     std::optional<T>                       like T; empty when not given
///     std::vector<T>                         items with commas between them, or one element for each item
///     a record: a struct with DeclareFields  an element with the record's fields; a base with fields stands first
///     Ref<SceneObject>, Ref<a component>     the way to the object: label, panel/label, ../icon, from the top /panel
///     std::shared_ptr<an asset>              the asset's path below assets/
///     TemplatePath                           a screen's path below assets/, read when it is first wanted
///     UIEvent                                the operations to call
///
/// Another type that is written as a word joins by two functions beside it: `void FromText(std::string_view, T&)`,
/// which throws a `FieldError` for a text that doesn't fit, and `std::string ToText(const T&)`. An asset is a class
/// with a static `Load(path)`.
class FieldList
{
public:
    struct Field
    {
        std::string name;
        const ValueType& type;
        /// Finds the field's value in its owner, a `Component*` or a pointer to a record.
        std::function<void*(void* owner)> valueIn;
        bool isNeeded = false;
    };

    struct Operation
    {
        std::string name;
        std::function<void(Component&)> call;
    };

    template <class Owner, class Value>
    void Add(std::string name, Value Owner::*member)
    {
        _fields.push_back({std::move(name), ValueTypeOf<Value>(),
            [member](void* owner) -> void* { return &(OwnerFrom<Owner>(owner)->*member); }});
    }

    /// A field without which its owner can't work: a reference, asset, text or list that must not be empty. A component
    /// whose file lacks it is reported and left out, and with it those that need that component. So code may use a
    /// needed field without asking.
    template <class Owner, class Value>
    void Need(std::string name, Value Owner::*member)
    {
        Add(std::move(name), member);
        _fields.back().isNeeded = true;
    }

    /// An operation that a button or toggle in a data file may call.
    template <class Owner>
    void AddOperation(std::string name, void (Owner::*operation)())
    {
        _operations.push_back(
            {std::move(name), [operation](Component& component) { (static_cast<Owner&>(component).*operation)(); }});
    }

    const std::vector<Field>& fields() const { return _fields; }
    const std::vector<Operation>& operations() const { return _operations; }
    /// The first needed field that is empty, also inside others: "skins.2.model". No text when all is there.
    std::string FindLack(void* owner) const;
    /// Null when there is none of that name.
    const Field* Find(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;

private:
    template <class Owner>
    static Owner* OwnerFrom(void* owner)
    {
        if constexpr (std::derived_from<Owner, Component>)
            return static_cast<Owner*>(static_cast<Component*>(owner));
        else
            return static_cast<Owner*>(owner);
    }

    std::vector<Field> _fields;
    std::vector<Operation> _operations;
};

template <class T>
const FieldList& FieldsOf()
{
    static const FieldList fields = []
    {
        FieldList fresh;
        T::DeclareFields(fresh);
        return fresh;
    }();
    return fields;
}
