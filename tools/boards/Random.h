#pragma once

#include <cstdint>
#include <utility>

/// Numbers that follow from the seed alone, on every machine: the same seed makes the same boards.
class Random
{
public:
    explicit Random(std::uint64_t seed) : state(seed) {}

    std::uint64_t Next()
    {
        state += 0x9E3779B97F4A7C15;
        std::uint64_t mixed = state;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return mixed ^ mixed >> 31;
    }
    /// From 0 to one less than the bound.
    int Below(int bound) { return static_cast<int>((Next() >> 32) * bound >> 32); }
    int Between(int lowest, int highest) { return lowest + Below(highest - lowest + 1); }
    template <class Items>
    auto& Pick(Items& items)
    {
        return items[Below(static_cast<int>(items.size()))];
    }
    template <class Items>
    void Shuffle(Items& items)
    {
        for (int count = static_cast<int>(items.size()); count > 1; --count)
            std::swap(items[count - 1], items[Below(count)]);
    }

private:
    std::uint64_t state;
};
