/*
 * Picks the look of a message box button by using the colour's number as an index into the phone
 * or tablet styles read from data.
 */
#include "standard/boxes/VYKMessageBoxButtonStyleData.h"

#include "engine/data/Fields.h"

void VYKMessageBoxButtonStyle::DeclareFields(FieldList& fields)
{
    fields.Need("sprite", &VYKMessageBoxButtonStyle::sprite);
    fields.Add("textColor", &VYKMessageBoxButtonStyle::textColor);
    fields.Add("outlineColor", &VYKMessageBoxButtonStyle::outlineColor);
}

void VYKMessageBoxButtonStyleData::DeclareFields(FieldList& fields)
{
    fields.Add("fallbackStyle", &VYKMessageBoxButtonStyleData::fallbackStyle);
    fields.Add("phoneStyles", &VYKMessageBoxButtonStyleData::phoneStyles);
    fields.Add("tabletStyles", &VYKMessageBoxButtonStyleData::tabletStyles);
}

const VYKMessageBoxButtonStyle& VYKMessageBoxButtonStyleData::styleForColor(ButtonColor color, bool isTablet) const
{
    const auto& styles = isTablet && !tabletStyles.empty() ? tabletStyles : phoneStyles;
    const auto index = static_cast<std::size_t>(color);
    // With three styles, Red (2) gets the last and Grey (3) the fallback; a short tablet list
    // isn't topped up from the phone list.
    return index < styles.size() ? styles[index] : fallbackStyle;
}
