/*
 * Scrolls a long map with a few elements that are reused from a pool. After Configure,
 * SetScrollerAtElement builds a window of elements around an index, in a list sorted with the
 * lowest first. DoUpdate turns finger, wheel, gliding or automatic scroll into a speed; MoveStrip
 * hands the way in short steps to UpdateElementPositions, which moves the elements and exchanges
 * one that has left the view for a new one at the other end. The sign of dragOffset gives the
 * direction of that exchange. Marker and blocker belong to the scroller itself and are told of
 * their nodes whenever elements are exchanged.
 */
#include "events/map/VYKSagaMapProceduralVerticalScroller.h"

#include <algorithm>
#include <cmath>

#include "core/app/KVNAppScreenManager.h"
#include "engine/basics/SmoothDamp.h"
#include "engine/controls/ScrollView.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(VYKSagaMapProceduralVerticalScroller);

namespace
{
// Scroll speeds are in world units per frame of 1/60 second, whatever the real frame rate is.
constexpr float FRAMES_PER_SECOND = 60;
/// In units: less than the lowest element is high, since only one changes ends at a time.
constexpr float LONGEST_STEP = 1;

/// The part of the world that the camera shows behind an interface rectangle.
Rect WorldBehind(const UIRect& rect, const Camera& camera)
{
    const Rect own = rect.rect();
    const Vector3 low = camera.ScreenToWorld({rect.ToScreen(own.position()), 0});
    const Vector3 high = camera.ScreenToWorld({rect.ToScreen(own.position() + own.size()), 0});
    return Rect::FromEdges(low.x, low.y, high.x, high.y);
}
}  // namespace

void VYKSagaMapProceduralVerticalScroller::DeclareFields(FieldList& fields)
{
    using This = VYKSagaMapProceduralVerticalScroller;
    fields.Need("scrollElementsContainer", &This::scrollElementsContainer);
    fields.Need("referenceCamera", &This::referenceCamera);
    fields.Need("inputRectTransform", &This::inputRectTransform);
    fields.Need("scrollViewRectTransform", &This::scrollViewRectTransform);
    fields.Need("eventTrigger", &This::eventTrigger);
    fields.Need("eventTriggerCollider", &This::eventTriggerCollider);
    fields.Need("startingScrollElement", &This::startingScrollElement);
    fields.Need("scrollElements", &This::scrollElements);
    fields.Add("isInteractable", &This::_isInteractable);
    fields.Add("isInfinite", &This::isInfinite);
    fields.Add("numOfElementsToSpawn", &This::numOfElementsToSpawn);
    fields.Add("scrollMaxSpeed", &This::scrollMaxSpeed);
    fields.Add("autoScrollMaxSpeed", &This::autoScrollMaxSpeed);
    fields.Add("autoScrollTime", &This::autoScrollTime);
    fields.Add("scrollSensitivity", &This::scrollSensitivity);
    fields.Add("scrollDeceleration", &This::scrollDeceleration);
    fields.Add("minDragDistanceToCancelButtons", &This::minDragDistanceToCancelButtons);
    fields.Add("offsetFromTopPhonePortrait", &This::offsetFromTopPhonePortrait);
    fields.Add("offsetFromBottomPhonePortrait", &This::offsetFromBottomPhonePortrait);
    fields.Add("offsetFromTopPhoneLandscape", &This::offsetFromTopPhoneLandscape);
    fields.Add("offsetFromBottomPhoneLandscape", &This::offsetFromBottomPhoneLandscape);
    fields.Add("offsetFromTopTabletPortrait", &This::offsetFromTopTabletPortrait);
    fields.Add("offsetFromBottomTabletPortrait", &This::offsetFromBottomTabletPortrait);
    fields.Add("offsetFromTopTabletLandscape", &This::offsetFromTopTabletLandscape);
    fields.Add("offsetFromBottomTabletLandscape", &This::offsetFromBottomTabletLandscape);
}

// Call this before the strip is first built: an element gets the click callback once, when it is
// instantiated, and the pool's container must exist before an element can be put away.
void VYKSagaMapProceduralVerticalScroller::Configure(std::function<void(int)> onNodeClicked)
{
    nodeClickedCallback = std::move(onNodeClicked);
    pooledElementsContainer = object().AddChild("PooledElementsContainer");
    const auto relay = [this](void (VYKSagaMapProceduralVerticalScroller::*operation)(Vector2))
    { return WhileAlive(this, [this, operation](const PointerEvent& event) { (this->*operation)(event.position); }); };
    eventTrigger->onPointerDown.AddListener(relay(&VYKSagaMapProceduralVerticalScroller::OnPointerDown));
    eventTrigger->onDrag.AddListener(relay(&VYKSagaMapProceduralVerticalScroller::OnDrag));
    eventTrigger->onPointerUp.AddListener(WhileAlive(this, [this](const PointerEvent&) { OnPointerUp(); }));
}

// The ending element follows from the count: with 5 levels in the starting element and 10 in the
// next, a count of 12 makes it element 1.
void VYKSagaMapProceduralVerticalScroller::SetUpBadgeCheckPointLocation(int newMaxNodeCount, std::vector<int> newBadges)
{
    maxNodeCount = newMaxNodeCount;
    _endingElementIndex = GetElementIndexBasedOnNodeIndex(maxNodeCount);
    badgeLevels = std::move(newBadges);
}

// The offsets are kept in screen units and converted only when they are read, so they follow a
// change of canvas scale.
void VYKSagaMapProceduralVerticalScroller::UpdateScrollRectSize(float offsetFromTop, float offsetFromBottom)
{
    // This may change the rectangle that is measured next, so it must come first.
    if (const Ref<KVNUIManager> ui = KVNUIManager::instance())
        ui->UpdateFullscreenRectTransformToSafeAreaSize(*inputRectTransform);
    inputRect = WorldBehind(*inputRectTransform, *referenceCamera);
    eventTriggerCollider->size = {inputRect.size(), 1};
    SceneObject& touchArea = eventTriggerCollider->object();
    touchArea.SetPosition({inputRect.center(), touchArea.position().z});
    scrollRect = WorldBehind(*scrollViewRectTransform, *referenceCamera);
    customOffsetFromTop = offsetFromTop;
    customOffsetFromBottom = offsetFromBottom;
}

// Which element carries which levels

const TemplatePtr& VYKSagaMapProceduralVerticalScroller::TemplateOf(int elementIndex) const
{
    // After the starting element the templates go round: with 3 of them, elements 1 to 3 use
    // places 0 to 2, and element 4 uses 0 again. The list must not be empty for that.
    return elementIndex <= 0 ? startingScrollElement
                             : scrollElements[static_cast<std::size_t>(elementIndex - 1) % scrollElements.size()];
}

const VYKVerticalScrollerElement& VYKSagaMapProceduralVerticalScroller::SampleOf(int elementIndex) const
{
    return TemplateOf(elementIndex)->root().Need<VYKVerticalScrollerElement>();
}

// Counts the levels below an element by whole rounds of the templates plus the rest. With 5 levels
// at the start and templates of 10 and 8, element 4 has 1 round and 1 left over: 5 + 10 * 2 + 8 *
// 1 = 33.
int VYKSagaMapProceduralVerticalScroller::GetStartingNodeIndexBasedOnElementIndex(int elementIndex) const
{
    if (elementIndex <= 0)
        return 0;
    const int numTemplates = static_cast<int>(scrollElements.size());
    const int rounds = (elementIndex - 1) / numTemplates, rest = (elementIndex - 1) % numTemplates;
    int nodes = SampleOf(0).amountOfItemsInElement();
    for (int index = 0; index < numTemplates; ++index)
        nodes += SampleOf(index + 1).amountOfItemsInElement() * (rounds + (index < rest ? 1 : 0));
    return nodes;
}

// Doubles an upper bound until it lies beyond the level, then halves the gap. With levels of 5, 10
// and 8 as above, index 30 stops the doubling at element 4, which starts at 33; element 3 starts
// at 23 and is the answer.
int VYKSagaMapProceduralVerticalScroller::GetElementIndexBasedOnNodeIndex(int nodeIndex) const
{
    if (nodeIndex < SampleOf(0).amountOfItemsInElement())
        return 0;
    int above = 1;
    while (GetStartingNodeIndexBasedOnElementIndex(above) <= nodeIndex)
    {
        above *= 2;
        // Elements without levels would lead on for ever.
        if (above > 1 << 20)
            return 0;
    }
    int below = above / 2;
    while (above - below > 1)
    {
        const int middle = (above + below) / 2;
        (GetStartingNodeIndexBasedOnElementIndex(middle) <= nodeIndex ? below : above) = middle;
    }
    return below;
}

// Building the strip

VYKSagaMapProceduralVerticalScroller::Lift VYKSagaMapProceduralVerticalScroller::LiftOfCurrentLevel() const
{
    // For level 1 the remainder can be -1, so it is raised to 0.
    const int steps = std::max((map().currentLevel() - 2) % AMOUNT_OF_ITEMS_IN_SAGA_MAP_ELEMENT, 0);
    // 0 steps give one top margin, 1 or more give two.
    return {steps, std::min(steps, 1) + 1};
}

float VYKSagaMapProceduralVerticalScroller::EndMargin() const
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    const float margin =
        screen && screen->isPortrait() ? FINITE_SAGA_MAP_TOP_OFFSET_PORTRAIT : FINITE_SAGA_MAP_TOP_OFFSET_LANDSCAPE;
    return GetOffsetFromTop() + margin * static_cast<float>(LiftOfCurrentLevel().topMargins);
}

/// The height at which an element stands when the map is opened there.
float VYKSagaMapProceduralVerticalScroller::PlaceOf(int elementIndex, float offset) const
{
    float y = 0;
    int lift = LiftOfCurrentLevel().steps;
    // The lowest two elements are measured from the lower edge of the view, so that the map's
    // beginning rests on its margin. Others start from the middle, at 0, unless they belong to the
    // end.
    if (elementIndex <= 1)
    {
        y = scrollRect.yMin() + SampleOf(0).heightFromCenterToBot() + GetOffsetFromBottom();
        if (elementIndex == 1)
            y += DistanceAbove(0);
        ++lift;
    }
    else if (IsBeyondEnd(elementIndex))
    {
        // The end is measured from the upper edge instead, and EndMargin already allows for the
        // current level, so the lift is dropped.
        y = scrollRect.yMax() - SampleOf(_endingElementIndex).heightFromCenterToTop() - EndMargin();
        lift = 0;
    }
    return y - (LEVEL_HEIGHT * static_cast<float>(lift) + offset);
}

void VYKSagaMapProceduralVerticalScroller::SetScrollerAtNodeIndex(int nodeIndex)
{
    // Looked up before the strip is rebuilt, so a level that isn't on it yet gets no extra offset.
    const VYKSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(nodeIndex);
    SetScrollerAtElement(
        GetElementIndexBasedOnNodeIndex(nodeIndex), element ? element->GetDecorationNodeElementOffset(nodeIndex) : 0);
}

// Puts the old strip away, chooses a window around the element and builds it from the lowest
// upwards. A negative index or a count below 1 leaves the strip empty.
void VYKSagaMapProceduralVerticalScroller::SetScrollerAtElement(int elementIndex, float offset)
{
    Cleanup();
    if (elementIndex < 0 || numOfElementsToSpawn < 1)
        return;

    // Half of the elements go above, unless that would waste places at an end. With 5 elements in
    // a long map, element 7 gives 5 to 9, while element 1 gets 3 above it and gives 0 to 4.
    int numAbove = numOfElementsToSpawn / 2;
    if (elementIndex == 0)
        numAbove = numOfElementsToSpawn - 1;
    else if (IsBeyondEnd(elementIndex + numAbove))
        numAbove = std::max(_endingElementIndex - elementIndex, 0);
    else if (elementIndex + numAbove - numOfElementsToSpawn <= 0)
        numAbove = numOfElementsToSpawn - elementIndex - 1;
    const int highest = elementIndex + numAbove, lowest = std::max(highest - numOfElementsToSpawn + 1, 0);

    float y = PlaceOf(elementIndex, offset);
    for (int index = elementIndex; index > lowest; --index)
        y -= DistanceAbove(index - 1);
    for (int index = lowest; index <= highest; ++index)
    {
        Spawn(index, y);
        y += DistanceAbove(index);
    }
    // Only now, so that listeners are given an element of the new strip.
    SetCurrentElement(elementIndex, /*isManualScroll*/ false);
    UpdateLevelMarker();
    UpdateLevelBlocker();
}

VYKSagaMapScrollerElement& VYKSagaMapProceduralVerticalScroller::Spawn(int elementIndex, float y)
{
    VYKSagaMapScrollerElement& element = GetPooledElement(TemplateOf(elementIndex), elementIndex);
    element.object().SetParent(*scrollElementsContainer, KeepPlacement::Local);
    element.UpdateLocalPosition({0, y, 0});
    // Inserted by index, since other methods take the front for the lowest and the back for the
    // highest element.
    const auto above =
        std::ranges::find_if(_spawnedElements, [&](const auto& other) { return other->currentIndex() > elementIndex; });
    _spawnedElements.insert(above, element);

    element.UpdateCurrentIndex(elementIndex, isInfinite, GetStartingNodeIndexBasedOnElementIndex(elementIndex));
    element.UpdateNodeButtons(badgeLevels, map().GetSagaMapDecorationLevelConfig(), /*sagaMapShown*/ false);
    element.ShowLevelsUpTo(isInfinite ? std::numeric_limits<int>::max() : maxNodeCount);
    return element;
}

VYKSagaMapScrollerElement& VYKSagaMapProceduralVerticalScroller::GetPooledElement(
    const TemplatePtr& original, int elementIndex)
{
    auto best = elementPool.end();
    // A free element of the same template will do, but one that last carried this index is
    // preferred: with 3, 5 and 7 in the pool, a search for 5 stays at 5, and one for 9 ends with
    // 7.
    for (auto element = elementPool.begin(); element != elementPool.end(); ++element)
        if ((*element)->original == original && (best == elementPool.end() || (*best)->currentIndex() != elementIndex))
            best = element;
    if (best != elementPool.end())
    {
        VYKSagaMapScrollerElement& element = **best;
        elementPool.erase(best);
        element.object().SetActive(true);
        return element;
    }

    auto& element = original->Instantiate(*scrollElementsContainer).Need<VYKSagaMapScrollerElement>();
    element.original = original;
    element.DoFirstUpdate();
    element.HookIntoPointerEvents(WhileAlive(this, &VYKSagaMapProceduralVerticalScroller::OnPointerDown),
        WhileAlive(this, [this](Vector2) { OnPointerUp(); }),
        WhileAlive(this, &VYKSagaMapProceduralVerticalScroller::OnDrag), nodeClickedCallback);
    return element;
}

// The element keeps its index, by which GetPooledElement can prefer it later. The caller has to
// take it off the strip's list.
void VYKSagaMapProceduralVerticalScroller::PutIntoPool(VYKSagaMapScrollerElement& element)
{
    element.object().name = "PooledElement (" + element.originalName() + ")";
    element.object().SetActive(false);
    element.object().SetParent(*pooledElementsContainer, KeepPlacement::Local);
    elementPool.push_back(element);
}

void VYKSagaMapProceduralVerticalScroller::Cleanup()
{
    for (const auto& element : _spawnedElements)
        PutIntoPool(*element);
    _spawnedElements.clear();
}

// Needs two elements or more: one goes to the pool, where Spawn may pick it up at once, and one
// must remain to measure the new place from.
void VYKSagaMapProceduralVerticalScroller::ShiftElement(bool isDraggingUp)
{
    const auto leaving = isDraggingUp ? std::prev(_spawnedElements.end()) : _spawnedElements.begin();
    PutIntoPool(**leaving);
    _spawnedElements.erase(leaving);
    if (isDraggingUp)
    {
        const VYKSagaMapScrollerElement& lowest = *_spawnedElements.front();
        const int index = lowest.currentIndex() - 1;
        // The gap belongs to the lower one of two neighbours, which here is the new element.
        Spawn(index, lowest.object().localPosition().y - DistanceAbove(index));
    }
    else
    {
        const VYKSagaMapScrollerElement& highest = *_spawnedElements.back();
        Spawn(highest.currentIndex() + 1, highest.object().localPosition().y + highest.distanceToNextElement());
    }
    UpdateLevelMarker();
    UpdateLevelBlocker();
}

// Moves the strip by one step, makes the element nearest to height 0 the current one and exchanges
// at most one element. A caller must therefore keep its steps short and set dragOffset beforehand.
void VYKSagaMapProceduralVerticalScroller::UpdateElementPositions(float offset, bool sagaMapShown)
{
    if (_spawnedElements.empty())
        return;
    const std::vector<int>& decorationLevels = map().GetSagaMapDecorationLevelConfig();
    const VYKSagaMapScrollerElement* nearest = _spawnedElements.front().get();
    float nearestDistance = INFINITY;
    for (const auto& element : _spawnedElements)
    {
        const Vector3 place = element->object().localPosition() + Vector3(0, offset, 0);
        element->UpdateLocalPosition(place);
        if (std::abs(place.y) < nearestDistance)
            nearest = element.get(), nearestDistance = std::abs(place.y);
        element->UpdateNodeButtons(badgeLevels, decorationLevels, sagaMapShown);
    }
    SetCurrentElement(nearest->currentIndex(), /*isManualScroll*/ true);

    // Taken from dragOffset and not from the offset that was passed; 0 counts as up.
    const bool isDraggingUp = dragOffset >= 0;
    const VYKSagaMapScrollerElement &lowest = *_spawnedElements.front(), &highest = *_spawnedElements.back();
    const bool canShift = _spawnedElements.size() > 1 &&
                          (isDraggingUp ? lowest.currentIndex() > 0 : !IsBeyondEnd(highest.currentIndex()));
    const bool hasLeft = isDraggingUp
                             ? highest.object().localPosition().y - highest.heightFromCenterToBot() > scrollRect.yMax()
                             : lowest.object().localPosition().y + lowest.heightFromCenterToTop() < scrollRect.yMin();
    if (canShift && hasLeft)
        ShiftElement(isDraggingUp);
}

void VYKSagaMapProceduralVerticalScroller::SetCurrentElement(int elementIndex, bool isManualScroll)
{
    // The index is stored even when nobody listens. Listeners hear only of a change, and get null
    // if that element isn't on the strip.
    if (std::exchange(_currentElementIndex, elementIndex) == elementIndex || !OnCurrentIndexUpdatedEvt.HasListeners())
        return;
    const auto current = std::ranges::find_if(
        _spawnedElements, [&](const auto& element) { return element->currentIndex() == elementIndex; });
    OnCurrentIndexUpdatedEvt.Trigger(current == _spawnedElements.end() ? nullptr : current->get(), isManualScroll);
}

void VYKSagaMapProceduralVerticalScroller::Refresh()
{
    for (const auto& element : _spawnedElements)
        element->Refresh();
    SetScrollerAtElement(_currentElementIndex, 0);
}

void VYKSagaMapProceduralVerticalScroller::RefreshAllElementsThemedVisuals()
{
    for (const auto* elements : {&elementPool, &_spawnedElements})
        for (const auto& element : *elements)
        {
            element->RefreshAllNodeButtonState();
            element->RefreshPathColors();
        }
}

// Null while the level isn't on the strip; a negative index, as for level 0, finds nothing either.
VYKSagaMapScrollerElement* VYKSagaMapProceduralVerticalScroller::GetScrollerElementForNodeIndex(int nodeIndex) const
{
    for (const auto& element : _spawnedElements)
        if (const int place = nodeIndex - element->currentStartNodeIndex();
            place >= 0 && place < element->amountOfItemsInElement())
            return element.get();
    return nullptr;
}

VYKSagaMapLevelNode* VYKSagaMapProceduralVerticalScroller::GetNodeForLevel(int level) const
{
    const VYKSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(level - 1);
    return element ? element->GetNode(level - 1) : nullptr;
}

// Counts the levels on the strip; it measures no distance.
int VYKSagaMapProceduralVerticalScroller::GetSagaMapNodeHeight() const
{
    int count = 0;
    for (const auto& element : _spawnedElements)
        count += element->amountOfItemsInElement();
    return count;
}

// Free space at the ends

float VYKSagaMapProceduralVerticalScroller::GetOffsetFromTop() const
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    const bool isTablet = screen && screen->isTablet(), isPortrait = screen && screen->isPortrait();
    const float offset = isTablet     ? isPortrait ? offsetFromTopTabletPortrait : offsetFromTopTabletLandscape
                         : isPortrait ? offsetFromTopPhonePortrait
                                      : offsetFromTopPhoneLandscape;
    return ConvertScreenSpaceDistanceToScrollerSpaceDistance(offset + customOffsetFromTop);
}

float VYKSagaMapProceduralVerticalScroller::GetOffsetFromBottom() const
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    const bool isTablet = screen && screen->isTablet(), isPortrait = screen && screen->isPortrait();
    const float offset = isTablet     ? isPortrait ? offsetFromBottomTabletPortrait : offsetFromBottomTabletLandscape
                         : isPortrait ? offsetFromBottomPhonePortrait
                                      : offsetFromBottomPhoneLandscape;
    return ConvertScreenSpaceDistanceToScrollerSpaceDistance(offset + customOffsetFromBottom);
}

// The difference of two points takes the camera's own position out. With a scale of 2, 100 units
// are 200 pixels, which is 1 world unit if the camera shows 10 of them over 2000 pixels.
float VYKSagaMapProceduralVerticalScroller::ConvertScreenSpaceDistanceToScrollerSpaceDistance(float distance) const
{
    const Ref<KVNUIManager> ui = KVNUIManager::instance();
    const float pixels = distance * (ui ? ui->GetCanvasScaleFactor() : 1);
    return referenceCamera->ScreenToWorld({0, pixels, 0}).y - referenceCamera->ScreenToWorld({0, 0, 0}).y;
}

// Scrolling

void VYKSagaMapProceduralVerticalScroller::DoUpdate(KVNTimeVals timeVals)
{
    // A hidden map forgets its movement, and whoever waits for an automatic scroll hears that it
    // was cancelled.
    if (!object().isActive())
    {
        currentScrollSpeed = dragOffset = wheelWay = 0;
        return EndAutoScroll(/*isCancelled*/ true);
    }
    // Scroll divides by the time passed, so a standing clock must not reach it. A dragOffset other
    // than 0 keeps it running after the finger has gone.
    if (timeVals.deltaGameTime > 0 && (receivingInput || dragOffset != 0 || autoScrolling))
        Scroll(timeVals.deltaGameTime);
    if (levelBlocker)
        levelBlocker->UpdateTimer();
}

// Picks the source of the speed in this order: automatic scroll, finger, wheel, gliding. Then it
// moves the strip, and only after that lets the speed fade.
void VYKSagaMapProceduralVerticalScroller::Scroll(float deltaTime)
{
    const float frames = deltaTime * FRAMES_PER_SECOND;
    if (autoScrolling || receivingInput)
        wheelWay = 0;
    if (!autoScrolling && receivingInput)
    {
        const auto heightOf = [&](Vector2 pixel) { return referenceCamera->ScreenToWorld({pixel, 0}).y; };
        // The finger's way since the last frame becomes a speed: 0.6 units in 1/30 second are 2
        // frames of 0.3 each. A finger at rest gives 0 and holds the map still.
        dragOffset = scrollSensitivity * (heightOf(currentInputPosition) - heightOf(currentInputStartPosition));
        currentScrollSpeed = std::clamp(dragOffset / frames, -scrollMaxSpeed, scrollMaxSpeed);
        currentInputStartPosition = currentInputPosition;
    }
    else if (wheelWay != 0)
        FollowWheel(deltaTime);
    else if (!autoScrolling)
        SlowDown(deltaTime);

    float moved = 0;
    if (currentScrollSpeed != 0)
    {
        moved = MoveStrip(currentScrollSpeed * frames);
        currentScrollSpeed =
            SmoothDamp(currentScrollSpeed, 0, currentScrollVelocity, autoScrollTime, autoScrollMaxSpeed, deltaTime);
    }
    if (autoScrolling && HasAutoScrollArrived())
    {
        currentScrollSpeed = 0;
        dragOffset = 0;
        EndAutoScroll(/*isCancelled*/ false);
    }
    onScrolling.Trigger(moved);
}

// Covers a share of the remaining way that depends on the time passed, so the glide is alike at
// different frame rates. The speed is chosen so that Scroll, multiplying by the frames, gets this
// step back.
void VYKSagaMapProceduralVerticalScroller::FollowWheel(float deltaTime)
{
    constexpr float NEARLY_THERE = 0.01f;
    // Shares alone would leave an ever smaller rest, so the last bit is taken whole.
    const float step =
        std::abs(wheelWay) < NEARLY_THERE ? wheelWay : wheelWay * (1 - std::exp(-ScrollView::GLIDING * deltaTime));
    wheelWay -= step;
    dragOffset = step;
    currentScrollSpeed = step / (deltaTime * FRAMES_PER_SECOND);
}

// Scroll comes here only with a dragOffset other than 0, which tells the direction. Where the
// speed would turn round, as from 0.1 less 0.15, both values go to 0 and DoUpdate can rest.
void VYKSagaMapProceduralVerticalScroller::SlowDown(float deltaTime)
{
    const float direction = dragOffset > 0 ? 1.0f : -1.0f;
    currentScrollSpeed -= direction * scrollDeceleration * deltaTime;
    if (currentScrollSpeed * direction <= 0)
        currentScrollSpeed = dragOffset = 0;
}

// Splits the way so that one exchange of elements per step keeps up: 2.5 becomes 1, 1 and 0.5. The
// answer is how far the strip really went.
float VYKSagaMapProceduralVerticalScroller::MoveStrip(float way)
{
    float moved = 0;
    while (moved != way)
    {
        const float wanted = std::clamp(way - moved, -LONGEST_STEP, LONGEST_STEP);
        // An automatic scroll isn't held back by the map's ends.
        const float step = autoScrolling ? wanted : LimitToMap(wanted);
        if (step != 0)
            UpdateElementPositions(step, /*sagaMapShown*/ false);
        if (step != wanted)
        {
            currentScrollSpeed = wheelWay = 0;
            if (!receivingInput)
                dragOffset = 0;
            return moved + step;
        }
        // The last step sets the goal exactly; a rounded sum might miss it and keep the loop
        // going.
        moved = std::abs(way - moved) <= LONGEST_STEP ? way : moved + step;
    }
    return moved;
}

// Cuts a step that would take an end of the map past its margin. With the lower margin at -4 and
// the bottom edge at -4.3, a step of 1 becomes 0.3; with the edge at -3.5 it becomes 0, so the
// strip isn't pushed back.
float VYKSagaMapProceduralVerticalScroller::LimitToMap(float way) const
{
    if (_spawnedElements.empty())
        return 0;
    const VYKSagaMapScrollerElement& lowest = *_spawnedElements.front();
    if (way > 0 && lowest.currentIndex() == 0)
    {
        const float bottom = lowest.object().localPosition().y - lowest.heightFromCenterToBot();
        return std::min(way, std::max(scrollRect.yMin() + GetOffsetFromBottom() - bottom, 0.0f));
    }
    const auto end = std::ranges::find_if(
        _spawnedElements, [&](const auto& element) { return IsBeyondEnd(element->currentIndex()); });
    if (way < 0 && end != _spawnedElements.end())
    {
        const float top = (*end)->object().localPosition().y + (*end)->heightFromCenterToTop();
        return std::max(way, std::min(scrollRect.yMax() - EndMargin() - top, 0.0f));
    }
    return way;
}

// Gives up a running scroll first, so that its callback hears of it before the new one is stored.
// A level in the current element is answered at once, within this call.
void VYKSagaMapProceduralVerticalScroller::SetUpAutoScrollToNodeIndex(int nodeIndex, ScrollCallback onCompleted)
{
    EndAutoScroll(/*isCancelled*/ true);
    const int target = GetElementIndexBasedOnNodeIndex(nodeIndex);
    if (target == _currentElementIndex)
    {
        if (onCompleted)
            onCompleted(/*isCancelled*/ false);
        return;
    }
    // Higher elements come into view when the strip goes down, hence the negative direction. The
    // scroll starts at full speed and fades; dragOffset tells UpdateElementPositions at which end
    // to add elements.
    const float direction = target > _currentElementIndex ? -1.0f : 1.0f;
    currentScrollSpeed = direction * autoScrollMaxSpeed;
    dragOffset = direction;
    OnAutoScrollCompleted = std::move(onCompleted);
    autoScrolling = true;
    autoScrollTargetElementIndex = target;
}

/// There, or too slow to get there.
bool VYKSagaMapProceduralVerticalScroller::HasAutoScrollArrived() const
{
    constexpr float STANDING = 0.01f;
    // On the way from element 3 up to 8 the speed is negative: the first line holds once element 8
    // is current, the second once the speed has faded to less than 0.01.
    return (currentScrollSpeed < STANDING && _currentElementIndex >= autoScrollTargetElementIndex) ||
           (currentScrollSpeed > -STANDING && autoScrollTargetElementIndex >= _currentElementIndex);
}

void VYKSagaMapProceduralVerticalScroller::EndAutoScroll(bool isCancelled)
{
    if (!std::exchange(autoScrolling, false))
        return;
    // Flag and callback are cleared before the call, so the callback may start another scroll.
    if (const ScrollCallback onCompleted = std::exchange(OnAutoScrollCompleted, nullptr))
        onCompleted(isCancelled);
}

// The finger and the mouse wheel

bool VYKSagaMapProceduralVerticalScroller::DoTurnWheel(Vector2 notches)
{
    if (!_isInteractable || autoScrolling || notches.y == 0)
        return false;
    // Turns add up while the map still glides. A positive turn moves the strip down, towards
    // higher levels; dragOffset is set too, since DoUpdate wouldn't scroll without it.
    wheelWay -= notches.y * ConvertScreenSpaceDistanceToScrollerSpaceDistance(ScrollView::NOTCH);
    dragOffset = -notches.y;
    return true;
}

void VYKSagaMapProceduralVerticalScroller::SetInteractable(bool interactable)
{
    _isInteractable = interactable;
    if (!interactable)
        StopScrollerInput();
}

void VYKSagaMapProceduralVerticalScroller::OnPointerDown(Vector2 pixel)
{
    if (autoScrolling)
    {
        currentScrollSpeed = dragOffset = 0;
        EndAutoScroll(/*isCancelled*/ true);
    }
    // Who stops the map in its flight doesn't mean the level that happens to pass by.
    constexpr float FLYING = 0.02f;
    if (std::abs(currentScrollSpeed) > FLYING)
        CancelClicks();
    receivingInput = _isInteractable && inputRectTransform->ContainsScreenPoint(pixel);
    if (receivingInput)
        originalInputStartPosition = currentInputStartPosition = currentInputPosition = pixel;
}

void VYKSagaMapProceduralVerticalScroller::OnDrag(Vector2 pixel)
{
    // Leaving the rectangle ends the drag; coming back doesn't resume it, only a new touch does.
    if (!_isInteractable || !receivingInput || !inputRectTransform->ContainsScreenPoint(pixel))
        return StopScrollerInput();
    currentInputPosition = pixel;
    // Measured from where the finger came down, so a slow drag counts as well as a quick one.
    if (glm::distance(pixel, originalInputStartPosition) > minDragDistanceToCancelButtons)
        CancelClicks();
}

void VYKSagaMapProceduralVerticalScroller::CancelClicks()
{
    for (const auto& element : _spawnedElements)
        element->CancelPossibleButtonClicks();
}

void VYKSagaMapProceduralVerticalScroller::OnPointerUp()
{
    if (_isInteractable)
        StopScrollerInput();
}

// Speed and dragOffset stay, which lets the map glide on.
void VYKSagaMapProceduralVerticalScroller::StopScrollerInput()
{
    receivingInput = false;
    currentInputStartPosition = currentInputPosition = Vector2(0);
}

// The marker

void VYKSagaMapProceduralVerticalScroller::ConfigureLevelMarker(
    int selectedLevel, SpritePtr markerSprite, const Template& marker)
{
    // Made under the scroller and not under an element, so it doesn't go into the pool with one.
    levelMarker = marker.Instantiate(object()).Need<VYKSagaMapLevelMarker>();
    levelMarker->Configure(std::move(markerSprite));
    SetLevelMarkerAtNode(selectedLevel, /*animate*/ false, {});
}

void VYKSagaMapProceduralVerticalScroller::SetLevelMarkerAtNode(
    int nextLevel, bool animate, std::function<void()> onComplete)
{
    markedLevel = nextLevel;
    levelMarker->AppearAtNode(MarkedNode(), _blockerLevel, animate, std::move(onComplete));
}

void VYKSagaMapProceduralVerticalScroller::MoveLevelMarkerToNode(int nextLevel, float animationDuration,
    TweenEasing animationEasing, float animationDelay, std::function<void()> onComplete)
{
    markedLevel = nextLevel;
    levelMarker->MoveToNode(MarkedNode(), _blockerLevel, PathToMarkedLevel(), animationDuration, animationEasing,
        animationDelay, std::move(onComplete));
}

void VYKSagaMapProceduralVerticalScroller::FinishLevelMarkerMove()
{
    if (levelMarker)
        levelMarker->FinishMove();
}

std::optional<KVNBezierPath> VYKSagaMapProceduralVerticalScroller::PathToMarkedLevel() const
{
    // The road to a level belongs to the one before: level 7 has index 6, so its road is looked up
    // at 5. For level 1 this gives -1, which finds no element and thus no path.
    const int formerNodeIndex = markedLevel - 2;
    const VYKSagaMapScrollerElement* element = GetScrollerElementForNodeIndex(formerNodeIndex);
    const VYKSagaMapPathSegment* road = element ? element->GetPathSegment(formerNodeIndex) : nullptr;
    return road ? road->GetBezierPath() : std::nullopt;
}

void VYKSagaMapProceduralVerticalScroller::RemoveLevelMarker(bool animate, std::function<void()> onComplete)
{
    levelMarker->LeaveNode(animate, std::move(onComplete));
}

void VYKSagaMapProceduralVerticalScroller::SetLevelMarkerSprite(SpritePtr sprite)
{
    if (levelMarker)
        levelMarker->SetSprite(std::move(sprite));
}

void VYKSagaMapProceduralVerticalScroller::UpdateLevelMarker()
{
    if (levelMarker)
        levelMarker->OnSegmentUpdated(MarkedNode(), _blockerLevel);
}

// The blocker

void VYKSagaMapProceduralVerticalScroller::InitializeLevelBlocker(
    const Template& blocker, std::function<void()> onTimeIsUp)
{
    levelBlocker = blocker.Instantiate(object()).Need<VYKSagaMapBlocker>();
    levelBlocker->ConfigureBlocker(std::move(onTimeIsUp));
}

// Without a blocker the level isn't stored either. The marker is updated as well, since it is
// given the blocked level along with its own node.
void VYKSagaMapProceduralVerticalScroller::SetBlockedLevel(int level)
{
    if (!levelBlocker)
        return;
    _blockerLevel = level;
    levelBlocker->SetBlockedNode(GetNodeForLevel(level));
    UpdateLevelMarker();
}

void VYKSagaMapProceduralVerticalScroller::UpdateLevelBlocker()
{
    if (levelBlocker)
        levelBlocker->OnSegmentUpdated(GetNodeForLevel(_blockerLevel));
}

void VYKSagaMapProceduralVerticalScroller::UpdateLevelBlockerTheme(
    const std::shared_ptr<const VYKSagaMapBlockerTheme>& theme)
{
    if (levelBlocker && theme)
        levelBlocker->UpdateBlockerTheme(*theme);
}

void VYKSagaMapProceduralVerticalScroller::SetBlockerUnblockTime(KVNDateTime time)
{
    if (levelBlocker)
        levelBlocker->SetUnblockTime(time);
}

void VYKSagaMapProceduralVerticalScroller::CancelUnblockTimer()
{
    if (levelBlocker)
        levelBlocker->CancelUnblockTimer();
}

// Without a blocker there is nothing to wait for, so the callback comes at once and the caller can
// go on.
void VYKSagaMapProceduralVerticalScroller::PlayUnblockAnimation(std::function<void()> onComplete)
{
    if (levelBlocker)
        levelBlocker->PlayUnblockAnimation(std::move(onComplete));
    else if (onComplete)
        onComplete();
}

// Answers at once without a blocker, just like the unblocking.
void VYKSagaMapProceduralVerticalScroller::PlayBlockAnimation(std::function<void()> onComplete)
{
    if (levelBlocker)
        levelBlocker->PlayBlockAnimation(std::move(onComplete));
    else if (onComplete)
        onComplete();
}
