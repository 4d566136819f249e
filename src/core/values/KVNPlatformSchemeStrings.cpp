#include "core/values/KVNPlatformSchemeStrings.h"

#include <algorithm>

#include "core/values/KVNSettingEntry.h"

namespace
{
using PlatformTypeiOS = KVNPlatformSchemeString::PlatformTypeiOS;
using PlatformTypeAndroid = KVNPlatformSchemeString::PlatformTypeAndroid;
using EnvironmentType = KVNPlatformSchemeString::EnvironmentType;

struct DeviceType
{
    RuntimePlatform platform;
    PlatformTypeiOS iOS;
    PlatformTypeAndroid android;
};
constexpr DeviceType DEVICE_TYPES[] = {
    {RuntimePlatform::IPhone, PlatformTypeiOS::Free, {}},
    {RuntimePlatform::IPhone, PlatformTypeiOS::Paid, {}},
    {RuntimePlatform::Android, {}, PlatformTypeAndroid::Google},
    {RuntimePlatform::Android, {}, PlatformTypeAndroid::Amazon},
};

template <class Flags>
bool HasAll(Flags flags, Flags wanted)
{
    return (static_cast<int>(flags) & static_cast<int>(wanted)) == static_cast<int>(wanted);
}
}  // namespace

bool KVNPlatformSchemeString::IsMatch(
    RuntimePlatform platform, PlatformTypeiOS iOS, PlatformTypeAndroid android, EnvironmentType environment) const
{
    if (platform == RuntimePlatform::Android && !HasAll(platformTypeAndroid, android))
        return false;
    if (platform == RuntimePlatform::IPhone && !HasAll(platformTypeiOS, iOS))
        return false;
    return HasAll(environmentType, environment);
}

KVNPlatformSchemeStrings KVNPlatformSchemeStrings::Load(std::string_view settingName)
{
    const KVNPlatformSchemeString forAll;
    KVNPlatformSchemeStrings strings;
    for (const KVNSettingEntry& entry :
        KVNSettingEntry::Read(settingName, "value", {"platformTypeiOS", "platformTypeAndroid", "environmentType"}))
        strings.platformSchemeStrings.push_back({entry.value, entry.GetTag("platformTypeiOS", forAll.platformTypeiOS),
            entry.GetTag("platformTypeAndroid", forAll.platformTypeAndroid),
            entry.GetTag("environmentType", forAll.environmentType)});
    strings.OnValidate();
    return strings;
}

std::string KVNPlatformSchemeStrings::value() const
{
    return GetValue(PlatformTypeiOS::Free, PlatformTypeAndroid::Google, EnvironmentType::Prod).value_or("");
}

std::optional<std::string> KVNPlatformSchemeStrings::GetValue(
    PlatformTypeiOS iOS, PlatformTypeAndroid android, EnvironmentType environment) const
{
    for (const KVNPlatformSchemeString& entry : platformSchemeStrings)
        if (entry.IsMatch(iOS, android, environment))
            return entry.value;
    if (platformSchemeStrings.empty())
        return std::nullopt;
    return platformSchemeStrings.back().value;
}

void KVNPlatformSchemeStrings::OnValidate()
{
    lastValidationFailedWithMissingDevice = lastValidationFailedWithDuplicateDevice = false;
    for (const auto& environment : NamesOf(EnvironmentType{}))
        for (const DeviceType& device : DEVICE_TYPES)
        {
            const auto numMatches = std::ranges::count_if(platformSchemeStrings, [&](const auto& entry)
                { return entry.IsMatch(device.platform, device.iOS, device.android, environment.value); });
            lastValidationFailedWithMissingDevice |= numMatches == 0;
            lastValidationFailedWithDuplicateDevice |= numMatches > 1;
        }
}
