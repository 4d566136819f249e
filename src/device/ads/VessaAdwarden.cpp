/*
 * Plays an ad library whose behaviour comes from the phone's scenario: it picks an ad, draws it
 * through a view and tells the listener what happened. A display call only checks and queues; the
 * view appears in a later frame, its closing or click comes back through a callback, and
 * impressions and clicks turn into totals and JSON reports. Interstitials and rewarded videos
 * share one slot, while the banner and the native ad each have their own state. Listener calls go
 * through the scheduler, whose queued work uses this object and is dropped with it.
 */
#include "device/ads/VessaAdwarden.h"

#include <numeric>

#include <nlohmann/json.hpp>

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/Template.h"
#include "engine/files/Assets.h"

namespace
{
constexpr std::string_view ADWARDEN = "Adwarden";
constexpr const char* SOURCE = "LocalSource";
constexpr const char* HOUSE_VIDEO = "InternalVideo";
constexpr float SECONDS_TO_LOAD = 0.5f;
// The length given to the view, and also the time a player must have watched for reward code 0.
constexpr float VIDEO_SECONDS = 5;

// KINDS is indexed with the value of AdTypes, so its rows must keep the order of that enum: a
// REWARDED ad has value 1 and takes the second row.
struct AdKind
{
    const char* sessionEvent;
    /// For a thousand impressions.
    int price;
};
/// By type.
constexpr AdKind KINDS[] = {{"Ad", 8}, {"Rewarded", 15}, {"Banner", 1}, {"NativeAd", 3}};

struct AdData
{
    struct Entry
    {
        static void DeclareFields(FieldList& fields)
        {
            fields.Add("key", &Entry::key);
            fields.Add("value", &Entry::value);
        }

        std::string key, value;
    };
    static void DeclareFields(FieldList& fields) { fields.Add("eventdata", &AdData::eventdata); }

    std::vector<Entry> eventdata;
};

const AdScenario& Scenario()
{
    return Phone::instance().ads;
}

double Now()
{
    return Engine::instance().clock().Now();
}

bool IsHouseNetwork(const std::string& network)
{
    return network.starts_with("Internal");
}

template <class View>
View& MakeView(const char* path, SceneObject& parent)
{
    return Template::Load(path)->Instantiate(parent).Need<View>();
}
}  // namespace

bool Adwarden2::isInstalled()
{
    return Scenario().hasLibrary;
}

void Adwarden2::setBuildType(int type)
{
    RecordCall(ADWARDEN, "setBuildType", std::to_string(type));
}

std::string Adwarden2::getZQXGlobalID()
{
    return isInstalled() ? Scenario().crossAppId : "";
}

VessaAdwarden::VessaAdwarden(
    VessaAdwardenListener& listener, Text paramsName, bool test, bool consent, bool gdpr, Text engineVersion)
    : listener(listener), hasConsent(consent), timeOfLastInterstitial(Now())
{
    RecordCall(ADWARDEN, "start", paramsName,
        Columns{{{"test", test}, {"consent", consent}, {"gdpr", gdpr}, {"engineVersion", engineVersion}}});
    if (const std::string id = Adwarden2::getZQXGlobalID(); !id.empty())
        scheduler.Notify([&listener, id] { listener.onZQIDReceived(id); });
    parameters.Download(scheduler, [&listener] { listener.adParamsReady(); });
    if (Scenario().hasAds)
        scheduler.Notify([&listener] { listener.firstInterstitialLoaded(); }, SECONDS_TO_LOAD);
}

bool VessaAdwarden::HasAds()
{
    return Scenario().hasAds && Engine::instance().application().network() != Network::None;
}

// The creative's number is how many ads of the type have been counted so far: 0 for the first, 1
// after one impression. An ad that is never counted leaves its number to the next one.
VessaAdwarden::Ad VessaAdwarden::NextAd(AdTypes type, Text placement)
{
    return {type, Scenario().network, SOURCE, placement, AdCreative::Number(getTotalAdsDisplayed(type))};
}

// Interstitials

bool VessaAdwarden::displayAd(Text placement)
{
    return displayAdTime(static_cast<int>(Scenario().secondsBetweenInterstitials), placement);
}

bool VessaAdwarden::displayAdTime(int secs, Text placement)
{
    RecordCall(ADWARDEN, "displayAd", placement);
    // Too early is a plain refusal without an error for the listener. With secs at 30 and the last
    // ad closed at 100, a call at 120 fails here and one at 130 goes on.
    if (Now() - timeOfLastInterstitial < secs)
        return false;
    if (!CanStartFullScreenAd())
        return Decline();

    const Ad ad = NextAd(AdTypes::INTERSTITIAL, placement);
    lastDisplayNetwork = ad.network;
    StartFullScreenAd(ad);
    return true;
}

bool VessaAdwarden::isTimeForAd() const
{
    return Now() - timeOfLastInterstitial >= Scenario().secondsBetweenInterstitials;
}

// The refusal reaches the caller at once and the listener in a later frame. The error text stays
// until a full-screen ad starts.
bool VessaAdwarden::Decline()
{
    lastError = "No fill";
    scheduler.Notify([this] { listener.requestError(); });
    return false;
}

void VessaAdwarden::StartFullScreenAd(const Ad& ad)
{
    // Set before the delay, so that a second ad can't start while this one is still waiting to be
    // shown.
    isFullScreenAdUnderWay = true;
    // With a delay, isAdDisplaying answers false until the view is up; without one it answers true
    // from here, though the view comes a frame later at the earliest.
    claimsToDisplay = Scenario().secondsUntilShown == 0;
    lastError.reset();
    lastNetworks.push_back(ad.network);
    if (lastNetworks.size() > 3)
        lastNetworks.erase(lastNetworks.begin());

    scheduler.Later(Scenario().secondsUntilShown,
        [this, ad]
        {
            // An ad that can't be shown is ended like a closed one with nothing seen; otherwise
            // the slot would stay taken and no full-screen ad could start again.
            if (!Guarded("Showing an ad", [&] { ShowFullScreenAd(ad); }))
                EndFullScreenAd(ad, 0);
        });
}

void VessaAdwarden::ShowFullScreenAd(const Ad& ad)
{
    const bool isVideo = ad.type == AdTypes::REWARDED;
    auto& view = MakeView<FullScreenAdView>("ad_library/full_screen.xml", scheduler.host());
    view.onClosed = [this, ad](float secondsSeen) { EndFullScreenAd(ad, secondsSeen); };
    // A video has its own length added, so a scenario that closes after 2 seconds closes a video
    // after 7.
    if (Scenario().secondsUntilClosed)
        view.closesItselfAfter = *Scenario().secondsUntilClosed + (isVideo ? VIDEO_SECONDS : 0);
    if (Scenario().pausesGame)
        view.foreground = scheduler.host();
    view.Show(
        ad.creative, [this, ad] { HandleClick(ad); }, isVideo ? std::optional(VIDEO_SECONDS) : std::nullopt);

    claimsToDisplay = true;
    scheduler.Notify([this, ad] { listener.adCrashData(ad.network, "LastAdNetwork"); });
    scheduler.Notify([this] { listener.logEvent("AdImp", "{}"); });
    CountImpression(ad);
}

void VessaAdwarden::EndFullScreenAd(const Ad& ad, float secondsSeen)
{
    using Dismissal = AdScenario::Dismissal;
    using Reward = AdScenario::Reward;
    const Dismissal dismissal = Scenario().dismissal;
    const Reward reward = ad.type == AdTypes::REWARDED ? Scenario().reward : Reward::Never;
    // Frees the slot even when the dismissal is Stuck; then isAdDisplaying goes on answering true
    // although a new ad may start.
    isFullScreenAdUnderWay = false;
    claimsToDisplay = dismissal == Dismissal::Stuck;
    // The pause counts from the closing of an interstitial; a rewarded video doesn't restart it.
    if (ad.type == AdTypes::INTERSTITIAL)
        timeOfLastInterstitial = Now();

    // A video seen for 5 seconds gives 0, one closed after 4 gives 1, and Skipped gives 1 however
    // long it ran.
    const int code = secondsSeen >= VIDEO_SECONDS && reward != Reward::Skipped ? 0 : 1;
    // Without the delay the reward is queued ahead of the dismissal; with 0.5 seconds it is timed
    // behind both dismissals, the second of which is set at 0.3.
    if (reward != Reward::Never)
        scheduler.Notify([this, code] { listener.adRewarded(code); }, reward == Reward::AfterDismissal ? 0.5f : 0);
    if (dismissal == Dismissal::Once || dismissal == Dismissal::Twice)
        scheduler.Notify([this] { listener.adDismissed(); });
    if (dismissal == Dismissal::Twice)
        scheduler.Notify([this] { listener.adDismissed(); }, 0.3f);
}

// Rewarded videos

std::string VessaAdwarden::getRewardedTierNames() const
{
    return Scenario().rewardTierNames;
}

void VessaAdwarden::activateRewardedAd()
{
    RecordCall(ADWARDEN, "activateRewardedAd");
    activatedTiers.insert(Scenario().tiersWithVideos.begin(), Scenario().tiersWithVideos.end());
    // Leaves out the house tier, even one activated by name before; displayInternalRewardedAd
    // plays it without activation.
    activatedTiers.erase(HOUSE_VIDEO);
}

void VessaAdwarden::activateRewardedAd(Text tierName)
{
    RecordCall(ADWARDEN, "activateRewardedAd", tierName);
    activatedTiers.insert(tierName);
}

bool VessaAdwarden::isRewardedAdAvailable() const
{
    return std::ranges::any_of(activatedTiers, [this](Text tier) { return isRewardedAdAvailable(tier); });
}

bool VessaAdwarden::isRewardedAdAvailable(Text tierName) const
{
    return activatedTiers.contains(tierName) && Scenario().tiersWithVideos.contains(tierName) && CanStartFullScreenAd();
}

bool VessaAdwarden::displayRewardedAd(Text placement)
{
    // The set is sorted, so of several available tiers the first by name is taken. If there is
    // none, the call below declines.
    const auto tier = std::ranges::find_if(activatedTiers, [this](Text name) { return isRewardedAdAvailable(name); });
    return displayRewardedAdWithTierName(tier == activatedTiers.end() ? "" : *tier, placement);
}

bool VessaAdwarden::displayRewardedAdWithTierName(Text tierName, Text placement)
{
    RecordCall(ADWARDEN, "displayRewardedAd", tierName);
    return isRewardedAdAvailable(tierName) ? StartVideo(tierName, placement) : Decline();
}

bool VessaAdwarden::displayInternalRewardedAd()
{
    RecordCall(ADWARDEN, "displayInternalRewardedAd");
    const bool isAvailable = Scenario().tiersWithVideos.contains(HOUSE_VIDEO) && CanStartFullScreenAd();
    return isAvailable ? StartVideo(HOUSE_VIDEO, "") : Decline();
}

bool VessaAdwarden::StartVideo(Text tierName, Text placement)
{
    lastRewarded = NextAd(AdTypes::REWARDED, placement);
    // Replaces the scenario's network before the ad is copied into the queue. The name begins with
    // "Internal", so IsHouseNetwork holds and the video is reported as a house ad without revenue.
    if (tierName == HOUSE_VIDEO)
        lastRewarded.network = lastRewarded.source = HOUSE_VIDEO;
    wasRewardedAdClicked = false;
    StartFullScreenAd(lastRewarded);
    return true;
}

// Banners

void VessaAdwarden::showBanner(int position, Text placement)
{
    // Fractions with y growing upwards: position 0 is the upper left at {0, 1}, 4 the lower left
    // at {0, 0}. Other numbers are recorded and change nothing.
    constexpr Vector2 ANCHORS[] = {{0, 1}, {0.5f, 1}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}, {1, 0}};
    RecordCall(ADWARDEN, "showBanner", std::to_string(position));
    if (position >= 0 && position < std::ssize(ANCHORS))
        LoadBanner({.anchor = ANCHORS[position]}, placement);
}

void VessaAdwarden::showBanner(int x, int y, Text placement)
{
    RecordCall(ADWARDEN, "showBanner", std::to_string(x) + " " + std::to_string(y));
    LoadBanner(isBannerPositionExact ? AdBannerView::Place{.corner = Vector2(x, y)} : AdBannerView::Place{}, placement);
}

void VessaAdwarden::setBannerExactPosition(bool isExact)
{
    RecordCall(ADWARDEN, "setBannerExactPosition", isExact ? "true" : "false");
    isBannerPositionExact = isExact;
}

void VessaAdwarden::LoadBanner(AdBannerView::Place place, Text placement)
{
    // Kept even when no load starts: one that is under way reads it at its end, so a repeated call
    // moves the banner instead of loading another.
    bannerPlace = place;
    if (banner)
        banner->place = place;
    // HasAds comes first, so that a call without ads doesn't mark the banner as wanted and a later
    // call can still load it.
    if (!HasAds() || std::exchange(isBannerWanted, true))
        return;

    scheduler.Later(SECONDS_TO_LOAD,
        [this, placement, request = bannerRequest]
        {
            // Showing, clearing and showing again within half a second queues loads numbered 0 and
            // 1; clearBanner has raised the number to 1, so only the second goes on.
            if (request != bannerRequest)
                return;
            const Ad ad = NextAd(AdTypes::BANNER, placement);
            if (!banner)
                banner = MakeView<AdBannerView>("ad_library/banner.xml", scheduler.host());
            banner->place = bannerPlace;
            banner->Show(ad.creative, [this, ad] { HandleClick(ad); });
            scheduler.Notify(
                [this, request]
                {
                    if (request == bannerRequest)
                        listener.adBannerReady();
                });
            CountImpression(ad);
        });
}

void VessaAdwarden::clearBanner()
{
    RecordCall(ADWARDEN, "clearBanner");
    isBannerWanted = false;
    // Makes both a load under way and its undelivered notification void.
    ++bannerRequest;
    if (banner)
        banner->Hide();
}

void VessaAdwarden::setBannerRefreshTime(int interval)
{
    RecordCall(ADWARDEN, "setBannerRefreshTime", std::to_string(interval));
}

// Native ads

void VessaAdwarden::requestNativeAd(Text placement)
{
    RecordCall(ADWARDEN, "requestNativeAd", placement);
    hasNativeRequestFailed = false;
    scheduler.Later(SECONDS_TO_LOAD,
        [this, placement]
        {
            // An ad that is still held is kept, so a second request succeeds with the same one,
            // even if ads have gone since.
            if (!native && HasAds())
                native = NextAd(AdTypes::NATIVE, placement);
            hasNativeRequestFailed = !native;
            // The result is copied, because another request may reset the field before the
            // listener is called.
            scheduler.Notify([this, hasFailed = hasNativeRequestFailed]
                { hasFailed ? listener.requestError() : listener.requestSuccess(); });
        });
}

std::string VessaAdwarden::getNativeAdAttribute(Text name) const
{
    if (!native)
        return {};
    const AdCreative& creative = native->creative;
    return name == "Title"          ? creative.title
           : name == "Text"         ? creative.text
           : name == "CallToAction" ? creative.callToAction
                                    : "";
}

std::optional<std::string> VessaAdwarden::getNativeAdIconImage() const
{
    return native ? std::optional(Assets::Read(native->creative.picture)) : std::nullopt;
}

std::optional<std::string> VessaAdwarden::getNativeAdPrivacyImage() const
{
    if (!native || IsHouseNetwork(native->network))
        return std::nullopt;
    return Assets::Read("ad_library/privacy.svg");
}

void VessaAdwarden::readyToDisplayNativeAd()
{
    RecordCall(ADWARDEN, "readyToDisplayNativeAd");
    if (native)
        CountImpression(*native);
}

void VessaAdwarden::nativeDisplayAdFinished()
{
    RecordCall(ADWARDEN, "nativeDisplayAdFinished");
    native.reset();
}

void VessaAdwarden::clickOnNativeAd()
{
    RecordCall(ADWARDEN, "clickOnNativeAd");
    if (native)
        HandleClick(*native);
}

void VessaAdwarden::clickOnNativePrivacy()
{
    RecordCall(ADWARDEN, "clickOnNativePrivacy");
    if (native)
        Engine::instance().application().OpenAddress("https://localnet.example/privacy");
}

// Sources

std::string VessaAdwarden::getSourceNames() const
{
    return nlohmann::json{{"arraydata", nlohmann::json::array({SOURCE})}}.dump();
}

std::string VessaAdwarden::getAdSourceInfo(Text source) const
{
    return source == SOURCE ? getCachedAdInfo() : "";
}

bool VessaAdwarden::requestAdFromSource(Text source) const
{
    return source == SOURCE && HasAds();
}

bool VessaAdwarden::displayAdFromSource(Text source)
{
    return source == SOURCE && displayAdTime(0);
}

// What it reports

void VessaAdwarden::CountImpression(const Ad& ad)
{
    const auto type = static_cast<std::size_t>(ad.type);
    ++numDisplayed[type];
    // Prices are for a thousand: one rewarded video adds 15 / 1000.0 = 0.015. House ads are
    // counted but earn nothing.
    if (!IsHouseNetwork(ad.network))
        revenue[type] += KINDS[type].price / 1000.0;
    LogAdData(ad, /*wasClicked*/ false);
}

void VessaAdwarden::HandleClick(const Ad& ad)
{
    wasRewardedAdClicked |= ad.type == AdTypes::REWARDED;
    scheduler.Notify([this, ad] { listener.adClick(ad.source, ad.network, ad.placement); });
    LogAdData(ad, /*wasClicked*/ true);
    Engine::instance().application().OpenAddress(ad.creative.address);
}

// An impression from an outside network carries the price and a click doesn't; a house ad carries
// its tier in both. The player's id is added only with consent and no opt-out.
void VessaAdwarden::LogAdData(const Ad& ad, bool wasClicked)
{
    const AdKind& kind = KINDS[static_cast<std::size_t>(ad.type)];
    AdData data{{{"td_session_event", kind.sessionEvent}, {"adnet", ad.network}, {"placementid", ad.creative.title}}};
    if (IsHouseNetwork(ad.network))
        data.eventdata.push_back({"tier", "Internal"});
    else if (!wasClicked)
        data.eventdata.push_back({"price", std::to_string(kind.price)});
    if (wasClicked)
        data.eventdata.push_back({"clicked", "Y"});
    if (MayKnowPlayer())
        data.eventdata.push_back({"zqx_global_id", Adwarden2::getZQXGlobalID()});
    scheduler.Notify([this, json = ToJsonText(data)] { listener.logAdData(json); });
}

// Settings

void VessaAdwarden::setListenerTimeout(int timeout)
{
    RecordCall(ADWARDEN, "setListenerTimeout", std::to_string(timeout));
}

void VessaAdwarden::setSound(bool sound)
{
    RecordCall(ADWARDEN, "setSound", sound ? "true" : "false");
}

void VessaAdwarden::setLogging(bool log)
{
    RecordCall(ADWARDEN, "setLogging", log ? "true" : "false");
}

void VessaAdwarden::allowDemographicAds()
{
    RecordCall(ADWARDEN, "allowDemographicAds");
    areDemographicsAllowed = true;
}

void VessaAdwarden::revokeConsent()
{
    RecordCall(ADWARDEN, "revokeConsent");
    hasConsent = false;
}

void VessaAdwarden::optOutCCPA()
{
    RecordCall(ADWARDEN, "optOutCCPA");
    hasOptedOut = true;
}

void VessaAdwarden::optInCCPA()
{
    RecordCall(ADWARDEN, "optInCCPA");
    hasOptedOut = false;
}

std::string VessaAdwarden::getGender() const
{
    // Needs permission for demographics and consent and no opt-out, all at the time of the call,
    // so optOutCCPA hides it and optInCCPA can bring it back.
    return areDemographicsAllowed && MayKnowPlayer() ? Scenario().gender : "";
}

std::string VessaAdwarden::getAgeRange() const
{
    return areDemographicsAllowed && MayKnowPlayer() ? Scenario().ageRange : "";
}

// Diagnostics

std::string VessaAdwarden::getLastAdNets() const
{
    std::string names;
    for (const std::string& network : lastNetworks)
        names += (names.empty() ? "" : ",") + network;
    return names;
}

std::string VessaAdwarden::getCachedAdInfo() const
{
    return HasAds() ? Scenario().network + ": interstitial, banner" : "nothing cached";
}

int VessaAdwarden::getTotalAdsDisplayed() const
{
    return std::accumulate(numDisplayed.begin(), numDisplayed.end(), 0);
}

double VessaAdwarden::getTotalAdsRevenue() const
{
    // The 0.0 makes the sum a double; an int start would cut off the fractions at each step.
    return std::accumulate(revenue.begin(), revenue.end(), 0.0);
}
