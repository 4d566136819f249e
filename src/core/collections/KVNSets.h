#pragma once

#include <sstream>
#include <stdexcept>
#include <string>

#include "core/collections/KVNLists.h"

// Small things that one wants of sets and maps.

/// The first in the set's own order. Throws when there is none.
template <class Set>
auto GetElement(const Set& set)
{
    if (set.empty())
        throw std::out_of_range("Attempt to access element of empty HashSet");
    return *set.begin();
}

/// Throws when there is none.
template <class Set>
auto GetRandomElement(const Set& set)
{
    return set.empty() ? GetElement(set) : SelectRandom(set);
}

/// "dictionary: (a=1) (b=null)", for a log. Values may be pointers or optionals.
template <class Map>
std::string ToDetailedString(const Map& map)
{
    std::ostringstream text;
    text << std::boolalpha << "dictionary:";
    for (const auto& [key, value] : map)
    {
        text << " (" << key << "=";
        if constexpr (requires { text << value; })
            text << value;
        else if (value)
            text << *value;
        else
            text << "null";
        text << ")";
    }
    return text.str();
}
