/*
 * Passes on to the layout variants of the hub what happens to it, and decides which of them take
 * part. Contents, names and final standings go to all variants, so that each can be shown when the
 * device is turned, while animations are played by the displayed one. RefreshHub fills the
 * variants, HandleEndGameLeaguesHubAnimation starts the show after a game, and ShowFinalStandings
 * cuts it short.
 */
#include "leagues/screens/VYKLeaguesHubController.h"

#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesPointsTallyBadge.h"
#include "leagues/screens/VYKLeaguesUIManager.h"

REGISTER_COMPONENT(VYKLeaguesHubController);

void VYKLeaguesHubController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("onlyDimTablet", &VYKLeaguesHubController::_onlyDimTablet);
    fields.Add("clickingDimmerDismissesView", &VYKLeaguesHubController::_clickingDimmerDismissesView);
}

void VYKLeaguesHubController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->Init();
        layout->onButtonCloseClicked.Subscribe(this, &VYKLeaguesHubController::Close);
    }
    // The hub starts hidden. HandleLayoutChanged and the delayed steps of the variants go by this
    // flag to tell whether it is open.
    object().SetActive(false);
}

void VYKLeaguesHubController::RefreshHub(bool shouldScrollToPlayer, bool needsToPlayRankAnimation)
{
    ForEachLayout(
        [&](VYKLeaguesHubElements& layout) { layout.Refresh(shouldScrollToPlayer, needsToPlayRankAnimation); });
}

void VYKLeaguesHubController::HandleEndGameLeaguesHubAnimation()
{
    currentlyDisplayedElement()->HandleEndGameLeaguesHubAnimation();
    // A smaller rank is a better one. From 5 to 3 the lines are left alone for the climb to move
    // them; from 5 to 5 or 5 to 7 they are placed at once, in the hidden variants too.
    const VYKLeaguesParticipantData& human = *VYKLeaguesManager::instance()->GetHumanPlayerParticipantData();
    // Who doesn't climb finds everybody in place already.
    if (human.currentRankInTier >= human.previousRankInTier && !human.isPromoting)
        ForEachLayout([](VYKLeaguesHubElements& layout) { layout.ForceUpdateParticipantsNewRankPosition(); });
}

void VYKLeaguesHubController::TriggerAnimateParticipantsNewRankPositions()
{
    currentlyDisplayedElement()->AnimateParticipantsNewRankPositions();
}

void VYKLeaguesHubController::UpdatePlayersNicknameInHubs(const Phrase& nickname)
{
    ForEachLayout([&](VYKLeaguesHubElements& layout) { layout.SetLeaderboardListviewPlayerName(nickname); });
}

void VYKLeaguesHubController::ShowFinalStandings()
{
    // Everything is stopped before anything is written, otherwise a hop of the points label still
    // to come would put an older number over the final one.
    ForEachLayout([](VYKLeaguesHubElements& layout) { layout.CancelAllLeaderboardHubAnimations(); });
    const int points = VYKLeaguesManager::instance()->GetPlayerCurrentPoints();
    ForEachLayout([&](VYKLeaguesHubElements& layout) { layout.ForceUpdateLeaguesHub(points); });
    currentlyDisplayedElement()->Refresh(/*shouldScrollToPlayer*/ false, /*needsToPlayRankAnimation*/ false);
}

void VYKLeaguesHubController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutPopup::HandleLayoutChanged(currentLayout);
    // ShowFinalStandings reads the points from the manager without a check, so the check is made
    // here.
    if (object().isActive() && VYKLeaguesManager::instance())
        ShowFinalStandings();
}

void VYKLeaguesHubController::ViewWillBeShown()
{
    ForEachLayout(
        [this](VYKLeaguesHubElements& layout)
        {
            if (currentlyDisplayedElement() != &layout)
                layout.ForceElementsToPresented();
            layout.ScrollToPlayer();
        });
}

void VYKLeaguesHubController::ViewWasShown()
{
    ForEachLayout([](VYKLeaguesHubElements& layout) { layout.OnViewShown(); });
}

void VYKLeaguesHubController::ViewWillBeDismissed()
{
    // The tally badge belongs to the UI manager and not to the hub, so closing the hub has to stop
    // its flight separately.
    if (const auto& badge = VYKLeaguesUIManager::instance()->leaguesPointsTallyBadge())
        badge->CancelTransitionAnimation();
}

void VYKLeaguesHubController::ViewWasDismissed()
{
    ForEachLayout([](VYKLeaguesHubElements& layout) { layout.OnViewDismissed(); });
}
