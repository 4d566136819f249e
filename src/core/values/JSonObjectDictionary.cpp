/*
 * Reads the members of a JSON object by name and type. Each TryGet method goes through Find, which
 * looks the member up and lets Take check its type; lists go through FindList, which does the same
 * for each item. Whatever goes wrong ends in Fail, which either throws or gives nothing, and the
 * TryGet method then puts the default in its place.
 */
#include "core/values/JSonObjectDictionary.h"

#include <stdexcept>

#include "core/time/KVNCalendar.h"
#include "core/values/KVNTextFormat.h"
#include "engine/data/Json.h"

namespace
{
/// Nothing when it is of another type.
template <class T>
std::optional<T> Take(const Json& value)
{
    // Nothing is converted: "5" is no whole number, nor is 5.0, and 1 is no boolean. The last
    // branch serves Json itself, which takes whatever is not null.
    if constexpr (std::is_same_v<T, bool>)
        return value.is_boolean() ? std::optional(value.get<bool>()) : std::nullopt;
    else if constexpr (std::is_same_v<T, std::int64_t>)
        return value.is_number_integer() ? std::optional(value.get<std::int64_t>()) : std::nullopt;
    else if constexpr (std::is_same_v<T, std::string>)
        return value.is_string() ? std::optional(value.get<std::string>()) : std::nullopt;
    else if constexpr (std::is_same_v<T, JSonObjectDictionary>)
        return value.is_object() ? std::optional(JSonObjectDictionary(value)) : std::nullopt;
    else if constexpr (std::is_same_v<T, std::vector<Json>>)
        return value.is_array() ? std::optional(value.get<std::vector<Json>>()) : std::nullopt;
    else
        return value.is_null() ? std::nullopt : std::optional(value);
}

// The wanted type as the error text names it. Both JSonObjectDictionary and Json end up as
// "object".
template <class T>
constexpr const char* TypeNameOf()
{
    if constexpr (std::is_same_v<T, bool>)
        return "boolean";
    else if constexpr (std::is_same_v<T, std::int64_t>)
        return "whole number";
    else if constexpr (std::is_same_v<T, std::string>)
        return "string";
    else if constexpr (std::is_same_v<T, std::vector<Json>>)
        return "array";
    else
        return "object";
}

// Gives back std::nullopt rather than an optional, so that callers of any result type can return
// it directly. The text is put together only when it is thrown.
template <class... Arguments>
std::nullopt_t Fail(bool throwException, std::string_view pattern, const Arguments&... arguments)
{
    if (throwException)
        throw std::invalid_argument(FormatText(pattern, arguments...));
    return std::nullopt;
}
}  // namespace

std::optional<JSonObjectDictionary> DeserializeJSonStringToDictionary(std::string_view text)
{
    std::optional<Json> object = ParseJsonObject(text);
    if (!object)
        return std::nullopt;
    return JSonObjectDictionary(std::move(*object));
}

// Keeps the rule that the other methods build on: the value held is an object, never a list,
// number or null.
JSonObjectDictionary::JSonObjectDictionary(Json object) : objectDictionary(std::move(object))
{
    if (!objectDictionary.is_object())
        throw std::invalid_argument("This is no JSON object");
}

// The keys come in the order in which the members were added, because Value is an ordered_json.
// GetValues follows the same order.
std::vector<std::string> JSonObjectDictionary::GetKeys() const
{
    std::vector<std::string> keys;
    for (const auto& member : objectDictionary.items())
        keys.push_back(member.key());
    return keys;
}

std::vector<JSonObjectDictionary::Value> JSonObjectDictionary::GetValues() const
{
    return {objectDictionary.begin(), objectDictionary.end()};
}

// A member that holds null is found but fits no type, so it fails as one of the wrong type and not
// as a missing one.
template <class T>
std::optional<T> JSonObjectDictionary::Find(std::string_view key, bool throwException) const
{
    // JSON allows an empty name, but here it fails even if the object has such a member.
    if (key.empty())
        return Fail(throwException, "Null or empty key used");
    const auto member = objectDictionary.find(key);
    if (member == objectDictionary.end())
        return Fail(throwException, "Key '{0}' is not in dictionary", key);
    if (std::optional<T> value = Take<T>(*member))
        return value;
    return Fail(throwException, "Dictionary value for '{0}' is of type '{1}', not of type '{2}'", key,
        member->type_name(), TypeNameOf<T>());
}

// All or nothing: a single item of the wrong type discards the list, so [1, 2, "3"] read as whole
// numbers gives nothing and not [1, 2].
template <class T>
std::optional<std::vector<T>> JSonObjectDictionary::FindList(std::string_view key, bool throwException) const
{
    // When the caller wants exceptions, Find has already thrown for a missing member or one that
    // is no list. The text below is therefore seen only for an empty list.
    const auto items = Find<std::vector<Json>>(key, throwException);
    if (!items || items->empty())
        return Fail(throwException, "List for '{0}' is empty or null", key);
    std::vector<T> list;
    for (const Json& item : *items)
        if (std::optional<T> value = Take<T>(item))
            list.push_back(std::move(*value));
        else
            return Fail(throwException, "List for '{0}' has an item of an incorrect type", key);
    return list;
}

int JSonObjectDictionary::TryGetInt(std::string_view key, bool throwException, int defaultValue) const
{
    // Read with 64 bits and then cut to an int, so 4294967301, which is 2^32 + 5, reads as 5.
    return static_cast<int>(Find<std::int64_t>(key, throwException).value_or(defaultValue));
}

bool JSonObjectDictionary::TryGetBool(std::string_view key, bool throwException, bool defaultValue) const
{
    return Find<bool>(key, throwException).value_or(defaultValue);
}

std::string JSonObjectDictionary::TryGetString(
    std::string_view key, bool throwException, std::string defaultValue) const
{
    return Find<std::string>(key, throwException).value_or(std::move(defaultValue));
}

// Gives any value that is not null, so a number, a text or a list comes back as well as an object.
JSonObjectDictionary::Value JSonObjectDictionary::TryGetObject(
    std::string_view key, bool throwException, Json defaultValue) const
{
    return Find<Json>(key, throwException).value_or(std::move(defaultValue));
}

KVNDateTime JSonObjectDictionary::TryGetDate(std::string_view key, bool throwException, KVNDateTime defaultValue) const
{
    const std::optional<std::string> text = Find<std::string>(key, throwException);
    if (!text)
        return defaultValue;
    // Matters only when exceptions are wanted, to give an empty text its own message. Otherwise
    // the empty text goes on to the parser below.
    if (text->empty())
        Fail(throwException, "Date string for '{0}' is empty or null", key);
    const KVNDateTime date = DateFromMonthDayYearString(*text);
    // The first day of the year 1 stands for "no date", so a text that means that very day counts
    // as unreadable too.
    if (date != KVNDateTime())
        return date;
    Fail(throwException, "Date string not in correct format for key '{0}'", key);
    return defaultValue;
}

JSonObjectDictionary JSonObjectDictionary::TryGetObjectDictionary(std::string_view key, bool throwException) const
{
    return Find<JSonObjectDictionary>(key, throwException).value_or(JSonObjectDictionary());
}

std::vector<int> JSonObjectDictionary::TryGetListOfInt(
    std::string_view key, bool throwException, std::vector<int> defaultValue) const
{
    // A missing member, an empty list and a wrong item all lead to the default. Items that don't
    // fit an int are cut as in TryGetInt.
    const auto numbers = FindList<std::int64_t>(key, throwException);
    if (!numbers)
        return defaultValue;
    std::vector<int> list;
    for (const std::int64_t number : *numbers)
        list.push_back(static_cast<int>(number));
    return list;
}

std::vector<JSonObjectDictionary> JSonObjectDictionary::TryGetListOfDictionary(
    std::string_view key, bool throwException) const
{
    return FindList<JSonObjectDictionary>(key, throwException).value_or(std::vector<JSonObjectDictionary>());
}
