/*
 * Reads a value off keyframes, either along cubic Hermite pieces or in steps. Both ways count on
 * keys sorted by time and give 0 without any.
 */
#include "engine/motion/AnimationCurve.h"

#include <algorithm>

#include "engine/data/Fields.h"

void AnimationCurve::Key::DeclareFields(FieldList& fields)
{
    fields.Add("time", &Key::time);
    fields.Add("value", &Key::value);
    fields.Add("inTangent", &Key::inTangent);
    fields.Add("outTangent", &Key::outTangent);
}

void AnimationCurve::DeclareFields(FieldList& fields)
{
    fields.Add("keys", &AnimationCurve::keys);
}

float AnimationCurve::Evaluate(float time) const
{
    if (keys.empty())
        return 0;
    if (time <= keys.front().time)
        return keys.front().value;
    if (time >= keys.back().time)
        return keys.back().value;

    // The ends are dealt with above, so a later key and one before it exist, and seconds is above
    // 0 even where keys share a time. From 0 at second 0 to 10 at second 2 without tangents, 0.5
    // gives t = 0.25 and 1.5625.
    const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
    const Key &from = next[-1], &to = *next;
    const float seconds = to.time - from.time;
    const float t = (time - from.time) / seconds;
    const float u = 1 - t;
    // In this form a value that is held doesn't tremble in its last digit, so nothing is drawn again for it.
    return from.value + t * t * (1 + 2 * u) * (to.value - from.value) +
           t * u * seconds * (u * from.outTangent - t * to.inTangent);
}

float AnimationCurve::EvaluateStep(float time) const
{
    // Before the first key its value already holds; of keys at one time the last wins.
    float value = keys.empty() ? 0 : keys.front().value;
    for (const Key& key : keys)
        if (key.time <= time)
            value = key.value;
    return value;
}
