/*
 * Shows a line of hint text by fading one canvas group in, holding it, and fading it out. Text and
 * position go to the banners of all layouts, while height and width concern the displayed one
 * alone. The running fades are kept in two fields, and showing, cancelling and destroying all go
 * through StopFading, so that no fade of an earlier hint works on a later one.
 */
#include "standard/hints/VYKHintsBannerController.h"

#include <utility>

#include "presentation/tweens/KVNColorTweeners.h"

REGISTER_COMPONENT(VYKHintsBannerElements);
REGISTER_COMPONENT(VYKHintsBannerController);

void VYKHintsBannerElements::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &VYKHintsBannerElements::_layoutType);
    fields.Need("hintBanner", &VYKHintsBannerElements::hintBanner);
    fields.Need("hintLabel", &VYKHintsBannerElements::hintLabel);
}

void VYKHintsBannerController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutUI::DeclareFields(fields);
    fields.Need("hintFadeTarget", &VYKHintsBannerController::hintFadeTarget);
}

// The wait is nothing but the delay of the second fade: with 0.5 to fade in, 2 to show and 1 to
// fade out, it begins at 2.5 and ends at 3.5. A fade-out of 0 still counts as one; with a negative
// one, onFadeOutComplete is dropped uncalled.
void VYKHintsBannerController::ShowBannerWithText(const Phrase& text, float fadeInDuration, float showTime,
    float fadeOutDuration, std::function<void()> onFadeOutComplete)
{
    StopFading();
    SetHintText(text);
    hintFadeTarget->SetAlpha(0);
    fadeInTweener = StartFade(0, 1, /*delay*/ 0, fadeInDuration);
    if (fadeOutDuration >= 0)
    {
        fadeOutTweener = StartFade(1, 0, fadeInDuration + showTime, fadeOutDuration);
        fadeOutTweener->blockFrameRateLimiter = false;  // most of the time it only waits
        fadeOutTweener->SetOnTweenCompleted(std::move(onFadeOutComplete));
    }
    // Only once the alpha is 0, or a banner that was switched off could flash up with its old
    // alpha.
    object().SetActive(true);
}

std::shared_ptr<KVNTweenerBase> VYKHintsBannerController::StartFade(float from, float to, float delay, float duration)
{
    auto fade = KVNCanvasGroupAlphaTweener::GetPooledTween(
        from, to, hintFadeTarget, {.duration = duration, .delay = delay, .easing = TweenEasing::IOSEaseInOut});
    fade->Start();
    return fade;
}

void VYKHintsBannerController::CancelHintUI()
{
    StopFading();
    object().SetActive(false);
}

void VYKHintsBannerController::StopFading()
{
    // Both fields are emptied before a tween is removed, so a second call finds null and does
    // nothing.
    for (const auto& fade : {std::exchange(fadeInTweener, nullptr), std::exchange(fadeOutTweener, nullptr)})
        if (fade)
            fade->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
}

void VYKHintsBannerController::SetHintText(const Phrase& text)
{
    ForEachLayout([&](VYKHintsBannerElements& banner) { banner.hintLabel->SetText(text); });
}

void VYKHintsBannerController::SetCanvasPosition(Vector2 position)
{
    ForEachLayout([&](VYKHintsBannerElements& banner) { banner.rect().SetAnchoredPosition(position); });
}

float VYKHintsBannerController::GetHeight() const
{
    return currentlyDisplayedElement()->hintBanner->rect().size().y;
}

void VYKHintsBannerController::SetWidth(float width)
{
    currentlyDisplayedElement()->hintBanner->rect().SetWidth(width);
}

void VYKHintsBannerController::DoDestroy()
{
    KVNMultiLayoutUI::DoDestroy();
    StopFading();
}
