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

/// What the notification carried that opened the game or brought it back, JSON; only the first to ask gets it.
std::string TakeNotificationData();
}  // namespace KVNLaunchActivity
