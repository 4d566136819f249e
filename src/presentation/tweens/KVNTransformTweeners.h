#pragma once

#include "core/geometry/KVNBezierCurve.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNTargetTweener.h"

// What moves, turns and resizes objects.

/// Leads a place or a size from one end to the other, and hands it to whoever wants it.
class KVNVector3Tweener : public KVNTweenerBase
{
public:
    using OnTween = std::function<void(Vector3 value)>;

    static std::shared_ptr<KVNVector3Tweener> GetPooledTween(
        Vector3 from, Vector3 to, OnTween onTween = {}, TweenSettings settings = {})
    {
        return std::make_shared<KVNVector3Tweener>(from, to, std::move(onTween), std::move(settings));
    }
    KVNVector3Tweener(Vector3 from, Vector3 to, OnTween onTween = {}, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), onTween(std::move(onTween)), _value(from)
    {
    }

    Vector3 from, to;
    OnTween onTween;
    Vector3 value() const { return _value; }

    void ForgetListeners() override
    {
        KVNTweenerBase::ForgetListeners();
        onTween = nullptr;
    }

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        _value = glm::mix(from, to, factor);
        if (const auto tell = onTween)  // a copy, since it may end the tweener
            tell(_value);
    }

    Vector3 _value;
};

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
    static std::shared_ptr<KVNBezierCurvePositionTweener> GetPooledTween(
        Vector3 start, Vector3 control, Vector3 end, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return GetPooledTween(KVNBezierCurve(start, control, end), target, std::move(settings));
    }
    static std::shared_ptr<KVNBezierCurvePositionTweener> GetPooledTween(Vector3 start, Vector3 controlA,
        Vector3 controlB, Vector3 end, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return GetPooledTween(KVNBezierCurve(start, controlA, controlB, end), target, std::move(settings));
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

/// Along a straight line, from which a curve pushes it sideways: by so many units, seen in the line's direction to the
/// left.
class KVNPositionAlongCurveTweener : public KVNPositionTweener
{
public:
    /// Without a curve it drifts off by one unit.
    static std::shared_ptr<KVNPositionAlongCurveTweener> GetPooledTween(Vector3 from, Vector3 to,
        Ref<SceneObject> target, AnimationCurve positionCurve = {}, TweenSettings settings = {})
    {
        return std::make_shared<KVNPositionAlongCurveTweener>(
            from, to, target, std::move(positionCurve), std::move(settings));
    }
    KVNPositionAlongCurveTweener(Vector3 from, Vector3 to, Ref<SceneObject> target, AnimationCurve positionCurve = {},
        TweenSettings settings = {});

private:
    Vector3 ValueAt(float factor) const override;

    AnimationCurve positionCurve;
};

class KVNAnchoredPositionTweener : public KVNTargetTweener<KVNAnchoredPositionTweener, UIRect, Vector2>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    const Referable* targetObject() const override { return target ? &target->object() : nullptr; }

private:
    void Write(UIRect& target, const Vector2& position) override { target.SetAnchoredPosition(position); }
};

/// The width and height of a rectangle; its anchors stay where they are.
class KVNRectTransformSizeTweener : public KVNTargetTweener<KVNRectTransformSizeTweener, UIRect, Vector2>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    const Referable* targetObject() const override { return target ? &target->object() : nullptr; }

private:
    void Write(UIRect& target, const Vector2& size) override
    {
        target.SetWidth(size.x);
        target.SetHeight(size.y);
    }
};

/// Degrees, each angle for itself: from 0 to 720 turns twice.
class KVNRotationTweener : public KVNTargetTweener<KVNRotationTweener, SceneObject, Vector3>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    /// Otherwise the angles are the parent's.
    bool tweenInWorldSpace = false;

private:
    void Write(SceneObject& target, const Vector3& degrees) override;
};

class KVNScaleTweener : public KVNTargetTweener<KVNScaleTweener, SceneObject, Vector3>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(SceneObject& target, const Vector3& scale) override { target.SetLocalScale(scale); }
};

/// Turns its target round and round, about the axes that are chosen. What it is turned about the others stays.
class KVNSpinTween : public KVNTweenerBase
{
public:
    static std::shared_ptr<KVNSpinTween> GetPooledTween(
        float revolutions, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return std::make_shared<KVNSpinTween>(revolutions, target, std::move(settings));
    }
    KVNSpinTween(float revolutions, Ref<SceneObject> target, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), revolutions(revolutions), target(target)
    {
    }

    float revolutions;
    Ref<SceneObject> target;
    bool rotateX = false, rotateY = false, rotateZ = true;
    /// Otherwise the angles are the parent's.
    bool tweenInWorldSpace = false;

    const Referable* targetObject() const override { return target.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    Vector3 degrees{0};
    /// Those degrees hold until somebody else turns the target.
    std::optional<Quaternion> lastRotation;
};

/// Shakes its target about the place where it is now, and leaves it there.
class KVNShakeTween : public KVNTweenerBase
{
public:
    static std::shared_ptr<KVNShakeTween> GetPooledTween(
        int shakeCount, Vector3 distanceFromCenter, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return std::make_shared<KVNShakeTween>(shakeCount, distanceFromCenter, target, std::move(settings));
    }
    /// Throws without a target.
    KVNShakeTween(int shakeCount, Vector3 distanceFromCenter, Ref<SceneObject> target, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), target(target), shakeCount(shakeCount),
          startingPoint(target->localPosition()), distanceFromCenter(distanceFromCenter)
    {
    }

    Ref<SceneObject> target;

    const Referable* targetObject() const override { return target.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    int shakeCount;
    Vector3 startingPoint, distanceFromCenter;
};

/// Squashes and stretches its target, from the size that it has now, as if it were soft.
class KVNBounceTweener : public KVNTweenerBase
{
public:
    /// How many times its size the target has at a moment from 0 to 1.
    struct Key
    {
        float time;
        Vector3 scale;
    };
    static const std::vector<Key> DEFAULT_KEYS_AND_VALUES;

    static std::shared_ptr<KVNBounceTweener> GetPooledTween(
        std::vector<Key> bounceValues, Ref<SceneObject> target, TweenSettings settings = {})
    {
        return std::make_shared<KVNBounceTweener>(std::move(bounceValues), target, std::move(settings));
    }
    /// The keys in the order of their times. Throws without a target.
    KVNBounceTweener(std::vector<Key> bounceValues, Ref<SceneObject> target, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), target(target), startingScale(target->localScale()),
          bounceValues(std::move(bounceValues))
    {
    }
    explicit KVNBounceTweener(Ref<SceneObject> target, TweenSettings settings = {})
        : KVNBounceTweener(DEFAULT_KEYS_AND_VALUES, target, std::move(settings))
    {
    }

    Ref<SceneObject> target;

    const Referable* targetObject() const override { return target.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    Vector3 startingScale;
    std::vector<Key> bounceValues;
};
