#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/phone/KVNPlatform.h"

/// What a configured text is on one platform.
struct KVNEnvironmentStrings
{
    RuntimePlatform supportedPlatform() const { return platform; }
    const std::string& environmentValue() const { return productionValue; }

    RuntimePlatform platform = RuntimePlatform::Android;
    std::string productionValue;
};

/// A configured text, such as a server's address, that may differ from platform to platform.
struct KVNPlatformStrings
{
    /// From a setting that is a plain text, or a list such as `[{"platform": "IPhone", "productionValue": "..."}]`.
    static KVNPlatformStrings Load(std::string_view settingName);

    /// Of the first entry for this build's platform, else of the last entry. Empty without entries.
    std::string platformValue() const;

    std::vector<KVNEnvironmentStrings> values;
};
