#pragma once

#include "presentation/widgets/KVNHotSwapImageBank.h"

enum class CrownImages
{
    Crown,
    JeweledCrown
};

constexpr auto NamesOf(CrownImages)
{
    using enum CrownImages;
    return std::to_array<EnumName<CrownImages>>({{Crown, "Crown"}, {JeweledCrown, "JeweledCrown"}});
}

/// The crown of a day that was solved late, and that of one solved on time.
class VYKCrownImageBank : public KVNTypedHotSwapImageBank<CrownImages>
{
public:
    static std::shared_ptr<const VYKCrownImageBank> Load(const std::string& path)
    {
        return LoadAs<VYKCrownImageBank>(path);
    }
};
