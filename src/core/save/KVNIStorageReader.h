#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/time/KVNDateTime.h"

class KVNISaveable;

/// What the last run left behind. A missing key reads as the default, and so does one that holds another type.
class KVNIStorageReader
{
public:
    virtual ~KVNIStorageReader() = default;

    virtual bool GetBool(std::string_view key, bool defaultValue) = 0;
    virtual float GetFloat(std::string_view key, float defaultValue) = 0;
    virtual std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) = 0;
    virtual std::uint32_t GetUInt(std::string_view key, std::uint32_t defaultValue) = 0;
    virtual std::int64_t GetLong(std::string_view key, std::int64_t defaultValue) = 0;
    virtual std::uint64_t GetULong(std::string_view key, std::uint64_t defaultValue) = 0;
    virtual std::string GetString(std::string_view key, std::string_view defaultValue) = 0;
    /// When the key is missing, the default is stored under it.
    virtual KVNDateTime GetDateTime(std::string_view key, KVNDateTime defaultValue) = 0;
    virtual bool HasKey(std::string_view key) const = 0;

    /// The object's keys stand in the store with the prefix before them.
    virtual void LoadMyDataWithPrefix(KVNISaveable& objectToLoad, std::string_view keyPrefix) = 0;
};
