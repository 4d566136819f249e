#pragma once

#include "board/skins/NimbrelSkinController.h"
#include "presentation/tweens/KVNTweenerBase.h"

/// Fades a cat, evenly whatever the easing.
class NimbrelSkinAlphaTweener : public KVNTweenerBase
{
public:
    NimbrelSkinAlphaTweener(
        Ref<NimbrelSkinController> skinController, float from, float to, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), skinController(skinController), from(from), to(to)
    {
    }

    const Referable* targetObject() const override { return skinController.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    Ref<NimbrelSkinController> skinController;
    float from, to;
};

/// Turns a skin white at once and lets the white fade.
class NimbrelSkinFlashTweener : public KVNTweenerBase
{
public:
    explicit NimbrelSkinFlashTweener(Ref<NimbrelSkinInterface> target, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), target(target)
    {
    }

    using KVNTweenerBase::Init;
    /// To flash once more, perhaps another skin.
    void Init(Ref<NimbrelSkinInterface> newTarget, TweenSettings settings)
    {
        KVNTweenerBase::Init(std::move(settings));
        target = newTarget;
        _value = 1;
    }

    /// 1 when the flash begins, 0 when it is over.
    float value() const { return _value; }
    const Referable* targetObject() const override { return target.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    Ref<NimbrelSkinInterface> target;
    float _value = 1;
};
