/*
 * Slides a toast's body between a place below the screen and its resting place, and fades it on
 * the way. The toast system calls ConfigToast, AnimateIn, OnToastViewShown, AnimateOut and
 * OnToastViewDismissed in that order. One tracker holds the current tweens, and the last direction
 * is kept so that a variant that comes on show when the device turns can be put where the slide
 * would have left it.
 */
#include "standard/toasts/VYKToastController.h"

#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKToastController);

void VYKToastController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutUI::DeclareFields(fields);
    fields.Add("tweenDuration", &VYKToastController::_tweenDuration);
    fields.Add("tweenCurve", &VYKToastController::tweenCurve);
}

// Fills the hidden variants too, so that a turn of the device shows the same toast.
void VYKToastController::ConfigToast(const VYKToastBaseConfig& config)
{
    for (const auto& layout : GetInstancedLayouts())
        layout->ConfigToast(config);
}

void VYKToastController::AnimateIn()
{
    lastDirection = AnimationDirection::In;
    StartTweens(GetSimpleToastAnimationTweens(lastDirection), WhileAlive(this, &VYKToastController::OnAnimatedIn));
}

void VYKToastController::AnimateOut()
{
    SetTakesFingers(false);
    lastDirection = AnimationDirection::Out;
    StartTweens(GetSimpleToastAnimationTweens(lastDirection), WhileAlive(this, &VYKToastController::OnAnimatedOut));
}

void VYKToastController::OnToastViewShown()
{
    SetTakesFingers(true);
    // Asks for the completion call, so that a slide cut off by the system's timer still reports
    // OnAnimatedIn.
    StopTweens(/*callOnAllTweensComplete*/ true);
}

void VYKToastController::SetTakesFingers(bool takesFingers)
{
    for (const auto& layout : GetInstancedLayouts())
        layout->SetTakesFingers(takesFingers);
}

auto VYKToastController::GetSimpleToastAnimationTweens(AnimationDirection direction) -> std::vector<TweenerPtr>
{
    const VYKToastElements& layout = *currentlyDisplayedElement();
    UIRect& body = layout.GetClickableArea();
    CanvasGroup& group = body.Need<CanvasGroup>();
    const Vector2 shown(layout.GetDesiredXPos(), layout.GetDesiredYPos());
    // Exactly its own height below the edge: a body 120 high that rests at 600 travels from -120
    // to 600. X is the same at both ends.
    const Vector2 hidden(shown.x, -KVNUIManager::instance()->CalculateViewSize(body.object()).y);
    const TweenSettings settings{.duration = tweenDuration(), .animationCurve = tweenCurve};
    if (direction == AnimationDirection::In)
        return {KVNAnchoredPositionTweener::GetPooledTween(hidden, shown, body, settings),
            KVNCanvasGroupAlphaTweener::GetPooledTween(0, 1, group, settings)};
    return {KVNAnchoredPositionTweener::GetPooledTween(shown, hidden, body, settings),
        KVNCanvasGroupAlphaTweener::GetPooledTween(group.alpha(), 0, group, settings)};
}

void VYKToastController::StartTweens(
    const std::vector<TweenerPtr>& newTweens, std::function<void()> onAnimationComplete)
{
    // The replaced tweens end without their completion call, which belonged to a way that no
    // longer counts.
    StopTweens(/*callOnAllTweensComplete*/ false);
    currentTweens = std::make_shared<KVNTweenTracker>(newTweens);
    if (onAnimationComplete)
        currentTweens->onAllTweensComplete.AddListener(std::move(onAnimationComplete));
    // Starts only once the listener is attached, so that even a very short tween can't end
    // unheard.
    currentTweens->StartAllTweens();
}

void VYKToastController::StartTweens(const TweenerPtr& newTween, std::function<void()> onAnimationComplete)
{
    StartTweens(std::vector{newTween}, std::move(onAnimationComplete));
}

void VYKToastController::StopTweens(bool callOnAllTweensComplete)
{
    // The member is emptied first, so a completion call that starts new tweens doesn't have them
    // cleared away here.
    if (const auto running = std::exchange(currentTweens, nullptr))
        running->StopAllTweens(callOnAllTweensComplete);
}

void VYKToastController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // Has to be read before the base class switches variants, or there would be nothing to compare
    // with.
    const Ref<VYKToastElements> former = currentlyDisplayedElement();
    KVNMultiLayoutUI::HandleLayoutChanged(currentLayout);
    // The slide has moved the other variant; this one stands as some earlier toast left it.
    if (former != currentlyDisplayedElement())
        for (const TweenerPtr& tweener : GetSimpleToastAnimationTweens(lastDirection))
            tweener->SampleTween(1, /*isFinished*/ true);
    // Comes after the sampling, which writes the default resting height and would overwrite the
    // one that the toast asked for.
    currentlyDisplayedElement()->UpdateToastYPosition();
}
