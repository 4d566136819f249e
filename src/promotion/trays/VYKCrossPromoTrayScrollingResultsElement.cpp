/*
 * Prepares the results tray for opening and plays at most one opening animation, a scroll or a
 * bounce. Init tags the buttons, OnTrayWillOpen sets the starting state, and OnTrayOpen chooses
 * the animation, builds it and starts it. The running sequence is held in
 * openTweenSequenceController; closing, destroying and reopening all cancel it through
 * CancelOpenTweenSequence, so that two never overlap. Impressions are independent of the
 * animation: a button needs to be in the window and to get a yes from the callback.
 */
#include "promotion/trays/VYKCrossPromoTrayScrollingResultsElement.h"

#include <ranges>

#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenSequencer.h"
#include "presentation/widgets/KVNNonDrawableGraphic.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoButton.h"
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"

REGISTER_COMPONENT(VYKCrossPromoTrayScrollingResultsElement);

namespace
{
constexpr std::string_view RESULTS_SCREEN_TAG_PREFIX = "results-";
constexpr int PULSE_ANIMATION_BUTTON_COUNT = 5;
constexpr float SCROLL_DURATION = 1, SCROLLED_SHARE = 0.25f;
}  // namespace

VYKCrossPromoTrayScrollingResultsElement::VYKCrossPromoTrayScrollingResultsElement() = default;
VYKCrossPromoTrayScrollingResultsElement::~VYKCrossPromoTrayScrollingResultsElement() = default;

void VYKCrossPromoTrayScrollingResultsElement::DeclareFields(FieldList& fields)
{
    VYKCrossPromoTrayScrollingBase::DeclareFields(fields);
    using Self = VYKCrossPromoTrayScrollingResultsElement;
    fields.Need("trayBackground", &Self::trayBackground);
    fields.Add("trayBackgroundImg", &Self::trayBackgroundImg);
    fields.Need("inputBlocker", &Self::inputBlocker);
    fields.AddOperation("OnTrayClickedDuringAnimation", &Self::OnTrayClickedDuringAnimation);
}

void VYKCrossPromoTrayScrollingResultsElement::Init(Action trayReadyCallback, Action trayClosedCallback)
{
    // The flag and the tags are set before the base's Init, which thus finds them in their final
    // form. A tag that has the prefix already is left alone, so a second Init doesn't double it.
    trayIsForResultsScreen = true;
    for (const Ref<VYKCrossPromoButton>& button : crossPromoButtons)
        if (!button->crossPromoTag.starts_with(RESULTS_SCREEN_TAG_PREFIX))
            button->crossPromoTag.insert(0, RESULTS_SCREEN_TAG_PREFIX);
    VYKCrossPromoTrayScrollingBase::Init(std::move(trayReadyCallback), std::move(trayClosedCallback));
}

void VYKCrossPromoTrayScrollingResultsElement::SetAttemptPromoImpressionCallback(std::function<bool(int)> callback)
{
    attemptPromoImpressionAction = std::move(callback);
}

void VYKCrossPromoTrayScrollingResultsElement::SetTrayBackgroundColor(Color color)
{
    // The image is an optional field; a tray without one ignores the color.
    if (trayBackgroundImg)
        trayBackgroundImg->SetColor(color);
}

void VYKCrossPromoTrayScrollingResultsElement::OnTrayWillOpen()
{
    inputBlocker->SetEnabled(false);
    CollectActiveButtons();
    // The content goes to its beginning only as long as the pips haven't been set up; after that
    // an opening keeps the position it finds.
    if (!hasSetUpPips)
        scrollingContent().SetAnchoredPosition(Vector2(0));
    if (pipsEnabled)
        InitializePips();
}

void VYKCrossPromoTrayScrollingResultsElement::TriggerImpressionOnVisibleButtons()
{
    if (!attemptPromoImpressionAction || !object().isActive())
        return;
    // The content moves left as the player scrolls: at x = -300 the window begins 300 units into
    // it, hence the minus sign. The window is tested first, so the callback isn't asked about
    // buttons out of sight.
    for (std::size_t index = 0; index < activeCrossPromoButtons.size(); ++index)
        if (IsButtonInWindow(index, -scrollingContent().anchoredPosition().x) &&
            attemptPromoImpressionAction(static_cast<int>(index)))
            activeCrossPromoButtons[index]->ImpressionAction();
}

// The opening animation

ResultsTrayOpenAnimType VYKCrossPromoTrayScrollingResultsElement::GetOpenAnimType() const
{
    using enum ResultsTrayOpenAnimType;
    // A selector has the last word, even when it answers None. After it a scroll goes before a
    // bounce, and without a manager there is no animation.
    if (resultsTrayOpenAnimSelector)
        return resultsTrayOpenAnimSelector(*this);
    if (_shouldAutoScroll)
        return Scroll;
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    return manager && manager->pulseAnimationOnResultsScreenPromo ? Bounce : None;
}

void VYKCrossPromoTrayScrollingResultsElement::OnTrayOpen()
{
    VYKCrossPromoTrayScrollingBase::OnTrayOpen();
    CancelOpenTweenSequence();
    const ResultsTrayOpenAnimType type = GetOpenAnimType();
    if (type == ResultsTrayOpenAnimType::None)
        return;

    // The sequencer has to exist before the setup methods run, as they add their tweens to it. The
    // handler is subscribed before the start, so that even an immediate end is noticed.
    openTweenSequenceController = std::make_unique<KVNTweenSequencer>();
    type == ResultsTrayOpenAnimType::Bounce ? SetupBounceSequence() : SetupScrollOpenSequence();
    openTweenSequenceController->onSequenceCompleted.Subscribe(
        this, &VYKCrossPromoTrayScrollingResultsElement::OnOpenSequenceEnded);
    openTweenSequenceController->StartSequence();
}

void VYKCrossPromoTrayScrollingResultsElement::SetupScrollOpenSequence()
{
    // Starts a quarter of the content's width in: for a width of 2000 it runs from x = -500 to 0,
    // back to the first game.
    const Vector2 from(-SCROLLED_SHARE * scrollingContent().sizeDelta().x, 0);
    openTweenSequenceController->AddTweener(KVNAnchoredPositionTweener::GetPooledTween(
        from, Vector2(0), scrollingContent(), {.duration = SCROLL_DURATION, .easing = TweenEasing::QuadOut}));
    // Cut short by a hasty player, it would leave the first game out of sight for the next time.
    openTweenSequenceController->onSequenceCleanup.AddListener(
        [content = Ref<UIRect>(scrollingContent())](bool /*isCancelled*/, bool /*isUndo*/)
        {
            // The listener holds a reference of its own to the content, which may be gone by the
            // time of the cleanup.
            if (content)
                content->SetAnchoredPosition(Vector2(0));
        });
}

void VYKCrossPromoTrayScrollingResultsElement::SetupBounceSequence()
{
    // The timings and heights of the bounce belong to the surrounding result screen tray. Without
    // it no tween is added and the blocker stays off.
    const auto* host = GetComponentInParents<VYKCrossPromoResultScreenTray>();
    if (!host)
        return;
    inputBlocker->SetEnabled(true);
    // Each button starts a little after the one before: with a start delay of 0.5 and 0.1 in
    // between, the five begin at 0.5, 0.6, 0.7, 0.8 and 0.9. Buttons after the fifth stay still.
    float delay = host->startAnimDelay;
    for (const auto& button : activeCrossPromoButtons | std::views::take(PULSE_ANIMATION_BUTTON_COUNT))
    {
        button->AnimateButtonPulse(*openTweenSequenceController,
            {host->buttonAnimHeight1, host->buttonAnimHeight2, host->buttonDropHeight, host->buttonAnimUp1Duration,
                host->buttonAnimUp2Duration, host->buttonAnimDropDuration, host->buttonAnimEasing},
            delay);
        delay += host->buttonAnimInBetweenDelay;
    }
}

void VYKCrossPromoTrayScrollingResultsElement::OnOpenSequenceEnded(bool /*isCancelled*/, bool /*isUndo*/)
{
    if (inputBlocker)
        inputBlocker->SetEnabled(false);
    openTweenSequenceController.reset();
}

void VYKCrossPromoTrayScrollingResultsElement::CancelOpenTweenSequence()
{
    // The pointer is moved out first, so the member is already null while the sequence is being
    // cancelled. Should that call OnOpenSequenceEnded, its reset finds nothing to delete, and the
    // sequencer lives until the end of this block.
    if (const auto sequence = std::move(openTweenSequenceController))
        sequence->CancelSequence();
}

void VYKCrossPromoTrayScrollingResultsElement::OnTrayClickedDuringAnimation()
{
    VYKCrossPromoManager::instance()->trayClickedDuringAnimation.Trigger();
}
