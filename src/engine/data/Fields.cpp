#include "engine/data/Fields.h"

#include <algorithm>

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
