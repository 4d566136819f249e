#pragma once

#include <vector>

#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "presentation/layouts/KVNLayout.h"

/// Where the screens of the leagues lie. Each may be missing.
class VYKLeaguesFramletDefinitions : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Null when none suits.
    TemplatePtr GetHubFooterForLayout(const KVNLayout& layout) const;
    /// The first one that is made for that layout, or null.
    static TemplatePtr GetEligibleFramletForLayout(const std::vector<TemplatePtr>& framlets, const KVNLayout& layout);

    TemplatePath leaguesHubControllerFramlet;
    /// One for each kind of layout.
    std::vector<TemplatePtr> leaguesHubFooterFramlets;
    TemplatePath leaguesInfoPopupFramlet, leaguesPromotedFramlet, leaguesTallyBadgeFramlet;
};
