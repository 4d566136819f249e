/*
 * Fills the popup that cheers a new tier and hands the player back to the hub when it goes. Each
 * layout gets its texts before the showing, but confetti bursts only in the one on display. A
 * press on the button asks the screens manager to dismiss the popup. The going refreshes the hub
 * and prepares its next game; once gone, the popup starts the hub's rank animation and destroys
 * itself.
 */
#include "leagues/screens/VYKLeaguesPromotionController.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesBadge.h"
#include "leagues/screens/VYKLeaguesUIManager.h"
#include "presentation/controls/KVNButton.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKLeaguesPromotionElement);
REGISTER_COMPONENT(VYKLeaguesPromotionController);

void VYKLeaguesPromotionElement::DeclareFields(FieldList& fields)
{
    using Element = VYKLeaguesPromotionElement;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("headerLabel", &Element::headerLabel);
    fields.Need("leaguesBadge", &Element::leaguesBadge);
    fields.Need("newTierLabel", &Element::newTierLabel);
    fields.Need("leagueInfoLabel", &Element::leagueInfoLabel);
    fields.Need("confettiParticles", &Element::confettiParticles);
    fields.Need("nextButton", &Element::nextButton);
}

void VYKLeaguesPromotionElement::InitLeaguesPromoteInfo()
{
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    headerLabel->SetText(LocKey::VYK_CONGRATULATIONS);
    leaguesBadge->SetUpLeagueBadgeIcon(&leagues);
    newTierLabel->SetText(leagues.GetLeaguesConfiguration().reachedNewTierText);
    leagueInfoLabel->SetText(leagues.GetCurrentLeagueTierName());
    if (nextButton->label)
        nextButton->label->SetText(LocKey::VYK_AWESOME);
    // The action captures nothing and looks both managers up at the press, so it doesn't depend on
    // this element.
    nextButton->SetClickAction(
        []
        {
            VYKLeaguesManager& manager = *VYKLeaguesManager::instance();
            VYKLeaguesUIManager::instance()->DismissLeaguesPromotedPopup();
            manager.LogDismissLeaguesPromotedPopup();
            manager.PlayAudio(LeaguesAudioType::NewTierClosePopupSound);
        });
}

void VYKLeaguesPromotionElement::BurstConfetti()
{
    // Switching on what is already on would throw nothing, so it goes off first.
    confettiParticles->SetActive(false);
    confettiParticles->SetActive(true);
}

void VYKLeaguesPromotionController::ViewWillBeShown()
{
    ForEachLayout([](VYKLeaguesPromotionElement& element) { element.InitLeaguesPromoteInfo(); });
    currentlyDisplayedElement()->BurstConfetti();
}

void VYKLeaguesPromotionController::ViewWillBeDismissed()
{
    VYKLeaguesUIManager& screens = *VYKLeaguesUIManager::instance();
    // No rank animation yet, for the popup still covers the hub; ViewWasDismissed starts it.
    screens.RefreshHubUI(/*shouldScrollToPlayer*/ true, /*needsToPlayRankAnimation*/ false);
    screens.TriggerHubControllerNextGameAnimation();
    const Ref<VYKStandardUIManager> standard = VYKStandardUIManager::vykInstance();
    if (standard && standard->GetToolbar())
        standard->GetToolbar()->SetButtonInteractable(VYKToolbarButtonSlot::FarLeft, true);
}

void VYKLeaguesPromotionController::ViewWasDismissed()
{
    VYKLeaguesUIManager::instance()->HubNewRankAnimation();
    // Comes last, since this component goes with its object.
    object().Destroy();
}
