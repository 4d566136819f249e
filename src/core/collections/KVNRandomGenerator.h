#pragma once

#include <cstdint>

/// Small numbers whose sequence follows from the seed alone, the same on every machine.
class KVNRandomGenerator
{
public:
    explicit KVNRandomGenerator(std::int32_t seed) : state(static_cast<std::uint32_t>(seed)) {}

    /// From 0 to 32767.
    int GetNext()
    {
        state = state * 214013u + 2531011u;
        return static_cast<int>((state >> 16) & 0x7FFF);
    }

private:
    std::uint32_t state;
};

/// The device's clock, for whatever shall fall out differently each time.
std::int32_t ClockSeed();
