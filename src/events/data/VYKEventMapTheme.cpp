/*
 * Ties the names in the theme's data to its colours and to the definition of its backdrop, and
 * fetches the backdrop's sprite. The definition says which sprite is meant and comes with the
 * data; the resource beside it does the fetching and isn't a declared field.
 */
#include "events/data/VYKEventMapTheme.h"

REGISTER_DATA(VYKEventMapTheme);

void VYKEventMapTheme::DeclareFields(FieldList& fields)
{
    using Theme = VYKEventMapTheme;
    // Adds the fields of the base class as well, which would otherwise be missing from the theme.
    DataObject::DeclareFields(fields);
    fields.Add("mapBackgroundColor", &Theme::mapBackgroundColor);
    fields.Add("mapPathColor", &Theme::mapPathColor);
    fields.Add("mapPathFilledColor", &Theme::mapPathFilledColor);
    // The name is matched with its capital, unlike the others, so the data has to spell it that
    // way.
    fields.Add("StartColor", &Theme::StartColor);
    fields.Add("mapBackgroundResourceDefinition", &Theme::mapBackgroundResourceDefinition);
    fields.Add("nodeBaseColor", &Theme::nodeBaseColor);
    fields.Add("nodeDarkColor", &Theme::nodeDarkColor);
    fields.Add("nodeOuterCircleColor", &Theme::nodeOuterCircleColor);
    fields.Add("nodeOutlineColor", &Theme::nodeOutlineColor);
    fields.Add("nodeOutlineFilledColor", &Theme::nodeOutlineFilledColor);
    fields.Add("decorationNodeCenterColor", &Theme::decorationNodeCenterColor);
    fields.Add("decorationNodeIconLockedColor", &Theme::decorationNodeIconLockedColor);
    fields.Add("decorationNodeIconUnlockedColor", &Theme::decorationNodeIconUnlockedColor);
    fields.Add("decorationCardBackColor", &Theme::decorationCardBackColor);
    fields.Add("decorationCardBackOutlineColor", &Theme::decorationCardBackOutlineColor);
    fields.Add("decorationHighLightColor", &Theme::decorationHighLightColor);
    fields.Add("subheaderColor", &Theme::subheaderColor);
    fields.Add("dividerColor", &Theme::dividerColor);
    fields.Add("progressionColor", &Theme::progressionColor);
    fields.Add("buttonColor", &Theme::buttonColor);
}

SpritePtr VYKEventMapTheme::mapBackgroundSprite() const
{
    // The resource is mutable because fetching may change it, while the theme itself stays const
    // for its users.
    return mapBackgroundResource.GetAsset(mapBackgroundResourceDefinition);
}
