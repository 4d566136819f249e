/*
 * Places the marker at a level node, scales it in and out, and moves it between nodes.
 * OnSegmentUpdated is the common step that attaches the marker to the node's parent, positions it
 * and hides it on the blocker's level. While animationInProgress is set, that step leaves place
 * and scale alone, so a running move isn't disturbed. Both kinds of move therefore clear the flag
 * before they settle at the target.
 */
#include "events/map/VYKSagaMapLevelMarker.h"

#include <numbers>

#include "engine/data/Fields.h"
#include "events/map/VYKSagaMapLevelNode.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSagaMapLevelMarker);

void VYKSagaMapLevelMarker::DeclareFields(FieldList& fields)
{
    fields.Need("markerSprite", &VYKSagaMapLevelMarker::markerSprite);
    fields.Add("scaleTime", &VYKSagaMapLevelMarker::scaleTime);
    fields.Add("easingOut", &VYKSagaMapLevelMarker::easingOut);
    fields.Add("easingIn", &VYKSagaMapLevelMarker::easingIn);
    fields.Add("additionalPathTime", &VYKSagaMapLevelMarker::additionalPathTime);
    fields.Add("hopHeight", &VYKSagaMapLevelMarker::hopHeight);
    fields.Add("numHops", &VYKSagaMapLevelMarker::numHops);
}

// Starts out invisible and marked as blocked, so the first update at a level without the blocker
// counts as a change and scales the marker up.
void VYKSagaMapLevelMarker::Configure(SpritePtr sprite)
{
    object().SetLocalScale(Vector3(0));
    isBlocked = true;
    animationInProgress = false;
    SetSprite(std::move(sprite));
}

void VYKSagaMapLevelMarker::SetSprite(SpritePtr sprite)
{
    if (sprite)
        markerSprite->sprite = std::move(sprite);
}

/// One way at a time: the next one ends the last, which calls back.
void VYKSagaMapLevelMarker::ScaleTo(float scale, bool animate, Callback onComplete)
{
    // The field is emptied before the removal, so a callback that scales again from within it
    // doesn't find the same tween and end it twice.
    if (const auto last = std::exchange(scaling, nullptr); last && !last->tweenCompleted())
        last->Remove(/*tweenValueToEnd*/ false);
    if (!animate)
    {
        object().SetLocalScale(Vector3(scale));
        if (onComplete)
            onComplete();
        return;
    }
    // Starts from the present scale, so a reversal halfway continues from there instead of
    // jumping.
    scaling = KVNScaleTweener::GetPooledTween(object().localScale(), Vector3(scale), object(),
        {.duration = scaleTime, .easing = scale > 0 ? easingIn : easingOut, .onComplete = std::move(onComplete)});
    scaling->Start();
}

void VYKSagaMapLevelMarker::OnSegmentUpdated(const VYKSagaMapLevelNode* node, int blockerLevel)
{
    object().SetActive(node != nullptr);
    if (!node || animationInProgress)
        return;
    object().SetParent(*node->object().parent());
    // Set after the new parent, so the marker ends at the node's spot however the change of parent
    // affects it.
    object().SetPosition(node->GetMarkerPosition());
    const bool shouldHide = node->levelNumber() == blockerLevel;
    // Only a change between hidden and visible is animated. Otherwise the scale is set directly,
    // unless a tween is still running, which is left to finish.
    if (std::exchange(isBlocked, shouldHide) != shouldHide)
        ScaleTo(shouldHide ? 0 : 1, /*animate*/ true, {});
    else if (!scaling || scaling->tweenCompleted())
        object().SetLocalScale(Vector3(shouldHide ? 0 : 1));
}

void VYKSagaMapLevelMarker::AppearAtNode(
    const VYKSagaMapLevelNode* node, int blockerLevel, bool animate, Callback onComplete)
{
    // This may start a scaling without a callback. The ScaleTo that follows replaces it and
    // carries onComplete, which is called at once if there is no node or the blocker stands there.
    OnSegmentUpdated(node, blockerLevel);
    if (node && node->levelNumber() != blockerLevel)
        ScaleTo(1, animate, std::move(onComplete));
    else
        ScaleTo(0, /*animate*/ false, std::move(onComplete));
}

void VYKSagaMapLevelMarker::LeaveNode(bool animate, Callback onComplete)
{
    ScaleTo(0, animate, std::move(onComplete));
}

void VYKSagaMapLevelMarker::MoveToNode(const VYKSagaMapLevelNode* node, int blockerLevel,
    const std::optional<KVNBezierPath>& path, float animationDuration, TweenEasing animationEasing,
    float animationDelay, Callback onComplete)
{
    animationInProgress = true;
    const Ref<const VYKSagaMapLevelNode> next = node;
    // Without a road or a target on the strip, the marker shrinks here and grows at the target
    // after animationDuration. The easing and delay apply only to a walk.
    if (!path || !node)
    {
        LeaveNode(/*animate*/ true, {});
        const auto appear = [=, this]
        {
            animationInProgress = false;
            AppearAtNode(next.get(), blockerLevel, /*animate*/ true, onComplete);
        };
        return KVNTimerManager::instance()->StartCountdownTimer(animationDuration, WhileAlive(this, appear));
    }

    // The marker needn't stand exactly on the path, so its offset from the path is blended from
    // start to end. If it starts 2 above the path and must end 5 above it, the offset is 3.5
    // halfway. At factor 0 it stays where it is, and at 1 it is at the node's marker position.
    const Vector3 startOffset = object().position() - path->GetPointOnPath(0);
    const Vector3 offsetChange = node->GetMarkerPosition() - path->GetPointOnPath(1) - startOffset;
    // The path is copied, because the walk outlasts this call and the caller's path may not.
    const auto walk = [=, this, way = *path](float factor, bool)
    {
        object().SetPosition(way.GetPointOnPath(factor) + startOffset + offsetChange * factor);
        Hop(factor);
    };
    const auto arrive = [=, this]
    {
        animationInProgress = false;
        OnSegmentUpdated(next.get(), blockerLevel);
        if (onComplete)
            onComplete();
    };
    walking = std::make_shared<KVNGenericTweener>(
        WhileAlive(this, walk), TweenSettings{.duration = additionalPathTime + animationDuration,
                                    .delay = animationDelay,
                                    .easing = animationEasing,
                                    .onComplete = WhileAlive(this, arrive)});
    walking->Start();
}

void VYKSagaMapLevelMarker::FinishMove()
{
    if (const auto last = std::exchange(walking, nullptr); last && !last->tweenCompleted())
        last->Remove();
}

void VYKSagaMapLevelMarker::Hop(float part)
{
    // With 3 hops the figure touches down at 0, 1/3, 2/3 and 1, and is highest halfway between.
    const float height = hopHeight * std::abs(std::sin(part * static_cast<float>(numHops) * std::numbers::pi_v<float>));
    SceneObject& figure = markerSprite->object();
    // A sprite on the marker's own object doesn't hop, as this would overwrite the position that
    // the walk has just set. At the end the height is exactly 0, which the rounded sine might
    // miss.
    if (&figure != &object())
        figure.SetLocalPosition({figure.localPosition().x, part < 1 ? height : 0, figure.localPosition().z});
}
