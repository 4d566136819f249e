/*
 * Keeps the mood of one cat and plays it on whichever skin the cat wears. The mood setters note
 * the mood in _activeAnimation and then go through Play to the skin; most of them ignore a mood
 * that is already on, so that its animation does not start over. AssignSkin uses the noted mood to
 * carry on with a new skin. In the idle mood DoUpdate counts the time to the next idle clip. Apart
 * from the moods, a flash and a glimmer answer when a locked cat is touched.
 */
#include "board/skins/NimbrelSkinController.h"

#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "board/skins/CatRim.h"
#include "board/skins/NimbrelSkinTweeners.h"
#include "core/app/KVNAppManager.h"
#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(NimbrelSkinController);

namespace
{
NimbrelGameViewAnimParameters AnimationParameters()
{
    // Without a view the default parameters serve, so callers need no check of their own.
    const auto view = NimbrelGameView::instance();
    return view ? view->animationParameters() : NimbrelGameViewAnimParameters();
}
}  // namespace

void NimbrelSkinController::DeclareFields(FieldList& fields)
{
    fields.Add("glimmerParticles", &NimbrelSkinController::glimmerParticles);
}

void NimbrelSkinController::AssignSkin(CatDefinition::CatType type, Ref<NimbrelSkinInterface> skin)
{
    // The new skin must be set and must differ from the present one, which is destroyed below.
    // Type and skin are stored first, because the replay and the methods at the end read them.
    const Ref<NimbrelSkinInterface> formerSkin = _skinInterface;
    _catType = type;
    _skinInterface = skin;
    skin->Initialize();
    MeshRenderer* figure = skin->meshRenderer();
    rim = figure ? figure->GetComponent<CatRim>() : nullptr;

    if (formerSkin)
    {
        formerSkin->StopAllAnimations();
        formerSkin->object().SetActive(false);
        formerSkin->object().Destroy();
        // Also out of sight: skins are chosen on a screen that covers the board.
        ReplayRunningState();
    }
    CleanupLockedVisualFeedback();
    UpdateSkinModelOffsetAndRotation();
    SetUpParticles();
}

void NimbrelSkinController::ReplayRunningState()
{
    // Play is called directly where the setter would return early, since the mood is already
    // noted.
    switch (_activeAnimation)
    {
    case CatAnimationState::Happy:
        if (isLoopingAnimation)
            Play(CatAnimationState::Happy, /*loop*/ true);
        else  // its end went with the former skin
            SetNeutralCatStatus();
        break;
    case CatAnimationState::Neutral:
        Play(CatAnimationState::Neutral, /*loop*/ true);
        break;
    case CatAnimationState::Idle:
        // The mood is cleared so that SetIdleCatStatus does not take it for one that is already
        // on. The rest then starts anew with a fresh duration.
        _activeAnimation = CatAnimationState::None;
        SetIdleCatStatus();
        break;
    case CatAnimationState::Moving:
    case CatAnimationState::Angry:
        Play(_activeAnimation, isLoopingAnimation);
        break;
    default:
        break;
    }
}

void NimbrelSkinController::DoUpdate(KVNTimeVals timeVals)
{
    if (_activeAnimation != CatAnimationState::Idle)
        return;
    idleTimer += timeVals.deltaGameTime;
    if (idleTimer < idleTimerDuration)
        return;

    // The count starts again together with the clip, so the duration runs from one start to the
    // next: with 8 seconds, clips start after about 8, 16 and 24. The mood stays Idle all the
    // while, even when the callback goes back to Neutral.
    idleTimer = 0;
    Play(CatAnimationState::Idle, /*loop*/ false,
        WhileAlive(this, [this](const std::string&) { Play(CatAnimationState::Neutral, /*loop*/ false); }));
}

void NimbrelSkinController::SetNeutralCatStatus()
{
    // Moods are refreshed after every move, which must not wake those who have dozed off.
    if (_activeAnimation == CatAnimationState::Neutral)
        return;
    _activeAnimation = CatAnimationState::Neutral;
    Play(CatAnimationState::Neutral, /*loop*/ true);
}

void NimbrelSkinController::SetIdleCatStatus()
{
    if (_activeAnimation == CatAnimationState::Idle)
        return;
    _activeAnimation = CatAnimationState::Idle;
    // The idle mood begins with the neutral animation; the idle clip itself comes later, from
    // DoUpdate.
    Play(CatAnimationState::Neutral, /*loop*/ true);
    idleTimer = 0;
    // This must come before the flag below is set, or the first rest would not be the shorter one.
    idleTimerDuration = CalculateIdleTimerDuration();
    hasPlayedIdleAnimation = true;
}

void NimbrelSkinController::SetAngryCatStatus()
{
    if (_activeAnimation == CatAnimationState::Angry)
        return;
    _activeAnimation = CatAnimationState::Angry;
    isLoopingAnimation = true;
    // For a loop, the length that a block's skin returns is that of a single round.
    KeepFrameRateUp(Play(CatAnimationState::Angry, /*loop*/ true));
}

void NimbrelSkinController::SetMovingCatStatus()
{
    if (_activeAnimation == CatAnimationState::Moving)
        return;
    _activeAnimation = CatAnimationState::Moving;
    isLoopingAnimation = true;
    Play(CatAnimationState::Moving, /*loop*/ true);
}

void NimbrelSkinController::SetPlacedCatStatus(NimbrelSkinInterface::AnimationCallback onComplete)
{
    // A block calls back at once, and the callback may choose the next mood: this one must be in place before.
    _activeAnimation = CatAnimationState::Placed;
    isLoopingAnimation = false;
    KeepFrameRateUp(Play(CatAnimationState::Placed, /*loop*/ false, std::move(onComplete)));
}

void NimbrelSkinController::SetHappyCatStatus(bool loop, NimbrelSkinInterface::AnimationCallback onComplete)
{
    // Only a request for a single run is ignored here, and its onComplete is then not called. A
    // request for a loop starts over, and also turns a single run into a loop.
    if (_activeAnimation == CatAnimationState::Happy && !loop)
        return;
    _activeAnimation = CatAnimationState::Happy;
    isLoopingAnimation = loop;
    KeepFrameRateUp(Play(CatAnimationState::Happy, loop, std::move(onComplete)));
}

void NimbrelSkinController::StopAllAnimations()
{
    // With the mood cleared, the next setter takes effect whatever was on before, and the next
    // rest is a short one again.
    idleTimer = 0;
    isLoopingAnimation = false;
    hasPlayedIdleAnimation = false;
    _activeAnimation = CatAnimationState::None;
    if (_skinInterface)
        _skinInterface->StopAllAnimations();
}

float NimbrelSkinController::PlayAnimationForState(
    CatAnimationState state, bool loop, NimbrelSkinInterface::AnimationCallback onComplete)
{
    // The noted mood stays as it was, so a setter for that mood is still ignored afterwards. The
    // loop flag does change, and ReplayRunningState reads it.
    isLoopingAnimation = loop;
    return Play(state, loop, std::move(onComplete));
}

float NimbrelSkinController::Play(
    CatAnimationState state, bool loop, NimbrelSkinInterface::AnimationCallback onComplete)
{
    // Without a skin the length is 0 and onComplete is not called.
    return _skinInterface ? _skinInterface->PlayAnimationForState(state, loop, std::move(onComplete)) : 0;
}

void NimbrelSkinController::KeepFrameRateUp(float seconds)
{
    if (const auto application = KVNAppManager::instance())
        application->frameRateLimiter().ResetTimer(seconds);
}

/// The more cats there are, the longer each of them rests, so that never all are busy at once.
float NimbrelSkinController::CalculateIdleTimerDuration() const
{
    const auto view = NimbrelGameView::instance();
    const float numCats = view ? static_cast<float>(view->activeCats().size()) : 1;
    const float crowd = std::clamp(numCats / 12, 0.0f, 1.0f);
    // Six cats make a crowd of 0.5, so the middle is 14 and the spread 3: a rest takes 11 to 17
    // seconds, but the first one 4 to 10, as only the middle is halved. From twelve cats on
    // nothing grows further. Even without cats the shortest rest is 3 seconds.
    const float middle = (10 + 8 * crowd) * (hasPlayedIdleAnimation ? 1 : 0.5f);
    const float spread = 2 + 2 * crowd;
    return Random::Float(middle - spread, middle + spread);
}

void NimbrelSkinController::PlayLockedVisualFeedback()
{
    // A second touch ends the flash that is still running, so that two never change the colour at
    // once.
    CleanupLockedVisualFeedback();
    const NimbrelGameViewAnimParameters parameters = AnimationParameters();
    const auto cleanUp = WhileAlive(this, &NimbrelSkinController::CleanupLockedVisualFeedback);
    flashTweener = std::make_shared<NimbrelSkinFlashTweener>(_skinInterface,
        TweenSettings{.duration = parameters.flashDuration, .easing = parameters.flashEasing, .onComplete = cleanUp});
    flashTweener->Start();
    if (glimmerParticles)
        glimmerParticles->Play();
}

void NimbrelSkinController::CleanupLockedVisualFeedback()
{
    // This also runs as the flash's own completion. Emptying the member first and not calling
    // onComplete keeps it from calling itself again.
    if (const auto running = std::exchange(flashTweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
    if (_skinInterface)
        _skinInterface->SetRGB(1, 0, 0);
    if (glimmerParticles)
        glimmerParticles->Stop();
}

void NimbrelSkinController::SetAlpha(float alpha)
{
    if (_skinInterface)
        _skinInterface->SetAlpha(alpha);
}

void NimbrelSkinController::SetRimVisible(bool visible)
{
    if (rim)
        rim->isShown = visible;
}

void NimbrelSkinController::SetUpParticles()
{
    const auto manager = NimbrelCatManager::instance();
    if (!glimmerParticles || !manager)
        return;
    glimmerParticles->duration = AnimationParameters().flashDuration;
    // The glimmer lasts as long as the flash. Its times are taken when a skin is assigned, while
    // the flash reads its own at every start.
    glimmerParticles->lifetime = glimmerParticles->duration;
    glimmerParticles->shape = manager->GetColliderMeshForController(*this);
}

void NimbrelSkinController::UpdateSkinModelOffsetAndRotation()
{
    const auto manager = NimbrelCatManager::instance();
    if (!manager)
        return;
    // Both the turn and the offset depend on the cat's type, so they are set again with each skin.
    // The skin is used without a check, so it must be in place.
    const auto rotation = manager->catDataDefinitions()->GetDefinitionForType(_catType).rotation();
    _skinInterface->SetSkinInterfaceModelOffsetAndRotation(
        manager->GetSkinRotationOffsetForCatType(_catType), static_cast<float>(rotation));
}
