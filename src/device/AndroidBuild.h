#pragma once

#include "device/Phone.h"

/// The static facts of "android.os.Build$VERSION".
namespace AndroidBuild
{
inline int SDK_INT()
{
    return Phone::instance().platformLevel;
}
}  // namespace AndroidBuild
