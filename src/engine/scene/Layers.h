#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

/// The named layers that scene objects lie on. Cameras and picking look at some of them only.
namespace Layers
{
inline constexpr std::uint32_t ALL = 0xffffffff;

/// There are up to 32. A name is known from its first use on; layer 0 is "Default".
int IndexOf(std::string_view name);
std::uint32_t MaskOf(std::initializer_list<std::string_view> names);
inline bool Contains(std::uint32_t mask, int layer)
{
    return mask >> layer & 1;
}
}  // namespace Layers
