#pragma once

#include <string>

#include "device/Phone.h"

/// The static facts of "android.os.Build" and "android.os.Build$VERSION".
namespace AndroidBuild
{
inline std::string MODEL()
{
    return Phone::instance().model;
}
inline std::string BRAND()
{
    return Phone::instance().brand;
}
inline std::string DEVICE()
{
    return Phone::instance().device;
}
inline int SDK_INT()
{
    return Phone::instance().platformLevel;
}
inline std::string RELEASE()
{
    return Phone::instance().platformRelease;
}
}  // namespace AndroidBuild
