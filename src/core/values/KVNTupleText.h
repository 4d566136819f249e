/*
 * Turns a pair into text, so both halves must be types that KVNTextArgument accepts.
 */
#pragma once

#include <string>
#include <utility>

#include "core/values/KVNTextFormat.h"

/// "[<3, cat>", for a log.
template <class First, class Second>
std::string ToText(const std::pair<First, Second>& tuple)
{
    return FormatText("[<{0}, {1}>", tuple.first, tuple.second);
}
