#pragma once

#include "standard/toasts/VYKToastBaseConfig.h"

/// Names the date of a daily challenge that begins or goes on.
struct NimbrelDailyChallengeToastConfig : VYKToastBaseConfig
{
    using VYKToastBaseConfig::VYKToastBaseConfig;
};
