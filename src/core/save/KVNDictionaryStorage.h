#pragma once

#include <functional>
#include <map>
#include <string>
#include <variant>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

/// Keys and their typed values, in memory. A value is never converted to another type.
class KVNDictionaryStorage : public KVNIStorageReader, public KVNIStorageWriter
{
public:
    /// The last is no value: that of a stored entry whose type is unknown.
    using Value = std::variant<std::string, std::int32_t, std::uint32_t, std::int64_t, std::uint64_t, bool, float,
        std::monostate>;
    /// Sorted by key, so that equal contents are equal texts.
    using Entries = std::map<std::string, Value, std::less<>>;

    const Entries& entries() const { return _entries; }
    Entries TakeEntries() { return std::move(_entries); }

    bool GetBool(std::string_view key, bool defaultValue) override;
    float GetFloat(std::string_view key, float defaultValue) override;
    std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) override;
    std::uint32_t GetUInt(std::string_view key, std::uint32_t defaultValue) override;
    std::int64_t GetLong(std::string_view key, std::int64_t defaultValue) override;
    std::uint64_t GetULong(std::string_view key, std::uint64_t defaultValue) override;
    std::string GetString(std::string_view key, std::string_view defaultValue) override;
    KVNDateTime GetDateTime(std::string_view key, KVNDateTime defaultValue) override;
    bool HasKey(std::string_view key) const override;
    void LoadMyDataWithPrefix(KVNISaveable& objectToLoad, std::string_view keyPrefix) override;

    void SetBool(std::string_view key, bool value) override { SetValue(key, value); }
    void SetFloat(std::string_view key, float value) override { SetValue(key, value); }
    void SetInt(std::string_view key, std::int32_t value) override { SetValue(key, value); }
    void SetUInt(std::string_view key, std::uint32_t value) override { SetValue(key, value); }
    void SetLong(std::string_view key, std::int64_t value) override { SetValue(key, value); }
    void SetULong(std::string_view key, std::uint64_t value) override { SetValue(key, value); }
    void SetString(std::string_view key, std::string_view value) override { SetValue(key, std::string(value)); }
    void SetDateTime(std::string_view key, KVNDateTime value) override { SetLong(key, value.ToBinary()); }
    void SaveMyDataWithPrefix(KVNISaveable& objectToSave, std::string_view keyPrefix) override;

    /// False, and an entry that is there stays, for no value.
    bool SetValue(std::string_view key, Value value);
    /// With the prefix that it had; empty before the first.
    const std::string& lastKeyWrittenTo() const { return _lastKeyWrittenTo; }
    /// Takes the whole key, whatever the prefix.
    void DeleteKey(std::string_view key);
    void DeleteAll() { _entries.clear(); }

    /// Keys are longer by the prefix from now on. Prefixes nest.
    void AddKeyPrefix(std::string_view prefix) { currentKeyPrefix += prefix; }
    /// Does nothing when that isn't the last one.
    void RemoveKeyPrefix(std::string_view prefix);
    /// Longer keys while the action runs, also when it throws.
    void ExecuteWithPrefix(std::string_view prefix, const std::function<void()>& action);

protected:
    virtual void OnEntryRead(const Entries::value_type&) const {}

    Entries _entries;

private:
    template <class T>
    T GetValue(std::string_view key, T defaultValue);
    std::string FullKey(std::string_view key) const { return currentKeyPrefix + std::string(key); }

    std::string currentKeyPrefix, _lastKeyWrittenTo;
};
