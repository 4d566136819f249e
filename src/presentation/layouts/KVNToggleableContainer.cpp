/*
 * Moves a panel in world space so that a point of it meets a point of a container, with one such
 * pair for shown and one for hidden. SetVisibility first ends what is still running, then either
 * takes the place at once or starts a movement and, with a canvas group, a fade beside it. Both
 * paths get the goal from PlaceFor, which works from where the panel is now. A layout change cuts
 * the animation short and puts the panel at its goal.
 */
#include "presentation/layouts/KVNToggleableContainer.h"

#include <utility>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(KVNToggleableContainer);

namespace
{
// A rectangle that reaches from -50 to 150 in its own coordinates has point 0.5 at 50; that is
// then taken to world space.
Vector3 WorldPoint(const UIRect& rect, Vector2 point)
{
    const Rect own = rect.rect();
    return rect.object().TransformPoint(Vector3(own.position() + own.size() * point, 0));
}
}  // namespace

void KVNToggleableContainer::ContainerConfig::DeclareFields(FieldList& fields)
{
    fields.Add("targetContainer", &ContainerConfig::targetContainer);
    fields.Add("localPivot", &ContainerConfig::localPivot);
    fields.Add("targetPivot", &ContainerConfig::targetPivot);
    fields.Add("constraint", &ContainerConfig::constraint);
    fields.Add("targetRectTransform", &ContainerConfig::targetRectTransform);
}

void KVNToggleableContainer::DeclareFields(FieldList& fields)
{
    fields.Add("showParameters", &KVNToggleableContainer::showParameters);
    fields.Add("hideParameters", &KVNToggleableContainer::hideParameters);
    fields.Add("toggleAnimationDuration", &KVNToggleableContainer::toggleAnimationDuration);
    fields.Add("fadeCanvasGroup", &KVNToggleableContainer::fadeCanvasGroup);
}

void KVNToggleableContainer::SetVisibility(bool shouldShow, bool animate, std::function<void()> onComplete)
{
    // Whoever waits may toggle the panel in turn when it is told. This call is the later one, so it ends that as well.
    for (const bool tellsWaiting : {true, true, false})
    {
        // Set again in each pass, because a callback told in the pass before may have called
        // SetVisibility with the other value.
        _isShowing = shouldShow;
        // The first pass tells whoever waits for the running animation, the second whoever waits
        // for one which that callback began. The third ends in silence, so callbacks that keep
        // toggling cannot hold this loop forever.
        FinishToggling(tellsWaiting);
    }
    // Subscribed here and not at creation, so a panel that has not been toggled yet does not move
    // on a layout change. Needs a UI manager.
    layoutChanges =
        KVNUIManager::instance()->onLayoutChanged.Subscribe([this](const KVNLayout&) { HandleLayoutChanged(); });
    // Here the callback runs before SetVisibility returns.
    if (!animate || toggleAnimationDuration <= 0.001f)
    {
        TakePlace();
        if (onComplete)
            onComplete();
        return;
    }

    const Vector3 place = PlaceFor(_isShowing ? showParameters : hideParameters);
    const float alpha = _isShowing ? 1 : 0;
    const TweenSettings settings{.duration = toggleAnimationDuration, .easing = TweenEasing::IOSEaseInOut};
    if (fadeCanvasGroup)
    {
        // Starts from the present alpha, so a toggle that interrupts another goes on from there
        // without a jump.
        fade = KVNCanvasGroupAlphaTweener::GetPooledTween(fadeCanvasGroup->alpha(), alpha, fadeCanvasGroup, settings);
        fade->Start();
    }
    auto move = KVNPositionTweener::GetPooledTween(object().position(), place, &object(), settings);
    move->tweenInWorldSpace = true;
    // The callback hangs on the movement alone, since the fade exists only with a canvas group.
    move->SetOnTweenCompleted(std::move(onComplete));
    toggleAnimation = move;
    toggleAnimation->Start();
}

void KVNToggleableContainer::FinishToggling(bool tellsWaiting)
{
    if (fade)
        std::exchange(fade, nullptr)->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    // The field is emptied before Remove, whose callback may call SetVisibility and store a new
    // animation there. Emptying it afterwards would lose that one.
    if (toggleAnimation)
        std::exchange(toggleAnimation, nullptr)->Remove(/*tweenValueToEnd*/ false, tellsWaiting);
}

void KVNToggleableContainer::TakePlace()
{
    if (fadeCanvasGroup)
        fadeCanvasGroup->SetAlpha(_isShowing ? 1 : 0);
    object().SetPosition(PlaceFor(_isShowing ? showParameters : hideParameters));
}

void KVNToggleableContainer::HandleLayoutChanged()
{
    // Comes before the callbacks are told: they find the panel in place, and a toggle that they
    // start is not overwritten.
    TakePlace();
    FinishToggling(/*tellsWaiting*/ true);
}

Vector3 KVNToggleableContainer::PlaceFor(const ContainerConfig& config) const
{
    // The way from the panel's point to the container's. With a local pivot of 0 and a target
    // pivot of 1 in x, the panel's left edge lands on the container's right edge, just outside. A
    // panel already in place gets a way of zero.
    Vector3 way = WorldPoint(ContainerOf(config), config.targetPivot) - WorldPoint(rect(), config.localPivot);
    if (config.constraint == ConstraintType::Horizontal)
        way = {way.x, 0, 0};
    if (config.constraint == ConstraintType::Vertical)
        way = {0, way.y, 0};
    return object().position() + way;
}

const UIRect& KVNToggleableContainer::ContainerOf(const ContainerConfig& config) const
{
    if (config.targetContainer == ContainerType::Parent)
    {
        if (const UIRect* parent = object().parent()->uiRect())
            return *parent;
        KVNLogger::LogError("Target container is set to parent but parent transform is null");
    }
    if (config.targetContainer == ContainerType::RectTransform)
    {
        if (config.targetRectTransform)
            return *config.targetRectTransform;
        KVNLogger::LogError("Target container is set to RectTransform but Target RectTransform is null");
    }
    // Both error cases above end here as well, so a panel with a missing target still gets a
    // place.
    return KVNUIManager::instance()->GetUiRoot();
}
