#pragma once

#include "engine/pictures/Sprite.h"
#include "standard/toolbar/VYKToolbarButtonSlot.h"

class FieldList;

/// A picture for each button of the toolbar.
struct VYKToolbarIconSet
{
    static void DeclareFields(FieldList& fields);

    const SpritePtr& GetIconForSlot(VYKToolbarButtonSlot slot) const;

    SpritePtr farLeftButtonIcon, midLeftButtonIcon, centerButtonIcon, midRightButtonIcon, farRightButtonIcon;
};
