#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Ref.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNLayout.h"

class VYKFTUEHelpController;
class VYKLeaguesHubController;
class VYKLeaguesPointsTallyBadge;
class VYKLeaguesPromotionController;

/// Makes and opens the screens of the leagues: the hub with the standings, how to play, and the step into a new tier.
/// What is missing is never shown, and nobody has to ask first.
class VYKLeaguesUIManager : public Referable
{
public:
    void InitUI();

    /// After a league game it begins where the player last saw the standings, and `SetupLeaguesHubUIAnimation` plays
    /// what has changed since.
    void ShowLeaguesHubUI(bool endGameFlowAnimations = false);
    void SetupLeaguesHubUIAnimation();
    void RefreshHubUI(bool shouldScrollToPlayer, bool needsToPlayRankAnimation);
    /// At once, whatever the hub plays at the moment.
    void ShowFinalStandings();
    void TriggerHubControllerNextGameAnimation();
    void HubNewRankAnimation();
    /// For a player who has taken another name.
    void UpdateLeaguesAvatarUINickname(const Phrase& nickname);

    void ShowLeaguesInfoPopup();
    void ShowLeaguesPromotedPopup();
    void DismissLeaguesPromotedPopup();

    TemplatePtr GetLeaguesHubNextGameFooter(const KVNLayout& layoutType) const;
    const Ref<VYKLeaguesHubController>& leaguesHubController() const { return _leaguesHubController; }
    const Ref<VYKLeaguesPointsTallyBadge>& leaguesPointsTallyBadge() const { return _leaguesPointsTallyBadge; }

private:
    void HandleLayoutChanged(const KVNLayout& currentLayout);
    void OnHubShown(bool endGameFlowAnimations);
    void FillInfoPopup(VYKFTUEHelpController& popup) const;

    Ref<VYKLeaguesPromotionController> leaguesPromotedController;
    Ref<VYKLeaguesHubController> _leaguesHubController;
    Ref<VYKLeaguesPointsTallyBadge> _leaguesPointsTallyBadge;
};
