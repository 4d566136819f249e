/*
 * Holds the movements that need more than a plain blend of two values. The rotation and curve
 * kinds supply only Write or ValueAt, and their base checks the target. Spin, shake and bounce
 * implement PerformTween themselves and must check it on their own. Shake and bounce measure from
 * the place or scale read at construction, so their steps don't add up.
 */
#include "presentation/tweens/KVNTransformTweeners.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/EulerAngles.h"

// The angles are blended as numbers and become a rotation only here. Halfway from 0 to 720 is thus
// 360, where a blend of the two equal rotations wouldn't turn at all.
void KVNRotationTweener::Write(SceneObject& target, const Vector3& degrees)
{
    const Quaternion rotation = RotationFromEuler(degrees);
    tweenInWorldSpace ? target.SetRotation(rotation) : target.SetLocalRotation(rotation);
}

KVNPositionAlongCurveTweener::KVNPositionAlongCurveTweener(
    Vector3 from, Vector3 to, Ref<SceneObject> target, AnimationCurve curve, TweenSettings settings)
    : KVNPositionTweener(from, to, target, std::move(settings)),
      positionCurve(curve.IsEmpty() ? AnimationCurve({{0, 0, 0, 1}, {1, 1, 1, 0}}) : std::move(curve))
{
}

Vector3 KVNPositionAlongCurveTweener::ValueAt(float factor) const
{
    const Vector3 way = to - from;
    const float length = glm::length(way);
    // Without a length there is no direction, and dividing would give NaN; the x axis stands in.
    const Vector3 direction = length > 0 ? way / length : Vector3(1, 0, 0);

    // The shortest turn that leads the x axis to our direction leads the y axis to the side.
    const Vector3 axis = glm::cross(Vector3(1, 0, 0), direction);
    const float sine = glm::length(axis);
    // Along the x axis the cross product vanishes. Turning about z then gives a side of +y for a
    // way to the right and -y for one to the left.
    const Vector3 turnedAbout = sine > 0 ? axis / sine : Vector3(0, 0, 1);
    // The sine and direction.x, the cosine, give the angle. Straight up, (0, 1, 0), is a quarter
    // turn about z, so the side is (-1, 0, 0).
    const Vector3 side = glm::angleAxis(std::atan2(sine, direction.x), turnedAbout) * Vector3(0, 1, 0);
    // Only the way along the line is clamped; the curve receives the factor as it comes.
    return from + way * std::clamp(factor, 0.0f, 1.0f) + side * positionCurve.Evaluate(factor);
}

void KVNSpinTween::PerformTween(float factor, bool)
{
    if (!target)
        return;
    const auto present = [this] { return tweenInWorldSpace ? target->rotation() : target->localRotation(); };
    // Beyond a quarter turn about x, a rotation reads back as other angles than those that made it.
    if (lastRotation != present())
        degrees = EulerFromRotation(present());
    // Counted from 0, not from the angle the target had: 2.5 revolutions at factor 0.5 are 450
    // degrees, hence 90.
    const float angle = std::fmod(revolutions * 360 * factor, 360.0f);
    degrees = {rotateX ? angle : degrees.x, rotateY ? angle : degrees.y, rotateZ ? angle : degrees.z};
    const Quaternion rotation = RotationFromEuler(degrees);
    tweenInWorldSpace ? target->SetRotation(rotation) : target->SetLocalRotation(rotation);
    // Keeps what the target reports, not what was set, so that a rounding difference isn't taken
    // for somebody else's turn.
    lastRotation = present();
}

void KVNShakeTween::PerformTween(float factor, bool isFinished)
{
    if (!target)
        return;
    // At factor 1 the formula below would leave the target at one end of the shake, not in the
    // middle.
    if (isFinished)
        return target->SetLocalPosition(startingPoint);

    // From one end to the other and back, as often as it shakes.
    const float round = static_cast<float>(shakeCount) * factor;
    // Rises from 0 to 1 and falls back within each round: 3 shakes at factor 0.5 make round 1.5
    // and place 1, the far end.
    const float place = 1 - std::abs(2 * (round - std::floor(round)) - 1);
    target->SetLocalPosition(startingPoint + distanceFromCenter * (2 * place - 1));
}

const std::vector<KVNBounceTweener::Key> KVNBounceTweener::DEFAULT_KEYS_AND_VALUES{{0, {1.2f, 0.9f, 1}},
    {0.35f, {0.9f, 1.2f, 1}}, {0.7f, {1.1f, 0.933f, 1}}, {0.9f, {0.933f, 1.1f, 1}}, {1, {1, 1, 1}}};

void KVNBounceTweener::PerformTween(float factor, bool)
{
    if (!target || bounceValues.empty())
        return;
    // Before the first key and after the last one it stands still.
    const auto next = std::ranges::find_if(bounceValues, [&](const Key& key) { return key.time >= factor; });
    const Key& after = next == bounceValues.end() ? bounceValues.back() : *next;
    const Key& before = next == bounceValues.begin() ? after : *std::prev(next);
    // With the default keys, 0.525 lies midway between 0.35 and 0.7, so the x scale is 1.0. When
    // both keys are the same, 1 avoids a division by zero.
    const float way = after.time > before.time ? SineInOut((factor - before.time) / (after.time - before.time)) : 1;
    target->SetLocalScale(glm::mix(before.scale, after.scale, way) * startingScale);
}
