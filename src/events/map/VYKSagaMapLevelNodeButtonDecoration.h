#pragma once

#include "events/map/VYKSagaMapLevelNodeButton.h"
#include "presentation/tweens/KVNTweenSequencer.h"

/// A level that reveals a picture, which then flies to its place beside the road and stays there.
class VYKSagaMapLevelNodeButtonDecoration : public VYKSagaMapLevelNodeButton
{
public:
    /// Of the picture, at rest and in flight; its tile lies one lower.
    static constexpr int DECORATION_FRONT_DEFAULT_SORTING_LAYER = 9, DECORATION_FRONT_ANIMATION_SORTING_LAYER = 15;

    static void DeclareFields(FieldList& fields);

    NodeType type() const override { return NodeType::Decoration; }
    void PlayUnlockAnimation(float onCompleteDelay, std::function<void()> onComplete) override;
    SceneObject& GetNodeButtonScaleTweenTransform() override { return *nodeContainerTransform; }
    void SetNodeButtonLocalScale(Vector3 scale) override { nodeContainerTransform->SetLocalScale(scale); }

protected:
    void UpdateState(NodeState state) override;

private:
    /// Where the picture rests; null while the level isn't on the strip.
    const SceneObject* FindSlot() const;
    void SetSortingOrder(int order);
    /// The answer is how many seconds the flight takes.
    float StartReveal(const SceneObject& slot);

    Ref<SceneObject> nodeContainerTransform;
    Ref<SpriteRenderer> nodeIncompleteSprite, nodeCompletedSprite;
    Ref<SceneObject> cardBackContainerTransform;
    Ref<SpriteRenderer> cardBackSprite, cardBackOutlineSprite;
    Ref<SceneObject> cardFrontTransform;
    Ref<SpriteRenderer> cardFrontSprite, tileFrontSprite, highLightSprite;
    Vector2 tileOffSet{0};
    float cardExpandScale = 1.5f, cardExpandDuration = 0.2f, cardExpandDelay = 0.3f;
    TweenEasing cardExpandEasing = TweenEasing::Linear;
    float cardFrontDefaultScale = 1.2f, cardShrinkDuration = 0.2f, cardShrinkDelay = 0;
    TweenEasing cardShrinkEasing = TweenEasing::Linear;
    float slingTweenDuration = 0.7f, slingTweenDelay = 0.4f, slingRotationDegree = 4;
    TweenEasing slingRotationEasing = TweenEasing::ExpoOut;
    float cardToSpotTweenDuration = 0.7f;
    TweenEasing cardToSpotPositionTweenEasing = TweenEasing::ExpoOut;
    TweenEasing cardToSpotRotationTweenEasing = TweenEasing::ExpoOut;
    /// From the end of the flight.
    float cardToSpotAudioDelay = -0.2f;
    Ref<ParticleSystem> decorationUnlockedParticleEffect;
    std::shared_ptr<KVNTweenSequenceController> decorationRevealSequence;
};
