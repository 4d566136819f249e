/*
 * Makes a seed of the clock's fast-changing low 32 bits.
 */
#include "core/collections/KVNRandomGenerator.h"

#include "core/time/KVNDateTime.h"

std::int32_t ClockSeed()
{
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(KVNDateTime::UtcNow().ticks().count()));
}
