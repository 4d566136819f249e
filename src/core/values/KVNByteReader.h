#pragma once

#include <cstdint>
#include <cstring>
#include <string_view>
#include <vector>

/// Reads values one after the other from bytes, the lowest byte of each first. Where fewer are left than a value needs,
/// the default answers and nothing is read.
class KVNByteReader
{
public:
    explicit KVNByteReader(std::string_view bytes) : rest(bytes) {}

    std::uint8_t ReadByteSafe(std::uint8_t defaultValue) { return Read(defaultValue); }
    bool ReadBooleanSafe(bool defaultValue) { return Read<std::uint8_t>(defaultValue) != 0; }
    std::int32_t ReadInt32Safe(std::int32_t defaultValue) { return Read(defaultValue); }
    std::uint32_t ReadUInt32Safe(std::uint32_t defaultValue) { return Read(defaultValue); }
    float ReadSingleSafe(float defaultValue) { return Read(defaultValue); }
    double ReadDoubleSafe(double defaultValue) { return Read(defaultValue); }
    /// Always as many as are asked for: the default stands for those that are missing.
    std::vector<std::uint8_t> ReadBytesSafe(std::size_t numBytes, std::uint8_t defaultValue)
    {
        std::vector<std::uint8_t> bytes(numBytes);
        for (std::uint8_t& byte : bytes)
            byte = ReadByteSafe(defaultValue);
        return bytes;
    }

private:
    template <class Value>
    Value Read(Value defaultValue)
    {
        if (rest.size() < sizeof(Value))
            return defaultValue;
        Value value;
        std::memcpy(&value, rest.data(), sizeof value);
        rest.remove_prefix(sizeof value);
        return value;
    }

    std::string_view rest;
};
