#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>

#include "engine/data/DataFile.h"
#include "engine/data/Fields.h"

/// Data whose class a file names, because every kind has fields of its own:
///
///     <stats>
///         <VYKGoalStatWinCount isProgressive="true"/>
///     </stats>
///
/// A field holds it as `std::shared_ptr<a base of its kinds>`, a list of them as a vector of such pointers. Where
/// several shall share one, it gets a file of its own, and the fields name that: `mapTheme="events/spring.xml"`. Each
/// class derives from this one first of all its bases, declares its fields and registers itself:
///
///     REGISTER_DATA(VYKGoalStatWinCount);  // at the top of the source file
class DataObject
{
public:
    /// Call the base class's first.
    static void DeclareFields(FieldList& fields) { fields.Add("name", &DataObject::name); }
    virtual ~DataObject() = default;
    /// When its fields have come from a file.
    virtual void DoLoad() {}

    std::string name;
};

/// What is known of a class of data: its name in files, how to make one, which fields it has.
class DataClass
{
public:
    template <std::derived_from<DataObject> T>
    static bool Register(std::string_view name)
    {
        return Register(
            {std::string(name), &FieldsOf<T>, [] { return std::shared_ptr<DataObject>(new T); }}, typeid(T));
    }
    /// Null when no class registered that name.
    static const DataClass* Find(std::string_view name);
    /// For designers: every class, with its fields.
    static std::string DescribeAll();
    /// Throws when the object's class didn't register.
    static const DataClass& Of(const DataObject& object);

    std::string name;
    const FieldList& (*fields)();
    std::shared_ptr<DataObject> (*make)();

private:
    static bool Register(DataClass dataClass, std::type_index type);
};

#define REGISTER_DATA(Class)                                                                                           \
    [[maybe_unused]] static const bool is##Class##Registered = DataClass::Register<Class>(#Class)

/// From a file below the assets folder, whose topmost element it is. The same path gives the same object for as long as
/// somebody holds it. What is wrong in the file is logged and left out; throws when nothing can be made of it.
std::shared_ptr<DataObject> LoadDataObject(const std::string& path);
/// Logs what is wrong in such a file, and gives the number of problems; nothing for a file that is no data.
std::optional<int> CheckDataObject(const std::string& path);

/// A fresh one of the same class with the same fields; what is no field is as in any fresh one. Data below it is
/// shared.
std::shared_ptr<DataObject> CopyDataObject(const DataObject& original);
template <std::derived_from<DataObject> T>
std::shared_ptr<T> CopyData(const T& original)
{
    return std::static_pointer_cast<T>(CopyDataObject(original));
}

namespace ValueTypes
{
class AnyDataObject : public SceneOnly
{
public:
    void ReadText(void* value, std::string_view path, const SourceLocation& location) const override;
    /// The element's name is the class. One that can't be read is reported and leaves the value empty.
    void ReadElement(void* value, const SourceLocation& location) const override;
    std::string Describe() const override { return "a file below assets/, or an element named after its class"; }

protected:
    /// False when it is none of the wanted kind.
    virtual bool Set(void* value, std::shared_ptr<DataObject> object) const = 0;
};

template <std::derived_from<DataObject> T>
struct Choose<std::shared_ptr<T>>
{
    class Type : public AnyDataObject
    {
    public:
        void Copy(void* to, const void* from, const CopiedObjects&) const override
        {
            *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
        }
        bool IsEmpty(const void* value) const override { return !*static_cast<const std::shared_ptr<T>*>(value); }

    protected:
        bool Set(void* value, std::shared_ptr<DataObject> object) const override
        {
            auto& pointer = *static_cast<std::shared_ptr<T>*>(value);
            pointer = std::dynamic_pointer_cast<T>(std::move(object));
            return pointer != nullptr;
        }
    };
    static auto Make() { return Type(); }
};
}  // namespace ValueTypes
