/*
 * Blends one bar cell's alpha, skipping a cell that a smaller board has removed.
 */
#include "board/playfield/NimbrelCatBarAlphaTweener.h"

void NimbrelCatBarAlphaTweener::PerformTween(float factor, bool /*isFinished*/)
{
    if (catBar && cellIndex < static_cast<int>(catBar->activeCatCells().size()))
        catBar->SetMeshAlpha(cellIndex, std::lerp(from, to, std::clamp(factor, 0.0f, 1.0f)));
}
