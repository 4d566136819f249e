#pragma once

#include "device/KVNUtils.h"
#include "engine/text/Culture.h"

/// The device's language by its English name, "German". The game may speak another.
inline std::string GetSystemLanguageName()
{
    return Culture(KVNUtils::GetLanguageCode()).EnglishLanguageName();
}
