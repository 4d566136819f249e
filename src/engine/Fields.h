#pragma once

#include <string>
#include <vector>

#include "engine/EnumNames.h"

/// The fields of a component or record that data files may set, each named once.
///
/// From this one declaration come loading a template, copying a tree, JSON in declaration order, and the check that
/// every template fits its classes.
class FieldList
{
public:
    template <class Owner, class Value>
    void Add(std::string name, Value Owner::*)
    {
        names.push_back(std::move(name));
    }

    /// An operation that a button or toggle in a data file may call.
    template <class Owner>
    void AddOperation(std::string name, void (Owner::*)())
    {
        names.push_back(std::move(name));
    }

private:
    std::vector<std::string> names;
};
