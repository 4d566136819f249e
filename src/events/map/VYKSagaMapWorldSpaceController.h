#pragma once

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/map/VYKISagaMap.h"
#include "events/map/VYKSagaMapBackground.h"
#include "events/map/VYKSagaMapConfigData.h"
#include "events/map/VYKSagaMapWorldSpaceScrollView.h"

class KVNTimerBase;

/// The map of a weekly event, as it lies in the world behind its screen: a road that leads from level to level, the
/// player's marker, and a blocker that lets nobody pass until the next day.
///
/// The weekly events manager configures, drives and saves it; the map's screen shows it.
class VYKSagaMapWorldSpaceController : public Component, public VYKISagaMap
{
public:
    using BlockerState = VYKSagaMapWorldSpaceScrollView::BlockerState;
    /// Runs once in any case.
    using Callback = std::function<void(bool isCancelled)>;

    static void DeclareFields(FieldList& fields);

    // What the weekly events manager calls
    /// Once. The callback gets the number of a level that the player taps.
    void Configure(int currentLevel, std::shared_ptr<const VYKSagaMapWeeklyEventsConfigData> config,
        std::function<void(int levelNumber)> onNodeClicked);
    void DoUpdate(KVNTimeVals timeVals) { _sagaMapWorldSpaceScrollView->DoUpdate(timeVals); }
    void SaveMyData(KVNIStorageWriter& writer) const;
    void LoadMyData(KVNIStorageReader& reader);
    /// For a new event; `RefreshScrollerThemedVisuals` of the scroll view then shows it.
    void UpdateSagaMapConfigData(std::shared_ptr<const VYKSagaMapConfigData> config);
    void UpdateSagaMapCurrentLevel(int level) { _currentLevel = level; }
    /// The next level is reached. If it is blocked, it stays so until that time.
    void OnDealCompleted(int nextLevel, KVNDateTime blockerUnblockTime);
    bool IsLevelBlocked(int levelNumber) const;
    /// -1 when no level is.
    int GetBlockerLevel() const { return _sagaMapWorldSpaceScrollView->GetBlockerLevel(); }
    /// Opens the blocked level now.
    void UnblockLevel(Callback onComplete);
    /// Shows how the player gets from the last level to the current one. Ends early when the map is hidden.
    void TransitionFromLastLevelToCurrentLevel(Callback onComplete);
    /// The blocker has changed: its level, or whether it lets pass.
    KVNEvent<> onLevelBlockerStateUpdated;

    // What the screens call
    /// Set before the map opens, when the step to the current level is still to be shown.
    void SetUnlockNextLevelTransitionInProgress(bool isInProgress) { isTransitionInProgress = isInProgress; }
    void UpdateMarkerSprite(SpritePtr sprite);
    void ShowPathToHighestLevelLocked() { _sagaMapWorldSpaceScrollView->ShowLockPathForNode(_currentLevel); }
    void ShowSagaMapElements(bool isShown);
    void UpdateBackgroundSize();
    /// The screen has another size, or is held in another way.
    void UpdateLayout();
    void SetSagaMapToLevel(int level, bool updateElementPositions, bool sagaMapShown);
    void SetSagaMapLevelMarkerToLevel(int markerLevel, bool shouldAnimateLevelMarker);
    /// A video may open this level or the next one.
    bool ShouldActivateRewardedVideo() const;
    /// The frame rate stays high for so long after the map has moved.
    float frameRateLimiterBlockTime = 10;
    void BlockFrameRateLimiter(float seconds);
    void StopBlockingFrameRateLimiter();
    void EnableFrameRateLimiter(bool isShown);

    // What the map's pieces ask
    int currentLevel() const override { return _currentLevel; }
    bool isUnlockNextLevelTransitionInProgress() const override;
    const VYKSagaMapDefinitions& sagaMapDefinitions() const override { return *_sagaMapConfigData->sagaMapDefinitions; }
    std::shared_ptr<const VYKEventMapTheme> GetSagaMapTheme() const override;
    const std::vector<int>& GetSagaMapDecorationLevelConfig() const override;
    const SceneObject* FindDecorationPlace(int levelNumber) const override;

    const std::shared_ptr<const VYKSagaMapConfigData>& sagaMapConfigData() const { return _sagaMapConfigData; }
    /// Empty, which is logged, without a weekly event.
    Phrase GetSagaMapTitle() const;

    VYKSagaMapWorldSpaceScrollView& sagaMapWorldSpaceScrollView() const { return *_sagaMapWorldSpaceScrollView; }
    VYKSagaMapBackground& background() const { return *_background; }
    const Ref<Camera>& sagaMapCamera() const { return _sagaMapCamera; }
    const Ref<Camera>& sagaMapForegroundCamera() const { return _sagaMapForegroundCamera; }

    void UpdateSagaMapWithCurrentConfig();
    void UpdateBackgroundSprite(SpritePtr sprite) { _background->SetBackgroundTexture(std::move(sprite)); }
    void SetCameraOrthographicSize(float size);
    /// What it sees, around the origin.
    static Rect CalcCameraRect(const Camera& camera);
    void UpdateSagaMapNodeForLevel(int level);
    void SetBlockerUnblockTime(KVNDateTime time) { _blockerUnblockTime = time; }
    void SetBlockerState(BlockerState state) { _blockerTimerState = state; }
    BlockerState blockerTimerState() const { return _blockerTimerState; }
    void PlayBlockAnimation(std::function<void()> onComplete);
    void OnBlockerTimerReachedZero() { UnblockLevel({}); }
    void UpdateBlockedLevel(bool shouldAnimate);

    void DoDestroy() override { EndUnlockStep(/*isCancelled*/ true); }

private:
    /// The way from the last level to the current one, while it is shown. Nobody feels a finger meanwhile.
    struct UnlockStep
    {
        Callback onComplete;
        bool wasBlocked = false;
        std::shared_ptr<void> fingerBlock;
        std::shared_ptr<KVNTweenerBase> roadFill;
        /// The device was turned, for which the map had no time.
        bool needsLayout = false;
    };

    const VYKSagaMapWeeklyEventsConfigData* WeeklyConfig(const char* whatIsMissing) const;
    void InitializeLevelBlocker();
    void StartBlockerCountdown();
    void OnScroll(float distance);

    // The unlock step, in its order
    std::function<void()> WhileStepGoesOn(void (VYKSagaMapWorldSpaceController::*next)());
    void ScrollToCurrentLevel();
    void WaitBeforeTheRoad();
    void FillRoadToCurrentLevel();
    void UnlockCurrentLevel();
    void FinishUnlockStep();
    void CancelUnlockStep();
    void EndUnlockStep(bool isCancelled);

    Ref<VYKSagaMapBackground> _background;
    Ref<Camera> _sagaMapCamera, _sagaMapForegroundCamera;
    Ref<VYKSagaMapWorldSpaceScrollView> _sagaMapWorldSpaceScrollView;
    bool initializedScrollerSize = false;
    bool isTransitionInProgress = false;
    std::shared_ptr<KVNTimerBase> frameRateLimiterTimer;
    Subscription frameRateBlock;
    float pathFillDuration = 0.5f;
    TweenEasing pathFillTweenCurve = TweenEasing::CubeIn;
    KVNDateTime _blockerUnblockTime;
    BlockerState _blockerTimerState = BlockerState::NotStarted;
    int _currentLevel = 0;
    std::shared_ptr<const VYKSagaMapConfigData> _sagaMapConfigData;
    std::shared_ptr<UnlockStep> unlockStep;
};
