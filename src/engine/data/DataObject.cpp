#include "engine/data/DataObject.h"

#include <map>
#include <stdexcept>

namespace
{
/// Filled before `main` starts, in whatever order the source files come.
std::map<std::type_index, DataClass>& registeredClasses()
{
    static auto& instance = *new std::map<std::type_index, DataClass>;
    return instance;
}
}  // namespace

const DataClass* DataClass::Find(std::string_view name)
{
    for (const auto& [type, dataClass] : registeredClasses())
        if (dataClass.name == name)
            return &dataClass;
    return nullptr;
}

const DataClass& DataClass::Of(const DataObject& object)
{
    const auto found = registeredClasses().find(typeid(object));
    if (found == registeredClasses().end())
        throw std::logic_error("A class of data without REGISTER_DATA");
    return found->second;
}

bool DataClass::Register(DataClass dataClass, std::type_index type)
{
    return registeredClasses().emplace(type, std::move(dataClass)).second;
}

std::shared_ptr<DataObject> CopyDataObject(const DataObject& original)
{
    const DataClass& dataClass = DataClass::Of(original);
    std::shared_ptr<DataObject> copy = dataClass.make();
    void* const from = const_cast<DataObject*>(&original);
    for (const FieldList::Field& field : dataClass.fields().fields())
        field.type.Copy(field.valueIn(copy.get()), field.valueIn(from), {});
    return copy;
}

namespace ValueTypes
{
void AnyDataObject::ReadText(void*, std::string_view text, const DataSpot&) const
{
    throw FieldError("Expected " + Describe() + ", not \"" + std::string(text) + "\"");
}

void AnyDataObject::ReadElement(void* value, const DataSpot& spot) const
{
    const DataClass* dataClass = DataClass::Find(spot.element.name());
    const std::shared_ptr<DataObject> object = dataClass ? dataClass->make() : nullptr;
    if (!Set(value, object))
        return spot.file.Report(spot.element, spot.name + ": There is no such class of data for this field");

    ReadFields(dataClass->fields(), object.get(), spot);
    if (const std::string lack = dataClass->fields().FindLack(object.get()); !lack.empty())
    {
        spot.file.Report(spot.element, spot.name + ": It lacks " + lack);
        Set(value, nullptr);
    }
}
}  // namespace ValueTypes
