#pragma once

#include <string>
#include <string_view>

/// A sound that a data file asks for by name; empty for silence. The game knows the names, and how to play them.
struct SoundName
{
    std::string name;

    void Play() const;

    // The game sets these.
    static inline bool (*isKnown)(std::string_view name) = nullptr;
    static inline void (*play)(std::string_view name) = nullptr;
};

void FromText(std::string_view text, SoundName& sound);
std::string ToText(const SoundName& sound);
