#include "core/values/KVNPlatformStrings.h"

#include "core/values/KVNSettingEntry.h"

KVNPlatformStrings KVNPlatformStrings::Load(std::string_view settingName)
{
    KVNPlatformStrings strings;
    for (const KVNSettingEntry& entry : KVNSettingEntry::Read(settingName, "productionValue", {"platform"}))
        strings.values.push_back({entry.GetTag("platform", RuntimePlatform::Android), entry.value});
    return strings;
}

std::string KVNPlatformStrings::platformValue() const
{
    for (const KVNEnvironmentStrings& entry : values)
        if (entry.supportedPlatform() == GetCompiledPlatform())
            return entry.environmentValue();
    return values.empty() ? "" : values.back().environmentValue();
}
