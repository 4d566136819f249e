/*
 * Runs the life cycle that the framework's games share. First update, update, resume, save and
 * load each go through the base class, then the game's own hook, then the further managers. Launch
 * links are heard from construction on; a restore code that comes before the first update is held
 * until the managers have begun. Start-up prompts likewise wait for the first update, and are
 * tried in order until one is shown. Sign-in happens only after it has been scheduled and then
 * offered.
 */
#include "shell/app/VYKStandardAppManager.h"

#include "ads/KVNAdManager.h"
#include "analytics/KVNFirebaseCrashlytics.h"
#include "analytics/KVNRewardedAdEventHandler.h"
#include "analytics/VYKStandardAnalyticsManager.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNInputManager.h"
#include "core/app/KVNSocialManager.h"
#include "core/phone/KVNDevice.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNNumberText.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "services/experiments/KVNABTestManager.h"
#include "services/links/KVNLinkManager.h"
#include "shell/loading/VYKLoadingScreenController.h"
#include "standard/ui/VYKIPlayfieldButton.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr const char* HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY = "HasEverWaitedForAdParams";
constexpr const char* AD_PARAMS_KEY_LOW_MEMORY_FEATURE_THRESHOLD = "LowMemoryFeatureThreshold";
/// In gigabytes.
constexpr float DEFAULT_LOW_MEMORY_FEATURE_THRESHOLD = 4;

// Runs for every launch link, also one without these parameters; a missing one is passed on as an
// empty string.
void HandLinkToABTests(const std::string& url)
{
    if (const auto tests = KVNABTestManager::instance())
        tests->HandleLaunchUrl(
            GetUrlParamByName("abtest", url).value_or(""), GetUrlParamByName("abbucket", url).value_or(""));
}
}  // namespace

// Listening starts here rather than in the first update, so that a link which launches the game is
// not missed.
VYKStandardAppManager::VYKStandardAppManager()
{
    OnLaunchedWithUrl.AddListener(HandLinkToABTests);
    OnLaunchedWithUrl.Subscribe(this, &VYKStandardAppManager::KeepRestoreLink);
}

Ref<VYKStandardAppManager> VYKStandardAppManager::vykInstance()
{
    return dynamic_cast<VYKStandardAppManager*>(instance().get());
}

void VYKStandardAppManager::DoFirstUpdate()
{
    KVNAppManager::DoFirstUpdate();
    if (const auto analytics = KVNAnalyticsManager::instance())
        analytics->RegisterCallbackOnInitialization(
            WhileAlive(this, &VYKStandardAppManager::OnAllAnalyticsInitialized));
    if (const auto ads = KVNAdManager::instance())
    {
        ads->RegisterOnAdParamsReadyCB(this, &VYKStandardAppManager::HandleAdParamsReady);
        // The game may have set its own, and a further manager may still put another in its place.
        if (!ads->HasAdEventHandler())
            ads->SetAdEventHandler(std::make_shared<KVNRewardedAdEventHandler>());
    }
    KVNAppScreenManager::instance()->isShowingAd = KVNAdManager::IsAnyAdShowing;
    DoFirstGameUpdate();
    for (KVNIManager* manager : FurtherManagers())
        if (manager)
            Guarded("The first update of a further manager", [&] { manager->DoFirstUpdate(); });
    // A button put up during the first update thus learns the hand at once, without waiting for
    // DoUpdate.
    TellNewPlayfieldButtonOfHand();
}

// An empty id sets no key, so an earlier value is not overwritten with nothing.
void VYKStandardAppManager::UpdateCrashReporterKeyValues()
{
    if (const std::string& id = KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid(); !id.empty())
        KVNFirebaseCrashlytics::SetCustomKey("TD_UUID", id);
}

void VYKStandardAppManager::DoUpdate(KVNTimeVals timeVals)
{
    KVNAppManager::DoUpdate(timeVals);
    DoGameUpdate(timeVals);
    for (KVNIManager* manager : FurtherManagers())
        UpdateObject(manager, timeVals);
    // Comes after all managers have been updated, so a button that one of them has just put up is
    // told in the same frame.
    TellNewPlayfieldButtonOfHand();
}

/// A feature may put its button beside the board at any time. By itself it only hears when the player's hand changes.
void VYKStandardAppManager::TellNewPlayfieldButtonOfHand()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    const Ref<VYKIPlayfieldButton> button = ui ? ui->playfieldButton : nullptr;
    // Stores the present button and stops if it is the one already known, so each newcomer is told
    // once. When a button goes, null is stored and the cast below finds nothing to tell; if the
    // same button returns later, it counts as new.
    if (std::exchange(knownPlayfieldButton, button) == button)
        return;
    if (auto* handed = dynamic_cast<KVNIHandednessChangedHandler*>(button.get()))
        handed->HandleHandednessChanged(IsRightHandedMode() ? KVNHandedness::Right : KVNHandedness::Left);
}

void VYKStandardAppManager::OnPause()
{
    KVNAppManager::OnPause();
    if (const auto analytics = VYKStandardAnalyticsManager::vykInstance())
        analytics->OnAppPause();
}

// A resume before the first update still reaches the base class and OnGameResume, so that hook
// can't count on the first update having run. The further managers are left out until they have
// begun.
void VYKStandardAppManager::OnResume()
{
    KVNAppManager::OnResume();
    OnGameResume();
    if (!FirstUpdatePerformed())
        return;
    for (KVNIManager* manager : FurtherManagers())
        if (manager)
            Guarded("OnAppResume", [&] { manager->OnAppResume(); });
}

void VYKStandardAppManager::InitializeABTestManager()
{
    const auto tests = KVNABTestManager::instance();
    if (!tests)
        return;
    tests->DoFirstUpdate();
    tests->InitializeTests(/*isNewUser*/ sessionInfo().isFreshInstall);
}

// From here ShouldWaitForAdParamsToDismissLoadingScreen answers false, and once this is saved it
// does so in later runs too.
void VYKStandardAppManager::OnFirstUpdateFinished()
{
    KVNAppManager::OnFirstUpdateFinished();
    hasEverPerformedATTPromptStartupDelay = true;
}

// If several are enabled, the first in the order of FurtherManagers() wins. Null entries need no
// test, since casting null gives null.
VYKIWeeklyEvents* VYKStandardAppManager::WeeklyEvents() const
{
    for (KVNIManager* manager : FurtherManagers())
        if (auto* events = dynamic_cast<VYKIWeeklyEvents*>(manager); events && events->IsFeatureEnabled())
            return events;
    return nullptr;
}

// With no weekly events enabled at this moment the link is ignored, not kept. Otherwise it
// replaces both pending values, even with empty ones: brst=A1 without brsth leaves the code "A1"
// and an empty hash, and AttemptPendingRestore then does nothing with them.
void VYKStandardAppManager::KeepRestoreLink(std::string url)
{
    if (!WeeklyEvents())
        return;
    pendingWeeklyEventsBadgeCollectionRestoreCode = GetUrlParamByName("brst", url).value_or("");
    pendingWeeklyEventsBadgeCollectionRestoreHash = GetUrlParamByName("brsth", url).value_or("");
    if (FirstUpdatePerformed())
        AttemptPendingRestore();
}

// Both values are emptied before they are examined, so a link is tried at most once, also when
// half of it is missing or the events have been switched off meanwhile.
void VYKStandardAppManager::AttemptPendingRestore()
{
    const std::string code = std::exchange(pendingWeeklyEventsBadgeCollectionRestoreCode, "");
    const std::string hash = std::exchange(pendingWeeklyEventsBadgeCollectionRestoreHash, "");
    if (VYKIWeeklyEvents* events = WeeklyEvents(); events && !code.empty() && !hash.empty())
        events->AttemptBadgeCollectionRestoreFromUrl(code, hash);
}

// The first update registers this with the ad manager itself, which is why the instance is used
// here without a null test.
void VYKStandardAppManager::HandleAdParamsReady()
{
    frameRateLimiter().HandleAdParamsReady(*KVNAdManager::instance());
    termsOfServicePrompt.OnAdParamsReady();
}

// Before the first update the prompts are put off by one frame. WhileAlive ties that wait to this
// manager's life.
void VYKStandardAppManager::AttemptToShowStartupPrompts()
{
    const auto show = [this] { ShowStartupPrompts(); };
    if (FirstUpdatePerformed())
        show();
    else
        KVNTimerManager::instance()->StartFrameTimer(1, WhileAlive(this, show));
}

// The schedule is used up only when a social service is there and enabled; otherwise it stands for
// a later call. It is cleared before the countdown starts, so another call during the delay
// doesn't start a second sign-in.
void VYKStandardAppManager::AuthenticateUserIfScheduled(bool authenticateFromLaunch, float delay)
{
    const Ref<KVNSocialManager> social = KVNSocialManager::instance();
    if (!userAuthenticationScheduled || !social || !social->socialEnabled())
        return;
    userAuthenticationScheduled = false;
    KVNTimerManager::instance()->StartCountdownTimer(delay,
        WhileAlive(social.get(),
            [social, authenticateFromLaunch] { social->AuthenticateUser({}, /*silent*/ authenticateFromLaunch); }));
}

bool VYKStandardAppManager::DoesDeviceMeetMemoryFeatureThreshold()
{
    const std::string gigabytes =
        KVNAdManager::RemoteParameters().GetAdParamString(AD_PARAMS_KEY_LOW_MEMORY_FEATURE_THRESHOLD, "");
    // The parameter is in gigabytes and the comparison in units of 1024 to the gigabyte: "2.5"
    // asks for 2560, and a missing or unreadable value falls back to 4, which asks for 4096.
    // Memory equal to the threshold is enough.
    const float threshold = ParseFloat(gigabytes).value_or(DEFAULT_LOW_MEMORY_FEATURE_THRESHOLD) * 1024;
    return GetDeviceRAMSize() >= std::nearbyint(threshold);
}

// The link's later attempt is timed first, so it takes place whichever way this method returns,
// also on a fresh install.
bool VYKStandardAppManager::ShowStartupPrompts()
{
    const Ref<KVNLinkManager> links = KVNLinkManager::instance();
    if (links)
        KVNTimerManager::instance()->StartFrameTimer(
            1, WhileAlive(links.get(), [links] { links->AttemptHandleLink(HandlingContext::AfterStartupPrompts); }));
    if (sessionInfo().isFreshInstall)
        return false;
    // The order is the priority: a link may interrupt only if the terms prompt was not shown,
    // which keeps it to one prompt.
    return termsOfServicePrompt.AttemptToShow() ||
           (links && links->AttemptHandleLink(HandlingContext::InterruptStartupPrompts));
}

// A link that fails IsValidLaunchUrl is dropped here and never reaches the link manager.
void VYKStandardAppManager::OnDeepLinkActivated(const std::string& link)
{
    if (const auto links = KVNLinkManager::instance(); links && IsValidLaunchUrl(link))
        links->OnLinkReceived(link);
}

// Stops at the first prompt that is shown, so the end-of-event and ending-soon ones get their turn
// only when those before them decline.
bool VYKStandardAppManager::AttemptToShowWeeklyEventStartupPrompts()
{
    VYKIWeeklyEvents* events = WeeklyEvents();
    return events && (events->AttemptToShowStartupPrompt() || events->AttemptToShowEndEventPrompt() ||
                         events->AttemptToShowWeeklyEventsEndingSoonPopup());
}

bool VYKStandardAppManager::AttemptToShowUserTrackingPopup(
    std::function<void()> onPopupDismissed, bool shouldShowPrePopup)
{
    return userTrackingPopup.AttemptToShow(std::move(onPopupDismissed), shouldShowPrePopup);
}

std::array<KVNIManager*, 5> VYKStandardAppManager::FrameworkManagers() const
{
    return {&*KVNTimerManager::instance(), &*KVNAppScreenManager::instance(), &*KVNInputManager::instance(),
        &*KVNTweenManager::instance(), &*KVNUIManager::instance()};
}

// Here it is enough that the loading screen's controller exists, whereas the back key asks whether
// the screen is visible.
bool VYKStandardAppManager::NeedsFullFrameRate() const
{
    return VYKLoadingScreenController::instance() || KVNTweenManager::instance()->AreBlockFrameRateTweenersActive();
}

bool VYKStandardAppManager::OnAndroidBackButtonPressed()
{
    // The key must not close what the player has not seen yet.
    if (VYKLoadingScreenController::isLoadingScreenVisible())
        return false;
    KVNUIManager& ui = *KVNUIManager::instance();
    // While a view is animating the answer is true at once, and the interface doesn't get the key.
    return ui.IsViewAnimating() || ui.OnAndroidBackButtonPressed();
}

void VYKStandardAppManager::SaveMyData(KVNIStorageWriter& writer)
{
    KVNAppManager::SaveMyData(writer);
    SaveObject(writer, &userTrackingPopup);
    SaveObject(writer, &termsOfServicePrompt);
    writer.SetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, hasEverPerformedATTPromptStartupDelay);
    SaveGameData(writer);
    for (KVNIManager* manager : FurtherManagers())
        SaveObject(writer, manager);
}

void VYKStandardAppManager::LoadMyData(KVNIStorageReader& reader)
{
    KVNAppManager::LoadMyData(reader);
    LoadObject(reader, &userTrackingPopup);
    LoadObject(reader, &termsOfServicePrompt);
    // Must follow the load of the prompt, or the loaded state would overwrite what OnFreshInstall
    // sets.
    if (sessionInfo().isFreshInstall)
        termsOfServicePrompt.OnFreshInstall();
    // A save without this key reads as false, so such a player waits for the ad parameters once
    // more.
    hasEverPerformedATTPromptStartupDelay = reader.GetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, false);
    LoadGameData(reader);
    for (KVNIManager* manager : FurtherManagers())
        LoadObject(reader, manager);
}
