/*
 * Keeps a registry of data classes by type, and uses it to make, read, check and copy objects
 * whose class is known only at run time. Loading goes from LoadDataObject through ReadDataObject
 * to ReadFields; a field that holds data comes back here through AnyDataObject, either for a file
 * of its own or for an element within. Loaded files are shared through a table of weak pointers.
 */
#include "engine/data/DataObject.h"

#include <map>
#include <stdexcept>

namespace
{
/// Filled before `main` starts, in whatever order the source files come.
std::map<std::type_index, DataClass>& registeredData()
{
    // Made on first use, so a registration in any source file finds it ready, and never deleted,
    // so it stays usable while other statics are destroyed.
    static auto& instance = *new std::map<std::type_index, DataClass>;
    return instance;
}
}  // namespace

const DataClass* DataClass::Find(std::string_view name)
{
    for (const auto& [type, dataClass] : registeredData())
        if (dataClass.name == name)
            return &dataClass;
    return nullptr;
}

std::string DataClass::DescribeAll()
{
    std::map<std::string, std::string> texts;
    for (const auto& [type, dataClass] : registeredData())
        texts[dataClass.name] = DescribeClass(dataClass.name, dataClass.fields());
    std::string all;
    for (const auto& [name, text] : texts)
        all += text;
    return all;
}

const DataClass& DataClass::Of(const DataObject& object)
{
    // typeid looks at the object's real class, so an unregistered subclass throws instead of being
    // taken for its base.
    const auto found = registeredData().find(typeid(object));
    if (found == registeredData().end())
        throw std::logic_error("A class of data without REGISTER_DATA");
    return found->second;
}

bool DataClass::Register(DataClass dataClass, std::type_index type)
{
    return registeredData().emplace(type, std::move(dataClass)).second;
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

namespace
{
/// Null, which is reported, when the element can't be read.
std::shared_ptr<DataObject> ReadDataObject(const SourceLocation& location)
{
    const DataClass* dataClass = DataClass::Find(location.element.name());
    if (!dataClass)
    {
        location.file.Report(location.element, location.name + ": There is no such class of data");
        return nullptr;
    }
    std::shared_ptr<DataObject> object = dataClass->make();
    ReadFields(dataClass->fields(), object.get(), location);
    // Comes before the check for needed fields, so DoLoad may still fill one.
    object->DoLoad();
    const std::string lack = dataClass->fields().FindLack(object.get());
    if (lack.empty())
        return object;
    location.file.Report(location.element, location.name + ": It lacks " + lack);
    return nullptr;
}
}  // namespace

std::shared_ptr<DataObject> LoadDataObject(const std::string& path)
{
    static auto& loaded = *new std::map<std::string, std::weak_ptr<DataObject>>;
    if (auto known = loaded[path].lock())
        return known;

    DataFile file(path);
    auto object = ReadDataObject({file, file.root(), file.root().name()});
    if (!object)
        throw std::runtime_error(path + ": This file holds no data");
    // Stored once reading has succeeded; a file that failed is tried anew next time.
    loaded[path] = object;
    return object;
}

std::optional<int> CheckDataObject(const std::string& path)
{
    DataFile file(path);
    if (!DataClass::Find(file.root().name()))
        return std::nullopt;
    // Reads afresh, past the table of loaded files, for the sake of the count. Mistakes inside
    // another file that a field names are counted by that file's own DataFile.
    ReadDataObject({file, file.root(), file.root().name()});
    return file.problemCount();
}

namespace ValueTypes
{
void AnyDataObject::ReadText(void* value, std::string_view path, const SourceLocation&) const
{
    std::shared_ptr<DataObject> object;
    try
    {
        if (!path.empty())
            object = LoadDataObject(std::string(path));
    }
    catch (const std::exception& problem)
    {
        // ReadFields catches only FieldError; another exception would end the reading of the outer
        // file.
        throw FieldError(problem.what());
    }
    // Set has already emptied the field when the kind is wrong. It also gives false for an empty
    // pointer, which is no mistake here, hence the second test.
    if (!Set(value, object) && object)
        throw FieldError(std::string(path) + " holds data of another kind");
}

void AnyDataObject::ReadElement(void* value, const SourceLocation& location) const
{
    const std::shared_ptr<DataObject> object = ReadDataObject(location);
    if (!Set(value, object) && object)
        location.file.Report(location.element, location.name + ": This field takes data of another kind");
}
}  // namespace ValueTypes
