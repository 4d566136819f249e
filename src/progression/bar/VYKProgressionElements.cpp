/*
 * Draws one variant of the XP bar and plays the filling after a grant. At rest the numbers come
 * from dataSource. During a filling AnimationUpdate asks the particles which share has arrived;
 * AnimateAward turns it into level and XP, and AnimateEffects poses coin, flash and stripes. The
 * state of a run lives in fill, which EndAnimations clears while it puts the effects in their end
 * pose.
 */
#include "progression/bar/VYKProgressionElements.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/motion/AnimationPlayer.h"
#include "engine/text/Label.h"
#include "presentation/widgets/KVNHorizontalFill.h"
#include "progression/bar/VYKIProgressionElementsDataSource.h"
#include "progression/bar/VYKProgressionParticles.h"
#include "progression/bar/VYKTitleScrollList.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKProgressionElements);

namespace
{
// Without a clip the length is 0, so a level-up flash counts as over at once and doesn't hold up
// the end of the filling.
float LengthOf(const AnimationPlayer& player)
{
    return player.defaultClip ? player.defaultClip->length : 0;
}

void Pose(AnimationPlayer& player, float seconds)
{
    if (player.defaultClip)
        player.Sample(player.defaultClip, seconds);
}
}  // namespace

void VYKProgressionElements::DeclareFields(FieldList& fields)
{
    using Self = VYKProgressionElements;
    fields.Add("layoutType", &Self::_layoutType);
    fields.Need("showHideCanvasGroup", &Self::showHideCanvasGroup);
    fields.Need("presentationTarget", &Self::presentationTarget);
    fields.Add("showHideYOffset", &Self::showHideYOffset);
    fields.Need("barContainer", &Self::barContainer);
    fields.Need("barButton", &Self::barButton);
    fields.Need("textCurrentTitle", &Self::textCurrentTitle);
    fields.Need("barLvlLabel", &Self::barLvlLabel);
    fields.Need("barXPLabel", &Self::barXPLabel);
    fields.Need("titleBadge", &Self::titleBadge);
    fields.Need("sliderXP", &Self::sliderXP);
    fields.Need("experienceParticles", &Self::experienceParticles);
    fields.Need("levelUpAnim", &Self::levelUpAnim);
    fields.Need("xpCoinAnimation", &Self::xpCoinAnimation);
    fields.Need("stripes", &Self::stripes);
    fields.Add("progressBarFadeDurationSeconds", &Self::progressBarFadeDurationSeconds);
    fields.Add("progressBarFadeAnimation", &Self::progressBarFadeAnimation);
    fields.Need("titlesCanvasGroup", &Self::titlesCanvasGroup);
    fields.Need("titleList", &Self::titleList);
    fields.Need("titlesDarkeningBG", &Self::titlesDarkeningBG);
}

void VYKProgressionElements::SetShown(float amount)
{
    showHideCanvasGroup->SetAlpha(std::clamp(amount, 0.0f, 1.0f));
    // The offset shrinks as the amount grows: with an offset of 100, an amount of 0.25 puts the
    // bar at 75, and 1 puts it at 0. Unlike the alpha, the position isn't clamped, so an easing
    // that overshoots moves it past its place.
    presentationTarget->SetAnchoredPosition({0, showHideYOffset * (1 - amount)});
}

void VYKProgressionElements::SetTitleListShown(float amount)
{
    // Switched off entirely at 0, and on again with the first step of the fade.
    titlesCanvasGroup->object().SetActive(amount > 0);
    titlesCanvasGroup->SetAlpha(amount);
}

SceneObject* VYKProgressionElements::GetPresentationTarget() const
{
    return &presentationTarget->object();
}

float VYKProgressionElements::GetHeight() const
{
    return barContainer->size().y;
}

void VYKProgressionElements::ReloadViewData()
{
    ReloadTitle();
    ShowLevel(dataSource->GetCurrentLevel());
    ShowExp(dataSource->GetCurrentLevel(), dataSource->GetXpSinceLevel());
    SetInteractable(dataSource->CanTitleBeChanged());
}

void VYKProgressionElements::ReloadTitle()
{
    textCurrentTitle->SetText(dataSource->GetCurrentTitle());
}

void VYKProgressionElements::ShowLevel(unsigned level)
{
    barLvlLabel->SetText(Localized(LocKey::VYK_PROGRESSION_BAR_LEVEL, level));
}

void VYKProgressionElements::ShowExp(unsigned level, unsigned exp)
{
    // The XP within a level counts towards the next one, hence level + 1. 40 XP with a threshold
    // of 100 fill the bar to 0.4; the casts keep the division from being cut to 0.
    const unsigned threshold = dataSource->GetXpForLevel(level + 1);
    barXPLabel->SetText(Localized(LocKey::VYK_PROGRESSION_BAR_XP, exp, threshold));
    sliderXP->SetFillAmount(static_cast<float>(exp) / static_cast<float>(threshold));
}

void VYKProgressionElements::SetInteractable(bool isInteractable)
{
    const Ref<VYKProgressionManager> progression = VYKProgressionManager::instance();
    barButton->object().SetActive(isInteractable);
    // The bar can be shown before there is a manager, so that is tested before the new titles are
    // counted.
    titleBadge->SetActive(isInteractable && progression && progression->GetNumNewTitles() > 0);
}

void VYKProgressionElements::StartProgressAnimation(Ref<SceneObject> origin, const VYKProgressionDelta& grant)
{
    // Ends a run that is still going before fill is overwritten, so its particles are shut down
    // first.
    CancelAnimations();
    fill = Fill{.grant = grant, .level = grant.startingLevel};
    experienceParticles->StartUp(origin, grant.expAdded);
}

void VYKProgressionElements::AnimationUpdate(KVNTimeVals timeVals)
{
    if (!fill)
        return;
    experienceParticles->ParticleUpdate(timeVals);
    const float share = experienceParticles->ShareArrived();
    // Until the first particle arrives, the bar keeps the numbers it had.
    if (share == 0)
        return;

    AnimateAward(share);
    const bool isHumming = VYKProgressionParticles::IsSoundLooping();
    // isAllAwarded is set in the first frame with everything arrived, whether or not the sound
    // plays. If the particles' sound is looping then, the closing sound is left out for this run.
    if (share == 1 && !std::exchange(fill->isAllAwarded, true) && !isHumming)
        PlaySound("progressionBarXpAddDone");
    AnimateEffects(timeVals.deltaGameTime, share);
    // Read after AnimateAward and AnimateEffects, so a level reached in this very frame still gets
    // its flash.
    const bool isFlashing = fill->secondsSinceLevelUp && *fill->secondsSinceLevelUp < LengthOf(*levelUpAnim);
    // The run outlasts the last particle: the stripes have to fade back to 0 and the flash has to
    // play through.
    if (share == 1 && fill->stripeAlphaTime == 0 && !isFlashing)
        EndAnimations(/*cancelledEarly*/ false);
}

// Works out the XP anew from the total share in each frame, so rounding doesn't add up. From level
// 3 with 80 XP, a grant of 150 at a share of 0.5 has awarded 75. If level 4 takes 100, the 155
// reach it and leave 55; at a share of 1 it is 80 + 150 - 100 = 130.
void VYKProgressionElements::AnimateAward(float share)
{
    const VYKProgressionDelta& grant = fill->grant;
    const auto awarded = static_cast<std::int64_t>(static_cast<double>(grant.expAdded) * share);
    const auto expInLevel = [&] { return grant.startingExp + awarded - fill->expUsedUp; };
    const auto threshold = [&] { return dataSource->GetXpForLevel(fill->level + 1); };

    // One frame may bring several levels, and each has its own threshold. The loop stops at the
    // grant's ending level even if more XP is left.
    while (fill->level < grant.endingLevel && expInLevel() >= threshold())
    {
        // Added before the level goes up, because threshold() reads fill->level and would
        // otherwise give the next level's amount.
        fill->expUsedUp += threshold();
        fill->secondsSinceLevelUp = 0;
        ShowLevel(++fill->level);
        PlaySound("progressionBarLevelUp");
    }
    // At the highest level not all of the grant counts.
    const std::int64_t limit = fill->level == grant.endingLevel ? grant.endingExp : threshold();
    // Below the ending level the loop has left less than a threshold, so the limit matters at the
    // ending level: if 120 have come and endingExp is 90, 90 is shown.
    ShowExp(fill->level, static_cast<unsigned>(std::min(expInLevel(), limit)));
}

void VYKProgressionElements::AnimateEffects(float seconds, float share)
{
    // The coin follows the share and not the clock, so it reaches its last pose with the last
    // particle.
    Pose(*xpCoinAnimation, share * LengthOf(*xpCoinAnimation));
    // The flash runs by time. Another level sets its seconds back to 0 and so starts it again.
    if (fill->secondsSinceLevelUp)
        Pose(*levelUpAnim, *fill->secondsSinceLevelUp += seconds);

    // The lower bound keeps a duration of 0 from dividing by zero below.
    const float fadeSeconds = std::max(progressBarFadeDurationSeconds, 0.001f);
    // Runs up while particles are under way and back down once all have arrived. With a duration
    // of 0.5, 0.1 seconds give a fade of 0.2, and the same time is needed to return to 0.
    fill->stripeAlphaTime = std::clamp(fill->stripeAlphaTime + (share < 1 ? seconds : -seconds), 0.0f, fadeSeconds);
    const float fade = fill->stripeAlphaTime / fadeSeconds;
    stripes->SetAlpha(progressBarFadeAnimation.IsEmpty() ? fade : progressBarFadeAnimation.Evaluate(fade));
}

void VYKProgressionElements::EndAnimations(bool cancelledEarly)
{
    // The particles are shut down when there was a run, but the poses are set in any case. Level
    // and XP stay as last drawn until ReloadViewData reads them again.
    if (fill)
        experienceParticles->Shutdown(cancelledEarly);
    fill.reset();
    Pose(*xpCoinAnimation, LengthOf(*xpCoinAnimation));
    Pose(*levelUpAnim, LengthOf(*levelUpAnim));
    stripes->SetAlpha(0);
}
