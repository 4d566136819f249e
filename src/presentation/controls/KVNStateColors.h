#pragma once

#include "engine/controls/Selectable.h"

/// The three colours of a button that designers choose. The others stay the usual ones.
struct KVNStateColors
{
    Color normalColor = Color::white, highlightedColor = Color::white, disabledColor = Color::white;

    static void DeclareFields(FieldList& fields);

    operator ColorBlock() const
    {
        return {.normalColor = normalColor, .highlightedColor = highlightedColor, .disabledColor = disabledColor};
    }
};
