/*
 * Draws one level of the event map in the look that its state asks for, using whichever of the
 * optional sprites, lock and effect the level has. The public UpdateState stores level and state,
 * refreshes the number and then calls the protected UpdateState, which paints the theme's colours,
 * switches parts on or off and closes the lock. The unlock animation and the effect for the
 * highest level run beside this on timers and leave the stored state alone. A small second
 * component starts a set of particle systems.
 */
#include "events/map/VYKSagaMapLevelNodeButton.h"

#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/data/Fields.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSagaMapLevelNodeButton);
REGISTER_COMPONENT(VYKSagaMapNodeUnlockAnimation);

void VYKSagaMapLevelNodeButton::DeclareFields(FieldList& fields)
{
    VYKWorldSpaceButton2D::DeclareFields(fields);
    fields.Need("markerPosition", &VYKSagaMapLevelNodeButton::markerPosition);
    fields.Add("levelNumberText", &VYKSagaMapLevelNodeButton::levelNumberText);
    fields.Add("outlineSprite", &VYKSagaMapLevelNodeButton::outlineSprite);
    fields.Add("shadowSprite", &VYKSagaMapLevelNodeButton::shadowSprite);
    fields.Add("baseSprite", &VYKSagaMapLevelNodeButton::baseSprite);
    fields.Add("ringSprite", &VYKSagaMapLevelNodeButton::ringSprite);
    fields.Add("centerSprite", &VYKSagaMapLevelNodeButton::centerSprite);
    fields.Add("lockParent", &VYKSagaMapLevelNodeButton::lockParent);
    fields.Add("lockAnimation", &VYKSagaMapLevelNodeButton::lockAnimation);
    fields.Add("lockAnimationClip", &VYKSagaMapLevelNodeButton::lockAnimationClip);
    fields.Add("lockSprites", &VYKSagaMapLevelNodeButton::lockSprites);
    fields.Add("achievedMarker", &VYKSagaMapLevelNodeButton::achievedMarker);
    fields.Add("highestUnlockLevelEffect", &VYKSagaMapLevelNodeButton::highestUnlockLevelEffect);
    fields.Add("selectedNodeScale", &VYKSagaMapLevelNodeButton::_selectedNodeScale);
}

void VYKSagaMapLevelNodeButton::Show(const Ref<SpriteRenderer>& sprite, bool isShown)
{
    if (sprite)
        sprite->object().SetActive(isShown);
}

// The new values are stored before the protected UpdateState runs, because overrides read the
// level back through displayedLevelNumber().
void VYKSagaMapLevelNodeButton::UpdateState(int levelNumber, NodeState state, bool forceUpdateState)
{
    const bool isAnotherLevel = std::exchange(_displayedLevelNumber, levelNumber) != levelNumber;
    if (isAnotherLevel)
        UpdateLevelNumber(levelNumber);
    // The exchange stands first so that it runs in any case: behind isAnotherLevel,
    // short-circuiting would skip it and keep the old state.
    if (std::exchange(_currentState, state) != state || isAnotherLevel || forceUpdateState)
        UpdateState(state);
}

void VYKSagaMapLevelNodeButton::UpdateLevelNumber(int levelNumber)
{
    if (!levelNumberText)
        return;
    levelNumberText->SetText(LocalizedNumber(levelNumber));
    levelNumberText->size = map().sagaMapDefinitions().FontSizeFor(levelNumber);
}

std::shared_ptr<const VYKEventMapTheme> VYKSagaMapLevelNodeButton::ApplyThemeColors(NodeState state)
{
    const auto theme = map().GetSagaMapTheme();
    if (!theme)
        return nullptr;
    const auto paint = [](const Ref<SpriteRenderer>& sprite, Color color)
    {
        if (sprite)
            sprite->color = color;
    };
    paint(shadowSprite, theme->nodeDarkColor);
    paint(baseSprite, theme->nodeBaseColor);
    paint(ringSprite, theme->nodeOuterCircleColor);
    for (const auto& sprite : lockSprites)
        paint(sprite, theme->nodeDarkColor);
    // Default takes the same outline colour as Unlocked.
    paint(outlineSprite, state == NodeState::Achieved ? theme->nodeOutlineFilledColor
                         : state == NodeState::Locked ? theme->nodeOutlineColor
                                                      : theme->StartColor);
    return theme;
}

// Default shows the centre and the number like an open level, but neither the ring nor the marker.
void VYKSagaMapLevelNodeButton::UpdateState(NodeState state)
{
    ApplyThemeColors(state);
    const bool isLocked = state == NodeState::Locked;
    if (lockParent)
        lockParent->SetActive(isLocked);
    Show(ringSprite, state == NodeState::Unlocked);
    Show(centerSprite, !isLocked);
    if (levelNumberText)
        levelNumberText->object().SetActive(!isLocked);
    Show(achievedMarker, state == NodeState::Achieved);
    // A clip played earlier may have left the lock open, so it is put back to its first moment.
    if (isLocked)
        SampleLock(0);
}

// Scales the fraction by the clip's length: 0.5 of a clip of 2 seconds samples it at 1 second.
void VYKSagaMapLevelNodeButton::SampleLock(float openness) const
{
    if (lockAnimation && lockAnimationClip)
        lockAnimation->Sample(lockAnimationClip, openness * lockAnimationClip->length);
}

// The callback hangs on the timer and not on the tween, so it also comes when there is no lock to
// animate; without a clip the wait is just onCompleteDelay.
void VYKSagaMapLevelNodeButton::PlayUnlockAnimation(float onCompleteDelay, std::function<void()> onComplete)
{
    if (lockAnimation && lockAnimationClip)
        KVNVessaAnimationTweener::GetPooledTween(lockAnimation, lockAnimationClip)->Start();
    PlaySound("sagaMapUnlockOpen");
    const float length = lockAnimationClip ? lockAnimationClip->length : 0;
    KVNTimerManager::instance()->StartCountdownTimer(length + onCompleteDelay, std::move(onComplete));
}

void VYKSagaMapLevelNodeButton::ToggleHighestLevelEffect(bool showEffect, bool hideImmediately)
{
    if (!highestUnlockLevelEffect)
        return;
    SceneObject& effect = highestUnlockLevelEffect->object();
    // A wish to show wins over hideImmediately.
    if (showEffect || hideImmediately)
        return effect.SetActive(showEffect);
    // Waits for the rest of the round: with a duration of 2 seconds and 1.5 already played, the
    // effect goes off after 0.5. WhileAlive keeps the timer from touching an effect that is gone
    // by then.
    KVNTimerManager::instance()->StartCountdownTimer(
        highestUnlockLevelEffect->duration - highestUnlockLevelEffect->time(),
        WhileAlive(&effect, [&effect] { effect.SetActive(false); }));
}

void VYKSagaMapNodeUnlockAnimation::DeclareFields(FieldList& fields)
{
    fields.Add("burstParticles", &VYKSagaMapNodeUnlockAnimation::burstParticles);
    fields.AddOperation("PlayParticleBurst", &VYKSagaMapNodeUnlockAnimation::PlayParticleBurst);
}

void VYKSagaMapNodeUnlockAnimation::PlayParticleBurst()
{
    for (const auto& particles : burstParticles)
        if (particles)
            particles->Play();
}
