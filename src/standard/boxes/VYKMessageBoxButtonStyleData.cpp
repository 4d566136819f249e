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
    fields.Add("styles", &VYKMessageBoxButtonStyleData::styles);
}

const VYKMessageBoxButtonStyle& VYKMessageBoxButtonStyleData::styleForColor(ButtonColor color) const
{
    const auto index = static_cast<std::size_t>(color);
    return index < styles.size() ? styles[index] : fallbackStyle;
}
