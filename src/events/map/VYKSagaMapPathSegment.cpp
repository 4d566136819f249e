/*
 * Draws the road between two levels as two renderers on the same curve, one locked and one filled.
 * Init lays both and shows the locked one; later the fill tween grows the filled road over it, and
 * its end leaves just the filled road in view.
 */
#include "events/map/VYKSagaMapPathSegment.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSagaMapPathSegment);

void VYKSagaMapPathSegment::DeclareFields(FieldList& fields)
{
    fields.Need("unlockedPath", &VYKSagaMapPathSegment::unlockedPath);
    fields.Need("lockedPath", &VYKSagaMapPathSegment::lockedPath);
    fields.Need("splinePath", &VYKSagaMapPathSegment::splinePath);
}

void VYKSagaMapPathSegment::Init()
{
    LayRoads();
    SetLockedState(true);
}

void VYKSagaMapPathSegment::LayRoads()
{
    // Without a curve the roads keep the way they had.
    const std::optional<KVNBezierPath> path = GetBezierPath();
    if (!path)
        return;
    constexpr int NUM_STEPS = 32;
    std::vector<Vector2> way;
    // 33 points, both ends included, turned into the segment's own space: the curve comes in world
    // coordinates, but the roads have to move along with the segment.
    for (int step = 0; step <= NUM_STEPS; ++step)
        way.push_back(object().InverseTransformPoint(path->GetPointOnPath(static_cast<float>(step) / NUM_STEPS)));
    lockedPath->SetWay(way);
    unlockedPath->SetWay(std::move(way));
}

void VYKSagaMapPathSegment::SetLockedState(bool isLocked)
{
    lockedPath->object().SetActive(isLocked);
    unlockedPath->object().SetActive(!isLocked);
}

void VYKSagaMapPathSegment::SetPathColors(Color baseColor, Color filledColor)
{
    lockedPath->SetColor(baseColor);
    unlockedPath->SetColor(filledColor);
}

std::shared_ptr<KVNTweenerBase> VYKSagaMapPathSegment::GetPathFillTween(
    float duration, float delay, TweenEasing easing, std::function<void()> onComplete)
{
    const auto fill = [this](float factor, bool)
    {
        // Both lie there: the filled road grows over the other one.
        lockedPath->object().SetActive(true);
        unlockedPath->object().SetActive(true);
        unlockedPath->SetShownPart(factor);
    };
    // Holds a Ref and checks it, instead of using WhileAlive, so that onComplete still comes when
    // the segment is gone.
    const auto finish = [self = Ref(this), onComplete = std::move(onComplete)]
    {
        if (self)
            self->HandleCleanupPathFillTween();
        if (onComplete)
            onComplete();
    };
    return std::make_shared<KVNGenericTweener>(WhileAlive(this, fill),
        TweenSettings{.duration = duration, .delay = delay, .easing = easing, .onComplete = finish});
}

void VYKSagaMapPathSegment::HandleCleanupPathFillTween()
{
    // Whole again, however far the fill has come.
    unlockedPath->SetShownPart(1);
    SetLockedState(false);
}
