/*
 * Reads every fact from the shared `Phone` at the moment of the call, so a change there shows at
 * once; the texts are handed out as copies.
 */
#pragma once

#include "device/Phone.h"

/// The static facts of "android.os.Build" and its "VERSION".
namespace AndroidBuild
{
inline int SDK_INT()
{
    return Phone::instance().platformLevel;
}

inline std::string RELEASE()
{
    return Phone::instance().osRelease;
}

inline std::string MANUFACTURER()
{
    return Phone::instance().manufacturer;
}

inline std::string BRAND()
{
    return Phone::instance().brand;
}

inline std::string DEVICE()
{
    return Phone::instance().device;
}

inline std::string MODEL()
{
    return Phone::instance().model;
}
}  // namespace AndroidBuild
