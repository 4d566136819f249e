#pragma once

#include "ads/KVNAdManager.h"
#include "ads/rewarded/KVNRewardedAdEventParams.h"
#include "analytics/events/KVNEventBases.h"

/// What analysts are told of rewarded videos, and of the last ads.
namespace KVNAdAnalyticEvents
{
/// A step of a rewarded video. Treasure Data gets its parameters as texts and with a prefix, Flurry as they are called.
class RewardedVideoEvent : public KVNFlurryTdEventBase
{
public:
    RewardedVideoEvent(const std::string& name, Columns adEventParams)
        : KVNFlurryTdEventBase(name), adEventParams(std::move(adEventParams))
    {
    }
    void FillTreasureDataParams(Columns& columns) const override;
    void FillFlurryParameters(TextParameters& parameters) const override;

protected:
    virtual ColumnValue TreasureDataValue(const ColumnValue& value) const;

private:
    Columns adEventParams;
};

template <KVNNamedEvents::Name NAME>
struct NamedVideoEvent : RewardedVideoEvent
{
    static constexpr const char* EVENT_NAME = NAME.letters;

    explicit NamedVideoEvent(Columns adEventParams) : RewardedVideoEvent(NAME.letters, std::move(adEventParams)) {}
};

using RVRequested = NamedVideoEvent<"RVRequested">;
using RVCompleted = NamedVideoEvent<"RVCompleted">;
using RVRewarded = NamedVideoEvent<"RVRewarded">;
using RVSkipped = NamedVideoEvent<"RVSkipped">;
using RVFailed = NamedVideoEvent<"RVFailed">;
using RVClicked = NamedVideoEvent<"RVClicked">;

/// A rewarded video begins. The only one of these events that keeps the types of its values.
struct RVStarted : NamedVideoEvent<"RVStarted">
{
    using NamedVideoEvent::NamedVideoEvent;

protected:
    ColumnValue TreasureDataValue(const ColumnValue& value) const override { return value; }
};

/// Of the ad that is shown, and of the last one. Without an ad manager the networks are empty.
TextParameters GetAdMetaData(KVNAdManager::AdType adType);
TextParameters GetLastAdMetaData(KVNAdManager::AdType adType);
/// "notreachable", "mobile" or "wireless"
std::string GetConnectionType();
}  // namespace KVNAdAnalyticEvents
