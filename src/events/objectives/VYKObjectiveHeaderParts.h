#pragma once

#include "engine/interface/RawImage.h"
#include "engine/text/Label.h"

/// Says in the header what the deal asks for.
class VYKObjectiveHeaderDescription : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void SetText(const Phrase& text);

private:
    Ref<Label> descriptionCentered;
};

/// Shows what the deal asks for, if there is a picture of it.
class VYKObjectiveHeaderImage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Null hides it.
    void SetImage(const TexturePtr& texture);

private:
    Ref<RawImage> imageComponent;
};
