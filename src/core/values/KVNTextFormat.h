#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/values/KVNNumberText.h"
#include "engine/data/EnumNames.h"

/// A value that a pattern can show: text, number, yes or no, or an enumeration that has names.
class KVNTextArgument
{
public:
    KVNTextArgument(std::string_view text) : text(text) {}
    KVNTextArgument(const std::string& text) : text(text) {}
    KVNTextArgument(const char* text) : text(text) {}
    KVNTextArgument(bool value) : text(value ? "True" : "False") {}
    template <std::integral Number>
    KVNTextArgument(Number number) : text(std::to_string(number)), isWholeNumber(true)
    {
    }
    template <std::floating_point Number>
    KVNTextArgument(Number number) : text(FloatToText(number))
    {
    }
    template <NamedEnum Enum>
    KVNTextArgument(Enum value) : text(NameOf(value))
    {
    }

    std::string text;
    bool isWholeNumber = false;
};

/// Fills the places of a pattern: `{0}`, `{1:D2}` (a whole number of at least two digits), `{{` for a brace.
///
/// Patterns come from translators and from outside, so a place that can't be filled stays as it stands.
std::string FormatText(std::string_view pattern, std::initializer_list<KVNTextArgument> arguments);

template <class... Arguments>
std::string FormatText(std::string_view pattern, const Arguments&... arguments)
{
    return FormatText(pattern, {KVNTextArgument(arguments)...});
}
