#pragma once

#include <string>

#include "engine/Graphic.h"

/// Text in a rectangle. Tags such as `<b>`, `<color=...>`, `<size=...>` and `<link="...">` shape parts of it.
class Label : public Graphic
{
public:
    static void DeclareFields(FieldList& fields);

    const std::string& text() const { return _text; }
    void SetText(std::string text);

private:
    std::string _text;
};
