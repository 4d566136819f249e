#pragma once

#include <climits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/phone/KVNPlatform.h"

/// A configured text with the editions, stores and server environments for which it holds; at first all of them.
struct KVNPlatformSchemeString
{
    enum class PlatformTypeiOS
    {
        Free = 1,
        Paid = 2
    };
    enum class PlatformTypeAndroid
    {
        Google = 1,
        Amazon = 2
    };
    enum class EnvironmentType
    {
        Local = 1,
        Dev = 2,
        Test = 4,
        Stage = 8,
        Prod = 16
    };

    /// Whether it has every flag that is asked for. The flags of the other platform don't count.
    bool IsMatch(
        RuntimePlatform platform, PlatformTypeiOS iOS, PlatformTypeAndroid android, EnvironmentType environment) const;
    bool IsMatch(PlatformTypeiOS iOS, PlatformTypeAndroid android, EnvironmentType environment) const
    {
        return IsMatch(GetCompiledPlatform(), iOS, android, environment);
    }

    std::string value;
    PlatformTypeiOS platformTypeiOS{INT_MAX};
    PlatformTypeAndroid platformTypeAndroid{INT_MAX};
    EnvironmentType environmentType{INT_MAX};
};

/// A configured text, such as a server's address or a key, that may differ from build to build.
struct KVNPlatformSchemeStrings
{
    /// From a setting that is a plain text, or a list such as
    /// `[{"value": "...", "platformTypeAndroid": "Google Amazon", "environmentType": "Prod"}]`.
    static KVNPlatformSchemeStrings Load(std::string_view settingName);

    /// For this build: the free edition in Google's store, in production. Empty without entries.
    std::string value() const;
    /// Of the first entry that matches, else of the last entry.
    std::optional<std::string> GetValue(KVNPlatformSchemeString::PlatformTypeiOS iOS,
        KVNPlatformSchemeString::PlatformTypeAndroid android,
        KVNPlatformSchemeString::EnvironmentType environment) const;

    /// Finds out whether every build has exactly one entry. It changes nothing about the lookup.
    void OnValidate();

    std::vector<KVNPlatformSchemeString> platformSchemeStrings;
    bool lastValidationFailedWithMissingDevice = false;
    bool lastValidationFailedWithDuplicateDevice = false;
};

constexpr auto NamesOf(KVNPlatformSchemeString::PlatformTypeiOS)
{
    using enum KVNPlatformSchemeString::PlatformTypeiOS;
    return std::to_array<EnumName<KVNPlatformSchemeString::PlatformTypeiOS>>({{Free, "Free"}, {Paid, "Paid"}});
}

constexpr auto NamesOf(KVNPlatformSchemeString::PlatformTypeAndroid)
{
    using enum KVNPlatformSchemeString::PlatformTypeAndroid;
    return std::to_array<EnumName<KVNPlatformSchemeString::PlatformTypeAndroid>>(
        {{Google, "Google"}, {Amazon, "Amazon"}});
}

constexpr auto NamesOf(KVNPlatformSchemeString::EnvironmentType)
{
    using enum KVNPlatformSchemeString::EnvironmentType;
    return std::to_array<EnumName<KVNPlatformSchemeString::EnvironmentType>>(
        {{Local, "Local"}, {Dev, "Dev"}, {Test, "Test"}, {Stage, "Stage"}, {Prod, "Prod"}});
}
