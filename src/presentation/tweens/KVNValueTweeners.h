#pragma once

#include <string>

#include "engine/controls/Slider.h"
#include "engine/interface/LayoutElement.h"
#include "engine/motion/AnimationPlayer.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Label.h"
#include "presentation/tweens/KVNTargetTweener.h"

// What changes numbers, and what leads anything else from 0 to 1.

/// Hands a number to its owner; it may swing past its ends with the easing.
class KVNFloatValueTweener : public KVNTweenerBase
{
public:
    static std::shared_ptr<KVNFloatValueTweener> GetPooledTween(
        float from, float to, std::function<void(float)> onValueChanged, TweenSettings settings = {})
    {
        return std::make_shared<KVNFloatValueTweener>(from, to, std::move(onValueChanged), std::move(settings));
    }
    KVNFloatValueTweener(float from, float to, std::function<void(float)> onValueChanged, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), onValueChanged(std::move(onValueChanged)),
          _value(from)
    {
    }

    float from, to;
    std::function<void(float)> onValueChanged;
    /// What it handed out last.
    float value() const { return _value; }

    void ForgetListeners() override
    {
        KVNTweenerBase::ForgetListeners();
        onValueChanged = nullptr;
    }

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        if (const auto tell = onValueChanged)  // a copy, since it may end the tweener
            tell(_value = glm::mix(from, to, factor));
    }

    float _value;
};

/// Counts from one whole number to another and tells of each that it reaches.
class KVNStepTweener : public KVNTweenerBase
{
public:
    static std::shared_ptr<KVNStepTweener> GetPooledTween(
        int from, int to, std::function<void(int)> onValueChanged, TweenSettings settings = {})
    {
        return std::make_shared<KVNStepTweener>(from, to, std::move(onValueChanged), std::move(settings));
    }
    KVNStepTweener(int from, int to, std::function<void(int)> onValueChanged, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), onValueChanged(std::move(onValueChanged))
    {
    }
    void Init(TweenSettings settings) override
    {
        KVNTweenerBase::Init(std::move(settings));
        toldValue.reset();
    }

    int from, to;
    std::function<void(int)> onValueChanged;
    /// What it told last.
    int value() const { return toldValue.value_or(from); }

    void ForgetListeners() override
    {
        KVNTweenerBase::ForgetListeners();
        onValueChanged = nullptr;
    }

private:
    void PerformTween(float factor, bool isFinished) override;

    std::optional<int> toldValue;
};

/// A number in a label that counts up or down.
class KVNNumericLabelTweener : public KVNTargetTweener<KVNNumericLabelTweener, Label, float>
{
public:
    using ValueFormatter = std::function<std::string(float value)>;

    static std::shared_ptr<KVNNumericLabelTweener> GetPooledTween(
        float from, float to, Ref<Label> target, ValueFormatter valueFormatter, TweenSettings settings = {})
    {
        return std::make_shared<KVNNumericLabelTweener>(
            from, to, target, std::move(valueFormatter), std::move(settings));
    }
    KVNNumericLabelTweener(
        float from, float to, Ref<Label> target, ValueFormatter valueFormatter, TweenSettings settings = {})
        : KVNTargetTweener(from, to, target, std::move(settings)), valueFormatter(std::move(valueFormatter))
    {
    }

private:
    void Write(Label& target, const float& value) override { target.SetText(valueFormatter(value)); }

    ValueFormatter valueFormatter;
};

class KVNSliderValueTweener : public KVNTargetTweener<KVNSliderValueTweener, Slider, float>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(Slider& target, const float& value) override { target.SetValue(value); }
};

/// The room that a layout group gives to an object.
class KVNLayoutElementTweener : public KVNTargetTweener<KVNLayoutElementTweener, LayoutElement, float>
{
public:
    /// Which size: `&LayoutElement::SetPreferredHeight`.
    using Property = void (LayoutElement::*)(float);

    static std::shared_ptr<KVNLayoutElementTweener> GetPooledTween(
        float from, float to, Ref<LayoutElement> target, Property propertyToTween, TweenSettings settings = {})
    {
        return std::make_shared<KVNLayoutElementTweener>(from, to, target, propertyToTween, std::move(settings));
    }
    KVNLayoutElementTweener(
        float from, float to, Ref<LayoutElement> target, Property propertyToTween, TweenSettings settings = {})
        : KVNTargetTweener(from, to, target, std::move(settings)), propertyToTween(propertyToTween)
    {
    }

private:
    void Write(LayoutElement& target, const float& value) override { (target.*propertyToTween)(value); }

    Property propertyToTween;
};

/// Fades a sound. It can do so while the game draws slowly.
class KVNAudioSourceVolumeTweener : public KVNTargetTweener<KVNAudioSourceVolumeTweener, AudioSource, float>
{
public:
    KVNAudioSourceVolumeTweener(float from, float to, Ref<AudioSource> target, TweenSettings settings = {})
        : KVNTargetTweener(from, to, target, std::move(settings))
    {
        blockFrameRateLimiter = false;
    }
    void Init(TweenSettings settings) override
    {
        KVNTargetTweener::Init(std::move(settings));
        blockFrameRateLimiter = false;
    }

private:
    void Write(AudioSource& target, const float& volume) override { target.SetVolume(volume); }
};

/// Leads whatever its function does. Without one it is a delayed call: nothing happens until it completes.
class KVNGenericTweener : public KVNTweenerBase
{
public:
    using PerformTweenFunction = std::function<void(float factor, bool isFinished)>;

    explicit KVNGenericTweener(PerformTweenFunction tweenUpdateFunction, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), tweenUpdateFunction(std::move(tweenUpdateFunction))
    {
    }
    explicit KVNGenericTweener(std::function<void(float factor)> callback, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings))
    {
        if (callback)
            tweenUpdateFunction = [callback = std::move(callback)](float factor, bool) { callback(factor); };
    }
    explicit KVNGenericTweener(float delay = 0, std::function<void()> onComplete = {})
        : KVNTweenerBase({.duration = 0, .delay = delay, .onComplete = std::move(onComplete)})
    {
    }

    void ForgetListeners() override
    {
        KVNTweenerBase::ForgetListeners();
        tweenUpdateFunction = nullptr;
    }

private:
    void PerformTween(float factor, bool isFinished) override
    {
        if (const auto perform = tweenUpdateFunction)  // a copy, since it may end the tweener
            perform(factor, isFinished);
    }

    PerformTweenFunction tweenUpdateFunction;
};

/// Leads an object tree through an animation clip, in the clip's own time unless it is told another duration.
class KVNVessaAnimationTweener : public KVNTweenerBase
{
public:
    /// Without a clip it takes the player's default one. If there is none either, it completes at once, so that nobody
    /// waits for ever.
    static std::shared_ptr<KVNVessaAnimationTweener> GetPooledTween(
        Ref<AnimationPlayer> target, AnimationClipPtr clip = {}, TweenSettings settings = {});
    explicit KVNVessaAnimationTweener(
        Ref<AnimationPlayer> target, AnimationClipPtr clip = {}, TweenSettings settings = {});
    void Init(TweenSettings settings) override;

    const Referable* targetObject() const override { return target.get(); }

    /// Goes over little by little from the pose in which it finds the tree, so that nothing jumps.
    bool startsFromCurrentPose = false;

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        if (!target || !animationClip)
            return;
        const float seconds = factor * animationClip->length;
        target->Sample(animationClip, seconds, startsFromCurrentPose ? factor : 1);
        target->CallBetween(*animationClip, std::exchange(lastSeconds, seconds), seconds);
    }

    Ref<AnimationPlayer> target;
    AnimationClipPtr animationClip;
    float lastSeconds = -1;
};
