#pragma once

#include "services/notifications/KVNNotificationManager.h"

/// Names the request codes that this game uses beside the framework's 7, 8 and 9.
class NimbrelNotificationManager : public KVNNotificationManager
{
public:
    enum RequestCodes
    {
        DailyChallenge_1 = 100,
        DailyChallenge_2,
        DailyChallenge_3,
        DailyChallenge_4,
        DailyChallenge_5
    };
};
