#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json.hpp>

#include "core/time/KVNDateTime.h"

/// A JSON object whose members are read by name and type. What is missing or of another type reads as the default, or
/// throws `std::invalid_argument` with a text that tells which member was wrong, whichever the caller wants.
class JSonObjectDictionary
{
public:
    using Value = nlohmann::ordered_json;

    /// Without members.
    JSonObjectDictionary() = default;
    explicit JSonObjectDictionary(Value object);

    std::vector<std::string> GetKeys() const;
    std::vector<Value> GetValues() const;
    bool ContainsKey(std::string_view key) const { return objectDictionary.contains(key); }

    /// Only whole numbers; of one that doesn't fit, the high bits are lost.
    int TryGetInt(std::string_view key, bool throwException, int defaultValue = 0) const;
    bool TryGetBool(std::string_view key, bool throwException, bool defaultValue = false) const;
    std::string TryGetString(std::string_view key, bool throwException, std::string defaultValue = {}) const;
    Value TryGetObject(std::string_view key, bool throwException, Value defaultValue = {}) const;
    /// "3/7/2024", the month first.
    KVNDateTime TryGetDate(std::string_view key, bool throwException, KVNDateTime defaultValue = {}) const;
    /// Without members when the read fails.
    JSonObjectDictionary TryGetObjectDictionary(std::string_view key, bool throwException) const;
    // An empty list counts as none.
    std::vector<int> TryGetListOfInt(
        std::string_view key, bool throwException, std::vector<int> defaultValue = {}) const;
    std::vector<JSonObjectDictionary> TryGetListOfDictionary(std::string_view key, bool throwException) const;

private:
    template <class T>
    std::optional<T> Find(std::string_view key, bool throwException) const;
    template <class T>
    std::optional<std::vector<T>> FindList(std::string_view key, bool throwException) const;

    Value objectDictionary = Value::object();
};

/// Nothing when the text is no JSON object, or one that might stop the game.
std::optional<JSonObjectDictionary> DeserializeJSonStringToDictionary(std::string_view text);
