#pragma once

#include "engine/basics/Values.h"
#include "presentation/tweens/KVNTweenerBase.h"

/// Leads one value of its target from one end to the other. Each kind says what it writes:
///
///     class KVNScaleTweener : public KVNTargetTweener<KVNScaleTweener, SceneObject, Vector3>
///     {
///         using KVNTargetTweener::KVNTargetTweener;
///         void Write(SceneObject& target, const Vector3& scale) override { target.SetLocalScale(scale); }
///     };
///
/// When the target is gone, nothing is written any more; the tweener still runs to its end and tells so.
template <class Kind, class Target, class Value>
class KVNTargetTweener : public KVNTweenerBase
{
public:
    static std::shared_ptr<Kind> GetPooledTween(Value from, Value to, Ref<Target> target, TweenSettings settings = {})
    {
        return std::make_shared<Kind>(from, to, target, std::move(settings));
    }
    KVNTargetTweener(Value from, Value to, Ref<Target> target, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), target(target), _value(from)
    {
    }

    Value from, to;
    Ref<Target> target;
    /// Also hears each value, just before it is written.
    std::function<void(const Value& value)> onTween;
    /// What it wrote last.
    const Value& value() const { return _value; }

    const Referable* targetObject() const override { return target.get(); }
    void ForgetListeners() override
    {
        KVNTweenerBase::ForgetListeners();
        onTween = nullptr;
    }

protected:
    virtual Value ValueAt(float factor) const { return Between(from, to, factor); }
    virtual void Write(Target& target, const Value& value) = 0;

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        Target* present = target.get();
        if (!present)
            return;
        _value = ValueAt(factor);
        if (const auto tell = onTween)  // a copy, since it may end the tweener
            tell(_value);
        Write(*present, _value);
    }

    // Places, turns and sizes may swing past their ends with the easing; colours and amounts stop there.
    static Vector2 Between(Vector2 from, Vector2 to, float factor) { return glm::mix(from, to, factor); }
    static Vector3 Between(Vector3 from, Vector3 to, float factor) { return glm::mix(from, to, factor); }
    static float Between(float from, float to, float factor)
    {
        return glm::mix(from, to, glm::clamp(factor, 0.0f, 1.0f));
    }
    static Color Between(Color from, Color to, float factor) { return Mix(from, to, glm::clamp(factor, 0.0f, 1.0f)); }

    Value _value;
};
