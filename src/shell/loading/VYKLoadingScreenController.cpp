/*
 * Runs the start of the app as a chain in which one step calls the next: consent, services, main
 * scene, the game's own preparation, ad parameters, tracking popup, fade. Between the main scene
 * and the ad parameters the chain rests until the game calls the function handed to
 * `OnMainSceneLoaded`. Meanwhile `DoLoadMainScene` keeps counting seconds, and `isGameReady` is
 * what the two paths share: if it is still false when the time is up, the failure notice appears.
 * That notice isn't final, since a game that reports late still gets the notice removed and the
 * screen faded.
 */
#include "shell/loading/VYKLoadingScreenController.h"

#include <algorithm>
#include <deque>

#include "ads/KVNAdManager.h"
#include "analytics/KVNFirebaseCrashlytics.h"
#include "core/phone/KVNDevice.h"
#include "core/phone/KVNFirebaseHandler.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "services/consent/VYKUserDataRightsConsentHandler.h"
#include "shell/app/VYKStandardAppManager.h"
#include "shell/loading/VYKTextHintsLoader.h"
#include "standard/ui/VYKLoadingScreenState.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr int CONSENT_FRAME_RATE = 60;
/// By then the loading screen is destroyed, and the first touches still find a quick game.
constexpr int FRAMES_BEFORE_MEMORY_CLEANUP = 2;

double Now()
{
    return Engine::instance().clock().Now();
}
}  // namespace

// `sceneNameToLoad` and `sceneRootObject` go through `Need` because the loading uses both without
// a check. Most references added with `Add` may be missing, and the code asks for them before use.
void VYKLoadingScreenController::DeclareFields(FieldList& fields)
{
    using Self = VYKLoadingScreenController;
    fields.Need("sceneNameToLoad", &Self::sceneNameToLoad);
    fields.Add("minimumLoadTime", &Self::minimumLoadTime);
    fields.Add("maxLoadTime", &Self::maxLoadTime);
    fields.Add("maxFrameStabilizationWaitTime", &Self::maxFrameStabilizationWaitTime);
    fields.Add("frameAverageTolerance", &Self::frameAverageTolerance);
    fields.Add("fadeTime", &Self::fadeTime);
    fields.Add("maxTimeToWaitForAdParams", &Self::maxTimeToWaitForAdParams);
    fields.Add("showATTPromptOverLoadingScreen", &Self::showATTPromptOverLoadingScreen);
    fields.Need("sceneRootObject", &Self::sceneRootObject);
    fields.Add("canvasGroup", &Self::canvasGroup);
    fields.Add("mascot", &Self::mascot);
    fields.Add("shownWhenReady", &Self::shownWhenReady);
    fields.Add("shownOnFailure", &Self::shownOnFailure);
    fields.Add("loadingScreenTips", &Self::loadingScreenTips);
    fields.Add("phonePortraitTipsLabelMargin", &Self::phonePortraitTipsLabelMargin);
    fields.Add("phoneLandscapeTipsLabelMargin", &Self::phoneLandscapeTipsLabelMargin);
    fields.Add("tabletTipsLabelMargin", &Self::tabletTipsLabelMargin);
    fields.Add("loadingText", &Self::loadingText);
    fields.Add("loadingAnimation", &Self::loadingAnimation);
    fields.AddOperation("SetPortraitOrientation", &Self::SetPortraitOrientation);
    fields.AddOperation("SetLandscapeOrientation", &Self::SetLandscapeOrientation);
    fields.Add("consentHandler", &Self::consentHandler);
    fields.Add("eventSystem", &Self::eventSystem);
}

// The answer lies in a state object outside the controller, so it can be asked for when no loading
// screen exists.
bool VYKLoadingScreenController::isLoadingScreenVisible()
{
    return VYKLoadingScreenState::instance().isVisible;
}

void VYKLoadingScreenController::DoCreate()
{
    KVNSingletonBehaviour::DoCreate();
    KVNAppManager::FinishDeletion();  // or else a consent that was withdrawn would still count
}

// Covers a screen that goes away before `BeginLeaving` has cleared the flag. The flag outlives
// this object and would otherwise stay true.
void VYKLoadingScreenController::DoDestroy()
{
    VYKLoadingScreenState::instance().isVisible = false;
}

void VYKLoadingScreenController::BeginLoadingProcess()
{
    // A question that can't be asked is no yes.
    if (!Guarded("DoGDPRLoadingProcess", [this] { DoGDPRLoadingProcess([this] { OnDataRightsConsentGranted(); }); }))
        ShowFailure();
}

// Calls `onProcessCompleted` at once if there is nothing to ask. Otherwise the consent handler
// gets it, and the loading stands still until the handler calls it.
void VYKLoadingScreenController::DoGDPRLoadingProcess(std::function<void()> onProcessCompleted)
{
    using enum KVNUserDataRightsFlagHandler::UserDataRightsDesignation;
    KVNUserDataRightsFlagHandler& rights = KVNUserDataRightsFlagHandler::instance();
    rights.PerformGDPRConsentLogicMigration();
    // With `defaultReturn` true, a country that can't be determined counts as one in the EU, so
    // GDPR applies.
    rights.currentUserDataRightsDesignation =
        IsCountryInEU(/*useLocaleOnly*/ true, /*defaultReturn*/ true) ? GDPR : CCPA;
    if (!consentHandler || !consentHandler->ShouldShowUserDataRightsConsent())
    {
        rights.SetIABUSPrivacyString(/*savePreferences*/ true);
        return onProcessCompleted();
    }

    // The hint and the drag threshold are dealt with on this path only: without a question the
    // main scene follows at once.
    consentHandler->Init(GetAppName(), std::move(onProcessCompleted));
    if (loadingScreenTips)
        loadingScreenTips->HideHint();
    eventSystem->dragThreshold = ScaleDragThreshold(eventSystem->dragThreshold);
    Engine::instance().targetFrameRate = CONSENT_FRAME_RATE;
}

// Reached with or without a question having been asked, so the services are still checked for
// permission here. If starting them fails, the game loads all the same.
void VYKLoadingScreenController::OnDataRightsConsentGranted()
{
    DoAnimateLoadingScreen();
    if (KVNUserDataRightsFlagHandler::instance().AreServicesAllowed())
        Guarded("DoEnableServices", [this] { DoEnableServices(); });
    StartRoutine(DoLoadMainScene());
}

void VYKLoadingScreenController::DoAnimateLoadingScreen()
{
    if (loadingAnimation)
        loadingAnimation->SetActive(true);
    VYKLoadingScreenState::instance().isVisible = true;
}

void VYKLoadingScreenController::SetPortraitOrientation()
{
    SizeTexts(phonePortraitTipsLabelMargin);
}

void VYKLoadingScreenController::SetLandscapeOrientation()
{
    SizeTexts(phoneLandscapeTipsLabelMargin);
}

// On a tablet `phoneMargin` is ignored, so both orientations give the same result there: size 80
// with the tablet margin. A phone gets size 100 with the margin of its orientation.
void VYKLoadingScreenController::SizeTexts(float phoneMargin)
{
    const bool isTablet = IsDeviceTablet();
    const float size = isTablet ? 80 : 100;
    if (loadingScreenTips)
        loadingScreenTips->SetHintTextSize(size, isTablet ? tabletTipsLabelMargin : phoneMargin);
    if (loadingText)
        loadingText->size = size;
}

void VYKLoadingScreenController::DoEnableServices()
{
    KVNFirebaseCrashlytics::Initialize();
    // Registered before `Initialize`, so that the listener is in place whenever the initialization
    // reports back.
    KVNFirebaseHandler::AddOnFirebaseInitializedListener(KVNFirebaseCrashlytics::OnFirebaseInitialized);
    KVNFirebaseHandler::Initialize();
}

Routine VYKLoadingScreenController::DoLoadMainScene()
{
    // By now the consent popups are done with it. It goes before the main scene is made, so that
    // the two event systems don't meet.
    if (eventSystem)
        eventSystem->object().Destroy();
    // A tip that can't be shown must not hold up the start. Without the loader,
    // `IsTipStillBeingRead` is false and nothing later touches the label.
    if (loadingScreenTips && !Guarded("ShowHintIfAble", [this] { loadingScreenTips->ShowHintIfAble(); }))
        loadingScreenTips = nullptr;
    // The time a tip has to stay counts from here, so time spent on the consent question isn't
    // part of it.
    mainSceneLoadTimeStamp = Now();

    // The player gets something to look at before the work begins.
    const int firstFrame = Engine::instance().frameCount();
    while (Engine::instance().frameCount() == firstFrame)
        co_await NextFrame();

    // If this throws, the game may never call back. Nothing is reported to the player here:
    // `isGameReady` stays false, and the wait below ends in `GiveUp`.
    Guarded("DoLoadMainScene",
        [this]
        {
            sceneNameToLoad.Load()->Instantiate(world().root());
            OnMainSceneLoaded(WhileAlive(this, &VYKLoadingScreenController::FirstUpdateFinished));
        });

    // Frames count, not the clock: the player may be away meanwhile.
    co_await Seconds(maxLoadTime);
    // `isGameReady` is set only after the wait for ad parameters, so that wait uses up part of
    // `maxLoadTime` too.
    if (!isGameReady)
        GiveUp();
}

void VYKLoadingScreenController::GiveUp()
{
    KVNLogger::LogErrorFormat("The game is not ready after {0} seconds", maxLoadTime);
    ShowFailure();
}

// Hiding the tip also means that a game which becomes ready after all doesn't wait for it to be
// read.
void VYKLoadingScreenController::ShowFailure()
{
    if (loadingScreenTips)
        loadingScreenTips->HideHint();
    if (shownOnFailure)
        shownOnFailure->SetActive(true);
}

// The game calls this through the function given to `OnMainSceneLoaded`. The fade is reached by
// this way only.
void VYKLoadingScreenController::FirstUpdateFinished()
{
    if (const auto app = VYKStandardAppManager::vykInstance();
        app && app->ShouldWaitForAdParamsToDismissLoadingScreen())
        StartRoutine(WaitForAdParamsOrTimeout());
    else
        ShowATTPromptIfNeeded();
}

Routine VYKLoadingScreenController::WaitForAdParamsOrTimeout()
{
    const Ref<KVNAdManager> ads = KVNAdManager::instance();
    // Without an ad manager the loop isn't entered. Otherwise it ends when the parameters are
    // there or the summed frame times reach the limit, by default 2 seconds.
    for (float seconds = 0; ads && !ads->adParamsReceived() && seconds < maxTimeToWaitForAdParams;
         seconds += Engine::instance().deltaTime())
        co_await NextFrame();
    ShowATTPromptIfNeeded();
}

// The popup gets an empty callback: the dismissal starts right away and doesn't wait for the
// player's answer.
void VYKLoadingScreenController::ShowATTPromptIfNeeded()
{
    if (const auto app = VYKStandardAppManager::vykInstance(); app && showATTPromptOverLoadingScreen)
        app->AttemptToShowUserTrackingPopup(/*onPopupDismissed*/ {}, /*shouldShowPrePopup*/ true);
    StartRoutine(DoDismissLoadingScreen());
}

Routine VYKLoadingScreenController::DoDismissLoadingScreen()
{
    // Set before the waits below, or else the time limit could run out while a tip is being read
    // and announce a failure.
    isGameReady = true;
    // `GiveUp` may have switched it on before the game reported.
    if (shownOnFailure)
        shownOnFailure->SetActive(false);
    if (shownWhenReady)
        shownWhenReady->SetActive(true);
    while (IsTipStillBeingRead())
        co_await NextFrame();
    if (maxFrameStabilizationWaitTime > 0)
        co_await FramesRunEvenly();

    // Must come before the fade, so that touches already reach the game while the picture is still
    // fading.
    BeginLeaving();
    // With a `fadeTime` of 1 and frames of 0.25 seconds, progress is 0, 0.25, 0.5 and 0.75; then
    // the root is switched off. A `fadeTime` of 0 skips the loop, and with it the division.
    for (float seconds = 0; seconds < fadeTime; seconds += Engine::instance().deltaTime())
    {
        ShowLeaving(seconds / fadeTime);
        co_await NextFrame();
    }
    sceneRootObject->SetActive(false);
    sceneRootObject->Destroy();
    OnLoadingScreenDismissed();
}

void VYKLoadingScreenController::OnLoadingScreenDismissed()
{
    if (const auto app = VYKStandardAppManager::vykInstance())
    {
        app->AuthenticateUserIfScheduled(/*authenticateFromLaunch*/ true, /*delay*/ 0.5f);
        app->ScheduleMemoryCleanup(FRAMES_BEFORE_MEMORY_CLEANUP);
    }
    if (const auto ui = VYKStandardUIManager::vykInstance())
        ui->UpdateHeaderBannerAd();
}

// A stored override takes precedence over `minimumLoadTime`. With 3 seconds and a time stamp of
// 12, a game ready at 13.5 waits until 15, but only if a tip is showing.
bool VYKLoadingScreenController::IsTipStillBeingRead() const
{
    const float seconds =
        Engine::instance().preferences().GetFloat("MinimumLoadingScreenTimeOverride", minimumLoadTime);
    return loadingScreenTips && loadingScreenTips->isShowingHint() && Now() < mainSceneLoadTimeStamp + seconds;
}

// The condition carries its own end time and frame times from call to call. The first ten calls
// only collect; from the eleventh on, the oldest is dropped and the last ten are compared. With a
// tolerance of 0.1, frames between 0.02 and 0.15 seconds keep it waiting, since they differ by
// 0.13.
Until VYKLoadingScreenController::FramesRunEvenly() const
{
    constexpr std::size_t FRAMES_COMPARED = 10;
    return {[this, end = Now() + maxFrameStabilizationWaitTime, frames = std::deque<float>()](float deltaTime) mutable
        {
            // Asked first, so a device that never runs evenly is held up no longer than
            // `maxFrameStabilizationWaitTime`.
            if (Now() >= end)
                return true;
            frames.push_back(deltaTime);
            if (frames.size() <= FRAMES_COMPARED)
                return false;
            frames.pop_front();
            const auto [shortest, longest] = std::ranges::minmax(frames);
            return longest - shortest <= frameAverageTolerance;
        }};
}

void VYKLoadingScreenController::BeginLeaving()
{
    VYKLoadingScreenState::instance().isVisible = false;
    if (Renderer* renderer = Engine::instance().renderer())
        renderer->WaitForWholePicture();
    // What shows through can be played.
    for (Graphic* graphic : sceneRootObject->GetComponentsInChildren<Graphic>())
        graphic->receivesPointer = false;
}

void VYKLoadingScreenController::ShowLeaving(float progress)
{
    if (canvasGroup)
        canvasGroup->SetAlpha(1 - progress);
    // The square makes the mascot start slowly: with a height of 400 it is 100 down at half time
    // and nears 400 at the end.
    if (mascot)
        mascot->SetAnchoredPosition({0, -progress * progress * mascot->size().y});
}
