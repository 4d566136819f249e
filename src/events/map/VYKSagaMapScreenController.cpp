/*
 * Runs the screen around the event map: it passes title, theme and progress to the layout
 * variants, binds their buttons and swaps the game's cameras for the map's. Configure() has to
 * come first, because showing the view relies on the world space controller set there. From then
 * on the view callbacks lead: ViewWillBeShown() brings up the map, ViewWillBeDismissed() gives the
 * cameras back, and ViewWasDismissed() reports to the opener and destroys the object. Button and
 * timer updates go out through ForEachLayout(), while insets and the scroll mask follow the
 * displayed variant alone.
 */
#include "events/map/VYKSagaMapScreenController.h"

#include "ads/KVNAdManager.h"
#include "content/audio/Sounds.h"
#include "core/flow/KVNLogger.h"
#include "engine/Engine.h"
#include "engine/drawing/Renderer.h"
#include "events/data/VYKWeeklyEventsAnalyticsEvents.h"
#include "events/map/VYKISagaMapScreens.h"
#include "presentation/widgets/KVNBadge.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKSagaMapScreenController);

using namespace VYKWeeklyEventsAnalyticsEvents;

void VYKSagaMapScreenController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutView::DeclareFields(fields);
    fields.Add("scrollAreaMask", &VYKSagaMapScreenController::scrollAreaMask);
}

void VYKSagaMapScreenController::Configure(
    VYKSagaMapWorldSpaceController& worldSpaceController, std::function<void()> onViewDismiss)
{
    sagaMapWorldSpaceController = worldSpaceController;
    viewDismissCallback = std::move(onViewDismiss);
    // Without a theme the variants keep their old texts and colours, but the buttons below are
    // still bound, so the screen can be left.
    if (const auto theme = worldSpaceController.GetSagaMapTheme())
    {
        const Phrase title = worldSpaceController.GetSagaMapTitle();
        ForEachLayout(
            [&](VYKSagaMapScreenElements& elements) { elements.Configure(title, *theme, progressionDataSource); });
        UpdateThemedElements();
    }
    else
        KVNLogger::LogException(
            std::runtime_error("Unable to configure VYKSagaMapScreenController - VYKEventMapTheme is null."));
    // Only the first call finds false here. Binding twice would add a second long press listener
    // to the play button, and one press would then start play twice.
    if (!std::exchange(buttonsConfigured, true))
        ForEachLayout([this](VYKSagaMapScreenElements& elements) { BindButtons(elements); });
    // Comes after the variants are configured, since ApplyInsets() resizes header and footer only
    // once Configure() has recorded their heights.
    HandleLayoutChanged(KVNUIManager::currentLayout());
}

void VYKSagaMapScreenController::BindButtons(VYKSagaMapScreenElements& elements)
{
    // Calling through a member pointer still dispatches virtually, so a subclass that overrides
    // ShowGoals(), for example, gets the click without binding anything itself.
    const auto bind = [this](const Ref<Button>& button, void (VYKSagaMapScreenController::*operation)())
    {
        if (button)
            button->SetClickAction(WhileAlive(this, [this, operation] { (this->*operation)(); }));
    };
    bind(elements.buttonPlay, &VYKSagaMapScreenController::OnPlayButtonClicked);
    bind(elements.buttonHome, &VYKSagaMapScreenController::HomeButtonPressed);
    bind(elements.settingsButton, &VYKSagaMapScreenController::ShowSettings);
    bind(elements.goalsButton, &VYKSagaMapScreenController::ShowGoals);
    if (elements.buttonPlay)
        elements.buttonPlay->onLongPress.AddListener(WhileAlive(this, [this] { OnPlayButtonLongPress(); }));
    if (elements.badgeButton)
    {
        // The button is captured by itself because each variant has its own, and the mark is taken
        // off the one that was clicked.
        const auto showBadges = [this, button = elements.badgeButton]
        {
            KVNBadge::Remove(button->object());
            ShowBadgesScreen();
        };
        elements.badgeButton->SetClickAction(WhileAlive(this, showBadges));
    }
}

void VYKSagaMapScreenController::UpdateThemedElements()
{
    const auto theme = sagaMapWorldSpaceController ? sagaMapWorldSpaceController->GetSagaMapTheme() : nullptr;
    if (theme)
        sagaMapWorldSpaceController->UpdateBackgroundSprite(theme->mapBackgroundSprite());
}

// What is told while it is there

void VYKSagaMapScreenController::SetPlayButtonEnabled(bool isEnabled, bool shouldGleam)
{
    ForEachLayout([&](VYKSagaMapScreenElements& elements) { elements.SetPlayButtonEnabled(isEnabled, shouldGleam); });
}

void VYKSagaMapScreenController::UpdatePlayButtonText(const Phrase& buttonText, bool isLevelBlocked)
{
    ForEachLayout(
        [&](VYKSagaMapScreenElements& elements) { elements.UpdatePlayButtonText(buttonText, isLevelBlocked); });
}

void VYKSagaMapScreenController::UpdateTimeLeftLabel(int secondsLeftToRefreshTime, const Phrase& formattedTimeLeft)
{
    // Compares seconds, not texts. The optional starts empty, so the first call always writes;
    // after that 60 followed by 60 does nothing and 60 followed by 59 writes. A new text for the
    // same second is not shown.
    if (std::exchange(prevTimeLeftSeconds, secondsLeftToRefreshTime) != secondsLeftToRefreshTime)
        ForEachLayout([&](VYKSagaMapScreenElements& elements) { elements.UpdateTimeLeftLabel(formattedTimeLeft); });
}

void VYKSagaMapScreenController::SetSagaMapToLevel(int level, bool updateElementPositions, bool sagaMapShown)
{
    sagaMapWorldSpaceController->SetSagaMapToLevel(level, updateElementPositions, sagaMapShown);
}

void VYKSagaMapScreenController::SetSagaMapLevelMarkerToLevel(int markerLevel)
{
    sagaMapWorldSpaceController->SetSagaMapLevelMarkerToLevel(markerLevel, /*shouldAnimateLevelMarker*/ false);
}

// Plays only if the won level's node is a badge node, the map's current level is at least 2 and a
// variant exists to play it. Otherwise the callback gets false before this returns.
void VYKSagaMapScreenController::AttemptShowBadgeEarnedAnimation(int levelWon,
    const VYKWeeklyEventDefinition& eventDefinition, const VYKWeeklyEventsData& eventsData,
    VYKWeeklyEventBadgeStatus eventBadgeStatus, bool eventCompleted, const std::string& eventStartYear,
    std::function<void(bool)> onAnimationCompleted)
{
    const VYKSagaMapLevelNode* node =
        sagaMapWorldSpaceController->sagaMapWorldSpaceScrollView().GetNodeForLevel(levelWon);
    const bool isBadgeNode =
        node && node->button() && node->button()->type() == VYKSagaMapLevelNodeButton::NodeType::Badge;
    // The check for layouts matters: with none, nobody would ever call complete, and the caller
    // would wait forever.
    if (sagaMapWorldSpaceController->currentLevel() < 2 || !isBadgeNode || GetInstancedLayouts().empty())
        return onAnimationCompleted(/*hasShown*/ false);

    // All variants play it, and the first to finish counts.
    const auto completion = std::make_shared<std::function<void(bool)>>(std::move(onAnimationCompleted));
    // The callback is shared by the copies given to the variants. The first to finish swaps it for
    // null and calls it; the others find it empty and do nothing.
    const auto complete = [completion]
    {
        if (const auto callback = std::exchange(*completion, nullptr))
            callback(/*hasShown*/ true);
    };
    ForEachLayout(
        [&](VYKSagaMapScreenElements& elements)
        {
            elements.PlayWeeklyEventsBadgeEarnedAnimation(
                eventDefinition, eventsData, eventBadgeStatus, eventCompleted, eventStartYear, complete);
        });
}

// The buttons

void VYKSagaMapScreenController::OnPlayButtonClicked()
{
    if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
        screens->OnWeeklyEventSagaMapPlayButtonClicked();
}

void VYKSagaMapScreenController::HomeButtonPressed()
{
    PlaySound("sagaMapHomeButton");
    LogAnalytics<VYKWeeklyEventsSagaMapButtonClicked>(WEEKLY_EVENT_MAP_HOME_CLICK);
    // The home sound has already been played above, so the dismissal is told to leave out its
    // default one. Close() takes this same path.
    KVNUIManager::instance()->DismissView(*this, /*tweener*/ nullptr, /*onDismissed*/ {}, /*addTweenIfMissing*/ true,
        /*ignoreViewState*/ true, /*playDefaultSound*/ false);
}

void VYKSagaMapScreenController::ShowSettings()
{
    if (const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance())
        ui->ShowSettingsMenu();
}

void VYKSagaMapScreenController::ShowGoals()
{
    if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
        screens->HandleGoalsButtonPressed();
}

void VYKSagaMapScreenController::ShowBadgesScreen()
{
    if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
        screens->ShowWeeklyEventsBadgeScreen();
    LogAnalytics<VYKWeeklyEventsSagaMapButtonClicked>(WEEKLY_EVENT_MAP_BADGES_BUTTON_CLICK);
}

// Coming and going

void VYKSagaMapScreenController::ViewWillBeShown()
{
    object().SetActive(true);
    sagaMapWorldSpaceController->UpdateBackgroundSize();
    // The mask is fitted before ShowSagaMap() turns the map's cameras on.
    UpdateScrollAreaMask();
    sagaMapWorldSpaceController->EnableFrameRateLimiter(/*isShown*/ true);
    ShowSagaMap();
}

void VYKSagaMapScreenController::ViewWasShown()
{
    if (const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance())
        ui->SetHUDVisible(false);
    LogAnalytics<VYKWeeklyEventsSagaMapShown>();
}

void VYKSagaMapScreenController::ViewWillBeDismissed()
{
    // Only begins the fade, which goes on for two seconds while the view is leaving.
    ForEachLayout([](VYKSagaMapScreenElements& elements) { elements.FadeOutConfettiSound(); });
    HideSagaMap();
}

void VYKSagaMapScreenController::ViewWasDismissed()
{
    object().SetActive(false);
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->EnableFrameRateLimiter(/*isShown*/ false);
    // Taken out of the member before the call, so it runs at most once even if it leads back here.
    // It also runs before Destroy(), while this object is still there for the opener.
    if (const auto callback = std::exchange(viewDismissCallback, nullptr))
        callback();
    // Nothing after this touches a member; the HUD and the background are reached through their
    // own instances.
    object().Destroy();
    if (const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance())
    {
        ui->SetHUDVisible(true);
        ui->SetHUDButtonsInteractable(true);
    }
    if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
        screens->ReloadGameBackground();
}

void VYKSagaMapScreenController::HandleLayoutChanged(const KVNLayout& layout)
{
    // The base class handles the change first; the insets below then go to whatever element it
    // reports as displayed.
    KVNMultiLayoutView::HandleLayoutChanged(layout);
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->UpdateLayout();

    const Ref<KVNUIManager> ui = KVNUIManager::instance();
    const Rect safe = ui->GetSafeAreaInUISpace();
    const Vector2 canvas = ui->GetCanvasSize();
    // Turns the safe rectangle into margins. On a canvas 2000 high with a safe area from y = 60 to
    // y = 1900, bottom is 60 and top is 2000 - 1900 = 100.
    currentlyDisplayedElement()->ApplyInsets(
        {.left = safe.xMin(), .bottom = safe.yMin(), .right = canvas.x - safe.xMax(), .top = canvas.y - safe.yMax()});
    // Must follow ApplyInsets(), which moves the scroll area that the mask copies.
    UpdateScrollAreaMask();
}

void VYKSagaMapScreenController::UpdateScrollAreaMask()
{
    if (!scrollAreaMask || !currentlyDisplayedElement())
        return;
    const UIRect& area = currentlyDisplayedElement()->GetScrollArea();
    scrollAreaMask->SetWidth(area.size().x);
    scrollAreaMask->SetHeight(area.size().y);
    // Middles are compared in world space, as mask and area may have different parents. The size
    // is set first so that the shift is measured on the mask's final shape: with its middle at y =
    // 10 and the area's at y = -20, it moves by -30.
    const auto middleOf = [](const UIRect& rect)
    { return rect.object().TransformPoint(Vector3(rect.rect().center(), 0)); };
    SceneObject& mask = scrollAreaMask->object();
    mask.SetPosition(mask.position() + middleOf(area) - middleOf(*scrollAreaMask));
}

void VYKSagaMapScreenController::ShowSagaMap()
{
    if (!sagaMapWorldSpaceController)
        return;
    SetMapCamerasActive(true);
    HideGameCameras();
    UpdateThemedElements();
    sagaMapWorldSpaceController->ShowSagaMapElements(true);
    // After a long game its pictures are drawn anew, and half a map looks worse than a short wait.
    if (Renderer* renderer = Engine::instance().renderer())
        renderer->WaitForWholePicture();
    // Set once the map is up; HideTemporarily() and ShowTemporarily() do nothing without it.
    _isShowing = true;
    if (const Ref<KVNAdManager> ads = KVNAdManager::instance();
        ads && sagaMapWorldSpaceController->ShouldActivateRewardedVideo())
        ads->ActivateRewardedAds();
}

void VYKSagaMapScreenController::HideSagaMap()
{
    // Stands before the check so that input comes back even when there is no map to hide.
    if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
        screens->EnableInput();
    if (!sagaMapWorldSpaceController)
        return;
    SetMapCamerasActive(false);
    ShowGameCameras();
    sagaMapWorldSpaceController->ShowSagaMapElements(false);
    _isShowing = false;
}

// Leaves _isShowing true, which is how ShowTemporarily() knows that there is a map to bring back.
// Once HideSagaMap() has cleared the flag, a late ShowTemporarily() cannot switch the map's
// cameras on again.
void VYKSagaMapScreenController::HideTemporarily()
{
    if (!_isShowing || !sagaMapWorldSpaceController)
        return;
    SetMapCamerasActive(false);
    ShowGameCameras();
    sagaMapWorldSpaceController->object().SetActive(false);
}

void VYKSagaMapScreenController::ShowTemporarily()
{
    if (!_isShowing || !sagaMapWorldSpaceController)
        return;
    SetMapCamerasActive(true);
    HideGameCameras();
    sagaMapWorldSpaceController->object().SetActive(true);
}

// Callers check sagaMapWorldSpaceController first, and all three cameras have to be set.
void VYKSagaMapScreenController::SetMapCamerasActive(bool areActive)
{
    for (const Ref<Camera>& camera : {sagaMapWorldSpaceController->background().backgroundCamera(),
             sagaMapWorldSpaceController->sagaMapCamera(), sagaMapWorldSpaceController->sagaMapForegroundCamera()})
        camera->object().SetActive(areActive);
}

void VYKSagaMapScreenController::HideGameCameras()
{
    const std::vector<Ref<Camera>> cameras = GetGameCameras();
    // Masks are recorded just once. ShowTemporarily() hides the cameras again, and recording at a
    // time when they are already at 0 would lose the values that ShowGameCameras() has to restore.
    if (gameCamerasDefaultSettings.empty())
        for (const Ref<Camera>& camera : cameras)
            gameCamerasDefaultSettings.push_back({camera, {camera->layers}});
    // An empty layer mask makes a camera draw nothing while its object stays active.
    for (const Ref<Camera>& camera : cameras)
        camera->layers = 0;
}

void VYKSagaMapScreenController::ShowGameCameras()
{
    // Cameras that have gone in the meantime are skipped. The list is kept, so hiding and showing
    // can be repeated; if nothing was ever hidden, it is empty and this does nothing.
    for (const auto& [camera, settings] : gameCamerasDefaultSettings)
        if (camera)
            camera->layers = settings.cullingMask;
}
