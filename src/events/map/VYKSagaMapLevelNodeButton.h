#pragma once

#include <array>

#include "engine/data/EnumNames.h"
#include "engine/motion/AnimationPlayer.h"
#include "engine/motion/ParticleSystem.h"
#include "events/map/VYKISagaMap.h"
#include "events/map/VYKWorldSpaceButton2D.h"

class VYKEventMapTheme;

/// What a level looks like on the event map: locked, next or done. The finger feels it too.
class VYKSagaMapLevelNodeButton : public VYKWorldSpaceButton2D
{
public:
    enum class NodeType
    {
        Normal,
        Badge,
        Decoration
    };
    enum class NodeState
    {
        Default,
        Locked,
        Unlocked,
        Achieved
    };

    static void DeclareFields(FieldList& fields);

    virtual NodeType type() const { return NodeType::Normal; }
    NodeState currentState() const { return _currentState; }
    int displayedLevelNumber() const { return _displayedLevelNumber; }
    float selectedNodeScale() const { return _selectedNodeScale; }
    /// Where the player's marker stands.
    Vector3 GetMarkerPosition() const { return markerPosition->position(); }

    /// Draws anew only what has changed, unless it is told to.
    void UpdateState(int levelNumber, NodeState state, bool forceUpdateState);
    /// The lock opens. Calls back so long after its end.
    virtual void PlayUnlockAnimation(float onCompleteDelay, std::function<void()> onComplete);
    /// Without hurry it goes on to the end of its round.
    virtual void ToggleHighestLevelEffect(bool showEffect, bool hideImmediately);
    bool DoesHighestLevelEffectRepeat() const { return highestUnlockLevelEffect && highestUnlockLevelEffect->loops; }
    /// What grows while the level is the player's next.
    virtual SceneObject& GetNodeButtonScaleTweenTransform() { return object(); }
    virtual void SetNodeButtonLocalScale(Vector3 scale) { object().SetLocalScale(scale); }

protected:
    virtual void UpdateState(NodeState state);
    virtual void UpdateLevelNumber(int levelNumber);

    VYKISagaMap& map() const { return VYKISagaMap::Above(object()); }
    /// What all kinds of level have in common. Null, and nothing is coloured, without a theme.
    std::shared_ptr<const VYKEventMapTheme> ApplyThemeColors(NodeState state);
    /// Closed at 0, open at 1.
    void SampleLock(float openness) const;
    static void Show(const Ref<SpriteRenderer>& sprite, bool isShown);

    Ref<SceneObject> markerPosition;
    Ref<Label> levelNumberText;
    Ref<SpriteRenderer> outlineSprite, shadowSprite, baseSprite, ringSprite, centerSprite;
    Ref<SceneObject> lockParent;
    Ref<AnimationPlayer> lockAnimation;
    AnimationClipPtr lockAnimationClip;
    std::vector<Ref<SpriteRenderer>> lockSprites;
    Ref<SpriteRenderer> achievedMarker;
    Ref<ParticleSystem> highestUnlockLevelEffect;

private:
    float _selectedNodeScale = 1;
    NodeState _currentState = NodeState::Default;
    int _displayedLevelNumber = -1;
};

constexpr auto NamesOf(VYKSagaMapLevelNodeButton::NodeType)
{
    using enum VYKSagaMapLevelNodeButton::NodeType;
    return std::to_array<EnumName<VYKSagaMapLevelNodeButton::NodeType>>(
        {{Normal, "Normal"}, {Badge, "Badge"}, {Decoration, "Decoration"}});
}

/// Stands beside the lock's player, whose clip may call it.
class VYKSagaMapNodeUnlockAnimation : public Component
{
public:
    static void DeclareFields(FieldList& fields);
    void PlayParticleBurst();

private:
    std::vector<Ref<ParticleSystem>> burstParticles;
};
