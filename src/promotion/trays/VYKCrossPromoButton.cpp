/*
 * Ties a button to one placement of the promotion manager by its crossPromoTag. Init shows what is
 * ready already and subscribes for what comes later. Both ways lead to SetupCrossPromoButton,
 * which fills in picture, label and click action and then triggers buttonReady. Whether the button
 * is seen is decided in UpdateVisibility, from the manager's answer and isExcluded. The pulse
 * moves just the picture, not the button.
 */
#include "promotion/trays/VYKCrossPromoButton.h"

#include "engine/data/Fields.h"
#include "engine/interface/RawImage.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenSequencer.h"
#include "promotion/VYKCrossPromoManager.h"

REGISTER_COMPONENT(VYKCrossPromoButton);

void VYKCrossPromoButton::DeclareFields(FieldList& fields)
{
    fields.Add("crossPromoTag", &VYKCrossPromoButton::crossPromoTag);
    fields.Need("button", &VYKCrossPromoButton::button);
    fields.Need("image", &VYKCrossPromoButton::image);
    fields.Need("buttonImageTransform", &VYKCrossPromoButton::buttonImageTransform);
}

void VYKCrossPromoButton::Init()
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    if (!manager)
        return;
    // Only logged: the button still subscribes and simply stays hidden.
    if (!manager->IsPlacementKnown(crossPromoTag))
        KVNLogger::LogErrorFormat(
            "A promotion button will stay hidden: crossPromoAdTags don't name its \"{0}\"", crossPromoTag);
    // Asked first so that buttonReady isn't triggered here for a placement that is still empty.
    if (UpdateVisibility())
        SetupCrossPromoButton();
    manager->CrossPromoAdReady.Subscribe(this, &VYKCrossPromoButton::HandleCrossPromoAdReady);
}

void VYKCrossPromoButton::HandleCrossPromoAdReady(const std::string& tag)
{
    // The event tells of every placement, so those of other buttons are passed over.
    if (tag == crossPromoTag)
        SetupCrossPromoButton();
}

bool VYKCrossPromoButton::IsCrossPromoButtonReady() const
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    return manager && manager->IsCrossPromoAdReady(crossPromoTag);
}

void VYKCrossPromoButton::SetupCrossPromoButton()
{
    if (UpdateVisibility())
    {
        // Needs no check for null: UpdateVisibility is true only when the manager exists and has
        // an ad for the tag.
        const VYKCrossPromoManager& manager = *VYKCrossPromoManager::instance();
        image->SetTexture(manager.GetCrossPromoSpotImage(crossPromoTag));
        if (button->label)
            button->label->SetText(manager.GetCrossPromoButtonText(crossPromoTag));
        button->SetClickAction(WhileAlive(this, &VYKCrossPromoButton::ClickAction));
    }
    // Outside the condition, so that listeners also hear of a button that stayed hidden.
    buttonReady.Trigger(*this);
}

void VYKCrossPromoButton::Exclude()
{
    // Nothing here resets it, so an ad that arrives later can't bring the button back.
    isExcluded = true;
    UpdateVisibility();
}

bool VYKCrossPromoButton::UpdateVisibility()
{
    const bool isShown = !isExcluded && IsCrossPromoButtonReady();
    object().SetActive(isShown);
    return isShown;
}

void VYKCrossPromoButton::ImpressionAction()
{
    VYKCrossPromoManager::instance()->CrossPromoSpotImpression(crossPromoTag);
}

void VYKCrossPromoButton::ClickAction()
{
    VYKCrossPromoManager::instance()->CrossPromoAdClick(crossPromoTag);
}

void VYKCrossPromoButton::LoadNewPlacement()
{
    VYKCrossPromoManager::instance()->ReloadCrossPromoAd(crossPromoTag);
}

void VYKCrossPromoButton::AnimateButtonPulse(KVNTweenSequencer& sequenceController, const Pulse& pulse, float delay)
{
    const Vector2 start = buttonImageTransform->anchoredPosition();
    // Heights are measured from the starting place, not from the leg before. With a start at 100,
    // height1 20, dropHeight 5 and height2 10, the picture goes to 120, 95, 110 and back to 100.
    // The way down and the last way home share dropDuration.
    const std::pair<float, float> legs[] = {{pulse.height1, pulse.up1Duration}, {-pulse.dropHeight, pulse.dropDuration},
        {pulse.height2, pulse.up2Duration}, {0, pulse.dropDuration}};
    Vector2 from = start;
    for (const auto& [height, duration] : legs)
    {
        const Vector2 to = start + Vector2(0, height);
        const auto tweener = KVNAnchoredPositionTweener::GetPooledTween(
            from, to, buttonImageTransform, {.duration = duration, .delay = delay, .easing = pulse.easing});
        buttonTweenTracker.TrackTweener(tweener);
        sequenceController.AddTweener(tweener);
        from = to;
        // Each leg waits for those before it. With a delay of 0.5 and durations of 0.2 up, 0.1
        // down and 0.15 up, the legs begin at 0.5, 0.7, 0.8 and 0.95 and end at 1.05.
        delay += duration;
    }
    sequenceController.onSequenceCleanup.AddListener(WhileAlive(this,
        [this, start](bool /*isCancelled*/, bool /*isUndo*/)
        {
            // Stopped before the picture is put back, or a tween still running could move it away
            // again.
            StopAllTweens();
            if (buttonImageTransform)
                buttonImageTransform->SetAnchoredPosition(start);
        }));
}

void VYKCrossPromoButton::StopAllTweens()
{
    buttonTweenTracker.StopAllTweens();
}

void VYKCrossPromoButton::DoDestroy()
{
    StopAllTweens();
    // The manager may already be gone when the scene is torn down.
    if (const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance())
        manager->CrossPromoAdReady.Unsubscribe(this, &VYKCrossPromoButton::HandleCrossPromoAdReady);
}
