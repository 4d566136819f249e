#pragma once

#include "leagues/screens/VYKLeaguesHubElements.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

/// The hub of the leagues: the player's tier, who stands where in it, and the way into the next game.
///
/// After a game the variant on show plays what has changed; when the device is turned, all variants have the final
/// standings at once. It is left by its close button or by playing, not by the back key.
class VYKLeaguesHubController : public KVNMultiLayoutPopup<VYKLeaguesHubElements>
{
public:
    static void DeclareFields(FieldList& fields);

    void RefreshHub(bool shouldScrollToPlayer, bool needsToPlayRankAnimation);
    void HandleEndGameLeaguesHubAnimation();
    void SetupCurrentLayoutNextGameAnimation() { currentlyDisplayedElement()->StartNextGameEntrance(); }
    void TriggerAnimateParticipantsNewRankPositions();
    void UpdatePlayersNicknameInHubs(const Phrase& nickname);
    /// Whatever moves is there at once, in all variants, and every button works.
    void ShowFinalStandings();

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    bool onlyDimTablet() const override { return _onlyDimTablet; }
    bool clickingDimmerDismissesView() const override { return _clickingDimmerDismissesView; }
    void ViewDismissedByClickingDimmer() override {}
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override { return true; }

private:
    bool _onlyDimTablet = false, _clickingDimmerDismissesView = false;
};
