// NimbrelAnalyticsManager's chapter on the promotions of the maker's other games.

#include "analytics/events/NimbrelAdEvents.h"
#include "promotion/VYKCrossPromoManager.h"
#include "shell/app/NimbrelAnalyticsManager.h"
#include "shell/results/NimbrelResultsScreenController.h"

using namespace NimbrelAnalyticsEvents;

namespace
{
// Attribution is triggered before the event is logged, in the same order as for a clicked spot.
void LogBurstAccepted(const VYKCrossPromoGetXData& promo)
{
    VYKStandardAnalyticsManager::TriggerAttributionUrl(promo.kochavaAttribution);
    LogAnalytics<CrossPromoBurstTryNow>(promo.analyticsAppName);
}

void LogSpotClicked(const std::string& tag, const VYKCrossPromoSpotData& spot, bool /*isForResults*/)
{
    VYKStandardAnalyticsManager::TriggerAttributionUrl(spot.kochavaAttribution);
    // A spot without a name for analytics is logged under its visible title. The reference points
    // into the spot and makes no copy.
    const std::string& appName = spot.analyticsAppName.empty() ? spot.titleText : spot.analyticsAppName;
    // What is on screen at the moment of the click chooses the event, not the flag that the signal
    // carries.
    if (KVNUIManager::instance()->IsViewTypeDisplayed(typeid(NimbrelResultsScreenController)))
        LogAnalytics<CrossPromoResultsTrayClick>(tag, appName);
    else
        LogAnalytics<CrossPromoTrayClick>(tag, appName);
}
}  // namespace

void NimbrelAnalyticsManager::RegisterCrossPromoAnalytics()
{
    const Ref<VYKCrossPromoManager> promos = VYKCrossPromoManager::instance();
    if (!promos)
        return;

    // Emptying the list first keeps a repeated registration from piling up handles. If there is no
    // promotion manager, the method has already returned and the list stays as it was.
    crossPromoSubscriptions.clear();
    const auto pass = [this](auto& signal, auto log) { crossPromoSubscriptions.push_back(signal.Subscribe(log)); };
    pass(promos->trayImpression, [](const TextParameters& games) { LogAnalytics<CrossPromoTrayImpression>(games); });
    pass(promos->burstImpression,
        [](const VYKCrossPromoGetXData& promo) { LogAnalytics<CrossPromoBurstImpression>(promo.analyticsAppName); });
    pass(promos->burstAccepted, LogBurstAccepted);
    // This handler receives three arguments from its signal, and two of them shape the event: the
    // tag and the spot.
    pass(promos->promoSpotClicked, LogSpotClicked);
    pass(promos->resultsTrayImpressions,
        [](const TextParameters& games) { LogAnalytics<CrossPromoResultsTrayImpression>(games); });
    pass(promos->trayScrolled, [] { LogAnalytics<CrossPromoTrayScrolled>(); });
}
