/*
 * Two small components of the objective header: one writes a phrase on a label, the other shows a
 * texture or hides itself.
 */
#include "events/objectives/VYKObjectiveHeaderParts.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKObjectiveHeaderDescription);
REGISTER_COMPONENT(VYKObjectiveHeaderImage);

void VYKObjectiveHeaderDescription::DeclareFields(FieldList& fields)
{
    fields.Need("descriptionCentered", &VYKObjectiveHeaderDescription::descriptionCentered);
}

void VYKObjectiveHeaderDescription::SetText(const Phrase& text)
{
    // The label is switched on whatever the phrase, even an empty one.
    descriptionCentered->object().SetActive(true);
    descriptionCentered->SetText(text);
}

void VYKObjectiveHeaderImage::DeclareFields(FieldList& fields)
{
    fields.Need("imageComponent", &VYKObjectiveHeaderImage::imageComponent);
}

void VYKObjectiveHeaderImage::SetImage(const TexturePtr& texture)
{
    // Null hides this component's whole object and leaves the previous texture set.
    object().SetActive(texture != nullptr);
    if (texture)
        imageComponent->SetTexture(texture);
}
