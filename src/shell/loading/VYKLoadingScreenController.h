#pragma once

#include <functional>

#include "core/app/KVNSingletonBehaviour.h"
#include "engine/data/Template.h"
#include "engine/text/Phrase.h"

class CanvasGroup;
class EventSystem;
class Label;
class VYKTextHintsLoader;
class VYKUserDataRightsConsentHandler;

/// The first thing on the screen. Waits for consent, starts the services, loads the main scene behind itself, waits
/// until the game is ready and runs evenly, then gives way and destroys its own scene.
class VYKLoadingScreenController : public KVNSingletonBehaviour<VYKLoadingScreenController>
{
public:
    static void DeclareFields(FieldList& fields);

    /// From consent until it begins to give way.
    static bool isLoadingScreenVisible();

    // The scene calls them when the device is turned: they size the texts.
    virtual void SetPortraitOrientation();
    void SetLandscapeOrientation();

    void DoCreate() override;
    void DoStart() override { BeginLoadingProcess(); }
    void DoDestroy() override;

protected:
    virtual Phrase GetAppName() const = 0;
    /// The game makes itself ready and says when it is.
    virtual void OnMainSceneLoaded(std::function<void()> onReady) = 0;
    virtual void OnLoadingScreenDismissed();
    /// From now on it counts as visible.
    virtual void DoAnimateLoadingScreen();
    /// Goes on when the remote configuration has arrived, or has taken too long.
    Routine WaitForAdParamsOrTimeout();

private:
    void BeginLoadingProcess();
    void DoGDPRLoadingProcess(std::function<void()> onProcessCompleted);
    void OnDataRightsConsentGranted();
    void DoEnableServices();
    Routine DoLoadMainScene();
    void GiveUp();
    void FirstUpdateFinished();
    void ShowATTPromptIfNeeded();
    void ShowFailure();
    Routine DoDismissLoadingScreen();
    void SizeTexts(float phoneMargin);
    bool IsTipStillBeingRead() const;
    Until FramesRunEvenly() const;
    void BeginLeaving();
    void ShowLeaving(float progress);

    double mainSceneLoadTimeStamp = 0;
    bool isGameReady = false;

    // Set by the scene; times in seconds
    TemplatePath sceneNameToLoad;
    /// How long a tip stays at least.
    float minimumLoadTime = 0;
    /// After so long the player is told that the game doesn't start.
    float maxLoadTime = 15;
    float maxFrameStabilizationWaitTime = 2;
    /// By how much the last ten frames may differ.
    float frameAverageTolerance = 0.1f;
    float fadeTime = 1;
    float maxTimeToWaitForAdParams = 2;
    /// Whether the tracking popup is offered before the screen gives way.
    bool showATTPromptOverLoadingScreen = true;
    Ref<SceneObject> sceneRootObject;
    Ref<CanvasGroup> canvasGroup;
    /// Doesn't fade, since two pictures would show through each other, but leaves downwards.
    Ref<UIRect> mascot;
    Ref<SceneObject> shownWhenReady, shownOnFailure;
    Ref<VYKTextHintsLoader> loadingScreenTips;
    /// Left free on both sides of a tip, in canvas units.
    float phonePortraitTipsLabelMargin = 0, phoneLandscapeTipsLabelMargin = 0, tabletTipsLabelMargin = 0;
    /// Says that the game is loading. May be missing.
    Ref<Label> loadingText;
    /// Switched on when the loading begins. May be missing.
    Ref<SceneObject> loadingAnimation;
    /// Without one nobody is asked, and the services stay off.
    Ref<VYKUserDataRightsConsentHandler> consentHandler;
    /// For the consent popups; the main scene brings its own.
    Ref<EventSystem> eventSystem;
};
