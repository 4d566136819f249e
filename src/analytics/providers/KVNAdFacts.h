#pragma once

#include <string>

#include "core/flow/KVNEvent.h"

/// What analytics wants to know from the ad library. As it begins, it describes a game without advertisements.
struct KVNAdFacts
{
    bool areAdsEnabled = false;
    /// The id by which the maker knows a player across its apps.
    std::string ZQXID;
    /// While ads are enabled this comes for certain, at worst with no text.
    KVNEvent<std::string> onZQXIDCached;

    std::string gender, ageRange;
    /// Describes the advertisements that wait to be shown.
    std::string cachedAdInfo;
};
