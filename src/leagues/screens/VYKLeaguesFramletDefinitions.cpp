/*
 * Keeps the templates from which the screens of the leagues are made and picks the footer of the
 * hub for a layout. The hub's elements ask for it once, while they are set up, and put the next
 * game's view into their container. They also cope with a null answer, which they log.
 */
#include "leagues/screens/VYKLeaguesFramletDefinitions.h"

#include "engine/data/Fields.h"
#include "leagues/screens/VYKLeaguesHubNextGameView.h"

REGISTER_COMPONENT(VYKLeaguesFramletDefinitions);

void VYKLeaguesFramletDefinitions::DeclareFields(FieldList& fields)
{
    using Definitions = VYKLeaguesFramletDefinitions;
    fields.Add("leaguesHubControllerFramlet", &Definitions::leaguesHubControllerFramlet);
    fields.Add("leaguesHubFooterFramlets", &Definitions::leaguesHubFooterFramlets);
    fields.Add("leaguesInfoPopupFramlet", &Definitions::leaguesInfoPopupFramlet);
    fields.Add("leaguesPromotedFramlet", &Definitions::leaguesPromotedFramlet);
    fields.Add("leaguesTallyBadgeFramlet", &Definitions::leaguesTallyBadgeFramlet);
}

TemplatePtr VYKLeaguesFramletDefinitions::GetHubFooterForLayout(const KVNLayout& layout) const
{
    return GetEligibleFramletForLayout<VYKLeaguesHubNextGameView>(leaguesHubFooterFramlets, layout);
}
