/*
 * Keeps at most one alpha fade going: an earlier one is removed where it stands, without a jump to
 * its end value, before the next one starts.
 */
#include "presentation/screens/ViewFade.h"

#include "presentation/tweens/KVNColorTweeners.h"

namespace
{
constexpr float SECONDS = 0.25f;
}

void ViewFade::FadeIn(CanvasGroup& group)
{
    group.SetAlpha(0);
    Start(KVNCanvasGroupAlphaTweener::GetPooledTween(0, 1, group, {.duration = SECONDS}));
}

void ViewFade::FadeOut(CanvasGroup& group)
{
    // Begins at the alpha the group has now, so a fade-in cut short at 0.4 sinks from 0.4 instead
    // of flashing up to 1.
    Start(KVNCanvasGroupAlphaTweener::GetPooledTween(
        group.alpha(), 0, group, {.duration = SECONDS, .easing = TweenEasing::QuadOut}));
}

void ViewFade::Start(std::shared_ptr<KVNTweenerBase> fade)
{
    if (tweener)
        tweener->Remove(/*tweenValueToEnd*/ false);
    tweener = std::move(fade);
    tweener->Start();
}
