/*
 * Shows the player's current league tier as a badge, a name and a text on the progress towards the
 * next tier, drawn from the leagues manager.
 */
#include "leagues/screens/VYKLeaguesHubPlayerTierView.h"

#include "engine/data/Fields.h"
#include "engine/text/Label.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "leagues/screens/VYKLeaguesBadge.h"

REGISTER_COMPONENT(VYKLeaguesHubPlayerTierView);

void VYKLeaguesHubPlayerTierView::DeclareFields(FieldList& fields)
{
    fields.Need("leagueTierLabel", &VYKLeaguesHubPlayerTierView::leagueTierLabel);
    fields.Need("leaguesBadge", &VYKLeaguesHubPlayerTierView::leaguesBadge);
    fields.Need("leagueTierProgressLabel", &VYKLeaguesHubPlayerTierView::leagueTierProgressLabel);
}

// Reads everything anew and stores nothing, so call it again once the manager's data has changed.
void VYKLeaguesHubPlayerTierView::Populate()
{
    const VYKLeaguesManager& leagues = *VYKLeaguesManager::instance();
    leaguesBadge->SetUpLeagueBadgeIcon(&leagues);
    leagueTierLabel->SetText(leagues.GetCurrentLeagueTierName());
    leagueTierProgressLabel->SetText(leagues.GetProgressForNextTierFormattedText());
}
