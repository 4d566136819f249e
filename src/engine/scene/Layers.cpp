/*
 * Numbers layer names from 0 to 31 in the order of their first use, so that each fits a bit of a
 * 32-bit mask.
 */
#include "engine/scene/Layers.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

int Layers::IndexOf(std::string_view name)
{
    static auto& names = *new std::vector<std::string>{"Default"};
    const auto found = std::find(names.begin(), names.end(), name);
    if (found == names.end())
    {
        if (names.size() == 32)
            throw std::runtime_error("There are too many layers for another one, " + std::string(name));
        names.emplace_back(name);
        return static_cast<int>(names.size()) - 1;
    }
    return static_cast<int>(found - names.begin());
}

std::uint32_t Layers::MaskOf(std::initializer_list<std::string_view> names)
{
    // Layers 0 and 2 give 1 + 4 = 5. A new name gets its number here too, and an empty list gives
    // 0.
    std::uint32_t mask = 0;
    for (const std::string_view name : names)
        mask |= 1u << IndexOf(name);
    return mask;
}
