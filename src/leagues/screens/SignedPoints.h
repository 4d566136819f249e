/*
 * Puts a plus before gains only, since std::to_string writes the minus itself.
 */
#pragma once

#include <string>

/// "+30", "-10", "0"
inline std::string SignedPoints(int points)
{
    return (points > 0 ? "+" : "") + std::to_string(points);
}
