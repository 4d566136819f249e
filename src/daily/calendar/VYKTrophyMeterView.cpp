/*
 * Turns the crowns of a month into the length of a bar, a counter and the state of three trophies.
 * The numbers are read from the manager on each update, so nothing here needs to be kept in step.
 * For a newly won crown, `SetStateImmediate` with -1 sets the former state and `AnimateState` with
 * 0 grows the bar from there. The archives serve only to tell whether a trophy was reached just
 * now.
 */
#include "daily/calendar/VYKTrophyMeterView.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/calendar/VYKTrophyMeterTrophy.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "presentation/widgets/KVNBadge.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKTrophyMeterView);

void VYKTrophyMeterView::DeclareFields(FieldList& fields)
{
    fields.Need("crownCountLabel", &VYKTrophyMeterView::crownCountLabel);
    fields.Need("progressBar", &VYKTrophyMeterView::progressBar);
    fields.Need("crownIcon", &VYKTrophyMeterView::_crownIcon);
    fields.Need("bronzeTrophyMeterTrophy", &VYKTrophyMeterView::bronzeTrophyMeterTrophy);
    fields.Need("silverTrophyMeterTrophy", &VYKTrophyMeterView::silverTrophyMeterTrophy);
    fields.Need("goldTrophyMeterTrophy", &VYKTrophyMeterView::goldTrophyMeterTrophy);
    fields.Add("clickableArea", &VYKTrophyMeterView::clickableArea);
    fields.Add("trophyRoomButton", &VYKTrophyMeterView::trophyRoomButton);
}

void VYKTrophyMeterView::SetStateImmediate(KVNDateTime month, int progressModifier)
{
    const float share = ShareOfMonth(month, progressModifier);
    // An empty bar hides its fill, as when the first crown is shown with a modifier of -1: 1 - 1 =
    // 0. `AnimateState` brings it back when the growth begins.
    progressBar->fill->object().SetActive(share > 0);
    progressBar->SetValue(share);
    UpdateCounterLabel(month, progressModifier);
    UpdateTrophyIcons(month, /*isAnimated*/ false);
    UpdateButtonBadge();
}

std::shared_ptr<KVNTweenerBase> VYKTrophyMeterView::AnimateState(
    KVNDateTime month, int progressModifier, std::function<void()> onAnimationComplete)
{
    // The counter jumps to its new number at once; only the bar takes time.
    UpdateCounterLabel(month, progressModifier);
    // The growth starts from what the bar shows now, so the former state must be set before. With
    // 30 crowns to win, the tenth moves it from 0.3 to 0.33.
    const auto growth =
        KVNSliderValueTweener::GetPooledTween(progressBar->value(), ShareOfMonth(month, progressModifier), progressBar,
            {.duration = SLIDER_ANIMATION_DURATION, .delay = SLIDER_ANIMATION_DELAY, .easing = TweenEasing::QuadIn});
    // `WhileAlive` guards the listeners that use `this`, as the tweener may outlast the meter.
    growth->onTweenBegan.AddListener(WhileAlive(this, [this] { progressBar->fill->object().SetActive(true); }));
    // The trophies wait for the end of the growth, so the cheer comes when the bar has arrived.
    growth->onTweenCompleted.AddListener(
        WhileAlive(this, [this, month] { UpdateTrophyIcons(month, /*isAnimated*/ true); }));
    // This one is not tied to the meter's life, so the caller has to guard what it captures.
    if (onAnimationComplete)
        growth->onTweenCompleted.AddListener(std::move(onAnimationComplete));
    growth->Start();
    return growth;
}

float VYKTrophyMeterView::ShareOfMonth(KVNDateTime month, int progressModifier) const
{
    // The division must be done in floats: 12 of 30 crowns give 0.4, where integers would give 0.
    return static_cast<float>(DailyChallenges().GetNumCrownsEarnedInMonth(month) + progressModifier) /
           static_cast<float>(DailyChallenges().GetMaxNumCrownsInMonth(month));
}

void VYKTrophyMeterView::UpdateCounterLabel(KVNDateTime month, int progressModifier)
{
    UpdateCrownCountLabel(DailyChallenges().GetNumCrownsEarnedInMonth(month) + progressModifier,
        DailyChallenges().GetMaxNumCrownsInMonth(month));
}

void VYKTrophyMeterView::UpdateCrownCountLabel(int currentCrowns, int maxCrowns)
{
    crownCountLabel->SetText(Localized(LocKey::VYK_CROWN_COUNTER, currentCrowns, maxCrowns));
}

void VYKTrophyMeterView::UpdateTrophyIcons(KVNDateTime month, bool isAnimated)
{
    ForEachTrophyIcon([&](VYKTrophyMeterTrophy& trophy) { UpdateTrophyIconForMonth(trophy, month, isAnimated); });
}

void VYKTrophyMeterView::UpdateTrophyIconForMonth(VYKTrophyMeterTrophy& trophy, KVNDateTime month, bool isAnimated)
{
    // Only the trophy that the month holds is decorated: with silver held, the bronze one is plain
    // again.
    const bool isHeld = DailyChallenges().GetTrophyTypeEarnedInMonth(month) == trophy.trophyType();
    const int requirement = DailyChallenges().GetNumCrownsNeededForTrophyType(trophy.trophyType(), month);
    trophy.SetState(month.month(), /*isDecorated*/ isHeld);
    trophy.SetCrownRequirement(requirement);
    // The same scale as the bar's, so the fill's share equals the trophy's when its price is met:
    // 15 of 30 crowns is 0.5 for both.
    trophy.StandAt(
        static_cast<float>(requirement) / static_cast<float>(DailyChallenges().GetMaxNumCrownsInMonth(month)));

    // Late and timely wins both count, and the number must match exactly: a trophy for 10 crowns
    // cheers at 10 but not at 11. Without archives none cheers.
    const bool isJustReached = isHeld && dailyChallengeArchives &&
                               requirement == dailyChallengeArchives->GetNumberOfChallengesWithStatusInMonth(
                                                  month, VYKDailyChallengeDayStatus::CompletedLate, /*orHigher*/ true);
    if (!isAnimated || !isJustReached)
        return;
    trophy.PlayEarnedAnimation();
    DailyChallenges().audioHooks.trophyEarnedOnMeter.Play();
}

void VYKTrophyMeterView::ForEachTrophyIcon(const std::function<void(VYKTrophyMeterTrophy&)>& action)
{
    for (const auto& trophy : {bronzeTrophyMeterTrophy, silverTrophyMeterTrophy, goldTrophyMeterTrophy})
        action(*trophy);
}

Image& VYKTrophyMeterView::crownIcon() const
{
    return *_crownIcon;
}

Vector3 VYKTrophyMeterView::GetParticleEffectTargetPosition() const
{
    // The corners run clockwise from the lower left, so the middle of the two right ones is the
    // front. It moves with the bar's value; the height is that of the fill's object.
    const auto [lowerLeft, upperLeft, upperRight, lowerRight] = progressBar->fill->worldCorners();
    const Vector3 front = (upperRight + lowerRight) / 2.0f;
    return {front.x, progressBar->fill->object().position().y, front.z};
}

void VYKTrophyMeterView::SetInteractionCallback(const std::function<void()>& callback)
{
    if (trophyRoomButton)
        trophyRoomButton->onClick.AddListener(callback);
    if (!clickableArea)
        return;
    clickableArea->onClick.ClearAll();
    // Unlike a button, the area would also answer while its screen leaves.
    clickableArea->onClick.AddListener(
        [this, callback]
        {
            // Asked at each tap, not once when the callback is set. The lambda holds its own copy
            // of the callback, because the parameter is only a reference.
            if (CanvasGroup::IsInteractable(object()))
                callback();
        });
}

void VYKTrophyMeterView::UpdateButtonBadge()
{
    if (!trophyRoomButton)
        return;
    const bool isWanted =
        !DailyChallenges().hasViewedFirstTrophy &&
        DailyChallenges().GetNumTrophiesOfTypeEarned(VYKDailyChallengeTrophyType::Bronze, /*orHigher*/ true) > 0;
    // Repeated updates neither stack badges nor remove one twice, since `buttonBadge` remembers
    // whether one is there. If attaching yields nothing it stays null, and the next update tries
    // again.
    if (isWanted && !buttonBadge)
    {
        const TemplatePath& badge = VYKStandardUIManager::vykInstance()->lazyLoadingDefinitions().badgePath;
        buttonBadge = KVNBadge::Attach(*badge.Load(), trophyRoomButton->object());
        if (buttonBadge)
            buttonBadge->SetContent(Get(LocKey::VYK_TROPHY_BADGE_TEXT));
    }
    else if (!isWanted && std::exchange(buttonBadge, nullptr))
        KVNBadge::Remove(trophyRoomButton->object());
}

void VYKTrophyMeterView::UnloadResources()
{
    // The meter can be used again afterwards: the next update of the trophies loads their pictures
    // anew.
    ForEachTrophyIcon(&VYKTrophyMeterTrophy::UnloadResources);
}
