/*
 * Fills one layout of the page after a win: a cat's quip or the paw, the teaser with its bar, the
 * date and the confetti. ShowQuip and ShowPaw both go through one flag, which also picks the
 * presentation parameters, so one of them has to run before those are asked for. The date has to
 * be set before the quip, because the quip's layout makes room for a visible banner. The bar's
 * tween and the confetti's timer run on after the call that starts them, and disabling the page
 * ends the confetti early.
 */
#include "shell/results/NimbrelResultsScreenElements.h"

#include "board/cats/NimbrelCatManager.h"
#include "core/app/KVNAppManager.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "presentation/widgets/KVNHorizontalFill.h"
#include "presentation/widgets/VYKSpineSkeletonGraphicController.h"
#include "progression/skins/NimbrelSkinImage.h"

REGISTER_COMPONENT(NimbrelResultsScreenElements);

// References declared with Add may be empty and are tested before use. Those declared with Need
// are used directly, apart from the bar inside its tween.
void NimbrelResultsScreenElements::DeclareFields(FieldList& fields)
{
    using Self = NimbrelResultsScreenElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("quipPresentationParams", &Self::quipPresentationParams);
    fields.Need("contentRoom", &Self::contentRoom);
    fields.Need("menuButton", &Self::menuButton);
    fields.Need("nextPuzzleButton", &Self::nextPuzzleButton);
    fields.Need("rewardPaw", &Self::rewardPaw);
    fields.Add("rewardPawImage", &Self::rewardPawImage);
    fields.Add("pawSpineAnimation", &Self::pawSpineAnimation);
    fields.Need("quipParent", &Self::quipParent);
    fields.Need("quipLabel", &Self::quipLabel);
    fields.Need("quipSkinImage", &Self::quipSkinImage);
    fields.Need("quipBubble", &Self::quipBubble);
    fields.Need("quipBubbleTip", &Self::quipBubbleTip);
    fields.Need("quipSeat", &Self::quipSeat);
    fields.Need("quipSpeech", &Self::quipSpeech);
    fields.Add("quipSeatMargin", &Self::quipSeatMargin);
    fields.Add("heightForDate", &Self::heightForDate);
    fields.Need("teaser", &Self::teaser);
    fields.Need("skinTeaserImage", &Self::skinTeaserImage);
    fields.Need("titleTeaserImage", &Self::titleTeaserImage);
    fields.Add("dcDateBannerText", &NimbrelResultsScreenElements::dcDateBannerText);
    fields.Need("rewardLabel", &Self::rewardLabel);
    fields.Need("rewardBar", &Self::rewardBar);
    fields.Add("confettiParent", &Self::confettiParent);
    fields.Add("confettiDuration", &Self::confettiDuration);
    fields.Add("particleParents", &Self::particleParents);
}

void NimbrelResultsScreenElements::SetButtonCallbacks(std::function<void()> onMenu, std::function<void()> onNextPuzzle)
{
    menuButton->SetClickAction(std::move(onMenu));
    nextPuzzleButton->SetClickAction(std::move(onNextPuzzle));
}

void NimbrelResultsScreenElements::ShowQuip(CatDefinition::CatType type, Phrase quip)
{
    SetShowingQuip(true);
    quipLabel->SetText(std::move(quip));
    // Fitting comes before the picture, because PointBubbleAt, which the picture calls with the
    // head's position, reads the mirroring that is set here. If the cat has no skin, the text and
    // the fit still change but no new picture is asked for.
    FitQuipTo(type);
    if (const NimbrelCatSkinDefinition* skin = NimbrelCatManager::instance()->GetSkinForCatType(type))
        quipSkinImage->ShowCheering(type, *skin, WhileAlive(this, &NimbrelResultsScreenElements::PointBubbleAt));
}

void NimbrelResultsScreenElements::ShowLoadingIndicatorForQuipCat(bool show)
{
    quipSkinImage->SetLoadingIndicatorVisibility(show);
}

// Lowers the top of the cat's room for the date and the ear, then sizes the seat and places the
// speech by the cat's size. With a heightForDate of 40 under a visible date, a squareBlock cat's
// room ends 100 below its top anchor, any other cat's 40 below.
void NimbrelResultsScreenElements::FitQuipTo(CatDefinition::CatType type)
{
    SetCatPosterior(CatDefinition::GetCatPosteriorDirection(type));
    // Only the banner's own active flag counts here. A ShowDate that comes after the quip does not
    // fit it again.
    const bool isUnderDate = dcDateBannerText && dcDateBannerText->object().isActiveSelf();
    const float lowered = isUnderDate ? heightForDate : 0;
    // That cat is nearly all head, and an ear rises when he laughs.
    const float roomForEar = type == CatDefinition::CatType::squareBlock ? 60 : 0;
    UIRect& room = quipSkinImage->rect();
    room.SetOffsets({0, 0}, {0, -lowered - roomForEar});
    const Vector2 cat = quipSkinImage->SizeOf(type);
    // The margin counts on both sides: a cat 300 wide with a margin of 150 gets a seat of 600.
    quipSeat->SetWidth(cat.x + 2 * quipSeatMargin);
    // The room's height is read after its offsets have changed. For a cat 250 high in a room of
    // 400, lowered by 40, the speech goes to 250 - 400 - 40 = -190.
    quipSpeech->SetAnchoredPosition({0, cat.y - room.size().y - lowered});
}

void NimbrelResultsScreenElements::SetCatPosterior(CatDefinition::CatPosteriorDirection direction)
{
    // A posterior on the right means a head on the left, the side for which the bubble is drawn,
    // so the scale stays 1. Otherwise -1 flips it.
    const bool isHeadLeft = direction == CatDefinition::CatPosteriorDirection::Right;
    quipBubble->SetLocalScale({isHeadLeft ? 1 : -1, 1, 1});
}

void NimbrelResultsScreenElements::PointBubbleAt(float headX)
{
    // The tip moves with the bubble's mirroring, so the sign is turned once more to cancel it: a
    // head at 80 under a scale of -1 needs the tip at -80. The tip's height stays as it is.
    const float mirrored = quipBubble->localScale().x;
    quipBubbleTip->SetAnchoredPosition({headX * mirrored, quipBubbleTip->anchoredPosition().y});
}

void NimbrelResultsScreenElements::SetPawImage(const SpritePtr& sprite)
{
    if (rewardPawImage && sprite)
        rewardPawImage->SetSprite(sprite);
}

void NimbrelResultsScreenElements::SetRewardText(const Phrase& text)
{
    rewardLabel->SetText(text);
}

void NimbrelResultsScreenElements::ShowDate(const Phrase& text)
{
    if (!dcDateBannerText)
        return;
    dcDateBannerText->SetText(text);
    dcDateBannerText->object().SetActive(!text.empty());
}

void NimbrelResultsScreenElements::ShowPaw()
{
    SetShowingQuip(false);
    quipSkinImage->Clear();
}

// This starts the animation only; whether its object is active is left alone.
void NimbrelResultsScreenElements::PreparePawAnimation()
{
    if (pawSpineAnimation)
        pawSpineAnimation->PlayAnimationImmediately("CatPaw_Swipe");
}

void NimbrelResultsScreenElements::HidePawAnimation()
{
    if (pawSpineAnimation)
        pawSpineAnimation->object().SetActive(false);
}

// Keeps the flag and the two objects in step, so that the cat and the paw are never switched on
// together.
void NimbrelResultsScreenElements::SetShowingQuip(bool showing)
{
    isShowingQuip = showing;
    quipParent->SetActive(showing);
    rewardPaw->SetActive(!showing);
}

void NimbrelResultsScreenElements::ShowTeaser(Phrase text, bool isSkin, float progress)
{
    teaser->SetActive(true);
    SetRewardText(text);
    skinTeaserImage->SetActive(isSkin);
    titleTeaserImage->SetActive(!isSkin);

    // An earlier fill has to go first, or two tweens would write to the same bar.
    if (filling)
        filling->Remove();
    // The tween can outlast the bar, so it holds its own reference and tests it at each step.
    const auto fill = [bar = rewardBar](float amount)
    {
        if (bar)
            bar->SetFillAmount(amount);
    };
    // Empties the bar at once; during the tween's delay it could otherwise still show the last
    // win's amount.
    fill(0);
    // With a progress of 0.5 the bar rests at 0 until 0.7, has reached 0.375 at 1.0 because the
    // easing starts fast, and stands at 0.5 from 1.3 on.
    filling = KVNFloatValueTweener::GetPooledTween(
        0, progress, fill, {.duration = 0.6f, .delay = 0.7f, .easing = TweenEasing::QuadOut});
    filling->Start();
}

void NimbrelResultsScreenElements::HideTeaser()
{
    teaser->SetActive(false);
}

void NimbrelResultsScreenElements::ShowConfetti()
{
    if (!confettiParent)
        return;
    confettiParent->SetActive(true);
    // The blocker's condition holds while the confetti is active, so switching the confetti off,
    // by the timer or by DoDisable, is what ends it.
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [confetti = confettiParent] { return confetti && confetti->isActive(); });
    confettiTimer = std::make_shared<KVNCountdownTimer>(confettiDuration,
        [confetti = confettiParent]
        {
            if (confetti)
                confetti->SetActive(false);
        });
    confettiTimer->Start();
}

void NimbrelResultsScreenElements::LiftContent(float height)
{
    // The designer's edge is remembered at the first call, so heights replace each other and do
    // not add up. From an edge of 20, a lift of 100 gives 120, a later one of 50 gives 70, and 0
    // brings back 20.
    if (!contentBottom)
        contentBottom = contentRoom->offsetMin().y;
    contentRoom->SetOffsets({contentRoom->offsetMin().x, *contentBottom + height}, contentRoom->offsetMax());
}

void NimbrelResultsScreenElements::HideParticles()
{
    // Entries of the list may be empty and are passed over.
    for (const Ref<SceneObject>& particles : particleParents)
        if (particles)
            particles->SetActive(false);
}

const KVNPresentationParams* NimbrelResultsScreenElements::GetPresentationParams()
{
    return isShowingQuip ? quipPresentationParams.get() : KVNMultiLayoutElementBase::GetPresentationParams();
}

void NimbrelResultsScreenElements::DoDisable()
{
    // This also makes the frame rate blocker's condition false.
    if (confettiParent)
        confettiParent->SetActive(false);
    // It must not end the confetti of the next win.
    if (confettiTimer)
        confettiTimer->Stop();
}
