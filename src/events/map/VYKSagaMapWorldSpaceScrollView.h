/*
 * Shows the map to its callers in levels and holds no position of its own: the current element,
 * the nodes, the marker and the blocker are all asked of the scroller, and sizes and blocker rules
 * of the shared definitions. Short calls are forwarded here, while those that decide something are
 * in the source file. Configure must have run before anything that reads the definitions, such as
 * GetOrthographicSize or IsBlockerEnabled.
 */
#pragma once

#include "events/map/VYKSagaMapDefinitions.h"
#include "events/map/VYKSagaMapProceduralVerticalScroller.h"

/// The map's strip in terms of levels, for those who don't care of what it is made.
class VYKSagaMapWorldSpaceScrollView : public Component
{
public:
    using ScrollCallback = VYKSagaMapProceduralVerticalScroller::ScrollCallback;
    /// What a blocker waits for.
    enum class BlockerState
    {
        NotStarted,
        // The one state that UpdateBlockedLevel tells apart: it holds the blocker at the current
        // level, while the other two take their target from the definitions.
        InProgress,
        Completed
    };

    static void DeclareFields(FieldList& fields);

    // Dereferences the field, so it may be called only once the scroller has been filled in.
    VYKSagaMapProceduralVerticalScroller& scroller() const { return *_scroller; }
    // Null until Configure has run. The definitions are const and shared, so a caller that copies
    // the pointer keeps them alive after the view lets go.
    const std::shared_ptr<const VYKSagaMapDefinitions>& sagaMapDefinitions() const { return _sagaMapDefinitions; }
    // Has to be called before the marker or the blocker is set up. The click callback goes
    // straight to the scroller and isn't kept here.
    void Configure(std::shared_ptr<const VYKSagaMapDefinitions> definitions, std::function<void(int)> onNodeClicked);
    // SetSagaMapToLevel does this too, so a separate call is for badges that change while the map
    // stays where it is.
    void SetUpBadgeCheckPointLocation(int numTotalLevels, const std::vector<int>& dealsToBadgeStatus);
    void DoUpdate(KVNTimeVals timeVals) { _scroller->DoUpdate(timeVals); }

    // Where the map stands
    /// During the unlock step the levels keep their looks.
    void SetSagaMapToLevel(int currentLevel, int totalNumLevels, const std::vector<int>& dealsToBadgeStatus,
        bool updateElementPositions, bool sagaMapShown);
    /// Jumps to a level that reveals a decoration, scrolls to any other.
    void AttemptToScrollSagaMapToLevel(int level, ScrollCallback onCompleted);
    float GetOrthographicSize() const { return _sagaMapDefinitions->GetOrthographicSize(); }
    void UpdateScrollerSize() { _scroller->UpdateScrollRectSize(0, 0); }
    void RefreshScroller() { _scroller->Refresh(); }
    void RefreshScrollerThemedVisuals() { _scroller->RefreshAllElementsThemedVisuals(); }
    void SetScrollerInteractable(bool interactable) { _scroller->SetInteractable(interactable); }
    // The index of an element, not of a level: one element carries several nodes.
    int GetCurrentScrollerIndex() const { return _scroller->currentElementIndex(); }
    int GetScrollerIndexForCurrentHighestLevel(int level) const
    {
        return _scroller->GetElementIndexBasedOnNodeIndex(level);
    }
    [[nodiscard]] Subscription AddScrollListener(std::function<void(float)> listener);
    [[nodiscard]] Subscription AddOnScrollerCurrentIndexUpdatedListener(
        std::function<void(VYKVerticalScrollerElement*, bool)> listener);

    // What is on it; null while it isn't on the strip
    VYKSagaMapScrollerElement* GetScrollerElementForLevel(int level) const
    {
        // The scroller is asked by node here, so level 1 is node 0. GetNodeForLevel passes its
        // level on unchanged.
        return _scroller->GetScrollerElementForNodeIndex(level - 1);
    }
    VYKSagaMapLevelNode* GetNodeForLevel(int level) const { return _scroller->GetNodeForLevel(level); }
    VYKSagaMapPathSegment* GetPathSegmentStartingAtLevel(int level) const;
    /// The road that leads to that level.
    void ShowLockPathForNode(int level);
    // Both values must be counted from the same start. The current level itself counts as
    // unlocked: with current index 4, index 4 gives true and index 5 false.
    static bool IsLevelIndexUnlocked(int levelIndex, int currentLevelIndex) { return currentLevelIndex >= levelIndex; }

    // The marker
    void ConfigureLevelMarker(int selectedLevel, SpritePtr sprite);
    void SetLevelMarkerToNode(int level, bool animate, std::function<void()> onComplete);
    void MoveLevelMarkerToNode(
        int level, float duration, TweenEasing easing, float delay, std::function<void()> onComplete);
    void RemoveLevelMarker(bool animate, std::function<void()> onComplete);
    void SetLevelMarkerSprite(SpritePtr sprite) { _scroller->SetLevelMarkerSprite(std::move(sprite)); }

    // The blocker
    bool IsBlockerEnabled() const { return _sagaMapDefinitions->GetBlockerLevelsDistance() > 0; }
    void InitializeLevelBlocker(std::function<void()> onTimeIsUp);
    // Negative while no level is blocked.
    int GetBlockerLevel() const { return _scroller->blockerLevel(); }
    int GetBlockerTargetLevel(int highestLevel) const
    {
        return _sagaMapDefinitions->GetBlockerTargetLevel(highestLevel);
    }
    /// Puts it where it belongs now. Whether it came to another level.
    bool UpdateBlockedLevel(int currentLevel, int totalNumLevels, BlockerState state, bool isEnabled);
    // Sets the moment only; where the blocker stands is left to UpdateBlockedLevel.
    void SetUnblockTime(KVNDateTime time) { _scroller->SetBlockerUnblockTime(time); }
    void CancelUnblockTimer() { _scroller->CancelUnblockTimer(); }
    void PlayUnblockAnimation(std::function<void()> onComplete)
    {
        _scroller->PlayUnblockAnimation(std::move(onComplete));
    }
    void PlayBlockAnimation(std::function<void()> onComplete) { _scroller->PlayBlockAnimation(std::move(onComplete)); }
    void UpdateLevelBlockerTheme(const std::shared_ptr<const VYKSagaMapBlockerTheme>& theme)
    {
        _scroller->UpdateLevelBlockerTheme(theme);
    }

private:
    Ref<VYKSagaMapProceduralVerticalScroller> _scroller;
    // Shared and read-only, so the view can't change settings that others use.
    std::shared_ptr<const VYKSagaMapDefinitions> _sagaMapDefinitions;
};
