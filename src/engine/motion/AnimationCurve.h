#pragma once

#include <vector>

class FieldList;

/// A value that changes over time, drawn smoothly through its keyframes. Before the first and after the last it stands
/// still.
class AnimationCurve
{
public:
    /// The tangents say how fast the value changes on either side, in units a second. Without them the value comes to
    /// rest at the key: eased in and out.
    struct Key
    {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0;

        static void DeclareFields(FieldList& fields);
    };

    static void DeclareFields(FieldList& fields);

    AnimationCurve() = default;
    /// In the order of their times.
    explicit AnimationCurve(std::vector<Key> keys) : keys(std::move(keys)) {}

    std::vector<Key> keys;

    bool IsEmpty() const { return keys.empty(); }
    /// 0 when there are no keys.
    float Evaluate(float time) const;
    /// The value of the last key that was reached, without a way between them: for what is switched.
    float EvaluateStep(float time) const;
};
