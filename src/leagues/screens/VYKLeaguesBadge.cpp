/*
 * Shows the emblem of the player's current tier by dealing the tier's sprites out to three images.
 * The tier gives its layers from the lowest to the highest, and the images are filled in that
 * order. Nothing is remembered between calls, so a change of tier shows only after the next one.
 */
#include "leagues/screens/VYKLeaguesBadge.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "leagues/rules/VYKLeaguesManager.h"

REGISTER_COMPONENT(VYKLeaguesBadge);

void VYKLeaguesBadge::DeclareFields(FieldList& fields)
{
    fields.Need("leagueTierBadgeBase", &VYKLeaguesBadge::leagueTierBadgeBase);
    fields.Need("leagueTierBadgeLaurel", &VYKLeaguesBadge::leagueTierBadgeLaurel);
    fields.Need("leagueTierBadgePrize", &VYKLeaguesBadge::leagueTierBadgePrize);
}

void VYKLeaguesBadge::SetUpLeagueBadgeIcon(const VYKLeaguesManager* manager)
{
    if (!manager)
        return;
    const std::vector<SpritePtr> layers = manager->GetCurrentLeagueTier().GetBadgeSprites();
    const std::array images{leagueTierBadgeBase, leagueTierBadgePrize, leagueTierBadgeLaurel};
    for (std::size_t index = 0; index < images.size(); ++index)
    {
        // Images beyond the last layer are switched off, or they would go on showing what an
        // earlier tier had there.
        images[index]->object().SetActive(index < layers.size());
        if (index < layers.size())
            images[index]->SetSprite(layers[index]);
    }
}
