/*
 * Holds the templates of the leagues' screens and picks the hub's footer by layout:
 * GetHubFooterForLayout passes its list to the general search, which other lists can use too.
 */
#include "leagues/rules/VYKLeaguesFramletDefinitions.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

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
    return GetEligibleFramletForLayout(leaguesHubFooterFramlets, layout);
}

TemplatePtr VYKLeaguesFramletDefinitions::GetEligibleFramletForLayout(
    const std::vector<TemplatePtr>& framlets, const KVNLayout& layout)
{
    // The first match wins, so the order in the data matters when two templates suit a layout. The
    // layout is read from the template's root; one without a layout element there is passed over.
    for (const TemplatePtr& framlet : framlets)
        if (const auto* sample = framlet->root().GetComponent<KVNIMultiLayoutElement>())
            if (KVNLayout::IsMatch(sample->layoutType(), layout))
                return framlet;
    return nullptr;
}
