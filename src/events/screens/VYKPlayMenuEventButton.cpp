/*
 * Adds a weekly event badge to a play menu button, and remembers whether the badge was last
 * switched on.
 */
#include "events/screens/VYKPlayMenuEventButton.h"

REGISTER_COMPONENT(VYKPlayMenuEventButton);

void VYKPlayMenuEventButton::DeclareFields(FieldList& fields)
{
    VYKPlayMenuElementsButton::DeclareFields(fields);
    fields.Need("weeklyEventBadgeWidget", &VYKPlayMenuEventButton::weeklyEventBadgeWidget);
}

void VYKPlayMenuEventButton::SetWeeklyEventsBadge(
    bool enabled, const TexturePtr& badgeTexture, const std::string& yearText)
{
    isEventBadgeShowing = enabled;
    weeklyEventBadgeWidget->object().SetActive(enabled);
    // The year text travels with the texture: without a texture, the badge keeps its old year as
    // well.
    if (badgeTexture)
        weeklyEventBadgeWidget->SetEvent(badgeTexture, VYKWeeklyEventBadgeStatus::NONE, yearText);
}
