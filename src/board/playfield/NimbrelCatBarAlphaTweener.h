/*
 * Moves one bar cell's alpha between two values, addressing the cell by index through the bar.
 */
#pragma once

#include "board/playfield/NimbrelCatBar.h"
#include "presentation/tweens/KVNTweenerBase.h"

/// Fades one place in the bar.
class NimbrelCatBarAlphaTweener : public KVNTweenerBase
{
public:
    NimbrelCatBarAlphaTweener(
        Ref<NimbrelCatBar> catBar, int cellIndex, float from, float to, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), catBar(catBar), cellIndex(cellIndex)
    {
    }

    float from, to;

    const Referable* targetObject() const override { return catBar.get(); }

private:
    void PerformTween(float factor, bool isFinished) override;

    // The cell itself isn't kept: after a refresh, the index means whichever cat then has that
    // place.
    Ref<NimbrelCatBar> catBar;
    int cellIndex;
};
