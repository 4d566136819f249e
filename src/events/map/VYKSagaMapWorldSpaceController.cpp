/*
 * Drives the event map: it holds the current level, the configuration and the state of the
 * blocker, and passes them on to the scroll view, background and cameras. Configure has to come
 * first, since layout and blocker read what it stores. The step to a newly reached level is a
 * chain in which each part starts the next through WhileStepGoesOn, until it finishes or is
 * cancelled. While that transition is in progress, moving the strip for a new layout and starting
 * the blocker's countdown wait for its end.
 */
#include "events/map/VYKSagaMapWorldSpaceController.h"

#include "ads/KVNAdManager.h"
#include "content/audio/Sounds.h"
#include "core/app/KVNAppManager.h"
#include "core/flow/KVNLogger.h"
#include "engine/Engine.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Fields.h"
#include "events/map/VYKISagaMapScreens.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"

REGISTER_COMPONENT(VYKSagaMapWorldSpaceController);

namespace
{
// Saving and loading share these keys. Under a changed key, values saved before are no longer
// found and the defaults apply.
constexpr const char* BLOCKER_TIMER_STATE_KEY = "BlockerTimerState";
constexpr const char* BLOCKER_UNBLOCK_TIME_KEY = "BlockerUnblockTime";
/// Seconds between the parts of the unlock step.
constexpr float STEP_PAUSE = 0.25f;
}  // namespace

VYKISagaMapScreens* VYKISagaMapScreens::instance()
{
    // Null when there is no UI manager or it has no such component, so callers have to check.
    const Ref<KVNUIManager> ui = KVNUIManager::instance();
    return ui ? ui->GetComponent<VYKISagaMapScreens>() : nullptr;
}

void VYKSagaMapWorldSpaceController::DeclareFields(FieldList& fields)
{
    using This = VYKSagaMapWorldSpaceController;
    fields.Need("background", &This::_background);
    fields.Need("sagaMapCamera", &This::_sagaMapCamera);
    fields.Need("sagaMapForegroundCamera", &This::_sagaMapForegroundCamera);
    fields.Need("sagaMapWorldSpaceScrollView", &This::_sagaMapWorldSpaceScrollView);
    fields.Add("frameRateLimiterBlockTime", &This::frameRateLimiterBlockTime);
    fields.Add("pathFillDuration", &This::pathFillDuration);
    fields.Add("pathFillTweenCurve", &This::pathFillTweenCurve);
}

// Setting up

void VYKSagaMapWorldSpaceController::Configure(int currentLevel,
    std::shared_ptr<const VYKSagaMapWeeklyEventsConfigData> config, std::function<void(int)> onNodeClicked)
{
    // Tested before a member is touched, so a refused configuration leaves the map as it was. The
    // config itself must not be null.
    if (!config->sagaMapDefinitions)
        throw std::invalid_argument("The event map needs sagaMapDefinitions");
    _sagaMapConfigData = config;
    _currentLevel = currentLevel;
    auto& scrollView = *_sagaMapWorldSpaceScrollView;
    scrollView.Configure(config->sagaMapDefinitions, std::move(onNodeClicked));
    scrollView.SetUpBadgeCheckPointLocation(config->totalNumLevels, config->badgeObtainLevels);
    _background->InitBackground();
    scrollView.scroller().onScrolling.Subscribe(this, &VYKSagaMapWorldSpaceController::OnScroll);
    // The first layout also places the strip at the current level, which needs the configuration
    // and level stored above.
    UpdateLayout();
    // The marker stops at the last level: with 30 levels and current level 31 it stands on 30.
    scrollView.ConfigureLevelMarker(std::min(_currentLevel, config->totalNumLevels),
        config->eventResources ? config->eventResources->markerSprite() : nullptr);
    InitializeLevelBlocker();
}

void VYKSagaMapWorldSpaceController::UpdateSagaMapConfigData(std::shared_ptr<const VYKSagaMapConfigData> config)
{
    // This only swaps the configuration. Marker, background and blocker theme follow in
    // UpdateSagaMapWithCurrentConfig.
    _sagaMapConfigData = std::move(config);
}

void VYKSagaMapWorldSpaceController::SaveMyData(KVNIStorageWriter& writer) const
{
    // The state is saved as its number, so reordering the values of BlockerState would change the
    // meaning of existing saves.
    writer.SetInt(BLOCKER_TIMER_STATE_KEY, static_cast<int>(_blockerTimerState));
    writer.SetDateTime(BLOCKER_UNBLOCK_TIME_KEY, _blockerUnblockTime);
}

void VYKSagaMapWorldSpaceController::LoadMyData(KVNIStorageReader& reader)
{
    const int state = reader.GetInt(BLOCKER_TIMER_STATE_KEY, 0);
    // A number outside the enum counts as NotStarted instead of being cast to a state that does
    // not exist.
    _blockerTimerState = state >= 0 && state <= static_cast<int>(BlockerState::Completed)
                             ? static_cast<BlockerState>(state)
                             : BlockerState::NotStarted;
    _blockerUnblockTime = reader.GetDateTime(BLOCKER_UNBLOCK_TIME_KEY, {});
}

const VYKSagaMapWeeklyEventsConfigData* VYKSagaMapWorldSpaceController::WeeklyConfig(const char* whatIsMissing) const
{
    // The cast gives null both for a missing configuration and for one of another kind, so one
    // test covers both.
    const auto* config = dynamic_cast<const VYKSagaMapWeeklyEventsConfigData*>(_sagaMapConfigData.get());
    if (!config)
        KVNLogger::LogException(std::runtime_error(std::string("Could not get saga map ") + whatIsMissing +
                                                   "! saga map config data is null or not weekly events config data"));
    return config;
}

std::shared_ptr<const VYKEventMapTheme> VYKSagaMapWorldSpaceController::GetSagaMapTheme() const
{
    const auto* config = WeeklyConfig("theme");
    return config ? config->weeklyEventDefinition.GetMapTheme() : nullptr;
}

const std::vector<int>& VYKSagaMapWorldSpaceController::GetSagaMapDecorationLevelConfig() const
{
    // Returned by reference, so the empty list has to outlive the call.
    static const std::vector<int> none;
    const auto* config = WeeklyConfig("decoration config");
    return config ? config->decorationConfigs : none;
}

const SceneObject* VYKSagaMapWorldSpaceController::FindDecorationPlace(int levelNumber) const
{
    // The place is chosen by the element but measured from the node, so both must be found for
    // that level.
    const VYKSagaMapScrollerElement* element = _sagaMapWorldSpaceScrollView->GetScrollerElementForLevel(levelNumber);
    const VYKSagaMapLevelNode* node = _sagaMapWorldSpaceScrollView->GetNodeForLevel(levelNumber);
    return element && node ? &element->GetDecorationTransformForNode(*node) : nullptr;
}

Phrase VYKSagaMapWorldSpaceController::GetSagaMapTitle() const
{
    const auto* config = WeeklyConfig("location name");
    return config ? config->weeklyEventDefinition.GetEventLocationName() : Phrase();
}

void VYKSagaMapWorldSpaceController::UpdateSagaMapWithCurrentConfig()
{
    // Cast directly rather than through WeeklyConfig, so that a map without a weekly configuration
    // is passed over without a log entry.
    const auto* config = dynamic_cast<const VYKSagaMapWeeklyEventsConfigData*>(_sagaMapConfigData.get());
    if (!config)
        return;
    if (config->eventResources)
        UpdateMarkerSprite(config->eventResources->markerSprite());
    if (const auto& theme = config->weeklyEventDefinition.GetMapTheme())
        UpdateBackgroundSprite(theme->mapBackgroundSprite());
    _sagaMapWorldSpaceScrollView->UpdateLevelBlockerTheme(config->weeklyEventDefinition.GetBlockerTheme());
}

void VYKSagaMapWorldSpaceController::UpdateMarkerSprite(SpritePtr sprite)
{
    _sagaMapWorldSpaceScrollView->SetLevelMarkerSprite(std::move(sprite));
}

// Layout

void VYKSagaMapWorldSpaceController::SetCameraOrthographicSize(float size)
{
    // The cameras share one size, so that what they draw keeps the same scale.
    for (const Ref<Camera>& camera : {_sagaMapCamera, _sagaMapForegroundCamera, _background->backgroundCamera()})
        camera->orthographicSize = size;
}

Rect VYKSagaMapWorldSpaceController::CalcCameraRect(const Camera& camera)
{
    const Screen& screen = Engine::instance().screen();
    // The orthographic size is half the visible height. Size 5 on a 1920 by 1080 screen gives
    // height 10 and width about 17.8, with the corner at about (-8.9, -5).
    const float height = 2 * camera.orthographicSize;
    const float width = height * static_cast<float>(screen.width()) / static_cast<float>(screen.height());
    return {-width / 2, -height / 2, width, height};
}

void VYKSagaMapWorldSpaceController::UpdateBackgroundSize()
{
    // The cameras are resized first, because the background's rectangle is computed from its
    // camera.
    SetCameraOrthographicSize(_sagaMapWorldSpaceScrollView->GetOrthographicSize());
    _background->ResizeWithRect(CalcCameraRect(*_background->backgroundCamera()));
}

void VYKSagaMapWorldSpaceController::UpdateLayout()
{
    UpdateBackgroundSize();
    _sagaMapWorldSpaceScrollView->UpdateScrollerSize();
    // Sizes are brought up to date even now, but the strip is not repositioned under the running
    // step. FinishUnlockStep calls this method again if the step has noted the need.
    if (isUnlockNextLevelTransitionInProgress())
    {
        // The transition can be announced before its step exists, hence the test.
        if (unlockStep)
            unlockStep->needsLayout = true;
        return;
    }
    // The exchange returns the old value: the first call to get here places the strip at the
    // current level, later ones only refresh it.
    if (std::exchange(initializedScrollerSize, true))
        _sagaMapWorldSpaceScrollView->RefreshScroller();
    else
        SetSagaMapToLevel(_currentLevel, /*updateElementPositions*/ true, /*sagaMapShown*/ false);
}

void VYKSagaMapWorldSpaceController::SetSagaMapToLevel(int level, bool updateElementPositions, bool sagaMapShown)
{
    _sagaMapWorldSpaceScrollView->SetSagaMapToLevel(level, _sagaMapConfigData->totalNumLevels,
        _sagaMapConfigData->badgeObtainLevels, updateElementPositions, sagaMapShown);
}

void VYKSagaMapWorldSpaceController::SetSagaMapLevelMarkerToLevel(int markerLevel, bool shouldAnimateLevelMarker)
{
    _sagaMapWorldSpaceScrollView->SetLevelMarkerToNode(markerLevel, shouldAnimateLevelMarker, {});
}

void VYKSagaMapWorldSpaceController::UpdateSagaMapNodeForLevel(int level)
{
    VYKSagaMapLevelNode* node = _sagaMapWorldSpaceScrollView->GetNodeForLevel(level);
    // The current level is left out, so its button is not changed from here.
    if (node && level != _currentLevel)
        node->UpdateNodeButton(/*unlockTransitionInProgress*/ false, /*animate*/ false, /*sagaMapShown*/ false);
}

void VYKSagaMapWorldSpaceController::ShowSagaMapElements(bool isShown)
{
    if (!isShown)
    {
        // Cancelling returns early when no step has begun, so the flag is cleared separately for a
        // transition that was only announced. Both come before the levels are set below, because
        // the roads' locks depend on the flag.
        CancelUnlockStep();
        isTransitionInProgress = false;
    }
    object().SetActive(isShown);
    SetSagaMapToLevel(_currentLevel, /*updateElementPositions*/ true, isShown);
    UpdateSagaMapWithCurrentConfig();
    _sagaMapWorldSpaceScrollView->object().SetActive(isShown);
    _sagaMapWorldSpaceScrollView->SetScrollerInteractable(isShown);
    _background->object().SetActive(isShown);
    _sagaMapCamera->object().SetActive(isShown);
    UpdateBackgroundSize();
    _sagaMapWorldSpaceScrollView->UpdateScrollerSize();
    UpdateBlockedLevel(/*shouldAnimate*/ false);
    // During the unlock step the player learns of the blocker at its end.
    if (isShown && !isUnlockNextLevelTransitionInProgress())
        StartBlockerCountdown();
    // UpdateBlockedLevel has already triggered this, but before the countdown could get its time.
    // Listeners therefore have to cope with two calls in a row.
    onLevelBlockerStateUpdated.Trigger();
}

// The frame rate

void VYKSagaMapWorldSpaceController::BlockFrameRateLimiter(float seconds)
{
    const Ref<KVNAppManager> app = KVNAppManager::instance();
    if (!app)
        return;
    // One timer and one block serve repeated calls. A further call gives the running timer a new
    // time instead of adding a second block.
    if (frameRateLimiterTimer)
        return frameRateLimiterTimer->SetTime(seconds);
    // The condition is constantly true, so the block is lifted by the timer's callback and not by
    // the condition.
    frameRateBlock = app->frameRateLimiter().AddFrameRateLimiterBlocker([] { return true; });
    const auto unblock = [this]
    {
        frameRateBlock.End();
        frameRateLimiterTimer = nullptr;
    };
    frameRateLimiterTimer = std::make_shared<KVNCountdownTimer>(seconds, WhileAlive(this, unblock))->Start();
}

void VYKSagaMapWorldSpaceController::StopBlockingFrameRateLimiter()
{
    // The local copy keeps the timer alive while its own callback clears the member.
    if (const auto timer = frameRateLimiterTimer)
        timer->StopAndCallCompleteDelegate();
}

void VYKSagaMapWorldSpaceController::EnableFrameRateLimiter(bool isShown)
{
    if (isShown)
        BlockFrameRateLimiter(frameRateLimiterBlockTime);
    else
        StopBlockingFrameRateLimiter();
}

void VYKSagaMapWorldSpaceController::OnScroll(float distance)
{
    // Scrolling renews the time with each move, so the block runs out only after the map has
    // rested that long.
    BlockFrameRateLimiter(frameRateLimiterBlockTime);
    _background->UpdateMaterialOffset(distance);
}

// The blocker

void VYKSagaMapWorldSpaceController::OnDealCompleted(int nextLevel, KVNDateTime blockerUnblockTime)
{
    // The level is taken over in either case, the blocker's state only when the level reached is
    // the blocked one. The countdown is not started here: that happens when the map is shown, or
    // at the end of the unlock step.
    _currentLevel = nextLevel;
    if (nextLevel != GetBlockerLevel())
        return;
    _blockerTimerState = BlockerState::InProgress;
    _blockerUnblockTime = blockerUnblockTime;
}

bool VYKSagaMapWorldSpaceController::IsLevelBlocked(int levelNumber) const
{
    // Without a blocker its level is -1. The lower bound keeps a levelNumber of -1 from matching
    // that.
    return levelNumber >= 1 && levelNumber == GetBlockerLevel() && _blockerTimerState != BlockerState::Completed;
}

bool VYKSagaMapWorldSpaceController::ShouldActivateRewardedVideo() const
{
    const Ref<KVNAdManager> ads = KVNAdManager::instance();
    // With the blocker at level 5, this holds at current level 4 as well as at 5, until the
    // blocker is completed.
    return ads && ads->AreAdsEnabled() && (IsLevelBlocked(_currentLevel) || IsLevelBlocked(_currentLevel + 1));
}

void VYKSagaMapWorldSpaceController::InitializeLevelBlocker()
{
    if (!_sagaMapWorldSpaceScrollView->IsBlockerEnabled())
        return;
    _sagaMapWorldSpaceScrollView->InitializeLevelBlocker(
        WhileAlive(this, &VYKSagaMapWorldSpaceController::OnBlockerTimerReachedZero));
    // This comes before the countdown because it may reset the state to NotStarted, and then no
    // countdown starts.
    UpdateBlockedLevel(/*shouldAnimate*/ false);
    StartBlockerCountdown();
}

void VYKSagaMapWorldSpaceController::StartBlockerCountdown()
{
    if (_blockerTimerState != BlockerState::InProgress)
        return;
    // It was told by the latest day that the device ever showed. That may be far ahead of its clock by now.
    const KVNDateTime tomorrow = KVNDateTime::Today() + std::chrono::days(1);
    // A time five days ahead is cut to tomorrow, while an earlier one stays, even if it has
    // passed. The result is stored, so the next save holds the shortened time.
    _blockerUnblockTime = std::min(_blockerUnblockTime, tomorrow);
    _sagaMapWorldSpaceScrollView->SetUnblockTime(_blockerUnblockTime);
}

void VYKSagaMapWorldSpaceController::UpdateBlockedLevel(bool shouldAnimate)
{
    auto& scrollView = *_sagaMapWorldSpaceScrollView;
    const bool isEnabled = scrollView.IsBlockerEnabled();
    // With the blocker disabled, or at level 1 or below, an earlier state and its timer are
    // dropped before the scroll view is asked.
    if (!isEnabled || _currentLevel <= 1)
    {
        _blockerTimerState = BlockerState::NotStarted;
        scrollView.CancelUnblockTimer();
    }
    if (scrollView.UpdateBlockedLevel(_currentLevel, _sagaMapConfigData->totalNumLevels, _blockerTimerState, isEnabled))
    {
        // Completed belongs to the blocker just opened. Left in place, it would make
        // IsLevelBlocked answer false for the next one too.
        if (_blockerTimerState == BlockerState::Completed)
        {
            _blockerTimerState = BlockerState::NotStarted;
            scrollView.CancelUnblockTimer();
        }
        if (shouldAnimate)
            PlayBlockAnimation({});
    }
    // Triggered even if nothing has changed, so listeners should read the state and not count
    // calls.
    onLevelBlockerStateUpdated.Trigger();
}

void VYKSagaMapWorldSpaceController::PlayBlockAnimation(std::function<void()> onComplete)
{
    _sagaMapWorldSpaceScrollView->PlayBlockAnimation(std::move(onComplete));
}

void VYKSagaMapWorldSpaceController::UnblockLevel(Callback onComplete)
{
    // With no blocked level there is nothing to animate, and the callback runs before this method
    // returns.
    if (GetBlockerLevel() < 0)
    {
        if (onComplete)
            onComplete(/*isCancelled*/ false);
        return;
    }
    // Set before the animation, so IsLevelBlocked already answers false while it plays.
    _blockerTimerState = BlockerState::Completed;
    // The completion holds its own reference and the moved callback, because it may run long after
    // this method has returned. The callback is told first and does not depend on the map still
    // being there; only the update after it does.
    const auto finish = [self = Ref(this), onComplete = std::move(onComplete)]
    {
        if (onComplete)
            onComplete(/*isCancelled*/ false);
        if (self)
            self->UpdateBlockedLevel(/*shouldAnimate*/ true);
    };
    _sagaMapWorldSpaceScrollView->PlayUnblockAnimation(finish);
}

// The unlock step

bool VYKSagaMapWorldSpaceController::isUnlockNextLevelTransitionInProgress() const
{
    // After the last level there is nowhere to go.
    return isTransitionInProgress && _sagaMapConfigData && _currentLevel <= _sagaMapConfigData->totalNumLevels;
}

// The order is pause, scroll, pause, road and marker, unlock animation, finish. With the default
// values the pauses last 0.25 seconds each and the road 0.5. The transition flag is not set here,
// so the caller has to set it beforehand.
void VYKSagaMapWorldSpaceController::TransitionFromLastLevelToCurrentLevel(Callback onComplete)
{
    // A step still running is ended first, and its callback learns that it was cancelled.
    CancelUnlockStep();
    unlockStep = std::make_shared<UnlockStep>();
    unlockStep->onComplete = std::move(onComplete);
    unlockStep->fingerBlock = EventSystem::Block();
    // Noted at the start, because the blocker's state may change before FinishUnlockStep uses it.
    unlockStep->wasBlocked = IsLevelBlocked(_currentLevel);
    if (VYKSagaMapLevelNode* lastLevel = _sagaMapWorldSpaceScrollView->GetNodeForLevel(_currentLevel - 1))
        lastLevel->UpdateNodeButton(/*unlockTransitionInProgress*/ true, /*animate*/ false, /*sagaMapShown*/ false);
    KVNTimerManager::instance()->StartCountdownTimer(
        STEP_PAUSE, WhileStepGoesOn(&VYKSagaMapWorldSpaceController::ScrollToCurrentLevel));
}

/// What is left of a step that was cancelled does nothing any more.
std::function<void()> VYKSagaMapWorldSpaceController::WhileStepGoesOn(void (VYKSagaMapWorldSpaceController::*next)())
{
    // The weak pointer ties the continuation to the step that made it, so one left over from an
    // earlier step cannot push a newer one forward. The test for a current step is needed too:
    // with both steps gone, two null pointers would compare equal.
    return WhileAlive(this,
        [this, next, step = std::weak_ptr(unlockStep)]
        {
            if (unlockStep && step.lock() == unlockStep)
                (this->*next)();
        });
}

void VYKSagaMapWorldSpaceController::ScrollToCurrentLevel()
{
    const auto goOn = WhileStepGoesOn(&VYKSagaMapWorldSpaceController::WaitBeforeTheRoad);
    // The result of the scroll is ignored, so the step goes on whichever value is reported.
    _sagaMapWorldSpaceScrollView->AttemptToScrollSagaMapToLevel(_currentLevel, [goOn](bool) { goOn(); });
}

void VYKSagaMapWorldSpaceController::WaitBeforeTheRoad()
{
    KVNTimerManager::instance()->StartCountdownTimer(
        STEP_PAUSE, WhileStepGoesOn(&VYKSagaMapWorldSpaceController::FillRoadToCurrentLevel));
}

void VYKSagaMapWorldSpaceController::FillRoadToCurrentLevel()
{
    auto& scrollView = *_sagaMapWorldSpaceScrollView;
    if (VYKSagaMapLevelNode* lastLevel = scrollView.GetNodeForLevel(_currentLevel - 1))
        lastLevel->UpdateNodeButton(/*unlockTransitionInProgress*/ false, /*animate*/ false, /*sagaMapShown*/ false);
    VYKSagaMapPathSegment* road = scrollView.GetPathSegmentStartingAtLevel(_currentLevel - 1);
    // With no road to fill, the marker's walk and the unlock animation are skipped, but the step
    // still ends properly and its callback runs.
    if (!road)
        return FinishUnlockStep();
    PlaySound("sagaMapUnlockMovement");
    // Marker and road get the same duration and curve, so they advance together. Only the road's
    // end carries the step on.
    scrollView.MoveLevelMarkerToNode(_currentLevel, pathFillDuration, pathFillTweenCurve, /*delay*/ 0, {});
    // The tween is kept in the step so that CancelUnlockStep can reach it.
    unlockStep->roadFill = road->GetPathFillTween(pathFillDuration, /*delay*/ 0, pathFillTweenCurve,
        WhileStepGoesOn(&VYKSagaMapWorldSpaceController::UnlockCurrentLevel));
    unlockStep->roadFill->Start();
}

void VYKSagaMapWorldSpaceController::UnlockCurrentLevel()
{
    if (VYKSagaMapLevelNode* level = _sagaMapWorldSpaceScrollView->GetNodeForLevel(_currentLevel))
        level->PlayUnlockAnimation(WhileStepGoesOn(&VYKSagaMapWorldSpaceController::FinishUnlockStep));
    else
        FinishUnlockStep();
}

void VYKSagaMapWorldSpaceController::FinishUnlockStep()
{
    // Cleared first, because UpdateLayout would otherwise put the layout off again.
    isTransitionInProgress = false;
    const bool wasBlocked = unlockStep->wasBlocked, needsLayout = unlockStep->needsLayout;
    // Touch is given back before the popup opens, so that the player can use it.
    unlockStep->fingerBlock.reset();
    if (needsLayout)
        UpdateLayout();
    if (wasBlocked)
    {
        if (VYKISagaMapScreens* screens = VYKISagaMapScreens::instance())
            screens->ShowWeeklyEventSagaMapBlockerPopup(_currentLevel);
        // ShowSagaMapElements held the countdown back during the transition, so it is started
        // here.
        StartBlockerCountdown();
    }
    // The callback comes last, when layout and blocker are up to date.
    EndUnlockStep(/*isCancelled*/ false);
}

void VYKSagaMapWorldSpaceController::CancelUnlockStep()
{
    if (!unlockStep)
        return;
    isTransitionInProgress = false;
    // Road and marker are at the end of their way before the strip shows other levels in their places.
    const auto roadFill = unlockStep->roadFill;
    // The step ends before its tween is removed. Should the tween still report its completion,
    // WhileStepGoesOn finds that step gone and the unlock animation does not start.
    EndUnlockStep(/*isCancelled*/ true);
    if (roadFill && !roadFill->tweenCompleted())
        roadFill->Remove();
    // The marker's move is not kept in the step, so it has to be finished separately.
    _sagaMapWorldSpaceScrollView->scroller().FinishLevelMarkerMove();
}

void VYKSagaMapWorldSpaceController::EndUnlockStep(bool isCancelled)
{
    // The member is emptied before the callback runs. The callback may therefore start a new
    // transition, and a second call, such as the one from DoDestroy, finds no step and does not
    // report twice.
    const auto step = std::exchange(unlockStep, nullptr);
    if (step && step->onComplete)
        step->onComplete(isCancelled);
}
