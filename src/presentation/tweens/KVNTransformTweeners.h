#pragma once

#include "core/geometry/KVNBezierCurve.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNTargetTweener.h"

// What moves, turns and resizes objects.

class KVNPositionTweener : public KVNTargetTweener<KVNPositionTweener, SceneObject, Vector3>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    /// Otherwise the places are the parent's.
    bool tweenInWorldSpace = false;

private:
    void Write(SceneObject& target, const Vector3& position) override
    {
        tweenInWorldSpace ? target.SetPosition(position) : target.SetLocalPosition(position);
    }
};

/// Along a curve, which it doesn't leave even when the easing swings past the ends.
class KVNBezierCurvePositionTweener : public KVNPositionTweener
{
public:
    static std::shared_ptr<KVNBezierCurvePositionTweener> GetPooledTween(
        const KVNBezierCurve& curve, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return std::make_shared<KVNBezierCurvePositionTweener>(curve, target, std::move(settings));
    }
    KVNBezierCurvePositionTweener(const KVNBezierCurve& curve, Ref<SceneObject> target, TweenSettings settings = {})
        : KVNPositionTweener(curve.GetPointAlongCurve(0), curve.GetPointAlongCurve(1), target, std::move(settings)),
          bezierCurve(curve)
    {
    }

private:
    Vector3 ValueAt(float factor) const override
    {
        return bezierCurve.GetPointAlongCurve(glm::clamp(factor, 0.0f, 1.0f));
    }

    KVNBezierCurve bezierCurve;
};

class KVNAnchoredPositionTweener : public KVNTargetTweener<KVNAnchoredPositionTweener, UIRect, Vector2>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    const Referable* targetObject() const override { return target ? &target->object() : nullptr; }

private:
    void Write(UIRect& target, const Vector2& position) override { target.SetAnchoredPosition(position); }
};

/// Degrees, each angle for itself: from 0 to 720 turns twice.
class KVNRotationTweener : public KVNTargetTweener<KVNRotationTweener, SceneObject, Vector3>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(SceneObject& target, const Vector3& degrees) override { target.SetLocalEulerAngles(degrees); }
};

class KVNScaleTweener : public KVNTargetTweener<KVNScaleTweener, SceneObject, Vector3>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(SceneObject& target, const Vector3& scale) override { target.SetLocalScale(scale); }
};
