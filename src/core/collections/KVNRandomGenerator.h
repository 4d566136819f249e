#pragma once

#include <cstdint>
#include <stdexcept>

/// Small numbers whose sequence follows from the seed alone, the same on every machine.
class KVNRandomGenerator
{
public:
    explicit KVNRandomGenerator(std::int32_t seed) : state(static_cast<std::uint32_t>(seed)) {}

    static constexpr int HIGHEST = 32767;

    /// From 0 to `HIGHEST`.
    int GetNext()
    {
        state = state * 214013u + 2531011u;
        return static_cast<int>((state >> 16) & HIGHEST);
    }
    /// From the first to before the second; the first, and the sequence stays where it is, when they are the same.
    int GetNextRange(int min, int max)
    {
        if (min < 0)
            throw std::out_of_range("argMin cannot be negative");
        if (max > HIGHEST)
            throw std::out_of_range("argMax must be below RAND_MAX");
        if (max < min)
            throw std::invalid_argument("argMin must be less than or equal to argMax");
        return max == min ? min : min + GetNext() % (max - min);
    }
    /// 0 and 1 may both come.
    float GetNextFloat01() { return static_cast<float>(GetNext()) / HIGHEST; }

private:
    std::uint32_t state;
};

/// The device's clock, for whatever shall fall out differently each time.
std::int32_t ClockSeed();
