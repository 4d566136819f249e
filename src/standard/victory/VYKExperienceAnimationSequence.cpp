/*
 * Tells the won XP on a banner while the same amount flies into the progression bar. StartSequence
 * prepares the banner, asks for the bar, whose callback starts the flight, and plays the banner's
 * clip through a tween; the end of that tween tidies up and reports to onComplete. Cancelling goes
 * through the same TidyUp but does not report. The flag isStopping is shared by all these paths:
 * it lets the grant leave the queue only once and keeps a late callback from starting a flight.
 */
#include "standard/victory/VYKExperienceAnimationSequence.h"

#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "standard/ui/VYKStandardUIManager.h"

VYKExperienceAnimationSequence::VYKExperienceAnimationSequence(
    const VYKProgressionDelta& grant, ClipType clipType, bool shouldHideProgressionUIAtEnd, VYKGameWonExpResult result)
    : grant(grant), clipType(clipType), shouldHideProgressionUIAtEnd(shouldHideProgressionUIAtEnd),
      result(std::move(result))
{
}

void VYKExperienceAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    VYKExperienceAnimation& banner = StandardUI().GetExperienceBanner();
    StandardUI().ShowProgressionUI(/*isInteractable*/ false,
        WhileAlive(this,
            [this, origin = banner.particleSpawnPos]
            {
                // The bar may finish appearing after this step has ended or been cancelled; the
                // flight must not start then.
                if (!isStopping)
                    StandardUI().GetProgressionBar().StartProgressionAnimation(origin, grant.expAdded);
            }));
    banner.SetExperienceText(
        Localized(LocKey::VYK_ADD_XP, grant.expAdded), standardFontSize.largest, standardFontSize.smallest);
    banner.SetExperienceBonusText(result);
    banner.SetClipType(clipType);
    // Puts the banner into the pose of time 0 before it is switched on, so that the last pose of
    // an earlier play does not flash up.
    banner.victoryAnimation->Sample(banner.victoryAnimation->defaultClip, 0);
    banner.object().SetActive(true);
    if (clipType == ClipType::BonusLong)
        PlaySound("bonusXPMessageSound");

    const auto finish = WhileAlive(this,
        [this, onComplete = std::move(onComplete)]
        {
            TidyUp();
            onComplete();
        });
    sequenceTweener = KVNVessaAnimationTweener::GetPooledTween(
        banner.victoryAnimation, banner.GetClipForType(clipType), {.onComplete = finish});
    sequenceTweener->Start();
}

void VYKExperienceAnimationSequence::CancelSequence(bool, bool)
{
    if (!sequenceTweener)
        return;
    // callOnComplete is false, so the finish callback does not run and TidyUp has to be called by
    // hand. Both parameters of this method are ignored.
    sequenceTweener->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ false);
    TidyUp();
}

void VYKExperienceAnimationSequence::TidyUp()
{
    ConsumeGrant();
    StandardUI().GetExperienceBanner().object().SetActive(false);
    VYKProgressionController& bar = StandardUI().GetProgressionBar();
    bar.ReloadView();
    if (shouldHideProgressionUIAtEnd)
        bar.HideProgressionUI();
}

void VYKExperienceAnimationSequence::ConsumeGrant()
{
    // The exchange stands before the test of the manager, so the flag is set even without one.
    // When the destructor calls again after TidyUp, it finds true and leaves the queue alone.
    if (const auto progression = VYKProgressionManager::instance(); !std::exchange(isStopping, true) && progression)
        progression->RemoveFromProgressionDeltaQueue(grant);
}

float VYKExperienceAnimationSequence::GetDuration() const
{
    return StandardUI().GetExperienceBanner().GetClipForType(clipType)->length;
}
