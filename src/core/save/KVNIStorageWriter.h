#pragma once

#include <cstdint>
#include <string_view>

#include "core/time/KVNDateTime.h"

class KVNISaveable;

/// Takes what the next run shall find. Each save starts empty: a key that nobody writes again is gone.
class KVNIStorageWriter
{
public:
    virtual ~KVNIStorageWriter() = default;

    virtual void SetBool(std::string_view key, bool value) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual void SetInt(std::string_view key, std::int32_t value) = 0;
    virtual void SetUInt(std::string_view key, std::uint32_t value) = 0;
    virtual void SetLong(std::string_view key, std::int64_t value) = 0;
    virtual void SetULong(std::string_view key, std::uint64_t value) = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    virtual void SetDateTime(std::string_view key, KVNDateTime value) = 0;

    /// The object may use short keys: they stand in the store with the prefix before them.
    virtual void SaveMyDataWithPrefix(KVNISaveable& objectToSave, std::string_view keyPrefix) = 0;
};
