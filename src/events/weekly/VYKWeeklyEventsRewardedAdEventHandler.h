#pragma once

#include "analytics/KVNRewardedAdEventHandler.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

/// Tells analysts every step of a rewarded video, and in which weekly event the player is.
class VYKWeeklyEventsRewardedAdEventHandler : public KVNRewardedAdEventHandler
{
protected:
    Columns GetAdParams(Columns requested) const override
    {
        if (VYKWeeklyEventsManager::IsFeatureAvailable())
            if (const auto events = VYKWeeklyEventsManager::instance(); events->CurrentDealIsWeeklyEventsDeal())
                requested.SetAll(events->GetWeeklyEventsRVTreasureData());
        return requested;
    }
};
