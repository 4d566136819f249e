/*
 * Draws numbers from one shared generator, while unique ids bypass it.
 */
#include "engine/Random.h"

#include <cstdio>

std::mt19937& Random::Generator()
{
    static std::mt19937 generator(std::random_device{}());
    return generator;
}

void Random::Seed(std::uint32_t seed)
{
    Generator().seed(seed);
}

int Random::Int(int from, int before)
{
    // The distribution includes both its ends, hence the - 1: from 0 before 3 gives 0, 1 or 2.
    return before <= from ? from : std::uniform_int_distribution(from, before - 1)(Generator());
}

float Random::Float(float from, float to)
{
    return from + (to - from) * std::generate_canonical<float, 24>(Generator());
}

std::string Random::UniqueId()
{
    std::random_device system;
    // The third group tells the version, the fourth the variant, as everybody expects.
    const unsigned first = system(), second = system(), third = system(), fourth = system();
    // 32 digits, 4 dashes and the closing zero.
    char text[37];
    // 14 random bits under 0x8000 give 8000 to bfff; the next group takes the other half of the
    // same number.
    std::snprintf(text, sizeof text, "%08x-%04x-4%03x-%04x-%04x%08x", first, second >> 16, second & 0xFFF,
        0x8000 | (third >> 16 & 0x3FFF), third & 0xFFFF, fourth);
    return text;
}
