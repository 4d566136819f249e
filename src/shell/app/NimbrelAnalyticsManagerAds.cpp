// What NimbrelAnalyticsManager reports of advertisements.

#include "ads/KVNAdManager.h"
#include "analytics/events/NimbrelAdEvents.h"
#include "engine/Engine.h"
#include "game/NimbrelGameLogic.h"
#include "shell/app/NimbrelAnalyticsManager.h"

using namespace NimbrelAnalyticsEvents;

namespace
{
// Copies every pair of the event into the list, in the order in which the event yields them.
void OnAdData(const KVNAdManager::AdDataEvent& event)
{
    AdData data;
    for (const auto& [key, value] : event.eventdata)
        data.emplace_back(key, value);
    LogAdData(data);
}

void OnAdEvent(const KVNAdEventEventArgs&)
{
    // The event's own arguments are ignored. Only a Local network counts as "wireless"; any other
    // state, including no connection, is reported as "mobile".
    LogAnalytics<AdEvent>(Engine::instance().application().network() == Network::Local ? "wireless" : "mobile");
}

void OnAdClick(const KVNAdClickEventArgs& click)
{
    LogAnalytics<AdClicked>(click.adSource, click.adNet, click.placement);
}

void OnInterstitial()
{
    const KVNAdManager& ads = *KVNAdManager::instance();
    // Sends the lifetime total, not a step of one.
    LogConversion(VYKConversionEventType::InterstitialImpression, ads.interstitialAdsShownLifetime());
    const auto logic = NimbrelGameLogic::instance();
    // An ad counts as shown after the start only if the running game has at least one move. The
    // model is asked for only once a game is known to be in progress.
    if (logic && logic->isGameInProgress() && !logic->activeGameModel()->moveHistory().empty())
        LogAnalytics<AdShownAfterStart>(ads.GetLastAdNets());
}

void OnPaidImpression(int count)
{
    LogConversion(VYKConversionEventType::PaidInterstitialAndRVImpression, count);
}

void OnHouseBannerClick(const KVNInternalBannerAdDefinition& banner)
{
    LogAnalytics<AdBannerClicked>();
    // The click is logged in any case, but a banner without a link triggers no attribution.
    if (!banner.androidAttributionLink.empty())
        VYKStandardAnalyticsManager::TriggerAttributionUrl(banner.androidAttributionLink);
}
}  // namespace

void NimbrelAnalyticsManager::RegisterAdAnalytics()
{
    const auto ads = KVNAdManager::instance();
    if (!ads)
        return;
    // None of these listeners captures this object, so no handles are kept.
    ads->onLogAdData.AddListener(OnAdData);
    ads->onLogEventData.AddListener(OnAdEvent);
    ads->onLogAdClick.AddListener(OnAdClick);
    ads->onLogAdImpression.AddListener(OnInterstitial);
    ads->onPaidAdImpression.AddListener(OnPaidImpression);
    ads->onLogBannerClicked.AddListener(OnHouseBannerClick);
    ads->onLogNativeAdImpression.AddListener([] { LogAnalytics<NativeAdImpression>(); });
    ads->onLogNativeAdClick.AddListener([] { LogAnalytics<NativeAdClick>(); });
}
