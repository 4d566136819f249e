/*
 * Searches a class's declared fields and operations one by one in order of declaration, by name or
 * for the first needed field left empty.
 */
#include "engine/data/Fields.h"

#include <algorithm>

std::string FieldList::FindLack(void* owner) const
{
    for (const Field& field : _fields)
    {
        const void* value = field.valueIn(owner);
        if (field.isNeeded && field.type.IsEmpty(value))
            return field.name;
        // A field that isn't needed is asked too, since a record inside it may lack something. The
        // names join on the way out: "skins" and "2.model" give "skins.2.model".
        if (const std::string inner = field.type.FindLack(value); !inner.empty())
            return field.name + "." + inner;
    }
    return {};
}

const FieldList::Field* FieldList::Find(std::string_view name) const
{
    const auto found = std::find_if(_fields.begin(), _fields.end(), [&](auto& field) { return field.name == name; });
    return found == _fields.end() ? nullptr : &*found;
}

const FieldList::Operation* FieldList::FindOperation(std::string_view name) const
{
    const auto found =
        std::find_if(_operations.begin(), _operations.end(), [&](auto& operation) { return operation.name == name; });
    return found == _operations.end() ? nullptr : &*found;
}
