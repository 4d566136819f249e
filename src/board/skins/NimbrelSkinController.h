#pragma once

#include "board/skins/NimbrelSkinInterface.h"
#include "core/app/KVNTimeVals.h"
#include "engine/motion/ParticleSystem.h"
#include "puzzle/CatDefinition.h"

class CatRim;
class NimbrelSkinFlashTweener;

/// A cat on screen: its kind, its place in the board's list of cats, its mood, and the skin that it wears.
///
/// The cat manager keeps and dresses them; the game view places them and tells them how they feel.
class NimbrelSkinController : public NimbrelInteractableVisual
{
public:
    static void DeclareFields(FieldList& fields);

    /// The former skin goes; what the cat was doing goes on in the new one.
    void AssignSkin(CatDefinition::CatType type, Ref<NimbrelSkinInterface> skin);

    CatDefinition::CatType catType() const { return _catType; }
    int catIndex() const { return _catIndex; }
    void SetCatIndex(int index) { _catIndex = index; }
    const Ref<NimbrelSkinInterface>& skinInterface() const { return _skinInterface; }
    CatAnimationState activeAnimation() const { return _activeAnimation; }

    void DoUpdate(KVNTimeVals timeVals);

    // Moods
    /// Lies still, and dozes off after a few seconds.
    void SetNeutralCatStatus();
    /// Rests, and does something of its own now and then.
    void SetIdleCatStatus();
    void SetAngryCatStatus();
    void SetMovingCatStatus();
    void SetPlacedCatStatus(NimbrelSkinInterface::AnimationCallback onComplete = {});
    void SetHappyCatStatus(bool loop, NimbrelSkinInterface::AnimationCallback onComplete = {});
    void StopAllAnimations();
    /// Shows a state without a change of mood. Answers how long it lasts, in seconds.
    float PlayAnimationForState(
        CatAnimationState state, bool loop, NimbrelSkinInterface::AnimationCallback onComplete = {});

    /// A white flash and a glimmer: this cat lies where it belongs for good.
    void PlayLockedVisualFeedback();
    void CleanupLockedVisualFeedback();

    void SetAlpha(float alpha);
    /// For a cat on the tray.
    void SetRimVisible(bool visible);

private:
    float Play(CatAnimationState state, bool loop, NimbrelSkinInterface::AnimationCallback onComplete = {});
    void KeepFrameRateUp(float seconds);
    void ReplayRunningState();
    float CalculateIdleTimerDuration() const;
    void SetUpParticles();
    void UpdateSkinModelOffsetAndRotation();

    Ref<ParticleSystem> glimmerParticles;
    CatDefinition::CatType _catType = CatDefinition::CatType::smallVerticalBlock;
    int _catIndex = 0;
    Ref<NimbrelSkinInterface> _skinInterface;
    Ref<CatRim> rim;
    CatAnimationState _activeAnimation = CatAnimationState::None;
    bool isLoopingAnimation = false;

    float idleTimerDuration = 0, idleTimer = 0;
    bool hasPlayedIdleAnimation = false;

    std::shared_ptr<NimbrelSkinFlashTweener> flashTweener;
};
