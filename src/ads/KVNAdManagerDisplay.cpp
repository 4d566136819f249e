// The way of a full-screen ad, from the request to its end.

#include <tuple>

#include "ads/KVNAdManager.h"
#include "ads/library/Adwarden.h"
#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "engine/files/Assets.h"
#include "presentation/timers/KVNTimers.h"

namespace
{
// Starts a full-screen ad, watches it and reports its end to the caller. DisplayMethod wraps the
// library call, the five-argument DisplayAd refuses it or runs it through StartAd, and a started
// ad leaves its callbacks, start time and kind in the manager. From then on the watch timer, the
// loading screen's countdown, an app resume or CheckCancelAdShowing can lead to
// OnAdNoLongerShowing, which clears the state and then calls back. While a video's reward is
// undecided, that step waits for the rewarded code.
constexpr const char* AD_LOADING_LOCATION = "UI_Ad_Loading/KVN_UI_Ad_Loading.xml";

constexpr float SECONDS_BETWEEN_CHECKS = 1;
/// Of game time, which stands still under an ad that pauses the game. Beyond it the library is no longer believed.
constexpr float LONGEST_INTERSTITIAL_SECONDS = 60;

// The match is exact and case-sensitive. Other text, an empty name too, makes CountImpression
// count an interstitial as paid.
bool IsHouseNetwork(std::string_view name)
{
    return name == "Internal" || name == "InternalVideo" || name == "Internal Demo";
}

void CallIfGiven(const KVNAdManager::Action& callback)
{
    if (callback)
        callback();
}

void Stop(std::shared_ptr<KVNTimerBase>& timer)
{
    // The member is null before the timer stops, and the local pointer keeps the timer alive even
    // when its own callback leads here.
    if (const auto running = std::exchange(timer, nullptr))
        running->Stop();
}
}  // namespace

void KVNAdManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    // Without the template the pointer stays null, which the methods below check for.
    if (!std::filesystem::exists(Assets::Path(AD_LOADING_LOCATION)))
        return;
    adLoadingScreen = Template::Load(AD_LOADING_LOCATION)->Instantiate(object());
    adLoadingScreen->SetActive(false);
}

// Starting

bool KVNAdManager::DisplayAd(Action onAdShowStarted, Action onFinished, Action onNoAdShown)
{
    if (!ShouldShowNextInterstitial())
    {
        // The flag is used up by this one request, so the next interstitial may show again.
        dontShowNextInterstitialAd = false;
        CallIfGiven(onFinished);
        return false;
    }
    const auto display = DisplayMethod(
        [this](Adwarden& library)
        {
            _currentDisplayAdType = AdType::Interstitial;
            isInternalAdShowing = false;
            return library.displayAd();
        });
    return DisplayAd(display, std::move(onAdShowStarted), std::move(onFinished), std::move(onNoAdShown), nullptr);
}

std::function<bool()> KVNAdManager::DisplayMethod(std::function<bool(Adwarden&)> display) const
{
    // AreAdsEnabled asks for a controller too, which is why the returned callable can dereference
    // it. StartAd takes an empty one as a refusal.
    if (!AreAdsEnabled())
        return nullptr;
    return [this, display = std::move(display)] { return display(*controller); };
}

bool KVNAdManager::DisplayAd(const std::function<bool()>& adDisplayMethod, Action onAdShowStarted, Action onFinished,
    Action onNoAdShown, std::function<void(bool)> onRewarded)
{
    // With the default 7 seconds, a second request 5 seconds after the start is refused, while one
    // after 8 seconds may replace an ad that never reported its end. A pending reward blocks at
    // any time.
    const bool isBusy = isRewardProcessing() || (_isShowingAd && !IsRetryAfterPriorIncompleteAd());
    if (isBusy || !StartAd(adDisplayMethod))
    {
        CallIfGiven(onNoAdShown);
        return false;
    }
    counts.CountAd();
    timeAdStarted = Engine::instance().clock().Now();
    onAdFinishedDisplaying = std::move(onFinished);
    onAdRewarded = std::move(onRewarded);
    // The new ad's state is complete before this runs. For a tier's video it is OnRVAdStart, which
    // makes the request current.
    CallIfGiven(onAdShowStarted);
    CountImpression();
    return true;
}

bool KVNAdManager::StartAd(const std::function<bool()>& adDisplayMethod)
{
    // Display methods write the kind before they ask the library, so a refusal has to put it back.
    const auto formerKind = std::pair(_currentDisplayAdType, isInternalAdShowing);
    bool hasStarted = false;
    if (adDisplayMethod)
        Guarded("DisplayAd", [&] { hasStarted = adDisplayMethod(); });
    if (!hasStarted)
    {
        // One that still shows stays the current ad: somebody waits for its end.
        std::tie(_currentDisplayAdType, isInternalAdShowing) = formerKind;
        return false;
    }
    // On a retry the former ad's timers still run and would otherwise go on beside the new ones.
    StopAdLoadingScreenAndTimers();
    StartAdLoadingScreenAndTimers();
    _isShowingAd = true;
    hasAdAppeared = controller && controller->isAdDisplaying();
    return true;
}

void KVNAdManager::StartAdLoadingScreenAndTimers()
{
    if (adLoadingScreen)
        adLoadingScreen->SetActive(true);
    else
        KVNLogger::LogException(std::runtime_error("SHOULD NEVER OCCUR: AD LOADING SCREEN IS MISSING!"));

    hideLoadingScreenTimer = std::make_shared<KVNCountdownTimer>(
        static_cast<float>(loadingScreenMaxDurationSeconds), WhileAlive(this,
                                                                 [this]
                                                                 {
                                                                     // Hiding comes first because it clears
                                                                     // hideLoadingScreenTimer, by which the check knows
                                                                     // that the ad is overdue.
                                                                     HideAdLoadingScreen();
                                                                     CheckWhetherAdHasGone();
                                                                 }));
    hideLoadingScreenTimer->Start();
    adWatchTimer = std::make_shared<KVNIntervalTimer>(
        SECONDS_BETWEEN_CHECKS, WhileAlive(this, &KVNAdManager::CheckWhetherAdHasGone));
    adWatchTimer->Start();
}

// Counting

void KVNAdManager::CountImpression()
{
    bool isPaid = _currentDisplayAdType == AdType::Rewarded && !isInternalAdShowing;
    if (_currentDisplayAdType == AdType::Interstitial)
    {
        counts.CountInterstitial();
        onLogAdImpression.Trigger();
        // For an interstitial only the network's name tells a house ad, as isInternalAdShowing is
        // false for it.
        isPaid = !IsHouseNetwork(GetLastDisplayAdNetworkName());
    }
    if (!isPaid)
        return;
    counts.CountPaidAd();
    onPaidAdImpression.Trigger(counts.paidLifetime);
}

// Ending. The game waits for it, and the library's notification may get lost.

void KVNAdManager::OnAppResume()
{
    // Looks at once instead of waiting up to a second for the watch timer.
    CheckWhetherAdHasGone();
}

void KVNAdManager::CheckWhetherAdHasGone()
{
    if (!_isShowingAd)
        return;
    const bool isDisplaying = controller && controller->isAdDisplaying();
    hasAdAppeared |= isDisplaying;
    // The house video isn't the library's to confirm.
    const bool isOverdue = !hideLoadingScreenTimer && !isInternalAdShowing;
    // The watch timer exists whenever _isShowingAd is set, since it is made before the flag is
    // raised and stopped after it falls.
    const bool isEndless =
        _currentDisplayAdType == AdType::Interstitial && adWatchTimer->time() >= LONGEST_INTERSTITIAL_SECONDS;
    // An ad once seen ends at the first check that no longer finds it. One never seen is given
    // until the loading screen's time is up: not ended at 3 seconds, but at 7.
    if (isEndless || (!isDisplaying && (hasAdAppeared || isOverdue)))
        OnAdNoLongerShowing();
}

double KVNAdManager::SecondsSinceAdStarted() const
{
    return Engine::instance().clock().Now() - timeAdStarted;
}

bool KVNAdManager::IsRetryAfterPriorIncompleteAd() const
{
    return _isShowingAd && SecondsSinceAdStarted() > loadingScreenMaxDurationSeconds;
}

bool KVNAdManager::ShouldIgnoreInputBelowAd() const
{
    return _isShowingAd && SecondsSinceAdStarted() < loadingScreenMaxDurationSeconds;
}

void KVNAdManager::CheckCancelAdShowing()
{
    // Without an ad this gets through as well, and OnAdNoLongerShowing then returns at its first
    // test.
    if (!ShouldIgnoreInputBelowAd())
        OnAdNoLongerShowing();
}

void KVNAdManager::OnAdNoLongerShowing()
{
    if (!_isShowingAd)
        return;
    if (isRewardProcessing())
        return AwaitRewardBriefly();
    // All state is cleared before the callback, which may start the next ad. Clearing afterwards
    // would stop that ad's timers.
    _isShowingAd = isInternalAdShowing = false;
    StopAdLoadingScreenAndTimers();
    CallOnAdFinishedDisplayingCB();
}

void KVNAdManager::StopAdLoadingScreenAndTimers()
{
    HideAdLoadingScreen();
    Stop(adWatchTimer);
}

void KVNAdManager::HideAdLoadingScreen()
{
    Stop(hideLoadingScreenTimer);
    if (adLoadingScreen)
        adLoadingScreen->SetActive(false);
}

void KVNAdManager::CallOnAdFinishedDisplayingCB()
{
    // Emptied before the call, so that it runs once and a callback stored by a new ad isn't wiped.
    CallIfGiven(std::exchange(onAdFinishedDisplaying, nullptr));
}

void KVNAdManager::CallOnAdRewardedCB(bool shouldGrantReward)
{
    if (const auto callback = std::exchange(onAdRewarded, nullptr))
        callback(shouldGrantReward);
}
