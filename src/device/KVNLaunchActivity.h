#pragma once

#include <string>

#include "device/Phone.h"

/// The activity that the system starts the game with.
namespace KVNLaunchActivity
{
/// The link of the latest start or return, or nothing.
inline std::string GetLaunchURL()
{
    return Phone::instance().launchLink;
}
}  // namespace KVNLaunchActivity
