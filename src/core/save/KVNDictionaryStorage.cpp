/*
 * Looks values up by the current prefix plus the short key and hands them out by exact type. The
 * typed getters end in GetValue, the writers in SetValue, and both work on one sorted map.
 * GetValue and HasKey pass a found entry to OnEntryRead, where a derived class can note who read
 * it. The prefix is shared state that must be put back after a nested object, which
 * ExecuteWithPrefix does.
 */
#include "core/save/KVNDictionaryStorage.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNISaveable.h"

bool KVNDictionaryStorage::GetBool(std::string_view key, bool defaultValue)
{
    return GetValue(key, defaultValue);
}

float KVNDictionaryStorage::GetFloat(std::string_view key, float defaultValue)
{
    return GetValue(key, defaultValue);
}

std::int32_t KVNDictionaryStorage::GetInt(std::string_view key, std::int32_t defaultValue)
{
    return GetValue(key, defaultValue);
}

std::uint32_t KVNDictionaryStorage::GetUInt(std::string_view key, std::uint32_t defaultValue)
{
    return GetValue(key, defaultValue);
}

std::int64_t KVNDictionaryStorage::GetLong(std::string_view key, std::int64_t defaultValue)
{
    return GetValue(key, defaultValue);
}

std::uint64_t KVNDictionaryStorage::GetULong(std::string_view key, std::uint64_t defaultValue)
{
    return GetValue(key, defaultValue);
}

std::string KVNDictionaryStorage::GetString(std::string_view key, std::string_view defaultValue)
{
    const auto found = _entries.find(FullKey(key));
    // A stored entry of unknown type reads as empty text here, while the other getters log it and
    // return their default.
    if (found != _entries.end() && std::holds_alternative<std::monostate>(found->second))
        return {};
    return GetValue(key, std::string(defaultValue));
}

KVNDateTime KVNDictionaryStorage::GetDateTime(std::string_view key, KVNDateTime defaultValue)
{
    // Times are stored as 64-bit integers. An entry of another type makes GetLong return the
    // default's own number, and a number that is no time falls back to the default too.
    if (HasKey(key))
        return KVNDateTime::FromBinary(GetLong(key, defaultValue.ToBinary())).value_or(defaultValue);

    SetDateTime(key, defaultValue);
    return defaultValue;
}

bool KVNDictionaryStorage::HasKey(std::string_view key) const
{
    const auto found = _entries.find(FullKey(key));
    if (found != _entries.end())
        OnEntryRead(*found);
    return found != _entries.end();
}

void KVNDictionaryStorage::LoadMyDataWithPrefix(KVNISaveable& objectToLoad, std::string_view keyPrefix)
{
    ExecuteWithPrefix(keyPrefix, [&] { objectToLoad.LoadMyData(*this); });
}

void KVNDictionaryStorage::SaveMyDataWithPrefix(KVNISaveable& objectToSave, std::string_view keyPrefix)
{
    ExecuteWithPrefix(keyPrefix, [&] { objectToSave.SaveMyData(*this); });
}

template <class T>
T KVNDictionaryStorage::GetValue(std::string_view key, T defaultValue)
{
    const auto found = _entries.find(FullKey(key));
    if (found == _entries.end())
        return defaultValue;
    // Before the type check, so that an entry of the wrong type counts as read as well.
    OnEntryRead(*found);
    if (const T* value = std::get_if<T>(&found->second))
        return *value;

    // Nothing in a save may keep the game from starting.
    KVNLogger::LogErrorFormat("Exception while getting key=[{0}]", key);
    return defaultValue;
}

bool KVNDictionaryStorage::SetValue(std::string_view key, Value value)
{
    if (std::holds_alternative<std::monostate>(value))
        return false;
    _lastKeyWrittenTo = FullKey(key);
    _entries.insert_or_assign(_lastKeyWrittenTo, std::move(value));
    return true;
}

void KVNDictionaryStorage::DeleteKey(std::string_view key)
{
    if (const auto found = _entries.find(key); found != _entries.end())
        _entries.erase(found);
}

void KVNDictionaryStorage::RemoveKeyPrefix(std::string_view prefix)
{
    // With "a_b_" in force, removing "b_" leaves "a_", and removing "a_" changes nothing.
    if (currentKeyPrefix.ends_with(prefix))
        currentKeyPrefix.resize(currentKeyPrefix.size() - prefix.size());
}

void KVNDictionaryStorage::ExecuteWithPrefix(std::string_view prefix, const std::function<void()>& action)
{
    // Takes the length before the prefix is added and cuts back to it on leaving, so prefixes that
    // the action added and left behind go too.
    struct Restore
    {
        std::string& prefix;
        std::size_t length = prefix.size();
        ~Restore() { prefix.resize(length); }
    } restore{currentKeyPrefix};

    currentKeyPrefix += prefix;
    action();
}
