#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string_view>
#include <type_traits>

/// One value of an enumeration and its name in data files, saves and logs.
///
/// An enumeration that has names says them in a function beside it:
///
///     constexpr auto NamesOf(KVNHandedness)
///     {
///         return std::to_array<EnumName<KVNHandedness>>({{KVNHandedness::Left, "Left"}, {KVNHandedness::Right,
///         "Right"}});
///     }
template <class Enum>
struct EnumName
{
    Enum value;
    std::string_view name;
};

template <class Enum>
concept NamedEnum = requires(Enum value)
{
    NamesOf(value);
};

/// One whose values can be combined.
template <class Enum>
concept FlagEnum = std::same_as<std::invoke_result_t<std::bit_or<>, Enum, Enum>, Enum>;

/// Empty for a value without a name.
template <NamedEnum Enum>
constexpr std::string_view NameOf(Enum value)
{
    for (const EnumName<Enum>& entry : NamesOf(Enum{}))
        if (entry.value == value)
            return entry.name;
    return {};
}

template <NamedEnum Enum>
constexpr std::optional<Enum> EnumFromName(std::string_view name)
{
    for (const EnumName<Enum>& entry : NamesOf(Enum{}))
        if (entry.name == name)
            return entry.value;
    return std::nullopt;
}
