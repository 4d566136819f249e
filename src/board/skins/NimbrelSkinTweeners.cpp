#include "board/skins/NimbrelSkinTweeners.h"

void NimbrelSkinFlashTweener::PerformTween(float factor, bool /*isFinished*/)
{
    _value = 1 - std::clamp(factor, 0.0f, 1.0f);
    if (target)
        target->SetRGB(1 - _value, 0, 0);
}
