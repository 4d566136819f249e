#pragma once

#include <vector>

#include "core/app/KVNTimeVals.h"
#include "core/flow/KVNEvent.h"
#include "core/time/KVNDateTime.h"
#include "engine/controls/PointerTrigger.h"
#include "engine/data/Template.h"
#include "engine/interface/UIRect.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/Camera.h"
#include "events/map/VYKISagaMap.h"
#include "events/map/VYKSagaMapBlocker.h"
#include "events/map/VYKSagaMapLevelMarker.h"
#include "events/map/VYKSagaMapScrollerElement.h"

/// Builds the map's strip out of a few pieces, and lets the player scroll it.
///
/// Pieces, here elements, are counted from the bottom: one of its own kind at the start, then the others in turn for as
/// long as the map is. Only those around the screen exist; what leaves it at one end comes back at the other. Speeds
/// are told for a sixtieth of a second.
class VYKSagaMapProceduralVerticalScroller : public Component, public MouseWheelHandler
{
public:
    /// The current element is another one; by hand or not.
    using OnCurrentIndexUpdated = KVNEvent<VYKVerticalScrollerElement*, bool /*isManualScroll*/>;
    /// Runs once in any case.
    using ScrollCallback = std::function<void(bool isCancelled)>;

    /// Free space above the end of the map, so many times as the current level asks for.
    static constexpr float FINITE_SAGA_MAP_TOP_OFFSET_PORTRAIT = 4, FINITE_SAGA_MAP_TOP_OFFSET_LANDSCAPE = 2;
    static constexpr int AMOUNT_OF_ITEMS_IN_SAGA_MAP_ELEMENT = 3;
    /// From one level up to the next, as the placement assumes.
    static constexpr float LEVEL_HEIGHT = 1.5f;

    static void DeclareFields(FieldList& fields);

    void Configure(std::function<void(int levelNumber)> onNodeClicked);
    void SetUpBadgeCheckPointLocation(int maxNodeCount, std::vector<int> badgeLevels);
    /// The screen has another size. The offsets are free space at the ends of the map, in canvas units.
    void UpdateScrollRectSize(float offsetFromTop, float offsetFromBottom);
    void UpdateReferenceCamera(Camera& camera) { referenceCamera = camera; }

    // Which element carries which levels. Node i is level i + 1.
    const TemplatePtr& TemplateOf(int elementIndex) const;
    int GetStartingNodeIndexBasedOnElementIndex(int elementIndex) const;
    int GetElementIndexBasedOnNodeIndex(int nodeIndex) const;

    // Where the strip stands
    void SetScrollerAtNodeIndex(int nodeIndex);
    /// So much lower than usual.
    void SetScrollerAtElement(int elementIndex, float offset);
    /// Moves the strip and brings its levels up to date; one element at most changes ends.
    void UpdateElementPositions(float offset, bool sagaMapShown);
    void SetUpAutoScrollToNodeIndex(int nodeIndex, ScrollCallback onCompleted);
    void Refresh();
    /// The event looks different now.
    void RefreshAllElementsThemedVisuals();
    void Cleanup();

    int currentElementIndex() const { return _currentElementIndex; }
    int endingElementIndex() const { return _endingElementIndex; }
    const std::vector<Ref<VYKSagaMapScrollerElement>>& spawnedElements() const { return _spawnedElements; }
    // Null for what isn't on the strip just now.
    VYKSagaMapScrollerElement* GetScrollerElementForNodeIndex(int nodeIndex) const;
    VYKSagaMapLevelNode* GetNodeForLevel(int level) const;
    bool HasReachedLimitNode() const { return GetNodeForLevel(maxNodeCount) != nullptr; }
    /// How many levels are on the strip.
    int GetSagaMapNodeHeight() const;

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    float GetOffsetFromTop() const;
    float GetOffsetFromBottom() const;
    /// From canvas units to the map's.
    float ConvertScreenSpaceDistanceToScrollerSpaceDistance(float distance) const;

    OnCurrentIndexUpdated OnCurrentIndexUpdatedEvt;
    /// Every frame in which the strip is held or moves: how far.
    KVNEvent<float> onScrolling;

    // The marker
    void ConfigureLevelMarker(int selectedLevel, SpritePtr markerSprite, const Template& marker);
    void SetLevelMarkerAtNode(int nextLevel, bool animate, std::function<void()> onComplete);
    void MoveLevelMarkerToNode(int nextLevel, float animationDuration, TweenEasing animationEasing,
        float animationDelay, std::function<void()> onComplete);
    /// It arrives at once.
    void FinishLevelMarkerMove();
    void RemoveLevelMarker(bool animate, std::function<void()> onComplete);
    void SetLevelMarkerSprite(SpritePtr sprite);
    void UpdateLevelMarker();

    // The blocker; nothing happens without one
    void InitializeLevelBlocker(const Template& blocker, std::function<void()> onTimeIsUp);
    /// -1 when no level carries it.
    int blockerLevel() const { return _blockerLevel; }
    void SetBlockedLevel(int level);
    void UpdateLevelBlocker();
    void UpdateLevelBlockerTheme(const std::shared_ptr<const VYKSagaMapBlockerTheme>& theme);
    void SetBlockerUnblockTime(KVNDateTime time);
    void CancelUnblockTimer();
    void PlayUnblockAnimation(std::function<void()> onComplete);
    void PlayBlockAnimation(std::function<void()> onComplete);

    void DoUpdate(KVNTimeVals timeVals);
    bool DoTurnWheel(Vector2 notches) override;

private:
    const VYKVerticalScrollerElement& SampleOf(int elementIndex) const;
    float DistanceAbove(int elementIndex) const { return SampleOf(elementIndex).distanceToNextElement(); }
    VYKISagaMap& map() const { return VYKISagaMap::Above(object()); }
    bool IsBeyondEnd(int elementIndex) const { return !isInfinite && elementIndex >= _endingElementIndex; }

    // Building the strip
    struct Lift
    {
        int steps;
        /// How often the free space at the top counts.
        int topMargins;
    };
    Lift LiftOfCurrentLevel() const;
    float EndMargin() const;
    float PlaceOf(int elementIndex, float offset) const;
    VYKSagaMapScrollerElement& Spawn(int elementIndex, float y);
    VYKSagaMapScrollerElement& GetPooledElement(const TemplatePtr& original, int elementIndex);
    void PutIntoPool(VYKSagaMapScrollerElement& element);
    void ShiftElement(bool isDraggingUp);
    void SetCurrentElement(int elementIndex, bool isManualScroll);

    // Scrolling
    void Scroll(float deltaTime);
    void FollowWheel(float deltaTime);
    void SlowDown(float deltaTime);
    /// Held at the ends of the map, unless it scrolls by itself. The answer is how far it went.
    float MoveStrip(float way);
    float LimitToMap(float way) const;
    void EndAutoScroll(bool isCancelled);
    bool HasAutoScrollArrived() const;

    void OnPointerDown(Vector2 pixel);
    void OnPointerUp();
    void OnDrag(Vector2 pixel);
    void StopScrollerInput();
    void CancelClicks();

    VYKSagaMapLevelNode* MarkedNode() const { return GetNodeForLevel(markedLevel); }
    std::optional<KVNBezierPath> PathToMarkedLevel() const;

    // Set by the scene
    Ref<SceneObject> scrollElementsContainer;
    Ref<Camera> referenceCamera;
    /// Where fingers scroll, and what is seen of the map.
    Ref<UIRect> inputRectTransform, scrollViewRectTransform;
    Ref<PointerTrigger> eventTrigger;
    Ref<BoxCollider> eventTriggerCollider;
    TemplatePtr startingScrollElement;
    std::vector<TemplatePtr> scrollElements;
    bool _isInteractable = true;
    bool isInfinite = false;
    int numOfElementsToSpawn = 5;
    float scrollMaxSpeed = 1, autoScrollMaxSpeed = 0.14f, autoScrollTime = 0.2f;
    float scrollSensitivity = 1, scrollDeceleration = 0.1f;
    /// Pixels beyond which a finger on a level means the map.
    float minDragDistanceToCancelButtons = 20;
    float offsetFromTopPhonePortrait = 0, offsetFromBottomPhonePortrait = 0;
    float offsetFromTopPhoneLandscape = 0, offsetFromBottomPhoneLandscape = 0;
    float offsetFromTopTabletPortrait = 0, offsetFromBottomTabletPortrait = 0;
    float offsetFromTopTabletLandscape = 0, offsetFromBottomTabletLandscape = 0;

    /// From the bottom up.
    std::vector<Ref<VYKSagaMapScrollerElement>> _spawnedElements;
    std::vector<Ref<VYKSagaMapScrollerElement>> elementPool;
    Ref<SceneObject> pooledElementsContainer;
    Ref<VYKSagaMapLevelMarker> levelMarker;
    int markedLevel = -1;
    Ref<VYKSagaMapBlocker> levelBlocker;
    int _blockerLevel = -1;
    std::vector<int> badgeLevels;
    int maxNodeCount = 0;
    std::function<void(int)> nodeClickedCallback;

    int _currentElementIndex = 0, _endingElementIndex = 0;
    /// In the map's space.
    Rect inputRect, scrollRect;
    float customOffsetFromTop = 0, customOffsetFromBottom = 0;

    float currentScrollSpeed = 0, currentScrollVelocity = 0;
    /// Its sign is the direction in which the strip goes.
    float dragOffset = 0;
    /// What is left of the way that a mouse wheel asked for.
    float wheelWay = 0;
    bool receivingInput = false;
    Vector2 originalInputStartPosition{0}, currentInputStartPosition{0}, currentInputPosition{0};
    bool autoScrolling = false;
    int autoScrollTargetElementIndex = 0;
    ScrollCallback OnAutoScrollCompleted;
};
