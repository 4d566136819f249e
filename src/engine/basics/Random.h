#pragma once

#include <cstdint>
#include <random>

/// The program's one generator, for everything that need not come out the same again. Main thread only.
namespace Random
{
std::mt19937& Generator();
/// Every test begins with the same seed.
void Seed(std::uint32_t seed);

/// From the first to before the second; the first when nothing lies between them.
int Int(int from, int before);
/// From the first to the second.
float Float(float from, float to);
}  // namespace Random
