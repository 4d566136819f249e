// Videos that the player watches for a reward.

#include <nlohmann/json.hpp>

#include "ads/KVNAdManager.h"
#include "ads/library/Adwarden.h"
#include "ads/rewarded/KVNIRewardedAdEventHandler.h"
#include "ads/rewarded/KVNRewardedAdEventParams.h"
#include "engine/Engine.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"

// Runs a rewarded video from the player's request to the decision on its reward, with the
// callbacks and event parameters kept together in a shared request. DisplayRewardedVideo creates
// it and TryToStartVideo offers it to the tiers through DisplayAd. Once a video starts,
// OnRVAdStart stores it in rewardedRequest, and while that is set no other full-screen ad can
// start. If the video goes first, OnAdNoLongerShowing turns to AwaitRewardBriefly. OnRVAdRewarded
// settles the request, clears it and ends the ad. Tiers have to be activated beforehand, or only
// the house video is tried.
struct KVNAdManager::RewardedRequest
{
    Action onStarted, onRewarded, onSkipped, onNoAd;
    std::shared_ptr<KVNIAdEventParams> parameters;
    /// Its video has gone, and the library has yet to tell of the reward.
    bool isAwaitingReward = false;
};

namespace
{
constexpr double LEAST_SECONDS_BETWEEN_REQUESTS = 1;
/// The library tells of a video's end and of its reward in either order.
constexpr float SECONDS_TO_AWAIT_REWARD = 3;

using Handler = KVNIRewardedAdEventHandler;

/// A handler that fails must not keep the video from ending.
void Tell(const std::shared_ptr<Handler>& handler, void (Handler::*step)(const KVNIAdEventParams*),
    const std::shared_ptr<KVNIAdEventParams>& parameters)
{
    if (handler)
        Guarded("Rewarded video", [&] { ((*handler).*step)(parameters.get()); });
}

// A given callback replaces the message. With neither, or without a UI manager, nothing happens.
void CallOrShow(const KVNAdManager::Action& callback, void (KVNUIManager::*showMessage)(KVNUIManager::Callback))
{
    if (callback)
        Guarded("Rewarded video", callback);
    else if (const auto ui = KVNUIManager::instance(); ui && showMessage)
        ((*ui).*showMessage)({});
}
}  // namespace

// Tiers

void KVNAdManager::ActivateRewardedAds()
{
    if (!controller)
        return;
    const std::string json = controller->getRewardTierNames();
    if (json.empty())
        return KVNLogger::LogErrorFormat(
            "[Rewarded Video] No rewarded video tiers were activated. JSON from Adwarden2: {0}", json);
    try
    {
        const nlohmann::json answer = nlohmann::json::parse(json);
        // The answer {"arraydata": ["A", "B"]} activates A and then B. A missing key throws and is
        // logged, while a value that is no array is passed over silently. The whole array is
        // converted before the loop, so one entry that isn't text means that no tier is activated.
        if (const nlohmann::json& names = answer.at("arraydata"); names.is_array())
            for (const std::string& name : names.get<std::vector<std::string>>())
                ActivateRewardedAdTier(name);
    }
    catch (const nlohmann::json::exception& problem)
    {
        KVNLogger::LogErrorFormat(
            "[Rewarded Video] Failed to activate rewarded video tiers for {0} with exception: {1}.", json,
            problem.what());
    }
}

void KVNAdManager::ActivateRewardedAdTier(const std::string& tierName)
{
    // The list's order is the order in which tiers are tried, and a name entered twice would be
    // tried twice per request.
    if (!controller || std::ranges::count(activatedRewardedTiers, tierName) > 0)
        return;
    controller->activateRewardedAd(tierName);
    activatedRewardedTiers.push_back(tierName);
}

bool KVNAdManager::IsRewardedAdAvailable() const
{
    // AreAdsEnabled has to come first, as it includes the test for the controller used after it.
    return AreAdsEnabled() && controller->isRewardedAdAvailable();
}

void KVNAdManager::SetAdEventHandler(std::shared_ptr<KVNIRewardedAdEventHandler> handler)
{
    rewardedAdEventHandler = std::move(handler);
}

// The request

bool KVNAdManager::DisplayRewardedVideo(Action onAdShowStarted, Action onRewarded, Action onAdSkipped,
    Action onNoAdShown, std::shared_ptr<KVNIAdEventParams> adEventParams)
{
    const double now = Engine::instance().clock().Now();
    // Counted from the last accepted request: after one at 10.0, one at 10.6 is dropped without a
    // callback, and one at 11.1 goes through because the dropped one left no mark.
    if (lastTimeRVRequested && now - *lastTimeRVRequested < LEAST_SECONDS_BETWEEN_REQUESTS)
        return false;
    lastTimeRVRequested = now;

    const auto request = std::make_shared<RewardedRequest>(RewardedRequest{std::move(onAdShowStarted),
        std::move(onRewarded), std::move(onAdSkipped), std::move(onNoAdShown), std::move(adEventParams)});
    Tell(rewardedAdEventHandler, &Handler::OnAdRequested, request->parameters);
    if (TryToStartVideo(request))
        return true;
    // Told once here for the whole request, since the single attempts pass no callback for a
    // refusal.
    RVAdNotAvailable(*request);
    return false;
}

bool KVNAdManager::TryToStartVideo(const std::shared_ptr<RewardedRequest>& request)
{
    const auto tryTier = [&](const std::string& tierName, bool isInternal)
    {
        // Capturing by reference works because DisplayAd runs this callable and onStarted before
        // it returns. onComplete is stored until the video ends, so it holds its own share of the
        // request.
        const auto display = DisplayMethod(
            [&](Adwarden& library)
            {
                _currentDisplayAdType = AdType::Rewarded;
                // For the house video the library's answer is both the flag and the result. For
                // other tiers the flag is false.
                isInternalAdShowing = isInternal && library.displayInternalRewardedAd();
                return isInternal ? isInternalAdShowing : library.displayRewardedAdWithTierName(tierName);
            });
        const Action onStarted = [&] { OnRVAdStart(request, tierName); };
        const Action onComplete = [this, request]
        { Tell(rewardedAdEventHandler, &Handler::OnAdCompleted, request->parameters); };
        return DisplayAd(display, onStarted, onComplete, /*onNoAdShown*/ nullptr, /*onAdRewarded*/ nullptr);
    };
    // Goes over a copy, because the started callback may activate a tier, and a growing list would
    // invalidate tierName while OnRVAdStart still needs it. With tiers A and B, where A refuses
    // and B starts, the house video isn't asked.
    for (const std::string& tierName : std::vector(activatedRewardedTiers))
        if (tryTier(tierName, /*isInternal*/ false))
            return true;
    return tryTier(INTERNAL_RV_TIER, /*isInternal*/ true);
}

void KVNAdManager::RVAdNotAvailable(const RewardedRequest& request)
{
    CallOrShow(request.onNoAd, &KVNUIManager::ShowAdNotAvailableMessage);
    // For tiers A and B the handler gets "Tiers: A, B failed."; the house video isn't named.
    std::string tiers;
    for (const std::string& tierName : activatedRewardedTiers)
        tiers += (tiers.empty() ? "" : ", ") + tierName;
    if (rewardedAdEventHandler)
        rewardedAdEventHandler->OnAdFailed("Tiers: " + tiers + " failed.", request.parameters.get());
}

bool KVNAdManager::DisplayedIncentivizedAd(Action onAdShowStarted, Action onFinished, Action onNoAdShown)
{
    const auto display = DisplayMethod(
        [this](Adwarden& library)
        {
            // No request is stored for this video, so its end leads straight to onFinished without
            // a wait for a reward.
            _currentDisplayAdType = AdType::Rewarded;
            isInternalAdShowing = false;
            return library.displayRewardedAd();
        });
    return DisplayAd(display, std::move(onAdShowStarted), std::move(onFinished), std::move(onNoAdShown), nullptr);
}

// While the video runs

void KVNAdManager::OnRVAdStart(const std::shared_ptr<RewardedRequest>& request, const std::string& tierName)
{
    // Set before the callback, so that a callback asking for another ad is refused.
    rewardedRequest = request;
    CallOrShow(request->onStarted, /*showMessage*/ nullptr);
    // Added before the handler is told, so that OnAdStarted can already read the tier.
    if (request->parameters)
        request->parameters->Add(KVNRewardedAdEventKeys::TIER, tierName);
    Tell(rewardedAdEventHandler, &Handler::OnAdStarted, request->parameters);
}

void KVNAdManager::OnRVAdClicked(const AdClickEventArgs& args)
{
    // Clicks on ads without a pending reward, such as interstitials, end here.
    if (!rewardedRequest)
        return;
    // A share of its own keeps the parameters alive even if the handler's reaction settles the
    // request.
    const std::shared_ptr<KVNIAdEventParams> parameters = rewardedRequest->parameters;
    if (parameters)
    {
        parameters->Add("AdSource", args.adSource);
        parameters->Add("AdNet", args.adNet);
        parameters->Add("Placement", args.placement);
    }
    Tell(rewardedAdEventHandler, &Handler::OnAdClicked, parameters);
}

void KVNAdManager::AwaitRewardBriefly()
{
    // The watch timer comes here every second while the video is gone, but only the first call
    // starts a countdown.
    if (std::exchange(rewardedRequest->isAwaitingReward, true))
        return;
    const auto giveUp = [this, request = rewardedRequest, hadAppeared = hasAdAppeared]
    {
        // The reward was decided in the meantime. Comparing requests, not just testing for one,
        // keeps an old countdown from settling a newer video.
        if (rewardedRequest != request)
            return;
        // A video not seen within 7 seconds starts the wait as overdue. If it is on screen when
        // the 3 seconds are over, it was merely slow: the request stays open, and the reset flag
        // allows a new wait when it really ends.
        const bool hasOnlyComeLate = !hadAppeared && controller->isAdDisplaying();
        if (hasOnlyComeLate)
            request->isAwaitingReward = false;
        else
            OnRVAdRewarded(/*isGranted*/ false);
    };
    KVNTimerManager::instance()->StartCountdownTimer(SECONDS_TO_AWAIT_REWARD, WhileAlive(this, giveUp));
}

void KVNAdManager::OnRVAdRewarded(bool isGranted)
{
    // It stays the current one to the end, so that its callbacks can start no other ad before it is completed.
    const std::shared_ptr<RewardedRequest> request = rewardedRequest;
    // The first decision holds. A reward that arrives after the wait gave up finds no request and
    // changes nothing.
    if (!request)
        return;
    if (isGranted)
        CallOrShow(request->onRewarded, /*showMessage*/ nullptr);
    else
        CallOrShow(request->onSkipped, &KVNUIManager::ShowNoSkippingAdMessage);
    Tell(rewardedAdEventHandler, isGranted ? &Handler::OnAdRewarded : &Handler::OnAdSkipped, request->parameters);
    // Must be cleared before the next call, which would otherwise go back to waiting for the
    // reward and never reach the finished callback.
    rewardedRequest = nullptr;
    OnAdNoLongerShowing();
}

// For analytics

std::string KVNAdManager::currentRewardedAdNetwork() const
{
    // The flag falls when the ad ends, so after a house video this gives the library's last name
    // again.
    return isInternalAdShowing ? INTERNAL_RV_TIER : controller ? controller->getLastRewardedAdNetworkName() : "";
}

std::string KVNAdManager::currentRewardedAdSource() const
{
    return isInternalAdShowing ? INTERNAL_RV_TIER : controller ? controller->getLastRewardedAdSourceName() : "";
}

std::string KVNAdManager::lastRewardedAdNetwork() const
{
    // The condition is the whole "empty and controller" test: a name that was set wins, and
    // without a library the empty text is returned.
    return _lastRewardedAdNetwork.empty() && controller ? controller->getLastRewardedAdNetworkName()
                                                        : _lastRewardedAdNetwork;
}

std::string KVNAdManager::lastRewardedAdSource() const
{
    return _lastRewardedAdSource.empty() && controller ? controller->getLastRewardedAdSourceName()
                                                       : _lastRewardedAdSource;
}
