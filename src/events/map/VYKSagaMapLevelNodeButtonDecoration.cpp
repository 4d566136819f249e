/*
 * Shows a level whose picture card rests at a slot elsewhere on the map, and plays the reveal that
 * carries the card there. UpdateState sets the resting look: colours, card back and, once the
 * level is open, the card itself at its slot. PlayUnlockAnimation has StartReveal build a sequence
 * in which the card grows over the level, shrinks, swings halfway and flies to the slot, and it
 * uses the returned length to time the landing sound and the callback. Both ways end at the same
 * position and scale, so a later state update doesn't make the card jump.
 */
#include "events/map/VYKSagaMapLevelNodeButtonDecoration.h"

#include "content/audio/Sounds.h"
#include "engine/data/Fields.h"
#include "events/data/VYKIWeeklyEventsInfo.h"
#include "events/map/VYKISagaMap.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKSagaMapLevelNodeButtonDecoration);

namespace
{
/// Between -180 and 180 degrees.
float TurnOf(const SceneObject& object)
{
    const float degrees = object.localEulerAngles().z;
    // 350 degrees becomes -10, so the card turns the short way and the sign tells to which side
    // the slot leans.
    return degrees > 180 ? degrees - 360 : degrees;
}
}  // namespace

void VYKSagaMapLevelNodeButtonDecoration::DeclareFields(FieldList& fields)
{
    using This = VYKSagaMapLevelNodeButtonDecoration;
    VYKSagaMapLevelNodeButton::DeclareFields(fields);
    fields.Need("nodeContainerTransform", &This::nodeContainerTransform);
    fields.Add("nodeIncompleteSprite", &This::nodeIncompleteSprite);
    fields.Add("nodeCompletedSprite", &This::nodeCompletedSprite);
    fields.Need("cardBackContainerTransform", &This::cardBackContainerTransform);
    fields.Need("cardBackSprite", &This::cardBackSprite);
    fields.Need("cardBackOutlineSprite", &This::cardBackOutlineSprite);
    fields.Need("cardFrontTransform", &This::cardFrontTransform);
    fields.Need("cardFrontSprite", &This::cardFrontSprite);
    fields.Need("tileFrontSprite", &This::tileFrontSprite);
    fields.Add("highLightSprite", &This::highLightSprite);
    fields.Add("tileOffSet", &This::tileOffSet);
    fields.Add("cardExpandScale", &This::cardExpandScale);
    fields.Add("cardExpandDuration", &This::cardExpandDuration);
    fields.Add("cardExpandDelay", &This::cardExpandDelay);
    fields.Add("cardExpandEasing", &This::cardExpandEasing);
    fields.Add("cardFrontDefaultScale", &This::cardFrontDefaultScale);
    fields.Add("cardShrinkDuration", &This::cardShrinkDuration);
    fields.Add("cardShrinkDelay", &This::cardShrinkDelay);
    fields.Add("cardShrinkEasing", &This::cardShrinkEasing);
    fields.Add("slingTweenDuration", &This::slingTweenDuration);
    fields.Add("slingTweenDelay", &This::slingTweenDelay);
    fields.Add("slingRotationDegree", &This::slingRotationDegree);
    fields.Add("slingRotationEasing", &This::slingRotationEasing);
    fields.Add("cardToSpotTweenDuration", &This::cardToSpotTweenDuration);
    fields.Add("cardToSpotPositionTweenEasing", &This::cardToSpotPositionTweenEasing);
    fields.Add("cardToSpotRotationTweenEasing", &This::cardToSpotRotationTweenEasing);
    fields.Add("cardToSpotAudioDelay", &This::cardToSpotAudioDelay);
    fields.Add("decorationUnlockedParticleEffect", &This::decorationUnlockedParticleEffect);
}

const SceneObject* VYKSagaMapLevelNodeButtonDecoration::FindSlot() const
{
    return map().FindDecorationPlace(displayedLevelNumber());
}

void VYKSagaMapLevelNodeButtonDecoration::UpdateState(NodeState state)
{
    const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current();
    // Without a picture for this level the card keeps the one it has.
    if (const TexturePtr picture = events ? events->GetDecorationTextureByLevel(displayedLevelNumber()) : nullptr)
        cardFrontSprite->sprite = Sprite::Of(picture);

    const bool isLocked = state == NodeState::Locked;
    // ApplyThemeColors has painted the parts that the kinds of level share; this table adds the
    // rest, with centerSprite, which it leaves alone.
    if (const auto theme = ApplyThemeColors(state))
    {
        const std::pair<const Ref<SpriteRenderer>&, Color> colors[] = {{centerSprite, theme->decorationNodeCenterColor},
            {nodeCompletedSprite, theme->decorationNodeIconUnlockedColor},
            {nodeIncompleteSprite, theme->decorationNodeIconLockedColor},
            {cardBackSprite, theme->decorationCardBackColor},
            {cardBackOutlineSprite, theme->decorationCardBackOutlineColor},
            {highLightSprite, theme->decorationHighLightColor}};
        for (const auto& [sprite, color] : colors)
            if (sprite)
                sprite->color = color;
    }
    // While the level has no slot, both sides of the card stay as they are.
    if (const SceneObject* slot = FindSlot())
    {
        cardBackContainerTransform->SetPosition(slot->position());
        cardBackContainerTransform->SetRotation(slot->rotation());
        // Default counts as not revealed here, although the icons below treat it as open.
        const bool isRevealed = state == NodeState::Unlocked || state == NodeState::Achieved;
        cardFrontTransform->SetActive(isRevealed);
        if (isRevealed)
        {
            // The offset is added along the world's axes and doesn't turn with the slot.
            cardFrontTransform->SetPosition(slot->position() + Vector3(tileOffSet, 0));
            cardFrontTransform->SetRotation(slot->rotation());
            cardFrontTransform->SetLocalScale(Vector3(cardFrontDefaultScale));
        }
    }
    Show(nodeIncompleteSprite, isLocked);
    Show(nodeCompletedSprite, !isLocked);
    Show(centerSprite, !isLocked);
    if (levelNumberText)
        levelNumberText->object().SetActive(!isLocked);
    Show(ringSprite, state == NodeState::Unlocked);
    Show(achievedMarker, state == NodeState::Achieved);
}

// In flight the pair takes 15 and 14, which puts the card in front of others that rest at 9 and 8.
void VYKSagaMapLevelNodeButtonDecoration::SetSortingOrder(int order)
{
    cardFrontSprite->sortingOrder = order;
    tileFrontSprite->sortingOrder = order - 1;
}

void VYKSagaMapLevelNodeButtonDecoration::PlayUnlockAnimation(float onCompleteDelay, std::function<void()> onComplete)
{
    const SceneObject* slot = FindSlot();
    // Without a slot there is nowhere to fly to: the callback comes at once, within this call and
    // without onCompleteDelay.
    if (!slot)
    {
        cardFrontTransform->SetActive(false);
        if (onComplete)
            onComplete();
        return;
    }
    PlaySound("sagaMapDecorationNodeUnlock");
    const float flightEnd = StartReveal(*slot);
    // With the default of -0.2 and a flight that ends at 2.5 seconds, the sound starts at 2.3.
    PlaySound("sagaMapDecorationCardLand", flightEnd + cardToSpotAudioDelay);
    // Only a late sound prolongs the wait; an early one must not bring the callback forward into
    // the flight.
    KVNTimerManager::instance()->StartCountdownTimer(
        flightEnd + std::max(cardToSpotAudioDelay, 0.0f) + onCompleteDelay, std::move(onComplete));
}

// Puts the card at the level, unseen at scale 0, and builds one sequence whose tweeners each carry
// a delay counted from its start. The answer is the moment on that same clock at which the flight
// ends.
float VYKSagaMapLevelNodeButtonDecoration::StartReveal(const SceneObject& slot)
{
    // All the way before the levels: an easing that first draws back must not take it behind them.
    const Vector3 start(Vector2(object().position()), 0), end = slot.position() + Vector3(tileOffSet, 0);
    const Vector3 middle(Vector2(start + end) / 2.0f, 0);
    const float slotTurn = TurnOf(slot);
    // Leans against the slot's own turn before the flight: a slot at -10 degrees and a setting of
    // 4 give +4. The sign of the setting doesn't count.
    const float lean = (slotTurn < 0 ? 1.0f : -1.0f) * std::abs(slingRotationDegree);
    cardFrontTransform->SetPosition(start);
    cardFrontTransform->SetLocalEulerAngles({0, 0, 0});
    cardFrontTransform->SetLocalScale(Vector3(0));
    cardFrontTransform->SetActive(true);
    SetSortingOrder(DECORATION_FRONT_ANIMATION_SORTING_LAYER);

    // Each start adds up what goes before it. The defaults put the shrinking at 0.5 seconds, the
    // sling at 1.1, the flight at 1.8 and the landing at 2.5.
    const float shrinkStart = cardExpandDelay + cardExpandDuration + cardShrinkDelay;
    const float slingStart = shrinkStart + cardShrinkDuration + slingTweenDelay;
    const float flightStart = slingStart + slingTweenDuration;
    const Ref<SceneObject> card = cardFrontTransform;
    const auto scaling = [&](float from, float to, TweenSettings settings)
    { return KVNScaleTweener::GetPooledTween(Vector3(from), Vector3(to), card, std::move(settings)); };
    const auto flying = [&](Vector3 from, Vector3 to, TweenSettings settings)
    {
        auto tweener = KVNPositionTweener::GetPooledTween(from, to, card, std::move(settings));
        // Start and end are world positions, so they mustn't be read as relative to the card's
        // parent.
        tweener->tweenInWorldSpace = true;
        return tweener;
    };
    const auto turning = [&](float degrees, TweenSettings settings)
    { return KVNRotationTweener::GetPooledTween(Vector3(0), Vector3(0, 0, degrees), card, std::move(settings)); };
    const auto onGrown = [this]
    {
        if (decorationUnlockedParticleEffect)
            decorationUnlockedParticleEffect->Play();
        PlaySound("sagaMapDecorationReveal");
    };

    // An earlier reveal that still runs would pull at the same card.
    if (decorationRevealSequence)
        decorationRevealSequence->CancelSequence();
    decorationRevealSequence = std::make_shared<KVNTweenSequenceController>();
    const auto sling =
        flying(start, middle, {.duration = slingTweenDuration, .delay = slingStart, .easing = TweenEasing::BackIn});
    // The sound waits for this event because the sling begins only after its delay.
    sling->onTweenBegan.AddListener([] { PlaySound("sagaMapDecorationMovement"); });
    decorationRevealSequence->AddTweeners({scaling(0, cardExpandScale,
                                               {.duration = cardExpandDuration,
                                                   .delay = cardExpandDelay,
                                                   .easing = cardExpandEasing,
                                                   .onComplete = WhileAlive(this, onGrown)}),
        scaling(cardExpandScale, cardFrontDefaultScale,
            {.duration = cardShrinkDuration, .delay = shrinkStart, .easing = cardShrinkEasing}),
        sling, turning(lean, {.duration = slingTweenDuration, .delay = slingStart, .easing = slingRotationEasing}),
        flying(middle, end,
            {.duration = cardToSpotTweenDuration, .delay = flightStart, .easing = cardToSpotPositionTweenEasing}),
        turning(slotTurn,
            {.duration = cardToSpotTweenDuration, .delay = flightStart, .easing = cardToSpotRotationTweenEasing})});
    // The resting order comes back only when the sequence is over, so the card stays in front on
    // its way.
    decorationRevealSequence->onSequenceCompleted.AddListener(
        WhileAlive(this, [this](bool, bool) { SetSortingOrder(DECORATION_FRONT_DEFAULT_SORTING_LAYER); }));
    decorationRevealSequence->StartSequence();
    return flightStart + cardToSpotTweenDuration;
}
