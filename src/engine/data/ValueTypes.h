#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

// The machinery behind Fields.h: how values of each C++ type are read from data files, copied, and turned into JSON and
// back.

class FieldList;
struct SourceLocation;

using Json = nlohmann::ordered_json;

/// A text or number doesn't fit its field. Says what would.
class FieldError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

/// What each object and component of a tree became in the copy of that tree.
using CopiedObjects = std::unordered_map<const Referable*, Referable*>;

/// What can be done with the values of one C++ type, whatever it is.
class ValueType
{
public:
    virtual ~ValueType() = default;

    // These throw a `FieldError` when the data doesn't fit; the value is then still sound.
    virtual void ReadText(void* value, std::string_view text, const SourceLocation& location) const = 0;
    /// From an element of its own: the text in it, unless the type has parts.
    virtual void ReadElement(void* value, const SourceLocation& location) const;
    virtual void ReadJson(void* value, const Json& json) const = 0;

    virtual void WriteJson(const void* value, Json& json) const = 0;
    /// References into the copied tree point into the copy.
    virtual void Copy(void* to, const void* from, const CopiedObjects& copies) const = 0;

    /// For designers: "a number", "one of Left, Right".
    virtual std::string Describe() const = 0;
    /// Whether nothing was given: no target, no asset, no text, no items, or an item of that kind.
    virtual bool IsEmpty(const void* /*value*/) const { return false; }
    /// The first needed field inside the value that is empty; no text when all is there.
    virtual std::string FindLack(const void* /*value*/) const { return {}; }
};

/// For texts that aren't fields. Throws a `FieldError` when the text doesn't fit.
template <class T>
T ParseText(std::string_view text);

template <class T>
const ValueType& ValueTypeOf();
/// The fields that a record or component declares.
template <class T>
const FieldList& FieldsOf();

namespace ValueTypes
{
/// Bool, numbers, text, vectors, Rect, Color, Quaternion.
template <class T>
class Simple : public ValueType
{
public:
    static void Parse(std::string_view text, T& value);

    void ReadText(void* value, std::string_view text, const SourceLocation& location) const override;
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
    void Copy(void* to, const void* from, const CopiedObjects& copies) const override;
    std::string Describe() const override;
    bool IsEmpty(const void* value) const override;
};

/// Types from other places that are written as a word.
template <class T>
class Word : public Simple<std::string>
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation&) const override
    {
        FromText(text, *static_cast<T*>(value));
    }
    void ReadJson(void* value, const Json& json) const override
    {
        std::string text;
        Simple::ReadJson(&text, json);
        FromText(std::string_view(text), *static_cast<T*>(value));
    }
    void WriteJson(const void* value, Json& json) const override
    {
        const std::string text = ToText(*static_cast<const T*>(value));
        Simple::WriteJson(&text, json);
    }
    void Copy(void* to, const void* from, const CopiedObjects&) const override
    {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    std::string Describe() const override { return "a name"; }
    bool IsEmpty(const void* value) const override { return ToText(*static_cast<const T*>(value)).empty(); }
};

/// Values of an enumeration: by name in data files, as a number in JSON.
class AnyEnumeration : public ValueType
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation&) const override;
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
    std::string Describe() const override;

protected:
    virtual std::int64_t Get(const void* value) const = 0;
    virtual void Set(void* value, std::int64_t number) const = 0;

    std::vector<std::pair<std::string_view, std::int64_t>> names;
    bool isFlags = false;
};

template <class Enum>
class Enumeration : public AnyEnumeration
{
public:
    Enumeration()
    {
        for (const EnumName<Enum>& entry : NamesOf(Enum{}))
            names.emplace_back(entry.name, static_cast<std::int64_t>(entry.value));
        isFlags = FlagEnum<Enum>;
    }
    void Copy(void* to, const void* from, const CopiedObjects&) const override { Set(to, Get(from)); }

protected:
    std::int64_t Get(const void* value) const override
    {
        return static_cast<std::int64_t>(*static_cast<const Enum*>(value));
    }
    void Set(void* value, std::int64_t number) const override
    {
        *static_cast<Enum*>(value) = static_cast<Enum>(number);
    }
};

class AnyList : public ValueType
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation& location) const override;
    void ReadElement(void* value, const SourceLocation& location) const override;
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
    void Copy(void* to, const void* from, const CopiedObjects& copies) const override;
    std::string Describe() const override;
    bool IsEmpty(const void* value) const override;
    std::string FindLack(const void* value) const override;

protected:
    virtual const ValueType& item() const = 0;
    virtual std::size_t Size(const void* value) const = 0;
    /// All items are fresh afterwards.
    virtual void Renew(void* value, std::size_t size) const = 0;
    virtual void* At(void* value, std::size_t index) const = 0;
};

template <class T>
class List : public AnyList
{
protected:
    const ValueType& item() const override { return ValueTypeOf<T>(); }
    std::size_t Size(const void* value) const override { return static_cast<const std::vector<T>*>(value)->size(); }
    void Renew(void* value, std::size_t size) const override
    {
        *static_cast<std::vector<T>*>(value) = std::vector<T>(size);
    }
    void* At(void* value, std::size_t index) const override { return &(*static_cast<std::vector<T>*>(value))[index]; }
};

class AnyOptional : public ValueType
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation& location) const override;
    void ReadElement(void* value, const SourceLocation& location) const override;
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
    void Copy(void* to, const void* from, const CopiedObjects& copies) const override;
    std::string Describe() const override;
    bool IsEmpty(const void* value) const override;
    std::string FindLack(const void* value) const override;

protected:
    virtual const ValueType& content() const = 0;
    /// Null when it is empty.
    virtual void* Get(void* value) const = 0;
    virtual void* Fill(void* value) const = 0;
    virtual void Clear(void* value) const = 0;
};

template <class T>
class Optional : public AnyOptional
{
protected:
    const ValueType& content() const override { return ValueTypeOf<T>(); }
    void* Get(void* value) const override
    {
        auto& optional = *static_cast<std::optional<T>*>(value);
        return optional ? &*optional : nullptr;
    }
    void* Fill(void* value) const override { return &static_cast<std::optional<T>*>(value)->emplace(); }
    void Clear(void* value) const override { static_cast<std::optional<T>*>(value)->reset(); }
};

class AnyRecord : public ValueType
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation& location) const override;
    void ReadElement(void* value, const SourceLocation& location) const override;
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
    void Copy(void* to, const void* from, const CopiedObjects& copies) const override;
    std::string Describe() const override;
    std::string FindLack(const void* value) const override;

protected:
    virtual const FieldList& fields() const = 0;
};

template <class T>
class Record : public AnyRecord
{
protected:
    const FieldList& fields() const override { return FieldsOf<T>(); }
};

/// What only lives in a scene: JSON doesn't know it.
class SceneOnly : public ValueType
{
public:
    void ReadJson(void* value, const Json& json) const override;
    void WriteJson(const void* value, Json& json) const override;
};

class AnyReference : public SceneOnly
{
public:
    void ReadText(void* value, std::string_view text, const SourceLocation& location) const override;
    void Copy(void* to, const void* from, const CopiedObjects& copies) const override;
    std::string Describe() const override;
    bool IsEmpty(const void* value) const override;

protected:
    virtual Referable* Get(const void* value) const = 0;
    virtual void Set(void* value, Referable* target) const = 0;
    /// False when the object has nothing of the wanted class.
    virtual bool SetFrom(void* value, SceneObject& object) const = 0;
};

template <class T>
class Reference : public AnyReference
{
protected:
    Referable* Get(const void* value) const override
    {
        return dynamic_cast<Referable*>(static_cast<const Ref<T>*>(value)->get());
    }
    void Set(void* value, Referable* target) const override { *static_cast<Ref<T>*>(value) = dynamic_cast<T*>(target); }
    bool SetFrom(void* value, SceneObject& object) const override
    {
        T* target;
        if constexpr (std::is_same_v<T, SceneObject>)
            target = &object;
        else
            target = object.GetComponent<T>();
        *static_cast<Ref<T>*>(value) = target;
        return target;
    }
};

template <class T>
class Asset : public SceneOnly
{
public:
    void ReadText(void* value, std::string_view path, const SourceLocation&) const override
    {
        auto& asset = *static_cast<std::shared_ptr<T>*>(value);
        std::string problem;
        if (path.empty())
            asset.reset();
        else if constexpr (requires { T::Load(std::string(path), &problem); })
            asset = T::Load(std::string(path), &problem);  // a placeholder when there is a problem
        else
            asset = std::remove_const_t<T>::Load(std::string(path));
        if (!problem.empty())
            throw FieldError(problem);
    }
    void Copy(void* to, const void* from, const CopiedObjects&) const override
    {
        *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
    }
    std::string Describe() const override { return "a file below assets/"; }
    bool IsEmpty(const void* value) const override { return !*static_cast<const std::shared_ptr<T>*>(value); }
};

template <class T>
struct Choose
{
    static auto Make()
    {
        if constexpr (std::is_enum_v<T>)
            return Enumeration<T>();
        else if constexpr (requires(FieldList & fields) { T::DeclareFields(fields); })
            return Record<T>();
        else if constexpr (requires(const T& value) { ToText(value); })
            return Word<T>();
        else
            return Simple<T>();
    }
};
template <class T>
struct Choose<std::vector<T>>
{
    static auto Make() { return List<T>(); }
};
template <class T>
struct Choose<std::optional<T>>
{
    static auto Make() { return Optional<T>(); }
};
template <class T>
struct Choose<Ref<T>>
{
    static auto Make() { return Reference<T>(); }
};
template <class T>
struct Choose<std::shared_ptr<T>>
{
    static auto Make() { return Asset<T>(); }
};
}  // namespace ValueTypes

template <class T>
const ValueType& ValueTypeOf()
{
    static const auto type = ValueTypes::Choose<T>::Make();
    return type;
}

template <class T>
T ParseText(std::string_view text)
{
    T value{};
    ValueTypes::Simple<T>::Parse(text, value);
    return value;
}
