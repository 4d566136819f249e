/*
 * Turns the details of rewarded videos and ads into parameters for Treasure Data and Flurry. A
 * video event carries one set of columns and writes it out differently for each service, while the
 * free functions ask the ad manager and the device for their values at the moment of the call.
 */
#include "analytics/events/KVNAdAnalyticEvents.h"

#include "engine/Engine.h"

namespace
{
constexpr const char* LAST_INTERSTITIAL_AD_NETWORK = "last_display_network";
constexpr const char* LAST_REWARDED_AD_NETWORK = "LastRewardedAdNetworkName";
constexpr const char* LAST_REWARDED_AD_SOURCE = "LastRewardedAdSourceName";
constexpr const char *AD_NETWORK = "AdNet", *AD_SOURCE = "AdSource";
constexpr const char *AD_TYPE = "display_type", *CONNECTION_TYPE = "connectionType";

std::string AsText(const ColumnValue& value)
{
    return std::visit([](const auto& known) { return KVNTextArgument(known).text; }, value);
}

void DescribeDisplay(TextParameters& metaData, KVNAdManager::AdType adType)
{
    metaData.Set(AD_TYPE, std::string(NameOf(adType)));
    metaData.Set(CONNECTION_TYPE, KVNAdAnalyticEvents::GetConnectionType());
}
}  // namespace

namespace KVNAdAnalyticEvents
{
void RewardedVideoEvent::FillTreasureDataParams(Columns& columns) const
{
    KVNFlurryTdEventBase::FillTreasureDataParams(columns);
    // The common columns are filled in first. The prefix keeps the event's own names apart from
    // them: "reward" becomes "parameter_reward".
    for (const auto& [name, value] : adEventParams.entries)
        columns.Set("parameter_" + name, TreasureDataValue(value));
}

void RewardedVideoEvent::FillFlurryParameters(TextParameters& parameters) const
{
    for (const auto& [name, value] : adEventParams.entries)
        parameters.Set(name, AsText(value));
}

ColumnValue RewardedVideoEvent::TreasureDataValue(const ColumnValue& value) const
{
    // Values become texts here unless a derived event overrides this, as RVStarted does to keep
    // their types.
    return AsText(value);
}

TextParameters GetAdMetaData(KVNAdManager::AdType adType)
{
    TextParameters metaData;
    const auto ads = KVNAdManager::instance();
    // Other kinds of ads get no network entry at all, only the display type and the connection.
    if (adType == KVNAdManager::AdType::Rewarded)
    {
        metaData.Set(AD_NETWORK, ads ? ads->currentRewardedAdNetwork() : "");
        metaData.Set(AD_SOURCE, ads ? ads->currentRewardedAdSource() : "");
    }
    else if (adType == KVNAdManager::AdType::Interstitial)
        metaData.Set(AD_NETWORK, ads ? ads->GetLastDisplayAdNetworkName() : "");
    DescribeDisplay(metaData, adType);
    return metaData;
}

TextParameters GetLastAdMetaData(KVNAdManager::AdType adType)
{
    TextParameters metaData;
    const auto ads = KVNAdManager::instance();
    // All three entries are set whatever adType is; it only decides the display type.
    metaData.Set(LAST_INTERSTITIAL_AD_NETWORK, ads ? ads->GetLastDisplayAdNetworkName() : "");
    metaData.Set(LAST_REWARDED_AD_NETWORK, ads ? ads->lastRewardedAdNetwork() : "");
    metaData.Set(LAST_REWARDED_AD_SOURCE, ads ? ads->lastRewardedAdSource() : "");
    DescribeDisplay(metaData, adType);
    return metaData;
}

std::string GetConnectionType()
{
    switch (Engine::instance().application().network())
    {
    case Network::None:
        return "notreachable";
    case Network::Carrier:
        return "mobile";
    case Network::Local:
        return "wireless";
    }
    // Reached only by a value outside the three cases, which gives an empty text.
    return {};
}
}  // namespace KVNAdAnalyticEvents
