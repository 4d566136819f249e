/*
 * Registers a week's fields under their data names and loads the badge texture of older weeks on
 * demand.
 */
#include "events/data/VYKWeeklyEventDefinition.h"

#include "content/LocKey.h"

void VYKWeeklyEventDefinition::DeclareFields(FieldList& fields)
{
    using Definition = VYKWeeklyEventDefinition;
    fields.Add("locationName", &Definition::locationName);
    fields.Add("mapTheme", &Definition::mapTheme);
    fields.Add("headerTheme", &Definition::headerTheme);
    fields.Add("blockerTheme", &Definition::blockerTheme);
    fields.Add("eventResources", &Definition::eventResources);
    fields.Add("badgeTexturePath", &Definition::badgeTexturePath);
}

TexturePtr VYKWeeklyEventDefinition::travelEventMigratedBadgeTexture() const
{
    // The texture is kept in a mutable member; while it is null, each call tries to load again.
    if (!_badgeTexture)
        _badgeTexture = badgeTexturePath.LoadFromResources<Texture>();
    return _badgeTexture;
}
