#pragma once

/// What the rules ask of the leagues' screens. Whatever screen is missing, nobody has to ask first.
class VYKILeaguesScreens
{
public:
    virtual ~VYKILeaguesScreens() = default;

    /// Once, before anything is shown.
    virtual void InitUI() = 0;

    /// After a league game it begins where the player last saw the standings, and `SetupLeaguesHubUIAnimation` plays
    /// what has changed since.
    virtual void ShowLeaguesHubUI(bool endGameFlowAnimations) = 0;
    virtual void SetupLeaguesHubUIAnimation() = 0;
    virtual void RefreshHubUI(bool shouldScrollToPlayer, bool needsToPlayRankAnimation) = 0;
    /// At once, whatever the hub plays at the moment.
    virtual void ShowFinalStandings() = 0;

    virtual void ShowLeaguesInfoPopup() = 0;
    virtual void ShowLeaguesPromotedPopup() = 0;
};
