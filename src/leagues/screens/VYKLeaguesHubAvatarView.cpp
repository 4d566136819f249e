/*
 * Puts a face into the icon and hides the icon when there is none, so that an earlier face doesn't
 * stay; without an icon nothing happens.
 */
#include "leagues/screens/VYKLeaguesHubAvatarView.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKLeaguesHubAvatarView);

void VYKLeaguesHubAvatarView::DeclareFields(FieldList& fields)
{
    fields.Add("avatarIcon", &VYKLeaguesHubAvatarView::avatarIcon);
}

void VYKLeaguesHubAvatarView::SetAvatarSprite(const SpritePtr& sprite)
{
    if (!avatarIcon)
        return;
    avatarIcon->SetSprite(sprite);
    avatarIcon->object().SetActive(sprite != nullptr);
}
