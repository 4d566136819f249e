#pragma once

#include <array>

#include "engine/data/EnumNames.h"

enum class RuntimePlatform
{
    Android,
    IPhone
};

constexpr auto NamesOf(RuntimePlatform)
{
    return std::to_array<EnumName<RuntimePlatform>>(
        {{RuntimePlatform::Android, "Android"}, {RuntimePlatform::IPhone, "IPhone"}});
}

/// What this build is for, also where a desktop plays the phone.
constexpr RuntimePlatform GetCompiledPlatform()
{
    return RuntimePlatform::Android;
}
