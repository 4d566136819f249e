/*
 * Draws from one generator, seeded by the device until Seed is called.
 */
#include "engine/basics/Random.h"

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
    // The distribution includes its upper end: Int(0, 3) gives 0 to 2.
    return before <= from ? from : std::uniform_int_distribution(from, before - 1)(Generator());
}

float Random::Float(float from, float to)
{
    return from + (to - from) * std::generate_canonical<float, 24>(Generator());
}
