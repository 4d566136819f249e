/*
 * Shows one level on the map: its number, a button whose look follows the player's progress, and
 * the stars earned. A node can be given another level at any time, so SetLevelData and
 * SetNodeButton both finish in UpdateNodeButton, which derives the button's state, scale and
 * effect afresh from the map above the node. Buttons are kept by type and switched on and off
 * instead of being made anew. Pointer events pass from the button through the node to the
 * callbacks that HookIntoPointerEvents stores.
 */
#include "events/map/VYKSagaMapLevelNode.h"

#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "events/map/VYKISagaMap.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKSagaMapLevelNode);

using NodeState = VYKSagaMapLevelNodeButton::NodeState;

void VYKSagaMapLevelNode::DeclareFields(FieldList& fields)
{
    fields.Add("button", &VYKSagaMapLevelNode::_button);
    fields.Add("numberText", &VYKSagaMapLevelNode::numberText);
    fields.Add("starGroupContainer", &VYKSagaMapLevelNode::starGroupContainer);
    fields.Add("leftStarSpriteContainer", &VYKSagaMapLevelNode::leftStarSpriteContainer);
    fields.Add("centerStarSpriteContainer", &VYKSagaMapLevelNode::centerStarSpriteContainer);
    fields.Add("rightStarSpriteContainer", &VYKSagaMapLevelNode::rightStarSpriteContainer);
}

void VYKSagaMapLevelNode::Init()
{
    // Only the button set in the data, if there is one, is known at first. SetNodeButton adds
    // others when their type is first asked for.
    buttons.clear();
    if (_button)
        buttons[_button->type()] = _button;
    // No real index equals -1, so the first SetLevelData always counts as a change and writes the
    // number.
    _levelIndex = -1;
    ToggleStarsVisibility(false);
}

void VYKSagaMapLevelNode::SetLevelData(int levelIndex)
{
    auto& map = VYKISagaMap::Above(object());
    // The index is stored even without a text to update. The text and its size are touched only
    // when the index changes.
    if (std::exchange(_levelIndex, levelIndex) != levelIndex && numberText)
    {
        numberText->SetText(LocalizedNumber(levelNumber()));
        numberText->size = map.sagaMapDefinitions().FontSizeFor(levelNumber());
    }
    // Needed even for an unchanged index, since the player's current level may have moved on.
    UpdateNodeButton(map.isUnlockNextLevelTransitionInProgress(), /*animate*/ false, /*sagaMapShown*/ false);
}

void VYKSagaMapLevelNode::SetNodeButton(NodeType type, bool sagaMapShown)
{
    const auto& map = VYKISagaMap::Above(object());
    if (!_button || _button->type() != type)
    {
        // Only hidden, because the button stays in the map of buttons and comes back when its type
        // is wanted again.
        if (_button)
            _button->object().SetActive(false);
        // Looking up a type for the first time adds an empty entry, which is filled below through
        // this reference.
        Ref<VYKSagaMapLevelNodeButton>& wanted = buttons[type];
        if (!wanted)
        {
            const VYKSagaMapDefinitions& definitions = map.sagaMapDefinitions();
            // Any type other than Badge and Decoration gets the plain button.
            const TemplatePtr& made = type == NodeType::Badge        ? definitions.nodeButtonBadge
                                      : type == NodeType::Decoration ? definitions.nodeButtonDecoration
                                                                     : definitions.nodeButton;
            wanted = made->Instantiate(object()).Need<VYKSagaMapLevelNodeButton>();
            // Places the button before the node's other children.
            wanted->object().SetSiblingIndex(0);
            AssignButtonCallbacks(*wanted);
        }
        _button = wanted;
        _button->object().SetActive(true);
    }
    UpdateNodeButton(map.isUnlockNextLevelTransitionInProgress(), /*animate*/ false, sagaMapShown);
}

void VYKSagaMapLevelNode::UpdateNodeButton(bool unlockTransitionInProgress, bool animate, bool sagaMapShown)
{
    if (!_button)
        return;
    const int currentLevel = VYKISagaMap::Above(object()).currentLevel();
    // During the unlock transition the new current level still counts as locked, so that its
    // unlock animation has something to open. If the current level is 5, then 5 and above are
    // locked during the transition, but only 6 and above after it.
    const bool isLocked = unlockTransitionInProgress ? levelNumber() >= currentLevel : levelNumber() > currentLevel;
    _button->UpdateState(levelNumber(),
        isLocked                       ? NodeState::Locked
        : levelNumber() < currentLevel ? NodeState::Achieved
                                       : NodeState::Unlocked,
        /*forceUpdateState*/ false);

    // The scale and effect must be reset here, because the same button may have stood for the
    // current level before.
    if (levelNumber() != currentLevel || unlockTransitionInProgress)
    {
        _button->SetNodeButtonLocalScale(Vector3(1));
        return _button->ToggleHighestLevelEffect(/*showEffect*/ false, /*hideImmediately*/ true);
    }
    const Vector3 selectedScale(_button->selectedNodeScale());
    // The current level's effect starts in one of three ways: after the growth if animated, after
    // the same length of time if the map has just been shown, or otherwise at once. Animation
    // takes precedence over sagaMapShown.
    if (animate)
    {
        SceneObject& target = _button->GetNodeButtonScaleTweenTransform();
        const auto showEffect = [this] { ToggleHighestLevelEffect(/*showEffect*/ true, /*hideImmediately*/ false); };
        KVNScaleTweener::GetPooledTween(target.localScale(), selectedScale, target,
            {.duration = NODE_SCALE_DURATION, .onComplete = WhileAlive(this, showEffect)})
            ->Start();
        return;
    }
    _button->SetNodeButtonLocalScale(selectedScale);
    if (sagaMapShown)
        ShowHighestLevelEffectSoon();
    else
        _button->ToggleHighestLevelEffect(DoesHighestLevelEffectRepeat(), /*hideImmediately*/ true);
}

void VYKSagaMapLevelNode::ShowHighestLevelEffectSoon()
{
    // The index is captured by value, to be compared with the node's index when the timer ends.
    const auto show = [this, level = _levelIndex]
    {
        if (_levelIndex == level)  // the node may show another one by now
            ToggleHighestLevelEffect(/*showEffect*/ true, /*hideImmediately*/ false);
    };
    KVNTimerManager::instance()->StartCountdownTimer(NODE_SCALE_DURATION, WhileAlive(this, show));
}

void VYKSagaMapLevelNode::RefreshAllNodeButtonTypeStates()
{
    // Includes the hidden buttons, not just the one in use.
    for (const auto& [type, one] : buttons)
        if (one)
            one->UpdateState(levelNumber(), NodeState::Default, /*forceUpdateState*/ true);
}

void VYKSagaMapLevelNode::HookIntoPointerEvents(PointerCallback onPointerDown, PointerCallback onPointerUp,
    PointerCallback onDrag, std::function<void(int)> onNodeClicked)
{
    pointerDownCallback = std::move(onPointerDown);
    pointerUpCallback = std::move(onPointerUp);
    dragCallback = std::move(onDrag);
    buttonClickedCallback = std::move(onNodeClicked);
    // Only the button in use gets listeners here. Those that SetNodeButton makes later get theirs
    // when they are made.
    if (_button)
        AssignButtonCallbacks(*_button);
}

void VYKSagaMapLevelNode::AssignButtonCallbacks(VYKSagaMapLevelNodeButton& target)
{
    // Takes a pointer to the member, not the callback itself, so each event reads what the field
    // holds at that moment. Callbacks set or replaced later thus work without adding listeners
    // again, and an empty one is skipped.
    const auto relay = [this](PointerCallback VYKSagaMapLevelNode::*callback)
    {
        return WhileAlive(this,
            [this, callback](Vector2 pixel)
            {
                if (this->*callback)
                    (this->*callback)(pixel);
            });
    };
    auto& events = target.pointerEvents;
    events.onPointerUpEvent.AddListener(relay(&VYKSagaMapLevelNode::pointerUpCallback));
    // Presses and releases are passed on even from a button that can't be clicked, so the receiver
    // gets both ends of a touch that begins there. Clicks have no such second source.
    events.onPointerUpWhileNotInteractable.AddListener(relay(&VYKSagaMapLevelNode::pointerUpCallback));
    events.onPointerDownEvent.AddListener(relay(&VYKSagaMapLevelNode::pointerDownCallback));
    events.onPointerDownWhileNotInteractable.AddListener(relay(&VYKSagaMapLevelNode::pointerDownCallback));
    events.onPointerDrag.AddListener(relay(&VYKSagaMapLevelNode::dragCallback));
    events.onPointerClickEvent.AddListener(WhileAlive(this, [this](Vector2) { OnButtonClicked(); }));
}

void VYKSagaMapLevelNode::OnButtonClicked()
{
    // Passes on the level's number, not its index.
    if (buttonClickedCallback)
        buttonClickedCallback(levelNumber());
}

void VYKSagaMapLevelNode::PlayUnlockAnimation(std::function<void()> onComplete)
{
    const auto finish = [this, onComplete = std::move(onComplete)]
    {
        // The transition is passed as over without asking the map, which may still report it as
        // running. The current level then changes from locked to unlocked and starts to grow. The
        // callback below runs right after that start and doesn't wait for the growth to end.
        UpdateNodeButton(/*unlockTransitionInProgress*/ false, /*animate*/ true, /*sagaMapShown*/ false);
        if (onComplete)
            onComplete();
    };
    constexpr float DELAY = 0.5f;
    if (_button)
        _button->PlayUnlockAnimation(DELAY, WhileAlive(this, finish));
    else
        finish();
}

void VYKSagaMapLevelNode::ToggleHighestLevelEffect(bool showEffect, bool hideImmediately)
{
    if (_button)
        _button->ToggleHighestLevelEffect(showEffect, hideImmediately);
}

void VYKSagaMapLevelNode::ToggleStarsVisibility(bool areVisible)
{
    if (starGroupContainer)
        starGroupContainer->SetActive(areVisible);
}

// Needs all three containers. SetNumStarsVisible makes sure of them before it calls this.
void VYKSagaMapLevelNode::ShowStars(bool left, bool center, bool right)
{
    leftStarSpriteContainer->SetActive(left);
    centerStarSpriteContainer->SetActive(center);
    rightStarSpriteContainer->SetActive(right);
}

// Shows the first stars of those in starsRewarded, so that they can appear one after another. A
// negative count or a missing container changes nothing.
void VYKSagaMapLevelNode::SetNumStarsVisible(int count)
{
    if (!leftStarSpriteContainer || !centerStarSpriteContainer || !rightStarSpriteContainer || count < 0)
        return;
    if (count == 0)
        return ShowStars(false, false, false);
    // Three or more show the full group, whatever starsRewarded says.
    if (count >= 3)
    {
        SetLeftRightStarDistance(THREE_STAR_DISTANCE);
        return ShowStars(true, true, true);
    }
    // Those that are still to come keep their places free.
    if (starsRewarded < count)
        return;
    // A single star stands in the middle, so the distance between the outer ones doesn't matter.
    if (starsRewarded == 1)
        return ShowStars(false, true, false);
    // The spacing follows the final number, so stars already shown don't move when the next one
    // appears. With two rewarded, the left one comes first and then the right. With three, it is
    // left, then center, and the count of 3 above adds the right.
    SetLeftRightStarDistance(starsRewarded == 2 ? TWO_STAR_DISTANCE : THREE_STAR_DISTANCE);
    ShowStars(true, count == 2 && starsRewarded >= 3, count == 2 && starsRewarded == 2);
}

void VYKSagaMapLevelNode::SetLeftRightStarDistance(float distance)
{
    // Keeps both at equal distances on either side of their parent's origin.
    SetLocalPositionX(*leftStarSpriteContainer, -distance);
    SetLocalPositionX(*rightStarSpriteContainer, distance);
}

void VYKSagaMapLevelNode::SetLocalPositionX(SceneObject& target, float x)
{
    const Vector3 place = target.localPosition();
    target.SetLocalPosition({x, place.y, place.z});
}
