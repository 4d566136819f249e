/*
 * Defines a bank of crown pictures, plain or jewelled and each also for a perfect win, keyed by an
 * enumeration with text names.
 */
#pragma once

#include "presentation/widgets/KVNHotSwapImageBank.h"

enum class StandardFlagCrownImages
{
    Crown,
    JeweledCrown,
    PerfectWinCrown,
    PerfectWinJeweledCrown
};

constexpr auto NamesOf(StandardFlagCrownImages)
{
    using enum StandardFlagCrownImages;
    return std::to_array<EnumName<StandardFlagCrownImages>>({{Crown, "Crown"}, {JeweledCrown, "JeweledCrown"},
        {PerfectWinCrown, "PerfectWinCrown"}, {PerfectWinJeweledCrown, "PerfectWinJeweledCrown"}});
}

/// The crowns of a game that also tells perfect wins from others.
class VYKCrownStdFlagImageBank : public KVNTypedHotSwapImageBank<StandardFlagCrownImages>
{
public:
    // This static Load takes a path, as KVNStringBackedAsset::LoadFromResources requires of its
    // type.
    static std::shared_ptr<const VYKCrownStdFlagImageBank> Load(const std::string& path)
    {
        return LoadAs<VYKCrownStdFlagImageBank>(path);
    }
};
