/*
 * Writes each tween step to a cat: alpha between two ends, or a flash whose red climbs from 0 to
 * 1.
 */
#include "board/skins/NimbrelSkinTweeners.h"

void NimbrelSkinAlphaTweener::PerformTween(float /*factor*/, bool /*isFinished*/)
{
    if (skinController)
        skinController->SetAlpha(std::lerp(from, to, std::clamp(tweenFactor(), 0.0f, 1.0f)));
}

void NimbrelSkinFlashTweener::PerformTween(float factor, bool /*isFinished*/)
{
    _value = 1 - std::clamp(factor, 0.0f, 1.0f);
    if (target)
        target->SetRGB(1 - _value, 0, 0);
}
