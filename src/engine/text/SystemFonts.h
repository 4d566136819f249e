#pragma once

#include <string>
#include <string_view>

/// The fonts of the system, for languages whose letters the game's own fonts lack.
namespace SystemFonts
{
/// The best font for texts in a language, "zh-tw": of that family if it is there, else what the system prefers. For
/// `Font::Load`; empty when no font has all letters that the standard font lacks. Marks don't count.
std::string Find(const std::string& language, const std::string& family, std::string_view texts);
}  // namespace SystemFonts
