#pragma once

#include <optional>

#include "analytics/events/KVNEventBases.h"

// The chapter of the catalogue on advertisements, the maker's own for other games among them.
namespace NimbrelAnalyticsEvents
{
using namespace KVNNamedEvents;

// clang-format off
struct AdBannerClicked : TdOnly<"BrennetAdClick"> {};
struct NativeAdImpression : TdOnly<"NativeAd_Impression"> {};
struct NativeAdClick : TdOnly<"NativeAd_Click"> {};
struct CrossPromoTrayScrolled : FlurryAndTd<"TrayScroll"> {};
// clang-format on

struct AdEvent : KVNTdDetailsEvent
{
    /// "wireless" or "mobile"
    explicit AdEvent(const std::string& connectionType);
};

/// An ad was shown while a game was being played.
struct AdShownAfterStart : KVNTdDetailsEvent
{
    explicit AdShownAfterStart(const std::string& lastThreeNetworks);
};

struct AdClicked : KVNTdDetailsEvent
{
    AdClicked(const std::string& adSource, const std::string& adNetwork, const std::string& placement);
};

/// The game has become slow; an advertisement that waits to be shown may be the reason.
struct BadAd : FlurryAndTd<"BadAd">
{
    void FillTreasureDataParams(Columns& columns) const override;
};

// What the ad library has noted of one advertisement

/// Keys with their values, which may be missing.
using AdData = std::vector<std::pair<std::string, std::optional<std::string>>>;

/// Logs the three events below, as far as the data calls for them.
void LogAdData(const AdData& data);

struct TreasureDataAdDataLog : KVNTdDetailsEvent
{
    explicit TreasureDataAdDataLog(const AdData& data);
};

class AppsFlyerAdDataLog : public KVNAppsFlyerEventBase
{
public:
    explicit AppsFlyerAdDataLog(const AdData& data);
    void FillAppsFlyerParams(TextParameters& parameters) const override;

    std::string adType, placement = "Unknown";
    bool wasClicked = false;

private:
    void TakePrice(const char* source, const std::string& pricePerThousand);

    std::string revenueSource = "None", revenueText = "0";
    double revenue = 0;
};

class AppsFlyerAdClicked : public KVNAppsFlyerEventBase
{
public:
    AppsFlyerAdClicked(std::string adType, std::string placement);
    void FillAppsFlyerParams(TextParameters& parameters) const override;

private:
    std::string adType, placement;
};

// The maker's other games. Assignments tell which game had which place in the tray.

struct CrossPromoTrayImpression : KVNFlurryTdDetailsEvent
{
    explicit CrossPromoTrayImpression(const TextParameters& assignments);
};

struct CrossPromoResultsTrayImpression : KVNFlurryTdDetailsEvent
{
    explicit CrossPromoResultsTrayImpression(const TextParameters& assignments);
};

struct CrossPromoTrayClick : KVNFlurryTdDetailsEvent
{
    CrossPromoTrayClick(const std::string& placementTag, const std::string& appName);
};

struct CrossPromoResultsTrayClick : KVNFlurryTdDetailsEvent
{
    CrossPromoResultsTrayClick(const std::string& placementTag, const std::string& appName);
};

struct CrossPromoBurstImpression : KVNFlurryTdDetailsEvent
{
    explicit CrossPromoBurstImpression(const std::string& appName);
};

struct CrossPromoBurstTryNow : KVNFlurryTdDetailsEvent
{
    explicit CrossPromoBurstTryNow(const std::string& appName);
};
}  // namespace NimbrelAnalyticsEvents
