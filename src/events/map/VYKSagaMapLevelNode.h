#pragma once

#include <map>

#include "events/map/VYKSagaMapLevelNodeButton.h"

/// A level on the map: shows the kind of button that it needs, in the state that the player's progress asks for.
class VYKSagaMapLevelNode : public Component
{
public:
    using PointerCallback = std::function<void(Vector2 pixel)>;
    using NodeType = VYKSagaMapLevelNodeButton::NodeType;

    static constexpr float TWO_STAR_DISTANCE = 0.75f, THREE_STAR_DISTANCE = 1.5f;
    static constexpr float NODE_SCALE_DURATION = 0.2f;

    static void DeclareFields(FieldList& fields);

    void Init();
    int levelIndex() const { return _levelIndex; }
    int levelNumber() const { return _levelIndex + 1; }
    void SetLevelData(int levelIndex);

    const Ref<VYKSagaMapLevelNodeButton>& button() const { return _button; }
    /// Buttons of other kinds stay, unseen, until they are needed again.
    void SetNodeButton(NodeType type, bool sagaMapShown);
    /// During the unlock step the current level still counts as locked.
    void UpdateNodeButton(bool unlockTransitionInProgress, bool animate, bool sagaMapShown);
    /// The event looks different now.
    void RefreshAllNodeButtonTypeStates();

    /// Fingers that begin on a level also scroll the map.
    void HookIntoPointerEvents(PointerCallback onPointerDown, PointerCallback onPointerUp, PointerCallback onDrag,
        std::function<void(int levelNumber)> onNodeClicked);

    /// Calls back in any case.
    void PlayUnlockAnimation(std::function<void()> onComplete);
    void ToggleHighestLevelEffect(bool showEffect, bool hideImmediately);
    bool DoesHighestLevelEffectRepeat() const { return _button && _button->DoesHighestLevelEffectRepeat(); }
    Vector3 GetMarkerPosition() const { return _button ? _button->GetMarkerPosition() : object().position(); }

    // Stars, for games whose levels earn some
    void ToggleStarsVisibility(bool areVisible);
    void SetStarsRewardedCount(int count) { starsRewarded = count; }
    void SetNumStarsVisible(int count);
    void SetLeftRightStarDistance(float distance);
    static void SetLocalPositionX(SceneObject& target, float x);

private:
    void AssignButtonCallbacks(VYKSagaMapLevelNodeButton& target);
    void OnButtonClicked();
    void ShowStars(bool left, bool center, bool right);
    void ShowHighestLevelEffectSoon();

    Ref<VYKSagaMapLevelNodeButton> _button;
    std::map<NodeType, Ref<VYKSagaMapLevelNodeButton>> buttons;
    Ref<Label> numberText;
    Ref<SceneObject> starGroupContainer;
    Ref<SceneObject> leftStarSpriteContainer, centerStarSpriteContainer, rightStarSpriteContainer;
    int _levelIndex = -1;
    int starsRewarded = 0;
    std::function<void(int)> buttonClickedCallback;
    PointerCallback pointerDownCallback, pointerUpCallback, dragCallback;
};
