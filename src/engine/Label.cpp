/*
 * Keeps a text that data files may set, and marks itself dirty only when the text really changes.
 */
#include "engine/Label.h"

#include "engine/Fields.h"

REGISTER_COMPONENT(Label);

void Label::DeclareFields(FieldList& fields)
{
    Graphic::DeclareFields(fields);
    fields.Add("text", &Label::_text);
}

void Label::SetText(std::string text)
{
    if (_text == text)
        return;
    _text = std::move(text);
    MarkDirty();
}
