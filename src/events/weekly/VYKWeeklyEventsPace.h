#pragma once

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// How many deals the player completes in a week. The next event has about as many.
class VYKWeeklyEventsPace : public KVNISaveable
{
public:
    /// Of the event that ends. Whoever was through it early could have played more.
    void Record(int dealsCompleted, KVNTicks timeLeft);
    /// Of the last two events, or of the only one so far. Without any it is the default.
    float GetAverage(int defaultDeals) const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    /// Below 0 when there was no such event.
    float lastEvent = -1, eventBefore = -1;
};
