#pragma once

#include "engine/interface/Image.h"
#include "engine/text/Label.h"

/// A picture and the text that goes with it.
struct KVNTextGraphicDefinition
{
    SpritePtr sprite;
    Phrase text;

    static void DeclareFields(FieldList& fields);
};

/// An image and a label that are changed together.
class KVNTextGraphicPair : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void SetImageAndText(const KVNTextGraphicDefinition& definition)
    {
        SetImageAndText(definition.sprite, definition.text);
    }
    void SetImageAndText(SpritePtr sprite, Phrase text);

private:
    Ref<Image> image;
    Ref<Label> label;
};
