/*
 * Keeps the table of component classes by name, and makes components and field lists through the
 * function pointers that each class stored when its description was built.
 */
#include "engine/scene/ComponentClass.h"

#include <map>

#include "engine/data/DataFile.h"
#include "engine/data/Fields.h"

namespace
{
/// Filled before `main` starts, in whatever order the source files come.
std::map<std::string, const ComponentClass*, std::less<>>& registeredClasses()
{
    // Built at the first call, so a registration from any source file finds it ready.
    static auto& instance = *new std::map<std::string, const ComponentClass*, std::less<>>;
    return instance;
}
}  // namespace

const ComponentClass* ComponentClass::Find(std::string_view name)
{
    const auto found = registeredClasses().find(name);
    return found == registeredClasses().end() ? nullptr : found->second;
}

std::string ComponentClass::DescribeAll()
{
    std::string text;
    for (const auto& [name, componentClass] : registeredClasses())
        text += DescribeClass(name, componentClass->fields());
    return text;
}

bool ComponentClass::Register(const ComponentClass& componentClass, std::string_view name)
{
    componentClass._name = name;
    // The table stores a pointer, so the description must outlive it. If the name is taken, the
    // first class keeps it and the answer is false.
    return registeredClasses().emplace(name, &componentClass).second;
}

const FieldList& ComponentClass::fields() const
{
    if (!_fields)
    {
        FieldList fields;
        fields.Add("enabled", &Component::_isEnabled);
        declareFields(fields);
        _fields = std::make_shared<const FieldList>(std::move(fields));
    }
    return *_fields;
}

std::unique_ptr<Component> ComponentClass::Make() const
{
    auto component = make();
    // Set only after the constructor has run, so a constructor cannot ask for its class.
    component->_class = this;
    return component;
}
