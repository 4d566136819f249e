/*
 * Passes texts on to whichever of its two labels are there, and uses the active flag of its own
 * object as its visibility.
 */
#include "standard/header/VYKHeaderField.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKHeaderField);

void VYKHeaderField::DeclareFields(FieldList& fields)
{
    fields.Add("hasManualLayout", &VYKHeaderField::hasManualLayout);
    fields.Add("nameLabel", &VYKHeaderField::nameLabel);
    fields.Add("valueLabel", &VYKHeaderField::valueLabel);
}

void VYKHeaderField::Init(const Phrase& name, const Phrase& value)
{
    SetName(name);
    SetValue(value);
}

void VYKHeaderField::SetName(const Phrase& text)
{
    if (nameLabel)
        nameLabel->SetText(text);
}

void VYKHeaderField::SetValue(const Phrase& text)
{
    if (valueLabel)
        valueLabel->SetText(text);
}

bool VYKHeaderField::isVisible() const
{
    // This is the object's own flag, so hiding the whole row above it doesn't change how many
    // fields the header counts as visible.
    return object().isActiveSelf();
}

void VYKHeaderField::SetVisible(bool visible)
{
    object().SetActive(visible);
}
