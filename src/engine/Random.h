#pragma once

#include <cstdint>
#include <random>
#include <string>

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
/// Nobody else has it: "0f8fad5b-d9cb-469f-a165-70867728950e". From the system's randomness, whatever the seed.
std::string UniqueId();
}  // namespace Random
