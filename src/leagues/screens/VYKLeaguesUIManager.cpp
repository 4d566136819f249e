/*
 * Makes the screens of the leagues from their templates and opens, refreshes and closes them.
 * InitUI makes the hub and the points badge, which stay; the help and promotion popups are made
 * anew for each showing. Opening the hub follows an order: it is filled, shown, and then the badge
 * is raised above it if points are on their way. Once the hub has been shown outside the end of a
 * game, the help may follow, unless a promotion is being cheered. Most calls to a hub or badge
 * that couldn't be made pass without effect.
 */
#include "leagues/screens/VYKLeaguesUIManager.h"

#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesFramletDefinitions.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesHubController.h"
#include "leagues/screens/VYKLeaguesHubNextGameView.h"
#include "leagues/screens/VYKLeaguesPointsTallyBadge.h"
#include "leagues/screens/VYKLeaguesPromotionController.h"
#include "presentation/screens/KVNUIManager.h"
#include "standard/help/VYKFTUEHelpController.h"

Ref<VYKLeaguesUIManager> VYKLeaguesUIManager::instance()
{
    // The leagues manager owns the screens, so no second reference has to be kept in step here.
    // The cast gives null when it holds screens of another type.
    const Ref<VYKLeaguesManager> leagues = VYKLeaguesManager::instance();
    return leagues ? dynamic_cast<VYKLeaguesUIManager*>(&leagues->GetUIManager()) : nullptr;
}

void VYKLeaguesUIManager::InitUI()
{
    const Ref<VYKLeaguesFramletDefinitions> definitions = VYKLeaguesManager::instance()->GetLeaguesFramletDefs();
    if (!definitions)
        return KVNLogger::LogError("Leagues Framlet Definitions are missing.");

    // Without one of them there is still a game to play.
    KVNUIManager& screens = *KVNUIManager::instance();
    // Hub and badge are guarded one by one, so that trouble with the first doesn't cost the
    // second.
    if (definitions->leaguesHubControllerFramlet)
        Guarded("The hub of the leagues",
            [&]
            {
                _leaguesHubController =
                    screens.InstantiateMultiLayoutUI<VYKLeaguesHubController>(definitions->leaguesHubControllerFramlet);
            });
    if (definitions->leaguesTallyBadgeFramlet)
        Guarded("The points badge of the leagues",
            [&]
            {
                const TemplatePtr badge = definitions->leaguesTallyBadgeFramlet.Load();
                badge->root().Need<VYKLeaguesPointsTallyBadge>();  // or something else would lie over the game
                _leaguesPointsTallyBadge =
                    badge->Instantiate(screens.GetUiRoot().object()).Need<VYKLeaguesPointsTallyBadge>();
            });
    // HandleLayoutChanged tests for the badge itself, so this holds even when none was made.
    screens.onLayoutChanged.Subscribe(this, &VYKLeaguesUIManager::HandleLayoutChanged);
}

void VYKLeaguesUIManager::HandleLayoutChanged(const KVNLayout& /*currentLayout*/)
{
    // A flight heads for a rectangle fixed at its start, which needn't match the destination image
    // in the new layout.
    if (_leaguesPointsTallyBadge)
        _leaguesPointsTallyBadge->CancelTransitionAnimation();
}

// The hub

void VYKLeaguesUIManager::ShowLeaguesHubUI(bool endGameFlowAnimations)
{
    if (!VYKLeaguesManager::IsLeaguesEnabled() || !_leaguesHubController)
        return;
    VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    // Filled before it is shown, so that it doesn't come up with old standings. The rank animation
    // belongs to the end of a game only.
    RefreshHubUI(/*shouldScrollToPlayer*/ false, endGameFlowAnimations);
    KVNUIManager::instance()->ShowView(*_leaguesHubController, nullptr,
        WhileAlive(this, [this, endGameFlowAnimations] { OnHubShown(endGameFlowAnimations); }));
    // The points fly over the hub, which lies on top now.
    if (_leaguesPointsTallyBadge && _leaguesPointsTallyBadge->isTransitioning())
        _leaguesPointsTallyBadge->ForcePointsTallyBadgeToTop();
    leagues.LogLeaguesHubUIShown();
    leagues.PlayAudio(LeaguesAudioType::HubWindowAppear);
    if (!endGameFlowAnimations)
        leagues.CheckForMissedPromotionFlow();
}

void VYKLeaguesUIManager::OnHubShown(bool endGameFlowAnimations)
{
    // One popup after the other: the hub explains itself once the new tier has been cheered.
    if (!endGameFlowAnimations && !leaguesPromotedController && VYKLeaguesManager::IsLeaguesEnabled())
        VYKLeaguesManager::instance()->ShowLeaguesInfoPopupIfNeeded();
}

void VYKLeaguesUIManager::SetupLeaguesHubUIAnimation()
{
    if (_leaguesHubController)
        _leaguesHubController->HandleEndGameLeaguesHubAnimation();
}

void VYKLeaguesUIManager::RefreshHubUI(bool shouldScrollToPlayer, bool needsToPlayRankAnimation)
{
    if (_leaguesHubController && VYKLeaguesManager::instance())
        _leaguesHubController->RefreshHub(shouldScrollToPlayer, needsToPlayRankAnimation);
}

void VYKLeaguesUIManager::ShowFinalStandings()
{
    // Final standings don't open the hub; while it is hidden the call does nothing.
    if (_leaguesHubController && _leaguesHubController->object().isActive())
        _leaguesHubController->ShowFinalStandings();
}

void VYKLeaguesUIManager::TriggerHubControllerNextGameAnimation()
{
    if (_leaguesHubController)
        _leaguesHubController->SetupCurrentLayoutNextGameAnimation();
}

void VYKLeaguesUIManager::HubNewRankAnimation()
{
    if (_leaguesHubController)
        _leaguesHubController->TriggerAnimateParticipantsNewRankPositions();
}

// The name goes to two places: into the participant's data, from which later fillings take it, and
// straight to the hub's layouts, which may be on display now.
void VYKLeaguesUIManager::UpdateLeaguesAvatarUINickname(const Phrase& nickname)
{
    // The line is filled anew whenever the hub is opened.
    if (const auto leagues = VYKLeaguesManager::instance(); leagues && leagues->GetHumanPlayerParticipantData())
        leagues->GetHumanPlayerParticipantData()->name = nickname;
    if (_leaguesHubController)
        _leaguesHubController->UpdatePlayersNicknameInHubs(nickname);
}

TemplatePtr VYKLeaguesUIManager::GetLeaguesHubNextGameFooter(const KVNLayout& layoutType) const
{
    const auto& definitions = VYKLeaguesManager::instance()->GetLeaguesFramletDefs();
    const TemplatePtr footer = definitions ? definitions->GetHubFooterForLayout(layoutType) : nullptr;
    // A footer whose root lacks the next game view counts as none, so a caller who gets a template
    // can rely on finding that view at its root.
    return footer && footer->root().GetComponent<VYKLeaguesHubNextGameView>() ? footer : nullptr;
}

// How to play

void VYKLeaguesUIManager::ShowLeaguesInfoPopup()
{
    VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    const auto& definitions = leagues.GetLeaguesFramletDefs();
    if (!definitions || !definitions->leaguesInfoPopupFramlet)
        return;
    auto& popup =
        KVNUIManager::instance()->InstantiateMultiLayoutUI<VYKFTUEHelpController>(definitions->leaguesInfoPopupFramlet);
    FillInfoPopup(popup);
    popup.SetKeepOpenUntilEnd(false);
    popup.ShowPage(0);
    // The action keeps a plain reference to the popup, so it is tied to the popup's life and not
    // to this manager's.
    popup.SetOnCloseButtonPressed(WhileAlive(&popup, [&popup] { KVNUIManager::instance()->DismissView(popup); }));
    KVNUIManager::instance()->ShowView(popup);
    leagues.LogLeaguesFTUEShown();
}

void VYKLeaguesUIManager::FillInfoPopup(VYKFTUEHelpController& popup) const
{
    const VYKLeaguesConfiguration& configuration = VYKLeaguesManager::instance()->GetLeaguesConfiguration();
    popup.ForEachLayout(
        [&](VYKPaginatedPopupElements& layout)
        {
            // Only the first page is filled. The return below leaves just this layout, so the
            // other layouts still get their text and picture.
            const VYKPaginatedPopupPage* page = layout.GetPages().empty() ? nullptr : layout.GetPages().front().get();
            if (!page || !page->pageImage || !page->pageText)
                return KVNLogger::LogError("Leagues - Invalid configuration for Leagues FTUE Page.");
            page->pageText->SetText(configuration.howToPlayPopupBodyText);
            // Landscape takes its own picture only if one is set. Otherwise it shares the default
            // with every other orientation.
            const bool isLandscape = layout.layoutType().orientation == LayoutOrientations::Landscape;
            const KVNStringBackedTextureAsset& picture = isLandscape && configuration.ftueImageLandscape.IsSet()
                                                             ? configuration.ftueImageLandscape
                                                             : configuration.ftueImageDefault;
            page->pageImage->SetSprite(picture.LoadFromResources<Sprite>());
        });
}

// A new tier

void VYKLeaguesUIManager::ShowLeaguesPromotedPopup()
{
    KVNUIManager& screens = *KVNUIManager::instance();
    // An earlier popup goes at once, without waiting for its dismissal to play out, because the
    // reference to it is about to pass to the new one.
    if (leaguesPromotedController)
        screens.DismissViewImmediately(*leaguesPromotedController);
    // Logged before the template is looked for, so a promotion counts even where no popup can be
    // shown.
    VYKLeaguesManager::instance()->LogLeaguesPromoted();
    const auto& definitions = VYKLeaguesManager::instance()->GetLeaguesFramletDefs();
    // Without a popup there is no ViewWillBeDismissed to set up the hub's next game, so it happens
    // here instead.
    if (!definitions || !definitions->leaguesPromotedFramlet)
        return TriggerHubControllerNextGameAnimation();
    // Nothing here resets this reference when the popup destroys itself; the tests on it rely on
    // the Ref turning empty with its object.
    leaguesPromotedController =
        screens.InstantiateMultiLayoutUI<VYKLeaguesPromotionController>(definitions->leaguesPromotedFramlet);
    screens.ShowView(*leaguesPromotedController);
}

void VYKLeaguesUIManager::DismissLeaguesPromotedPopup()
{
    if (leaguesPromotedController)
        KVNUIManager::instance()->DismissView(*leaguesPromotedController);
}
