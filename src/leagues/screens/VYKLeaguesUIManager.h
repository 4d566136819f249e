#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Ref.h"
#include "engine/text/Phrase.h"
#include "leagues/rules/VYKILeaguesScreens.h"
#include "presentation/layouts/KVNLayout.h"

class VYKFTUEHelpController;
class VYKLeaguesHubController;
class VYKLeaguesPointsTallyBadge;
class VYKLeaguesPromotionController;

/// Makes and opens the screens of the leagues: the hub with the standings, how to play, and the step into a new tier.
/// What is missing is never shown, and nobody has to ask first.
class VYKLeaguesUIManager : public VYKILeaguesScreens, public Referable
{
public:
    /// The leagues manager's; empty in a scene without one.
    static Ref<VYKLeaguesUIManager> instance();

    void InitUI() override;

    void ShowLeaguesHubUI(bool endGameFlowAnimations = false) override;
    void SetupLeaguesHubUIAnimation() override;
    void RefreshHubUI(bool shouldScrollToPlayer, bool needsToPlayRankAnimation) override;
    void ShowFinalStandings() override;
    void TriggerHubControllerNextGameAnimation();
    void HubNewRankAnimation();
    /// For a player who has taken another name.
    void UpdateLeaguesAvatarUINickname(const Phrase& nickname);

    void ShowLeaguesInfoPopup() override;
    void ShowLeaguesPromotedPopup() override;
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
